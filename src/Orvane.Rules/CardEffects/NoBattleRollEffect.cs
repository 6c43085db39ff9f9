namespace Orvane.Rules;

/// <summary>This kind is read with its card, but never applied.</summary>
public sealed class NoBattleRollEffect : CardEffect
{
    public NoBattleRollEffect() => canBeAppliedInBattle = true;

    public DomainType battleDomain { get; set; } = DomainType.All;

    protected override void define(Dictionary<string, object?> record) => battleDomain = BattleEffect.domainOf(record);
}
