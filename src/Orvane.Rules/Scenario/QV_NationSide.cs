namespace Orvane.Rules;

/// <summary>A side in the war, which one player plays. Its nations have one treasury and one count of victory points. The
/// sides decide who is friend or enemy.</summary>
public partial class QV_NationSide : ModifiedModel
{
    string sideName = "";
    string sideFlag = "";
    string sideMapFlag = "";
    QV_Nation? ownMainNation;
    bool breaksThrough;

    /// <summary>A side that is created without a file cannot entrench. One that is read from a file can,
    /// unless the file says otherwise.</summary>
    public QV_NationSide()
        : this(SystemUtil.newGuid()) => canEntrench = false;

    public QV_NationSide(Guid id)
        : base(id) => sideName = "";

    public string description { get; set; } = "";
    public string nounPhrase { get; set; } = "";

    public override string name
    {
        get => orMainNations(sideName, nation => nation.nameM);
        set => sideName = value;
    }

    /// <summary>The name of the flag's picture. Empty when neither the side nor its main nation has one.</summary>
    public string flag => orMainNations(sideFlag, nation => nation.flagTexture);

    public string mapFlag
    {
        get => orMainNations(sideMapFlag, nation => nation.mapFlagTexture);
        set => sideMapFlag = value;
    }

    string orMainNations(string own, Func<QV_Nation, string> nations) =>
        own != "" ? own
        : mainNation is { } nation ? nations(nation)
        : "";

    public bool canEntrench { get; set; } = true;
    public bool canTakeRailroad { get; set; } = true;

    public bool canBreakthrough
    {
        get => breaksThrough || hasModificator(ModificatorEffectType.AllowBreakthrough);
        set => breaksThrough = value;
    }

    public BasicResources resources { get; set; } = new();

    /// <summary>The gold that the side gets every turn, even if it holds no land.</summary>
    public BasicResources regularIncome { get; set; } = new();

    public int treasury
    {
        get => resources.income;
        set => resources.income = Math.Max(value, 0);
    }
    public int victoryPoints
    {
        get => resources.victoryPoints;
        set => resources.victoryPoints = Math.Max(value, 0);
    }
    public int winningScore { get; set; } = SharedData.defaultWinningScore;

    public bool neutral { get; set; }
    public bool aiOnly { get; set; }

    /// <summary>Whether people may play the side.</summary>
    public bool isForPeople => !aiOnly && !neutral;
    public DirectionModeType facing { get; set; } = DirectionModeType.Undefined;
    public bool alwaysShootsFirst { get; set; }
    public Colour sideColor { get; set; }
    public Colour sideTextColor { get; set; }
    public bool anonymousUnits { get; set; }
    public string iconAnonymousUnits { get; set; } = "";
    public int maxCardsInHand { get; set; } = SharedData.maxCardsInHandDefault;
    public FOWType fowType { get; set; } = FOWType.None;
    public int fowViewRange { get; set; }

    public List<QV_Nation> nations { get; } = [];
    public int count => nations.Count;
    public QV_Nation? this[int index] => index >= 0 && index < nations.Count ? nations[index] : null;
    public QV_Nation? this[Guid id] => nations.Find(nation => nation.id == id);

    /// <summary>The nation that gives the side its capital and its flag. Only a nation of this side can be set. If the nation changes sides
    /// later, this property still returns it.</summary>
    public QV_Nation? mainNation
    {
        get => ownMainNation;
        set
        {
            if (contains(value))
                ownMainNation = value;
        }
    }

    public int maneuverTestModifier => Math.Max(0, nations.Select(nation => nation.navalManeuverModifier).DefaultIfEmpty().Max());

    public bool hasRadar() => nations.Exists(nation => nation.hasRadar);

    public void addNation(QV_Nation nation)
    {
        if (!contains(nation))
            nations.Add(nation);
    }

    public bool removeNation(QV_Nation nation) => nations.Remove(nation);

    public void clear() => nations.Clear();

    public bool contains(QV_Nation? nation)
    {
        if (nation == null)
            return false;
        foreach (var own in nations)
            if (own.id == nation.id)
                return true;
        return false;
    }

    public bool contains(QV_Region? region) => region != null && (region.nationSide is { } owner ? owner == this : contains(region.nation));

    public static bool operator ==(QV_NationSide? a, QV_NationSide? b) => a is null ? b is null : a.Equals(b);

    public static bool operator !=(QV_NationSide? a, QV_NationSide? b) => !(a == b);

    public override bool Equals(object? other) => base.Equals(other);

    public override int GetHashCode() => base.GetHashCode();
}
