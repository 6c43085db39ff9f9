using System.Numerics;

namespace Orvane.Rules;

public class RegionAnchorBattle : RegionAnchor
{
    public RegionAnchorBattle()
        : base(RegionAnchorType.BattleSymbol) => regionPosition = mapPosition = new Vector3(0, 0, -1.5f);
}
