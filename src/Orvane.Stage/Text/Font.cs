namespace Orvane.Stage;

public enum FontWeight
{
    Light,
    Regular,
    Medium,
    SemiBold,
    Bold,
    ExtraBold,
}

public enum FontWidth
{
    Normal,
    SemiCondensed,
    Condensed,
}

/// <summary>The style and size of a text. `size` is in units of the stage. `spacing` is added after each letter.</summary>
public readonly record struct Font(
    float size,
    FontWeight weight = FontWeight.Regular,
    FontWidth width = FontWidth.Normal,
    bool italic = false,
    float spacing = 0
)
{
    public Font bold =>
        weight >= FontWeight.SemiBold ? this with { weight = FontWeight.ExtraBold } : this with { weight = FontWeight.Bold };
    public Font slanted => this with { italic = true };

    public Font sized(float size) => this with { size = size };
}
