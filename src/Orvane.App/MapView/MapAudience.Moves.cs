namespace Orvane.App;

partial class MapAudience
{
    const float stepSeconds = .5f,
        longestMarch = .8f,
        fastest = 5;

    /// <summary>The counters that are moving on the map. The keys are the ids of the first unit in each stack. They are kept between
    /// events, because a long move consists of several events.</summary>
    readonly Dictionary<Guid, CounterFace> movers = [];

    // Shows an arrow before a stack of a computer player moves, but only if the player can see the whole path. Otherwise the arrow would
    // reveal units in the fog of war.
    async Task announce(QV_StackPath order)
    {
        if (!isSeen(order))
            return;
        if (!isCrowd && isWorthALook(order))
            await lookAt(waysOf(order));
        if (!isInView(waysOf(order)))
            return;
        map.showAIArrow(order.path!);
        await wait(.25f);
    }

    /// <summary>Whether the camera should follow this move. It does so only if the move ends in or next to a region that matters to a
    /// person at this device, and if the game is not running too fast to follow.</summary>
    bool isWorthALook(QV_StackPath order) =>
        map.stage!.clock.haste <= fastest && order.path!.last is { } goal && (concernsPeople(goal) || goal.neighbours.Any(concernsPeople));

    bool isInView(params RegionView[] way) => Array.Exists(way, view => map.isInView(view.position, 0));

    RegionView[] waysOf(QV_StackPath order) => [.. order.path!.Select(map.regionViewFor).OfType<RegionView>()];

    bool isSeen(QV_StackPath order)
    {
        if (sc.players.current is not { isComputer: true } || order.stack == null)
            return false;
        var side = sc.nationSides.sideFor(order.stack);
        return waysOf(order) is { Length: > 1 } way && Array.TrueForAll(way, view => isSeen(view, side));
    }

    Task lookAt(List<List<GameEvent>> orders) =>
        lookAt([
            .. orders
                .SelectMany(order => order)
                .OfType<MoveOrdered>()
                .Select(one => one.order)
                .Where(order => isSeen(order) && isWorthALook(order))
                .SelectMany(waysOf),
        ]);

    Task lookAt(RegionView[] places) =>
        Array.TrueForAll(places, view => map.isInView(view.position)) ? Task.CompletedTask : map.leadTo(places);

    static QV_UnitStack? moverOf(GameEvent one) =>
        one switch
        {
            StackMoved moved => moved.stack,
            StackJoined joined => joined.stack,
            StackLoaded loaded => loaded.stack,
            StackEnteredStructure entered => entered.stack,
            _ => null,
        };

    /// <summary>Shows the moves of several stacks at the same time, for example when units retreat or aircraft fly back to their
    /// bases.</summary>
    async Task travel(List<GameEvent> moves)
    {
        var ways = moves.GroupBy(one => moverOf(one)![0]).ToArray();
        isCrowd |= ways.Length > 1;
        await ways.Select(async way =>
            {
                foreach (var one in way)
                    await show(one);
            })
            .all();
    }

    bool isCrowd;

    async Task march(StackMoved moved)
    {
        if (moved.stack.isEmpty)
            return;
        var side = sc.nationSides.sideFor(moved.stack);
        RegionView[] way = [.. moved.path.Select(map.regionViewFor).OfType<RegionView>()];
        if (way.Length == 0)
            return;
        var origin = way[0].unitViewFor(moved.stack);
        if (!isInView(way) || !Array.Exists(way, view => isSeen(view, side)))
        {
            foreach (var view in (ReadOnlySpan<RegionView>)[way[0], way[^1]])
                update(view.region);
            return;
        }

        var mover = moverFor(moved.stack, origin?.position ?? way[0].placeFor(moved.stack));
        way[0].updateAnchorsView();
        stale.Add(way[0]);
        setVisible(mover, isSeen(way[0], side), false);
        bool isOthers = !sc.isLocalHuman(sc.players.current);
        using var heard = way.Length > 1 ? map.sounds?.march(moved) : null;
        for (int i = 1; i < way.Length; i++)
        {
            bool arrives = i == way.Length - 1 && way[i].region.contains(moved.stack[0], true, true);
            var goal = arrives ? way[i].placeFor(moved.stack) : way[i].position;
            if (!isCrowd)
                map.updateFOW(true, moved.stack, way[i].region);
            setVisible(mover, isSeen(way[i], side), true);
            await mover.moveTo(
                goal,
                isOthers ? MathF.Min(stepSeconds, longestMarch / (way.Length - 1)) : stepSeconds,
                way.Length == 2 ? Ease.SineInOut
                    : i == 1 ? Ease.SineIn
                    : i == way.Length - 1 ? Ease.SineOut
                    : Ease.Linear
            );
            if (arrives)
                arrive(moved.stack, way[i]);
        }
    }

    CounterFace moverFor(QV_UnitStack stack, Vector2 from)
    {
        var id = stack[0]!.id;
        if (movers.TryGetValue(id, out var known))
            return known;
        var mover = new CounterFace
        {
            side = SideLook.neutral,
            position = from,
            touchable = false,
        };
        StackFace.dress(mover, stack, map);
        return movers[id] = map.effects.add(mover);
    }

    static void setVisible(CounterFace mover, bool seen, bool withFade)
    {
        if (withFade)
            mover.fadeTo(seen ? 1 : 0, GameTheme.guiCommonFadeTime);
        else
            mover.alpha = seen ? 1 : 0;
    }

    void arrive(QV_UnitStack stack, RegionView where)
    {
        if (movers.Remove(stack[0]!.id, out var mover))
            mover.remove();
        update(where.region);
    }

    /// <summary>Shows that a stack has arrived and has joined other units, boarded a ship or entered a town.</summary>
    Task meet(QV_UnitStack stack, QV_Region region, RegionAnchorUnit? into)
    {
        if (map.regionViewFor(region) is { } view)
        {
            if (!stack.isEmpty)
                arrive(stack, view);
            if (into != null && view.unitViewFor(into) is { } joined)
                joined.punch(.12f, .3f, 1);
        }
        return Task.CompletedTask;
    }

    void divide(StackSplit split)
    {
        update(split.region);
        if (
            map.regionViewFor(split.region) is { } view
            && isSeen(view, sc.nationSides.sideFor(split.from.nation))
            && view.unitViewFor(split.from) is { } from
        )
            VisualEffects.dust(map, from.position);
    }

    async Task sweep(StackOverran overran)
    {
        var view = map.regionViewFor(overran.region);
        if (isSeen(view))
        {
            VisualEffects.dust(map, view!.unitViewFor(overran.victims)?.position ?? view.position);
            await wait(.3f);
        }
        update(overran.region);
    }

    async Task intercept(StackIntercepted met)
    {
        if (map.regionViewFor(met.region) is { } view && (isSeen(view) || isSeen(view, sc.nationSides.sideFor(met.stack))))
        {
            var place = movers.GetValueOrDefault(met.stack.isEmpty ? default : met.stack[0]!.id)?.position ?? view.position;
            map.effects.add(new Burst(Palette.alarm, 10, 30, 8) { position = place, touchable = false });
            map.tell(view, met.text, goesOn: true);
            map.sounds?.fire(met.enemies);
            await wait(.45f);
            // If the enemies are fighters and not guns on the ground, the attacked aircraft fire back.
            if (!met.byGuns)
                map.sounds?.fire(met.stack.airInterceptor());
            if (met.battle.panicCountAttacker > 0)
                map.sounds?.panic(met.stack);
            await wait(.45f);
            map.sounds?.ceaseFire();
        }
        update(met.region);
    }

    /// <summary>Makes the counters of hidden units flash that were found by a search. Only the side that has searched sees this.</summary>
    async Task spot(StackReconnoitred looked)
    {
        update(looked.region);
        if (map.regionViewFor(looked.region) is not { } view || sc.nationSides.sideFor(looked.stack) != map.watcher)
            return;
        foreach (var unit in looked.spotted)
            view.unitViewFor(unit)?.setFlashing(3);
        map.tell(view, looked.text, goesOn: true);
        await wait(.5f);
    }
}
