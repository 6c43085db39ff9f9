namespace Orvane.Rules;

// Who holds a place keeps as many there as the enemies next door call for. The others are free for other places.
public partial class AI_Tactic
{
    const int smallestWatch = 4,
        fewestToSendOn = 4;

    /// <summary>Those who can be spared, with their leader; null when they are too few to be worth a march, or when he would
    /// rather have everybody around him today. The weakest stay.</summary>
    QV_UnitStack? notNeededAt(QV_Region home, QV_UnitStack army, AI_Profile aiProfile)
    {
        if (!feelsLikeLeaving(army, aiProfile))
            return null;
        float danger = home
            .neighbours.Where(next => next.domain == DomainType.Land)
            .Select(mind.strategy.getRegionBalanceOfPower)
            .DefaultIfEmpty()
            .Max();
        var watch = home.unitsAllied(side, true).withCategory(UnitCategoryType.Combat).withMainMoveDomain(DomainType.Land);
        watch.removeAll(unit => army.contains(unit));
        var (leader, free) = (AI_Operation.getStackLeader(army)!, new QV_UnitStack(army));
        foreach (
            var unit in army.withCategory(UnitCategoryType.Combat)
                .sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, ascending: true)
        )
        {
            if (watch.count >= smallestWatch && watch.powerIndex(BattleRole.Defender) >= danger)
                break;
            if (unit == leader)
                continue;
            watch.addInOrder(unit);
            free.removeUnit(unit);
        }
        if (free.countFor(UnitCategoryType.Combat) < fewestToSendOn)
            return null;
        mind.operation.part(leader, watch);
        return free;
    }
}
