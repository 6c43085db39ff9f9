namespace Orvane.Rules;

public abstract partial class CardEffect
{
    /// <summary>Returns the description of a modifier: the text with this key, then the name of the card in brackets.</summary>
    protected string getModificatorDesc(string key) => $"{L.str(key)} ({L.str(card?.name ?? "")})";

    /// <summary>Creates a modifier that belongs to this effect. If it is not `removable`, it stays until the effect ends.</summary>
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

    /// <summary>Gives each object a copy of the modifier. The copies are removed when the effect ends.</summary>
    protected void place<T>(List<T> carriers, Modificator mod)
        where T : QV_CoreModel, IModificator
    {
        foreach (var carrier in carriers)
            carrier.addModificator(new Modificator(mod));
        modifiedModels = carriers;
    }
}
