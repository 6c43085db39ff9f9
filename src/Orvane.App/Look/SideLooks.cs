using System.Runtime.CompilerServices;

namespace Orvane.App;

/// <summary>The look of each side of the running war. Our own powers have theirs;
/// those of other scenarios get a hoist in the order of their sides.</summary>
static class SideLooks
{
    static readonly SideLook[] powers = [SideLook.red, SideLook.blue, SideLook.ochre, SideLook.neutral];
    static readonly ConditionalWeakTable<QV_NationSide, SideLook> known = [];

    public static SideLook of(QV_NationSide? side) => side == null ? SideLook.neutral : known.GetValue(side, found);

    public static SideLook of(QV_Nation? nation) => of(nation == null ? null : GM.nationSides.sideFor(nation));

    public static Color toColor(this Colour colour) => new(colour.r, colour.g, colour.b, colour.a);

    static SideLook found(QV_NationSide side)
    {
        var color = side.sideColor.toColor();
        if (Array.Find(powers, look => look.color == color) is { } power)
            return power;
        int place = GM.nationSides.TakeWhile(other => other != side).Count();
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
