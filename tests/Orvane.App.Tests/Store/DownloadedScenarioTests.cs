using System.IO.Compression;
using Orvane.Rules;
using static Orvane.App.Tests.StoreTests;

namespace Orvane.App.Tests;

/// <summary>Tests Ember Coast, a scenario like those of other authors: it has flags, icons, texts and money of its own.</summary>
[Collection("program")]
public class DownloadedScenarioTests
{
    const string name = "EmberCoast";

    [Fact]
    public void A_downloaded_scenario_shows_its_own_flags_icons_and_words() =>
        visit(
            (play, server) =>
            {
                using MemoryStream archive = new();
                ZipFile.CreateFromDirectory(PlayedProgram.otherWar(name), archive, CompressionLevel.Fastest, includeBaseDirectory: true);
                server.offer(SomeShelf.product(name));
                server.put(name, archive.ToArray());
                play.program.userProfile.showDLDontLeaveAppAlert = false;
                openMenu(play);
                var product = theProduct(play, name);
                fetch(play, product);
                Assert.True(product.installed);

                play.start("new", name);
                play.playUntil(GamePhaseType.LandMovement);
                var (union, tolvey) = (play.sc.nationSides[0]!, play.sc.nationSides[0]!.nations[1]);
                string[] shown =
                [
                    SideLooks.of(union).flag!,
                    SideLooks.of(tolvey).flag!,
                    Icons.path("supply"),
                    Icons.path("siege"),
                    Icons.path("gold"),
                    Icons.path("tension"),
                ];
                Assert.Equal(
                    ["bre-flag.png", "tol-flag.png", "icon-supply.png", "icon-siege.png", "salt.png", "tension.png"],
                    shown.Select(Path.GetFileName)
                );
                Assert.Equal(("Sacks of salt: 8", "the Union"), (Money.sum("8"), L.phraseOf(union)));
                string treasury = $"Treasury\n\nSacks of salt: {play.sc.players.current!.treasury}";
                Assert.Contains(play.scene.hud.all<HUDFigure>(), figure =>
                    figure.tipContent?.Invoke() is Label tip && tip.text == treasury
                );
                play.scene.hud.log.tell(WarReport.cardPlayed(L.phraseOf(union), play.sc.cards.First(), isAway: false));
                Assert.StartsWith("The Union ", play.scene.hud.log.texts[0]);

                play.hand.play(() => play.program.backToMainMenu());
                var listed = SavedGames.scenarioOf(SavedGames.all()[0]).sides;
                Assert.Equal(["Union", "League of Ash"], listed.Select(side => side.name));
                Assert.Equal(["bre-flag.png", "kes-flag.png"], listed.Select(side => Path.GetFileName(SideLooks.of(side).flag)));
            }
        );

    [Fact]
    public void A_scenario_can_have_sides_that_no_person_plays()
    {
        using var play = new PlayedProgram(new(new StageRoot(new NoPictures(), GameTheme.theme)));
        string folder = PathGameData.pathToDownloadedScenario(name),
            sides = Path.Combine(folder, PathGameData.nationsDataFileName);
        SystemUtil.copyDir(PlayedProgram.otherWar(name), folder, false, true, false);
        // The file of players also names a neutral side, which is missing from the order of turns. The first side in that order is only for
        // the computer.
        File.WriteAllText(
            sides,
            File.ReadAllText(sides)
                .Replace("\"nationSides\": [", $$"""  "nationSides": [{ "id": "{{Guid.NewGuid()}}", "neutral": true }, """)
                .Replace("\"name\": \"Union\"", "\"name\": \"Union\", \"aiOnly\": true")
        );
        var sc = new ScenarioController { userProfile = play.program.userProfile };
        Assert.True(new NewWar(name).prepare(sc));
        File.WriteAllText(
            Path.Combine(folder, PathGameData.playersDataFileName),
            ParserUtil.encode(
                new()
                {
                    ["players"] = sc
                        .nationSides.Select(side => new QV_Player(side.id) { nationSide = side }.toDictionary())
                        .ToList<object?>(),
                }
            )
        );
        Assert.True(new NewWar(name).prepare(sc));
        Assert.Equal((3, 2), (sc.players.count, sc.playersInOrder.Count()));
        Assert.Equal("League", Assert.Single(sc.players, player => player.isHuman).name);
        Assert.True(new NewWar(name) { players = [.. sc.playersInOrder] }.prepare(sc));
    }

    [Fact, Trait("Category", "Pictures")]
    public void Pictures() =>
        PlayedProgram.draw(play =>
        {
            play.start("new", name);
            play.playUntil(GamePhaseType.LandMovement);
            play.hand.run(1);
            Studio.save("other-war");
            play.scene.hud.info.show(play.sc.structures.First(town => town.name == "Brill"), play.scene);
            play.hand.run(.5f);
            Studio.save("other-war-town");
            play.scene.hud.info.show(play.sc.regions.regions.First(region => region.name == "Tolvey"), play.scene);
            play.hand.run(.5f);
            Studio.save("other-war-region");
            play.hand.stage.screens.push(new GUISeatChange(play.sc.players[1]!, play.sc, isAsked: false));
            play.hand.run(.5f);
            Studio.save("other-war-seat");
        });
}
