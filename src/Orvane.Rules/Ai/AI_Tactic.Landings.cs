namespace Orvane.Rules;

// Where those aboard go ashore.
public partial class AI_Tactic
{
    /// <summary>Only those who are still aboard when everybody else has his orders land on quiet land of their own.</summary>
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

    /// <summary>Troops aboard don't sail past land of the enemy that they could take at once.</summary>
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
