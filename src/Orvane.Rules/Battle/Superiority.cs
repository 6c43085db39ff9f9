namespace Orvane.Rules;

/// <summary>What superiority in one kind of unit is worth. For artillery and heavy units the weaker side gets a penalty, for all others the
/// stronger side gets a bonus.</summary>
/// <param name="role">The side with more units.</param>
/// <param name="ahead">How far this side is ahead, from 0 to 3: 0 if it has less than twice as many units as the enemy, 1 if it has less
/// than three times as many, and so on. If the enemy has none, this is the number of units, but at most 3.</param>
readonly record struct Superiority(BattleRole role, int ahead)
{
    const int greatest = 3;

    // Each of the methods below returns null if the numbers are equal, or if this kind of unit does not count in the terrain.

    /// <param name="lentToAttackers">The artillery units that cards add to the side for this comparison.</param>
    public static Superiority? inGuns(
        QV_Terrain? terrain,
        QV_UnitStack attackers,
        QV_UnitStack defenders,
        int lentToAttackers,
        int lentToDefenders
    ) =>
        terrain is { allowArtillerySuperiority: false }
            ? null
            : of(number(attackers, isGun) + lentToAttackers, number(defenders, isGun) + lentToDefenders);

    public static Superiority? inCavalry(QV_Terrain? terrain, QV_UnitStack attackers, QV_UnitStack defenders) =>
        terrain is { allowCavalerySuperiority: false }
            ? null
            : of(
                number(attackers, isRider) - number(defenders, static unit => unit.isAntiCavalry),
                number(defenders, isRider) - number(attackers, static unit => unit.isAntiCavalry)
            );

    public static Superiority? inMissiles(QV_Terrain? terrain, QV_UnitStack attackers, QV_UnitStack defenders) =>
        terrain is { allowMissileSuperiority: false }
            ? null
            : of(number(attackers, static unit => unit.isMissile), number(defenders, static unit => unit.isMissile));

    public static Superiority? inHeavies(QV_Terrain? terrain, QV_UnitStack attackers, QV_UnitStack defenders) =>
        terrain is { allowHeavySuperiority: false }
            ? null
            : of(
                number(attackers, static unit => unit.isHeavy) - number(defenders, static unit => unit.isAntiHeavy),
                number(defenders, static unit => unit.isHeavy) - number(attackers, static unit => unit.isAntiHeavy)
            );

    static bool isGun(QV_Unit unit) => unit.role == UnitRoleType.Artillery;

    static bool isRider(QV_Unit unit) => unit.role == UnitRoleType.Cavalry;

    static int number(QV_UnitStack units, Func<QV_Unit, bool> kind)
    {
        int number = 0;
        foreach (var unit in units)
            if (kind(unit) && !unit.hasModificatorEffect(ModificatorEffectType.UnitIgnoredForBattle))
                number++;
        return number;
    }

    static Superiority? of(int attacker, int defender)
    {
        (attacker, defender) = (Math.Max(attacker, 0), Math.Max(defender, 0));
        if (attacker == defender)
            return null;
        int more = Math.Max(attacker, defender),
            fewer = Math.Min(attacker, defender);
        return new(
            attacker > defender ? BattleRole.Attacker : BattleRole.Defender,
            Math.Min(fewer == 0 ? more : more / fewer - 1, greatest)
        );
    }
}
