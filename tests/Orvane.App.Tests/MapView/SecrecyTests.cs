using Orvane.Rules;

namespace Orvane.App.Tests;

public class SecrecyTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    /// <summary>Two players share the screen. In his turn, neither may learn anything that the fog or the other side hides.</summary>
    [Fact]
    public void The_map_reveals_nothing_that_the_opponent_hides()
    {
        var war = new OpenWar(hand, "Velmar", "Sorrin");
        foreach (string reader in new[] { "Velmar", "Sorrin" })
        {
            war.playUntil(GamePhaseType.LandMovement, reader);
            hand.run(1);
            Assert.Equal(reader, war.map.watcher!.name);
            var visible = FogOfWar.getVisibleRegions(war.sc.regions, war.map.watcher)!;
            Assert.Contains(war.map.regionViews, view => !visible.contains(view!.region));
            foreach (var view in war.map.regionViews)
            foreach (var counter in view!.unitViews)
            {
                bool isOwn = counter.owner == war.map.watcher;
                Assert.Equal(isOwn || visible.contains(view.region), counter.visible);
                string tip = string.Join('\n', counter.tipContent!()!.children.OfType<Label>().Select(label => label.text));
                Assert.StartsWith(L.str(counter.owner!.name), tip);
                Assert.Equal(isOwn, tip.Contains(L.str(counter.units[0]!.shortName)));
            }
        }
    }

    /// <summary>Neither the region's colour nor the tip may show whether enemies are hidden in the fog.</summary>
    [Fact]
    public void A_planned_move_into_the_fog_reveals_no_enemies()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.NavalMovement);
        hand.play(() => war.map.moveTo(war.map.chart.center, SharedData.zoomMapMax, 0));
        hand.run(1);
        var (fleet, sea) = (war.region("Ambry Gulf").unitViews[0], war.region("Marrey Sea"));
        Assert.True(sea.isUnderFOW);
        var enemies = sea.region.unitsEnemy(war.map.watcher, false);
        Assert.False(enemies.isEmpty);

        war.draw(fleet, "Marrey Sea");
        string tip = string.Join(' ', hand.all<Label>().Select(label => label.text));
        Assert.Contains(L.str("March_IntoFog"), tip);
        Assert.DoesNotContain(L.str("Movement_Engage_Battle"), tip);
        Assert.Equal(RegionState.MoveSelectedPass, sea.selectState);
        hand.stage.pointer.release();
        hand.run();
        hand.runUntil(() => !war.map.isMoving, what: "the fleet has arrived");
        Assert.True(sea.region.isInBattle);
    }

    /// <summary>A side can hide a single stack, or the kinds of units in all its stacks. In both cases opponents must
    /// not see where its generals are.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Secrets_of_a_stack_are_shown_only_to_its_owner(bool isStackHidden)
    {
        var war = new OpenWar(hand, "Velmar", "Sorrin");
        var stack = war.region("Iskerry").unitViews[0];
        foreach (var unit in stack.units)
        {
            unit.hasCamouflage = true;
            unit.setSupplied(false, war.sc.currentTurn, 3, out _);
        }
        stack.units.setHidden(isStackHidden);
        stack.owner!.anonymousUnits = !isStackHidden;
        string strength = StackFace.strengthOf(stack.units).ToString();
        foreach (string name in new[] { "Velmar", "Sorrin" })
        {
            war.sc.players.current = war.sc.players.First(player => player.name == name);
            war.map.updateFOW(false);
            war.map.updateRegionsAnchors();
            bool isOwn = name == "Sorrin";
            Assert.Equal(isOwn || !isStackHidden ? strength : "", stack.strength);
            Assert.Equal(isOwn, stack.tags.Any(tag => tag.icon == Icons.path("leader")));
            string[] tip = [.. stack.tipContent!()!.children.OfType<Label>().Select(label => label.text)];
            Assert.Equal(!isOwn && !isStackHidden, tip.Contains(L.str("Stack_CombatUnits", strength)));
            Assert.DoesNotContain(L.str("Stack_Led"), tip);
            // Everybody sees the icon of missing supply, so the tip explains it to everybody.
            Assert.Contains(
                isOwn ? L.str("InfoWindow_UnsuppliedSurvival", war.sc.current!.turnsSurvivedWithoutSupply) : L.str("Stack_CutOff"),
                tip
            );
        }
    }
}
