namespace Orvane.Rules.Tests;

public static partial class CardWar
{
    // Parts that many records have in common, by the name that stands for them after a "$".
    static readonly Dictionary<string, string> common = new()
    {
        ["redStacks"] = """ "targetType": "Stacks", $all, "stackSelection": { "stacksSide": "@RedSide", "minSize": 1, "maxSize": 99 } """,
        ["redUnits"] = """ "targetType": "Units", $all, "unitSelection": { "combatUnits": ["@Guard", "@Hussars"] } """,
        ["all"] = """ "targetChoice": { "choiceType": "NoChoice" } """,
        ["foes"] = """ "engagedUnitsSelection": { "targetStack": "SideOpponent" } """,
        ["add2"] = """ "valueChange": { "type": "Add", "value": 2 } """,
        ["north"] = """ { "zoneType": "Regions", "regions": ["@Home", "@Glen"] } """,
        ["south"] = """ { "zoneType": "Regions", "regions": ["@Keep", "@Moor"] } """,
    };

    public static string withCommon(string record) =>
        common.Aggregate(record, (text, one) => text.Replace($"${one.Key}", one.Value)).Trim();

    /// <param name="duration">Empty for none.</param>
    /// <param name="more">Further keys of the effect, beside its parameters.</param>
    public static string effect(string kind, string parameters = "", string duration = "", string more = "")
    {
        string text = withCommon(parameters);
        if (duration != "")
            text = $$"""{{text}}{{(text == "" ? "" : ",")}} "duration": { "type": "{{duration}}", "numberTurns": 2 }""";
        return $$"""{ "type": "{{kind}}", {{more}} "effectParameters": { {{text}} } }""";
    }

    /// <summary>The record of a card in the hand of its side.</summary>
    public static string card(string name, string side, string phase, params string[] effects) =>
        $$"""
            { "id": "@{{name}}", "name": "{{name}}", "sideId": "@{{side}}Side", "inHandAtStart": true, "playablePhases": ["{{phase}}"], "effects": [{{string.Join(
                ", ",
                effects
            )}}] }
            """;

    public static string inDeck(string name) =>
        $$"""{ "id": "@{{name}}", "name": "{{name}}", "sideId": "@RedSide", "deckPosition": 1, "effects": [{{effect("CE_Null")}}] }""";

    public static async Task play(ScenarioController sc, string name, BattleController? bc = null)
    {
        var card = sc.cards[idOf(name)]!;
        var player = sc.players.with(card.side)!;
        sc.cards.updatePlayableCards(player, sc, bc, sc.phases.currentPhaseType);
        Assert.True(card.isPlayable, $"{name} cannot be played");
        // Some mistakes of effects are only logged.
        Debugger.divert((type, text) => Assert.True(type != LogType.Error, text));
        await new CardPlay(sc).playCard(player, card, bc);
        Assert.Empty(sc.checkPlaces());
    }

    /// <summary>Begins the battle in the March. For a pursuit, Blue's soldiers are in panic.</summary>
    public static BattleController fight(ScenarioController sc, bool pursuit = false)
    {
        sc.regions.lastBattleRegion = sc.regions[idOf("March")];
        var bc = new BattleController(sc);
        if (pursuit)
            run(sc, bc);
        return bc;
    }

    public static void run(ScenarioController sc, BattleController bc)
    {
        while (bc.currentBattlePhase != BattlePhaseType.CancelDamages)
            bc.updateBattlePhase();
        foreach (string name in new[] { "Sentry", "Picket" })
            sc.units[idOf(name)]!.isInPanic = true;
        while (bc.currentBattlePhase != BattlePhaseType.Rout)
            bc.updateBattlePhase();
    }
}
