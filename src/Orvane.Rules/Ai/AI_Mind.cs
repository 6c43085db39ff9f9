namespace Orvane.Rules;

/// <summary>Plans the turn of a computer side in layers: how its units want to behave, what the regions are worth, who marches with
/// whom, and who goes where. What comes out are move orders, and wishes for the card player.</summary>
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

    /// <summary>The whole planning. Told to stop, it ends after the step it is in: the orders made so far are good.</summary>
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

    /// <summary>The flights of the turn, on the scores that the planning left.</summary>
    public void updateAerialPhase() => tactic.updateAerialDestinations();

    public void updateAerialDefensePhase()
    {
        strategy.updateRegionsScores();
        tactic.updateAerialDefenseDestinations();
    }

    /// <summary>The regions in the order in which the leader of the stack likes them; none for a leader without a profile.</summary>
    public List<QV_Region>? getHighestScoredRegion(QV_UnitStack stack, List<QV_Region> regions) =>
        operation.getHighestScoredRegions(stack, regions);
}
