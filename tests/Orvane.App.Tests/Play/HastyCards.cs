using Orvane.Stage;

namespace Orvane.App.Tests;

/// <summary>Closes card windows like a player in a hurry: plays only the cards that he must, and takes the first choice.</summary>
static class HastyCards
{
    public static void dismiss(StageHand hand)
    {
        // A lesson beside the cards does not hold them up, and is handled elsewhere.
        switch (hand.stage.screens.all.LastOrDefault(screen => screen is not InGameStaticMessageCanvas { isModal: false }))
        {
            case GUICardDiceWindow or GUISeatChange:
                hand.tap(Keys.Enter);
                break;
            case GUICardChoice screen:
                for (int i = 0; nextOf(screen) == null; i++)
                {
                    hand.click(hand.all<CardView>(card => card.screen == screen).ElementAt(i));
                    hand.run(.3f);
                }
                hand.click(nextOf(screen)!);
                break;
            case GUICards table:
                var next = nextOf(table)
                    ?? (Node?)hand.all<Choice>(row => row is { chosen: false, isEnabled: true, touchable: true }).FirstOrDefault()
                    ?? hand.all<CardView>(card => card.mustComeFirst).FirstOrDefault();
                if (next != null)
                    hand.click(next);
                break;
        }

        Button? nextOf(Screen screen) =>
            hand.all<Button>(button => button is { isEnabled: true, shortcut: Keys.Enter } && button.screen == screen).FirstOrDefault();
    }
}
