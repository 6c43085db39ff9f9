namespace Orvane.App;

/// <summary>A row in the list of achievements: the picture of the achievement, what it is awarded for, and how much of that the player has
/// already done.</summary>
sealed class AchievementListEntry : Node
{
    readonly Achievement ach;
    readonly float part;

    public AchievementListEntry(Achievement ach, int value)
    {
        this.ach = ach;
        part = ach.achieved ? 1 : Math.Clamp(value / MathF.Max(1, ach.objectiveValue), 0, 1);
        size = new(390, 104);
        padding = new(14, 16, 14, 10);
        surface = new Framed(ach.achieved ? Palette.hoverRow : Palette.well, Palette.rowLine);
        children.Add(
            new Row
            {
                stretch = Stretch.Both,
                gap = 14,
                children =
                {
                    seal(),
                    new Column
                    {
                        stretch = Stretch.Both,
                        gap = 2,
                        children =
                        {
                            new Row
                            {
                                stretch = Stretch.Width,
                                gap = 8,
                                children =
                                {
                                    new Label(ach.name)
                                    {
                                        font = Cuts.row,
                                        stretch = Stretch.Width,
                                        overflow = Overflow.Shrink,
                                    },
                                    new Label(hasSteps ? $"{L.number(value, L.whole)}/{L.number(ach.objectiveValue, L.whole)}" : "")
                                    {
                                        font = Cuts.row,
                                    },
                                },
                            },
                            new Label(ach.description)
                            {
                                font = Cuts.note,
                                color = Palette.secondary,
                                wrap = true,
                                stretch = Stretch.Width,
                            },
                        },
                    },
                },
            }
        );
    }

    bool hasSteps => ach.objectiveValue != 1;

    Node seal()
    {
        var seal = new Node
        {
            size = new(60, 60),
            anchor = Anchor.topLeft,
            surface = ach.achieved ? new Framed(Palette.paper, Palette.edge, 2, 30) : new Framed(Palette.disabled, Palette.keyline, 2, 30),
            children = { icon() },
        };
        if (ach.achieved)
            seal.add(
                new Node
                {
                    size = new(24, 24),
                    anchor = Anchor.bottomRight,
                    margin = new(0, 0, -5, -3),
                    surface = new Framed(Palette.signal, Palette.edge, 1.5f, 12),
                    children = { Icons.image("confirm", 14, Palette.ink).with(Anchor.center) },
                }
            );
        return seal;
    }

    Image icon()
    {
        var (name, isFigure) = pictureOf(ach.statType);
        return new(isFigure ? Icons.figure(name) : Icons.path(name))
        {
            isIcon = true,
            size = new(34, 34),
            anchor = Anchor.center,
            color = ach.achieved ? Palette.ink : Palette.knob,
        };
    }

    protected override void paint(IPainter painter)
    {
        base.paint(painter);
        if (!hasSteps)
            return;
        // Draws a bar that shows how much the player has already done for the achievement.
        var track = new Rect(1.5f, size.Y - 7.5f, size.X - 3, 6);
        painter.fill(track, Palette.disabled);
        painter.fill(track with { width = track.width * part }, ach.achieved ? Palette.signal : Palette.knob);
    }

    static (string name, bool isFigure) pictureOf(AchievementStatType stat) =>
        stat switch
        {
            AchievementStatType.StatBattleDone => ("battle", false),
            AchievementStatType.StatBattleLandWon => ("infantry", true),
            AchievementStatType.StatBattleSeaWon => ("ironclad", true),
            AchievementStatType.StatBreathroughDone => ("move", false),
            AchievementStatType.StatPursuitDone => ("cavalry", true),
            AchievementStatType.StatSiegeWon => ("siege", false),
            AchievementStatType.StatKilledUnit => ("dead", false),
            AchievementStatType.StatVP => ("victory-points", false),
            AchievementStatType.StatIncome => ("gold", false),
            AchievementStatType.StatLeader1SDead or AchievementStatType.StatLeader2SDead or AchievementStatType.StatLeader3SDead => (
                "leader",
                true
            ),
            _ => ("dice", false),
        };
}
