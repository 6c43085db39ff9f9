namespace Orvane.App;

partial class MapAudience
{
    async Task take(RegionTaken taken)
    {
        if (map.regionViewFor(taken.region) is not { } view)
            return;
        update(taken.region);
        if (!isSeen(view))
            return;
        VisualEffects.blink(map, view, SideLooks.of(taken.by).color, 1, .25f);
        await wait(.25f, view);
    }

    async Task join(RegionInBattleChanged changed)
    {
        if (map.regionViewFor(changed.region) is not { } view)
            return;
        view.showBattle(changed.inBattle && isSeen(view));
        stale.Add(view);
        if (changed.inBattle && isSeen(view))
            await wait(.4f, view);
    }

    /// <summary>Shows an air raid: plays the sound of the falling bombs, and shows where they hit a moment later.</summary>
    async Task drop(BombsDropped raid)
    {
        await turnTo(raid.region);
        if (!isSeen(map.regionViewFor(raid.region), sc.nationSides.sideFor(raid.bombers)))
            return;
        map.sounds?.dropBombs();
        await wait(.95f);
    }

    async Task bomb(RegionBombed bombed)
    {
        update(bombed.region);
        if (bombed.count == 0 || map.regionViewFor(bombed.region) is not { } view || !isSeen(view))
            return;
        map.effects.add(new Burst(Palette.ink, 18, 46, 12) { position = view.position, touchable = false });
        await wait(.4f, view);
    }

    async Task besiege(QV_Structure town)
    {
        if (map.regionViewFor(sc.regions.withStructure(town)) is not { } view)
            return;
        update(view.region);
        if (!isSeen(view) || view.structureView is not { } plate)
            return;
        _ = plate.punch(.15f, .35f, 2);
        await wait(.2f, view);
    }

    void strike(QV_Unit unit)
    {
        if (map.anchorUnitView(unit) is not { } counter)
            return;
        if (isSeen(counter.regionView, counter.owner))
            counter.shake(3, .3f);
        stale.Add(counter.regionView);
    }

    Task bury(UnitKilled lost)
    {
        map.sounds?.mourn(lost);
        var unit = lost.unit;
        if (map.anchorUnitView(unit) is not { } counter)
            return Task.CompletedTask;
        var (place, view) = (counter.position, counter.regionView);
        update(view.region);
        // Shows a small cloud of dust if the counter has disappeared because this was the last unit of its stack.
        if (counter.stage == null && isSeen(view, counter.owner))
            VisualEffects.dust(map, place);
        return Task.CompletedTask;
    }

    async Task welcome(ReinforcementResult result)
    {
        if (result.destinationRegion is not { } region || map.regionViewFor(region) is not { } view)
            return;
        update(region, withEffect: isSeen(view, sc.nationSides.sideFor(result.acceptedUnits)));
        if (isSeen(view))
            await wait(.2f, view);
    }
}
