namespace Orvane.App;

// Towns and marks. What would betray somebody in the fog is not shown there.
partial class RegionView
{
    readonly List<Node> marks = [];

    public RegionAnchorStructureView? structureView { get; private set; }

    public bool isInBattle { get; private set; }

    Vector2 townPlace => region.structuresAnchor is { } slot
        ? position + new Vector2(slot.regionPosition.X, MathF.Max(19, -slot.regionPosition.Y)) : position;

    void updateStructure()
    {
        if (region.structuresAnchor is not { enabled: true, structure: not null } slot)
        {
            structureView?.remove();
            structureView = null;
        }
        else
        {
            if (structureView == null)
            {
                structureView = new(map, this, slot) { position = townPlace };
                map.towns.add(structureView);
            }
            structureView.update();
        }
        placeName();
    }

    /// A town of the region's name stands for it. Beside another town the name goes above the counters, and from afar it would only crowd.
    internal void placeName()
    {
        if (nameNode == null) return;
        foreach (var way in ways) way.visible = !map.isSeenFromAfar;
        nameNode.visible = structureView == null || structureView.title != region.name && !map.isSeenFromAfar;
        nameNode.position = position + new Vector2(0, structureView != null ? stacks.Count > 0 ? -27 : -9 : isLand || stacks.Count > 0 ? 17 : 0);
    }

    void updateMarks()
    {
        foreach (var mark in marks) mark.remove();
        marks.Clear();
        showStripes();
        if (isUnderFOW) return;
        if (isInBattle) add(new BattleMark(), position + new Vector2(0, middle), map.counters);
        if (region.bombed is { bombedCount: > 0 } bombed) add(new CountedDisc("bombing", bombed.bombedCount), position + new Vector2(24, -14));
        if (region.hasAnchorType(RegionAnchorType.LootingPillage)) add(new IconDisc("remove"), position + new Vector2(-24, -14));
        if (structureView != null) return;
        if (region.isSupplySource) add(new IconDisc("supply", pale: false, radius: 11), at(RegionAnchorType.SupplySource));
    }

    Vector2 at(RegionAnchorType type) =>
        region.anchorTypeFirstOccurence(type) is { } slot ? position + Map.toChart(new(slot.regionPosition.X, slot.regionPosition.Y)) : position;

    void add(Node mark, Vector2 place, MapLayer? layer = null)
    {
        mark.position = place;
        mark.touchable = false;
        marks.Add((layer ?? map.towns).add(mark));
    }

    /// The battle has just been joined or is over.
    public void showBattle(bool state)
    {
        updateAnchorsView();
        if (state && marks.Find(mark => mark is BattleMark) is { } mark) VisualEffects.land(mark);
    }
}
