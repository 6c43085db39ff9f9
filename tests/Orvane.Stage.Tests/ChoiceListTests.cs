namespace Orvane.Stage.Tests;

public class ChoiceListTests
{
    sealed record Save(string name, int day);

    [Fact]
    public void A_list_that_is_sorted_or_refilled_keeps_choice_and_focus()
    {
        List<string> heard = [];
        var list = new ChoiceList<Save>(save => new Choice(save.name) { children = { new Button("Delete") } }, save => save.name)
        {
            size = new(300, 200),
            stretch = Stretch.None,
            changed = save => heard.Add(save.name),
        };
        var hand = Some.stage(list);
        Save[] saves = [.. Enumerable.Range(0, 40).Select(i => new Save($"War {i:00}", i))];
        list.show(saves);
        hand.run();

        list.reveal(saves[20]);
        hand.click(list.rowOf(saves[20])!.children[0]);
        Assert.Equal(["War 20"], heard);
        float height = list.rowOf(saves[20])!.windowCenter.Y;
        var delete = list.rowOf(saves[20])!.children[1];
        hand.stage.keyboard.focusOn(delete, true);

        // Shows other objects in another order, with one more row at the top.
        list.show(saves.Select(save => save with { day = 7 }).Append(new("War 99", 1)).OrderByDescending(save => save.name));
        hand.run();
        Assert.Equal("War 20", list.chosen?.name);
        Assert.Equal(height, list.rowOf(saves[20])!.windowCenter.Y, 1);
        Assert.Same(list.rowOf(saves[20])!.children[1], hand.stage.keyboard.focus);
        Assert.Single(heard);

        // A question covers the list meanwhile.
        var question = hand.stage.screens.push(new ModalScreen { children = { new Button("No") } });
        hand.run();
        list.show(saves);
        question.close();
        hand.run();
        Assert.Same(list.rowOf(saves[20])!.children[1], hand.stage.keyboard.focus);

        // The chosen row is gone, so nothing is chosen any more.
        list.show(saves[..5]);
        hand.run();
        Assert.False(list.hasChoice);
        Assert.Equal(list.farthest, Vector2.Max(list.offset, list.farthest));
    }
}
