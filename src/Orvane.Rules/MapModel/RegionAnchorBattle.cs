using System.Numerics;

namespace Orvane.Rules;

/// <summary>The mark of a battle.</summary>
public class RegionAnchorBattle : RegionAnchor
{
    public RegionAnchorBattle() : base(RegionAnchorType.BattleSymbol) => rise();
    public RegionAnchorBattle(RegionAnchor other) : base(other) => rise();
    public override RegionAnchor copy() => new RegionAnchorBattle(this);

    void rise() => regionPosition = mapPosition = new Vector3(0, 0, SharedData.regionAnchorBattleSymbolViewDepthLevel);
}
