namespace Orvane.Rules;

/// <summary>
/// Fights a battle step by step over the table: with people, computers or nobody watching. The battle phase starts it and
/// applies the record that it gives back; nothing of the region's ownership, points or gold is changed here.
/// </summary>
public sealed partial class BattleFight(ScenarioController sc, BattleController battle)
{
    /// <summary>To the end, with the cards that end with the battle put away.</summary>
    public Task<StatisticBattle> fight() => throw new NotImplementedException($"{sc.currentTurn} {battle.round}");
}
