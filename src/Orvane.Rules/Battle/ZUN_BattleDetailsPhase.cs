namespace Orvane.Rules;

/// <summary>The report of the battles that were fought in one domain during the player's turn.</summary>
public abstract class ZUN_BattleDetailsPhase(GamePhaseType kind, DomainType domain) : QV_Phase
{
    // The base constructor calls resetImpl, which needs `kind`: an initialiser sets it in time.
    readonly GamePhaseType kind = kind;
    public DomainType domain { get; } = domain;

    /// <summary>The battles, in the order in which they were fought.</summary>
    public List<StatisticBattle> battles { get; private set; } = [];

    protected override void resetImpl(bool loading)
    {
        identify(kind);
        showNextPhaseButton = false;
        showTitle = false;
        battles = [];
    }

    List<StatisticBattle> fought(ScenarioController sc) => sc.statistics.statisticBattle(sc.currentTurn, sc.players.current, domain) ?? [];

    public override bool canExecute(ScenarioController sc) => fought(sc).Count > 0;

    public override bool initialize(ScenarioController sc)
    {
        battles = fought(sc);
        return battles.Count > 0;
    }

    // Merges the stacks that the battles have left apart in a region.
    public override void endExecute(ScenarioController sc)
    {
        if (domain != DomainType.Air)
            foreach (var region in sc.regions.regions)
                region.fusionAnchorUnitStacks(domain);
    }
}
