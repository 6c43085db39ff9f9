using StbImageSharp;

namespace Orvane.Stage;

/// <summary>Compares a new picture of a screen with a stored one. Small differences are allowed, because graphics drivers draw edges in
/// slightly different ways.</summary>
public sealed record PictureCheck(bool isSame, float share, string message)
{
    /// <summary>Compares two picture files. Pixels count as equal if their colour values (0 to 255) differ by at most `tolerance`.
    /// `mostShare` is the share of pixels that may be different. If there are more, a copy in which they are red is saved beside the new
    /// picture.</summary>
    public static PictureCheck compare(string stored, string made, int tolerance = 24, float mostShare = .002f)
    {
        if (!File.Exists(stored))
            return new(false, 1, $"There is no stored picture {stored}; if {made} is right, copy it there.");
        var (old, now) = (read(stored), read(made));
        if (old.Width != now.Width || old.Height != now.Height)
            return new(false, 1, $"{made} is {now.Width} x {now.Height}, the stored picture {old.Width} x {old.Height}.");

        byte[] marked = new byte[now.Data.Length];
        int count = 0;
        for (int i = 0; i < now.Data.Length; i += 4)
        {
            bool differs = false;
            for (int part = 0; part < 4; part++)
                differs |= Math.Abs(old.Data[i + part] - now.Data[i + part]) > tolerance;
            if (differs)
                count++;
            marked[i] = differs ? (byte)255 : (byte)(now.Data[i] / 3);
            marked[i + 1] = differs ? (byte)0 : (byte)(now.Data[i + 1] / 3);
            marked[i + 2] = differs ? (byte)0 : (byte)(now.Data[i + 2] / 3);
            marked[i + 3] = 255;
        }
        float share = count / (float)(now.Width * now.Height);
        if (share <= mostShare)
            return new(true, share, "");
        string difference = Path.ChangeExtension(made, null) + ".difference.png";
        Png.write(difference, now.Width, now.Height, marked);
        return new(false, share, $"{share:P2} of {made} differ from {stored}: see {difference}.");
    }

    static ImageResult read(string path) => ImageResult.FromMemory(File.ReadAllBytes(path), ColorComponents.RedGreenBlueAlpha);
}
