namespace Orvane.World.Sounds;

/// What is struck: drums, cymbals, bells and wood.
static class Drums
{
    public static Tape snare(double strength) =>
        Tape.noise(.22, 5).band(3400, .6).dying(.045 + .03 * strength).louder(1.5)
            .with(Tape.noise(.05, 6).band(1700, 1).dying(.012), 0, 1.2)
            .with(Tape.tone(.16, t => 190 + 60 * Math.Exp(-t * 60)).dying(.04), 0, .55 * strength).louder(strength * .5);

    /// A roll that swells over so many seconds.
    public static Tape roll(double seconds)
    {
        Tape roll = new(seconds + .2);
        for (int i = 0; i * .047 < seconds; i++) roll.with(snare(.45 + .1 * (i % 2)), i * .047, .25 + .75 * Math.Pow(i * .047 / seconds, 1.6));
        return roll;
    }

    public static Tape bass(double strength) =>
        Tape.tone(.9, t => 48 + 45 * Math.Exp(-t * 26)).dying(.24, .002).with(Tape.noise(.12, 8).low(420).dying(.03), 0, .9).louder(strength * 1.1);

    public static Func<double, Tape> timpani(double pitch) => strength =>
    {
        Tape drum = new(1.8);
        foreach (var (part, share, time) in new[] { (1d, 1d, .55), (1.504, .55, .4), (1.99, .35, .28), (2.44, .2, .2) })
            drum.with(Tape.tone(1.8, t => pitch * part * (1 + .02 * Math.Exp(-t * 30))).dying(time, .003), 0, share);
        return drum.with(Tape.noise(.08, 9).low(700).dying(.02), 0, .8).louder(strength * .6);
    };

    public static Tape cymbal(double strength)
    {
        Tape metal = Tape.noise(2.6, 12).high(3200).dying(.75, .004);
        foreach (double pitch in new[] { 2711d, 3407, 4391, 5273, 6211, 7433 }) metal.with(Tape.tone(2.6, _ => pitch, phase => phase < .5 ? 1 : -1).high(4000).dying(.5, .003), 0, .05);
        return metal.louder(strength * .32);
    }

    public static Tape triangle(double strength) => bell(2637, 1.4, strength * .2);

    public static Tape wood(double strength) => Tape.noise(.08, 14).band(1050, 9).dying(.018).with(Tape.noise(.08, 15).band(2300, 7).dying(.01), 0, .5).louder(strength * 3);

    /// Struck metal: its overtones lie apart from each other.
    public static Tape bell(double pitch, double rings, double strength = 1)
    {
        Tape bell = new(rings * 3);
        foreach (var (part, share, time) in new[] { (.5, .3, 1.2), (1d, 1d, 1d), (1.19, .35, .7), (1.5, .25, .55), (2d, .5, .5), (2.74, .3, .3), (4.1, .18, .16) })
            bell.with(Tape.tone(rings * 3, _ => pitch * part).dying(rings * time, .0015), 0, share);
        return bell.louder(strength * .4);
    }
}
