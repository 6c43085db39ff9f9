namespace Orvane.Rules;

// Whom the fog of war keeps from seeing the whole map.
public partial class ScenarioController
{
    /// <summary>For persons. In a match by e-mail nobody can lift it: the others play under it too.</summary>
    public bool isFogOn => userProfile.enableFogOfWar || current?.match.type == MatchType.Email;

    /// <summary>A computer plays under it whatever the settings say, so that the same war goes on in the same way.</summary>
    public bool isInFog(QV_NationSide? side) =>
        side is { fowType: not FOWType.None } && (isFogOn || players.with(side) is { isComputer: true });

    /// <summary>Null when nothing is hidden from the side.</summary>
    public HashSet<QV_Region>? seenBy(QV_NationSide? side) =>
        isInFog(side) && FogOfWar.getVisibleRegions(regions, side) is { } seen ? [.. seen] : null;
}
