namespace Orvane.App;

/// <summary>Shows the events of the war on the map, one after another. The rules have already finished all of them, so for each event only
/// the regions that it concerns are updated.</summary>
sealed partial class MapAudience(Map map) : IWarListener
{
    ScenarioController sc => map.sc;

    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        if (!map.isLoaded || map.stage == null)
            return;
        try
        {
            var orders = byOrder(happened);
            isCrowd = orders.Count > 1;
            if (isCrowd)
                await lookAt(orders);
            // If several orders are reported together, the rules have carried them out at the same time. Their moves are shown at the same
            // time too.
            await orders.Select((events, place) => follow(events, place * apart)).all();
        }
        finally
        {
            settle();
        }
    }

    const float apart = .15f;

    static List<List<GameEvent>> byOrder(IReadOnlyList<GameEvent> happened)
    {
        List<List<GameEvent>> orders =
        [
            [],
        ];
        foreach (var one in happened)
        {
            if (one is MoveOrdered && orders[^1].Exists(before => before is MoveOrdered))
                orders.Add([]);
            orders[^1].Add(one);
        }
        return orders;
    }

    async Task follow(List<GameEvent> happened, float delay)
    {
        if (delay > 0 && happened.Exists(one => one is MoveOrdered ordered && isSeen(ordered.order)))
            await wait(delay);
        List<Task> besides = [];
        for (int i = 0; i < happened.Count; )
        {
            int end = i;
            while (end < happened.Count && moverOf(happened[end]) != null)
                end++;
            if (end > i)
                await travel(happened[i..end]);
            else if (happened[end++] is var one && isWorthAWait(one))
                await show(one);
            else
                besides.Add(show(one));
            i = end;
        }
        await besides.all();
    }

    /// <summary>Whether the next event is shown only after this one is over. All other events may overlap with the following
    /// ones.</summary>
    static bool isWorthAWait(GameEvent one) =>
        one
            is MoveOrdered
                or UnitsCarriedAway
                or StackOverran
                or StackIntercepted
                or StackReconnoitred
                or PhaseBegan
                or RetreatBegan
                or BreakthroughBegan
                or BombsDropped;

    Task show(GameEvent happened)
    {
        switch (happened)
        {
            case PhaseBegan began:
                return begin(began.phase);
            case PhaseReady ready:
                makeReady(ready);
                break;
            case PhaseEnded:
                end();
                break;

            case BattleChosen chosen:
                announceFight(chosen.region);
                break;
            case SiegeChosen chosen:
                announceFight(chosen.region);
                break;
            case RetreatBegan away:
                return follow(away.stack, away.from, away.to);
            case BreakthroughBegan onward:
                return follow(onward.stack, onward.from, onward.to);

            case MoveOrdered ordered:
                return announce(ordered.order);
            case StackMoved moved:
                return march(moved);
            case UnitsCarriedAway carried:
                return turnTo(carried.to, sc.nationSides.sideFor(carried.units));
            case StackJoined joined:
                return meet(joined.stack, joined.region, joined.into);
            case StackLoaded loaded:
                return meet(loaded.stack, loaded.region, null);
            case StackEnteredStructure entered:
                return meet(entered.stack, entered.region, null);
            case OrderCarriedOut done:
                // If units in a town or aboard a ship have carried out an order, the event does not name the region. So the region is
                // looked up.
                update(done.region ?? regionOf(done.units[0]));
                break;
            case StackSplit split:
                divide(split);
                break;
            case StackOverran overran:
                return sweep(overran);
            case StackIntercepted met:
                return intercept(met);
            case StackReconnoitred looked:
                return spot(looked);
            case StacksMerged merged:
                update(merged.region);
                break;
            case GarrisonCameOut garrison:
                update(garrison.region, withEffect: true);
                break;
            case GarrisonWentIn garrison:
                update(garrison.region);
                break;

            case RegionTaken taken:
                return take(taken);
            case RegionInBattleChanged changed:
                return join(changed);
            case BombsDropped raid:
                return drop(raid);
            case RegionBombed bombed:
                return bomb(bombed);
            case StructureTaken taken:
                update(sc.regions.withStructure(taken.structure));
                break;
            case StructureSiegeChanged siege:
                return besiege(siege.structure);

            case UnitHit hit:
                strike(hit.unit);
                break;
            case UnitKilled killed:
                return bury(killed);
            case LeaderReplaced replaced:
                update(regionOf(replaced.successor));
                break;
            case ReinforcementArrived arrived:
                return welcome(arrived.result);
            case BattleEnded ended:
                update(ended.battle.region);
                break;
            // Cards can change any part of the map, so the whole map is updated.
            case EffectShown or CardPlayed or CardsLeftPlay:
                everything = true;
                break;
        }
        return Task.CompletedTask;
    }

    readonly HashSet<RegionView> stale = [];
    bool everything;

    /// <summary>Updates a region on the map. It will be updated once more after the last event, because later events may change it
    /// again.</summary>
    void update(QV_Region? region, bool withEffect = false)
    {
        if (map.regionViewFor(region) is not { } view)
            return;
        view.updateAnchorsView(withEffect);
        stale.Add(view);
    }

    void settle()
    {
        foreach (var mover in movers.Values)
            mover.remove();
        movers.Clear();
        map.hideAIArrows();
        map.chosenReach.forget();
        if (!map.mayRead)
            return;
        map.updateWays();
        if (everything)
            map.updateRegionsAnchors();
        else
            foreach (var view in stale)
                view.updateAnchorsView();
        map.followHighlightedUnit();
        if (everything || stale.Count > 0)
            map.updateFOW(true);
        everything = false;
        stale.Clear();
    }

    QV_Region? regionOf(QV_Unit? unit) => sc.regions.regionWith(unit, true, true);

    /// <summary>Whether an event in this region is animated: the player must be able to see the region, no screen may cover the map, and
    /// animations must be switched on. `side` is a side that sees the region even in the fog of war.</summary>
    bool isSeen(RegionView? view, QV_NationSide? side = null) =>
        view != null
        && map.stage != null
        && !map.isCovered()
        && (!view.isUnderFOW || side != null && side == map.watcher)
        && (sc.players.current is { isComputer: true } ? sc.userProfile.enableAIAnimations : sc.userProfile.enableAnimations);

    /// <summary>Waits for some seconds if the region is visible in the window. Otherwise there is nothing to see, so it does not
    /// wait.</summary>
    Task wait(float seconds, RegionView where) => isInView(where) ? wait(seconds) : Task.CompletedTask;

    /// <summary>Waits for some seconds. If the player leaves the war meanwhile, the wait is cancelled with an exception, so that no further
    /// events are shown.</summary>
    Task wait(float seconds) => map.stage?.clock.wait(seconds, map, sc.table.leaving) ?? Task.FromCanceled(new(canceled: true));
}
