namespace Orvane.App;

// Asks the player everything that has to be decided in a battle: when to roll the dice, which unit panics or takes a loss, at which range
// the fleets fire, and which card to play.
partial class GUIBattle
{
    TaskCompletionSource? choosing;

    // The place on the screen of the unit that was chosen last. When the player chooses the next one by key, the focus begins at the unit
    // nearest to it.
    Vector2? lastChosen;

    // The last answer, if the player has to choose more units for the same reason. Otherwise null.
    BattleVictim? answered;

    // The unit that the player clicked while the last answer was still being shown.
    BattleUnitView? clickedEarly;

    // Whether the player pressed an arrow key just before a question appeared. The focus on the first unit is then visible at once.
    bool isLed;

    public override Task? ask(Question question) =>
        question switch
        {
            DieToThrow die => throwDie(die),
            BattleVictim victim => choose(victim),
            RangeToFight range => choose(range),
            CardToPlay card => choose(card),
            _ => null,
        };

    Task choose(CardToPlay question)
    {
        // Updates the screen, because the effects of the last card were applied only after the card had been shown.
        update();
        return cardWindow.ask(question);
    }

    async Task throwDie(DieToThrow question)
    {
        bool isRout = battle.currentBattlePhase == BattlePhaseType.Rout;
        if (isRout)
            showRoutDie(battle.lastSideDemoralized);
        else if (battle.currentAttackingUnit() is { } unit)
            showShooter(unit, battle.currentCombatDomain, battle.strengthOfCurrentShot(), battle.facesOfCurrentShot());
        pace.isQuick = !await diceButton.offer(isOneOfMany: !isRout) || isHurried;
        isOffered = true;
        question.throwDie();
    }

    void showShooter(QV_Unit unit, DomainType domain, ShotStrength strength, IReadOnlyList<AttackResultType> faces)
    {
        light(unit);
        // Some units fire twice in a round, first at aircraft and then at other units, with different strengths. So the text says at which
        // of them the unit is firing.
        string name =
            domain == battle.domain ? nameOf(unit) : L.str("Battle_FiringAt", nameOf(unit), L.str(LocalTypes.domainTypeLocaString(domain)));
        diceButton.show(L.str("Battle_Firing", name), sumOf(strength), GUIBattleDiceButton.outcomesOf(faces));
    }

    /// <summary>Returns a text with the strength of a shot and all its parts, in the order in which they are added.</summary>
    public static string sumOf(ShotStrength strength)
    {
        string total = L.str("Battle_ShotStrength", strength.total);
        if (strength.general.Count + strength.ofDomain.Count == 0)
            return total;
        List<string> parts = [L.str("Battle_OwnStrength", strength.own), .. strength.general.Select(worded)];
        if (strength.generalCounted != strength.generalSum)
            parts.Add(limit(Sums.added(strength.generalCounted)));
        parts.AddRange(strength.ofDomain.Select(worded));
        if (strength.isLimited)
            parts.Add(limit($"{strength.total}"));
        // The parts are separated by a dot and not by a comma, because the names of some parts contain a comma.
        return $"{total} ({string.Join(" · ", parts)})";

        static string worded(Modificator one)
        {
            string cause = GUIBattleHUDPlayer.causeOf(one);
            bool isCard = GM.sc.cards.cardWithEffectId(one.originObjectId) != null;
            return $"{(isCard ? cause : Sums.inText(cause))}\u00A0{Sums.added(one.valueAsInt())}";
        }
    }

    /// <summary>Returns the part of a sum that says to what it is limited.</summary>
    public static string limit(string most) => $"{L.str("Battle_Limit")}\u00A0{most}";

    void showRoutDie(BattleRole role)
    {
        light(null);
        diceButton.show(
            L.str("Battle_Rout_Test"),
            L.str("Battle_Demoralization_Title", nameOf(role)),
            [
                new(L.str("Battle_Face_Holds"), Enumerable.Range(0, 10).Count(die => !battle.breaksOn(die)) - 1, DieOdds.Outcome.good),
                new(L.str("General_Rout"), 9, Palette.alarm),
            ]
        );
    }

    void light(QV_Unit? firing)
    {
        foreach (var view in lines.all.SelectMany(line => line.all))
            view.isFiring = view.unit == firing;
    }

    /// <summary>Lets the player choose which unit panics or takes a loss. All units that can be chosen glow.</summary>
    async Task choose(BattleVictim question)
    {
        if (stage == null)
            return;
        bool isLoss = question is UnitToHit;
        var side = nameOf(question.role);
        diceButton.tell(
            L.str(question.title),
            L.str(isLoss ? "Battle_ChooseHit" : "Battle_ChoosePanic", side, question.count)
                + (
                    question is UnitToHit { domain: var domain } && domain != battle.domain
                        ? $" ({L.str(LocalTypes.domainTypeLocaString(domain))})"
                        : ""
                ),
            battle[question.role].nationSide
        );
        choosing = new(TaskCreationOptions.RunContinuationsAsynchronously);
        List<BattleUnitView> offered = [.. lines[question.role].all.Where(view => question.units.contains(view.unit))];
        foreach (var view in offered)
        {
            view.clickedEarly = chooseEarly;
            view.offered = answer;
        }
        if (offered.Count > 0)
        {
            // The focus is hidden at first, unless the player has just pressed an arrow key. If the player presses Return to end a pause,
            // and this question appears at that moment, the key only shows the focus and chooses no unit.
            stage.keyboard.focusOn(
                lastChosen is { } last ? offered.MinBy(view => Vector2.DistanceSquared(view.windowCenter, last)) : offered[0],
                show: isLed
            );
            isLed = false;
            if (clickedEarly is { offered: not null } early)
                early.click();
            await choosing.Task;
            // Removes the focus from the unit, so that Return presses the button for the dice again.
            stage?.keyboard.focusOn(null);
        }
        choosing = null;
        diceButton.tell(L.str(question.title), "");

        void answer(BattleUnitView chosen)
        {
            if (!question.choose(chosen.unit))
                return;
            // The next click is for the next question, even if it comes before the next frame.
            foreach (var view in offered)
                view.offered = null;
            (answered, clickedEarly) = (question.count > 1 ? question : null, null);
            lastChosen = chosen.windowCenter;
            choosing?.TrySetResult();
        }
    }

    /// <summary>Ends the pause before the next question, and chooses the unit as soon as the question appears. Ignores a second click on
    /// the unit that was chosen last, because it may belong to a double click.</summary>
    void chooseEarly(BattleUnitView view)
    {
        if (answered == null || view.unit == answered.unit)
            return;
        clickedEarly ??= view;
        pace.hurry();
    }

    async Task choose(RangeToFight question)
    {
        bool isNear = await diceButton.choose(
            L.str("Battle_Range_Title", nameOf(question.role)),
            effectOfLongRange(question.losses.attacker, question.losses.defender),
            battle[question.role].nationSide,
            "Battle_Range_Short",
            "Battle_Range_Long",
            "away"
        );
        question.choose(longRange: !isNear);
    }

    string effectOfLongRange(int ofAttacker, int ofDefender)
    {
        int usual = -SharedData.combatNavalLongRangeModificatorValue;
        return ofAttacker == usual && ofDefender == usual
            ? L.str("Battle_Range_Text", usual)
            : L.str("Battle_Range_Each", nameOf(BattleRole.Attacker), ofAttacker, nameOf(BattleRole.Defender), ofDefender)
                + "\n"
                + L.str("Battle_Range_Limit", SharedData.combatFactorMaxModificator);
    }

    // Ends open questions, because the player may close the battle by leaving the war, without an answer.
    protected override void closed()
    {
        choosing?.TrySetResult();
        cardWindow.close();
        game.keepPace(SharedData.mainTimeScale);
        base.closed();
    }
}
