namespace Orvane.Rules;

/// <summary>Cards may contain this effect, but the game never applies it.</summary>
public sealed class NoBattleRollEffect : CardEffect
{
    public NoBattleRollEffect() => canBeAppliedInBattle = true;

    public DomainType battleDomain { get; set; } = DomainType.All;

    protected override void define(Dictionary<string, object?> record) => battleDomain = BattleEffect.domainOf(record);
}
