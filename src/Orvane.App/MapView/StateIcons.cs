using static Orvane.Rules.RegionState;

namespace Orvane.App;

/// <summary>Chooses icons for the marks on regions, so that players need not recognise them by their colours only.</summary>
static class StateIcons
{
    public static string? of(RegionState state) =>
        state switch
        {
            MoveSelectedPass or DropAccepted or ProductionAccepted => "confirm",
            MoveSelectedConquer => "capital",
            MoveSelectedBattle => "battle",
            MoveSelectedSiege => "siege",
            MoveSelectedBlockade or MoveSelectedBreaksBlockade => "blockade",
            MoveSelectedCrush or MoveSelectedCrushNoCombatUnit => "attack",
            MoveSelectedIntercept or MoveSelectedAntiAircraft => "air",
            MoveSelectedPassLoadInUnit or MoveSelectedPassLoadInStructure or MoveSelectedPassEmbark or MoveSelectedPassDisembark => "load",
            MoveSelectedPassFromPort or MoveSelectedPassToPort => "port",
            SupplyOk => "supply",
            SupplyNot => "no-supply",
            ProductionAcceptedButImpossible => "wait",
            _ => isRefusal(state) ? "close" : null,
        };

    /// <summary>Returns the icon for a connection between two regions, for example a road, a port, a bridge or a river.</summary>
    public static string? of(RegionConnection connection) =>
        connection.hasRailRoad() ? "rail"
        : connection.hasRoad() ? "road"
        : connection.hasPort() ? "port"
        : connection.hasBridge() ? "bridge"
        : of(connection.naturalType);

    public static string? of(NaturalType obstacle) =>
        obstacle switch
        {
            NaturalType.LittleRiver or NaturalType.BigRiver => "river",
            NaturalType.Strait => "strait",
            NaturalType.MountainPass or NaturalType.MountainCrest => "mountain-pass",
            NaturalType.Beach => "beach",
            _ => null,
        };

    public static bool isRefusal(RegionState state) =>
        state is DropRefused or ProductionRefused
        || MovementManager.selectionStateFail(state)
        || MovementManager.selectionStateCannotPass(state);
}

/// <summary>A round mark on the map with an icon in it. `rim` is the colour of its edge.</summary>
sealed class IconDisc : Node
{
    readonly string icon;
    readonly Color rim,
        face,
        figure;
    readonly float radius;

    public IconDisc(string icon, Color? rim = null, bool pale = true, float radius = 13)
    {
        this.icon = icon;
        this.radius = radius;
        (face, figure) = pale ? (Palette.paper, Palette.ink) : (Palette.ink, Palette.paper);
        this.rim = rim ?? figure;
        size = new(2 * radius);
    }

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        painter.disc(area.center, radius, Palette.ink);
        painter.disc(area.center, radius - 1.2f, rim);
        painter.disc(area.center, radius - 2.6f, face);
        if (stage!.pictures.get(Icons.path(icon)) is { } picture)
            painter.picture(picture, new Rect(area.center, default).grow(radius * .62f), figure);
    }
}
