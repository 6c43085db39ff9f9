namespace Orvane.Rules;

public sealed partial class QV_Card
{
    IEnumerable<CardEffect> allEffects => (mainEffects ?? []).Concat(altEffects ?? []);

    public bool hasEffect(CardEffectType type, bool active) =>
        type != CardEffectType.CE_None && (active ? hasActiveEffect(type) : hasEffect(type));

    public bool hasEffect(CardEffectType type) => allEffects.Any(effect => effect.type == type);

    public bool hasActiveEffect(CardEffectType type) =>
        isActive && effectsToApply != null && effectsToApply.Exists(effect => effect.active && effect.type == type);

    public bool hasNoEffectOfType(CardEffectType type, bool onlyActive) =>
        onlyActive && effectsToApply != null ? !effectsToApply.Exists(effect => effect.active && effect.type == type) : !hasEffect(type);

    public CardEffect? getEffect(Guid id) => allEffects.FirstOrDefault(effect => effect.id == id);

    public List<T> getEffects<T>(bool onlyToApply)
        where T : CardEffect => [.. (onlyToApply ? effectsToApply ?? [] : allEffects).OfType<T>()];
}
