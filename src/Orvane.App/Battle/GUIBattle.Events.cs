using static Orvane.Rules.BattlePhaseType;

namespace Orvane.App;

// Shows each event of the battle. Panics and losses that directly follow each other are shown at the same time.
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
        // Reports the units that died because the ship that carried them has sunk.
        tellLostAboard();
        foreach (var line in lines.all)
        foreach (var view in line.all.Where(view => view.unit.isDead).ToList())
            await leave(view, isLost: true);
        foreach (var role in bothRoles)
        {
            lines[role].arrangeLines(.4f);
            fallen[role].update();
            refresh(sides[role].update);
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
                update();
                break;
            case LeaderTested test:
                await tell(test);
                break;
            case CardPlayed { card: var card, player: var player }:
                cards.add(card);
                log(WarReport.cardPlayed(L.phraseOf(player.nationSide), card, sc.isEmailHuman(player)), icon: "card");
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

    void update() => refresh(showNumbers);

    /// <summary>Updates parts of the screen that show strengths or morale. Before the first round, they show those of that round.</summary>
    void refresh(Action update) =>
        battle.shown(() =>
        {
            update();
            return true;
        });

    void showNumbers()
    {
        foreach (var role in bothRoles)
        {
            sides[role].update();
            sides[role].setBonusList(battle[role].modifiers);
            lines[role].arrangeLines(0);
            foreach (var view in lines[role].all)
                view.update();
        }
    }

    IEnumerable<Task> suffer(GameEvent happened)
    {
        switch (happened)
        {
            case UnitPanicked panic:
                log(
                    L.str("Battle_Log_On_Panic", nameOf(panic.role), nameOf(panic.unit), $"({L.str("General_Panic")})"),
                    icon: "panic",
                    of: panic.role
                );
                if (panic.unit.damageIfPanic > 0)
                    log(
                        L.str("Battle_Log_Panic_SelfInflicts_Losses", nameOf(panic.unit), panic.unit.damageIfPanic),
                        icon: "dead",
                        of: panic.role
                    );
                yield return leave(panic.role, panic.unit, isLost: false);
                break;
            case LossTaken loss:
                log(
                    L.str(
                        loss.by == loss.unit ? "Battle_Log_OwnAttack" : "Battle_Log_Killed_Wounded_By",
                        nameOf(loss.role),
                        nameOf(loss.unit),
                        L.str(loss.killed ? "General_Killed" : "General_Wounded"),
                        causeOf(loss),
                        1,
                        "",
                        L.str("General_Hit")
                    ),
                    icon: loss.killed ? "dead" : "steps",
                    of: loss.role
                );
                if (loss.killed)
                {
                    aboard.Remove(loss.unit);
                    yield return leave(loss.role, loss.unit, isLost: true);
                }
                else if (!loss.unit.isDead && lines[loss.role].viewOf(loss.unit) is { } view)
                {
                    refresh(view.update);
                    view.suffer().unawaited();
                    yield return pace.pause(BattleUnitView.suffersFor);
                }
                break;
            case SupportLost lost:
                foreach (var unit in lost.units)
                {
                    log(L.str("Battle_Log_Eliminated", nameOf(unit), L.str("General_Eliminated")), icon: "dead", of: lost.role);
                    yield return leave(lost.role, unit, isLost: true);
                }
                break;
        }
    }

    /// <summary>Returns what has caused the loss. This is the name of a unit and its side, because both sides may have a unit with that
    /// name. If it was a card, it is only the card's title.</summary>
    string causeOf(LossTaken loss)
    {
        string name = nameOf(loss.by),
            side = L.nameOf(sc.nationSides.sideFor(loss.by.nation));
        bool isUnit = bothRoles.Any(role => battle[role].units.Any(unit => nameOf(unit) == name));
        // Some names already contain the side, for example "2nd Lancers (Velmar)".
        return isUnit && !name.Contains(side) ? L.str("Battle_Log_UnitOf", name, side) : name;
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
        refresh(view.update);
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
            test.routed ? "panic" : "defence",
            of: test.role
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
        string attacker = sumOf(BattleRole.Attacker, test.attackerDie, test.attacker),
            defender = sumOf(BattleRole.Defender, test.defenderDie, test.defender);
        bool isDraw = test.winner == BattleRole.None;
        string title = isDraw ? L.str("Battle_ManeuverTest_Draw_Message") : L.str("Battle_ManeuverTest_Winner", nameOf(test.winner));
        log(attacker, test.attackerDie, of: BattleRole.Attacker);
        log(defender, test.defenderDie, of: BattleRole.Defender);
        log(title);
        await roundTitle.show(
            battle[test.winner].nationSide,
            title,
            isDraw ? L.str("Battle_ManeuverTest_Draw_Message_Desc") : $"{attacker}, {defender}"
        );
    }

    /// <summary>Returns the total of a side in the manoeuvre test, which decides the range at which fleets fight. Its parts follow in
    /// brackets.</summary>
    string sumOf(BattleRole role, int die, int total)
    {
        List<string> parts = [L.str("Battle_Maneuver_Die", die)];
        void count(string cause, int value)
        {
            if (value != 0)
                parts.Add($"{cause}\u00A0{Sums.added(value)}");
        }
        count(L.nameOf(battle[role].leader), battle.maneuverTestLeaderFCDelta(role));
        count(L.str("Battle_Maneuver_Skill"), battle[role].nationSide?.maneuverTestModifier ?? 0);
        foreach (var card in battle.getModificators(role).list.Where(one => one.effect == ModificatorEffectType.BattleNavalManeuver))
            count(GUIBattleHUDPlayer.causeOf(card), card.valueAsInt());
        return $"{nameOf(role)} {total}" + (parts.Count == 1 ? "" : $" ({string.Join(" · ", parts)})");
    }

    async Task tell(LeaderTested test)
    {
        string name = nameOf(test.leader);
        if (test.fate == LeaderFate.Safe)
        {
            log(L.str("Battle_LeaderLoss_Safe_Phase_Desc", name), test.die, "leader", of: test.role);
            return;
        }
        string text = L.str(
            test.fate == LeaderFate.Killed ? "Battle_LeaderLoss_Killed_Phase_Desc" : "Battle_LeaderLoss_Wounded_Phase_Desc",
            name
        );
        log(text, test.secondDie, test.fate == LeaderFate.Killed ? "dead" : "leader", of: test.role);
        sides[test.role].update();
        await roundTitle.show(battle[test.role].nationSide, text);
    }

    /// <summary>Shows the winner and the victory points of both sides, then closes the screen of the battle.</summary>
    async Task end(BattleEnded ended)
    {
        if (battle.currentBattlePhase == LeaderLoss)
        {
            string victory = L.str("Fights_Wins", L.phraseOf(ended.result.winnerSide));
            string points = GUIBattleSummary.pointsOf(
                ended.result.winnerSide,
                ended.winnerPoints,
                ended.result.loserSide,
                ended.loserPoints
            );
            string why = ended.result.verdict();
            logView.logPhase(victory);
            if (why != "")
                log(why);
            log(points, icon: "victory-points");
            await roundTitle.show(ended.result.winnerSide, victory, $"{why} {points}".Trim(), GUIBattleRoundTitle.showTitleDelay);
        }
        close();
    }
}
