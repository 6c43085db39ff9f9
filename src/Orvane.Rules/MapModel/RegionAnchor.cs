using System.Numerics;

namespace Orvane.Rules;

/// <summary>A positioned slot of a region.</summary>
public partial class RegionAnchor : QV_CoreModel
{
    public RegionAnchorType type { get; set; }
    public virtual Vector3 regionPosition { get; set; }
    public virtual Vector3 mapPosition { get; set; }
    public bool selected { get; set; }
    public bool enabled { get; set; } = true;
    /// <summary>A fixed slot of the region: it stays when emptied.</summary>
    public bool isDefaultAnchor { get; set; }
    /// <summary>Nothing stands here, so an arriving stack may take the slot.</summary>
    public virtual bool free { get; set; } = true;

    public RegionAnchor() { }
    public RegionAnchor(RegionAnchorType type) => throw new NotImplementedException();
    /// <summary>Keeps the id of the other slot.</summary>
    public RegionAnchor(RegionAnchor other) => throw new NotImplementedException();

    public void setType(RegionAnchorType type) => this.type = type;
    public virtual void updateIdModels(ScenarioController sc) { }
}
