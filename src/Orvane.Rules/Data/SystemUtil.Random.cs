namespace Orvane.Rules;

public static partial class SystemUtil
{
    // The random numbers for menus and tools when there is no war.
    static readonly GameChance withoutGame = new();

    static GameChance chance => GM.isSeated ? GM.scenarioController.chance : withoutGame;

    /// <summary>Random numbers for sounds, sparkle and rolling dice. Never use them for rules, because
    /// a replay would end differently.</summary>
#pragma warning disable RS0030 // this is the place that the ban points to
    public static Random looks => Random.Shared;
#pragma warning restore RS0030

    public static void initRNG(int seed, long draws = 0) => chance.seedRules(seed, draws);

    public static void initIds(int seed, long draws = 0) => chance.seedIds(seed, draws);

    /// <summary>Fixes the next random numbers: they will be these values, in this order.</summary>
    public static void forceRNG(List<int>? values) => chance.force(values);

    /// <summary>A random number from `min` to `max`, both included.</summary>
    public static int randomRange(int min, int max) => chance.range(min, max);

    public static float randomRange(float min, float max) => chance.range(min, max);

    public static bool shouldBeDone(int percent) => percent >= 0 && (percent >= 100 || percent >= randomRange(1, 100));

    /// <summary>The id for an object that is created during a war. The same war always creates the same ids.</summary>
    public static Guid newGuid() => (isOutsideTheWar ? withoutGame : chance).newGuid();

    [ThreadStatic]
    static bool isOutsideTheWar;

    /// <summary>Runs code that creates objects only to show something, for example the saves in a list. These objects do not use up ids of the
    /// running war.</summary>
    public static T outsideTheWar<T>(Func<T> work)
    {
        bool before = isOutsideTheWar;
        isOutsideTheWar = true;
        try
        {
            return work();
        }
        finally
        {
            isOutsideTheWar = before;
        }
    }
}
