namespace Orvane.Rules;

public sealed partial class QV_Card
{
    public bool updatePlayableState(ScenarioController? sc, BattleController? bc, GamePhaseType phaseType, bool ignoreCurrentPlayer) => throw new NotImplementedException();
    public bool updatePlayableState(ScenarioController? sc, BattleController? bc, bool ignoreCurrentPlayer) => throw new NotImplementedException();
    public void setPlayableState(bool playable) => isPlayable = playable;
    public bool evaluateConditions(ScenarioController? sc, BattleController? bc, bool checkAgain) => throw new NotImplementedException();
    public bool hasEffectsToApply(List<CardEffect>? effectList, ScenarioController? sc, BattleController? bc, int currentDelay) => throw new NotImplementedException();
    public bool hasEffectsToApply(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public void initForPlay(bool justPlayed, int curTurnNumber, int playOrder, GamePhaseType phase, QV_Player? currentPlayer) => throw new NotImplementedException();
    public CardEffect? getNextEffect(ScenarioController sc, BattleController? bc) => throw new NotImplementedException();
    public bool staysActive(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public bool staysActiveOnNextPhase(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public bool hasActiveEffects(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public bool hasActiveEffectsOnNextPhase(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public bool hasUpcomingEffects(int turnCount) => throw new NotImplementedException();

    /// <summary>Takes the card out of play. Where it goes is its owner's business.</summary>
    public void deactivate(ScenarioController? sc) => throw new NotImplementedException();
    public void onPhaseChanged() => justPlayed = false;
    public void onTurnChanged() => throw new NotImplementedException();
}
