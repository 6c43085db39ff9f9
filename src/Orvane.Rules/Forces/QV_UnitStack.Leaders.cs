namespace Orvane.Rules;

public partial class QV_UnitStack
{
    /// <summary>The leader of highest rank, among equals the one of lower hierarchy, then the first. A monarch leads at once, and a
    /// healthy temporary leader before anybody. The dead still count; the wounded do not.</summary>
    /// <param name="withoutIgnoredForBattle">Passes over leaders that a card keeps out of the battle.</param>
    /// <param name="withJustWounded">Admits leaders wounded in this very battle.</param>
    /// <param name="includeTransported">Asks those whom the units carry as well.</param>
    /// <param name="domain">Only those who lead there; any for None and All.</param>
    /// <param name="ignoreWound">Admits all wounded leaders of the stack's own, not carried ones.</param>
    public QV_Unit? leader(
        bool withoutIgnoredForBattle = false,
        bool withJustWounded = false,
        bool includeTransported = true,
        DomainType domain = DomainType.All,
        bool ignoreWound = false
    )
    {
        if (temporaryLeader is { } temporary && (!temporary.isWeakened || withJustWounded && temporary.isJustWoundedLeader))
            return temporary;

        QV_Unit? best = null;
        foreach (var unit in all)
        {
            if (!unit.isLeader || !canLead(unit, withoutIgnoredForBattle, withJustWounded, domain, ignoreWound))
                continue;
            if (unit.leaderRank == LeaderRankType.Monarch)
                return unit;
            if (best == null || outranks(unit, best))
                best = unit;
        }
        if (!includeTransported || carriedLeader(withoutIgnoredForBattle, withJustWounded, domain) is not { } carried)
            return best;
        if (best == null)
            return carried;

        // Between the two only health and rank count, so a wounded pair leaves the stack without a leader.
        if (carried.isWeakened)
            return best.isWeakened ? null : best;
        return best.isWeakened || outranks(carried, best) ? carried : best;
    }

    QV_Unit? carriedLeader(bool withoutIgnoredForBattle, bool withJustWounded, DomainType domain)
    {
        QV_Unit? best = null;
        foreach (var carrier in all)
        {
            if (carrier.transportedUnits is not { isEmpty: false } load)
                continue;
            foreach (var unit in load.all)
                if (
                    unit.isLeader
                    && canLead(unit, withoutIgnoredForBattle, withJustWounded, domain, false)
                    && (best == null || outranks(unit, best))
                )
                    best = unit;
        }
        return best;
    }

    static bool canLead(QV_Unit unit, bool withoutIgnoredForBattle, bool withJustWounded, DomainType domain, bool ignoreWound) =>
        (ignoreWound || !unit.isWeakened || withJustWounded && unit.isJustWoundedLeader)
        && (domain is DomainType.None or DomainType.All || unit.isLeaderInDomain(domain))
        && !(withoutIgnoredForBattle && unit.hasModificatorEffect(ModificatorEffectType.UnitIgnoredForBattle));

    static bool outranks(QV_Unit unit, QV_Unit other) =>
        unit.leaderRank > other.leaderRank
        || unit.leaderRank == other.leaderRank && unit.leaderRank != LeaderRankType.Monarch && unit.leaderHierarchy < other.leaderHierarchy;

    bool leadsNow(QV_Unit unit)
    {
        // Large selections add many leaders; most fall behind the one in front without a look at all the others.
        if (
            temporaryLeader == null
            && (unit.isWeakened || units[0] is { isLeader: true, isWeakened: false } front && !outranks(unit, front))
        )
            return false;
        return ReferenceEquals(leader(), unit);
    }

    public void setTemporaryLeader(QV_Unit? leader)
    {
        if (leader is { isLeader: true })
            temporaryLeader = leader;
    }

    public bool hasLeader(bool inTransport)
    {
        if (any(static unit => unit.isLeader))
            return true;
        return inTransport && any(static unit => unit.transportedUnits?.hasLeader(false) == true);
    }

    public bool hasOnlyLeader() => !isEmpty && every(static unit => unit.isLeader);

    /// <summary>Everybody but the leader; this stack itself when nobody leads it.</summary>
    public QV_UnitStack withoutLeader() => leader() is { } chief ? select(chief, static (unit, chief) => unit.id != chief.id) : this;

    /// <summary>What it costs a leader to command more combat units than his rank allows: 0, -1 or -2.</summary>
    public int getGradePenalty() => gradePenalty(leader());

    int gradePenalty(QV_Unit? chief)
    {
        if (chief?.leaderRank is not (LeaderRankType.Star_1 or LeaderRankType.Star_2))
            return 0;
        int led = countFor(UnitCategoryType.Combat);
        bool oneStar = chief.leaderRank == LeaderRankType.Star_1;
        if (led > SharedData.unitCombatMaxCountForStar2Leader)
            return oneStar ? -2 : -1;
        return oneStar && led > SharedData.unitCombatMaxCountForStar1Leader ? -1 : 0;
    }

    /// <summary>A penalty once given keeps its value until none is due.</summary>
    public void updateGradePenalty()
    {
        if (leader() is not { } chief)
            return;
        int penalty = gradePenalty(chief);
        if (penalty == 0)
            chief.removeModificators(ModificatorEffectType.GradePenalty, force: false);
        else if (!chief.hasModificatorEffect(ModificatorEffectType.GradePenalty))
            chief.addModificator(
                new Modificator(
                    ModificatorEffectType.GradePenalty,
                    ModificatorType.Malus,
                    ModificatorDurationType.Permanent,
                    "Grade Penalty",
                    penalty,
                    isInternal: false
                )
            );
    }

    public bool canAttackWithoutLeader() => every(static unit => unit.canBeDropped);

    /// <summary>On land an attack from land needs a leader, unless all of them drop from the air.</summary>
    public bool canAttackOn(DomainType domain, DomainType attackerDomain)
    {
        if (
            domain == DomainType.Land
            && attackerDomain == DomainType.Land
            && !canAttackWithoutLeader()
            && leader(withoutIgnoredForBattle: true) == null
        )
            return false;
        return canStrikeOn(domain);
    }

    bool canStrikeOn(DomainType domain) =>
        any(domain, static (unit, domain) => unit.isCombat && !unit.isBombing && unit.canFightInDomain(domain));

    /// <param name="hasBegun">To fight on takes no leader: he may have been wounded since, or called away.</param>
    public bool canFightWith(QV_UnitStack? stack, bool hasBegun = false)
    {
        if (stack == null || stack.isEmpty || isEmpty)
            return false;
        DomainType mine = mainMoveDomain,
            theirs = stack.mainMoveDomain;
        return hasBegun ? stack.canStrikeOn(mine) || canStrikeOn(theirs) : stack.canAttackOn(mine, theirs) || canAttackOn(theirs, mine);
    }

    /// <summary>The picture of the stack's counter: the leader's if he can move, else the first unit's that can.</summary>
    public string iconMain(DomainType moveDomain)
    {
        if (moveDomain == DomainType.All || isEmpty)
            return "";
        if (moveDomain != DomainType.None && withMoveDomain(moveDomain).iconMain(DomainType.None) is not "" and var ofDomain)
            return ofDomain;

        var shown = leader(includeTransported: false);
        if (shown == null || shown.moveRange(true) <= 0)
            shown = units.Find(static unit => unit.isLeader && unit.moveRange(true) > 0)
                ?? units.Find(static unit => unit.moveRange(true) > 0)
                ?? units.Find(static unit => unit.moveRange(false) > 0)
                ?? unitInFront;
        return shown?.stamp ?? "";
    }
}
