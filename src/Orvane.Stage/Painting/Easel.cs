using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vector2 = System.Numerics.Vector2;

namespace Orvane.Stage;

/// <summary>Sends the triangles of a finished frame to the graphics card.</summary>
sealed class Easel : IDisposable
{
    public const int samples = 4;

    static readonly RasterizerState cutting = new()
    {
        CullMode = CullMode.None,
        MultiSampleAntiAlias = true,
        ScissorTestEnable = true,
    };

    readonly GraphicsDevice device;
    readonly BasicEffect effect;
    DynamicVertexBuffer? vertices;
    DynamicIndexBuffer? indices;
    Corner[] kept = [];

    public Easel(GraphicsDevice device)
    {
        this.device = device;
        effect = new(device) { TextureEnabled = true, VertexColorEnabled = true };
    }

    /// <summary>Draws the frame onto the texture `target`, or in the window if that is null.</summary>
    public void draw(FramePainter frame, RenderTarget2D? target, Color background)
    {
        // If pixels were read back from the graphics card, another texture is still active there, but the device does not know it. This
        // makes the device set the texture again.
        device.Textures[0] = null;
        send(frame);
        if (frame.hasFades)
            foreach (var sheet in frame.usedFadeSheets)
            {
                sheet.texture ??= new RenderTarget2D(
                    device,
                    sheet.width,
                    sheet.height,
                    false,
                    SurfaceFormat.Color,
                    DepthFormat.None,
                    samples,
                    RenderTargetUsage.DiscardContents
                );
                device.SetRenderTarget((RenderTarget2D)sheet.texture);
                device.Clear(Color.Transparent);
                foreach (var group in sheet.groups)
                    draw(group, new(group.at, group.area.size), group.at - group.area.corner);
            }
        device.SetRenderTarget(target);
        device.Clear(background);
        draw(frame.whole, new(Vector2.Zero, frame.size), Vector2.Zero);
    }

    public void Dispose()
    {
        effect.Dispose();
        vertices?.Dispose();
        indices?.Dispose();
    }

    void draw(FramePainter.Group group, Rect room, Vector2 shift)
    {
        var view = device.Viewport;
        effect.Projection = Matrix.CreateOrthographicOffCenter(0, view.Width, view.Height, 0, -1, 1);
        device.BlendState = BlendState.AlphaBlend;
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = cutting;
        device.SamplerStates[0] = SamplerState.LinearClamp;
        foreach (ref var call in CollectionsMarshal.AsSpan(group.calls))
        {
            bringTexture(call.sheet);
            effect.Texture = call.sheet.texture;
            if (call.mesh is { } part)
            {
                bringMesh(part, call.spot);
                var place = call.place;
                effect.World = new(
                    place.M11,
                    place.M12,
                    0,
                    0,
                    place.M21,
                    place.M22,
                    0,
                    0,
                    0,
                    0,
                    1,
                    0,
                    place.M31 + shift.X,
                    place.M32 + shift.Y,
                    0,
                    1
                );
                effect.Alpha = call.alpha;
                scissor(call.edge.moved(shift).common(room));
                effect.CurrentTechnique.Passes[0].Apply();
                device.SetVertexBuffer(part.vertices);
                device.Indices = part.indices;
                device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, 0, part.orderCount / 3);
                continue;
            }
            effect.World = Matrix.CreateTranslation(shift.X, shift.Y, 0);
            effect.Alpha = 1;
            scissor(room);
            effect.CurrentTechnique.Passes[0].Apply();
            device.SetVertexBuffer(vertices);
            device.Indices = indices;
            device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, call.first, call.count / 3);
        }
    }

    void scissor(Rect area)
    {
        int left = (int)MathF.Round(area.x),
            top = (int)MathF.Round(area.y);
        device.ScissorRectangle = new(
            left,
            top,
            Math.Max(0, (int)MathF.Round(area.right) - left),
            Math.Max(0, (int)MathF.Round(area.bottom) - top)
        );
    }

    void send(FramePainter frame)
    {
        if (frame.orderCount == 0)
            return;
        if (vertices == null || vertices.VertexCount < frame.cornerCount)
        {
            vertices?.Dispose();
            vertices = new(device, Corner.declaration, frame.corners.Length, BufferUsage.WriteOnly);
        }
        if (indices == null || indices.IndexCount < frame.orderCount)
        {
            indices?.Dispose();
            indices = new(device, IndexElementSize.ThirtyTwoBits, frame.order.Length, BufferUsage.WriteOnly);
        }
        vertices.SetData(frame.corners, 0, frame.cornerCount, SetDataOptions.Discard);
        indices.SetData(frame.order, 0, frame.orderCount, SetDataOptions.Discard);
    }

    void bringTexture(Sheet sheet)
    {
        if (sheet.staleTo <= sheet.staleFrom && sheet.texture != null)
            return;
        if (sheet.picture is { } picture)
        {
            if (picture.levels is not { } levels)
                return;
            sheet.texture ??= new(device, sheet.width, sheet.height, true, SurfaceFormat.Color);
            for (int level = 0; level < levels.Length; level++)
                sheet.texture.SetData(level, null, levels[level], 0, levels[level].Length);
            picture.forgetLevels();
        }
        else if (sheet.pixels is { } pixels)
        {
            sheet.texture ??= new(device, sheet.width, sheet.height);
            int row = sheet.width * 4,
                from = Math.Max(0, sheet.staleFrom),
                to = Math.Min(sheet.height, sheet.staleTo);
            sheet.texture.SetData(0, new(0, from, sheet.width, to - from), pixels, from * row, (to - from) * row);
        }
        (sheet.staleFrom, sheet.staleTo) = (sheet.height, 0);
    }

    void bringMesh(Mesh.Part part, Spot spot)
    {
        if (!part.isStale && part.made == spot)
            return;
        if (part.vertices == null || part.vertices.VertexCount < part.cornerCount)
        {
            part.vertices?.Dispose();
            part.vertices = new(device, Corner.declaration, part.corners.Length, BufferUsage.WriteOnly);
        }
        if (part.indices == null || part.indices.IndexCount < part.orderCount)
        {
            part.indices?.Dispose();
            part.indices = new(device, IndexElementSize.SixteenBits, part.order.Length, BufferUsage.WriteOnly);
        }
        if (kept.Length < part.cornerCount)
            kept = new Corner[part.corners.Length];
        for (int i = 0; i < part.cornerCount; i++)
        {
            ref var corner = ref part.corners[i];
            kept[i] = new(corner.at, Corner.premultiplied(corner.color, 1), spot.corner + corner.spot * spot.size);
        }
        part.vertices.SetData(kept, 0, part.cornerCount);
        if (part.isStale)
            part.indices.SetData(part.order, 0, part.orderCount);
        part.isStale = false;
        part.made = spot;
    }
}
