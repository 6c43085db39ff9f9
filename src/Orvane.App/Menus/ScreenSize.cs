using System.Globalization;

namespace Orvane.App;

/// <summary>A screen size that the player can choose in the options: a window of this size, or the full screen.</summary>
readonly record struct ScreenSize(int width, int height, bool isFull)
{
    public static ScreenSize now(IDisplay display) => new(display.size.width, display.size.height, display.isFullScreen);

    // The smallest ratio of width to height. In a narrower window, the largest panels would lose their edges.
    const float narrowest = 1.6f;

    /// <summary>Returns all sizes that the player can choose: first windows, from the smallest to the largest, then the full
    /// screen.</summary>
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

    /// <summary>Returns the size that was saved in the settings. Null if the display cannot show it, because the player may have connected
    /// another display since.</summary>
    public static ScreenSize? read(string words, IDisplay display) =>
        all(display).Where(step => step.ToString() == words).Select(step => (ScreenSize?)step).FirstOrDefault();
}
