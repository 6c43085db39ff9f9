using System.Numerics;

namespace Orvane.Rules;

/// <summary>One area of the map. Who stands in it is told by its slots: a stack has no region of its own.</summary>
public partial class QV_Region : QV_CoreModel
{
    public List<string>? areas { get; set; }
    public QV_Terrain? terrain { get; set; }
    public int strategicImportance { get; set; }
    public List<QV_Nation>? pUnauthorizedNations { get; set; }
    public RegionState selection { get; set; }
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
    public Vector2[]? zone { get; set; }
    public int maxUnitStackPerNationCount { get; set; } = int.MaxValue;
    public bool pSupplied { get; set; } = true;
    public QV_UnitStack? pForbiddenUnits { get; set; }
    public BasicResources? resources { get; set; }
    public bool isUnderFow { get; set; }
    public List<SideResourcesTension>? conquestResourcesTension { get; set; }
    public List<SideResourcesTension>? lossResourcesTension { get; set; }
    public List<SideResourcesTension>? endGameResourcesTension { get; set; }
    public Guid diplomaticEntityId { get; set; }

    public QV_Region() => throw new NotImplementedException();
    public QV_Region(Guid id) => throw new NotImplementedException();

    public DomainType domain => throw new NotImplementedException();
    public float moveCost => throw new NotImplementedException();
    public bool isDifficult => throw new NotImplementedException();
    public int maxCU => throw new NotImplementedException();
    public bool playable => throw new NotImplementedException();

    public static bool operator ==(QV_Region? a, QV_Region? b) => throw new NotImplementedException();
    public static bool operator !=(QV_Region? a, QV_Region? b) => throw new NotImplementedException();
    public override bool Equals(object? other) => throw new NotImplementedException();
    public override int GetHashCode() => throw new NotImplementedException();

    public void reset() => throw new NotImplementedException();
    public string log() => throw new NotImplementedException();
}
