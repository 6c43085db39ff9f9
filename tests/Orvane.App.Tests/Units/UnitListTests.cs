using Orvane.Rules;

namespace Orvane.App.Tests;

public class UnitListTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    [Fact]
    public void Chosen_units_are_dragged_together()
    {
        var sheet = new UnitsSheet(new OpenWar(hand, "Velmar").sc);
        hand.stage.screens.push(sheet);
        QV_UnitStack? arrived = null;
        StackCounters? on = null;
        sheet.harbour.welcomes = (units, entry) => entry?.units[0]!.isTransport == true;
        sheet.harbour.taken = (units, entry) => (arrived, on) = (units, entry);
        var ship = sheet.harbour.all.Last();
        var (before, chosen) = (sheet.tiles.units, sheet.tiles.chosen);
        Assert.Equal(2, chosen.count);

        // If an entry that is not chosen is dragged, the two chosen units are carried. They can only be dropped on a ship.
        hand.drag(sheet.tiles[4], sheet.nobody);
        Assert.Null(arrived);
        hand.drag(sheet.tiles[4], ship);
        Assert.Equal((chosen, ship), (arrived, on));
        Assert.Equal(before, sheet.tiles.units);

        // When the list is shown again, the units that are still there stay chosen.
        sheet.tiles.show(before.toUnit().Where(unit => unit != chosen[0]));
        Assert.Equal(chosen[1], sheet.tiles.chosen[0]);
        Assert.Equal(1, sheet.tiles.chosen.count);
    }

    /// <summary>Sky guns look weak, so their tip must say that they fight aircraft.</summary>
    [Fact]
    public void The_tip_of_a_unit_says_where_else_it_fights_and_why_it_is_weak()
    {
        var sc = new OpenWar(hand, "Velmar").sc;
        var guns = sc.units.First(unit => unit.name == "1st Velmar Sky Guns");
        guns.setSteps(1);
        string strength = UnitNumbers.markedStrength(guns, DomainType.Land, BattleRole.Attacker)!.Value.text;
        int against = guns.combatFactor(DomainType.Air, BattleRole.Attacker, true),
            defence = guns.combatFactor(DomainType.Air, BattleRole.Defender, true);
        Assert.EndsWith("*", strength);
        Assert.Equal(
            [$"* Against aircraft: attack {against}, defence {defence}", L.str("Unit_State_Weakened")],
            ((Column)UnitTips.of(new(guns))!).children.OfType<Label>().Skip(1).Select(label => label.text)
        );
        var general = sc.units.First(unit => unit.isLeader);
        general.setSteps(1);
        Assert.Contains(L.str("Unit_State_Wounded"), UnitTips.statesOf(general));
    }

    /// <summary>Each sign in a row of a list needs its own room, also in a narrow list.</summary>
    [Fact]
    public void The_counter_for_units_aboard_does_not_cover_the_name_of_the_ship()
    {
        var sheet = new UnitsSheet(new OpenWar(hand, "Velmar").sc);
        hand.stage.screens.push(sheet);
        var ship = sheet.harbour.units.toUnit().First(unit => unit.transportedCount > 0);
        var report = new UnitReport("", "", [ship]);
        sheet.children.Add(report);
        hand.run();
        var load = hand.find<LoadCounter>(one => one.isInside(report));
        var name = hand.find<Label>(label => label.isInside(report) && label.text == L.str(ship.shortName));
        Assert.True(load.windowPoint(load.size).X <= name.windowPoint(default).X);
        Assert.False(name.isCut);
    }

    [Fact]
    public void Units_that_are_worth_points_are_marked_in_every_list()
    {
        var sheet = new UnitsSheet(new OpenWar(hand, "Velmar").sc);
        hand.stage.screens.push(sheet);
        var worthy = sheet.tiles[0];
        int before = worthy.face.counter.tags.Count;
        (worthy.units[0]!.onKilledVPLoss, worthy.units[0]!.onSurvivalVPGain) = (2, 1);
        sheet.tiles.update();
        Assert.Equal(before + 1, worthy.face.counter.tags.Count);
        string[] words = [.. worthy.tipContent!()!.all<Label>().Select(label => label.text)];
        Assert.Contains(words, line => line.StartsWith("If Velmar loses it") && line.EndsWith("−2"));
        Assert.Contains(words, line => line.StartsWith("If it lives to the end") && line.EndsWith("+1"));
    }

    [Fact]
    public void Dragging_sideways_scrolls_a_long_row_of_units()
    {
        var sheet = new UnitsSheet(new OpenWar(hand, "Velmar").sc);
        hand.stage.screens.push(sheet);
        sheet.tiles.size = new(500, 150);
        hand.run();
        int carried = 0;
        sheet.tiles.lifted = units =>
        {
            carried++;
            return UnitList.carry(units);
        };
        var third = sheet.tiles[2];
        float before = third.windowCenter.X;
        hand.drag(third, third.windowCenter + new Vector2(-90, 20));
        Assert.Equal(0, carried);
        Assert.InRange(third.windowCenter.X, before - 95, before - 85);
        Assert.True(third.chosen);

        hand.drag(third, third.windowCenter + new Vector2(20, 90));
        Assert.Equal(1, carried);

        // A drag to a distant place begins almost horizontally. It must not scroll the row any more once it has left it.
        float now = third.windowCenter.X;
        hand.drag(third, third.windowCenter + new Vector2(-300, 200));
        hand.run(.5f);
        Assert.Equal(2, carried);
        Assert.Equal(now, third.windowCenter.X, .5f);
    }

    [Fact, Trait("Category", "Pictures")]
    public void Units() => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
        {
            var war = new OpenWar(hand, "Velmar");
            hand.stage.screens.push(new UnitsSheet(war.sc));
            hand.run(.5f);
            Studio.save("parts-units");
        });
}
