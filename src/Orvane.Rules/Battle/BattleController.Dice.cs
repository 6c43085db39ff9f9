using System.Globalization;

namespace Orvane.Rules;

public partial class BattleController
{
    Queue<int>? forcedDiceValues;

    public int diceResult { get; private set; }

    /// <summary>The results of all dice in the battle, in order. Null before the first one is rolled.</summary>
    public List<int>? dices { get; private set; }

    public void setDiceResult(int result)
    {
        diceResult = result;
        (dices ??= []).Add(result);
    }

    public bool hasForcedDiceResult => forcedDiceValues is { Count: > 0 };

    /// <summary>Removes and returns the next result that a card has fixed. Returns -1 when there is none.</summary>
    public int getForcedDiceResult() => hasForcedDiceResult ? Math.Clamp(forcedDiceValues!.Dequeue(), 0, SharedData.diceMaxValue) : -1;

    /// <summary>Rolls the next die, or takes the one that a card has fixed, and records it.</summary>
    public int throwDie()
    {
        int die = getForcedDiceResult();
        setDiceResult(die >= 0 ? die : SystemUtil.randomRange(0, SharedData.diceMaxValue));
        return diceResult;
    }

    // Interceptions and bombings ignore the dice that cards have fixed, since those are meant for ordinary battles.
    int throwRandomDie()
    {
        setDiceResult(SystemUtil.randomRange(0, SharedData.diceMaxValue));
        return diceResult;
    }

    /// <summary>Reads the dice that a card has fixed. If there are several such cards, only the last one counts, but all are used
    /// up.</summary>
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
