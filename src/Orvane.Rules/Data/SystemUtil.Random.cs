namespace Orvane.Rules;

public static partial class SystemUtil
{
    // Menus and tools draw from this one, before any game is seated.
    static readonly GameChance withoutGame = new();

    static GameChance chance => GM.isSeated ? GM.scenarioController.chance : withoutGame;

    /// <summary>For sounds, sparkle and rolling die faces. Never for rules: a replay would end differently.</summary>
#pragma warning disable RS0030 // this is the place that the ban points to
    public static Random looks => Random.Shared;
#pragma warning restore RS0030

    public static void initRNG(int seed, long draws = 0) => chance.seedRules(seed, draws);

    public static void initIds(int seed, long draws = 0) => chance.seedIds(seed, draws);

    /// <summary>These come first, in order, as they are.</summary>
    public static void forceRNG(List<int>? values) => chance.force(values);

    /// <summary>Both bounds included.</summary>
    public static int randomRange(int min, int max) => chance.range(min, max);

    public static float randomRange(float min, float max) => chance.range(min, max);

    public static bool shouldBeDone(int percent) => percent >= 0 && (percent >= 100 || percent >= randomRange(1, 100));

    /// <summary>The id of something made in play. The same war gives the same ids.</summary>
    public static Guid newGuid() => (isOutsideTheWar ? withoutGame : chance).newGuid();

    [ThreadStatic]
    static bool isOutsideTheWar;

    /// <summary>For records that are read only to be listed: what is made for them must not move the ids of the running war.</summary>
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
