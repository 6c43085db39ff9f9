namespace Orvane.Rules;

public partial class CombatDomainInfos;
