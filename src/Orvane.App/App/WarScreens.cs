namespace Orvane.App;

/// <summary>Lists every screen that opens over the map, by the name that phases and menus use. A phase whose screen is missing
/// here is played by the computer.</summary>
sealed class WarScreens
{
    readonly Dictionary<string, Func<GameScene, GUIScene>> known = [];

    public WarScreens()
    {
        // The turn: money, purchases, supply, summaries.
        define(game => new GUIPhaseBeginTurn(game));
        define(SharedData.guiPhaseScenePrefix + "PhaseSummary", game => new GUISummaryWindow(game));
        define(SharedData.guiPhaseScenePrefix + "PhaseReinforcement", game => new GUIPhaseReinforcements(game));
        define(game => new GUIPhaseIncome(game));
        define(game => new GUIPhaseMaintenance(game));
        define(game => new GUIPhasePurchase(game));
        define(game => new GUIPhaseSupply(game));
        define(game => new GUIPhaseReplacement(game));
        define(game => new GUIPhaseEndTurn(game));
        define(game => new GUIEndGame(game));
        define(game => new GUIPhaseUnitDelivery(game));

        // Battles and sieges.
        define("SZun_GUIPhaseBattle", game => new GUIBattle(game));
        define(game => new GUIPhaseSiege(game));
        define(game => new GUIPhaseBreakthrough(game));
        foreach (string list in (ReadOnlySpan<string>)["PreGroundBattle", "PreNavalBattle", "PreSiege"])
            define("SZun_GUIPhase" + list, game => new GUIFightList(game));
        foreach (string element in (ReadOnlySpan<string>)["Aerial", "Ground", "Naval"])
            define($"SZun_GUIPhase{element}BattleDetails", game => new GUIBattleDetails(game));
        define("SZun_GUIPhaseSiegeDetails", game => new GUISiegeDetails(game));

        // A screen that is opened by a key and not by a phase.
        define(ScreenNames.sceneNameGUIAIConfigPath, game => new GUIAIConfigPath(game));
    }

    /// <summary>Registers a screen under the name of its class.</summary>
    public void define<T>(Func<GameScene, T> build)
        where T : GUIScene => define(nameOf<T>(), build);

    public void define(string name, Func<GameScene, GUIScene> build) => known[name] = build;

    public static string nameOf<T>()
        where T : GUIScene => "SZun_" + typeof(T).Name;

    public bool knows(string name) => known.ContainsKey(name);

    public GUIScene build(string name, GameScene game)
    {
        var screen = known[name](game);
        screen.name = name;
        return screen;
    }
}
