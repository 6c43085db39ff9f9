using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class StackPictures
{
    static void draw(SystemLanguage language, Action<PlayedProgram, OpenWar> script) =>
        PlayedProgram.draw(
            play =>
            {
                play.start("new");
                script(play, new OpenWar(play.hand, play.scene));
            },
            language
        );

    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.French)]
    public void Stacks(SystemLanguage language) => draw(language, (play, war) =>
        {
            var (hand, stack) = (play.hand, play.scene.hud.stack);
            play.playUntil(GamePhaseType.NavalMovement);
            hand.run(1);
            war.map.selectUnit(war.region("Ambry Gulf").unitViews[0]);
            hand.run(.5f);
            hand.click(hand.all<StackCounters>().First(entry => entry.units[0]!.isTransport));
            play.scene.showInfo(war.region("Port Aldane").region.structure);
            hand.run(.3f);
            Studio.save($"stack-at-sea-{language}");

            play.playUntil(GamePhaseType.LandMovement);
            hand.run(1);
            war.map.selectUnit(war.region("Osterlee").unitViews[0]);
            hand.run(.5f);
            var entries = hand.all<StackCounters>().ToArray();
            hand.click(entries[1]);
            hand.click(entries[2]);
            hand.click(entries[2], PointerButton.Right);
            hand.point(hand.find<UnitActionButton>());
            hand.run(.5f);
            Studio.save($"stack-{language}");
            play.scene.showInfo(war.region("Iskerry").region);
            hand.run(.3f);
            Studio.save($"region-{language}");
        });

    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.French)]
    public void Town(SystemLanguage language) => draw(language, (play, war) =>
        {
            var hand = play.hand;
            play.playUntil(GamePhaseType.LandMovement);
            var port = war.region("Port Aldane").region.structure!;
            var fleet = war.region("Ambry Gulf").unitViews[0].units;
            play.sc.place(new(fleet.toUnit().TakeLast(3)), port);
            hand.run(1);
            hand.click(war.region("Port Aldane").structureView!);
            hand.run(.6f);
            var entries = hand.all<StackCounters>().ToArray();
            hand.point(entries[0]);
            hand.stage.pointer.press();
            war.pull(entries[^1].windowCenter);
            hand.run(.3f);
            Studio.save($"town-{language}");
        });

    [Fact, Trait("Category", "Pictures")]
    public void Many_units() => draw(SystemLanguage.English, (play, war) =>
        {
            var hand = play.hand;
            play.playUntil(GamePhaseType.LandMovement);
            play.gather(40, "Brask");
            war.map.selectUnit(war.region("Brask").unitViews[0]);
            hand.run(.6f);
            Studio.save("stack-of-forty");
        });

    [Fact, Trait("Category", "Pictures")]
    public void Aircraft_and_long_pages() => draw(SystemLanguage.French, (play, war) =>
        {
            var hand = play.hand;
            play.playUntil(GamePhaseType.AerialMovement);
            hand.run(1);
            var bombers = play.sc.units.First(unit =>
                unit.canGoBombing() && play.sc.players.current!.owns(unit.nation) && unit.hasStatus(UnitStatusType.On_Map)
            );
            war.map.selectUnit(war.map.anchorUnitView(bombers)!);
            hand.run(.6f);
            hand.click(hand.all<StackCounters>().First(entry => entry.units.contains(bombers)));
            play.scene.showInfo(play.sc.units.First(unit => unit.name.StartsWith("King")));
            hand.run(.3f);
            Studio.save("stack-in-the-air");
            hand.click(hand.find<UnitActionButton>());
            play.scene.showInfo(bombers);
            hand.run(.5f);
            Studio.save("stack-bombing");
        });
}
