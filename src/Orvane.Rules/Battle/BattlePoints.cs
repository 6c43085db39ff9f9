namespace Orvane.Rules;

/// <summary>The victory points for the battle itself, with one number for each reason. The winner gets them, and the loser loses as
/// many.</summary>
public sealed record BattlePoints(int steps, int leader, int largeEnemy, int cards)
{
    const int ofLargeEnemy = 3;

    /// <summary>An enemy with at least this many units counts as large.</summary>
    public const int largeArmy = 6;

    public static readonly BattlePoints none = new(0, 0, 0, 0);

    public int sum => steps + leader + largeEnemy + cards;

    /// <summary>The points for defeating a large enemy. Aircraft alone get none. They do not drive the enemy away, so a bomber could earn
    /// these points from the same army in every turn.</summary>
    public static int forLargeEnemy(int ownOnTheGround, int enemiesOnTheGround) =>
        ownOnTheGround > 0 && enemiesOnTheGround >= largeArmy ? ofLargeEnemy : 0;
}
