namespace Orvane.Rules;

/// <summary>A named set of inclinations, each from 0 to 1. The weaker the computer plays, the less it keeps to most of them.</summary>
public class AI_Role
{
    const float doubt = 0.5f,
        leastAppeal = 1.51f,
        strongAppeal = 1.95f;

    const int looksOfFew = 3,
        looksOfMany = 30;

    /// <summary>So many men look more closely.</summary>
    public const int manyEyes = 12;

    readonly QV_Player? player;
    float _weightLikeAttack = 0.5f,
        _weightLikeTension = 0.5f,
        _weightLikeConquest = 0.5f;
    float _weightLikeFoolishness = 0.5f,
        _weightLikeSpread = 0.5f,
        _weightLikeMoving = 0.5f;

    public string roleName { get; }

    /// <param name="player">Whose level decides how closely the role is kept.</param>
    public AI_Role(string roleName = "default", QV_Player? player = null)
    {
        (this.roleName, this.player) = (roleName, player);
        if (roleName != "notsupplied")
            return;
        (_weightLikeConquest, _weightLikeFoolishness, _weightLikeSpread, weightLikeEnemyIncome) = (0, 1, 1, 0);
    }

    // Every read draws once, also at the highest level: the same war has the same draws.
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

    /// <summary>Whoever plays that role is to stay where he is, at every level. Asking draws nothing.</summary>
    public bool neverMoves => _weightLikeMoving == 0;

    public float weightLikeTransport { get; set; }
    public float weightLikeCombatSupport { get; set; }
    public float weightLikeEnemyIncome { get; set; } = 0.2f;

    /// <summary>Whether he sees today what there is to win and to lose: attack, conquest and the front have to appeal to him together, on
    /// average of a few looks at the map. Expert and Voluntary always see it, Basic more often than not, a Novice hardly ever. The leader
    /// of a large army looks so closely that only a Novice overlooks it. So does everybody when the capital is at stake, and even a Novice
    /// when a person is about to win: his first war would be over in five turns.</summary>
    public bool isAlert(int men = 0) =>
        appeals(men >= manyEyes ? looksOfMany : looksOfFew, leastAppeal) || isNovice && AI_Tactic.isPersonNearVictory;

    bool isNovice => GM.sc.aiLevel(player) == DifficultyLevelType.Novice;

    /// <summary>Whether he sees what only the best do: an Expert always, Voluntary now and then, the others hardly ever.</summary>
    public bool isKeen() => appeals(looksOfFew, strongAppeal);

    bool appeals(int looks, float least)
    {
        float appeal = 0;
        for (int look = 0; look < looks; look++)
            appeal += weightLikeAttack + weightLikeConquest + weightLikeTension;
        return appeal >= least * looks;
    }

    /// <summary>How much stronger than the enemy somebody has to be before he attacks.</summary>
    public float engageBattleMinPowerRatio { get; set; } = 1;

    float read(float stored, float atMost) => Math.Clamp(stored + getDifficultyRandomness(-doubt, atMost), 0, 1);

    public float getDifficultyRandomness(float minValue, float maxValue)
    {
        float levels = Math.Max(1, Enum.GetValues<DifficultyLevelType>().Length - 1);
        return (levels - (int)GM.sc.aiLevel(player)) / levels * SystemUtil.randomRange(minValue, maxValue);
    }

    /// <summary>The prudent want up to three times the enemy's strength, the foolhardy none at all.</summary>
    public void compute()
    {
        float first = weightLikeFoolishness,
            second = weightLikeFoolishness;
        engageBattleMinPowerRatio = first >= 0.5f ? between(1, 0, (second - 0.5f) * 2) : between(3, 1, second * 2);
    }

    /// <summary>How many steps towards its aim somebody with that move range may take in one turn.</summary>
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
