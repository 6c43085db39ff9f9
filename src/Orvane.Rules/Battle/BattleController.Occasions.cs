using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

// Places modifiers on special occasions, for example in the first round, in a pursuit or when aircraft are intercepted.
public partial class BattleController
{
    internal static readonly ModificatorEffectType[] firstRoundEffects =
    [
        AirAttackModifierFirstRound,
        LandAttackModifierFirstRound,
        SeaAttackModifierFirstRound,
        SpaceAttackModifierFirstRound,
    ];

    ModificatorList? appliedFirstRoundModificators;

    /// <summary>Applies attack changes that last only for the first round. Has no effect once a round has begun.</summary>
    public void updateFirstRoundModificators()
    {
        if (round != 0 || globalModificators == null)
            return;
        foreach (var mod in globalModificators.list.ToArray())
        {
            if (mod.effect != BattleFirstRoundAttackChange || appliedFirstRoundModificators?.contains(mod) == true)
                continue;
            if (sc.cards.cardEffectWithId(mod.originObjectId) is not AttackChangeEffect change)
                continue;
            foreach (var id in mod.refIds ?? [])
                if ((attacker.units[id] ?? defender.units[id]) is { } unit && change.combatDomains.Exists(unit.hasMoveDomain))
                    change.applyToUnit(unit, firstRound: true);
            (appliedFirstRoundModificators ??= new()).add(mod);
        }
    }

    public void removeFirstRoundModificators()
    {
        foreach (var role in bothRoles)
        foreach (var unit in this[role].units)
            if (unit.modificatorCount > 0)
                unit.modificatorList.remove(firstRoundEffects, force: true);
    }

    /// <summary>Stores the sum of the side's combat modifiers in the first round. The report of the battle shows it.</summary>
    public void statsSaveCFModificators(BattleRole role)
    {
        if (role is BattleRole.Attacker or BattleRole.Both)
            attacker.firstRoundHelp = sumForCombat(attacker.modifiers);
        if (role is BattleRole.Defender or BattleRole.Both)
            defender.firstRoundHelp = sumForCombat(defender.modifiers);
    }

    static int sumForCombat(ModificatorList? list) => (int)(list?.value(LocalTypes.bonusEffectTypeForCombatFactor(), false) ?? 0);

    public void applyNavalLongRangeModifier()
    {
        var far = ofSituation(
            AttackModifier,
            ModificatorType.Malus,
            SharedData.combatNavalLongRangeModificatorValue,
            "Battle_Modificator_LongRange"
        );
        far.removable = false;
        foreach (var role in bothRoles)
            addModificator(far, role);
    }

    /// <summary>Returns by how much long range would weaken each fleet in the next round. A fleet whose changes of strength already add up to
    /// more than the limit loses less than usual, or nothing.</summary>
    public (int attacker, int defender) lossesAtLongRange()
    {
        return foresee(() => (lossOf(attacker), lossOf(defender)));

        static int lossOf(BattleSide side)
        {
            int near = sumForCombat(side.modifiers);
            return ShotStrength.counted(near) - ShotStrength.counted(near + SharedData.combatNavalLongRangeModificatorValue);
        }
    }

    /// <summary>Places the modifiers for anti-aircraft guns that fire at passing aircraft. The aircraft count as the attacker.</summary>
    public void antiAircraftBattleModifier()
    {
        if (hasRadar(BattleRole.Attacker))
            placeRadar(BattleRole.Attacker);
        if (isStealth(BattleRole.Defender))
            placeStealth(BattleRole.Defender);
    }

    public void dogfightBattleModifier()
    {
        if (hasRadar(BattleRole.Attacker) != hasRadar(BattleRole.Defender))
            placeRadar(hasRadar(BattleRole.Attacker) ? BattleRole.Attacker : BattleRole.Defender);
        foreach (var role in bothRoles)
            if (isStealth(otherSide(role)))
                placeStealth(role);

        bool attackerJams = attacker.combatUnits.hasElectronicWarfare();
        if (attackerJams != defender.combatUnits.hasElectronicWarfare())
            place(
                attackerJams ? BattleRole.Defender : BattleRole.Attacker,
                AttackModifier,
                ModificatorType.Malus,
                -3,
                "Battle_Modificator_Electronic_Warfare"
            );
    }

    bool hasRadar(BattleRole role) => this[role].nationSide?.hasRadar() == true;

    bool isStealth(BattleRole role) => this[role].combatUnits.All(unit => unit.isStealth);

    void placeRadar(BattleRole role) => place(role, AttackModifier, ModificatorType.Bonus, 1, "Battle_Modificator_Has_Radar");

    void placeStealth(BattleRole role) => place(role, AttackModifier, ModificatorType.Malus, -3, "Battle_Modificator_Is_Stealth");

    /// <summary>Makes the pursuers stronger, depending on the terrain and on how many enemy units are in panic.</summary>
    public void addPursuitModifier(BattleRole pursuingSide, QV_UnitStack? pursuingUnits)
    {
        if (pursuingUnits == null || pursuingSide is BattleRole.None or BattleRole.Both)
            return;
        bool ignoresGround = hasGlobal(
            pursuingSide == BattleRole.Defender ? BattleIgnoreDefenderTerrainBonus : BattleIgnoreAttackerTerrainBonus
        );
        int help = (ignoresGround ? 0 : terrain?.pursuitModifier ?? 0) + fit(otherSide(pursuingSide), withPanic: true).panicCount();
        if (help != 0)
            pursuingUnits.addModificator(ofSituation(AttackModifier, ModificatorType.Bonus, help, "Battle_Modificator_Pursuit"));
    }

    void updateBombingBonus()
    {
        foreach (var bomber in attacker.combatUnits)
            if (bombsReady(bomber) is { } bonus)
                bomber.addModificator(bonus);
    }

    static Modificator? bombsReady(QV_Unit bomber) =>
        bomber.role != UnitRoleType.StrategicBomber
            ? null
            : new(
                AttackModifier,
                ModificatorType.Bonus,
                ModificatorDurationType.NextPhase,
                "Unit_Bombing_Bonus_Title",
                bomber.combatFactor(DomainType.Land, BattleRole.Attacker, false) + 1,
                GamePhaseType.AerialBombing,
                isInternal: false
            );

    /// <summary>Returns for how many results of the die the bomber hits the region below it. Ignores cards that change the strength of the
    /// whole side.</summary>
    public static int bombingHits(QV_Unit bomber)
    {
        var shot = bomber.strengthAgainst(DomainType.Land, BattleRole.Attacker);
        int factor = (bombsReady(bomber) is { } bonus ? shot with { general = [.. shot.general, bonus] } : shot).total;
        return Enumerable.Range(0, SharedData.diceMaxValue + 1).Count(die => isHit(die, factor, bomber));
    }

    void removeBombingBonus() => attacker.combatUnits.removeModificators(GamePhaseType.AerialBombing, force: false);

    /// <summary>Gives the side another leader for the rest of this battle.</summary>
    public void replaceLeaderForSide(BattleRole role, QV_Unit? leader)
    {
        if (role is BattleRole.None or BattleRole.Both || leader is not { isLeader: true })
            return;
        if (leader.Equals(this[role].leader))
            return;
        this[role].units.setTemporaryLeader(leader);
        changedLeaderRole = role;
    }

    /// <summary>Removes a leader who came for this battle only. The side's own leader takes over again.</summary>
    public void dismissTemporaryLeader(BattleRole role)
    {
        if (this[role].units.temporaryLeader == null)
            return;
        this[role].units.temporaryLeader = null;
        changedLeaderRole = role;
    }
}
