namespace Orvane.Rules;

// Protects the capital. This comes before everything else that an army could do.
public partial class AI_Tactic
{
    /// <summary>Attacks enemies next to the capital that are stronger than its garrison, or sends other armies to help. Armies in the
    /// capital stay until it is safe without them. If the capital is lost, an army is sent to take it back.</summary>
    void protectCapital(AI_Profile aiProfile, List<QV_UnitStack> stacks, List<AI_Region> ordered, GamePhaseType phase)
    {
        if (side.mainNation?.capital is not { } capital || !aiProfile.aiRole.isAlert(AI_Role.manyEyes))
            return;
        float defence = defenceOf(mind.operation.menIn(capital));
        if (!capital.isAllied(side))
        {
            sends(capital, stacks);
            return;
        }
        // Removes the capital from the list of targets, because the code below already sends the units that it needs. More units would only
        // crowd it.
        ordered.RemoveAll(one => one.region == capital);
        if (!isEnemyNear(capital))
            return;
        foreach (var threat in capital.neighbours.Where(next => powerOf(next) > defence).OrderByDescending(powerOf).ToList())
            if (!sends(threat, stacks))
                while (defence < powerOf(threat) && sends(capital, stacks.FindAll(army => regionOf(army) != capital), powerOf(threat))) { }

        foreach (var army in stacks.FindAll(army => regionOf(army) == capital))
            if (spare(capital, army) is { } free)
                stacks[stacks.IndexOf(army)] = free;
            else if (wayOf(army, aiProfile, capital, [])?.path is { } stay)
                march(sortie(aiProfile, stay, stacks) ?? stay, stacks, phase);

        float powerOf(QV_Region region) => region.domain == DomainType.Land ? mind.strategy.threatFrom(region) : 0;

        bool sends(QV_Region aim, List<QV_UnitStack> able, float danger = 0)
        {
            foreach (var army in able.Where(army => army.countFor(UnitCategoryType.Combat) > 0).OrderBy(attackOf).ToList())
            {
                var needed = danger > 0 ? enoughToHold(aim, army, danger - defence) : bestWhoFit(aim, army);
                if (wayOf(needed, aiProfile, aim, [])?.path is not { count: > 1 } way || way.objectiveReachable() != aim)
                    continue;
                stacks[stacks.IndexOf(army)] = needed;
                if (march(way, stacks, phase) is not { } help)
                    continue;
                ordered.RemoveAll(one => one.region == help.objective);
                if (aim == capital)
                    defence += defenceOf(help.stack!);
                return true;
            }
            return false;
        }
    }

    /// <summary>If the capital is lost and no order takes it back, sends all units of a neighbouring region there together, even if they are
    /// more than their leader usually commands, or have no supply. Call this when all other orders are given.</summary>
    public void freeCapital()
    {
        if (!isAwake || side.mainNation?.capital is not { isInBattle: false } capital || !isEnemyLand(capital))
            return;
        var (orders, conquests) = marches();
        if (conquests.Exists(order => order.objectiveReachable() == capital))
            return;
        foreach (var home in homesNextTo(capital))
        {
            var army = home.unitsAllied(side, false).withMainMoveDomain(DomainType.Land);
            army.removeAll(unit => !AI_Operation.canLead(unit) || isToStay(unit) || conquests.Exists(order => order.stack!.contains(unit)));
            if (
                army.hasLeader(false)
                && attackOf(army) > strengthAgainst(army, capital) * oddsOfParty
                && !risksTheKing(army, capital)
                && wayTo(capital, home, army) is { } way
            )
            {
                turnRound(way, orders);
                return;
            }
        }
    }

    static int attackOf(QV_UnitStack army) => army.powerIndex(BattleRole.Attacker);

    /// <summary>Returns the leader of the army with only as many of its units as this place needs for its defence, so that the others can
    /// hold the front. An army without a leader is returned whole.</summary>
    QV_UnitStack enoughToHold(QV_Region place, QV_UnitStack army, float lacking)
    {
        if (AI_Operation.getStackLeader(army) is not { isLeader: true } leader)
            return army;
        var help = new QV_UnitStack(leader);
        foreach (var unit in bestMen([leader], army, place))
            if (help.count < 2 || defenceOf(help) < lacking)
                help.addInOrder(unit);
        return help;
    }

    /// <summary>Whether an enemy that could attack is at most two regions away.</summary>
    bool isEnemyNear(QV_Region home) =>
        mind.strategy.strongestNextTo(home) > 0
        || home.neighbours.Any(next => next.domain == DomainType.Land && mind.strategy.strongestNextTo(next) > 0);

    static float defenceOf(QV_UnitStack men) => men.isEmpty ? 0 : men.powerIndex(BattleRole.Defender);
}
