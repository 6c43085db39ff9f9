using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class BattlePictures
{
    static void draw(Action<PlayedProgram> script) => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
        {
            using var play = new PlayedProgram(hand);
            script(play);
        });

    [Fact, Trait("Category", "Pictures")]
    public void battle() =>
        draw(play =>
        {
            var hand = play.hand;
            play.start("new");
            play.attack("Brask", "Marrowford");
            hand.runUntil(() => hand.stage.screens.top is GUIFightList);
            hand.run(1.5f);
            Studio.save("battles-to-fight");
            hand.tap(Keys.Enter);
            hand.runUntil(() => hand.stage.screens.top is GUIBattle);
            watch<GUIBattle>(play, "battle");
            hand.runUntil(() => hand.stage.screens.top is GUIBattleDetails);
            hand.run(1.5f);
            Studio.save("battles-fought");
            hand.click(hand.button(L.str("Fights_WholeBattle")));
            hand.run(.5f);
            Studio.save("battle-summary");
        });

    [Fact, Trait("Category", "Pictures")]
    public void siege() =>
        draw(play =>
        {
            var hand = play.hand;
            play.start("new");
            play.playUntil(GamePhaseType.LandMovement);
            play.clearField("Marrowford");
            play.attack("Brask", "Marrowford");
            hand.runUntil(() => hand.stage.screens.top is GUIFightList);
            hand.run(1.5f);
            Studio.save("sieges-to-decide");
            hand.tap(Keys.Enter);
            hand.runUntil(() => hand.stage.screens.top is GUIPhaseSiege);
            watch<GUIPhaseSiege>(play, "siege");
            hand.runUntil(() => hand.stage.screens.top is GUISiegeDetails);
            hand.run(1.5f);
            Studio.save("sieges-decided");
        });

    /// A picture each time the player has something to decide, and between.
    static void watch<T>(PlayedProgram play, string name)
        where T : GUIScene
    {
        var hand = play.hand;
        for (int i = 0; i < 40 && hand.stage.screens.top is T; i++)
        {
            hand.run(3);
            if (hand.stage.screens.top is not T)
                return;
            Studio.save($"{name}-{i:00}");
            if (hand.all<BattleUnitView>(view => view.offered != null).FirstOrDefault() is { } offered)
                hand.click(offered);
            else
                hand.tap(Keys.Enter);
        }
    }
}
