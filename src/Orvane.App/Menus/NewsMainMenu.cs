namespace Orvane.App;

/// <summary>A new scenario or offer in the store: its picture, its name, and the page that opens when the player clicks it.</summary>
sealed record NewsItem(string picture, string name, Action open);

/// <summary>Shows news from the store beside the main menu. Only testers see this.</summary>
sealed class NewsMainMenu : Node
{
    readonly GlobalManager program;
    readonly ImageSlideshow slides = new() { autoRotate = true, stretch = Stretch.Both };

    public NewsMainMenu(GlobalManager program)
    {
        this.program = program;
        size = new(430, 250);
        anchor = Anchor.topRight;
        margin = new(0, 42, 36, 0);
        slides.clicked = () => program.news[slides.curIndex].open();
        children.Add(slides);
    }

    /// <summary>Shows or hides the news, and updates them. They are visible only while no page of the menu is open.</summary>
    public void show(bool state)
    {
        slides.show(false);
        slides.init(program.news.Select(item => item.picture), program.news.Select(item => item.name));
        slides.show(state);
    }
}
