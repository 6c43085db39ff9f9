namespace Orvane.App;

/// <summary>Shows messages with text and picture in a window over the map, such as the lessons of the tutorial. Some of them stop the war
/// until they have been read. Several messages are shown one after another.</summary>
sealed class InGameMessageManager(GameScene scene)
{
    InGameStaticMessageCanvas? window;
    object? queue;

    /// <summary>The object that has opened the message which is shown now.</summary>
    public object? sender => window?.sender;

    public bool isOpen => window is { isOpen: true };

    /// <summary>Shows a message. If it blocks the game, ends when the message has been closed, otherwise at once.</summary>
    /// <param name="passes">Whether the window closes by itself after some seconds, as screens do in the turns of computer players.</param>
    public Task show(string title, string text, string? picture = null, bool isBlocking = false, object? sender = null, bool passes = false)
    {
        window?.close();
        if (text == "" || scene.stage is not { } stage)
            return Task.CompletedTask;
        scene.map.makeRoomBeside(this, true);
        scene.cards.makeRoomForMessage();
        window = stage.screens.push(
            new InGameStaticMessageCanvas(title, text, picture, isBlocking, sender, passes) { map = scene.map, escaped = scene.openOptions }
        );
        return isBlocking ? window.gone : Task.CompletedTask;
    }

    /// <summary>Reduces the message to its title, so that the player can see what is behind it.</summary>
    public void fold() => window?.fold();

    public void unfold() => window?.unfold();

    public void hide()
    {
        window?.hide();
        window = null;
        scene.map.makeRoomBeside(this, false);
        scene.cancelHighlight();
    }

    /// <summary>Hides the message if the player has switched off messages of its kind. Otherwise a lesson would still hold the armies
    /// back.</summary>
    public void hideUnwanted()
    {
        if (sender is DisplayMessageEffect effect && !isWanted(effect))
            hide();
    }

    public void reset()
    {
        endQueue();
        window?.close();
        window = null;
    }

    public Task displayCardMessage(DisplayMessageEffect? effect) =>
        effect == null ? Task.CompletedTask : displayCardMessages([effect], _ => { });

    /// <summary>Shows the messages one after another. Ends when the last one has been shown, and all that block the game have been read. If
    /// it is called again meanwhile, the remaining messages of the first call are left out.</summary>
    /// <param name="isOver">Called for each message that has been read or will not be shown any more.</param>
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
        // If the player leaves the war while the message is open, it does not count as read, and is shown again when the war continues.
        if (scene is { stage: not null, war.isBeingLeft: false })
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
            scene.map.makeRoomBeside(this, true);
            // If the whole map is visible, moves it to the right of the message. This is not needed during purchases, because their screen
            // has already moved the map.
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

    // Whether the message would point at a unit that has already moved away. The unit must not be highlighted then.
    bool pointsAtNothing(DisplayMessageEffect effect) =>
        effect is { highlightedUnit: { } unit, highlightPath: { count: > 0 } path }
        && scene.sc.regions.regionWith(unit, true, true) != path[0];

    void frame(DisplayMessageEffect effect)
    {
        scene.map.makeRoomBeside(this, true);
        var places = (effect.unitsToFrame ?? [])
            .Where(unit => unit.hasStatus(UnitStatusType.On_Map))
            .Select(unit => scene.sc.regions.regionWith(unit, true, true))
            .Concat(effect.regionsToFrame ?? new QV_RegionList());
        scene.map.fitCamera(places.Select(scene.map.regionViewFor).OfType<RegionView>(), .2f).unawaited();
    }
}
