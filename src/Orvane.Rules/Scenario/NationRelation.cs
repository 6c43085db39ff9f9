namespace Orvane.Rules;

/// <summary>The relation of one side to another, and the turn in which it began.</summary>
public readonly record struct NationRelation(NationRelationType type, int turn);
