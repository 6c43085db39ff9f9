namespace Orvane.Rules;

/// <summary>The strength of a unit against one domain, with the reasons for it.</summary>
/// <param name="own">The strength without modifiers.</param>
/// <param name="general">The modifiers that count against every domain. Together they change the strength by 4 at most, up or down.</param>
/// <param name="ofDomain">The modifiers that count only against this domain. Their sum is not limited.</param>
public sealed record ShotStrength(int own, IReadOnlyList<Modificator> general, IReadOnlyList<Modificator> ofDomain)
{
    public int generalSum => sum(general);

    public int generalCounted => counted(generalSum);

    /// <summary>Limits the sum of the general modifiers.</summary>
    public static int counted(int sum) => Math.Clamp(sum, SharedData.combatFactorMinModificator, SharedData.combatFactorMaxModificator);

    public int total => totalAfter(0);

    /// <summary>Whether the parts add up to less than 0 or more than 9, so that the total is 0 or 9.</summary>
    public bool isLimited => own + generalCounted + sum(ofDomain) != total;

    /// <summary>The strength if the sum of the general modifiers changes by this number.</summary>
    public int totalAfter(int change) => Math.Clamp(own + counted(generalSum + change) + sum(ofDomain), 0, SharedData.diceMaxValue);

    static int sum(IReadOnlyList<Modificator> changes) => (int)changes.Sum(one => one.value);
}
