using System.Collections;

namespace Orvane.Rules;

public abstract partial class CardEffect
{
    public bool activationDiceRollSuccess => onDiceRoll && diceLaunched && diceResult >= minDice && diceResult <= maxDice;
    public bool activationDiceRollFailed => onDiceRoll && diceLaunched && (diceResult < minDice || diceResult > maxDice);
    public bool diceLaunched => diceResult != -1;

    public bool lastsMoreThanOneTurn => duration?.spansSeveralTurns ?? false;
    public bool spansSeveralTurns => lastsMoreThanOneTurn;

    public ChoiceType targetChoiceType =>
        targetChoice is null || !targetChoice.isValid ? ChoiceType.NoChoice
        : forceRandomTargetChoice ? ChoiceType.RandomChoice
        : targetChoice.type;

    public bool canBeApplied(ScenarioController? sc, BattleController? bc, CardEffectTargetType prevTargetType, bool delayed, bool reapplying) =>
        throw new NotImplementedException();
    public List<UserSelectionRequest>? init(IList? previousTargets) => throw new NotImplementedException();
    public bool onSelectionsComplete() => throw new NotImplementedException();
    public List<CardEffectGUIFeedback>? apply(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public bool staysActive(ScenarioController? sc, BattleController? bc, out int testDice) => throw new NotImplementedException();
    public bool staysActiveOnNextPhase(ScenarioController? sc, BattleController? bc) => throw new NotImplementedException();
    public List<CardEffectGUIFeedback> deactivate(ScenarioController sc, BattleController? bc) => throw new NotImplementedException();

    public void reset()
    {
        applied = false;
        diceResult = -1;
    }

    public void setDiceResult(int dice) => diceResult = dice;

    public void onTurnChanged() => duration?.onTurnChanged();

    public int lockActivationTest() => ++activationTestLock;

    public int unlockActivationTest() => activationTestLock > 0 ? --activationTestLock : 0;
}
