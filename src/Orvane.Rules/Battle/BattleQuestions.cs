namespace Orvane.Rules;

/// <summary>Asks which unit of a side panics or takes a loss. If several units have to be chosen, the question is asked again for each of
/// them.</summary>
public abstract class BattleVictim(BattleController battle, BattleRole role, QV_UnitStack units, int count, string title) : Question
{
    public BattleController battle { get; } = battle;
    public BattleRole role { get; } = role;

    /// <summary>The units to choose from.</summary>
    public QV_UnitStack units { get; } = units;

    /// <summary>How many units are still to be chosen, including this one.</summary>
    public int count { get; } = count;

    /// <summary>The key of the title text.</summary>
    public string title { get; } = title;
    public QV_Unit? unit { get; private set; }
    public override bool isAnswered => unit != null;

    public bool choose(QV_Unit? unit)
    {
        if (!units.contains(unit))
            return false;
        this.unit = unit;
        return true;
    }

    public override void answerAtOnce() => choose(units.unitInFront);
}

public sealed class UnitToPanic(BattleController battle, BattleRole role, QV_UnitStack units, int count)
    : BattleVictim(battle, role, units, count, "Battle_Panic_Phase");

public sealed class UnitToHit(BattleController battle, BattleRole role, QV_UnitStack units, int count, DomainType domain)
    : BattleVictim(battle, role, units, count, "Battle_Lost_Phase")
{
    /// <summary>The domain of the units that were hit. Losses among aircraft are assigned first.</summary>
    public DomainType domain { get; } = domain;
}

/// <summary>Asks the winner of the manoeuvre test whether to fight at long or short range.</summary>
public sealed class RangeToFight(BattleController battle, BattleRole role) : Question
{
    public BattleController battle { get; } = battle;
    public BattleRole role { get; } = role;

    /// <summary>By how much long range would weaken each fleet in the next round.</summary>
    public (int attacker, int defender) losses { get; } = battle.lossesAtLongRange();
    public bool? longRange { get; private set; }
    public override bool isAnswered => longRange != null;

    public void choose(bool longRange) => this.longRange = longRange;

    public override void answerAtOnce() => choose(false);
}
