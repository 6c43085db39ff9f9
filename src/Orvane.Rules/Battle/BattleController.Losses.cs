using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

// How units take damage, and how much of it cards cancel.
public partial class BattleController
{
    public QV_UnitStack playerSupportUnit(BattleRole role, bool withDead)
    {
        var support = this[role].units.withCategory(UnitCategoryType.Support).withoutIgnoredForBattle();
        return withDead ? support : support.withoutDead();
    }

    /// <summary>Whether the side still has combat units, but all of them are in panic.</summary>
    public bool playerHasOnlyPanic(BattleRole role) =>
        role is BattleRole.Attacker or BattleRole.Defender && livingFighters(role) is { isEmpty: false } living && living.isInPanic();

    QV_UnitStack livingFighters(BattleRole role) =>
        this[role].units.withCategory(UnitCategoryType.Combat).withoutDead().withoutIgnoredForBattle();

    public bool playerUnitAllDead(BattleRole role) =>
        this[role].units.withoutCategory(UnitCategoryType.Leader).withoutIgnoredForBattle().isDead();

    public bool playersHaveAliveUnits() => !livingFighters(BattleRole.Attacker).isEmpty && !livingFighters(BattleRole.Defender).isEmpty;

    public bool allCombatUnitDead(BattleRole role) => survivors(role).isEmpty;

    // A unit that panicked in an earlier round does not fight in this one, but it is still alive.
    QV_UnitStack survivors(BattleRole role) => prepareForCombat(this[role].units, withPanicked: true);

    public int playerStepsLostDuringBattleCount(BattleRole role) => this[role].initialSteps - fightingSteps(role);

    int fightingSteps(BattleRole role) => this[role].units.withCategory(UnitCategoryType.Combat).stepCount;

    /// <summary>Uses cards that keep units from panicking. Returns how many units still have to panic.</summary>
    public int cancelPanics(BattleRole role, CardController? cards)
    {
        if (cards == null)
            return 0;
        var damage = this[role].damage;
        damage.panics = cancel(role, damage.panics, cards, ofPanics: true, BattleCancelPanic, BattleCancelPanicAndLoss);
        damage.airPanics = Math.Min(damage.airPanics, damage.panics);
        return damage.panics;
    }

    /// <summary>Uses cards that cancel losses, and returns how many losses are left. Which ones are cancelled is random.</summary>
    public int cancelStepLosses(BattleRole role, CardController? cards)
    {
        if (cards == null)
            return 0;
        var damage = this[role].damage;
        int left = cancel(role, damage.losses.count, cards, ofPanics: false, BattleCancelStepLoss, BattleCancelPanicAndLoss);
        removeStepsLostToDistribute(role, damage.losses.count - left, random: true);
        return left;
    }

    int cancel(BattleRole role, int pending, CardController cards, bool ofPanics, params ReadOnlySpan<ModificatorEffectType> effects)
    {
        var list = getModificators(role).list;
        foreach (var effect in effects)
            for (int i = 0; i < list.Count && pending > 0; i++)
            {
                var mod = list[i];
                if (mod.effect != effect)
                    continue;
                var card = cards.cardWithEffectId(mod.originObjectId);
                cards.addToRecentlyActive(card);
                int cancelled = Math.Min(mod.valueAsInt(), pending);
                if (cancelled > 0)
                    sc.table.tell(new DamageCancelled(this, role, card, ofPanics ? cancelled : 0, ofPanics ? 0 : cancelled));
                int left = mod.valueAsInt() - pending;
                if (left > 0)
                    list[i] = new Modificator(mod, left) { removable = false };
                else
                    list.RemoveAt(i--);
                pending = Math.Max(-left, 0);
            }
        return pending;
    }

    /// <summary>Turns the extra losses that cards have placed on a side into losses that it has to take.</summary>
    internal void sufferExtraLosses(BattleRole victim, ModificatorEffectType effect)
    {
        foreach (var mod in getModificators(victim).withEffect(effect))
        {
            var card = sc.cards.cardWithEffectId(mod.originObjectId);
            if (mod.valueAsInt() > 0)
            {
                addDummyStepLoss(otherSide(victim), domain, card?.name is { Length: > 0 } name ? name : "Card", mod.valueAsInt());
                sc.table.tell(new DamageImposed(this, victim, card, 0, mod.valueAsInt()));
                sc.cards.addToRecentlyActive(card);
            }
            this[victim].modifiers!.list.Remove(mod);
        }
    }

    /// <summary>Removes and returns the next modifier by which a card decides which units take losses. Null when there is none.</summary>
    internal Modificator? takeVictimFilter(BattleRole role)
    {
        if (!holds(role, BattleFilterVictims))
            return null;
        var filter = this[role].modifiers!.firstOccurence(BattleFilterVictims);
        this[role].modifiers!.list.Remove(filter);
        return filter;
    }

    /// <summary>Returns the units that have one of the nations, roles and domains that a card names. If the card names no nation, for
    /// example, units of all nations fit.</summary>
    internal QV_UnitStack filterVictims(QV_UnitStack units, Modificator filter)
    {
        List<QV_Nation> nations = [.. (filter.refIds ?? []).Select(sc.nationSides.nationFor).OfType<QV_Nation>()];
        List<DomainType> domains = [];
        List<UnitRoleType> roles = [];
        foreach (string name in filter.strings ?? [])
            if (EnumTypes.str2EnumType(name, DomainType.None) is not DomainType.None and var domain)
                domains.Add(domain);
            else if (EnumTypes.str2EnumType(name, UnitRoleType.None) is not UnitRoleType.None and var unitRole)
                roles.Add(unitRole);

        var designated = new QV_UnitStack(units);
        designated.removeAll(unit =>
            nations.Count > 0 && !nations.Contains(unit.nation!)
            || roles.Count > 0 && !roles.Contains(unit.role)
            || domains.Count > 0 && !domains.Contains(unit.mainMoveDomain)
        );
        return designated;
    }

    /// <summary>The units that can take losses now. Units in panic have left the battle, and can be
    /// hit again only after a pursuit.</summary>
    internal QV_UnitStack victims(BattleRole role) => fit(role, withPanic: pursuitIsOver).canBeHitUnits();

    /// <summary>The units that take part in the battle but cannot be hit.</summary>
    internal QV_UnitStack outOfReach(BattleRole role) => fit(role, withPanic: pursuitIsOver).without(victims(role));

    /// <summary>Assigns the losses of one domain to units. Returns which unit took each loss, or null when there was nothing to
    /// assign.</summary>
    public Dictionary<QV_Unit, QV_Unit>? computeStepLosses(BattleRole role, DomainType domain) =>
        computeStepLossesOnSpecifiedUnits(role, domain, victims(role), playerStepsLostToDistributeCount(role, domain));

    public Dictionary<QV_Unit, QV_Unit>? computeStepLossesOnSpecifiedUnits(
        BattleRole role,
        DomainType domain,
        QV_UnitStack? victims,
        int numLosses
    )
    {
        var struck = victims?.withMainMoveDomain(domain).canBeHitUnits();
        numLosses = Math.Min(numLosses, playerStepsLostToDistributeCount(role, domain));
        if (struck is not { isEmpty: false } || numLosses < 1)
            return null;
        if (numLosses < struck.count)
            struck = PhaseBattleAI.deadUnits(struck, numLosses, this.domain, role);

        Dictionary<QV_Unit, QV_Unit> dealt = [];
        // When a ship sinks, the units aboard die too. So the loop checks each time whether any unit is left that can take the next loss.
        while (dealt.Count < numLosses && !struck.isDead())
            foreach (var unit in struck)
            {
                if (unit.isDead || dealt.Count == numLosses)
                    continue;
                var loss = removeStepsLostToDistribute(role, 1, domain)!.unitInFront!;
                sc.units.hitUnit(unit, UnitDamageCause.Combat, region?.id ?? Guid.Empty, loss.damagePerHit);
                noteLoss(unit);
                dealt[loss] = unit;
            }
        return dealt;
    }

    internal void noteLoss(QV_Unit unit)
    {
        if (unit.isDead)
            onUnitKilled(unit);
        else
            onUnitWounded(unit);
    }
}
