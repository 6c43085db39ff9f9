namespace Orvane.App;

/// <summary>Shows the consequences of card effects, each kind in its own way. All of them have already happened, so this class changes no
/// units, cards or towns. After an opponent's card it shows only what the fog of war lets this player see.</summary>
sealed class CardFeedback(GameScene game)
{
    const float afterwards = .66f;
    const int blinks = 5;

    ScenarioController sc => game.sc;
    Map map => game.map;

    public async Task show(EffectShown shown, Func<QV_Card?, GUICards> open)
    {
        var feedback = shown.feedback;
        GUICards table() => open(feedback.effect?.card);
        if (game.stage is not { } stage)
            return;
        bool hasWaited = await showWindow(shown, table);
        if (feedback.type == CardEffectGUIFeedbackType.TreasuryChange)
            game.hud.showTreasury();
        if (!hasWaited && !mark(shown))
            return;
        // Pauses after an effect, so that the player can see it before the next one.
        if (
            !map.isCovered() && isPlayer(shown)
            || feedback.type is CardEffectGUIFeedbackType.DamagedStacks or CardEffectGUIFeedbackType.DamagedUnits
        )
            await stage.clock.wait(afterwards, game);
    }

    const float timeToSee = 1;

    /// <summary>Shows which targets an opponent has chosen for a card, one after another. Targets that the player cannot see are left out.
    /// The map moves only to those that matter to a person at this device.</summary>
    public async Task show(ChoiceMade made)
    {
        foreach (object item in made.request.getSelection())
        {
            if (
                Target.of(item, sc, game.seats.viewer) is not { region: { } region } target
                || !target.isKnownTo(game.seats.viewer, game.sight)
            )
                continue;
            if (map.regionViewFor(region) is not { } view)
                continue;
            await map.audience.turnTo(region);
            // The player may have left the war while the map moved.
            if (game.stage is not { } stage)
                return;
            VisualEffects.blink(map, view, Palette.alarm, 2, .3f);
            if (map.audience.concernsPeople(region) && !map.isCovered())
                await stage.clock.wait(timeToSee, game);
        }
    }

    /// <summary>Opens a window for effects that need one, and waits until the player has closed it. Returns false if the effect needs
    /// none.</summary>
    async Task<bool> showWindow(EffectShown shown, Func<GUICards> table)
    {
        var feedback = shown.feedback;
        switch (feedback.type)
        {
            case CardEffectGUIFeedbackType.DamagedStacks or CardEffectGUIFeedbackType.DamagedUnits:
                List<CardLoss> losses = [.. CardLoss.of(feedback).Where(loss => isSeen(shown, loss))];
                if (losses.Count == 0)
                    return false;
                await table().add(new GUICardTargetWindow(game, feedback.effect, losses, isPlayer(shown)), window => window.answer);
                return true;
            case CardEffectGUIFeedbackType.ConvertedUnits when feedback.targetObjects is List<QV_UnitStack> { Count: 2 } both:
                List<QV_Unit> after = [.. both[1].Where(isOwn)],
                    before =
                    [.. both[1].toUnit().Select((unit, i) => (unit, i)).Where(one => isOwn(one.unit)).Select(one => both[0][one.i]!)];
                if (after.Count == 0)
                    return false;
                await report(table, "CardsGUI_TheyChange", "CardsGUI_ContinueDiscard", before);
                // The first window also ends when the player leaves the war.
                if (game.stage != null)
                    await report(table, "CardsGUI_IntoThese", "CardsGUI_Done", after);
                return true;
            case CardEffectGUIFeedbackType.UnitsHealed when feedback.targetObjects is List<QV_Unit> healed:
                if (healed.FindAll(isOwn) is not { Count: > 0 } own)
                    return false;
                await report(table, "CardsGUI_FilledUp", "CardsGUI_Done", own);
                return true;
            case CardEffectGUIFeedbackType.ExamineOpponentStacks
                when isPlayer(shown) && feedback.targetObjects is List<QV_NationSide> { Count: > 0 } sides:
                await table().add(new StackExamination(game, sides[0], feedback.value), window => window.answer);
                return true;
            case CardEffectGUIFeedbackType.CanceledCards or CardEffectGUIFeedbackType.RemovedCards:
                List<QV_Card> gone =
                [
                    .. (feedback.targetObjects?.OfType<QV_Card>() ?? []).Where(card => isPlayer(shown) || isHere(card.side)),
                ];
                if (gone.Count == 0)
                    return false;
                await table().takeOff(gone);
                return true;
            case CardEffectGUIFeedbackType.SeeOpponentsHand when isPlayer(shown):
                List<QV_Player> opponents =
                [
                    .. (feedback.targetObjects?.OfType<QV_NationSide>() ?? [])
                        .Select(sc.players.with)
                        .OfType<QV_Player>()
                        .Where(one => one != shown.player),
                ];
                if (opponents.Count == 0)
                    return false;
                await game.stage!.screens.push(new GUICardChoice(CardOffer.hands(opponents)) { escaped = game.openOptions }).answer;
                return true;
            case CardEffectGUIFeedbackType.TreasuryChange
                when feedback is { value2: not 0, effect.card: { } card }
                    && feedback.targetObjects?.OfType<QV_NationSide>().FirstOrDefault() is { } side
                    && (isPlayer(shown) || isHere(side)):
                await game.stage!.screens.push(
                    new GUICardDiceWindow(CardDie.of(card, side, feedback.value), isPlayer(shown))
                    {
                        fallen = game.hud.showTreasury,
                        escaped = game.openOptions,
                    }
                ).answer;
                return true;
            default:
                return false;
        }
    }

    static Task report(Func<GUICards> table, string title, string done, List<QV_Unit> units) =>
        table().add(new UnitReport(L.str(title), L.str(done), units), window => window.answer);

    /// <summary>Marks the targets of a card's effect on the map, without waiting. Returns false if there was nothing to mark.</summary>
    bool mark(EffectShown shown)
    {
        var feedback = shown.feedback;
        switch (feedback.type)
        {
            case CardEffectGUIFeedbackType.AllowedRegions or CardEffectGUIFeedbackType.MultiStackAttack:
                return blink<QV_Region>(shown, region => region, Palette.signal);
            case CardEffectGUIFeedbackType.ForbiddenRegions:
                return blink<QV_Region>(shown, region => region, Palette.alarm);
            case CardEffectGUIFeedbackType.RegionSetInBattle:
                foreach (var view in seen<QV_Region>(shown, region => region))
                    view.showBattle(true);
                return true;
            case CardEffectGUIFeedbackType.CreateStructure:
                foreach (var view in seen<QV_Structure>(shown, sc.regions.withStructure))
                {
                    view.updateAnchorsView();
                    if (view.structureView is { } town)
                        VisualEffects.growIn(town);
                }
                return true;
            case CardEffectGUIFeedbackType.RemoveStructures:
                foreach (var place in places)
                    VisualEffects.dust(map, place);
                return true;
            case CardEffectGUIFeedbackType.StructureCloseAccess:
                foreach (var view in seen<QV_Structure>(shown, sc.regions.withStructure))
                    VisualEffects.ring(map, view.structureView?.position ?? view.position, color(feedback.value != 1), blinks);
                return true;
            case CardEffectGUIFeedbackType.UnitsLocked:
                return ring(shown, isGood: false);
            case CardEffectGUIFeedbackType.UnitsUnlocked or CardEffectGUIFeedbackType.UnitsSupplied:
                return ring(shown, isGood: true);
            case CardEffectGUIFeedbackType.UnitsMPChanged when feedback.value != 0:
                return ring(shown, feedback.value > 0);
            default:
                return false;
        }
    }

    static Color color(bool isGood) => isGood ? Palette.signal : Palette.alarm;

    // The places of towns that the card has removed. The rules no longer know these towns, but the map still shows them.
    IEnumerable<Vector2> places =>
        map
            .views.Where(view =>
                view is { structureView: { } town, isUnderFOW: false }
                && view.region.structuresAnchor is not { enabled: true, structure: not null }
            )
            .Select(view => view.structureView!.position)
            .ToArray();

    IEnumerable<RegionView> seen<T>(EffectShown shown, Func<T, QV_Region?> regionOf) =>
        (shown.feedback.targetObjects?.OfType<T>() ?? [])
            .Select(regionOf)
            .Where(region => isPlayer(shown) || game.sight.isKnown(region))
            .Select(map.regionViewFor)
            .OfType<RegionView>()
            .Distinct();

    bool blink<T>(EffectShown shown, Func<T, QV_Region?> regionOf, Color color)
    {
        var views = seen(shown, regionOf).ToList();
        foreach (var view in views)
            VisualEffects.blink(map, view, color, 3, .25f);
        return views.Count > 0;
    }

    /// <summary>Draws a ring around each counter on the map that contains units which the card affects. Returns false if none of these
    /// counters is visible.</summary>
    bool ring(EffectShown shown, bool isGood)
    {
        var counters = (shown.feedback.targetObjects?.OfType<QV_Unit>() ?? [])
            .Select(map.anchorUnitView)
            .OfType<RegionAnchorUnitView>()
            .Where(counter => counter.visible)
            .Distinct()
            .ToList();
        foreach (var counter in counters)
            VisualEffects.ring(map, counter.position, color(isGood), blinks);
        return counters.Count > 0;
    }

    /// <summary>Whether a person at this device played the card whose effect is shown.</summary>
    bool isPlayer(EffectShown shown) => sc.isLocalHuman(shown.player);

    bool isHere(QV_NationSide? side) => sc.isLocalHuman(sc.players.with(side));

    /// <summary>Whether the unit belongs to the player at the screen. In a fight, whether it belongs to any person at this device, because
    /// they all may watch it.</summary>
    bool isOwn(QV_Unit unit) =>
        sc.phases.isInFight ? sc.isLocalHuman(sc.players.with(unit.nation)) : game.seats.viewer?.owns(unit.nation) == true;

    bool isSeen(EffectShown shown, CardLoss loss) =>
        isPlayer(shown) || loss.target.units.Any(one => isOwn(one.unit)) || game.sight.isKnown(loss.target.region);
}
