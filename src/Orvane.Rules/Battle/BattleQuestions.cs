namespace Orvane.Rules;

/// <summary>One unit of a side has to suffer. Asked again for every panic and every loss.</summary>
public abstract class BattleVictim(BattleController battle, BattleRole role, QV_UnitStack units, int count, string title) : Question
{
    public BattleController battle { get; } = battle;
    public BattleRole role { get; } = role;

    /// <summary>The units on offer.</summary>
    public QV_UnitStack units { get; } = units;

    /// <summary>How many are still to be chosen, this one included.</summary>
    public int count { get; } = count;

    /// <summary>Text key.</summary>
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
    /// <summary>Where the hits came in: losses from the air are dealt out first.</summary>
    public DomainType domain { get; } = domain;
}

/// <summary>The winner of the manoeuvre test keeps his distance, or closes in.</summary>
public sealed class RangeToFight(BattleController battle, BattleRole role) : Question
{
    public BattleController battle { get; } = battle;
    public BattleRole role { get; } = role;
    public bool? longRange { get; private set; }
    public override bool isAnswered => longRange != null;

    public void choose(bool longRange) => this.longRange = longRange;

    public override void answerAtOnce() => choose(false);
}
