namespace Orvane.Rules;

/// <summary>Rates the regions of the map: how far the forces of both sides reach, where the fronts are, and what is worth taking.</summary>
public partial class AI_Strategy(AI_Mind mind)
{
    const float leastMaximum = 0.1f;

    readonly List<AI_Region> aiRegions = [];
    readonly Dictionary<QV_Region, AI_Region> records = [];
    readonly HashSet<QV_Region> propagationParsedRegions = [];
    float maxScoreAlly,
        maxScoreEnemy,
        maxScoreInfluence,
        maxScoreTension,
        maxScoreEasyConquest,
        maxScoreEnemyIncome,
        maxScoreScenarioImportance;

    QV_NationSide side => mind.nationSide!;

    public IReadOnlyList<AI_Region> regions => aiRegions;

    public void load()
    {
        reset();
        foreach (var region in GM.regions.regions)
            if (region.playable)
                aiRegions.Add(records[region] = new AI_Region(region));
        updateRegionsScores();
    }

    public void reset()
    {
        aiRegions.Clear();
        records.Clear();
    }

    public AI_Region? recordOf(QV_Region? region) => region == null ? null : records.GetValueOrDefault(region);

    public void updateRegionsScores()
    {
        parseRawRegionsDatas();
        propagateRegionsDatasToNeighbors();
        computeIntermediateScores();
    }

    public void parseRawRegionsDatas()
    {
        foreach (var record in aiRegions)
            record.count(side, aiRegions.Count);
    }

    /// <summary>Counts the strength of forces in every region that they could reach. In regions farther away, less of their strength is
    /// counted.</summary>
    public void propagateRegionsDatasToNeighbors()
    {
        maxScoreAlly = maxScoreEnemy = maxScoreEnemyIncome = maxScoreScenarioImportance = leastMaximum;
        foreach (var record in aiRegions)
        {
            record.scoreAlly = Math.Max(record.scoreAlly, Math.Min(record.allyCount / 10f, 1) + record.allyPower);
            if (!record.isAtPeace)
                record.scoreEnemy = Math.Max(record.scoreEnemy, Math.Min(record.enemyCount / 10f, 1) + record.enemyPower);
            propagationParsedRegions.Clear();
            int reach = Math.Max(record.allyMoveRange, record.enemyMoveRange);
            parseRegionNeighbors(record.region, record, reach, reach + 1);

            maxScoreAlly = Math.Max(maxScoreAlly, Math.Abs(record.scoreAlly));
            maxScoreEnemy = Math.Max(maxScoreEnemy, Math.Abs(record.scoreEnemy));
            maxScoreEnemyIncome = Math.Max(maxScoreEnemyIncome, record.scoreEnemyIncome);
            maxScoreScenarioImportance = Math.Max(maxScoreScenarioImportance, record.scoreScenarioImportance);
        }
    }

    void parseRegionNeighbors(QV_Region region, AI_Region source, int parsingDepth, int maximumDepthDispersion)
    {
        if (parsingDepth < 1)
            return;
        propagationParsedRegions.Add(region);
        float share = (float)parsingDepth / maximumDepthDispersion,
            falloff = share * share;
        foreach (var next in region.neighbours)
        {
            if (propagationParsedRegions.Contains(next))
                continue;
            if (recordOf(next) is { } record)
            {
                record.scoreAlly = Math.Max(record.scoreAlly, falloff * source.scoreAlly);
                record.scoreEnemy = Math.Max(record.scoreEnemy, falloff * source.scoreEnemy);
            }
            parseRegionNeighbors(next, source, parsingDepth - 1, maximumDepthDispersion);
        }
    }

    public void computeIntermediateScores()
    {
        maxScoreInfluence = maxScoreTension = maxScoreEasyConquest = leastMaximum;
        var (airport, port) = (side.mainNation?.mainAirport, side.mainNation?.mainPort);
        foreach (var record in aiRegions)
        {
            record.scoreAllyNormalized = record.scoreAlly / maxScoreAlly;
            record.scoreEnemyNormalized = record.scoreEnemy / maxScoreEnemy;
            record.scoreInfluence = record.scoreAllyNormalized - record.scoreEnemyNormalized;
            record.scoreTension = MathF.Sqrt(record.scoreAllyNormalized * record.scoreEnemyNormalized);
            record.scoreEasyConquest = record.isAllied
                ? 0
                : Math.Clamp(0.5f - record.scoreEnemyNormalized, 0, 1) * (record.region.isSupplySource ? 1.5f : 1);
            record.scoreFlee = record is { isAllied: true, isSupplied: false } ? -1 : 0;
            record.scoreAttractorCombatSupport = record.scoreAttractorUnitedFront = 0;
            record.scoreAttractorTransport = record.region.structure is { } built && (built == airport || built == port) ? 0.5f : 0;

            maxScoreInfluence = Math.Max(maxScoreInfluence, Math.Abs(record.scoreInfluence));
            maxScoreTension = Math.Max(maxScoreTension, record.scoreTension);
            maxScoreEasyConquest = Math.Max(maxScoreEasyConquest, record.scoreEasyConquest);
        }
    }
}
