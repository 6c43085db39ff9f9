namespace Orvane.Rules;

/// What a unit can do in one domain.
public readonly record struct CombatDomainInfos(DomainType domain, int attackFactor, int defenseFactor, bool canFight, bool isLeader);
