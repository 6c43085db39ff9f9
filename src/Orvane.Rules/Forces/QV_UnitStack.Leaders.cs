namespace Orvane.Rules;

public partial class QV_UnitStack
{
    /// <summary>Returns the leader with the highest rank. Between equal ranks the lower `leaderHierarchy` decides, then the order in
    /// the stack. A monarch comes before all others, and a healthy temporary leader even before a monarch. Wounded leaders do not
    /// lead, but dead ones still count.</summary>
    /// <param name="withoutIgnoredForBattle">Leaves out leaders that a card keeps out of the battle.</param>
    /// <param name="withJustWounded">Includes leaders who were wounded in the current battle.</param>
    /// <param name="includeTransported">Includes leaders aboard the units.</param>
    /// <param name="domain">Includes only those who lead in this domain. None and All stand for any domain.</param>
    /// <param name="ignoreWound">Includes all wounded leaders of the stack itself, but not those aboard.</param>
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

        // Compares the best leader of the stack with the best leader aboard its units. If both are wounded, nobody leads.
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
        // Avoids the slow search for the best leader where possible: a wounded unit does not lead, and neither does a unit that does not
        // outrank the healthy leader at the front of the stack.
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

    /// <summary>Returns the stack without its leader. If it has no leader, returns this stack itself, not a copy.</summary>
    public QV_UnitStack withoutLeader() => leader() is { } chief ? select(chief, static (unit, chief) => unit.id != chief.id) : this;

    /// <summary>The penalty for a leader who commands more combat units than the rank allows: 0, -1 or -2.</summary>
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

    /// <summary>Gives the leader the penalty for commanding too many units, or removes it. An existing penalty keeps its value until the
    /// leader no longer commands too many units.</summary>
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

    /// <summary>Whether the stack can attack units in this domain. On land, an attack by land units needs a leader, unless all of
    /// them can be dropped from the air.</summary>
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

    /// <param name="hasBegun">Whether the battle has already begun. No leader is needed to continue it, since the leader may
    /// have been wounded or called away.</param>
    public bool canFightWith(QV_UnitStack? stack, bool hasBegun = false)
    {
        if (stack == null || stack.isEmpty || isEmpty)
            return false;
        DomainType mine = mainMoveDomain,
            theirs = stack.mainMoveDomain;
        return hasBegun ? stack.canStrikeOn(mine) || canStrikeOn(theirs) : stack.canAttackOn(mine, theirs) || canAttackOn(theirs, mine);
    }

    /// <summary>The picture on the stack's counter: that of the leader if the leader can move, otherwise
    /// that of the first unit that can.</summary>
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
