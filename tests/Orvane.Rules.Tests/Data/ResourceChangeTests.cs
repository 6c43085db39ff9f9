namespace Orvane.Rules.Tests;

public class ResourceChangeTests
{
    [Fact]
    public void Changes_for_the_same_side_are_added_up()
    {
        var (velmar, dask) = (new QV_NationSide(), new QV_NationSide());
        var sums = SideResourcesTension.sumBySide([
            new(SideResourcesTensionType.Region, velmar, 3, 1, 5),
            new(SideResourcesTensionType.Region, dask, 1, 1, 1),
            new(SideResourcesTensionType.Region),
            new(SideResourcesTensionType.Structure, velmar, -1, 2, 5),
        ])!;
        Assert.Equal([(velmar, 2, 3, 0), (dask, 1, 1, 0)], sums.Select(sum => (sum.side!, sum.goldChange, sum.vpChange, sum.tiChange)));
        Assert.Null(SideResourcesTension.sumBySide([]));
    }

    [Fact]
    public void A_change_still_belongs_to_its_side_after_loading()
    {
        var sc = new ScenarioController();
        var side = new QV_NationSide();
        sc.nationSides.addNationSide(side);
        var change = new SideResourcesTension(SideResourcesTensionType.Structure, side, 1, 2, 3, applyOnce: true, applied: true);

        var back = new SideResourcesTension(SideResourcesTensionType.None);
        back.fromDictionary(change.toDictionary());
        back.updateIdModels(sc);
        Assert.Same(side, back.side);
        Assert.Equal(ParserUtil.encode(change.toDictionary()), ParserUtil.encode(back.toDictionary()));

        back.fromDictionary(new() { ["sideId"] = Guid.Empty });
        back.updateIdModels(sc);
        Assert.Null(back.side);
    }
}
