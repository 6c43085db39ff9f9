using static Orvane.Rules.BattlePhaseType;

namespace Orvane.App;

// What each event of the battle looks like. Units that suffer together are shown together.
partial class GUIBattle
{
    const float firstComputerDie = 2,
        afterLastDie = .5f;

    bool isShooting,
        isOffered;

    public override async Task show(IReadOnlyList<GameEvent> happened)
    {
        List<Task> suffering = [];
        foreach (var one in happened)
        {
            if (stage == null)
                return;
            if (one is DamageChanged change)
                sides[change.role].setDamage(change.panics, change.stepLosses);
            else if (one is HitsInVain or PanicsInVain or DamageImposed or DamageCancelled)
                tellDamage(one);
            else if (one is CardsShaken shaken)
                cards.shake(shaken.cards);
            else if (one is UnitPanicked or LossTaken or SupportLost)
                suffering.AddRange(suffer(one));
            else
            {
                await closeRanks(suffering);
                await follow(one);
            }
        }
        await closeRanks(suffering);
    }

    async Task closeRanks(List<Task> suffering)
    {
        if (suffering.Count == 0)
            return;
        await suffering.all();
        suffering.Clear();
        if (stage == null)
            return;
        // Whoever was aboard a ship that has sunk is gone as well.
        tellLostAboard();
        foreach (var line in lines.all)
        foreach (var view in line.all.Where(view => view.unit.isDead).ToList())
            await leave(view, isLost: true);
        foreach (var role in bothRoles)
        {
            lines[role].arrangeLines(.4f);
            sides[role].update();
        }
    }

    async Task follow(GameEvent happened)
    {
        if (isShooting && happened is not UnitFired)
            await endShooting();
        switch (happened)
        {
            case BattleStepBegan step:
                await begin(step);
                break;
            case UnitFired shot:
                await fire(shot);
                break;
            case RoutTested test:
                await tell(test);
                break;
            case PursuitCancelled { routed: var routed, cost: var cost }:
                log(L.str("Battle_PursuitCancelled"));
                await roundTitle.show(
                    battle[routed].nationSide,
                    L.str("Battle_PursuitCancelled"),
                    cost < 1 ? "" : L.str("Battle_PursuitCancelled_Desc", nameOf(routed), cost)
                );
                break;
            case ManeuverTested test:
                await tell(test);
                break;
            case RangeChosen { role: var role, longRange: var isLong }:
                log(
                    L.str(
                        "Battle_ManeuverTest_Winner_Choose_Range",
                        nameOf(role),
                        L.str(isLong ? "Battle_RangeChoice_Long" : "Battle_RangeChoice_Short")
                    )
                );
                showBonus();
                break;
            case LeaderTested test:
                await tell(test);
                break;
            case CardPlayed { card: var card, player: var player }:
                cards.add(card);
                log(WarReport.cardPlayed(L.str(player.name), card, sc.isEmailHuman(player)), icon: "card");
                update();
                break;
            case EffectShown { feedback: var feedback }:
                PlayedCards.cancel(cards.faces, feedback);
                break;
            case BattleLeaderChanged:
                update();
                break;
            case BattleEnded ended:
                await end(ended);
                break;
        }
    }

    void update()
    {
        foreach (var role in bothRoles)
        {
            sides[role].update();
            lines[role].arrangeLines(0);
            foreach (var view in lines[role].all)
                view.update();
        }
        showBonus();
    }

    void showBonus()
    {
        foreach (var role in bothRoles)
            sides[role].setBonusList(battle[role].modifiers);
    }

    async Task begin(BattleStepBegan step)
    {
        var side = battle[step.role].nationSide;
        string name = L.nameOf(side);
        isOffered = false;
        diceButton.tell("", "");
        // Cards, or panics before a pursuit, have changed who fights and how well.
        update();
        // What a lesson said of the last step is over.
        game.messages.hide();
        switch (step.step)
        {
            case SyncRound or AsyncRound:
                clearShots();
                tellRound();
                string round = $"{L.str("CombatPanel_Round_Cap")} {battle.round}",
                    shooter = step.role == BattleRole.None ? L.str("Battle_Round_Phase") : L.str("Battle_AsyncRound_Phase", name);
                logView.logPhase($"{round}. {shooter}");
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
                    step.role == battle.winner() ? "Battle_PlayWinnerPursuitCards_Phase_Desc" : "Battle_PlayLooserPursuitCards_Phase_Desc"
                );
                break;
            case Rout when battle.lastSideInRout != BattleRole.None:
                logView.logPhase(L.str("Battle_Rout_Title", name));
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

    /// <summary>The pursuers catch up with those who fled in panic.</summary>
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

    async Task fire(UnitFired shot)
    {
        var view = lines[shot.role].viewOf(shot.unit);
        showShooter(shot.unit, shot.strength, shot.faces);
        // A computer takes its time before the first die, so that one sees what is coming.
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
        log(text.Trim(), shot.die, icon, isFaint: shot.result == AttackResultType.Fail);
    }

    /// <summary>The best fire again when they miss; skirmishers only frighten
    /// where others would hit; a mistake may frighten friends.</summary>
    static string whyUnusual(UnitFired shot)
    {
        List<string> reasons = [];
        if (shot.unit is { isElite: true, shotsFired: > 1 })
            reasons.Add(L.str("Info_Elite"));
        if (shot.result == AttackResultType.Panic && shot.unit.successAttackIsPanic && shot.die < shot.combatFactor)
            reasons.Add(L.str("Battle_Log_Skirmisher"));
        if (shot.result == AttackResultType.Panic && shot.target == shot.role)
            reasons.Add(L.str("General_Friendly_Fire"));
        return reasons.Count == 0 ? "" : $"({string.Join(", ", reasons)})";
    }

    IEnumerable<Task> suffer(GameEvent happened)
    {
        switch (happened)
        {
            case UnitPanicked panic:
                log(L.str("Battle_Log_On_Panic", nameOf(panic.role), nameOf(panic.unit), $"({L.str("General_Panic")})"), icon: "panic");
                if (panic.unit.damageIfPanic > 0)
                    log(L.str("Battle_Log_Panic_SelfInflicts_Losses", nameOf(panic.unit), panic.unit.damageIfPanic), icon: "dead");
                yield return leave(panic.role, panic.unit, isLost: false);
                break;
            case LossTaken loss:
                log(
                    L.str(
                        "Battle_Log_Killed_Wounded_By",
                        nameOf(loss.role),
                        nameOf(loss.unit),
                        L.str(loss.killed ? "General_Killed" : "General_Wounded"),
                        nameOf(loss.by),
                        1,
                        "",
                        L.str("General_Hit")
                    ),
                    icon: loss.killed ? "dead" : "steps"
                );
                if (loss.killed)
                {
                    aboard.Remove(loss.unit);
                    yield return leave(loss.role, loss.unit, isLost: true);
                }
                else if (!loss.unit.isDead && lines[loss.role].viewOf(loss.unit) is { } view)
                    yield return view.suffer();
                break;
            case SupportLost lost:
                foreach (var unit in lost.units)
                {
                    log(L.str("Battle_Log_Eliminated", nameOf(unit), L.str("General_Eliminated")), icon: "dead");
                    yield return leave(lost.role, unit, isLost: true);
                }
                break;
        }
    }

    Task leave(BattleRole role, QV_Unit unit, bool isLost)
    {
        if (lines[role].viewOf(unit) is { } view)
            return leave(view, isLost);
        fallen[role].add(unit, isLost);
        return Task.CompletedTask;
    }

    async Task leave(BattleUnitView view, bool isLost)
    {
        view.update();
        await pace.pause(.6f);
        await lines[view.role].send(view, fallen[view.role].placeOf(isLost));
        fallen[view.role].add(view.unit, isLost);
    }

    async Task tell(RoutTested test)
    {
        if (!isOffered)
        {
            showRoutDie(test.role);
            await pace.pause(firstComputerDie);
        }
        await diceButton.roll(test.die, DiceButton.normal);
        string name = nameOf(test.role);
        log(
            test.routed ? L.str("Battle_Rout_Phase_Desc", name) : L.str("Battle_Rout_SideNotRouted_Title", name),
            test.die,
            test.routed ? "panic" : "defence"
        );
        bool losesSupport = test.routed && !battle.playerSupportUnit(test.role, withDead: true).isEmpty;
        await roundTitle.show(
            battle[test.role].nationSide,
            L.str(test.routed ? "Battle_Rout_SideRouted_Title" : "Battle_Rout_SideNotRouted_Title", name),
            !test.routed ? L.str("Battle_Rout_SideNotRouted_Desc")
                : losesSupport ? L.str("Battle_Rout_SideRouted_Desc")
                : ""
        );
    }

    async Task tell(ManeuverTested test)
    {
        string totals = $"{nameOf(BattleRole.Attacker)} {test.attacker}, {nameOf(BattleRole.Defender)} {test.defender}";
        bool isDraw = test.winner == BattleRole.None;
        string title = isDraw ? L.str("Battle_ManeuverTest_Draw_Message") : L.str("Battle_ManeuverTest_Winner", nameOf(test.winner));
        log(nameOf(BattleRole.Attacker), test.attackerDie);
        log(nameOf(BattleRole.Defender), test.defenderDie);
        log($"{title} ({totals})");
        await roundTitle.show(battle[test.winner].nationSide, title, isDraw ? L.str("Battle_ManeuverTest_Draw_Message_Desc") : totals);
    }

    async Task tell(LeaderTested test)
    {
        string name = nameOf(test.leader);
        if (test.fate == LeaderFate.Safe)
        {
            log(L.str("Battle_LeaderLoss_Safe_Phase_Desc", name), test.die, "leader");
            return;
        }
        string text = L.str(
            test.fate == LeaderFate.Killed ? "Battle_LeaderLoss_Killed_Phase_Desc" : "Battle_LeaderLoss_Wounded_Phase_Desc",
            name
        );
        log(text, test.secondDie, test.fate == LeaderFate.Killed ? "dead" : "leader");
        sides[test.role].update();
        await roundTitle.show(battle[test.role].nationSide, text);
    }

    /// <summary>The same points stand in the list of battles, and are paid.</summary>
    async Task end(BattleEnded ended)
    {
        if (battle.currentBattlePhase == LeaderLoss)
        {
            string victory = L.str("Fights_Wins", L.nameOf(ended.result.winnerSide));
            string points = GUIBattleSummary.pointsOf(
                ended.result.winnerSide,
                ended.winnerPoints,
                ended.result.loserSide,
                ended.loserPoints
            );
            logView.logPhase(victory);
            log(points, icon: "victory-points");
            await roundTitle.show(ended.result.winnerSide, victory, points, GUIBattleRoundTitle.showTitleDelay);
        }
        close();
    }
}
