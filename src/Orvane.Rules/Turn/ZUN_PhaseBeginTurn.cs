namespace Orvane.Rules;

/// <summary>The first phase of a player's turn.</summary>
public class ZUN_PhaseBeginTurn : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.BeginTurn);
        showNextPhaseButton = false;
        showTitle = false;
    }

    public override bool initialize(ScenarioController sc)
    {
        sc.moveOrders.forget();
        recordStateBeforeWar(sc);
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc);
        return true;
    }

    // Records the state before the war, because the first summary compares with it.
    static void recordStateBeforeWar(ScenarioController sc)
    {
        int firstTurn = sc.current!.firstTurn;
        if (sc.currentTurn == firstTurn && sc.players.current == sc.openingPlayer)
            sc.statistics.addStatisticsEndTurn(sc, firstTurn - 1);
    }
}
