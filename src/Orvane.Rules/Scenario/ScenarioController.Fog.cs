namespace Orvane.Rules;

// Decides from which sides the fog of war hides a part of the map.
public partial class ScenarioController
{
    /// <summary>Whether the fog of war is on for human players. In a match by e-mail nobody can switch it off, because
    /// the opponents play with it too.</summary>
    public bool isFogOn => userProfile.enableFogOfWar || current?.match.type == MatchType.Email;

    /// <summary>Whether the fog of war applies to the side. For computer players the settings do not matter, so that the same war
    /// always continues in the same way.</summary>
    public bool isInFog(QV_NationSide? side) =>
        side is { fowType: not FOWType.None } && (isFogOn || players.with(side) is { isComputer: true });

    /// <summary>The regions that the side can see. Null when nothing is hidden from it.</summary>
    public HashSet<QV_Region>? seenBy(QV_NationSide? side) =>
        isInFog(side) && FogOfWar.getVisibleRegions(regions, side) is { } seen ? [.. seen] : null;

    /// <summary>The ids of the sides of human players that see the region now. They are recorded with each event in the region, so that the
    /// log of a loaded war reports it only to those who saw it.</summary>
    public List<Guid> witnesses(QV_Region? region) =>
        region == null
            ? []
            : players
                .Where(player => player.isHuman)
                .Select(player => player.nationSide)
                .OfType<QV_NationSide>()
                .Distinct()
                .Where(side => seenBy(side)?.Contains(region) != false)
                .ToList()
                .ConvertAll(side => side.id);
}
