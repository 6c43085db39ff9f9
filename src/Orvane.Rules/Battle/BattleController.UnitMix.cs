using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

public partial class BattleController
{
    /// <summary>The number of artillery units that cards add to the side when the artillery of both sides is compared.</summary>
    public int numVirtualArtilleryUnits(BattleRole role) => this[role].modifiers?.sumAsInt(VirtualArtilleryUnits) ?? 0;

    /// <summary>Whether superiority in artillery counts in this terrain.</summary>
    public bool countsGuns => terrain is not { allowArtillerySuperiority: false };

    void artilleryBonusCompare()
    {
        var (lentToAttacker, lentToDefender) = (
            numVirtualArtilleryUnits(BattleRole.Attacker),
            numVirtualArtilleryUnits(BattleRole.Defender)
        );
        if (Superiority.inGuns(terrain, attacker.units, defender.units, lentToAttacker, lentToDefender) is var (role, ahead) && ahead > 0)
            place(otherSide(role), ArtilleryMalus, ModificatorType.Malus, -ahead, "Battle_Modificator_Malus_Artillery");
    }

    void cavalryBonusCompare()
    {
        if (Superiority.inCavalry(terrain, attacker.units, defender.units) is var (role, ahead))
            place(role, CavalryBonus, ModificatorType.Bonus, ahead, "Battle_Modificator_Bonus_Cavalry");
    }

    void missileBonusCompare()
    {
        if (Superiority.inMissiles(terrain, attacker.units, defender.units) is var (role, ahead))
            place(role, MissileBonus, ModificatorType.Bonus, ahead, "Battle_Modificator_Bonus_Missile");
    }

    void heavyBonusCompare()
    {
        if (Superiority.inHeavies(terrain, attacker.units, defender.units) is var (role, ahead))
            place(otherSide(role), HeavyMalus, ModificatorType.Malus, -ahead, "Battle_Modificator_Malus_Heavy");
    }
}
