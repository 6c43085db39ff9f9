using System.Runtime.InteropServices;

namespace Orvane.Rules;

public partial class QV_Unit
{
    /// <summary>The value of an unlimited move range.</summary>
    public const double unlimitedMove = int.MaxValue;

    public void addMoveDomain(DomainType type, bool setMain)
    {
        if (type == DomainType.None || hasMoveDomain(type))
            return;
        (pMoveDomains ??= []).Add(type);
        if (setMain)
            mainMoveDomain = type;
    }

    public List<DomainType>? moveDomains() => pMoveDomains;

    public bool hasMoveDomain(DomainType domain) => holds(pMoveDomains, domain);

    public bool hasMoveDomain(IReadOnlyList<DomainType>? domains) => holdsOne(pMoveDomains, domains);

    public bool hasSingleMoveDomain(DomainType domain) => pMoveDomains is [var only] && only == domain;

    static bool holds(List<DomainType>? domains, DomainType domain)
    {
        foreach (var one in CollectionsMarshal.AsSpan(domains))
            if (one == domain)
                return true;
        return false;
    }

    static bool holdsOne(List<DomainType>? domains, IReadOnlyList<DomainType>? wanted)
    {
        for (int i = 0; i < wanted?.Count; i++)
            if (holds(domains, wanted[i]))
                return true;
        return false;
    }

    /// <summary>The move points that the unit has left this turn, never below 0.</summary>
    public double moveRange(bool withModificators) => moveRange(withModificators, heedUnlimited: true);

    /// <summary>The move points that the unit would have left this turn if a card did not give it unlimited moves.</summary>
    public double limitedMoveRange() => moveRange(withModificators: true, heedUnlimited: false);

    double moveRange(bool withModificators, bool heedUnlimited)
    {
        if (isBunker)
            return 0;

        double range = currentMoveRange,
            spent = 0;
        bool locked = false,
            supplied = true,
            unlimited = infiniteMovement;
        foreach (ref readonly var modificator in modificators)
            switch (modificator.effect)
            {
                case ModificatorEffectType.EmptyMoveModifier:
                    return 0;
                case ModificatorEffectType.LockMoveModifier:
                    locked = modificator.valueAsBool();
                    break;
                case ModificatorEffectType.SupplyPenalty:
                    supplied = false;
                    break;
                case ModificatorEffectType.UnlimitedMove:
                    unlimited |= withModificators;
                    break;
                case ModificatorEffectType.MoveModifier or ModificatorEffectType.GenericMoveModifier:
                    spent += modificator.value;
                    break;
            }
        if (locked)
            return 0;

        // Without supply a range above 1 shrinks to 1, even if the unit otherwise has unlimited moves.
        if (withModificators && !supplied && range > 1)
            range = 1;
        else if (unlimited && heedUnlimited)
            return unlimitedMove;
        return Math.Max(withModificators ? range + spent : range, 0);
    }

    /// <summary>Whether the unit is forbidden to move. The latest modifier that forbids or allows the unit to move decides.</summary>
    public bool isMoveLocked
    {
        get
        {
            var all = modificators;
            for (int i = all.Length - 1; i >= 0; i--)
                if (all[i].effect == ModificatorEffectType.LockMoveModifier)
                    return all[i].valueAsBool();
            return false;
        }
    }

    public void moved(double moveRange)
    {
        if (moveRange > 0)
            addModificator(
                new Modificator(
                    ModificatorEffectType.MoveModifier,
                    ModificatorType.Malus,
                    ModificatorDurationType.Permanent,
                    "Move",
                    -moveRange,
                    isInternal: true
                )
            );
    }

    public void emptyMove() =>
        addModificator(
            new Modificator(
                ModificatorEffectType.EmptyMoveModifier,
                ModificatorType.Malus,
                ModificatorDurationType.Permanent,
                "Move empty",
                0,
                isInternal: true
            )
        );

    public void resetMove()
    {
        removeModificators(ModificatorEffectType.MoveModifier, false);
        removeModificators(ModificatorEffectType.EmptyMoveModifier, false);
    }

    public bool hasMoved
    {
        get
        {
            double spent = 0;
            foreach (ref readonly var modificator in modificators)
                if (modificator.effect == ModificatorEffectType.EmptyMoveModifier)
                    return true;
                else if (modificator.effect == ModificatorEffectType.MoveModifier)
                    spent += modificator.value;
            return spent != 0;
        }
    }

    /// <summary>Always true, because a move range is never below 0.</summary>
    public bool canMove() => moveRange(true) >= 0;

    public bool canFly
    {
        get =>
            hasMoveDomain(DomainType.Air)
            && !hasModificatorEffect(ModificatorEffectType.SupplyPenalty)
            && !hasModificatorEffect(ModificatorEffectType.FlyPenalty);
        set
        {
            if (value)
                removeModificators(ModificatorEffectType.FlyPenalty, false);
            else if (!hasModificatorEffect(ModificatorEffectType.FlyPenalty))
                addModificator(
                    new Modificator(
                        ModificatorEffectType.FlyPenalty,
                        ModificatorType.Malus,
                        ModificatorDurationType.Permanent,
                        "FlyPenalty",
                        0,
                        GamePhaseType.Maintenance,
                        isInternal: false
                    )
                );
        }
    }

    public bool mustReturnToBase =>
        mainMoveDomain == DomainType.Air && (!isHelicopter || hasModificatorEffect(ModificatorEffectType.ForceReturnToBase));

    public bool canGoBombing() => hasMoveDomain(DomainType.Air) && canFightInDomain(DomainType.Land);

    public void setBombing(bool state) => isBombing = state && canGoBombing();

    /// <summary>Adds a region to the way of the unit in this turn. A region may be there several times, because a battle and a retreat depend
    /// on the region from which the unit has come last.</summary>
    public void addLastMovementPath(QV_Region? region)
    {
        // `+=` also creates the list if there is none yet.
        if (region != null && lastMovementPath?.toList.LastOrDefault() != region)
            lastMovementPath += region;
    }

    public void addLastMovementPath(QV_RegionList? regions)
    {
        for (int i = 0; i < regions?.count; i++)
            addLastMovementPath(regions[i]);
    }

    public void resetLastMovementPath() => lastMovementPath?.clear();

    public QV_Region? previousRegion => lastMovementPath?[0];
}
