using System.Numerics;

namespace Orvane.Rules;

/// <summary>Asks for one of the regions that have a battle or a siege.</summary>
public abstract class RegionToFight(QV_Player player, QV_RegionList regions) : Question
{
    public QV_Player player { get; } = player;
    public QV_RegionList regions { get; } = regions;
    public QV_Region? region { get; private set; }
    public override bool isAnswered => region != null;

    public bool choose(QV_Region? region)
    {
        if (!regions.contains(region))
            return false;
        this.region = region;
        return true;
    }

    public override void answerAtOnce() => choose(regions[0]);

    /// <summary>Returns the region that the player chooses. For a computer player the choice is random.</summary>
    internal async Task<QV_Region> decide(ScenarioController sc)
    {
        if (player.isComputer)
            return regions[SystemUtil.randomRange(0, regions.count - 1)]!;
        await sc.table.answer(this, player);
        return region!;
    }
}

public sealed class BattleToFight(QV_Player player, QV_RegionList regions) : RegionToFight(player, regions);

public sealed class SiegeToFight(QV_Player player, QV_RegionList regions) : RegionToFight(player, regions);

/// <summary>Asks which units break through, and into which region. The units are chosen with methods of the phase, which then finds the
/// regions that these units may enter. If the player chooses no region, or the region of the battle, all units stay where they
/// are.</summary>
public sealed class RegionToBreakInto(QV_Player player, ZUN_PhaseBreakthrough phase) : Question
{
    bool chosen;
    public QV_Player player { get; } = player;
    public ZUN_PhaseBreakthrough phase { get; } = phase;
    public QV_Region? region { get; private set; }

    /// <summary>The place on the map for the first stack that breaks through. If this is null, the stack gets a free slot of the
    /// region.</summary>
    public Vector3? position { get; private set; }

    public override bool isAnswered => chosen;

    public bool choose(QV_Region? region, Vector3? position = null)
    {
        if (region == phase.region || phase.breakthroughStack.isEmpty)
            region = null;
        if (region != null && !phase.validRegions.contains(region))
            return false;
        (this.region, this.position) = (region, position);
        return chosen = true;
    }

    public override void answerAtOnce() => choose(null);
}
