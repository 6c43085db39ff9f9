namespace Orvane.Rules;

/// <summary>The combat values of a unit in one domain.</summary>
public readonly record struct CombatDomainInfos(DomainType domain, int attackFactor, int defenseFactor, bool canFight, bool isLeader);
