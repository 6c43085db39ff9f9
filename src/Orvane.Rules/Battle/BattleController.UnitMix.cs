using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

// Computes what superiority in one kind of unit is worth. For artillery and heavy units the weaker side gets a penalty, for all others the
// stronger side gets a bonus.
public partial class BattleController
{
    const int greatestSuperiority = 3;

    /// <summary>The artillery units that a card adds to the side for this comparison.</summary>
    public int numVirtualArtilleryUnits(BattleRole role) => this[role].modifiers?.sumAsInt(VirtualArtilleryUnits) ?? 0;

    /// <summary>Whether superiority in artillery counts in this terrain.</summary>
    public bool countsGuns => terrain is not { allowArtillerySuperiority: false };

    void artilleryBonusCompare()
    {
        if (!countsGuns)
            return;
        if (superior(guns(BattleRole.Attacker), guns(BattleRole.Defender)) is var (role, ahead) && ahead > 0)
            place(otherSide(role), ArtilleryMalus, ModificatorType.Malus, -ahead, "Battle_Modificator_Malus_Artillery");

        int guns(BattleRole role) => number(role, unit => unit.role == UnitRoleType.Artillery) + numVirtualArtilleryUnits(role);
    }

    void cavalryBonusCompare()
    {
        if (terrain is { allowCavalerySuperiority: false })
            return;
        if (superior(net(BattleRole.Attacker), net(BattleRole.Defender)) is var (role, ahead))
            place(role, CavalryBonus, ModificatorType.Bonus, ahead, "Battle_Modificator_Bonus_Cavalry");

        int net(BattleRole role) =>
            number(role, unit => unit.role == UnitRoleType.Cavalry) - number(otherSide(role), unit => unit.isAntiCavalry);
    }

    void missileBonusCompare()
    {
        if (terrain is { allowMissileSuperiority: false })
            return;
        if (superior(missiles(BattleRole.Attacker), missiles(BattleRole.Defender)) is var (role, ahead))
            place(role, MissileBonus, ModificatorType.Bonus, ahead, "Battle_Modificator_Bonus_Missile");

        int missiles(BattleRole role) => number(role, unit => unit.isMissile);
    }

    void heavyBonusCompare()
    {
        if (terrain is { allowHeavySuperiority: false })
            return;
        if (superior(net(BattleRole.Attacker), net(BattleRole.Defender)) is var (role, ahead))
            place(otherSide(role), HeavyMalus, ModificatorType.Malus, -ahead, "Battle_Modificator_Malus_Heavy");

        int net(BattleRole role) => number(role, unit => unit.isHeavy) - number(otherSide(role), unit => unit.isAntiHeavy);
    }

    int number(BattleRole role, Func<QV_Unit, bool> kind)
    {
        int number = 0;
        foreach (var unit in this[role].units)
            if (kind(unit) && !isIgnored(unit))
                number++;
        return number;
    }

    /// <summary>The side with more units, and how far it is ahead: 0 below twice as many, 1 below three times as many and so on, at most 3.
    /// If the other side has none, the number of its units counts instead, also at most 3. Null for equal numbers.</summary>
    static (BattleRole role, int ahead)? superior(int attacker, int defender)
    {
        (attacker, defender) = (Math.Max(attacker, 0), Math.Max(defender, 0));
        if (attacker == defender)
            return null;
        int more = Math.Max(attacker, defender),
            fewer = Math.Min(attacker, defender);
        return (
            attacker > defender ? BattleRole.Attacker : BattleRole.Defender,
            Math.Min(fewer == 0 ? more : more / fewer - 1, greatestSuperiority)
        );
    }
}
