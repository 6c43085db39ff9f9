namespace Orvane.Rules.Checks;

/// <summary>Checks that no number is too large to calculate with.</summary>
sealed class CountableNumbers : ScenarioQuestion
{
    const double largest = 1_000_000,
        largestOneByOne = 1000;

    // Losses, dice and rounds are handled one after the other, so their limit is lower: a million of them would take hours.
    static readonly HashSet<string> oneByOne =
    [
        .. "steps damagePerHit damageIfPanic numStepLosses numSteps numExtraRolls numRounds numberUnits".Split(' '),
    ];

    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from figure in war.figures
        where Math.Abs(figure.number) > (oneByOne.Contains(figure.key) ? largestOneByOne : largest) && !isLimit(figure.key)
        select new Complaint(figure.file, figure.owner, $"{figure.key} says {figure.number}, which is beyond all measure");

    // In these keys the largest number means "no limit", and a random seed may be any number.
    static bool isLimit(string key) =>
        key.EndsWith("RandomSeed", StringComparison.Ordinal)
        || key.StartsWith("max", StringComparison.Ordinal)
        || key.StartsWith("movementFactor", StringComparison.Ordinal);
}

/// <summary>Checks that the map can be drawn: no point may be too far away, and no outline may have too many points.</summary>
sealed class DrawableMap : ScenarioQuestion
{
    const double farthest = 10_000;
    const int mostPoints = 2000;

    public override bool breaksWar => true;

    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        foreach (Figure figure in war.figures)
            if (figure is { file: "regions.json", key: "x" or "y" } && Math.Abs(figure.number) > farthest)
                yield return new(figure.file, figure.owner, $"lies at {figure.number}, far from any map");
        foreach (Thing region in war.all("region"))
            if (region.record.records("zone").Count() > mostPoints)
                yield return new(region.file, region.name, $"has more than {mostPoints} points");
    }
}
