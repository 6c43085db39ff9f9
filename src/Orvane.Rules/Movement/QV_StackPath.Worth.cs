namespace Orvane.Rules;

// What the computer thinks of the path.
public partial class QV_StackPath
{
    static readonly DomainType[] domains = [DomainType.Air, DomainType.Land, DomainType.Sea, DomainType.Space];
    readonly Dictionary<DomainType, int> pObjectiveValue = [];

    public void setObjectiveValue(DomainType domain, int value)
    {
        if (domain == DomainType.None) return;
        foreach (var one in domain == DomainType.All ? domains : [domain]) pObjectiveValue[one] = value;
    }

    /// <summary>For all domains only when a single one has a value.</summary>
    public int objectiveValue(DomainType domain) => domain switch
    {
        DomainType.None => 0,
        DomainType.All => pObjectiveValue.Count == 1 ? pObjectiveValue.Values.First() : 0,
        _ => pObjectiveValue.GetValueOrDefault(domain),
    };

    public float rangeRatio => stack is null or { isEmpty: true } || rawCost < 1 ? 0 : (float)(objectiveValue(stack.mainMoveDomain) / rawCost);

    /// <summary>The strength of the stack, and of its friends there, against the enemy where the path ends or first fights.</summary>
    public float powerRatio(BattleRole battleRole, QV_UnitStack? auxStack)
    {
        if (stack is null or { isEmpty: true } || objective is null) return 0;
        var field = firstRegionWithState(RegionState.MoveSelectedBattle) ?? objective;
        var side = GM.nationSides.sideFor(stack.nation);
        var enemies = field.unitsEnemy(side, false);
        if (enemies.isEmpty) return 0;
        return new QV_UnitStack(stack).addUnit(field.unitsAllied(side, false)).addUnit(auxStack).powerRatio(enemies, battleRole);
    }

    public int attackPenalty() => 0;
    public int defenseBonus() => 0;
}
