using System.Runtime.InteropServices;

namespace Orvane.Rules;

public partial class QV_Unit
{
    const int highestFactor = 9;

    static readonly ModificatorEffectType[] combatEffects = [.. LocalTypes.bonusEffectTypeForCombatFactor()];
    static readonly ModificatorEffectType[] moralEffects = [.. LocalTypes.bonusEffectTypeForMoralFactor()];
    static readonly ModificatorEffectType[][] domainEffects =
    [
        .. Enum.GetValues<DomainType>().Select(domain => LocalTypes.combatFactorModificatorTypeForDomain(domain).ToArray()),
    ];

    public void addCombatDomain(DomainType domain, int atkFactor, int defFactor, bool canFight, bool isLeader) =>
        replace(pCombatDomains ??= [], new(domain, atkFactor, defFactor, canFight, isLeader));

    public void addCombatDomainAltered(DomainType domain, int atkFactor, int defFactor, bool canFight, bool isLeader) =>
        replace(pCombatDomainsAltered ??= [], new(domain, atkFactor, defFactor, canFight, isLeader));

    public void addDefenseDomain(DomainType domain, int defFactor) => defend(pCombatDomains ??= [], domain, defFactor);

    public void addDefenseDomainAltered(DomainType domain, int defFactor) => defend(pCombatDomainsAltered ??= [], domain, defFactor);

    static void defend(List<CombatDomainInfos> entries, DomainType domain, int defFactor) =>
        replace(
            entries,
            find(entries, domain) is { } known
                ? known with
                {
                    defenseFactor = defFactor,
                }
                : new(domain, 0, defFactor, canFight: true, isLeader: false)
        );

    static void replace(List<CombatDomainInfos> entries, CombatDomainInfos entry)
    {
        remove(entries, entry.domain);
        entries.Add(entry);
    }

    static void remove(List<CombatDomainInfos>? entries, DomainType domain)
    {
        int index = entries?.FindIndex(entry => entry.domain == domain) ?? -1;
        if (index >= 0)
            entries!.RemoveAt(index);
    }

    static CombatDomainInfos? find(List<CombatDomainInfos>? entries, DomainType domain)
    {
        foreach (ref readonly var entry in CollectionsMarshal.AsSpan(entries))
            if (entry.domain == domain)
                return entry;
        return null;
    }

    ReadOnlySpan<CombatDomainInfos> combatEntries => CollectionsMarshal.AsSpan(currentCombatDomains);

    public bool hasCombatDomain(DomainType domain) => find(currentCombatDomains, domain) != null;

    public bool hasCombatDomain(DomainType domain, bool canFight)
    {
        foreach (ref readonly var entry in combatEntries)
            if (entry.domain == domain && entry.canFight == canFight)
                return true;
        return false;
    }

    public bool hasSingleCombatDomain(DomainType domain) => combatEntries is [var only] && only.domain == domain;

    public bool hasSeveralCombatDomains
    {
        get
        {
            int fighting = 0;
            foreach (ref readonly var entry in combatEntries)
                if (entry.canFight)
                    fighting++;
            return fighting >= 2;
        }
    }

    public bool canFightInDomain(DomainType domain) => hasCombatDomain(domain, canFight: true);

    public bool isLeaderInDomain(DomainType domain)
    {
        if (!isLeader)
            return false;
        foreach (ref readonly var entry in combatEntries)
            if (entry.domain == domain && entry.isLeader)
                return true;
        return false;
    }

    public List<DomainType>? combatDomains() => currentCombatDomains?.ConvertAll(entry => entry.domain);

    public List<DomainType>? combatDomains(bool canFight) =>
        currentCombatDomains is { } entries ? [.. entries.Where(entry => entry.canFight == canFight).Select(entry => entry.domain)] : null;

    public List<DomainType>? leadingDomains() =>
        isLeader ? [.. (currentCombatDomains ?? []).Where(entry => entry.isLeader).Select(entry => entry.domain)] : null;

    public DomainType firstCanFightCombatDomain()
    {
        foreach (ref readonly var entry in combatEntries)
            if (entry.canFight)
                return entry.domain;
        return DomainType.None;
    }

    public int combatFactor(DomainType domain, BattleRole battleRole, bool withBonus)
    {
        if (battleRole is BattleRole.None or BattleRole.Both)
            return 0;
        if (find(currentCombatDomains, domain) is not { } entry)
            return 0;

        int factor = battleRole == BattleRole.Attacker ? entry.attackFactor : entry.defenseFactor;
        if (!withBonus)
            return factor;

        bool onlyCards = isHelpedByCardsAlone(domain);
        int general = ShotStrength.counted((int)modificatorList.value(combatEffects, onlyCards));
        int ofDomain = (int)modificatorList.value(domainEffects[(int)domain], onlyCards);
        return Math.Clamp(factor + general + ofDomain, 0, highestFactor);
    }

    // Against aircraft, a land or sea unit keeps only those modifiers that come from cards.
    bool isHelpedByCardsAlone(DomainType domain) => domain == DomainType.Air && mainMoveDomain is DomainType.Land or DomainType.Sea;

    /// <summary>The strength of the unit against this domain, with the reasons for it.</summary>
    public ShotStrength strengthAgainst(DomainType domain, BattleRole battleRole) =>
        new(
            combatFactor(domain, battleRole, false),
            modificatorList.counted(combatEffects, isHelpedByCardsAlone(domain)),
            modificatorList.counted(domainEffects[(int)domain], isHelpedByCardsAlone(domain))
        );

    public int moral(bool withBonus) => withBonus ? moralAfter(0) : currentMoralFactor;

    /// <summary>The morale if the sum of the modifiers changes by this number.</summary>
    public int moralAfter(int change) =>
        Math.Clamp(currentMoralFactor + (int)modificatorList.value(moralEffects, false) + change, 0, highestFactor);

    /// <summary>A single number for the strength of the unit, used to compare units and stacks.</summary>
    public int powerIndex(DomainType domain, BattleRole battleRole)
    {
        int power = combatFactor(domain, battleRole, true) * (isElite ? 2 : 1) + moral(true);
        if (domain == DomainType.Land && role == UnitRoleType.Cavalry)
            power += SharedData.stackPowerIndexRoleCBonus;
        if (isHeavy)
            power += SharedData.stackPowerIndexHeavyBonus;
        if (domain == DomainType.Air && role == UnitRoleType.Fighter)
            power += SharedData.stackPowerIndexRoleFBonus;
        if (domain == DomainType.Sea)
            power += 2 - 2 * transportCapacity;
        return Math.Max(power, 0);
    }

    public bool isElite => pIsElite || hasModificatorEffect(ModificatorEffectType.SetEliteUnit);
    public int shotsMax => isElite ? SharedData.eliteMaxShotsAllowed : SharedData.unitMaxShotsAllowed;

    public bool canShoot() => shotsFired < shotsMax;

    public void fire() => shotsFired++;

    public void resetShoot() => shotsFired = 0;

    public bool canBreakthrough => currentCanBreakthrough && !hasModificatorEffect(ModificatorEffectType.NoBreakthrough);
    public bool canAccompanyBreakthrough => pCanAccompanyBreakthrough && !hasModificatorEffect(ModificatorEffectType.NoBreakthrough);

    public bool canBeHit => !hasModificatorEffect(ModificatorEffectType.UnitNoHit);

    public void setNoHit(bool enable, GamePhaseType phase, bool removable)
    {
        if (!enable)
            removeModificators(ModificatorEffectType.UnitNoHit, force: false);
        else if (canBeHit)
            addModificator(
                new Modificator(
                    ModificatorEffectType.UnitNoHit,
                    ModificatorType.Bonus,
                    ModificatorDurationType.NextPhase,
                    "This unit cannot be hit during the current battle",
                    0,
                    phase,
                    isInternal: true
                )
                {
                    removable = removable,
                }
            );
    }

    public void removeBattleSpecificCFModificators()
    {
        if (modificatorCount == 0)
            return;
        removeModificators(ModificatorEffectType.TacticalBonus, false);
        removeModificators(ModificatorEffectType.MoraleMalus, false);
        removeModificators(ModificatorEffectType.CavalryBonus, false);
        removeModificators(ModificatorEffectType.ArtilleryMalus, false);
        removeModificators(ModificatorEffectType.MissileBonus, false);
        removeModificators(ModificatorEffectType.HeavyMalus, false);
    }
}
