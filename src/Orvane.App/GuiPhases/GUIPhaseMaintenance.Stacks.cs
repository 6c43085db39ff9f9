namespace Orvane.App;

// The rows for the stacks on the upkeep screen. A row contains the name of the stack, its cost, and what happens if the player does not
// pay.
partial class GUIPhaseMaintenance
{
    Choice row(MaintenanceStack item)
    {
        var counter = new UnitFace(UnitForm.Counter) { scale = new(.92f) };
        counter.show(item.stack);
        var (words, color) = fateOf(item);
        return new()
        {
            look = GameTheme.item,
            enabled = mode != MaintenanceModeType.Summary,
            tip = pricesOf(item.domain),
            children =
            {
                counter,
                new Label(nameOf(item))
                {
                    font = Cuts.row.sized(19),
                    width = 180,
                    overflow = Overflow.Shrink,
                    color = Palette.paper,
                },
                new Label(words)
                {
                    font = Cuts.caption.sized(16),
                    color = color,
                    stretch = Stretch.Width,
                    overflow = Overflow.Shrink,
                },
                new Row { gap = 8, children = { stateOf(item) } },
            },
        };
    }

    /// <summary>Returns a text that explains how much upkeep stacks cost, depending on their size.</summary>
    static string pricesOf(DomainType domain) =>
        domain switch
        {
            DomainType.Sea => L.str(
                "Upkeep_PriceSea",
                SharedData.maintenanceCostNavalTiny,
                SharedData.maintenanceCountNavalSmall,
                SharedData.maintenanceCostNavalSmall,
                SharedData.maintenanceCountNavalLarge,
                SharedData.maintenanceCostNavalLarge
            ),
            DomainType.Air => L.str(
                "Upkeep_PriceAir",
                SharedData.maintenanceCostAerialTiny,
                SharedData.maintenanceCountAerialSmall,
                SharedData.maintenanceCostAerialSmall,
                SharedData.maintenanceCountAerialLarge,
                SharedData.maintenanceCostAerialLarge
            ),
            _ => L.str(
                "Upkeep_PriceLand",
                SharedData.maintenanceCountLandSmall,
                SharedData.maintenanceCostLandSmall,
                SharedData.maintenanceCountLandMedium,
                SharedData.maintenanceCostLandMedium,
                SharedData.maintenanceCountLandLarge,
                SharedData.maintenanceCostLandLarge
            ),
        };

    (string words, Color color) fateOf(MaintenanceStack item)
    {
        if (item.paid)
            return (garrisonOf(item), Palette.secondary);
        var color = mode == MaintenanceModeType.Summary ? Palette.alarm : Palette.secondary;
        if (item.domain != DomainType.Land)
            return (L.str("Upkeep_CannotMove"), color);
        int share = ZUN_PhaseMaintenance.disbandShare(item.stack);
        string words = share == 1 ? L.str("Upkeep_StepLost") : L.str("Upkeep_StepsLost", share);
        // A unit with only one strength point is destroyed if the stack loses strength because it was not paid.
        var dying = item.stack.Where(unit => isMarked(unit) && unit.stepsCurrent <= 1).Select(unit => L.str(unit.shortName)).ToList();
        return dying.Count == 0 ? (words, color) : ($"{words}. {L.str("Upkeep_Destroyed", string.Join(", ", dying))}", Palette.alarm);
    }

    /// <summary>Returns a text that says how many units of the stack are inside the town. Without it, the number would seem wrong, because
    /// the counter on the map shows only the units outside. Empty if all or none are inside.</summary>
    string garrisonOf(MaintenanceStack item)
    {
        if (item.domain != DomainType.Land || regionOf(item.stack[0]!)?.structure is not { } town)
            return "";
        int inside = StackFace.strengthOf(new(item.stack.Where(town.contains)));
        return inside > 0 && inside < StackFace.strengthOf(item.stack) ? L.str("Upkeep_InTown", inside) : "";
    }

    IEnumerable<Node> stateOf(MaintenanceStack item)
    {
        if (mode == MaintenanceModeType.Disband)
        {
            int open = Math.Max(0, item.disbandCount());
            if (open == 0)
                yield return Icons.image("confirm", 20, Palette.signal);
            yield return new Label(open == 0 ? L.str("Upkeep_Chosen") : L.str("Upkeep_ToChoose", open))
            {
                font = Cuts.row.sized(19),
                color = open == 0 ? Palette.signal : Palette.alarm,
            };
            yield break;
        }
        bool isLost = mode == MaintenanceModeType.Summary && !item.paid;
        yield return Icons.image("gold", 18, isLost ? Palette.alarm : Palette.paper);
        yield return new Label($"{item.cost}") { font = Cuts.heading, color = isLost ? Palette.alarm : Palette.paper };
        if (mode == MaintenanceModeType.Summary)
            yield return Icons.image(item.paid ? "confirm" : "close", 20, item.paid ? Palette.signal : Palette.alarm);
    }

    static bool isMarked(QV_Unit unit) => unit.hasModificatorEffect(ModificatorEffectType.Disbanded);

    void mark(StackCounters entry)
    {
        if (isMarked(entry.units[0]!))
            entry.face.counter.tags = [new(Icons.path("remove"), Palette.alarm), .. entry.face.counter.tags];
    }

    string nameOf(MaintenanceStack item) =>
        item.domain switch
        {
            DomainType.Sea => L.str("Upkeep_AllShips"),
            DomainType.Air => L.str("Upkeep_AllAircraft"),
            _ => L.str(regionOf(item.stack[0]!)?.name ?? ""),
        };

    string inText(MaintenanceStack item) => item.domain == DomainType.Land ? nameOf(item) : Sums.inText(nameOf(item));

    QV_Region? regionOf(QV_Unit unit) => sc.regions.regionWith(unit, true, true);
}
