namespace Orvane.Rules;

/// <summary>One consequence of an effect. Losses outside battles, teleports, draws, discards and the removal of structures take place only
/// when the card play carries out this record. Most other changes have already happened and are only shown.</summary>
public sealed class CardEffectGUIFeedback
{
    public CardEffect? effect { get; }
    public CardEffectGUIFeedbackType type { get; set; }

    /// <summary>The units, regions, cards or other objects that are concerned. Null if the given list does not have the element type that
    /// belongs to this kind of record.</summary>
    public IList? targetObjects { get; set; }
    public int value { get; set; }
    public int value2 { get; set; }

    public CardEffectGUIFeedback(CardEffectGUIFeedbackType type, CardEffect? effect)
        : this(type, null, 0, 0, effect) { }

    public CardEffectGUIFeedback(CardEffectGUIFeedbackType type, int value, CardEffect? effect)
        : this(type, null, value, 0, effect) { }

    public CardEffectGUIFeedback(CardEffectGUIFeedbackType type, int value, int value2, CardEffect? effect)
        : this(type, null, value, value2, effect) { }

    public CardEffectGUIFeedback(CardEffectGUIFeedbackType type, IList? objects, CardEffect? effect)
        : this(type, objects, 0, 0, effect) { }

    public CardEffectGUIFeedback(CardEffectGUIFeedbackType type, IList? objects, int value, CardEffect? effect)
        : this(type, objects, value, 0, effect) { }

    public CardEffectGUIFeedback(CardEffectGUIFeedbackType type, IList? objects, int value, int value2, CardEffect? effect)
    {
        this.type = type;
        this.value = value;
        this.value2 = value2;
        this.effect = effect;
        if (objects == null)
            return;
        if (fits(type, objects))
            targetObjects = objects;
        else
            Debugger.LogError($"{effect?.type} of the card {effect?.card?.name} gives {type} a wrong list: {objects.GetType()}");
    }

    static bool fits(CardEffectGUIFeedbackType type, IList objects)
    {
        var list = objects.GetType();
        var element =
            list.IsArray ? list.GetElementType()
            : list.IsGenericType ? list.GetGenericArguments()[0]
            : null;
        if (element == null)
            return false;
        if (type == CardEffectGUIFeedbackType.ConvertedUnits)
            return element == typeof(QV_UnitStack) && objects.Count == 2;
        return elementOf(type) is not { } needed || element == needed;
    }

    static Type? elementOf(CardEffectGUIFeedbackType type) =>
        type switch
        {
            CardEffectGUIFeedbackType.AllowedRegions
            or CardEffectGUIFeedbackType.ForbiddenRegions
            or CardEffectGUIFeedbackType.MultiStackAttack
            or CardEffectGUIFeedbackType.UpdateRegionStacks => typeof(QV_Region),
            CardEffectGUIFeedbackType.CanceledCards or CardEffectGUIFeedbackType.RemovedCards => typeof(QV_Card),
            CardEffectGUIFeedbackType.DiscardOpponentCards
            or CardEffectGUIFeedbackType.ExamineOpponentStacks
            or CardEffectGUIFeedbackType.SeeOpponentsHand => typeof(QV_NationSide),
            CardEffectGUIFeedbackType.DamagedStacks => typeof(CardStackDamage),
            CardEffectGUIFeedbackType.DamagedUnits => typeof(CardUnitDamage),
            CardEffectGUIFeedbackType.ResourceChange => typeof(QV_Player),
            CardEffectGUIFeedbackType.RemovedUnits
            or CardEffectGUIFeedbackType.UnitsHealed
            or CardEffectGUIFeedbackType.UnitsLocked
            or CardEffectGUIFeedbackType.UnitCostChangedAdd
            or CardEffectGUIFeedbackType.UnitCostChangedPercent
            or CardEffectGUIFeedbackType.UnitCostChangedSet => typeof(QV_Unit),
            _ => null,
        };
}
