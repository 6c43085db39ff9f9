namespace Orvane.App;

/// <summary>The page of the main menu with videos that explain the game. The list of videos is downloaded. Without it, the menu has no
/// entry for this page.</summary>
sealed class TutorialVideosMenu : ZUNMenu
{
    readonly Column listRoot = new() { gap = 9, stretch = Stretch.Width };

    public TutorialVideosMenu(GlobalManager program)
        : base(program, L.str("MainMenu_Videos"))
    {
        children.Add([new ScrollView(listRoot) { stretch = Stretch.Both }, footer(backButton())]);
        var links = loadLinks();
        listRoot.children.Add(links.Select(entry));
        if (links.Count == 0)
            listRoot.add(new Label(L.str("MainMenu_NoVideoTutorialAvailable")) { color = Palette.secondary });
    }

    public static bool areAvailable => loadLinks().Count > 0;

    public static List<URLLink> loadLinks()
    {
        Dictionary<string, object?>? file = null;
        try
        {
            file = ParserUtil.load(PathGameData.pathToTutoVideosList);
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            Debugger.LogWarning($"The list of films cannot be read: {problem.Message}");
        }
        List<URLLink> links = [];
        foreach (var record in file?.GetValueOrDefault("videos") as List<object?> ?? [])
        {
            var link = new URLLink();
            link.fromDictionary(record as Dictionary<string, object?>);
            links.Add(link);
        }
        return links;
    }

    Choice entry(URLLink link) =>
        new()
        {
            minHeight = 76,
            gap = 16,
            clicked = () => program.addresses.open(link.url),
            children =
            {
                Icons.image("right", 26, Palette.signal),
                new Column
                {
                    stretch = Stretch.Width,
                    padding = new(0, 8, 0, 8),
                    children =
                    {
                        new Label(link.localizedName) { font = Cuts.row, hasTags = false },
                        new Label(link.localizedDescription)
                        {
                            font = Cuts.note,
                            color = Palette.secondary,
                            hasTags = false,
                            wrap = true,
                            stretch = Stretch.Width,
                        },
                    },
                },
            },
        };
}
