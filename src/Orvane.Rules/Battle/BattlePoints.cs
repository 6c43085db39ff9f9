namespace Orvane.Rules;

/// <summary>The victory points of the battle itself, which the winner takes and the loser pays, by what they are for.</summary>
public sealed record BattlePoints(int steps, int leader, int largeEnemy, int cards)
{
    const int ofLargeEnemy = 3;

    /// <summary>From so many units on an enemy counts as large.</summary>
    public const int largeArmy = 6;

    public static readonly BattlePoints none = new(0, 0, 0, 0);

    public int sum => steps + leader + largeEnemy + cards;

    /// <summary>Aircraft alone drive nobody away: a bomber would win these points from the same army turn after turn.</summary>
    public static int forLargeEnemy(int ownOnTheGround, int enemiesOnTheGround) =>
        ownOnTheGround > 0 && enemiesOnTheGround >= largeArmy ? ofLargeEnemy : 0;
}
