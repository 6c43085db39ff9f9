namespace Orvane.App;

/// <summary>Lists the screens that phases open over the map. A phase whose screen is missing here is played by the computer.</summary>
sealed class WarScreens
{
    readonly Dictionary<GamePhaseType, Func<GameScene, GUIScene>> known = new()
    {
        // The screens for money, purchases, supply and the other phases without fights.
        [GamePhaseType.BeginTurn] = game => new GUIPhaseBeginTurn(game),
        [GamePhaseType.Summary] = game => new GUISummaryWindow(game),
        [GamePhaseType.Reinforcements] = game => new GUIPhaseReinforcements(game),
        [GamePhaseType.Income] = game => new GUIPhaseIncome(game),
        [GamePhaseType.Maintenance] = game => new GUIPhaseMaintenance(game),
        [GamePhaseType.Purchase] = game => new GUIPhasePurchase(game),
        [GamePhaseType.Supply] = game => new GUIPhaseSupply(game),
        [GamePhaseType.Replacement] = game => new GUIPhaseReplacement(game),
        [GamePhaseType.EndTurn] = game => new GUIPhaseEndTurn(game),
        [GamePhaseType.UnitDelivery] = game => new GUIPhaseUnitDelivery(game),

        // The screens for battles and sieges.
        [GamePhaseType.Battle] = game => new GUIBattle(game),
        [GamePhaseType.Siege] = game => new GUIPhaseSiege(game),
        [GamePhaseType.Breakthrough] = game => new GUIPhaseBreakthrough(game),
        [GamePhaseType.PreGroundBattle] = game => new GUIFightList(game),
        [GamePhaseType.PreNavalBattle] = game => new GUIFightList(game),
        [GamePhaseType.PreSiege] = game => new GUIFightList(game),
        [GamePhaseType.BattleAerialDetails] = game => new GUIBattleDetails(game),
        [GamePhaseType.BattleGroundDetails] = game => new GUIBattleDetails(game),
        [GamePhaseType.BattleNavalDetails] = game => new GUIBattleDetails(game),
        [GamePhaseType.SiegeDetails] = game => new GUISiegeDetails(game),
    };

    public void define(GamePhaseType phase, Func<GameScene, GUIScene> build) => known[phase] = build;

    public bool knows(GamePhaseType phase) => known.ContainsKey(phase);

    public GUIScene build(GamePhaseType phase, GameScene game) => known[phase](game);
}
