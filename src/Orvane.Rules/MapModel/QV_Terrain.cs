namespace Orvane.Rules;

/// <summary>The ground that many regions share.</summary>
public partial class QV_Terrain : QV_CoreModel
{
    public bool isDifficult { get; set; }
    public int maxCombatUnits { get; set; }
    public DomainType domain { get; set; }
    public string? battleBackgroundImage { get; set; }
    public int attackModifier { get; set; }
    public int defenseModifier { get; set; }
    public int moralModifier { get; set; }
    public int siegeModifier { get; set; }
    public int moveCost { get; set; } = 1;
    public int pursuitModifier { get; set; }
    public int explorationModifier { get; set; }
    public int reconModifier { get; set; }
    public bool allowSupply { get; set; } = true;
    public bool forbidPursuit { get; set; }
    public bool forbidBreakthrough { get; set; }
    public bool allowCavalerySuperiority { get; set; } = true;
    public bool allowMissileSuperiority { get; set; } = true;
    public bool allowHeavySuperiority { get; set; } = true;
    public bool allowArtillerySuperiority { get; set; } = true;
    public string? stamp { get; set; }
    public string description { get; set; } = "";

    public QV_Terrain() => throw new NotImplementedException();
    public QV_Terrain(Guid id) => throw new NotImplementedException();
}
