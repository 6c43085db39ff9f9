namespace Orvane.Rules.Tests;

public class OwnershipTests
{
    // The armies in Red's region: each letter stands for a side, and a small one for a hidden army. Then whether there is a
    // battle, and who owns the region afterwards.
    [Theory]
    [InlineData("R B", true, "Red")]
    [InlineData("R b", false, "Red")]
    [InlineData("r B", false, "Blue")]
    [InlineData("b", false, "Red")]
    [InlineData("b B", false, "Blue")]
    [InlineData("B G", true, "Red")]
    [InlineData("R R", false, "Red")]
    public void Armies_that_see_each_other_fight_and_one_alone_takes_the_region(string armies, bool isBattle, string owner)
    {
        var sc = Some.war("Red", "Blue", "Green");
        var region = Some.region(sc, "Ford", sc.nationSides[0]);
        foreach (string army in armies.Split(' '))
        {
            var side = sc.nationSides.First(side => side.name.StartsWith(army, StringComparison.OrdinalIgnoreCase));
            var slot = region.unitsAnchors().FirstOrDefault(slot => slot.unitCount == 0)
                ?? (RegionAnchorUnit)region.addAnchor(RegionAnchorType.UnitsStack);
            foreach (var unit in new[] { Some.leader(nation: side.mainNation), Some.unit(nation: side.mainNation) })
            {
                unit.hasCamouflage = true;
                unit.hidden = char.IsLower(army[0]);
                slot.addUnit(unit);
            }
        }

        sc.updateBattleStatus(region);

        Assert.Equal((isBattle, owner), (region.isInBattle, region.nationSide!.name));
    }

    [Fact]
    public void A_conquest_brings_the_town_with_it_and_is_paid_at_once()
    {
        var sc = Some.war("Red", "Blue");
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var region = Some.region(sc, "Ford", red);
        var town = Some.structure(sc, region);
        region.conquestResourcesTension = [new(SideResourcesTensionType.Region, blue, 3, 2, 4, false, false)];
        sc.players[0]!.victoryPoints = 1;

        Assert.True(sc.changeNationality(region, blue));
        Assert.False(sc.changeNationality(region, blue));
        Assert.False(sc.changeNationality(Some.region(sc, "Gulf", red, DomainType.Sea), blue));

        Assert.Equal((blue, blue.mainNation), (region.nationSide, town.nation));
        Assert.Equal((3, 2, 4), (blue.treasury, blue.victoryPoints, sc.current!.tensionIndex));
    }
}
