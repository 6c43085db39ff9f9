namespace Orvane.Rules;

/// <summary>One power of a scenario. It belongs to a side, whose record contains it.</summary>
public partial class QV_Nation : ModifiedModel
{
    public QV_Nation()
        : this(SystemUtil.newGuid()) { }

    public QV_Nation(Guid id)
        : base(id) => nameM = nameF = nameAdjM = nameAdjF = $"Nation{id}";

    public string nameM { get; set; }
    public string nameF { get; set; }
    public string nameAdjM { get; set; }
    public string nameAdjF { get; set; }
    public string tag { get; set; } = "";
    public string description { get; set; } = "";
    public string alias { get; set; } = "";

    public string flagTexture { get; set; } = "";
    public string mapFlagTexture { get; set; } = "";
    public string filterButtonTexture { get; set; } = "";
    public string unitBackGroundColorIcon { get; set; } = "";
    public string stackQuantityBackground { get; set; } = "";
    public string cardBackImage { get; set; } = "";
    public string cardFrontImage { get; set; } = "";
    public string treasuryAlias { get; set; } = "";
    public string treasuryIcon { get; set; } = "";
    public string victoryPointsIcon { get; set; } = "";
    public string hiddenUnitsTexture { get; set; } = "";
    public string introMainImage { get; set; } = "";
    public string introDescription { get; set; } = "";
    public Colour nationColor { get; set; }
    public Colour nationDarkColor { get; set; }
    public Colour nationTextColor { get; set; }

    public DomainType preferedDomain { get; set; } = DomainType.None;
    public int navalManeuverModifier { get; set; }
    public int initialRegionCount { get; set; }
    public bool isRandom { get; set; }
    public bool hasRadar { get; set; }
    public List<string>? hymns { get; set; }
    public List<string>? predilectionTheaters { get; set; }

    public QV_Region? capital { get; set; }

    /// <summary>The port to which cards send the nation's ships. Null if there is none.</summary>
    public QV_Structure? mainPort { get; set; }

    /// <summary>The airport to which cards send the nation's aircraft. Null if there is none.</summary>
    public QV_Structure? mainAirport { get; set; }
}
