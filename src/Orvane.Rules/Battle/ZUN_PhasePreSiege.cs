namespace Orvane.Rules;

/// <summary>The list of sieges. Each structure can be attacked once in a player's turn, whatever the result.</summary>
public class ZUN_PhasePreSiege : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.PreSiege);
        showNextPhaseButton = false;
        showTitle = false;
    }

    /// <summary>The sieges that the current player may still decide in this turn.</summary>
    public static QV_RegionList siegeList(ScenarioController sc)
    {
        var player = sc.players.current;
        var sieges = sc.regions.siegeList(player?.nationSide, true) ?? [];
        // Checks each siege again, because a card may have killed besiegers since the siege began.
        sieges.removeAll(region =>
            !ZUN_PhaseSiege.isInSiege(region, sc)
            || !region.hasAlliedUnit(player!.nationSide, false, false)
            || sc.statistics.statisticSiege(sc.currentTurn, player, region) != null
        );
        return sieges;
    }

    public override bool canExecute(ScenarioController sc) => siegeList(sc).count > 0;

    public override bool initialize(ScenarioController sc)
    {
        cancelInitScene = sc.players.current is { isComputer: true };
        return base.initialize(sc);
    }

    public override async Task execute(ScenarioController sc)
    {
        var next = await new SiegeToFight(sc.players.current!, siegeList(sc)).decide(sc);
        sc.regions.lastSiegeRegion = next;
        sc.phases.overrideNextPhase = GamePhaseType.Siege;
        sc.table.tell(new SiegeChosen(next));
    }
}
