namespace Orvane.Rules;

/// <summary>The report of the battles that were fought in one domain during the player's turn.</summary>
public abstract class ZUN_BattleDetailsPhase(GamePhaseType kind, DomainType domain) : QV_Phase
{
    // An initialiser sets `kind`, because the base constructor already calls resetImpl, which needs it.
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

    // Merges stacks of the same side in a region, because battles may have left several of them there.
    public override void endExecute(ScenarioController sc)
    {
        if (domain != DomainType.Air)
            foreach (var region in sc.regions.regions)
                region.fusionAnchorUnitStacks(domain);
    }
}
