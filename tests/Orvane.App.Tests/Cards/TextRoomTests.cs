using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class TextRoomTests
{
    [Theory, InlineData(SystemLanguage.English), InlineData(SystemLanguage.French)]
    public void All_texts_fit_on_their_cards_and_units(SystemLanguage language)
    {
        LocalizeManager.seat(new(language));
        try
        {
            var hand = OpenWar.withoutWindow();
            using var play = new PlayedProgram(hand);
            play.start("new");
            List<Node> faces = [.. play.sc.cards.Select(card => new CardFace(card))];
            foreach (var unit in play.sc.units.DistinctBy(unit => unit.description))
            {
                var face = new UnitFace();
                face.show(unit);
                faces.Add(face);
            }
            var screen = new Screen();
            screen.children.Add([.. faces]);
            hand.stage.screens.push(screen);
            hand.run();

            Assert.Empty(
                from label in hand.all<Label>(label => label.screen == screen && label.text != "")
                let face = faceOf(label)
                where
                    label.isCut
                    || label.windowPoint(label.area.size).Y > face.windowPoint(face.area.size).Y - 2
                    || label.parent is { clip: true } room && label.size.Y > room.size.Y
                select $"{(face as CardFace)?.card?.name}: {label.text}"
            );

            Node faceOf(Node node) => faces.Contains(node) ? node : faceOf(node.parent!);
        }
        finally
        {
            LocalizeManager.seat(null);
        }
    }
}
