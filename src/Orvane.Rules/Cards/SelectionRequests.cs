using System.Collections;

namespace Orvane.Rules;

public sealed class EngagedUnitSelectionRequest(List<QV_Unit>? units, QV_NationSide? side, int min, int max, string? title)
    : UserSelectionRequest<QV_Unit>(SelectionRequestType.EngagedUnits, units, side, min, max, title);

public sealed class RegionSelectionRequest(QV_RegionList? _, QV_NationSide? side, int min, int max, string? title)
    : UserSelectionRequest<QV_Region>(SelectionRequestType.Regions, null, side, min, max, title);

public sealed class StructureSelectionRequest(QV_StructureList? _, QV_NationSide? side, int min, int max, string? title)
    : UserSelectionRequest<QV_Structure>(SelectionRequestType.Structures, null, side, min, max, title);

public sealed class CardSelectionRequest(List<QV_Card>? cards, QV_NationSide? side, int min, int max, string? title)
    : UserSelectionRequest<QV_Card>(SelectionRequestType.Cards, cards, side, min, max, title);
