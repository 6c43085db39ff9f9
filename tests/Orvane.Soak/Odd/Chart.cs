using Orvane.App;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>Builds the map for a war that is played without a window, to get the text that a player would read during a march.</summary>
sealed class Chart(ScenarioController sc)
{
    readonly Map map = new(sc);
    bool isDrawn;

    public string wordsFor(MovementManager plan, QV_Region goal)
    {
        if (!isDrawn)
        {
            StageHand hand = new(new(new NoPictures(), GameTheme.theme));
            hand.stage.screens.push(new Screen { children = { map } });
            hand.play(() => map.construct());
            isDrawn = true;
        }
        var view = map.regionViewFor(goal)!;
        view.updateOwner();
        view.removeFOW(withFade: false);
        return MarchWords.of(plan, view, end: "", isInside: false);
    }
}
