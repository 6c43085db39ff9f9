using Orvane.Rules;

namespace Orvane.App.Tests;

public class SecrecyTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    /// <summary>Two people share the screen: whoever's turn it is must learn nothing that the fog or the other side hides.</summary>
    [Fact]
    public void theMapTellsAPlayerNothingOfWhatTheOpponentHides()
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
                if (!isOwn)
                    Assert.Equal(L.str(counter.owner!.name), tip);
                else
                    Assert.Contains(L.str(counter.units[0]!.shortName), tip);
            }
        }
    }

    [Fact]
    public void aHiddenStackShowsOthersNeitherStrengthNorKind()
    {
        var war = new OpenWar(hand, "Velmar", "Sorrin");
        var stack = war.region("Iskerry").unitViews[0];
        foreach (var unit in stack.units)
            unit.hasCamouflage = true;
        stack.units.setHidden(true);
        foreach (var (name, strength) in new[] { ("Velmar", ""), ("Sorrin", StackFace.strengthOf(stack.units).ToString()) })
        {
            war.sc.players.current = war.sc.players.First(player => player.name == name);
            war.map.updateFOW(false);
            war.map.updateRegionsAnchors();
            Assert.Equal(strength, stack.strength);
        }
    }
}
