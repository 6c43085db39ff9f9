using static Orvane.Rules.ModificatorEffectType;

namespace Orvane.Rules;

// The damage that each side still has to take: how many of its units must panic, and how many strength points it must lose. Shots only add
// to this damage. Later steps of the battle assign it to units.
public partial class BattleController
{
    public int playerPanicToDistributeCount(BattleRole role) => this[role].damage.panics;

    public int playerPanicToDistributeCount(BattleRole role, DomainType domain) =>
        domain == DomainType.Air ? this[role].damage.airPanics
        : domain == this.domain ? this[role].damage.panics - this[role].damage.airPanics
        : 0;

    public void setPlayerPanicToDistributeCount(int count, BattleRole role) => this[role].damage.panics = Math.Max(count, 0);

    public void setPlayerAirPanicToDistributeCount(int count, BattleRole role) => this[role].damage.airPanics = Math.Max(count, 0);

    public int playerStepsLostToDistributeCount(BattleRole role) =>
        role == BattleRole.Both ? bothRoles.Sum(playerStepsLostToDistributeCount) : this[role].damage.losses.count;

    public int playerStepsLostToDistributeCount(BattleRole role, DomainType domain) =>
        domain == DomainType.All ? playerStepsLostToDistributeCount(role) : playerStepsLostToDistribute(role, domain).count;

    public QV_UnitStack playerStepsLostToDistribute(BattleRole role) => this[role].damage.losses;

    public QV_UnitStack playerStepsLostToDistribute(BattleRole role, DomainType domain) =>
        domain == DomainType.All ? playerStepsLostToDistribute(role) : playerStepsLostToDistribute(role).withCombatDomain(domain);

    public void clearPlayerStepsLostToDistribute(BattleRole role)
    {
        foreach (var side in role == BattleRole.Both ? bothRoles : [role])
            this[side].damage.losses.clear();
    }

    public bool playerHasPanic(BattleRole role) => playerPanicToDistributeCount(role) != 0;

    public bool playerHasDeath(BattleRole role) => playerStepsLostToDistributeCount(role) != 0;

    public bool playerHasPanicToCancel(BattleRole role) => holds(role, BattleCancelPanic) || holds(role, BattleCancelPanicAndLoss);

    public bool playerHasStepLossesToCancel(BattleRole role) => holds(role, BattleCancelStepLoss) || holds(role, BattleCancelPanicAndLoss);

    /// <summary>The side that the current shot damages: the enemy, unless a card makes the unit fire at its own side.</summary>
    BattleRole currentVictim => currentIsFriendlyFire() ? currentAttackingPlayer : currentDefendingPlayer;

    public void addCurrentAsPanic()
    {
        var damage = this[currentVictim].damage;
        damage.panics++;
        if (currentCombatDomain == DomainType.Air)
            damage.airPanics++;
    }

    public void addCurrentAsStepLost()
    {
        if (currentAttackingUnit() is not { } unit)
            return;
        for (int i = 0; i < unit.damagePerHit; i++)
            this[currentVictim].damage.losses.addInOrder(UnitController.dummyUnit(unit, currentCombatDomain));
    }

    /// <summary>Increases the number of units that must panic on the side that fights against `attackSide`.</summary>
    public void addPanics(QV_NationSide? attackSide, int number)
    {
        if (number < 1 || attackSide == null)
            return;
        foreach (var role in bothRoles)
            if (attackSide == this[role].nationSide)
                this[otherSide(role)].damage.panics += number;
    }

    /// <summary>Adds the losses that the unit causes to the other side.</summary>
    public void addStepLoss(QV_Unit? unit)
    {
        if (unit == null)
            return;
        var losses = this[otherSide(battleRole(unit))].damage.losses;
        if (unit.damagePerHit == 1)
            losses.addUnit(unit);
        else
            for (int i = 0; i < unit.damagePerHit; i++)
                losses.addInOrder(UnitController.dummyUnit(unit));
    }

    /// <summary>Adds losses that one side causes to the other by a card, not by a unit. Each loss has the name of the card.</summary>
    public void addDummyStepLoss(BattleRole role, DomainType domain, string dummyUnitName, int count)
    {
        var victim = otherSide(role);
        if (victim == BattleRole.None || domain is DomainType.None or DomainType.All || dummyUnitName == "")
            return;
        string name = L.str(dummyUnitName);
        for (int i = 0; i < count; i++)
        {
            var dummy = new QV_Unit
            {
                name = name,
                shortName = name,
                mainMoveDomain = domain,
                damagePerHit = 1,
            };
            dummy.nation = this[role].nationSide?.mainNation;
            dummy.addCombatDomain(domain, 0, 0, canFight: true, isLeader: false);
            this[victim].damage.losses.addInOrder(dummy);
        }
    }

    /// <summary>Adds the losses that the unit causes to its own side when it panics.</summary>
    public void addSelfPanicStepLosses(QV_Unit? unit)
    {
        for (int i = 0; i < unit?.damageIfPanic; i++)
            this[battleRole(unit)].damage.losses.addInOrder(UnitController.dummyUnit(unit, unit.mainMoveDomain));
    }

    public QV_UnitStack? removeStepsLostToDistribute(BattleRole role, int count, bool random)
    {
        var losses = playerStepsLostToDistribute(role);
        if (count < 1 || losses.isEmpty)
            return null;
        var removed = new QV_UnitStack();
        while (removed.count < count && !losses.isEmpty)
        {
            // When all losses are removed, no random number may be drawn, because the later random numbers of the war depend on how many
            // were drawn before.
            int index = random && count - removed.count < losses.count ? SystemUtil.randomRange(0, losses.count - 1) : losses.count - 1;
            removed.addInOrder(losses.removeAt(index)!);
        }
        return removed;
    }

    /// <summary>Removes up to `count` losses of this domain from those that the side still has to take, and returns them. Losses that units
    /// of another domain could take as well are removed last.</summary>
    public QV_UnitStack? removeStepsLostToDistribute(BattleRole role, int count, DomainType domain)
    {
        var losses = playerStepsLostToDistribute(role);
        if (count < 1 || losses.isEmpty)
            return null;
        var removed = new QV_UnitStack();
        foreach (
            var loss in (IEnumerable<QV_Unit>)
                [
                    .. losses.Where(loss => loss.hasSingleCombatDomain(domain)),
                    .. losses.Where(loss => loss.hasCombatDomain(domain) && !loss.hasSingleCombatDomain(domain)),
                ]
        )
        {
            if (removed.count == count)
                break;
            removed.addInOrder(loss);
        }
        foreach (var loss in removed)
            losses.removeUnit(loss);
        return removed;
    }
}
