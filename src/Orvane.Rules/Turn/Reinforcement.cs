namespace Orvane.Rules;

/// <summary>
/// The scheduled arrival of units for a side. With <see cref="teleport"/> it is an order that moves units already on the map.
/// </summary>
public partial class Reinforcement
{
    public QV_NationSide? side { get; set; }
    public int turnNumber { get; set; }
    public List<QV_Unit>? units { get; set; }
    public bool initiallyAltered { get; set; }
    public QV_Unit? targetLeader { get; set; }
    public QV_Unit? targetUnit { get; set; }
    public bool replaceTarget { get; set; }
    public bool onlyWithTarget { get; set; }
    public ReinforcementDestination destType { get; set; }
    public QV_Region? destRegion { get; set; }
    public QV_StructureList? destStructures { get; set; }
    public string destArea { get; set; } = "";
    public QV_RegionList? destRegions { get; set; }
    public QV_Nation? destNation { get; set; }
    public ChoiceType destChoice { get; set; } = ChoiceType.NoChoice;
    public bool ifRegionControlled { get; set; }
    public bool ifRegionHasStructure { get; set; }
    public bool destMustBeSupplied { get; set; }
    public bool destMustBeEnnemyFree { get; set; }
    public StructureTypeCondOption structureType { get; set; }
    public bool arrivesInRegionStructure { get; set; }
    public bool tensionIndexCondition { get; set; }
    public bool victoryPointsCondition { get; set; }
    public bool controlCondition { get; set; }
    public int minTensionIndex { get; set; }
    public int maxTensionIndex { get; set; }
    public int minVictoryPoints { get; set; }
    public int maxVictoryPoints { get; set; }
    public QV_NationSide? controllingSide { get; set; }
    public QV_Nation? controllingNation { get; set; }
    public MapZone? controlledZone { get; set; }
    public ConditionOptionsOperator numRegionsToControl { get; set; }
    public int minRegionsControlled { get; set; }
    public int maxRegionsControlled { get; set; }
    public List<QV_Structure>? controlledStructures { get; set; }
    public ConditionOptionsOperator numStructuresToControl { get; set; }
    public int minStructuresControlled { get; set; }
    public int maxStructuresControlled { get; set; }

    /// <summary>Every check down to the destination passed.</summary>
    public bool applyable { get; set; }

    public bool teleport { get; set; }
    public bool destroyRejectedUnits { get; set; }
    public QV_Card? card { get; set; }
    public CardEffect? cardEffect { get; set; }

    /// <summary>Made during the game; only such records are written into saves.</summary>
    public bool additional { get; set; }

    public QV_RegionList? suitableRegions { get; private set; }
    public QV_StructureList? suitableStructures { get; private set; }

    public Reinforcement() { }

    public Reinforcement(Reinforcement source) => throw new NotImplementedException();

    /// <summary>Into a unit that carries them.</summary>
    public Reinforcement(QV_NationSide? side, QV_UnitStack? units, QV_Unit? destUnit, int turn, QV_Card? card, bool teleport,
        bool destroyRejectedUnits) => throw new NotImplementedException();

    public Reinforcement(QV_NationSide? side, QV_UnitStack? units, QV_StructureList? structures, int turn, QV_Card? card, bool teleport,
        bool destroyRejectedUnits) => throw new NotImplementedException();

    public Reinforcement(QV_NationSide? side, QV_UnitStack? units, QV_RegionList? regions, int turn, QV_Card? card, bool teleport,
        bool destroyRejectedUnits) => throw new NotImplementedException();

    public void setDestinationType(ReinforcementDestination type) => destType = type;
    public void delay(int turns) => turnNumber += turns;

    /// <summary>The units that arrive: the chosen ones, else those of the side that are not on the map yet.</summary>
    public QV_UnitStack actualUnits => throw new NotImplementedException();

    public bool canBeApplied(ScenarioController sc, bool checkSide, int delay) => throw new NotImplementedException();

    public Dictionary<string, object?> toDictionary() => throw new NotImplementedException();
    public bool fromDictionary(Dictionary<string, object?>? dictionary) => throw new NotImplementedException();
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();
}
