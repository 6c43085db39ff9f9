namespace Orvane.Rules;

public abstract partial class CardEffect
{
    /// <summary>"Text (Card)" for the description of a modifier; keys begin with "CardModificator_".</summary>
    protected string getModificatorDesc(string key) => $"{L.str(key)} ({L.str(card?.name ?? "")})";

    /// <summary>A modifier of this effect. Unless it is removable, nothing but the end of the effect takes it away.</summary>
    protected Modificator modificator(
        ModificatorEffectType effect,
        ModificatorType type,
        string descriptionKey,
        double value = 0,
        bool removable = false
    ) =>
        new(effect, type, ModificatorDurationType.Permanent, getModificatorDesc(descriptionKey), value, GamePhaseType.None, id, false)
        {
            removable = removable,
        };

    protected static ModificatorType goodOrBad(double value) =>
        value > 0 ? ModificatorType.Bonus
        : value < 0 ? ModificatorType.Malus
        : ModificatorType.Alteration;

    /// <summary>Each gets a copy, and loses it with the end of the effect.</summary>
    protected void place<T>(List<T> carriers, Modificator mod)
        where T : QV_CoreModel, IModificator
    {
        foreach (var carrier in carriers)
            carrier.addModificator(new Modificator(mod));
        modifiedModels = carriers;
    }
}
