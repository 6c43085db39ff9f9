namespace Orvane.App;

/// <summary>The picture of a leader. The colours of his side are at its left edge. A band across the picture says whether his side was
/// routed or whether he is dead.</summary>
sealed class LeaderPortrait : Node
{
    readonly SideLook side;
    readonly Image picture = new() { stretch = Stretch.Both, fit = Fit.Cover };
    Sketch? edge;

    public LeaderPortrait(SideLook side)
    {
        this.side = side;
        children.Add(
            new Node
            {
                stretch = Stretch.Both,
                clip = true,
                children = { picture },
            }
        );
    }

    /// <summary>Returns the picture of the leader for the report of a battle. The winner's picture has a star, and the loser's is darker. A
    /// band across it says that his side was routed.</summary>
    public static Node withFate(BattleAccount account, Vector2 size)
    {
        var portrait = new LeaderPortrait(SideLooks.of(account.side)) { size = size };
        portrait.show(account.leader);
        if (account.isLoser)
            portrait.add(new Node { stretch = Stretch.Both, surface = new Flat(Palette.ink.faded(.3f)) });
        if (account.isWinner)
            portrait.add(GUIBattleDetails.star(Anchor.topRight, new(10, -10), 26));
        if (account.isRouted)
            portrait.add(word("panic", "General_Rout", size.X));
        return portrait;
    }

    static Row word(string icon, string key, float wide) =>
        new()
        {
            anchor = Anchor.bottom,
            stretch = Stretch.Width,
            height = 26,
            pack = .5f,
            gap = 7,
            surface = new Framed(Palette.alarm, Palette.edge, 1.5f),
            color = Palette.ink,
            children =
            {
                // A small picture has no room for the icon, so the band shows only the word.
                wide < 100
                    ? Array.Empty<Node>()
                    : [Icons.image(icon, 15)],
                new Label(L.str(key)) { font = Cuts.button },
            },
        };

    Node? fallen;

    /// <summary>Whether the leader is dead. The picture is then darker, with a band that says so.</summary>
    public bool hasFallen
    {
        set
        {
            if (value == (fallen != null))
                return;
            fallen?.remove();
            fallen = value
                ? add(
                    new Node
                    {
                        stretch = Stretch.Both,
                        surface = new Flat(Palette.ink.faded(.4f)),
                        children = { word("dead", "Battle_Leader_Fallen", size.X) },
                    }
                )
                : null;
        }
    }

    float hoist => MathF.Max(9, size.X * .1f);

    public void show(QV_Unit? leader)
    {
        string? file = leader == null || GM.sc.current is not { } scenario ? null : fileOf(leader, scenario);
        // If a leader has no picture, an icon replaces it. It must be visible as a whole, while pictures may be cut off at the edges.
        (picture.isIcon, picture.fit) = (file == null, file == null ? Fit.Contain : Fit.Cover);
        picture.color = file == null ? side.figures : null;
        picture.show(file ?? Icons.figure("leader"));
    }

    static string? fileOf(QV_Unit leader, QV_ScenarioModel scenario) =>
        AM.pictureFile(leader.isGenericLeader ? scenario.pathToScenarioGraphx(leader.stamp) : scenario.pathToUnitsGraphx(leader.stamp));

    protected override bool isSingleShape => false;

    protected override void arrangeContent(Rect room)
    {
        base.arrangeContent(new(hoist + 3, 1.5f, size.X - hoist - 4.5f, size.Y - 3));
        edge = new(pen =>
        {
            pen.fill(area, Palette.edge);
            pen.fill(area.grow(-1.5f), side.color);
            side.paintHoist(pen, new(1.5f, 1.5f, hoist, size.Y - 3));
        });
    }

    protected override void paint(IPainter painter) => edge?.paint(painter);
}
