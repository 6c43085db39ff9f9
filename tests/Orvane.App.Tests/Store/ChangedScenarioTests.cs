using Orvane.Rules;
using static Orvane.App.Tests.StoreTests;

namespace Orvane.App.Tests;

/// <summary>Tests new versions of a scenario that lack something which saved wars refer to.</summary>
[Collection("program")]
public class ChangedScenarioTests
{
    /// <summary>The archive of the scenario, in which one item has another id, as if it had been replaced.</summary>
    static byte[] without(string file, string key, string name) =>
        SomeShelf.archive("Strait", (_, text) => text.Replace(idOf(file, key, name), "12121212-3434-5656-7878-909090909090"));

    static string idOf(string file, string key, string name) =>
        ((List<object?>)ParserUtil.load(Path.Combine(PathGameData.pathToDefaultScenarios, "Tutorial", file))![key]!)
            .OfType<Dictionary<string, object?>>()
            .Where(one => ParserUtil.getStringFromDict(one, "name", "") == name)
            .Select(one => ParserUtil.getStringFromDict(one, "id", ""))
            .First();

    static void offer(PlayedProgram play, SmallStore server, string version, byte[] archive)
    {
        server.offer(SomeShelf.product("Strait", version));
        server.put("Strait", archive);
        play.program.store.updateProductList();
        wait(
            play,
            () => play.program.store.getProductFromName("Strait") is { storeVersionNumber: var known } && known == version,
            "it is offered"
        );
    }

    static GUIMessageBox question(PlayedProgram play)
    {
        wait(play, () => play.hand.stage.screens.top is GUIMessageBox, "somebody asks");
        play.hand.run(.5f);
        return (GUIMessageBox)play.hand.stage.screens.top!;
    }

    [Fact]
    public void An_update_that_would_damage_a_saved_war_asks_first() =>
        visit(
            (play, server) =>
            {
                var product = fetchStrait(play, server);
                play.hand.play(() => play.program.launchNewGame("Strait"));
                play.playUntil(GamePhaseType.LandMovement);
                play.hand.play(() => play.program.backToMainMenu(withSave: true));

                // The installed version stays until the player agrees.
                offer(play, server, "2", without("regions.json", "regions", "Osterlee"));
                play.program.store.updateProduct(product);
                Assert.Contains("Osterlee", question(play).message);
                play.hand.tap(Keys.Escape);
                play.hand.run(.5f);
                Assert.Equal(("1", true), (product.localVersionNumber, product.updateAvailable));
                play.program.store.updateProduct(product);
                question(play);
                play.hand.tap(Keys.Enter);
                wait(play, () => product.localVersionNumber == "2", "it is installed");

                // The war then opens after another question, and its old state is kept under a name of its own.
                using (play.hand.stage.loop.hold())
                    _ = play.program.continueWar();
                Assert.Contains(L.str("ScenarioGap_Regions", 1), question(play).message);
                play.hand.tap(Keys.Enter);
                play.hand.runUntil(() => play.program.war is { scene: not null });
                Assert.Contains(SavedGames.all(), save => !PathGameData.isAutosave(save.name));
                play.hand.play(() => play.program.backToMainMenu());

                // Without its sides the war cannot be played.
                offer(play, server, "3", without("nations.json", "nationSides", "Velmar"));
                play.program.store.updateProduct(product);
                question(play);
                play.hand.tap(Keys.Enter);
                wait(play, () => product.localVersionNumber == "3", "it is installed");
                using (play.hand.stage.loop.hold())
                    _ = play.program.continueWar();
                Assert.Contains(L.str("ScenarioGap_Sides", 1), question(play).message);
                play.hand.tap(Keys.Enter);
                play.hand.run(1);
                Assert.Null(play.program.war);
            }
        );

    [Fact]
    public void An_update_loaded_during_a_war_is_installed_at_the_next_start() =>
        visit(
            (play, server) =>
            {
                var product = fetchStrait(play, server);
                play.hand.play(() => play.program.launchNewGame("Strait"));
                offer(play, server, "2", SomeShelf.archive("Strait"));
                play.program.store.updateProduct(product);
                wait(play, () => ScenarioFolders.kept().Any(), "it is ready");
                play.hand.play(play.program.quit);
                Assert.Equal("1", product.localVersionNumber);

                using var next = new PlayedProgram(
                    new(new StageRoot(new NoPictures(), GameTheme.theme)),
                    program => program.store = new(program, SomeShelf.settings(server)),
                    folder: PathGameData.dataRoot
                );
                wait(next, () => next.program.store.getProductFromName("Strait")?.localVersionNumber == "2", "it is installed");
                Assert.Empty(ScenarioFolders.kept());
            }
        );
}
