using System.Runtime.InteropServices;

namespace Orvane.Rules;

/// <summary>Sorts, shuffles and compares stacks. Sorting keeps the order of equal units, so that the same seed always gives the same
/// war.</summary>
public partial class QV_UnitStack
{
    QV_UnitStack sortBy(Func<QV_Unit, long> key) => sortBy(key, static (unit, key) => key(unit));

    QV_UnitStack sortBy<T>(T value, Func<QV_Unit, T, long> key)
    {
        // Units with equal sort keys keep their order in the stack.
        var order = new (long key, int place)[count];
        for (int i = 0; i < order.Length; i++)
            order[i] = (key(units[i], value), i);
        Array.Sort(order, static (a, b) => a.key == b.key ? a.place.CompareTo(b.place) : a.key.CompareTo(b.key));

        var sorted = new QV_UnitStack { mayRepeat = mayRepeat };
        CollectionsMarshal.SetCount(sorted.units, order.Length);
        for (int i = 0; i < order.Length; i++)
            sorted.units[i] = units[order[i].place];
        return sorted;
    }

    static long twoKeys(int first, int second) => ((long)first << 32) + second;

    static int directed(int key, bool ascending) => ascending ? key : -key;

    public QV_UnitStack sortByMoral(bool ascending) => sortBy(ascending, static (unit, ascending) => directed(unit.moral(true), ascending));

    public QV_UnitStack sortByMoralAndPowerIndex(DomainType domain, BattleRole battleRole, bool ascending) =>
        sortBy((domain, battleRole, ascending), static (unit, by) =>
            twoKeys(directed(unit.moral(true), by.ascending), directed(unit.powerIndex(by.domain, by.battleRole), by.ascending))
        );

    public QV_UnitStack sortByCF(DomainType domain, BattleRole battleRole, bool ascending) =>
        sortBy((domain, battleRole, ascending), static (unit, by) =>
            directed(unit.combatFactor(by.domain, by.battleRole, true), by.ascending)
        );

    public QV_UnitStack sortByIncomeProductionCost(bool ascending) =>
        sortBy(ascending, static (unit, ascending) => directed(unit.goldCost, ascending));

    /// <summary>Returns the units sorted by the names of their nations. Units without a nation come first.</summary>
    public QV_UnitStack sortByNation() => new(units.OrderBy(unit => unit.nation?.name ?? "", StringComparer.OrdinalIgnoreCase));

    public QV_UnitStack firstUnits(int number)
    {
        if (number >= count)
            return new(this);
        var front = new QV_UnitStack();
        for (int i = 0; i < number; i++)
            front.take(units[i], mayRepeat);
        return front;
    }

    /// <summary>Sorts the units by id, then shuffles them. So the result depends only on the units and the random numbers, not on the
    /// earlier order of the units.</summary>
    public void shuffle()
    {
        if (isEmpty)
            return;
        units.Sort(static (a, b) => a.id.CompareTo(b.id));
        ListUtil.shuffle(units);
    }

    public QV_UnitStack shuffled()
    {
        var copy = new QV_UnitStack(this);
        copy.shuffle();
        return copy;
    }

    public QV_Unit? randomUnit() => isEmpty ? null : units[SystemUtil.randomRange(0, count - 1)];

    /// <summary>A single number for the strength of the stack. Under a good leader each unit counts for more.</summary>
    public int powerIndex(BattleRole battleRole)
    {
        var domain = mainMoveDomain;
        int power = 0;
        if (leader(withoutIgnoredForBattle: true) is { } chief)
            power =
                (count - countFor(UnitCategoryType.Leader))
                * SharedData.stacPowerIndexSizeLeaderBonus
                * Math.Max(1, chief.moral(true) + chief.combatFactor(domain, battleRole, true));
        foreach (var unit in all)
            if (!unit.isLeader)
                power += unit.powerIndex(domain, battleRole);
        return power;
    }

    /// <summary>Whether the stack has so many more combat units than the enemy that it overruns the enemy without a battle.</summary>
    public bool superiorityCrush(QV_UnitStack? enemyUnit) =>
        enemyUnit is { isEmpty: false } && superiorityCrush(enemyUnit.countFor(UnitCategoryType.Combat));

    public bool superiorityCrush(int enemyCombatUnits) => countFor(UnitCategoryType.Combat) >= enemyCombatUnits * SharedData.unitCrushRatio;

    /// <summary>The average morale of the fighting units, plus the morale of the leader, minus 1 for each unit in panic.</summary>
    public int battleMoral(bool withModificator)
    {
        int moral = 0,
            fighting = 0;
        foreach (var unit in all)
        {
            if (!unit.isCombat || unit.hasModificatorEffect(ModificatorEffectType.UnitIgnoredForBattle))
                continue;
            moral += unit.moral(withModificator);
            fighting++;
        }
        return (int)MathF.Round(moral / (float)Math.Max(fighting, 1), MidpointRounding.ToEven)
            + (leader(withoutIgnoredForBattle: true)?.moral(true) ?? 0)
            - panicCount();
    }
}
