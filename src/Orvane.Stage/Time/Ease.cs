namespace Orvane.Stage;

public enum Ease
{
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    ExpoIn,
    ExpoOut,
    BackIn,
    BackOut,
    ElasticOut,
    BounceOut,
}

public static class Eases
{
    const float overshoot = 1.70158f;

    /// <summary>Returns how far an animation has come, from 0 to 1. `t` is the part of its time that has passed. The two numbers differ,
    /// because animations can begin or end slowly.</summary>
    public static float at(this Ease ease, float t) =>
        ease switch
        {
            Ease.SineIn => 1 - MathF.Cos(t * MathF.PI / 2),
            Ease.SineOut => MathF.Sin(t * MathF.PI / 2),
            Ease.SineInOut => (1 - MathF.Cos(t * MathF.PI)) / 2,
            Ease.QuadIn => t * t,
            Ease.QuadOut => t * (2 - t),
            Ease.QuadInOut => inOut(Ease.QuadIn, t),
            Ease.CubicIn => t * t * t,
            Ease.CubicOut => 1 - Ease.CubicIn.at(1 - t),
            Ease.CubicInOut => inOut(Ease.CubicIn, t),
            Ease.ExpoIn => t <= 0 ? 0 : MathF.Pow(2, 10 * t - 10),
            Ease.ExpoOut => 1 - Ease.ExpoIn.at(1 - t),
            Ease.BackIn => t * t * ((overshoot + 1) * t - overshoot),
            Ease.BackOut => 1 - Ease.BackIn.at(1 - t),
            Ease.ElasticOut => t is <= 0 or >= 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((10 * t - .75f) * MathF.Tau / 3) + 1,
            Ease.BounceOut => bounce(t),
            _ => t,
        };

    static float inOut(Ease half, float t) => t < .5f ? half.at(2 * t) / 2 : 1 - half.at(2 - 2 * t) / 2;

    static float bounce(float t)
    {
        const float strength = 7.5625f,
            width = 2.75f;
        return t switch
        {
            < 1 / width => strength * t * t,
            < 2 / width => strength * (t -= 1.5f / width) * t + .75f,
            < 2.5f / width => strength * (t -= 2.25f / width) * t + .9375f,
            _ => strength * (t -= 2.625f / width) * t + .984375f,
        };
    }
}
