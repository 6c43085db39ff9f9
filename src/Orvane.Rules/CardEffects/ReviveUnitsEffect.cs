namespace Orvane.Rules;

/// <summary>Brings back units that were destroyed once.</summary>
public partial class ReviveUnitsEffect : CardEffect
{
    public ReviveUnitsEffect() => possibleTargetTypes = [CardEffectTargetType.Units];

    public QV_NationSide? targetSide { get; set; }
    public bool reduced { get; set; }
    public QV_Unit? targetUnit { get; set; }
    public bool onlyWithTarget { get; set; }
    public bool replaceTarget { get; set; }
    public LocationSelection? destination { get; set; }
    public QV_Region? destRegion { get; set; }
    public QV_Structure? destStructure { get; set; }

    /// <summary>Made by the last application; the reinforcement phase places it.</summary>
    public Reinforcement? reinforcement { get; set; }
}
