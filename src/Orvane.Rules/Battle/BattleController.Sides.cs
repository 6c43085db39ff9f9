namespace Orvane.Rules;

public partial class BattleController
{
    static readonly BattleRole[] bothRoles = [BattleRole.Attacker, BattleRole.Defender];

    /// <summary>Returns the attacker or the defender. For `None` and `Both` it returns an empty side.</summary>
    public BattleSide this[BattleRole role] =>
        role switch
        {
            BattleRole.Attacker => attacker,
            BattleRole.Defender => defender,
            _ => new(sc, null, domain),
        };

    /// <summary>Returns the role of the unit in this battle. Every unit that does not belong to the attacker counts as a
    /// defender.</summary>
    public BattleRole battleRole(QV_Unit? unit) =>
        unit == null ? BattleRole.None
        : attacker.nationSide?.contains(unit.nation) == true ? BattleRole.Attacker
        : BattleRole.Defender;

    public BattleRole otherSide(BattleRole role) =>
        role switch
        {
            BattleRole.Attacker => BattleRole.Defender,
            BattleRole.Defender => BattleRole.Attacker,
            _ => BattleRole.None,
        };

    /// <summary>Whether nobody at this device decides for the side: a computer plays it, a human player at another device, or no player at
    /// all.</summary>
    public bool isAI(BattleRole role) =>
        role switch
        {
            BattleRole.None => false,
            BattleRole.Both => isAI(BattleRole.Attacker) && isAI(BattleRole.Defender),
            _ => !sc.isLocalHuman(this[role].player),
        };

    /// <summary>Returns the units that can fight. Decoys, dead units and units that a card excludes are left out.</summary>
    public static QV_UnitStack prepareForCombat(QV_UnitStack units, bool withPanicked)
    {
        var ready = new QV_UnitStack();
        foreach (var unit in units)
            if (unit is { isCombat: true, isDecoy: false, isDead: false } && (withPanicked || !unit.isInPanic) && !isIgnored(unit))
                ready.addInOrder(unit);
        return ready;
    }

    static bool isIgnored(QV_Unit unit) => unit.hasModificatorEffect(ModificatorEffectType.UnitIgnoredForBattle);

    public void updateCombatUnits(bool withPanicked)
    {
        defender.combatUnits = prepareForCombat(defender.units, withPanicked);
        attacker.combatUnits = prepareForCombat(attacker.units, withPanicked);
    }

    /// <summary>Returns the side's units that fight in this round. With both flags set, this is the side's own stack, so changes to it
    /// affect the battle. Otherwise it is a copy.</summary>
    public QV_UnitStack? playerCombatUnits(BattleRole role, bool withPanic, bool withDead)
    {
        if (role is BattleRole.None or BattleRole.Both)
            return null;
        return withPanic && withDead ? this[role].combatUnits : fit(role, withPanic, withDead);
    }

    QV_UnitStack fit(BattleRole role, bool withPanic = false, bool withDead = false)
    {
        var selection = new QV_UnitStack();
        foreach (var unit in this[role].combatUnits)
            if ((withPanic || !unit.isInPanic) && (withDead || !unit.isDead))
                selection.addInOrder(unit);
        return selection;
    }

    public QV_Player? winnerPlayer => this[winner()].player;
    public QV_Player? looserPlayer => this[loser()].player;

    /// <summary>Whether the last step has been reached, so that the winner is final.</summary>
    public bool isOver =>
        currentBattlePhase is BattlePhaseType.RetreatWithoutBattle or BattlePhaseType.LeaderLoss or BattlePhaseType.NoValidTarget;

    public bool canPlayNonPursuitCards => currentBattlePhase is BattlePhaseType.Start or BattlePhaseType.PlayCards;
    public bool canPlayPursuitCards => currentBattlePhase is BattlePhaseType.Rout or BattlePhaseType.PlayPursuitCards;
}
