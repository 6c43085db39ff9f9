namespace Orvane.Rules;

/// <summary>How strong a unit is against one domain, and why.</summary>
/// <param name="own">Without any help.</param>
/// <param name="general">What helps or harms it; together they count for 4 at most, in either direction.</param>
/// <param name="ofDomain">What counts against this domain alone.</param>
public sealed record ShotStrength(int own, IReadOnlyList<Modificator> general, IReadOnlyList<Modificator> ofDomain)
{
    public int generalSum => sum(general);

    public int generalCounted => counted(generalSum);

    /// <summary>However much helps or harms a unit, it counts for so much at most.</summary>
    public static int counted(int sum) => Math.Clamp(sum, SharedData.combatFactorMinModificator, SharedData.combatFactorMaxModificator);

    public int total => Math.Clamp(own + generalCounted + sum(ofDomain), 0, SharedData.diceMaxValue);

    static int sum(IReadOnlyList<Modificator> changes) => (int)changes.Sum(one => one.value);
}
