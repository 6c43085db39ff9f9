using System.Globalization;

namespace Orvane.App;

/// <summary>One step of the screen's options: a window of that size, or the whole screen.</summary>
readonly record struct ScreenSize(int width, int height, bool isFull)
{
    public static ScreenSize now(IDisplay display) => new(display.size.width, display.size.height, display.isFullScreen);

    // In a narrower window the largest panels would lose their edges.
    const float narrowest = 1.6f;

    /// <summary>Windows from the smallest to the largest, then the whole screen.</summary>
    public static List<ScreenSize> all(IDisplay display)
    {
        var room = display.room;
        List<ScreenSize> steps =
        [
            .. display
                .resolutions.Where(size => size.width >= narrowest * size.height && size.width <= room.width && size.height <= room.height)
                .Append(display.firstSize)
                .Distinct()
                .Order()
                .Select(size => new ScreenSize(size.width, size.height, false)),
        ];
        if (display.resolutions is [var largest, ..])
            steps.Add(new(largest.width, largest.height, true));
        return steps;
    }

    public void apply(IDisplay display) => display.resize(width, height, isFull);

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{width}x{height}{(isFull ? " full" : "")}");

    /// <summary>Only what this display can show: it may be another one than last time.</summary>
    public static ScreenSize? read(string words, IDisplay display) =>
        all(display).Where(step => step.ToString() == words).Select(step => (ScreenSize?)step).FirstOrDefault();
}
