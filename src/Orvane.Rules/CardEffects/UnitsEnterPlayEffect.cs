namespace Orvane.Rules;

/// <summary>Schedules units that are not on the map as reinforcements of their sides.</summary>
public partial class UnitsEnterPlayEffect : CardEffect
{
    public UnitsEnterPlayEffect()
    {
        activeUntilPhase = GamePhaseType.Reinforcements;
        possibleTargetTypes = [CardEffectTargetType.Units];
    }

    public bool initiallyAltered { get; set; }
    public QV_Unit? targetUnit { get; set; }
    public bool onlyWithTarget { get; set; }
    public bool replaceUnit { get; set; }
    public ReinforcementDestination destinationType { get; set; }
    public QV_Region? destRegion { get; set; }
    public QV_StructureList? destStructures { get; set; }
    public string destArea { get; set; } = "";
    public bool ifRegionControlled { get; set; }
    public bool destMustBeEnnemyFree { get; set; }
    public ChoiceType destChoice { get; set; }
    public bool ifRegionHasStructure { get; set; }
    public StructureTypeCondOption structureType { get; set; }
    public bool arrivesInRegionStructure { get; set; }
    public bool destMustBeSupplied { get; set; }
}
