using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Cards may contain this effect, but the game never applies it.</summary>
public sealed class NoLeaderBonusEffect : CardEffect
{
    public NoLeaderBonusEffect() => canBeAppliedInBattle = true;

    public CardPlaySide targetSide { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        targetSide = getEnumFromDict(record, "side", CardPlaySide.SideSelf);
}
