namespace Orvane.App;

/// <summary>A button for developers. Each click shows one of the effects of the map, on the button itself.</summary>
sealed class TestVisualEffect : Button
{
    public TestVisualEffect(VisualFXType type)
        : base(type.ToString())
    {
        label!.overflow = Overflow.Shrink;
        clicked = () => apply(type);
    }

    void apply(VisualFXType type)
    {
        if (type == VisualFXType.Creation_Scale_A)
            VisualEffects.growIn(this);
        else if (type == VisualFXType.Blink_A)
            fadeTo(.2f, .2f).backAndForth(2);
        else
            add(new Burst(type == VisualFXType.Dust_A ? Palette.paper : Palette.alarm, reach: 40, size: 12) { position = size / 2 });
    }
}
