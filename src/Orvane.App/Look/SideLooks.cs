using System.Runtime.CompilerServices;

namespace Orvane.App;

/// <summary>Returns how each side is marked on counters, cards and flags. A side in one of the game's usual colours gets the pattern and
/// the emblem that belong to this colour. For all other sides, the pattern and the emblem depend on their place in the list of
/// sides.</summary>
static class SideLooks
{
    static readonly SideLook[] powers = [SideLook.red, SideLook.blue, SideLook.ochre, SideLook.neutral];
    static readonly ConditionalWeakTable<QV_NationSide, SideLook> known = [];
    static readonly ConditionalWeakTable<QV_Nation, SideLook> ofNations = [];

    public static SideLook of(QV_NationSide? side) =>
        side == null ? SideLook.neutral : known.GetValue(side, side => found(side, GM.sc.current, GM.nationSides));

    /// <summary>Finds the signs and flags of the sides of a saved war, which may belong to another scenario than the running war.</summary>
    public static void prepare(QV_ScenarioModel scenario, NationSideController sides)
    {
        foreach (var side in sides)
            known.AddOrUpdate(side, found(side, scenario, sides));
    }

    /// <summary>Returns the colours and signs of the side to which the nation belongs, with the nation's own flag if it has one.</summary>
    public static SideLook of(QV_Nation? nation)
    {
        var side = of(nation == null ? null : GM.nationSides.sideFor(nation));
        if (nation is not { flagTexture: not "" })
            return side;
        // The stored colours and signs are replaced if the nation now belongs to another side.
        if (!ofNations.TryGetValue(nation, out var own) || own != side with { flag = own.flag })
            ofNations.AddOrUpdate(nation, own = side with { flag = flagOf(nation.flagTexture, GM.sc.current) ?? side.flag });
        return own;
    }

    /// <summary>Returns the path of a flag, which may be in the folder of the scenario or in that of its nations. Null if there is no such
    /// file.</summary>
    static string? flagOf(string name, QV_ScenarioModel? scenario) =>
        name != "" && scenario != null
            ? AM.pictureFile(scenario.pathToScenarioGraphx(name)) ?? AM.pictureFile(scenario.pathToNationsGraphx(name))
            : null;

    public static Color toColor(this Colour colour) => new(colour.r, colour.g, colour.b, colour.a);

    static SideLook found(QV_NationSide side, QV_ScenarioModel? scenario, NationSideController sides) =>
        drawn(side, sides) with
        {
            flag = flagOf(side.flag, scenario),
        };

    static SideLook drawn(QV_NationSide side, NationSideController sides)
    {
        var color = side.sideColor.toColor();
        if (Array.Find(powers, look => look.color == color) is { } power)
            return power;
        int place = sides.TakeWhile(other => other != side).Count();
        var dark = side.mainNation?.nationDarkColor.toColor() ?? default;
        return new(
            color,
            dark.A == 0 || dark == color ? Color.Lerp(color, Palette.ink, .4f) : dark,
            color.R + color.G + color.B > 400 ? Palette.ink : Palette.hex(0xFDF6E8),
            (Hoist)(place % 4),
            (Emblem)(1 + place % 3)
        );
    }
}
