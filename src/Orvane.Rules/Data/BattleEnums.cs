namespace Orvane.Rules;

public enum BattleType
{
    None,
    Ground,
    Naval,
    AerialAAInterception,
    AerialInterceptorInterception,
    AerialBombing,
}

public enum BattleRole
{
    None,
    Attacker,
    Defender,
    Both,
}

public enum BattlePhaseType
{
    Start,
    SyncRound,
    AsyncRound,
    Rout,
    Panic,
    Death,
    Pursuit,
    Elimination,
    LeaderLoss,
    RetreatWithoutBattle,
    ManeuverTest,
    PlayCards,
    PlayPursuitCards,
    CancelDamages,
    NoValidTarget,
}

public enum AsyncRoundStep
{
    None,
    First,
    Second,
}

public enum AttackResultType
{
    None,
    Hit,
    Panic,
    Fail,
}

public enum BattleDamageType
{
    None,
    StepLoss,
    Panic,
    PanicOrStepLoss,
}

public enum LossDistribution
{
    None,
    Random,
    LowestMorale,
}

/// <summary>A die by its number of faces.</summary>
public enum DiceType
{
    DICE_Undefined,
    DICE_1D1,
    DICE_1D2,
    DICE_1D3,
    DICE_1D4,
    DICE_1D5,
    DICE_1D6,
    DICE_1D7,
    DICE_1D8,
    DICE_1D9,
    DICE_1D10,
    DICE_1D11,
    DICE_1D12,
    DICE_1D13,
    DICE_1D14,
    DICE_1D15,
    DICE_1D16,
    DICE_1D17,
    DICE_1D18,
    DICE_1D19,
    DICE_1D20,
}
