namespace Orvane.Rules;

/// <summary>The state of one battle: who fights where, in which round and step, and the modifiers placed for it.</summary>
public partial class BattleController
{
    public QV_UnitStack? attackerPlayerUnits { get; set; }
    public QV_UnitStack? defenderPlayerUnits { get; set; }
    public QV_Player? attackerPlayer { get; set; }
    public QV_Player? defenderPlayer { get; set; }
    public DomainType domain { get; set; }
    public QV_Region? region { get; set; }
    public int round { get; set; }
    public BattlePhaseType currentBattlePhase { get; set; }

    /// <summary>The battle of the region last chosen, only to see which cards could be played in it: nothing is placed on any unit.</summary>
    public static BattleController toJudgeCards(ScenarioController sc)
    {
        var (region, side) = (sc.regions.lastBattleRegion, sc.players.current?.nationSide);
        var defenders = region?.unitsEnemy(side, false);
        return new()
        {
            region = region,
            domain = region?.domain ?? DomainType.None,
            attackerPlayer = sc.players.current,
            attackerPlayerUnits = region?.unitsAllied(side, false),
            defenderPlayer = sc.players.with(defenders?.nation),
            defenderPlayerUnits = defenders,
        };
    }

    public void removeModificators(Guid id, bool force) => throw new NotImplementedException();
}
