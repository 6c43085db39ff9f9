namespace Orvane.Rules;

public sealed class EngagedUnitSelectionRequest(List<QV_Unit>? units, QV_NationSide? side, int min, int max, string? title)
    : UserSelectionRequest<QV_Unit>(SelectionRequestType.EngagedUnits, units, side, min, max, title);

public sealed class RegionSelectionRequest(IEnumerable<QV_Region>? regions, QV_NationSide? side, int min, int max, string? title)
    : UserSelectionRequest<QV_Region>(SelectionRequestType.Regions, regions?.ToList(), side, min, max, title)
{
    /// <summary>Whether the side wants to learn what is in the regions. Players are then told which regions are in the fog of war.</summary>
    public bool isToLook { get; init; }
}

public sealed class StructureSelectionRequest(IEnumerable<QV_Structure>? structures, QV_NationSide? side, int min, int max, string? title)
    : UserSelectionRequest<QV_Structure>(SelectionRequestType.Structures, structures?.ToList(), side, min, max, title);

public sealed class CardSelectionRequest(List<QV_Card>? cards, QV_NationSide? side, int min, int max, string? title)
    : UserSelectionRequest<QV_Card>(SelectionRequestType.Cards, cards, side, min, max, title);
