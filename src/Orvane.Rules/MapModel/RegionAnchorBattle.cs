using System.Numerics;

namespace Orvane.Rules;

/// The mark of a battle.
public class RegionAnchorBattle : RegionAnchor
{
    public RegionAnchorBattle()
        : base(RegionAnchorType.BattleSymbol) => regionPosition = mapPosition = new Vector3(0, 0, -1.5f);
}
