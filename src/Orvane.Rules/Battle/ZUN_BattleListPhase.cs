namespace Orvane.Rules;

/// <summary>The list of battles that moves in one domain have caused. The player chooses a battle and fights it. Then the list opens again,
/// as long as it still contains battles.</summary>
public abstract class ZUN_BattleListPhase(GamePhaseType kind, DomainType domain) : QV_Phase
{
    // An initialiser sets `kind`, because the base constructor already calls resetImpl, which needs it.
    readonly GamePhaseType kind = kind;
    public DomainType domain { get; } = domain;

    protected override void resetImpl(bool loading)
    {
        identify(kind);
        showNextPhaseButton = false;
        showTitle = false;
    }

    public override bool canExecute(ScenarioController sc) => sc.regions.battleList(domain, sc.players.current) != null;

    public override bool initialize(ScenarioController sc)
    {
        cancelInitScene = sc.players.current is { isComputer: true };
        return base.initialize(sc);
    }

    public override async Task execute(ScenarioController sc)
    {
        var player = sc.players.current!;
        var next = await new BattleToFight(player, sc.regions.battleList(domain, player)!).decide(sc);
        sc.regions.lastBattleRegion = next;
        sc.phases.overrideNextPhase = GamePhaseType.Battle;
        sc.table.tell(new BattleChosen(next));
    }

    /// <summary>The phase that follows a battle of the domain: the list if battles are left, otherwise the report.</summary>
    public static GamePhaseType afterBattle(ScenarioController sc, DomainType domain)
    {
        bool more = sc.regions.battleList(domain, sc.players.current) != null;
        return domain switch
        {
            DomainType.Land => more ? GamePhaseType.PreGroundBattle : GamePhaseType.BattleGroundDetails,
            DomainType.Sea => more ? GamePhaseType.PreNavalBattle : GamePhaseType.BattleNavalDetails,
            _ => GamePhaseType.None,
        };
    }
}
