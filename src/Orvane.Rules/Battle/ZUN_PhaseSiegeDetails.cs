namespace Orvane.Rules;

/// <summary>The report of the sieges in the player's turn.</summary>
public class ZUN_PhaseSiegeDetails : QV_Phase
{
    /// <summary>The sieges, in the order in which they were decided.</summary>
    public List<StatisticSiege> sieges { get; private set; } = [];

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.SiegeDetails);
        showNextPhaseButton = false;
        showTitle = false;
        sieges = [];
    }

    static List<StatisticSiege> decided(ScenarioController sc) => sc.statistics.statisticSiege(sc.currentTurn, sc.players.current) ?? [];

    public override bool canExecute(ScenarioController sc) => decided(sc).Count > 0;

    public override bool initialize(ScenarioController sc)
    {
        sieges = decided(sc);
        return sieges.Count > 0;
    }
}
