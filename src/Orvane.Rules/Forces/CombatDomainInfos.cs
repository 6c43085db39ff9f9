namespace Orvane.Rules;

/// <summary>What a unit can do in one domain.</summary>
public readonly record struct CombatDomainInfos(DomainType domain, int attackFactor, int defenseFactor, bool canFight, bool isLeader);
