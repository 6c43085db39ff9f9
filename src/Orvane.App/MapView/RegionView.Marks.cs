namespace Orvane.App;

// Towns and marks. What would betray somebody in the fog is not shown there.
partial class RegionView
{
    readonly List<Node> marks = [];

    public RegionAnchorStructureView? structureView { get; private set; }

    public bool isInBattle
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            if (value) showBattleStripes();
            else clearStripes();
        }
    }

    Vector2 townPlace => region.structuresAnchor is { } slot
        ? position + new Vector2(slot.regionPosition.X, MathF.Max(17, -slot.regionPosition.Y)) : position;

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

    /// A town of the region's name stands for it; beside another town the name goes above the counters.
    void placeName()
    {
        if (nameNode == null || !isLand) return;
        nameNode.visible = structureView?.title != region.name;
        nameNode.position = position + new Vector2(0, structureView == null ? 17 : -23);
    }

    void updateMarks()
    {
        foreach (var mark in marks) mark.remove();
        marks.Clear();
        if (isUnderFOW) return;
        if (isInBattle) add(new BattleMark(), position + new Vector2(0, -3), map.counters);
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
