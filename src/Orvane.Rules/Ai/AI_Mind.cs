namespace Orvane.Rules;

/// <summary>Plans the turn of a computer side in layers: how its units behave, what the regions are worth, which units move together, and
/// where they go. The results are move orders, and requests to play certain cards.</summary>
public partial class AI_Mind
{
    public QV_Player? player { get; }
    public AI_Behaviour behaviour { get; }
    public AI_Strategy strategy { get; }
    public AI_Operation operation { get; }
    public AI_Tactic tactic { get; }
    public QV_NationSide? nationSide { get; private set; }
    public CardsAI? cardsAI { get; private set; }

    public AI_Mind(QV_Player? player = null)
    {
        this.player = player;
        behaviour = new(this);
        strategy = new(this);
        operation = new(this);
        tactic = new(this);
    }

    public void load(QV_NationSide nationSide)
    {
        this.nationSide = nationSide;
        behaviour.load();
        strategy.load();
    }

    public void reset()
    {
        strategy.reset();
        operation.reset();
    }

    public void registerCardsAI(CardsAI cAI) => cardsAI = cAI;

    /// <summary>Plans the whole turn. When `stop` is set, the planning ends after its current step. The orders
    /// made so far can be carried out.</summary>
    public void update(CancellationToken stop = default)
    {
        foreach (
            var step in (Action[])
                [
                    behaviour.updateAIProfilesFromDictionary,
                    strategy.updateRegionsScores,
                    tactic.forgetMarches,
                    operation.updateUnits,
                    tactic.updateCards,
                    tactic.updateDestinations,
                    operation.updateMergeRequests,
                    operation.sendToLeaders,
                    tactic.holdFronts,
                    tactic.winAtOnce,
                    tactic.freeCapital,
                    tactic.stopWinner,
                    tactic.takeLandNextDoor,
                    tactic.gatherForces,
                    tactic.guardOpenLand,
                    tactic.chaseFleets,
                    tactic.shelterTransports,
                    tactic.keepApart,
                    operation.sendLeaders,
                    tactic.playCardOfMarch,
                ]
        )
        {
            if (stop.IsCancellationRequested)
                return;
            step();
        }
    }

    /// <summary>Plans the flights of the movement phase, with the scores that `update` has left.</summary>
    public void updateAerialPhase() => tactic.updateAerialDestinations();

    public void updateAerialDefensePhase()
    {
        strategy.updateRegionsScores();
        tactic.updateAerialDefenseDestinations();
    }

    /// <summary>Returns the regions in the order of their worth for the leader of the stack, best first. Null
    /// for a leader without a profile.</summary>
    public List<QV_Region>? getHighestScoredRegion(QV_UnitStack stack, List<QV_Region> regions) =>
        operation.getHighestScoredRegions(stack, regions);
}
