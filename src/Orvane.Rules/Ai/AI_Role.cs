namespace Orvane.Rules;

/// <summary>A named set of inclinations, each from 0 to 1. The lower the computer's level, the
/// more it deviates from most of them.</summary>
public class AI_Role
{
    const float doubt = 0.5f,
        leastAppeal = 1.51f,
        strongAppeal = 1.95f;

    const int looksOfFew = 3,
        looksOfMany = 30;

    /// <summary>A leader with at least this many units overlooks less: see `isAlert`.</summary>
    public const int manyEyes = 12;

    readonly QV_Player? player;
    float _weightLikeAttack = 0.5f,
        _weightLikeTension = 0.5f,
        _weightLikeConquest = 0.5f;
    float _weightLikeFoolishness = 0.5f,
        _weightLikeSpread = 0.5f,
        _weightLikeMoving = 0.5f;

    public string roleName { get; }

    /// <param name="player">The player whose level decides how closely the role is followed.</param>
    public AI_Role(string roleName = "default", QV_Player? player = null)
    {
        (this.roleName, this.player) = (roleName, player);
        if (roleName != "notsupplied")
            return;
        (_weightLikeConquest, _weightLikeFoolishness, _weightLikeSpread, weightLikeEnemyIncome) = (0, 1, 1, 0);
    }

    // Every read of an inclination takes one random number, even at the highest level, so that the computer's level does not change how
    // many are taken.
    public float weightLikeAttack
    {
        get => read(_weightLikeAttack, 0);
        set => _weightLikeAttack = value;
    }
    public float weightLikeTension
    {
        get => read(_weightLikeTension, 0);
        set => _weightLikeTension = value;
    }
    public float weightLikeConquest
    {
        get => read(_weightLikeConquest, 0);
        set => _weightLikeConquest = value;
    }
    public float weightLikeSpread
    {
        get => read(_weightLikeSpread, 0);
        set => _weightLikeSpread = value;
    }
    public float weightLikeFoolishness
    {
        get => read(_weightLikeFoolishness, doubt);
        set => _weightLikeFoolishness = value;
    }
    public float weightLikeMoving
    {
        get => read(_weightLikeMoving, doubt);
        set => _weightLikeMoving = value;
    }

    /// <summary>Whether units with this role must always stay where they are. Takes no random number.</summary>
    public bool neverMoves => _weightLikeMoving == 0;

    public float weightLikeTransport { get; set; }
    public float weightLikeCombatSupport { get; set; }
    public float weightLikeEnemyIncome { get; set; } = 0.2f;

    /// <summary>Whether a leader notices this turn what can be won or lost. The answer is partly random: Expert and Voluntary always notice
    /// it, Basic mostly, Novice hardly ever. A leader with at least `manyEyes` units notices more, so that only a Novice may still overlook
    /// something. Callers also pass `manyEyes` when much is at stake, such as the capital. When a human player is about to win, a Novice
    /// notices everything too, because otherwise a beginner's first war would be over too soon.</summary>
    public bool isAlert(int men = 0) =>
        appeals(men >= manyEyes ? looksOfMany : looksOfFew, leastAppeal) || isNovice && AI_Tactic.isPersonNearVictory;

    bool isNovice => GM.sc.aiLevel(player) == DifficultyLevelType.Novice;

    /// <summary>Whether a leader notices what only the best computer players notice: an Expert always does, the other levels hardly
    /// ever.</summary>
    public bool isKeen() => appeals(looksOfFew, strongAppeal);

    bool appeals(int looks, float least)
    {
        float appeal = 0;
        for (int look = 0; look < looks; look++)
            appeal += weightLikeAttack + weightLikeConquest + weightLikeTension;
        return appeal >= least * looks;
    }

    /// <summary>How many times as strong as the enemy an army must be to attack.</summary>
    public float engageBattleMinPowerRatio { get; set; } = 1;

    float read(float stored, float atMost) => Math.Clamp(stored + getDifficultyRandomness(-doubt, atMost), 0, 1);

    public float getDifficultyRandomness(float minValue, float maxValue)
    {
        float levels = Math.Max(1, Enum.GetValues<DifficultyLevelType>().Length - 1);
        return (levels - (int)GM.sc.aiLevel(player)) / levels * SystemUtil.randomRange(minValue, maxValue);
    }

    /// <summary>Sets `engageBattleMinPowerRatio`: from 3 for the most careful role to 0 for the most reckless one.</summary>
    public void compute()
    {
        float first = weightLikeFoolishness,
            second = weightLikeFoolishness;
        engageBattleMinPowerRatio = first >= 0.5f ? between(1, 0, (second - 0.5f) * 2) : between(3, 1, second * 2);
    }

    /// <summary>How many steps of its path a group with this move range may take in one turn.</summary>
    public float getMaxMoveRangeAllowed(float moveRange)
    {
        float first = weightLikeMoving,
            second = weightLikeMoving;
        return first < 0.5f
            ? Math.Clamp(MathF.Ceiling(moveRange * 2 * second), 0, moveRange)
            : moveRange + Math.Clamp(MathF.Ceiling(moveRange * (2 * second - 1)), 0, moveRange);
    }

    internal static float between(float a, float b, float share) => a + (b - a) * Math.Clamp(share, 0, 1);

    public void loadParameter(string parameterName, string parameterValue)
    {
        float weight = getParameterWeight(parameterValue);
        switch (parameterName)
        {
            case "percentageLikeAttack":
                _weightLikeAttack = weight;
                break;
            case "percentageLikeTension":
                _weightLikeTension = weight;
                break;
            case "percentageLikeConquest":
                _weightLikeConquest = weight;
                break;
            case "percentageLikeFoolishness":
                _weightLikeFoolishness = weight;
                break;
            case "percentageLikeSpread":
                _weightLikeSpread = weight;
                break;
            case "percentageLikeMoving":
                _weightLikeMoving = weight;
                break;
            case "percentageLikeTransport":
                weightLikeTransport = weight;
                break;
            case "percentageLikeCombatSupport":
                weightLikeCombatSupport = weight;
                break;
            case "percentageLikeEnemyIncome":
                weightLikeEnemyIncome = weight;
                break;
            default:
                Debugger.LogWarning($"[AI Profile] '{parameterName}' not parsed");
                break;
        }
    }

    public float getParameterWeight(string parameter) => Math.Clamp(ParserUtil.toFloat(parameter, 0) * 0.01f, 0, 1);

    public override string ToString() => roleName;
}
