using System.Globalization;

namespace Orvane.Rules;

public partial class BattleController
{
    Queue<int>? forcedDiceValues;

    /// <summary>The last die.</summary>
    public int diceResult { get; private set; }

    /// <summary>Every die of the battle, in order; none before the first.</summary>
    public List<int>? dices { get; private set; }

    public void setDiceResult(int result)
    {
        diceResult = result;
        (dices ??= []).Add(result);
    }

    public bool hasForcedDiceResult => forcedDiceValues is { Count: > 0 };

    /// <summary>The next die that a card has fixed; -1 when there is none.</summary>
    public int getForcedDiceResult() => hasForcedDiceResult ? Math.Clamp(forcedDiceValues!.Dequeue(), 0, SharedData.diceMaxValue) : -1;

    /// <summary>The next die, fixed by a card or drawn, and on record.</summary>
    public int throwDie()
    {
        int die = getForcedDiceResult();
        setDiceResult(die >= 0 ? die : SystemUtil.randomRange(0, SharedData.diceMaxValue));
        return diceResult;
    }

    // Quick battles and bombings pass by what cards have fixed: those dice are meant for the battle on the ground.
    int throwRandomDie()
    {
        setDiceResult(SystemUtil.randomRange(0, SharedData.diceMaxValue));
        return diceResult;
    }

    /// <summary>The last card that fixes dice counts; all of them are used up.</summary>
    public void updateForcedDices()
    {
        if (globalModificators?.withEffect(ModificatorEffectType.BattleForceDices) is not { count: > 0 } forcing)
            return;
        if (forcing.last().strings is { } values)
            forcedDiceValues = new(values.Select(read).Where(value => value != -1));
        globalModificators.remove(ModificatorEffectType.BattleForceDices, force: true);

        static int read(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : -1;
    }
}
