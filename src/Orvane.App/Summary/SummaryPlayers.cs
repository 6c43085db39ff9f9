namespace Orvane.App;

/// <summary>Base class of pages of the summary with a list of players on the left. On the right is the page for the chosen player. At first
/// this is the current player, or another one if there is nothing to show for that player.</summary>
abstract class SummaryPlayers : Row
{
    readonly ChoiceGroup group = new();
    readonly ScrollView list = new() { stretch = Stretch.Height };

    protected void build(
        ScenarioController sc,
        Func<QV_Player, int> count,
        Func<QV_Player, IEnumerable<Node>> figures,
        Func<QV_Player, Node> content
    )
    {
        var first = GUISummaryOverview.inOrder(sc).FirstOrDefault(player => count(player) > 0) ?? sc.players.current!;
        stretch = Stretch.Both;
        gap = 24;
        var shown = new Node { stretch = Stretch.Both };
        Dictionary<Control, QV_Player> players = [];
        var buttons = new Column
        {
            width = 244,
            gap = 8,
            anchor = Anchor.topLeft,
        };
        foreach (var player in GUISummaryOverview.inOrder(sc))
        {
            var button = new Choice
            {
                look = GameTheme.item with { height = 75 },
                group = group,
                chosen = player == first,
                children =
                {
                    new FlagFace(SideLooks.of(player.nationSide)) { size = new(54, 35) },
                    figures(player),
                },
            };
            players[button] = player;
            buttons.add(button);
        }
        group.changed = control => show(players[control!]);
        list.content = buttons;
        children.Add([list, shown]);
        show(first);

        void show(QV_Player player)
        {
            shown.children.clear();
            shown.add(content(player));
        }
    }

    protected override void appeared()
    {
        base.appeared();
        // The list has its size only in the next frame.
        stage!.clock.nextFrame(() => list.reveal(group.chosen!), this);
    }

    protected static Row figure(string icon, int number, string? meaning = null) =>
        new()
        {
            tip = meaning,
            gap = 10,
            minWidth = 56,
            children =
            {
                Icons.image(icon, 20, Palette.secondary),
                new Label($"{number}") { font = Cuts.heading },
            },
        };
}
