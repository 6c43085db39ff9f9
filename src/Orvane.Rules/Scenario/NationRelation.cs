namespace Orvane.Rules;

/// How a side stands to another, and since which turn.
public readonly record struct NationRelation(NationRelationType type, int turn);
