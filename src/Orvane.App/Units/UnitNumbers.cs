namespace Orvane.App;

/// <summary>A number that belongs to a unit, for example its strength. `change` is above 0 if something has raised the number, and below 0
/// if something has lowered it.</summary>
readonly record struct UnitNumber(string text, int change = 0)
{
    public static readonly UnitNumber none = new("-");

    /// <summary>The colour of the number. Null when the number has its usual value.</summary>
    public Color? color => change == 0 ? null : Palette.variationColor(change);

    internal static UnitNumber of(double now, double usual, string text) => new(text, Math.Sign(now - usual));
}

/// <summary>Returns the numbers of a unit, such as its strength, for lists, battles and the info window. They are always the same numbers
/// with which the rules calculate.</summary>
static class UnitNumbers
{
    /// <summary>Returns which strength of the unit is shown if a screen does not ask for a certain one: that on land, at sea or in the
    /// air.</summary>
    public static DomainType domainOf(QV_Unit unit) =>
        unit.isLeader || unit.canFightInDomain(unit.mainMoveDomain) ? unit.mainMoveDomain : unit.firstCanFightCombatDomain();

    /// <summary>Returns the strength of the unit on land, at sea or in the air. Null for support units, which have none.</summary>
    public static UnitNumber? strength(QV_Unit unit, DomainType domain, BattleRole role)
    {
        if (unit.isSupport)
            return null;
        if (unit.isLeader ? unit.isWeakened || !unit.isLeaderInDomain(domain) : !unit.canFightInDomain(domain))
            return UnitNumber.none;
        int now = unit.combatFactor(domain, role, true);
        return UnitNumber.of(now, unit.combatFactor(domain, role, false), now.ToString());
    }

    /// <summary>Returns the strength of the unit, with an asterisk if it can also fight elsewhere, for example a ship that can fire at
    /// aircraft. The tooltip lists these other strengths.</summary>
    public static UnitNumber? markedStrength(QV_Unit unit, DomainType domain, BattleRole role)
    {
        var number = strength(unit, domain, role);
        return unit.hasSeveralCombatDomains && number is { } shown && shown != UnitNumber.none
            ? shown with
            {
                text = shown.text + SharedData.unitSeveralCombatDomainsSymbol,
            }
            : number;
    }

    public static UnitNumber? morale(QV_Unit unit)
    {
        if (unit.isSupport)
            return null;
        if (unit is { isLeader: true, isWeakened: true })
            return UnitNumber.none;
        int now = unit.moral(true);
        return UnitNumber.of(now, unit.moral(false), now.ToString());
    }

    public static UnitNumber moves(QV_Unit unit)
    {
        double now = unit.moveRange(true);
        return now == 0 && unit.isMoveLocked
            ? new("-", -1)
            : UnitNumber.of(now, unit.moveRange(false), LocalTypes.moveRangeToString(Math.Floor(now)));
    }
}
