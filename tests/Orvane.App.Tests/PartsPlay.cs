namespace Orvane.App.Tests;

/// <summary>Uses the sheet of all controls once. The result must be the same with and without a window.</summary>
static class PartsPlay
{
    public const string expected = "The Oster Rifles have left.|Winter push|100|True|Iskerry|No ship is at sea.";

    public static string play(StageHand hand)
    {
        var sheet = hand.stage.screens.push(new PartsSheet());
        hand.run();
        hand.click(sheet.disband);

        hand.click(sheet.saveName);
        hand.tap(Keys.Home);
        hand.tap(Keys.Right, control: true, shift: true);
        hand.type("Winter ");
        hand.drag(sheet.music, sheet.music.windowPoint(new(900, 0)));
        hand.click(sheet.quick);

        hand.point(sheet.regions.children[1]);
        hand.stage.pointer.wheel(-20);
        hand.run();
        var region = sheet.regions.children[^4];
        hand.click(region);
        string chosen = sheet
            .regions.children.OfType<Choice>()
            .Where(row => row.chosen)
            .Select(row => ((Label)row.children[0]).text)
            .Single();
        hand.click(hand.button("Sea"));
        string page = hand.find<Label>(label => label.text.StartsWith("No ")).text;
        return string.Join("|", sheet.answer.text, sheet.saveName.text, sheet.music.value, sheet.quick.isOn, chosen, page);
    }
}
