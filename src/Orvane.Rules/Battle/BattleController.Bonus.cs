using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

// The modifiers that result from the situation. They are computed again before every round.
public partial class BattleController
{
    public void updateBonus()
    {
        updateSideModificators();
        placeBonus(isFirstRound: round == 1);
    }

    void placeBonus(bool isFirstRound)
    {
        resetBonus();
        if (isFirstRound && !hasGlobal(BattleCancelConnectionEffect))
            regionConnectionModifier();
        terrainModifiers();
        leaderAttackFactorCompare();
        leaderMoralFactorCompare();
        artilleryBonusCompare();
        cavalryBonusCompare();
        missileBonusCompare();
        heavyBonusCompare();
        updateUnitPropBonus();

        // In battles on land and at sea, leaders and superiority in one kind of unit do not affect aircraft.
        if (domain is not (DomainType.Land or DomainType.Sea))
            return;
        foreach (var role in bothRoles)
        foreach (var unit in this[role].combatUnits)
            if (unit.mainMoveDomain == DomainType.Air)
                unit.removeBattleSpecificCFModificators();
    }

    /// <summary>Calculates something with the modifiers that the next round will have, and removes them again, because cards can still change
    /// them.</summary>
    public T foresee<T>(Func<T> calculate)
    {
        updateSideModificators();
        return foresee(calculate, isFirstRound: round == 1);
    }

    T foresee<T>(Func<T> calculate, bool isFirstRound)
    {
        placeBonus(isFirstRound);
        try
        {
            return calculate();
        }
        finally
        {
            resetBonus();
        }
    }

    /// <summary>Returns what a screen shows of the strengths and the morale. While the first round is still to come, these are the ones of
    /// that round, including the crossing, because players need them when they choose their cards. The war stays exactly as it was.</summary>
    public T shown<T>(Func<T> read) => isFirstRoundAhead ? SystemUtil.outsideTheWar(() => foresee(read, isFirstRound: true)) : read();

    // After a rout there are no more rounds. The modifiers of the pursuers must then stay on the units.
    bool isFirstRoundAhead => round == 0 && lastSideInRout == BattleRole.None && !isOver;

    void resetBonus()
    {
        foreach (var role in bothRoles)
        {
            foreach (var unit in this[role].combatUnits)
                unit.modificatorList.list.RemoveAll(isOfLastRound);
            this[role].modifiers?.list.RemoveAll(isOfLastRound);
        }
    }

    // Whether the modifier belongs to the last round and has to be removed. Modifiers from cards stay, because the card decides how long
    // they last. The only exception is a modifier by which a card chooses the units that take losses: it is removed in each round. In round
    // 0 even this modifier stays, because the computer is still comparing its cards.
    bool isOfLastRound(Modificator mod) =>
        mod is { removable: true, phase: GamePhaseType.Battle }
        && (mod.originObjectId == Guid.Empty || mod.effect == BattleFilterVictims && round > 0);

    static Modificator ofSituation(ModificatorEffectType effect, ModificatorType type, int value, string key) =>
        new(effect, type, ModificatorDurationType.NextPhase, key, value, GamePhaseType.Battle, isInternal: false);

    void place(BattleRole role, ModificatorEffectType effect, ModificatorType type, int value, string key) =>
        addModificator(ofSituation(effect, type, value, key), role);

    void placeUnlessZero(BattleRole role, ModificatorEffectType effect, int value, string key)
    {
        if (value != 0)
            place(role, effect, value > 0 ? ModificatorType.Bonus : ModificatorType.Malus, value, key);
    }

    void regionConnectionModifier()
    {
        if (domain == DomainType.Land && regionConnection is { } way)
            placeUnlessZero(
                BattleRole.Defender,
                AttackModifier,
                helpOfCrossing(way, attacker.combatUnits),
                LocalTypes.naturalTypeLocaString(way.naturalType)
            );
    }

    /// <summary>How much a river, a beach or a mountain ridge on the connection helps the defender.</summary>
    internal static int helpOfCrossing(RegionConnection? way, QV_UnitStack attackers) =>
        way == null
        || way.naturalType is NaturalType.Beach or NaturalType.BigRiver or NaturalType.LittleRiver
            && attackers.withCategory(UnitCategoryType.Combat).All(unit => unit.isAmphibious)
            ? 0
            : SharedData.connectionNaturalCombatDefFactor(way.naturalType);

    void terrainModifiers()
    {
        if (terrain == null)
            return;
        if (!hasGlobal(BattleIgnoreDefenderTerrainBonus))
        {
            placeUnlessZero(BattleRole.Defender, MoralModifier, terrain.moralModifier, "Battle_Modificator_Terrain_Moral");
            placeUnlessZero(BattleRole.Defender, AttackModifier, terrain.defenseModifier, "Battle_Modificator_Terrain_Defense");
        }
        if (!hasGlobal(BattleIgnoreAttackerTerrainBonus))
            placeUnlessZero(BattleRole.Attacker, AttackModifier, terrain.attackModifier, "Battle_Modificator_Terrain_Attack");
    }

    void leaderAttackFactorCompare()
    {
        if (leaders() is not var (attacker, defender))
            return;
        int ahead = attacker.combatFactor(domain, BattleRole.Attacker, true) - defender.combatFactor(domain, BattleRole.Defender, true);
        if (ahead != 0)
            place(
                ahead > 0 ? BattleRole.Attacker : BattleRole.Defender,
                TacticalBonus,
                ModificatorType.Bonus,
                Math.Abs(ahead),
                "Battle_Modificator_Bonus_Tactical"
            );
    }

    void leaderMoralFactorCompare()
    {
        if (leaders() is not var (attacker, defender))
            return;
        int ahead = attacker.moral(true) - defender.moral(true);
        if (ahead == 0)
            return;
        var behind = ahead < 0 ? BattleRole.Attacker : BattleRole.Defender;
        place(
            behind,
            MoraleMalus,
            ModificatorType.Malus,
            -Math.Abs(ahead),
            this[behind].leader is { isGenericLeader: true } nobody ? nobody.name : "Battle_Modificator_Malus_Moral"
        );
    }

    (QV_Unit attacker, QV_Unit defender)? leaders() =>
        attacker.leader is { } first && defender.leader is { } second ? (first, second) : null;

    void updateUnitPropBonus() =>
        placeUnlessZero(
            BattleRole.Attacker,
            AttackModifier,
            SharedData.trenchMalus(defender.units.entrenchedLevel()),
            "Unit_Entrenched_Malus_Title"
        );
}
