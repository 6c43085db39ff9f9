namespace Orvane.Rules;

// Decides where troops aboard ships land.
public partial class AI_Tactic
{
    /// <summary>Whether troops aboard ships may also land in quiet regions of their own side. True only while the computer looks for a
    /// place for troops that have found no better destination.</summary>
    bool landsAnywhere;

    void landTheOthers(AI_Profile aiProfile, List<QV_UnitStack> stacks, List<AI_Region> ordered)
    {
        var atSea = stacks.FindAll(army => army is { isEmpty: false, insideTransport: true });
        if (atSea.Count == 0)
            return;
        var tooMuchForArmies = regionsIgnored;
        regionsIgnored = [];
        landsAnywhere = true;
        assign(aiProfile, DomainType.Land, GamePhaseType.LandMovement, atSea, ordered);
        landsAnywhere = false;
        regionsIgnored = tooMuchForArmies;
    }

    /// <summary>A path on which troops aboard ships land in a neighbouring enemy region that they can surely take, instead of sailing past
    /// it. Null when there is none.</summary>
    QV_StackPath? landing(AI_Profile aiProfile, QV_StackPath path)
    {
        var troops = path.stack!;
        if (
            path.start is not { domain: DomainType.Sea } water
            || isEnemyLand(path.objective!)
            || !aiProfile.aiRole.isAlert(AI_Role.manyEyes)
        )
            return null;
        return water
            .neighbours.Where(next => isEnemyLand(next) && mind.strategy.getRegionBalanceOfPower(next) * sureOfVictory < attackOf(troops))
            .OrderByDescending(pointsFor)
            .Select(next => wayOf(troops, aiProfile, next, [])?.path)
            .FirstOrDefault(way => way is { count: 2 });
    }
}
