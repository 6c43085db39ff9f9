namespace Orvane.Rules;

/// <summary>Where the victors push on to.</summary>
public class PhaseBreakthroughAI(ZUN_PhaseBreakthrough phase)
{
    /// <summary>The region they come from when they stay.</summary>
    public QV_Region? breakthrough(ScenarioController sc, QV_Region? regionFrom, QV_UnitStack stack)
    {
        if (regionFrom == null || stack.isEmpty)
            return regionFrom;
        stack.resetMove();
        // Nobody pushes on to where he came from.
        var side = sc.players.current?.nationSide;
        List<QV_Region> open = [.. regionFrom.neighbours.Where(next => phase.validRegions.contains(next) && !next.isAllied(side))];
        // A leader whom no planning has seen yet has no profile: his stack stays.
        return sc.players.current?.aiMind?.getHighestScoredRegion(stack, open)?.FirstOrDefault() ?? regionFrom;
    }
}
