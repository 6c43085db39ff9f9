namespace Orvane.Rules;

/// <summary>The phase in which a computer player plans its turn. `ComputerCommander` calls `plan`.</summary>
public class ZUN_PhaseAIComputation : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AIComputation, screen: false);
        showNextPhaseButton = false;
        showTitle = false;
    }

    public override bool canExecute(ScenarioController sc) =>
        sc.players.current is { isComputer: true } && sc.current is { tutorial: false };

    /// <summary>Runs the planning, and waits for its end. If it fails, the turn continues with the orders made so far.</summary>
    public async Task plan(ScenarioController sc, Action<CancellationToken> planning)
    {
        var player = sc.players.current!;
        await sc.table.show(new PlanningBegan(player));
        try
        {
            await sc.table.think(planning);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Debugger.LogError($"The planning of {player.name} failed: {failure}");
        }
        await sc.table.show(new PlanningEnded(player));
    }
}
