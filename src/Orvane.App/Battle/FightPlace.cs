namespace Orvane.App;

/// <summary>Shows where a fight takes place: the terrain, and a river or coast that the attackers cross. There is a picture and a text for
/// both.</summary>
static class FightPlace
{
    static readonly Font values = new(16.5f, FontWeight.Bold, FontWidth.SemiCondensed);

    /// <summary>Returns the picture of the terrain, with the river or coast that the attackers cross. For a wide and low picture, set
    /// `lowness` to its height divided by its width: the picture then shows the horizon instead of the middle of the ground.</summary>
    public static Node picture(QV_Terrain? terrain, NaturalType crossing, float height = 140, float? lowness = null)
    {
        var scene = new Node { stretch = Stretch.Both, clip = true };
        foreach (
            string file in new[]
            {
                PathGameData.terrainBattleImage(terrain?.battleBackgroundImage),
                PathGameData.connectionNaturalImage(crossing),
            }
        )
            if (AM.pictureFile(file) is { } picture)
                scene.add(
                    new Image(picture)
                    {
                        stretch = Stretch.Both,
                        fit = Fit.Cover,
                        cut = lowness is { } part ? new(0, 90, 1600, 1600 * part) : null,
                    }
                );
        if (scene.children.Count == 0)
            scene.add(SideLook.neutral.panel());
        return new()
        {
            stretch = Stretch.Width,
            height = height,
            surface = new Flat(Palette.edge),
            padding = 1.5f,
            children = { scene },
        };
    }

    /// <summary>The picture of a besieged town, with the flag of its holder.</summary>
    public static Node picture(QV_Structure town, QV_NationSide? holder, float height = 140)
    {
        var look = SideLooks.of(holder);
        return new()
        {
            stretch = Stretch.Width,
            height = height,
            surface = new Framed(look.color, Palette.edge, 1.5f),
            children =
            {
                new Image(AM.pictureFile(GM.sc.current!.pathToStructuresGraphx(town.stamp)) ?? "")
                {
                    stretch = Stretch.Both,
                    fit = Fit.Cover,
                    margin = 1.5f,
                },
                new FlagFace(look) { size = new(45, 27), position = new(8, 8) },
            },
        };
    }

    public static IEnumerable<Node> words(QV_Terrain? terrain, RegionConnection? way)
    {
        if (terrain != null)
            yield return line(terrain.domain == DomainType.Sea ? "sea" : "land", L.str("General_Terrain"), L.str(terrain.name));
        if (way is { } && (way.locomotionType != LocomotionType.None || way.naturalType != NaturalType.None))
            yield return line(StateIcons.of(way) ?? "move", L.str("General_Connection"), Sums.begun(nameOf(way)));
    }

    /// <summary>Returns the names of the road or railway and of the river or coast between two regions. If there are both, they are
    /// separated by a comma.</summary>
    static string nameOf(RegionConnection way) =>
        string.Join(
            ", ",
            new[]
            {
                way.locomotionType == LocomotionType.None ? "" : L.str(LocalTypes.locomotionTypeLocaString(way.locomotionType)),
                way.naturalType == NaturalType.None ? "" : L.str(LocalTypes.naturalTypeLocaString(way.naturalType)),
            }.Where(name => name != "")
        );

    public static Node line(string icon, string text, string value) =>
        new Row
        {
            gap = 10,
            stretch = Stretch.Width,
            height = 30,
            children =
            {
                Icons.image(icon, 20, Palette.secondary),
                new Label(text) { font = Cuts.caption.sized(15.5f), color = Palette.secondary },
                new Space(),
                new Label(value) { font = values, overflow = Overflow.Shrink },
            },
        };
}
