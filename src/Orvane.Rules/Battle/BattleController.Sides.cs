namespace Orvane.Rules;

public partial class BattleController
{
    static readonly BattleRole[] bothRoles = [BattleRole.Attacker, BattleRole.Defender];

    /// The attacker is drawn on the left.
    public DirectionModeType battlePosition(BattleRole role) =>
        role switch
        {
            BattleRole.Attacker => DirectionModeType.Left,
            BattleRole.Defender => DirectionModeType.Right,
            _ => DirectionModeType.Undefined,
        };

    // A side that nobody plays is still a side: it has a name, radar and habits.
    public QV_NationSide? nationSide(BattleRole role) =>
        role switch
        {
            BattleRole.Attacker => attackerPlayer?.nationSide ?? sc.nationSides.sideFor(attackerPlayerUnits),
            BattleRole.Defender => defenderPlayer?.nationSide ?? sc.nationSides.sideFor(defenderPlayerUnits),
            _ => null,
        };

    /// Whoever is not the attacker's defends.
    public BattleRole battleRole(QV_Unit? unit) =>
        unit == null ? BattleRole.None
        : nationSide(BattleRole.Attacker)?.contains(unit.nation) == true ? BattleRole.Attacker
        : BattleRole.Defender;

    public BattleRole otherSide(BattleRole role) =>
        role switch
        {
            BattleRole.Attacker => BattleRole.Defender,
            BattleRole.Defender => BattleRole.Attacker,
            _ => BattleRole.None,
        };

    public QV_Player? playerSide(BattleRole role) => role == BattleRole.Attacker ? attackerPlayer : defenderPlayer;

    /// Nobody at this device decides for the side: a computer, an e-mail opponent, or no player at all.
    public bool isAI(BattleRole role) =>
        role switch
        {
            BattleRole.None => false,
            BattleRole.Both => isAI(BattleRole.Attacker) && isAI(BattleRole.Defender),
            _ => !sc.isLocalHuman(playerSide(role)),
        };

    /// Every engaged unit of the side; the defender's for any role but the attacker's.
    internal QV_UnitStack engaged(BattleRole role) => role == BattleRole.Attacker ? attackerPlayerUnits : defenderPlayerUnits;

    QV_UnitStack combatUnits(BattleRole role) =>
        (role == BattleRole.Attacker ? attackerPlayerCombatUnits : defenderPlayerCombatUnits) ?? new();

    /// The units that can fight: no decoys, no dead, none that a card keeps out.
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
        defenderPlayerCombatUnits = prepareForCombat(defenderPlayerUnits, withPanicked);
        attackerPlayerCombatUnits = prepareForCombat(attackerPlayerUnits, withPanicked);
    }

    /// With both flags the side's own stack of combat units, else a new one.
    public QV_UnitStack? playerCombatUnits(BattleRole role, bool withPanic, bool withDead)
    {
        if (role is BattleRole.None or BattleRole.Both)
            return null;
        return withPanic && withDead ? combatUnits(role) : fit(role, withPanic, withDead);
    }

    QV_UnitStack fit(BattleRole role, bool withPanic = false, bool withDead = false)
    {
        var selection = new QV_UnitStack();
        foreach (var unit in combatUnits(role))
            if ((withPanic || !unit.isInPanic) && (withDead || !unit.isDead))
                selection.addInOrder(unit);
        return selection;
    }

    public QV_Unit? combatLeader(BattleRole role, bool withJustWounded, bool withTransported)
    {
        if (role is BattleRole.Attacker or BattleRole.Defender)
            return engaged(role).leader(true, withJustWounded, withTransported, domain);
        Debugger.LogError($"manageLeaderStatus LEADER NULL side = {role}");
        return null;
    }

    public QV_Player? winnerPlayer => winner() == BattleRole.None ? null : playerSide(winner());
    public QV_Player? looserPlayer => winner() == BattleRole.None ? null : playerSide(loser());
    public QV_Nation? winnerNation => engaged(winner()).nation;
    public QV_Nation? loserNation => engaged(loser()).nation;

    public bool canPlayNonPursuitCards => currentBattlePhase is BattlePhaseType.Start or BattlePhaseType.PlayCards;
    public bool canPlayPursuitCards => currentBattlePhase is BattlePhaseType.Rout or BattlePhaseType.PlayPursuitCards;
}
