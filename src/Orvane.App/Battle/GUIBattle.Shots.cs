namespace Orvane.App;

// Shows the shots of a battle one after another, and writes their results into the log.
partial class GUIBattle
{
    async Task fire(UnitFired shot)
    {
        var view = lines[shot.role].viewOf(shot.unit);
        showShooter(shot.unit, shot.domain, shot.strength, shot.faces);
        // Pauses before the first die of a computer player, so that the player can read why it is rolled.
        if (!isOffered)
        {
            pace.isQuick = true;
            await pace.pause(firstComputerDie);
        }
        bool isFirst = !isShooting;
        isOffered = isShooting = true;
        if (stage == null)
            return;
        await diceButton.roll(shot.die, pace.isQuick ? DiceButton.quick : DiceButton.normal, isHeard: isFirst || !pace.isQuick);
        game.sounds.shoot(shot.unit, pace.isQuick);
        view?.showShot(shot.die, shot.result);
        tell(shot);
        if (!pace.isQuick && view != null)
            await view.fire(shot.result != AttackResultType.Fail, mistaken: shot.target == shot.role);
    }

    async Task endShooting()
    {
        isShooting = false;
        light(null);
        if (pace.isQuick)
            await pace.pause(afterLastDie);
        game.sounds.ceaseFire();
    }

    void tell(UnitFired shot)
    {
        string name = nameOf(shot.unit),
            strength = $"({L.str("CardsGUI_CF")} {shot.combatFactor})",
            why = whyUnusual(shot);
        int count = shot.unit.damagePerHit;
        bool isMistake = shot.target == shot.role;
        (string text, string icon) = shot.result switch
        {
            AttackResultType.Hit when isMistake => (
                L.str(
                    "Battle_Log_Friendly_Fire",
                    name,
                    count,
                    L.str(count > 1 ? "General_Friendly_Fire_Plural" : "General_Friendly_Fire"),
                    why
                ),
                "attack"
            ),
            AttackResultType.Hit => (
                L.str("Battle_Log_Hit", name, count, L.str(count > 1 ? "General_Hit_Plural" : "General_Hit"), strength, why),
                "attack"
            ),
            AttackResultType.Panic => (L.str("Battle_Log_Panic", name, 1, L.str("General_Panic"), strength, why), "panic"),
            _ => (L.str("Battle_Log_Miss", name, L.str("General_Missed"), strength, why), "close"),
        };
        log(text.Trim(), shot.die, icon, isFaint: shot.result == AttackResultType.Fail, of: shot.role);
    }

    /// <summary>Returns the reason for an unusual shot: an elite unit fires again, skirmishers cause a panic instead of a hit, or the unit
    /// fires at its own side. Empty for all other shots.</summary>
    static string whyUnusual(UnitFired shot)
    {
        List<string> reasons = [];
        if (shot.unit is { isElite: true, shotsFired: > 1 })
            reasons.Add(L.str("Info_Elite"));
        if (shot.result == AttackResultType.Panic && shot.unit.successAttackIsPanic && shot.die < shot.combatFactor)
            reasons.Add(L.str("Battle_Log_Skirmisher"));
        // Says that the unit has fired at its own side. After a hit this is left out, because the log line of the hit already says it.
        if (shot.result != AttackResultType.Hit && shot.target == shot.role)
            reasons.Add(L.str("Battle_Log_AtOwnSide"));
        return reasons.Count == 0 ? "" : $"({string.Join(", ", reasons)})";
    }
}
