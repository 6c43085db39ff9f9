namespace Orvane.Rules;

// Victory points that are paid at the end of a turn or of the war.
public partial class ZUN_PhaseEndTurn
{
    /// <summary>The points that a side got for holding a region at the end of the war, by the region's id.</summary>
    public Dictionary<Guid, int>? endGameRegionGains { get; private set; }

    public Dictionary<Guid, int>? endGameStructureGains { get; private set; }

    /// <summary>The surviving units that brought points.</summary>
    public List<QV_Unit>? endGameValuableUnits { get; private set; }

    public void getVPFromEndGameControl(ScenarioController sc)
    {
        foreach (var region in sc.regions.regions)
            if (sc.players.with(region.nationSide) is { } owner)
                endGameRegionGains = gain(region.id, region.endGameResourcesTension, owner, endGameRegionGains);

        foreach (var structure in sc.structures.toList)
            if (sc.players.with(structure.nation) is { } owner)
                endGameStructureGains = gain(structure.id, structure.endGameResourcesTension, owner, endGameStructureGains);
    }

    static Dictionary<Guid, int>? gain(Guid id, List<SideResourcesTension>? entries, QV_Player owner, Dictionary<Guid, int>? gains)
    {
        foreach (var entry in entries ?? [])
        {
            if (entry.applied || entry.side != owner.nationSide)
                continue;
            owner.addVictoryPoints(entry.vpChange);
            entry.applied = true;
            gains ??= [];
            gains[id] = gains.GetValueOrDefault(id) + entry.vpChange;
        }
        return gains;
    }

    public void getVPFromUnitSurvival(ScenarioController sc)
    {
        foreach (var unit in sc.units.withStatus(UnitStatusType.On_Map))
        {
            if (unit.stepsCurrent <= 0 || unit.onSurvivalVPGain == 0 || sc.players.with(unit.nation) is not { } owner)
                continue;
            owner.addVictoryPoints(unit.onSurvivalVPGain);
            (endGameValuableUnits ??= []).Add(unit);
        }
    }

    /// <summary>Applies the cards that change victory points every turn.</summary>
    public void getVPFromCards(ScenarioController sc)
    {
        var player = sc.players.current!;
        foreach (var card in sc.cards.toDeck.withEffect(CardEffectType.CE_VPChange, true))
        {
            if (sc.players.with(card.side) is not { } owner)
                continue;
            foreach (var effect in activeEffects<VPChangeEffect>(card))
            {
                if (effect.targetSide != player.nationSide || !isDue(sc, effect, owner, player))
                    continue;
                effect.book(sc);
                sc.cards.addToRecentlyActive(card);
                sc.table.tell(new ResourcesChanged(player));
            }
        }
    }

    // Whether the effect applies now. It applies every turn, but not before the end of the card owner's next turn.
    static bool isDue(ScenarioController sc, VPChangeEffect effect, QV_Player owner, QV_Player player) =>
        (sc.currentTurn - effect.firstTurn) switch
        {
            >= 2 => true,
            1 => sc.current!.playOrder(player.nationSide) >= sc.current.playOrder(owner.nationSide),
            _ => false,
        };
}
