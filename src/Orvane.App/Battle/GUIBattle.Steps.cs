using static Orvane.Rules.BattlePhaseType;

namespace Orvane.App;

// Shows the title of each step of the battle, and updates the screen for it.
partial class GUIBattle
{
    int shownRound;

    async Task begin(BattleStepBegan step)
    {
        var side = battle[step.role].nationSide;
        string name = L.phraseOf(side);
        isOffered = false;
        (answered, clickedEarly) = (null, null);
        diceButton.tell("", "");
        // Shows the units and their modifiers again, because cards or panics may have changed them.
        update();
        // Hides the message of a lesson, because it was about the previous step of the battle.
        game.messages.hide();
        switch (step.step)
        {
            case SyncRound or AsyncRound:
                // In some rounds the sides fire one after the other. The dice of the first side stay visible until the next round begins.
                if (battle.round != shownRound)
                    clearShots();
                shownRound = battle.round;
                tellRound();
                string round = $"{L.str("CombatPanel_Round_Cap")} {battle.round}",
                    shooter = step.role == BattleRole.None ? L.str("Battle_Round_Phase") : L.str("Battle_AsyncRound_Phase", name);
                logView.logPhase($"{round}. {Sums.begun(shooter)}");
                await roundTitle.show(side, round, step.role == BattleRole.None ? L.str("Battle_Round_Phase_Desc") : shooter);
                break;
            case Panic:
                await announce(side, "Battle_Panic_Phase", "Battle_Panic_Phase_Desc");
                break;
            case Death:
                await announce(side, "Battle_Lost_Phase", "Battle_Lost_Phase_Desc");
                break;
            case Elimination:
                await announce(side, "Battle_Elimination_Phase", "Battle_Elimination_Phase_Desc");
                break;
            case PlayCards:
                await announce(
                    side,
                    step.role == BattleRole.Attacker ? "Battle_PlayAttackerCards_Phase" : "Battle_PlayDefenderCards_Phase"
                );
                break;
            case PlayPursuitCards:
                bringBack();
                await announce(
                    side,
                    "Battle_PlayPursuitCards_Phase",
                    step.role == battle.lastSideInRout
                        ? "Battle_PlayLooserPursuitCards_Phase_Desc"
                        : "Battle_PlayWinnerPursuitCards_Phase_Desc"
                );
                break;
            case Rout when battle.lastSideInRout != BattleRole.None:
                logView.logPhase(L.str("Battle_Rout_Title", name));
                log(L.str("Battle_Rout_OnlyPanics_Succeed_Phase_Desc"), icon: "panic", of: step.role);
                await roundTitle.show(side, L.str("Battle_Rout_Title", name), L.str("Battle_Rout_OnlyPanics_Succeed_Phase_Desc"));
                break;
            case Rout:
                logView.logPhase(L.str("Battle_Demoralization_Title", name));
                await roundTitle.show(side, L.str("Battle_Demoralization_Title", name), L.str("Battle_Demoralization_Desc"));
                break;
            case Pursuit:
                clearShots();
                bringBack();
                logView.logPhase(L.str("Battle_Pursuit_Phase"));
                log(L.str("Battle_Pursuit_Phase_Log", name, nameOf(battle.otherSide(step.role))));
                await roundTitle.show(
                    battle[battle.otherSide(step.role)].nationSide,
                    L.str("Battle_Pursuit_Phase"),
                    L.str("Battle_Pursuit_Phase_Desc")
                );
                break;
            case LeaderLoss:
                logView.logPhase(L.str("Battle_LeaderLoss_Phase"));
                break;
            case ManeuverTest:
                logView.logPhase(L.str("Battle_ManeuverTest_Phase"));
                break;
            case RetreatWithoutBattle:
                log(L.str("Battle_Retreat_Message_Desc", name));
                await roundTitle.show(side, L.str("Battle_Retreat_Message"), L.str("Battle_Retreat_Message_Desc", name));
                break;
            case NoValidTarget:
                log(L.str("Battle_NoValidTarget_Message"));
                await roundTitle.show(null, L.str("Battle_NoValidTarget_Message"), L.str("Battle_NoValidTarget_Message_Desc"));
                break;
        }
    }

    Task announce(QV_NationSide? side, string title, string text = "")
    {
        logView.logPhase(L.str(title));
        return roundTitle.show(side, L.str(title), text == "" ? "" : L.str(text));
    }

    void clearShots()
    {
        foreach (var view in lines.all.SelectMany(line => line.all))
            view.hideShot();
    }

    /// <summary>Shows units in panic on the battlefield again, because their pursuers have caught up with them.</summary>
    void bringBack()
    {
        var role = battle.lastSideInRout;
        if (role == BattleRole.None)
            return;
        foreach (var unit in battle[role].combatUnits)
            if (unit is { isInPanic: true, isDead: false } && lines[role].viewOf(unit) == null)
            {
                lines[role].bringBack(unit, fallen[role].placeOf(isLost: false));
                fallen[role].take(unit);
            }
    }
}
