namespace Orvane.App;

/// <summary>The message window with its text and picture, which may stop the
/// war until it is read. Scripted messages come one after the other.</summary>
sealed class InGameMessageManager(GameScene scene)
{
    InGameStaticMessageCanvas? window;
    object? queue;

    /// <summary>What the window that is open now was asked for.</summary>
    public object? sender => window?.sender;

    public bool isOpen => window is { isOpen: true };

    /// <summary>Ends when the window is gone; at once for one that waits for nothing.</summary>
    /// <param name="passes">It goes by itself after the time that is set for the screens of computers.</param>
    public Task show(string title, string text, string? picture = null, bool isBlocking = false, object? sender = null, bool passes = false)
    {
        window?.close();
        if (text == "" || scene.stage is not { } stage)
            return Task.CompletedTask;
        scene.map.makeRoomBeside(true);
        scene.cards.makeRoomForMessage();
        window = stage.screens.push(
            new InGameStaticMessageCanvas(title, text, picture, isBlocking, sender, passes) { map = scene.map, escaped = scene.openOptions }
        );
        return isBlocking ? window.gone : Task.CompletedTask;
    }

    /// <summary>Leaves its title alone, for whoever wants to read something else.</summary>
    public void fold() => window?.fold();

    public void hide()
    {
        window?.hide();
        window = null;
        scene.map.makeRoomBeside(false);
        scene.cancelHighlight();
    }

    public void reset()
    {
        endQueue();
        window?.close();
        window = null;
    }

    public Task displayCardMessage(DisplayMessageEffect? effect) =>
        effect == null ? Task.CompletedTask : displayCardMessages([effect], _ => { });

    /// <summary>Ends when all were shown and the blocking ones were read. A new
    /// queue takes the place of a running one, which then is over too.</summary>
    /// <param name="isOver">Told of each as soon as it is read, or has lost its turn.</param>
    public async Task displayCardMessages(IReadOnlyList<DisplayMessageEffect> effects, Action<DisplayMessageEffect> isOver)
    {
        endQueue();
        object mine = queue = new();
        foreach (var effect in effects)
        {
            if (queue == mine && effect.showDelay > 0 && scene.stage is { } stage)
                await stage.clock.wait(effect.showDelay, mine);
            await scene.rest();
            if (queue == mine && isWanted(effect))
            {
                var read = display(effect);
                tellWhenGone(effect, isOver).unawaited();
                await read;
            }
            else
                isOver(effect);
        }
        if (queue == mine)
            queue = null;
    }

    bool isWanted(DisplayMessageEffect effect) =>
        effect.card is { tutorial: true } ? scene.sc.userProfile.showTutorialCards : scene.sc.userProfile.showCardMessages;

    async Task tellWhenGone(DisplayMessageEffect effect, Action<DisplayMessageEffect> isOver)
    {
        if (window is { } shown && shown.sender == effect)
            await shown.gone;
        // Whoever leaves the war finds it standing there again.
        if (scene.stage != null)
            isOver(effect);
    }

    void endQueue()
    {
        if (queue is not { } old)
            return;
        queue = null;
        scene.stage?.clock.end(old);
    }

    Task display(DisplayMessageEffect effect)
    {
        if (effect.autoFrame)
            frame(effect);
        else
        {
            scene.map.makeRoomBeside(true);
            // Whoever buys has the map as he needs it: his workshops lie free.
            if (!scene.openScreens.Any(screen => screen is GUIPhasePurchase))
                scene.map.showAllBesideMessage();
        }
        scene.cancelHighlight();
        switch (pointsAtNothing(effect) ? UIHighlightableElement.None : effect.highlightType)
        {
            case UIHighlightableElement.None:
                break;
            case UIHighlightableElement.PurchasableUnit:
                scene.sendHighlightRequest(effect.highlightType, effect.highlightedUnit, effect.highlightRegion);
                break;
            case UIHighlightableElement.MobileUnit:
                scene.sendHighlightRequest(
                    effect.highlightType,
                    effect.highlightedUnit,
                    effect.highlightPath,
                    effect.pathEndpoint,
                    effect.pathEndpointUnit
                );
                break;
            default:
                scene.sendHighlightRequest(effect.highlightType);
                break;
        }
        string? picture = string.IsNullOrEmpty(effect.picturePath)
            ? null
            : PathGameData.fullnameToTutorialGraphics(scene.sc.current!.name, effect.picturePath);
        return show(L.told(effect.title), L.told(effect.content), picture, effect.blockUI || !scene.isPlayedByHand, effect);
    }

    // The way has been gone already.
    bool pointsAtNothing(DisplayMessageEffect effect) =>
        effect is { highlightedUnit: { } unit, highlightPath: { count: > 0 } path }
        && scene.sc.regions.regionWith(unit, true, true) != path[0];

    void frame(DisplayMessageEffect effect)
    {
        scene.map.makeRoomBeside(true);
        var places = (effect.unitsToFrame ?? [])
            .Where(unit => unit.hasStatus(UnitStatusType.On_Map))
            .Select(unit => scene.sc.regions.regionWith(unit, true, true))
            .Concat(effect.regionsToFrame ?? new QV_RegionList());
        scene.map.fitCamera(places.Select(scene.map.regionViewFor).OfType<RegionView>(), .2f).unawaited();
    }
}
