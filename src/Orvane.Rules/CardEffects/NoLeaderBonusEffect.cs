using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>This kind is read with its card, but never applied.</summary>
public sealed class NoLeaderBonusEffect : CardEffect
{
    public NoLeaderBonusEffect() => canBeAppliedInBattle = true;

    public CardPlaySide targetSide { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        targetSide = getEnumFromDict(record, "side", CardPlaySide.SideSelf);
}
