using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;

namespace Orvane.Stage;

/// <summary>A corner of a triangle in the format of the graphics card. Its colour is already multiplied by its alpha. `spot` is the place
/// of its pixel on the texture, from (0, 0) to (1, 1).</summary>
[StructLayout(LayoutKind.Sequential)]
struct Corner(Vector2 at, uint color, Vector2 spot) : IVertexType
{
    public static readonly VertexDeclaration declaration = new(
        new VertexElement(0, VertexElementFormat.Vector2, VertexElementUsage.Position, 0),
        new VertexElement(8, VertexElementFormat.Color, VertexElementUsage.Color, 0),
        new VertexElement(12, VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, 0)
    );

    public Vector2 at = at;
    public uint color = color;
    public Vector2 spot = spot;

    readonly VertexDeclaration IVertexType.VertexDeclaration => declaration;

    public static Corner between(in Corner one, in Corner other, float part) =>
        new(Vector2.Lerp(one.at, other.at, part), mix(one.color, other.color, part), Vector2.Lerp(one.spot, other.spot, part));

    static uint mix(uint one, uint other, float part)
    {
        if (one == other)
            return one;
        uint sum = 0;
        for (int shift = 0; shift < 32; shift += 8)
            sum |= (uint)float.Lerp(one >> shift & 255, other >> shift & 255, part) << shift;
        return sum;
    }

    /// <summary>Returns the colour multiplied by its opacity, as the graphics card needs it. `alpha` is an additional opacity from 0 to
    /// 1.</summary>
    public static uint premultiplied(Color color, float alpha)
    {
        uint strength = (uint)(color.A * alpha + .5f);
        if (strength >= 255)
            return color.PackedValue;
        return strength << 24 | color.B * strength / 255 << 16 | color.G * strength / 255 << 8 | color.R * strength / 255;
    }
}
