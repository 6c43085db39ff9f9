using System.Numerics;

namespace Orvane.Rules;

/// <summary>A region of the map. Its slots contain the units that are there: a stack does not store its region.</summary>
public partial class QV_Region : ModifiedModel
{
    public QV_Region()
        : this(SystemUtil.newGuid()) { }

    public QV_Region(Guid id)
        : base(id) => name = "Region";

    public List<string>? areas { get; set; }
    public QV_Terrain? terrain { get; set; }
    public int strategicImportance { get; set; }
    public List<QV_Nation>? pUnauthorizedNations { get; set; }
    public bool isTrench { get; set; }
    public bool dangerous { get; set; }
    public bool infiniteFOWDistance { get; set; }
    public bool enabled { get; set; }
    public int yearConquest { get; set; }
    public QV_NationSide? nationSide { get; set; }
    public QV_Nation? originNation { get; set; }
    public QV_Nation? pNation { get; set; }
    public string description { get; set; } = "";
    public Vector2 position { get; set; }

    /// <summary>The outline of the region, relative to `position`.</summary>
    public Vector2[]? zone { get; set; }

    public int maxUnitStackPerNationCount { get; set; } = int.MaxValue;
    public bool pSupplied { get; set; } = true;

    /// <summary>Units that the scenario keeps out of the region. Only their ids are set.</summary>
    public QV_UnitStack? pForbiddenUnits { get; set; }

    public BasicResources? resources { get; set; }
    public bool isUnderFow { get; set; }

    /// <summary>A mark of the region that the scenario's file may contain, for example as the goal of a move. It has no effect on the game:
    /// marks for planned moves and choices are stored elsewhere.</summary>
    public RegionState selection { get; set; }
    public List<SideResourcesTension>? conquestResourcesTension { get; set; }
    public List<SideResourcesTension>? lossResourcesTension { get; set; }
    public List<SideResourcesTension>? endGameResourcesTension { get; set; }

    /// <summary>The id of the card effect that last refused a move into the region for diplomatic reasons.</summary>
    public Guid diplomaticEntityId { get; set; }

    /// <summary>The position of this region in the list `QV_RegionController.regions`. That controller sets it.</summary>
    internal int place { get; set; }

    public DomainType domain => terrain?.domain ?? DomainType.None;
    public float moveCost => terrain?.moveCost ?? 0;
    public bool isDifficult => terrain is { isDifficult: true };
    public int maxCU => terrain is { isDifficult: true } ground ? ground.maxCombatUnits : int.MaxValue;
    public bool playable => enabled && connectionsCount > 0;

    // Regions with the same id are equal, because a placeholder read from a file stands for the region with its id.
    public static bool operator ==(QV_Region? a, QV_Region? b) => ReferenceEquals(a, b) || a is not null && b is not null && a.id == b.id;

    public static bool operator !=(QV_Region? a, QV_Region? b) => !(a == b);

    public override bool Equals(object? other) => other is QV_Region region && this == region;

    public override int GetHashCode() => id.GetHashCode();
}
