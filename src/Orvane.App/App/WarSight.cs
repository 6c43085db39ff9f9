namespace Orvane.App;

/// <summary>Decides what a player may know about events of the war. Ask this before an event is reported, shown or made audible.</summary>
sealed class WarSight(ScenarioController sc, Map map)
{
    /// <summary>Whether the player may know about an event in this region. The sides that take part in it (`parties`) always know about it.
    /// Others must be able to see the region.</summary>
    public bool isKnown(QV_Player? viewer, QV_Region? region, params ReadOnlySpan<QV_NationSide?> parties)
    {
        if (viewer?.nationSide is not { } side || region == null)
            return false;
        if (parties.Contains(side) || !sc.isInFog(side))
            return true;
        return side == map.watcher
            ? map.regionViewFor(region) is { isUnderFOW: false }
            : FogOfWar.getVisibleRegions(sc.regions, side)!.contains(region);
    }

    /// <summary>Whether a person at this device plays the attacker or the defender of the battle.</summary>
    public bool isFoughtHere(BattleController battle) => sc.isLocalHuman(battle.attacker.player) || sc.isLocalHuman(battle.defender.player);

    /// <summary>Whether the player at the screen may know about an event in this region.</summary>
    public bool isKnown(QV_Region? region, params ReadOnlySpan<QV_NationSide?> parties) => isKnown(map.viewer(), region, parties);
}
