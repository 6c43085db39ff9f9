namespace Orvane.App;

/// <summary>Chooses the picture of a soldier, ship or aircraft for the counter of a unit.</summary>
static class UnitFigures
{
    public static string of(QV_Unit? unit) => Icons.figure(name(unit));

    static string name(QV_Unit? unit) =>
        unit switch
        {
            null => "infantry",
            { isLeader: true } => "leader",
            { mainMoveDomain: DomainType.Air } => unit.isHelicopter ? "airship" : "biplane",
            { mainMoveDomain: DomainType.Sea } => unit.isSubmarine || unit.role == UnitRoleType.Raider ? "torpedo-boat" : "ironclad",
            { role: UnitRoleType.Cavalry } => "cavalry",
            { role: UnitRoleType.Artillery } or { isAntiAircraft: true } => "artillery",
            { isHeavy: true } => "armoured-train",
            _ => "infantry",
        };
}
