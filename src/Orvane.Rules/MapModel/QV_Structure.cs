namespace Orvane.Rules;

/// <summary>A port, airport, fortification or trading post, or several of them at once, with the units inside.</summary>
public partial class QV_Structure : QV_CoreModel
{
    public QV_Nation? nation { get; set; }
    public QV_UnitStackList stacks { get; set; } = null!;
    public StructureSizeType structureSize { get; set; }
    public bool isAirport { get; set; }
    public bool isPort { get; set; }
    public bool isTradingPost { get; set; }
    public bool isFortification { get; set; }
    public bool isColony { get; set; }
    public string description { get; set; } = "";
    public string? shortName { get; set; }
    public string? cityIcon { get; set; }
    public string? mainBackgroundBorderImage { get; set; }
    public string? mainBackgroundImage { get; set; }
    public string stamp { get; set; } = "";
    public bool pHasSiege { get; set; }
    public bool hasBlockade { get; set; }
    public int price { get; set; }
    public BasicResources? pProduction { get; set; }
    public BasicResources? losing { get; set; }
    public BasicResources? won { get; set; }
    public int baseSurrenderValue { get; set; }
    public List<SideResourcesTension>? conquestResourcesTension { get; set; }
    public List<SideResourcesTension>? lossResourcesTension { get; set; }
    public List<SideResourcesTension>? endGameResourcesTension { get; set; }

    public QV_Structure() => throw new NotImplementedException();
    public QV_Structure(Guid id) => throw new NotImplementedException();

    public bool meetsTypeCondition(StructureTypeCondOption condition) => throw new NotImplementedException();
    public bool hasSiege(bool withModificators) => throw new NotImplementedException();
    public void setSiege(bool hasSiege) => throw new NotImplementedException();

    public int baseIncome => throw new NotImplementedException();
    public int productionIncome => throw new NotImplementedException();
    public int productionVictoryPoints => throw new NotImplementedException();
    public int losingIncome => throw new NotImplementedException();
    public int losingVictoryPoints => throw new NotImplementedException();
    public int wonIncome => throw new NotImplementedException();
    public int wonVictoryPoints => throw new NotImplementedException();
}
