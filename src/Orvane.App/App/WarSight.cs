namespace Orvane.App;

/// <summary>What each side sees of the war. Readers of events ask here before they tell, play or show something.</summary>
sealed class WarSight(ScenarioController sc, Map map)
{
    /// <summary>Whoever takes part knows of it; others only of what they see.</summary>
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

    /// <summary>Somebody at this device is one of the two sides.</summary>
    public bool isFoughtHere(BattleController battle) => sc.isLocalHuman(battle.attacker.player) || sc.isLocalHuman(battle.defender.player);

    /// <summary>To whoever sits at the screen now.</summary>
    public bool isKnown(QV_Region? region, params ReadOnlySpan<QV_NationSide?> parties) => isKnown(sc.personHere, region, parties);
}
