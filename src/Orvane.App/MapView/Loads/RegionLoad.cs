namespace Orvane.App;

/// <summary>Units that the player drags onto the map from a panel, such as bought units or reinforcements. Each region accepts or refuses
/// them.</summary>
sealed class RegionLoad(Map map, QV_UnitStack units) : MapLoad(map)
{
    readonly Dictionary<RegionView, RegionState> before = [];

    /// <summary>Returns whether a region accepts the units, with a text for the player. The state `None` means that the region is not
    /// offered at all.</summary>
    public required Func<QV_Region, (RegionState answer, string words)> judge { get; init; }

    /// <summary>Places the units in the region. Returns false if that is not possible and they must go back to the panel.</summary>
    public required Func<QV_Region, bool> dropped { get; init; }

    public override QV_UnitStack units { get; } = units;
    public override DraggedStack picture { get; } = new(units);

    public override void pickedUp()
    {
        foreach (var view in map.views)
        {
            before[view] = view.selectState;
            view.setSelectState(judge(view.region).answer);
        }
        picture.allowed = false;
    }

    public override void over(Vector2 place)
    {
        var view = map.meantAt(place);
        var (answer, words) = view == null ? default : judge(view.region);
        bool isRefused = answer == RegionState.None || StateIcons.isRefusal(answer);
        picture.allowed = !isRefused;
        tip.visible = view is { region.playable: true };
        if (view != null)
            tip.show(view.title, StateIcons.of(answer), isRefused, words ?? "");
        map.cursors?.setMouseCursor(StateLook.cursorForState(answer, false));
    }

    public override void leftMap()
    {
        base.leftMap();
        picture.allowed = false;
    }

    public override bool letGo(Vector2 place)
    {
        if (map.meantAt(place) is not { region.playable: true } view)
            return false;
        var (answer, words) = judge(view.region);
        if (answer != RegionState.None && !StateIcons.isRefusal(answer))
            return dropped(view.region);
        map.tell(view, words);
        return false;
    }

    public override void putDown()
    {
        foreach (var (view, state) in before)
            view.setSelectState(state);
    }
}
