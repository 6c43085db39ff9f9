namespace Orvane.World.Sounds;

/// <summary>Instruments that are struck: drums, cymbals, bells and wood. `stroke` numbers the strokes, so that no
/// two of them sound exactly alike.</summary>
static class Drums
{
    /// <summary>A deep field drum with ropes: first the skin sounds, then the gut strings below it.</summary>
    public static Tape snare(double strength, int stroke = 0)
    {
        double high = 1 + .015 * (stroke % 3 - 1);
        Tape skin = new Tape(.5)
            .ringing(172 * high, .55, .07)
            .ringing(263 * high, .3, .045)
            .ringing(391 * high, .22, .03)
            .ringing(546 * high, .12, .02);
        return skin.with(Tape.noise(.5, 20 + stroke).band(3100, .5).low(8500).dying(.045 + .05 * strength, .002), .0015, 1.15)
            .with(Tape.noise(.05, 40 + stroke).band(1500, .8).dying(.007, .0005), 0, 1.3 * strength)
            .louder(strength * .5);
    }

    /// <summary>A roll that grows louder for the given number of seconds.</summary>
    public static Tape roll(double seconds)
    {
        Tape roll = new(seconds + .2);
        for (int i = 0; i * .047 < seconds; i++)
            roll.with(snare(.4 + .1 * (i % 2), i), i * .047, .25 + .75 * Math.Pow(i * .047 / seconds, 1.6));
        return roll;
    }

    public static Tape bass(double strength, int stroke = 0) =>
        Tape.tone(1.4, t => 54 + 26 * Math.Exp(-t * 30))
            .dying(.3, .003)
            .with(new Tape(1).ringing(96, .45, .16).ringing(141, .3, .1).ringing(203, .2, .06))
            .with(Tape.noise(.2, 60 + stroke).low(600).dying(.03, .001), 0, 1.3)
            .louder(strength * .55);

    public static Func<double, int, Tape> timpani(double pitch) =>
        (strength, stroke) =>
        {
            Tape drum = new(2.6);
            foreach (
                var (part, share, time) in new[]
                {
                    (1d, 1d, .7),
                    (1.504, .6, .5),
                    (1.99, .4, .36),
                    (2.44, .25, .26),
                    (2.9, .16, .2),
                    (1.73, .12, .1),
                }
            )
                drum.ringing(pitch * part, share * (part > 1 ? .6 + .4 * strength : 1), time);
            return drum.with(Tape.noise(.12, 80 + stroke).low(900).dying(.016, .001), 0, .9).louder(strength * .55);
        };

    /// <summary>Many tones that form no chord. The highest ones end first.</summary>
    public static Tape cymbal(double strength, int stroke = 0)
    {
        Random chance = new(12 + stroke);
        Tape metal = Tape.noise(3.5, 90 + stroke).high(4500).dying(.28, .003).louder(.8);
        for (int i = 0; i < 110; i++)
        {
            double pitch = 380 * Math.Pow(28, chance.NextDouble());
            metal.ringing(pitch, .05 + .05 * chance.NextDouble(), 1.3 / (1 + pitch / 3500) * (.5 + chance.NextDouble()));
        }
        return metal.high(350).fading(.002, .3).louder(strength * .3);
    }

    public static Tape triangle(double strength, int stroke = 0) =>
        new Tape(3).ringing(2637, .5, .5).ringing(5310, .7, .8).ringing(7905, .5, .6).ringing(11240, .3, .3).louder(strength * .12);

    public static Tape wood(double strength, int stroke = 0) =>
        new Tape(.2)
            .ringing(1050, .8, .016)
            .ringing(1610, .5, .011)
            .with(Tape.noise(.05, 14 + stroke).band(2300, 3).dying(.006), 0, 1.2)
            .louder(strength);

    /// <summary>Struck metal, with the uneven overtones of a bell.</summary>
    public static Tape bell(double pitch, double rings, double strength = 1)
    {
        Tape bell = new(rings * 4);
        foreach (
            var (part, share, time) in new[]
            {
                (.5, .35, 1.4),
                (1d, .9, 1d),
                (1.003, .4, .9),
                (1.19, .4, .7),
                (1.5, .25, .55),
                (2d, .6, .5),
                (2.51, .2, .3),
                (2.66, .25, .3),
                (3.01, .2, .2),
                (4.1, .2, .16),
                (5.4, .12, .1),
            }
        )
            if (pitch * part < 16000)
                bell.ringing(pitch * part, share, rings * time);
        return bell.fading(.0008, .05).louder(strength * .36);
    }
}
