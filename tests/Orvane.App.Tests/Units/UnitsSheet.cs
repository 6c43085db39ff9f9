using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Shows units in every form and state that they can have outside the map.</summary>
sealed class UnitsSheet : Screen
{
    public readonly UnitList tiles = new() { choice = UnitChoice.Several, lifted = UnitList.carry },
        harbour = new() { lifted = UnitList.carry },
        sale,
        small = new(UnitForm.Small) { choice = UnitChoice.Several },
        counters = new(UnitForm.Counter) { choice = UnitChoice.Several },
        lines = new(UnitForm.Line),
        battle = new(UnitForm.Battle, gap: 15),
        nobody = new();

    public UnitsSheet(ScenarioController sc)
    {
        name = "units";
        surface = new Flat(Palette.panel);
        sale = new(UnitForm.ForSale)
        {
            dress = entry =>
            {
                entry.price = entry.units[0]!.goldCost;
                entry.refusal = entry.price > 6 ? "too dear" : "";
            },
        };
        List<QV_Unit> army = [.. at("Osterlee"), .. at("Sallowfield")],
            fleet = [.. at("Ambry Gulf")];
        army[1].takeHit(1);
        army[2].setOnPanic(true);
        fleet.Find(unit => unit.isTransport)?.addTransportedUnit(new QV_UnitStack(at("Port Aldane")));
        tiles.show(army);
        tiles.choose(army[1]);
        tiles.choose(army[2]);
        tiles[3].enabled = false;
        harbour.show(fleet);
        sale.show(army.Skip(1).Concat(fleet).Take(8));
        sale.choose(army[2]);
        small.show(army);
        counters.show(army.Concat(fleet));
        lines.show(army.Take(5).Concat(fleet));
        battle.show(army.Skip(1).Take(5));
        battle.choose(army[3]);
        battle.choice = UnitChoice.None;
        float top = 16;
        foreach (
            var (list, height) in ((UnitList, float)[])
                [(tiles, 156), (harbour, 156), (sale, 172), (small, 118), (counters, 60), (lines, 64), (battle, 98), (nobody, 30)]
        )
        {
            list.size = new(1560, height);
            list.position = new(20, top);
            children.Add(list);
            top += height;
        }

        List<QV_Unit> at(string region) => [.. sc.regions.regionWithName(region)!.unitsAnchors().SelectMany(slot => slot.toStack.toUnit())];
    }
}
