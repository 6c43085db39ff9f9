using System.Globalization;
using static Orvane.Rules.AI_Role;

namespace Orvane.Rules;

// Computes what the regions are worth to units with a certain profile.
public partial class AI_Strategy
{
    public void computeScoreGlobal(AI_Profile aiProfile, AI_Region record)
    {
        var role = aiProfile.aiRole;
        float importance = record.scoreScenarioImportance =
            record.region.strategicImportance / maxScoreScenarioImportance + aiProfile.getZoneAttractionScore(record.region);

        // Do not change the order of these lines, because each read of a weight takes a random number.
        float score = record.scoreInfluence / maxScoreInfluence * between(1, -1, role.weightLikeAttack);
        score += record.scoreTension / maxScoreTension * role.weightLikeTension;
        score += record.scoreEasyConquest / maxScoreEasyConquest * role.weightLikeConquest;
        score += record.scoreFlee * between(1, 0, role.weightLikeCombatSupport);
        float together = between(1, 0, role.weightLikeSpread);
        score += record.scoreAttractorUnitedFront * together * together;
        score += record.scoreAttractorTransport * role.weightLikeTransport;
        score += record.scoreAttractorCombatSupport * role.weightLikeCombatSupport;
        score += record.scoreEnemyIncome / maxScoreEnemyIncome * role.weightLikeEnemyIncome;
        score += record.isAllied
            ? importance * between(1, record.scoreTension, role.weightLikeAttack)
            : between(record.scoreTension, 1, role.weightLikeAttack) * (1 - role.weightLikeCombatSupport) * importance;
        record.scoreGlobal = score;
    }

    /// <summary>Returns the regions in the order of their worth, best first. Equal ones keep the order of the scenario.</summary>
    public List<AI_Region> getOrderedRegionsForProfile(AI_Profile aiProfile)
    {
        foreach (var record in aiRegions)
            computeScoreGlobal(aiProfile, record);
        return [.. aiRegions.OrderByDescending(record => record.scoreGlobal)];
    }

    public float getRegionBalanceOfPower(QV_Region region) => recordOf(region)?.enemyPower ?? 0;

    /// <summary>The strength of the strongest enemy that could attack from a neighbouring region, by land or
    /// from ships. 0 when there is none.</summary>
    public float strongestNextTo(QV_Region home, QV_Region? except = null) =>
        home.neighbours.Where(next => next != except).Select(next => threatTo(home, next)).DefaultIfEmpty().Max();

    /// <summary>The strength of the enemies that could come from this neighbouring region. If `home` has limited room, only those that fit
    /// into it count.</summary>
    public float threatTo(QV_Region home, QV_Region from) =>
        threatFrom(from)
        * (
            home.isDifficult && recordOf(from)?.enemyRegiments is { } regiments && regiments > home.maxCU
                ? (float)home.maxCU / regiments
                : 1
        );

    public float threatFrom(QV_Region region) =>
        recordOf(region) is not { isAtPeace: false } record ? 0
        : region.domain == DomainType.Sea ? record.landingPower
        : region.domain == DomainType.Land ? record.enemyPower
        : 0;

    public void addAttractorForCombatSupport(QV_Region? region)
    {
        if (recordOf(region) is { } record)
            record.scoreAttractorCombatSupport = Math.Max(record.scoreAttractorCombatSupport, 1);
    }

    public void addAttractorForTransport(QV_Region? region)
    {
        if (recordOf(region) is { } record)
            record.scoreAttractorTransport = Math.Max(record.scoreAttractorTransport, 1);
    }

    /// <summary>Raises the worth of the region to which a group goes, and of one or two of its neighbours, for units
    /// that like to stay close to others.</summary>
    public void addAttractorForUnitedFront(AI_Profile aiProfile, QV_Region region)
    {
        bool joinsFront = Array.Exists(region.neighbours, next => recordOf(next)?.scoreAttractorUnitedFront > 0);
        if (recordOf(region) is { } goal)
            goal.scoreAttractorUnitedFront = 1;
        foreach (var next in region.neighbours.Take(joinsFront ? 1 : 2))
        {
            if (recordOf(next) is not { } record)
                continue;
            record.scoreAttractorUnitedFront = 1;
            computeScoreGlobal(aiProfile, record);
        }
    }

    /// <summary>Returns the scores of a region, which developers can read on the map.</summary>
    public void getDebugScore(QV_Region region, out string label, out float score)
    {
        (label, score) = ("", 0);
        if (recordOf(region) is not { } record)
            return;
        score = record.scoreGlobal;
        label = string.Format(
            CultureInfo.InvariantCulture,
            "INFLUENCE={0:0.###} / TENSION={1:0.###}\nCONQUEST={2:0.###} / SCENARIO={3:0.###}\nHELP={4:0.###} / FRONT={5:0.###}",
            record.scoreInfluence,
            record.scoreTension,
            record.scoreEasyConquest,
            record.scoreScenarioImportance,
            record.scoreAttractorCombatSupport,
            record.scoreAttractorUnitedFront
        );
    }
}
