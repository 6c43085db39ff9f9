namespace Orvane.World.Sounds;

/// Arms and marches, made of noise and moving tones.
static class Battlefield
{
    static Tape rifle(int seed) =>
        Tape.noise(.35, seed).high(900).dying(.009, .0003).louder(1.6)
            .with(Tape.noise(.35, seed + 1).low(1500).dying(.045, .0005), 0, 1.1)
            .with(Tape.tone(.12, t => 150 + 250 * Math.Exp(-t * 90)).dying(.02), 0, .6);

    /// A volley that does not quite go off together.
    public static Tape rifles()
    {
        Tape volley = new(1.1);
        Random chance = new(21);
        for (int i = 0; i < 9; i++) volley.with(rifle(100 + i * 3), i < 5 ? .02 + chance.NextDouble() * .16 : .3 + chance.NextDouble() * .6, .5 + chance.NextDouble() * .5);
        return volley.inRoom(1.6, .3);
    }

    static Tape shot(double deep, double long_, int seed) =>
        Tape.tone(long_ * 4, t => deep * (1 + 2.4 * Math.Exp(-t * 22))).dying(long_, .0015).driven(1.5).louder(.6)
            .with(Tape.noise(long_ * 4, seed).low(1100).dying(long_ * .55, .001), 0, 1.5)
            .with(Tape.noise(.2, seed + 1).high(700).dying(.014, .0003), 0, 1.2);

    public static Tape cannon() => new Tape(1.6).with(shot(52, .3, 31)).with(shot(58, .22, 34), .62, .6).inRoom(2.6, .38);

    public static Tape shipGuns() => new Tape(2.4).with(shot(40, .42, 41)).with(shot(43, .4, 43), .24, .85).with(shot(38, .45, 45), .95, .7).inRoom(3.2, .45);

    public static Tape machineGun()
    {
        Tape burst = new(1.6);
        for (int i = 0; i < 13; i++)
            if (i != 8) burst.with(rifle(200 + i).with(Tape.tone(.03, _ => 1900, phase => phase < .5 ? 1 : -1).dying(.006), .018, .18), i * .105, .8 + .2 * (i % 3 == 0 ? 1 : 0));
        return burst.inRoom(1.1, .2);
    }

    /// A long whistle, then the ground shakes.
    public static Tape bombs() =>
        new Tape(1).with(Tape.tone(.95, t => 1500 - 900 * t * t).shaped(t => .12 * t * Math.Min(1, (.95 - t) / .03)))
            .with(shot(44, .4, 51), .95).with(shot(50, .3, 54), 1.32, .7).with(rubble(57), 1.2, .5).inRoom(2.4, .35);

    static Tape rubble(int seed)
    {
        Tape stones = new(1.2);
        Random chance = new(seed);
        for (int i = 0; i < 26; i++) stones.with(Tape.noise(.08, seed + i).band(500 + chance.Next(1800), 3).dying(.015), Math.Pow(chance.NextDouble(), 1.4), 1 - i / 30d);
        return stones;
    }

    /// Boots on gravel, many and nearly together.
    public static Tape march()
    {
        Tape column = new(3.4);
        Random chance = new(61);
        for (int step = 0; step < 7; step++)
            for (int man = 0; man < 7; man++)
                column.with(Tape.noise(.16, 300 + step * 10 + man).band(man % 2 == 0 ? 420 : 1900, .8).dying(.028, .006), step * .5 + .03 + chance.NextDouble() * .055, (.4 + chance.NextDouble() * .6) * (step % 2 == 0 ? 1 : .85));
        for (int step = 0; step < 7; step++) column.with(Drums.snare(step % 2 == 0 ? .7 : .4), step * .5 + .03, .35).with(Drums.snare(.3), step * .5 + .28, .2);
        return column.inRoom(.9, .12).fading(.02, .4);
    }

    static Tape clop(double pitch, int seed) => Tape.noise(.12, seed).band(pitch, 6).dying(.016).with(Tape.noise(.12, seed + 1).band(pitch * 1.9, 7).dying(.009), 0, .7).with(Tape.noise(.12, seed + 2).low(220).dying(.03), 0, .8);

    public static Tape hooves()
    {
        Tape gallop = new(3);
        Random chance = new(71);
        for (int stride = 0; stride < 7; stride++)
            for (int horse = 0; horse < 3; horse++)
                foreach (var (at, pitch) in new[] { (0d, 780), (.1, 900), (.19, 690) })
                    gallop.with(clop(pitch * (.9 + .12 * horse), 400 + stride * 9 + horse), stride * .4 + at + horse * .06 + chance.NextDouble() * .02, horse == 0 ? 1 : .45);
        return gallop.inRoom(.8, .1).fading(.05, .5);
    }

    /// Limbers and wagons: iron tyres, and wood that complains.
    public static Tape wheels()
    {
        Tape road = Tape.noise(3.2, 81).band(240, .8).shaped(t => .5 + .25 * Math.Sin(t * 19) + .2 * Math.Sin(t * 31)).with(Tape.noise(3.2, 82).band(1300, 1.2).shaped(t => .12 + .1 * Math.Sin(t * 43)));
        for (int i = 0; i < 9; i++) road.with(clop(620 + 70 * (i % 2), 500 + i), .1 + i * .34, .8);
        for (int i = 0; i < 3; i++) road.with(Tape.tone(.3, t => 430 + 120 * Math.Sin(t * 14), phase => phase * 2 - 1).band(1100, 4).shaped(t => .5 * Math.Sin(Math.PI * t / .3)), .45 + i * 1.02, .35);
        return road.fading(.15, .5);
    }

    static Tape puff(int seed, double strength) => Tape.noise(.3, seed).band(700, .7).dying(.055, .012).with(Tape.noise(.3, seed + 1).low(180).dying(.06, .01), 0, 1.2).louder(strength);

    static Tape whistle(double seconds)
    {
        Tape steam = Tape.noise(seconds, 91).band(2600, 1).louder(.1);
        foreach (double pitch in new[] { 466d, 587, 740 }) steam.with(Tape.tone(seconds, t => pitch * (1 - .05 * Math.Exp(-t * 18) + .002 * Math.Sin(t * 38)), phase => Math.Sin(2 * Math.PI * phase) + .35 * Math.Sin(4 * Math.PI * phase)), 0, .3);
        return steam.fading(.05, .12);
    }

    public static Tape train()
    {
        Tape engine = new(3.6);
        double at = .1;
        for (int i = 0; at < 3.3; i++) engine.with(puff(600 + i * 2, i % 4 == 0 ? 1 : .75), at += .34 - .014 * Math.Min(i, 12));
        return engine.with(whistle(.35), .1, .5).with(whistle(.7), .55, .5).inRoom(1.5, .2).fading(.01, .5);
    }

    /// Wheels over the joints of the rails, with the engine far ahead.
    public static Tape railway()
    {
        Tape line = Tape.noise(4.2, 95).band(160, .8).louder(.35);
        for (int i = 0; i < 6; i++)
            foreach (double beat in new[] { 0, .11, .34, .45 })
                line.with(Tape.noise(.12, 700 + i).band(1150, 4).dying(.014).with(Tape.noise(.12, 720 + i).low(260).dying(.035), 0, 1.4), .05 + i * .68 + beat, beat is 0 or .34 ? 1 : .8);
        for (int i = 0; i < 23; i++) line.with(puff(740 + i, .28), .05 + i * .17);
        return line.inRoom(.8, .12).fading(.4, .8);
    }

    static Tape motor(double seconds, double turns, int seed) =>
        Tape.tone(seconds, t => turns * (1 + .015 * Math.Sin(t * 5)), phase => Math.Exp(-phase * 7) * Math.Sin(phase * 34)).with(Tape.noise(seconds, seed).band(turns * 9, .8).shaped(t => .22 * (1 + Math.Sin(2 * Math.PI * turns * t)))).low(2600);

    public static Tape propeller() => motor(3.4, 47, 801).with(motor(3.4, 49.5, 802), 0, .7).shaped(t => .35 + .65 * Math.Sin(Math.PI * Math.Clamp(t / 3.4, 0, 1))).inRoom(1, .15).fading(.3, .8);

    public static Tape airship() => motor(4, 29, 811).with(motor(4, 30.3, 812), 0, .9).with(Tape.noise(4, 813).band(480, .6).shaped(t => .16 + .08 * Math.Sin(t * 1.7))).inRoom(1.6, .25).fading(.7, 1.1);

    public static Tape ship()
    {
        Tape sea = surf(4, 821).louder(.5);
        Tape horn = new(1.7);
        foreach (var (pitch, share) in new[] { (110d, 1d), (138.6, .7), (164.8, .4) })
            horn.with(Tape.tone(1.7, t => pitch * (1 - .06 * Math.Exp(-t * 9)), phase => phase * 2 - 1).low(1100).fading(.08, .25), 0, share * .4);
        return sea.with(horn, .3, .9).inRoom(2.4, .35).fading(.2, .9);
    }

    static Tape surf(double seconds, int seed) =>
        Tape.noise(seconds, seed).low(1400).high(120).shaped(t => .3 + .3 * Math.Pow(Math.Sin(Math.PI * t / 3.1), 2) + .2 * Math.Pow(Math.Sin(Math.PI * t / 2.3 + 1), 2)).with(Tape.noise(seconds, seed + 1).high(2500).shaped(t => .05 + .07 * Math.Pow(Math.Sin(Math.PI * t / 3.1 + .4), 4)));

    static Tape wind(double seconds, int seed) =>
        Tape.noise(seconds, seed).band(420, .9).shaped(t => .5 + .3 * Math.Sin(t * .55) + .2 * Math.Sin(t * 1.3 + 2)).with(Tape.noise(seconds, seed + 1).band(1100, 2).shaped(t => .18 * Math.Pow(Math.Sin(t * .41 + 1), 2)));

    /// A battle heard from the staff's hill. Begins and ends quietly, since it is played again and again.
    static Tape ambience(Tape air, double seconds, int seed, params (Func<Tape> sound, int times, double volume)[] events)
    {
        Random chance = new(seed);
        Tape far = new(seconds);
        foreach (var (make, times, volume) in events)
        {
            Tape sound = make();
            for (int i = 0; i < times; i++) far.with(sound, (i + chance.NextDouble() * .8) * (seconds - sound.length - 1) / times, volume * (.5 + .5 * chance.NextDouble()));
        }
        return air.with(far.low(1900).inRoom(3.2, .5)).fading(1.6, 2.4);
    }

    public static Tape landAmbience() => ambience(wind(24, 831).louder(.12), 24, 832, (() => shot(50, .3, 833), 15, .5), (rifles, 9, .14), (machineGun, 4, .12));
    public static Tape seaAmbience() => ambience(surf(24, 841).louder(.35), 24, 842, (() => shot(38, .45, 843), 8, .5), (gull, 6, .05));
    public static Tape airAmbience() => ambience(wind(24, 851).louder(.3), 24, 852, (propeller, 6, .35), (machineGun, 6, .16));
    public static Tape siegeAmbience() => ambience(wind(24, 861).louder(.1), 24, 862, (() => shot(42, .42, 863), 13, .6), (() => rubble(864), 7, .3), (() => Drums.bell(196, 1.4), 4, .12));

    static Tape gull() => Tape.tone(.5, t => 1500 + 700 * Math.Sin(Math.PI * t / .5) - 300 * t, phase => phase * 2 - 1).band(2200, 2).shaped(t => Math.Pow(Math.Sin(Math.PI * t / .5), 2));

    /// An officer's pipe, and boots that run.
    public static Tape panic()
    {
        Tape flight = new(1.5);
        foreach (var (at, seconds) in new[] { (0d, .22), (.3, .5) })
            flight.with(Tape.tone(seconds, t => 2150 + 130 * Math.Sign(Math.Sin(t * 230))).fading(.015, .05), at, .35);
        for (int i = 0; i < 12; i++) flight.with(Tape.noise(.12, 900 + i).band(i % 2 == 0 ? 380 : 1500, .8).dying(.022, .004), .3 + i * .095, .9 - i * .05);
        return flight.inRoom(1, .18);
    }

    public static Tape wound() => Tape.noise(.3, 911).low(500).dying(.04, .001).louder(1.6).with(Tape.noise(.2, 912).band(1900, 3).dying(.02), .01, .9).with(Drums.bell(740, .12, .5), .012, .6).inRoom(.7, .15);

    public static Tape death() => new Tape(1).with(shot(56, .2, 921), 0, .9).with(rubble(922), .12, .5).with(Tape.tone(.9, t => 196 - 70 * t, phase => phase * 2 - 1).low(700).fading(.05, .5), .25, .25).inRoom(1.8, .3);
}
