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
