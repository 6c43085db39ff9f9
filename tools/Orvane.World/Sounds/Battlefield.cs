namespace Orvane.World.Sounds;

/// <summary>The sounds of weapons and of moving units, made from noise and from tones that change their pitch.</summary>
static class Battlefield
{
    /// <summary>One shot: the crack of the bullet, the bang of the muzzle, and the echo of the land.</summary>
    static Tape rifle(int seed) =>
        Tape.noise(.6, seed)
            .high(700)
            .low(5200)
            .dying(.007, .0002)
            .louder(2)
            .with(Tape.noise(.6, seed + 1).band(520, .6).dying(.028, .0004), 0, 2.4)
            .with(Tape.noise(.6, seed + 2).low(900).dying(.1, .006), .004, .5)
            .with(Tape.tone(.2, t => 105 + 190 * Math.Exp(-t * 70)).dying(.03, .0006), 0, .8)
            .driven(1.2);

    /// <summary>A volley that is not quite together, and that of another company, later and farther away.
    /// Each number gives a different one.</summary>
    public static Tape rifles(int volley = 0)
    {
        int first = 100 + 2000 * volley;
        Tape near = new(1.4),
            far = new(1.4);
        Random chance = new(21 + volley);
        for (int i = 0; i < 9; i++)
            near.with(
                rifle(first + i * 3),
                    // The first shot comes at once, on the word of command.
                    i == 0
                        ? 0
                    : i < 6 ? .01 + chance.NextDouble() * .17
                    : .35 + chance.NextDouble() * .6,
                .5 + chance.NextDouble() * .5
            );
        for (int i = 0; i < 12; i++)
            far.with(rifle(first + 30 + i * 3), .25 + chance.NextDouble() * .8, .2 + chance.NextDouble() * .25);
        return near.with(far.low(1800)).inRoom(1.9, .4).driven(1.1);
    }

    /// <summary>A gun: a deep roll of thunder, a blow that small loudspeakers can play too, and a short hiss.</summary>
    static Tape shot(double deep, double rolls, int seed) =>
        Tape.tone(rolls * 5, t => deep * (1 + 2.4 * Math.Exp(-t * 22)))
            .dying(rolls, .0015)
            .louder(.5)
            .with(Tape.noise(rolls * 5, seed).band(260, .5).dying(rolls * .5, .001), 0, 4)
            .with(Tape.noise(rolls * 5, seed + 1).low(1500).dying(rolls * .8, .012), 0, .9)
            .with(Tape.noise(.2, seed + 2).high(400).low(4500).dying(.014, .0003), 0, 1.8)
            .driven(1.1);

    public static Tape cannon() => new Tape(1.6).with(shot(52, .3, 31)).with(shot(58, .22, 34), .62, .6).inRoom(2.6, .38);

    public static Tape shipGuns() =>
        new Tape(2.4).with(shot(40, .42, 41)).with(shot(43, .4, 43), .24, .85).with(shot(38, .45, 45), .95, .7).inRoom(3.2, .45);

    public static Tape machineGun()
    {
        Tape burst = new(1.6);
        for (int i = 0; i < 13; i++)
            if (i != 8)
                burst.with(
                    rifle(200 + i * 3).with(new Tape(.08).ringing(1240, .16, .012).ringing(2130, .1, .008), .03),
                    i * .108,
                    .85 + .15 * (i % 3 == 0 ? 1 : 0)
                );
        return burst.inRoom(1.3, .3).driven(1.2);
    }

    /// <summary>A long whistle, then explosions and falling stones.</summary>
    public static Tape bombs() =>
        new Tape(1)
            .with(
                Tape.tone(
                        .95,
                        t => 1350 - 800 * t * t + 9 * Math.Sin(t * 60),
                        phase => Math.Sin(2 * Math.PI * phase) + .2 * Math.Sin(4 * Math.PI * phase)
                    )
                    .with(Tape.noise(.95, 59).band(1500, 3), 0, .5)
                    .shaped(t => (.05 + .06 * t) * Math.Min(1, Math.Min(t / .01, (.95 - t) / .03)))
            )
            .with(shot(44, .4, 51), .95)
            .with(shot(50, .3, 54), 1.32, .7)
            .with(rubble(57), 1.2, .5)
            .inRoom(2.4, .35);

    static Tape rubble(int seed)
    {
        Tape stones = new(1.2);
        Random chance = new(seed);
        for (int i = 0; i < 26; i++)
            stones.with(
                Tape.noise(.08, seed + i).band(500 + chance.Next(1800), 3).dying(.015),
                Math.Pow(chance.NextDouble(), 1.4),
                1 - i / 30d
            );
        return stones;
    }

    /// <summary>Boots on gravel, nearly in step, with a drum.</summary>
    public static Tape march()
    {
        Tape column = new(3.4);
        Random chance = new(61);
        for (int step = 0; step < 7; step++)
        for (int man = 0; man < 7; man++)
            column.with(
                Tape.noise(.16, 300 + step * 10 + man).band(man % 2 == 0 ? 230 : 1050, .7).dying(.03, .006),
                step * .5 + .03 + chance.NextDouble() * .055,
                (.4 + chance.NextDouble() * .6) * (step % 2 == 0 ? 1 : .85)
            );
        for (int step = 0; step < 7; step++)
            column.with(Drums.snare(step % 2 == 0 ? .7 : .4, step), step * .5 + .03, .5).with(Drums.snare(.3, step), step * .5 + .28, .3);
        return column.fading(.02, .4).inRoom(.9, .12);
    }

    static Tape clop(double pitch, int seed) =>
        Tape.noise(.12, seed)
            .band(pitch, 6)
            .dying(.016)
            .with(Tape.noise(.12, seed + 1).band(pitch * 1.9, 7).dying(.009), 0, .7)
            .with(Tape.noise(.12, seed + 2).low(220).dying(.03), 0, .8);

    public static Tape hooves()
    {
        Tape gallop = new(3);
        Random chance = new(71);
        for (int stride = 0; stride < 7; stride++)
        for (int horse = 0; horse < 3; horse++)
            foreach (var (at, pitch) in new[] { (0d, 780), (.1, 900), (.19, 690) })
                gallop.with(
                    clop(pitch * (.9 + .12 * horse), 400 + stride * 9 + horse),
                    stride * .4 + at + horse * .06 + chance.NextDouble() * .02,
                    horse == 0 ? 1 : .45
                );
        return gallop.fading(.05, .5).inRoom(.8, .1);
    }

    /// <summary>Guns and wagons on the road: iron tyres, hooves and creaking wood.</summary>
    public static Tape wheels()
    {
        Tape road = Tape.noise(3.2, 81)
            .band(240, .8)
            .shaped(t => .5 + .25 * Math.Sin(t * 19) + .2 * Math.Sin(t * 31))
            .with(Tape.noise(3.2, 82).band(1300, 1.2).shaped(t => .12 + .1 * Math.Sin(t * 43)));
        for (int i = 0; i < 9; i++)
            road.with(clop(620 + 70 * (i % 2), 500 + i), .1 + i * .34, .8);
        for (int i = 0; i < 3; i++)
            road.with(
                Tape.tone(.3, t => 430 + 120 * Math.Sin(t * 14), phase => phase * 2 - 1)
                    .band(1100, 4)
                    .shaped(t => .5 * Math.Sin(Math.PI * t / .3)),
                .45 + i * 1.02,
                .35
            );
        return road.fading(.15, .5);
    }

    static Tape puff(int seed, double strength) =>
        Tape.noise(.3, seed)
            .band(700, .7)
            .dying(.055, .012)
            .with(Tape.noise(.3, seed + 1).low(180).dying(.06, .01), 0, 1.2)
            .louder(strength);

    static Tape whistle(double seconds)
    {
        Tape steam = Tape.noise(seconds, 91).band(2600, 1).louder(.1);
        foreach (double pitch in new[] { 466d, 587, 740 })
            steam.with(
                Tape.tone(
                    seconds,
                    t => pitch * (1 - .05 * Math.Exp(-t * 18) + .002 * Math.Sin(t * 38)),
                    phase => Math.Sin(2 * Math.PI * phase) + .35 * Math.Sin(4 * Math.PI * phase)
                ),
                0,
                .3
            );
        return steam.fading(.05, .12);
    }

    public static Tape train()
    {
        Tape engine = new(3.6);
        double at = .1;
        for (int i = 0; at < 3.3; i++)
            engine.with(puff(600 + i * 2, i % 4 == 0 ? 1 : .75), at += .34 - .014 * Math.Min(i, 12));
        return engine.with(whistle(.35), .1, .3).with(whistle(.7), .55, .3).fading(.01, .5).inRoom(1.5, .2);
    }

    /// <summary>Wheels over the joints of the rails, with the engine far ahead.</summary>
    public static Tape railway()
    {
        Tape line = Tape.noise(4.2, 95).band(160, .8).louder(.35);
        for (int i = 0; i < 6; i++)
            foreach (double beat in new[] { 0, .11, .34, .45 })
                line.with(
                    Tape.noise(.12, 700 + i).band(1150, 4).dying(.014).with(Tape.noise(.12, 720 + i).low(260).dying(.035), 0, 1.4),
                    .05 + i * .68 + beat,
                    beat is 0 or .34 ? 1 : .8
                );
        for (int i = 0; i < 23; i++)
            line.with(puff(740 + i, .28), .05 + i * .17);
        return line.fading(.4, .8).inRoom(.8, .12);
    }

    static Tape motor(double seconds, double turns, int seed) =>
        Tape.tone(
                seconds,
                t => turns * (1 + .015 * Math.Sin(t * 5)),
                phase => Math.Exp(-phase * 7) * (Math.Sin(phase * 34) + .8 * Math.Sin(phase * 97))
            )
            .with(Tape.noise(seconds, seed).band(turns * 9, .8).shaped(t => .22 * (1 + Math.Sin(2 * Math.PI * turns * t))))
            .low(2600);

    public static Tape propeller() =>
        motor(3.4, 47, 801)
            .with(motor(3.4, 49.5, 802), 0, .7)
            .shaped(t => .35 + .65 * Math.Sin(Math.PI * Math.Clamp(t / 3.4, 0, 1)))
            .fading(.3, .8)
            .inRoom(1, .15);

    public static Tape airship() =>
        motor(4, 29, 811)
            .with(motor(4, 30.3, 812), 0, .9)
            .with(Tape.noise(4, 813).band(480, .6).shaped(t => .16 + .08 * Math.Sin(t * 1.7)))
            .fading(.7, 1.1)
            .inRoom(1.6, .25);

    public static Tape ship()
    {
        Tape sea = surf(4, 821).louder(.5);
        Tape horn = new(1.7);
        foreach (var (pitch, share) in new[] { (110d, 1d), (138.6, .7), (164.8, .4) })
            horn.with(
                Tape.tone(1.7, t => pitch * (1 - .06 * Math.Exp(-t * 9)), phase => phase * 2 - 1).low(1100).fading(.08, .25),
                0,
                share * .4
            );
        return sea.with(horn, .3, .9).fading(.2, .9).inRoom(2.4, .35);
    }

    static Tape surf(double seconds, int seed) =>
        Tape.noise(seconds, seed)
            .low(1400)
            .high(120)
            .shaped(t => .3 + .3 * Math.Pow(Math.Sin(Math.PI * t / 3.1), 2) + .2 * Math.Pow(Math.Sin(Math.PI * t / 2.3 + 1), 2))
            .with(Tape.noise(seconds, seed + 1).high(2500).shaped(t => .05 + .07 * Math.Pow(Math.Sin(Math.PI * t / 3.1 + .4), 4)));

    static Tape wind(double seconds, int seed) =>
        Tape.noise(seconds, seed)
            .band(420, .9)
            .shaped(t => .5 + .3 * Math.Sin(t * .55) + .2 * Math.Sin(t * 1.3 + 2))
            .with(Tape.noise(seconds, seed + 1).band(1100, 2).shaped(t => .18 * Math.Pow(Math.Sin(t * .41 + 1), 2)));

    const double round = 40,
        // The length of the background noise, in seconds. It is longer than the loop by this second, which is blended into its beginning.
        longer = round + 1;

    /// <summary>A distant battle, in stereo. The sound is played in a loop, and the place where it begins again cannot be heard.</summary>
    static (float[] left, float[] right) ambience(
        Func<int, Tape> air,
        int seed,
        params (Func<int, Tape> sound, int times, double volume)[] events
    )
    {
        Random chance = new(seed);
        Tape left = new(round),
            right = new(round);
        foreach (var (make, times, volume) in events)
            for (int i = 0; i < times; i++)
            {
                Tape sound = make(i % 4).low(2400);
                double at = (i + chance.NextDouble() * .8) * round / times,
                    strength = volume * (.5 + .5 * chance.NextDouble()),
                    place = chance.NextDouble();
                left.with(sound, at, strength * Math.Sqrt(1 - place));
                right.with(sound, at, strength * Math.Sqrt(place));
            }
        Tape.inRoom(left, right, 3.2, .5);
        float[] closed(Tape far, int ear) => air(seed + ear).high(45).joined(round).with(far.high(45).closed(round)).samples;
        return (closed(left, 10), closed(right, 20));
    }

    public static (float[], float[]) landAmbience() =>
        ambience(
            seed => wind(longer, seed).louder(.16),
            831,
            (i => shot(50 + i, .3, 833 + 3 * i), 15, .6),
            (i => shot(62 + i, .22, 850 + 3 * i), 9, .35),
            (_ => rifles(), 12, .3),
            (_ => machineGun(), 6, .22)
        );

    public static (float[], float[]) seaAmbience() =>
        ambience(
            seed => surf(longer, seed).louder(.4),
            841,
            (i => shot(38 + i, .45, 843 + 3 * i), 9, .6),
            (i => shot(46 + i, .35, 860 + 3 * i), 5, .35),
            (_ => gull(), 7, .07)
        );

    public static (float[], float[]) airAmbience() =>
        ambience(seed => wind(longer, seed).louder(.3), 851, (_ => propeller(), 9, .5), (_ => machineGun(), 9, .3));

    public static (float[], float[]) siegeAmbience() =>
        ambience(
            seed => wind(longer, seed).louder(.14),
            861,
            (i => shot(42 + i, .42, 863 + 3 * i), 14, .6),
            (i => shot(55 + i, .28, 880 + 3 * i), 7, .4),
            (i => rubble(864 + 30 * i), 10, .5),
            (_ => Drums.bell(196, 1.4), 5, .16)
        );

    static Tape gull() =>
        Tape.tone(.5, t => 1500 + 700 * Math.Sin(Math.PI * t / .5) - 300 * t, phase => phase * 2 - 1)
            .band(2200, 2)
            .shaped(t => Math.Pow(Math.Sin(Math.PI * t / .5), 2));

    /// <summary>An officer's whistle and running boots.</summary>
    public static Tape panic()
    {
        Tape flight = new(1.5);
        foreach (var (at, seconds) in new[] { (0d, .22), (.3, .5) })
            flight.with(Tape.tone(seconds, t => 2150 + 130 * Math.Sign(Math.Sin(t * 230))).fading(.015, .05), at, .2);
        for (int i = 0; i < 12; i++)
            flight.with(Tape.noise(.12, 900 + i).band(i % 2 == 0 ? 380 : 1500, .8).dying(.022, .004), .3 + i * .095, .9 - i * .05);
        return flight.inRoom(1, .18);
    }

    public static Tape wound() =>
        Tape.noise(.3, 911)
            .low(500)
            .dying(.04, .001)
            .louder(1.6)
            .with(Tape.noise(.2, 912).band(1900, 3).dying(.02), .01, .9)
            .with(Drums.bell(740, .12, .5), .012, .6)
            .inRoom(.7, .15);

    public static Tape death() =>
        new Tape(1)
            .with(shot(56, .2, 921), 0, .9)
            .with(rubble(922), .12, .5)
            .with(Tape.tone(.9, t => 196 - 70 * t, phase => phase * 2 - 1).low(700).fading(.05, .5), .25, .25)
            .inRoom(1.8, .3);
}
