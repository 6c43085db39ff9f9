namespace Orvane.App;

/// <summary>What each side sees of the war. Listeners ask it before they report, play or show an event.</summary>
sealed class WarSight(ScenarioController sc, Map map)
{
    /// <summary>Whether the player may know of an event in the region. Those who take part in it (`parties`) always may,
    /// others only if they see the region.</summary>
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

    /// <summary>Whether the player who sits at the screen now may know of an event in the region.</summary>
    public bool isKnown(QV_Region? region, params ReadOnlySpan<QV_NationSide?> parties) => isKnown(sc.personHere, region, parties);
}
