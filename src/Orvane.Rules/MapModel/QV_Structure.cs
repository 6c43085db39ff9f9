namespace Orvane.Rules;

/// <summary>A port, airport, fortification or trading post, or several of them at once, with the units inside.</summary>
public partial class QV_Structure : ModifiedModel
{
    public QV_Structure()
        : this(SystemUtil.newGuid()) { }

    public QV_Structure(Guid id)
        : base(id) => name = "";

    /// <summary>The nation that owns the structure. The structure belongs to the side of this nation.</summary>
    public QV_Nation? nation { get; set; }

    public bool isAirport { get; set; }
    public bool isPort { get; set; }
    public bool isTradingPost { get; set; }
    public bool isFortification { get; set; }
    public StructureSizeType structureSize { get; set; }
    public int price { get; set; }

    public string description { get; set; } = "";

    /// <summary>The name to show where there is little room. Without a short name this is the full name.</summary>
    public string shortName
    {
        get => field == "" ? name : field;
        set;
    } = "";
    public string cityIcon { get; set; } = "";
    public string mainBackgroundBorderImage { get; set; } = "";
    public string mainBackgroundImage { get; set; } = "";
    public string stamp { get; set; } = "";

    public bool pHasSiege { get; set; }
    public bool pHasBlockade { get; set; }
    public int baseSurrenderValue { get; set; }

    public BasicResources? pProduction { get; set; } = new();

    /// <summary>What the defender gets when a siege succeeds. Normally negative.</summary>
    public BasicResources? losing { get; set; } = new();

    /// <summary>What the besieger gets when a siege succeeds.</summary>
    public BasicResources? won { get; set; } = new();

    public bool meetsTypeCondition(StructureTypeCondOption condition) =>
        condition switch
        {
            StructureTypeCondOption.AnyStructure => true,
            StructureTypeCondOption.Airport => isAirport,
            StructureTypeCondOption.Port => isPort,
            StructureTypeCondOption.TradingPost => isTradingPost,
            StructureTypeCondOption.Fortification => isFortification,
            _ => false,
        };

    /// <param name="withModificators">Whether to return false while a card suspends the siege.</param>
    public bool hasSiege(bool withModificators) => pHasSiege && !(withModificators && isSiegeForbidden);

    // The region around a besieged structure belongs to the besieger. The search for it is slow, so it is left out if no card forbids sieges.
    bool isSiegeForbidden =>
        modificators.hasEffect(ModificatorEffectType.StructureNoSiege)
        && modificatorsFor(GM.nationSides.sideFor(GM.regions.withStructure(this)), ModificatorEffectType.StructureNoSiege).Any();

    /// <summary>Returns the modifiers with this effect that cards have placed on the structure. Leaves out those that count only for other
    /// besiegers.</summary>
    public IEnumerable<Modificator> modificatorsFor(QV_NationSide? besieger, ModificatorEffectType effect) =>
        modificators
            .withEffect(effect)
            .Where(rule => rule.refIds is not { Count: > 0 } sides || besieger != null && sides.Contains(besieger.id));

    public void setSiege(bool hasSiege)
    {
        if (pHasSiege == hasSiege)
            return;
        pHasSiege = hasSiege;
        MapEvents.tell(new StructureSiegeChanged(this));
    }

    public bool hasBlockade
    {
        get => pHasBlockade;
        set
        {
            if (pHasBlockade == value)
                return;
            pHasBlockade = value;
            MapEvents.tell(new StructureSiegeChanged(this));
        }
    }

    public int baseIncome => pProduction?.income ?? 0;
    public int productionIncome => baseIncome + modificators.sumAsInt(ModificatorEffectType.StructureIncomeChange);
    public int productionVictoryPoints => pProduction?.victoryPoints ?? 0;
    public int losingVictoryPoints => losing?.victoryPoints ?? 0;
    public int wonVictoryPoints => won?.victoryPoints ?? 0;
}
