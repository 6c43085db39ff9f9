namespace Orvane.Rules;

/// <summary>How a side stands to another, and since which turn.</summary>
public readonly record struct NationRelation(NationRelationType type, int turn);
