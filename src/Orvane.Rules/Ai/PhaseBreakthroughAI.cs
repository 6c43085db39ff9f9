namespace Orvane.Rules;

/// <summary>Decides where the winners of a battle advance to.</summary>
public class PhaseBreakthroughAI(ZUN_PhaseBreakthrough phase)
{
    /// <summary>Returns the region to which the stack advances, or `regionFrom` when it stays.</summary>
    public QV_Region? breakthrough(ScenarioController sc, QV_Region? regionFrom, QV_UnitStack stack)
    {
        if (regionFrom == null || stack.isEmpty)
            return regionFrom;
        stack.resetMove();
        // The stack does not advance into regions that its side already holds.
        var side = sc.players.current?.nationSide;
        List<QV_Region> open = [.. regionFrom.neighbours.Where(next => phase.validRegions.contains(next) && !next.isAllied(side))];
        // A leader that the planning has not seen has no profile, so its stack stays.
        return sc.players.current?.aiMind?.getHighestScoredRegion(stack, open)?.FirstOrDefault() ?? regionFrom;
    }
}
