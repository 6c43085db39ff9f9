namespace Orvane.Rules;

/// Read with its card, but never applied.
public sealed class NoBattleRollEffect : CardEffect
{
    public NoBattleRollEffect() => canBeAppliedInBattle = true;

    public DomainType battleDomain { get; set; } = DomainType.All;

    protected override void define(Dictionary<string, object?> record) => battleDomain = BattleEffect.domainOf(record);
}
