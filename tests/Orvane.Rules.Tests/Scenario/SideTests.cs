namespace Orvane.Rules.Tests;

public class SideTests
{
    [Fact]
    public void Nations_that_have_changed_sides_are_restored_from_a_save()
    {
        var sc = Some.war("Red", "Blue", "Green");
        var (red, blue, green) = (sc.nationSides[0]!, sc.nationSides[1]!, sc.nationSides[2]!);
        red.addNation(new QV_Nation { name = "Marsh" });
        foreach (var side in sc.nationSides)
            side.alreadyLoaded = true;
        var marsh = red[1]!;

        // In the saved war the Marsh had joined Blue, and Green had lost its only nation, which no other side got.
        red.removeNation(marsh);
        blue.nations.Insert(0, marsh);
        var lost = green[0]!;
        green.clear();
        var saved = sc.nationSides.toDictionary();
        blue.removeNation(marsh);
        red.addNation(marsh);
        green.addNation(lost);

        Assert.True(sc.nationSides.fromDictionary(saved));
        sc.nationSides.updateIdModels(sc);

        var nations = sc.nationSides.Select(side => string.Join(' ', side.nations.Select(nation => nation.name)));
        Assert.Equal(["Red", "Marsh Blue", ""], nations);
        Assert.Same(marsh, blue[0]);
        Assert.Null(sc.nationSides.sideFor(lost));
    }

    [Fact]
    public void A_side_with_an_invalid_colour_is_still_loaded()
    {
        var sides = new NationSideController();

        Assert.True(
            sides.fromDictionary(
                ParserUtil.load(
                    new StringReader(
                        """
                        {"nationSides": [
                          {"id": "3f2a9c01-0000-4000-8000-000000000001", "name": "Red", "sideColor": "reddish"},
                          null, {"name": "nobody"},
                          {"id": "3f2a9c01-0000-4000-8000-000000000002", "name": "Blue", "sideColor": "0000FF", "treasury": -5,
                           "relations": [{"relationType": "Enemy", "relationTurn": 3, "relationNationId": "3f2a9c01-0000-4000-8000-000000000001"},
                                         {"relationNationId": "3f2a9c01-0000-4000-8000-000000000003"}]}]}
                        """
                    )
                )
            )
        );

        Assert.Equal(["Red", "Blue"], sides.Select(side => side.name));
        Assert.Equal((new Colour(0, 0, 1), 0), (sides[1]!.sideColor, sides[1]!.treasury));
        Assert.Equal(2, sides[1]!.sidesInRelationWith(NationRelationType.Enemy).Count);
        Assert.Equal(NationRelationType.Neutral, sides[0]!.relationTypeWithSide(sides[1]!));
    }
}
