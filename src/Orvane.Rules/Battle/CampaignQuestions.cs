namespace Orvane.Rules;

/// <summary>One region out of those where something is to be fought out.</summary>
public abstract class RegionToFight(QV_Player player, QV_RegionList regions) : Question
{
    public QV_Player player { get; } = player;
    public QV_RegionList regions { get; } = regions;
    public QV_Region? region { get; private set; }
    public override bool isAnswered => region is not null;

    public bool choose(QV_Region? region)
    {
        if (!regions.contains(region)) return false;
        this.region = region;
        return true;
    }

    public override void answerAtOnce() => choose(regions[0]);
}

/// <summary>Which battle comes next?</summary>
public sealed class BattleToFight(QV_Player player, QV_RegionList regions) : RegionToFight(player, regions);

/// <summary>Which siege comes next?</summary>
public sealed class SiegeToFight(QV_Player player, QV_RegionList regions) : RegionToFight(player, regions);
