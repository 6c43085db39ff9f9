namespace Orvane.World.Sounds;

/// <summary>The sounds of the screens: wood, paper, coins, and short tunes for trumpet and drum.</summary>
static class Signals
{
    static Tape tick(double pitch, int seed, double time = .007) =>
        Tape.noise(.09, seed)
            .band(pitch, 5)
            .dying(time, .0004)
            .louder(2.5)
            .with(Tape.tone(.09, _ => pitch * .52).dying(time * 1.6, .0006), 0, .6);

    static Tape paper(double seconds, double from, double to, int seed)
    {
        Tape slide = new(seconds);
        Tape source = Tape.noise(seconds, seed),
            high = Tape.noise(seconds, seed).band(to, 1.1);
        source.band(from, 1.1);
        for (int i = 0; i < slide.samples.Length; i++)
        {
            double part = i / (double)slide.samples.Length;
            slide.samples[i] = (float)(
                (source.samples[i] * (1 - part) + high.samples[i] * part) * Math.Pow(Math.Sin(Math.PI * Math.Pow(part, .6)), 1.5)
            );
        }
        return slide;
    }

    static Tape thump(double pitch) =>
        Tape.tone(.2, t => pitch * (1 + .8 * Math.Exp(-t * 70))).dying(.035, .001).with(Tape.noise(.05, 5).low(900).dying(.007), 0, .7);

    /// <summary>Plays a few notes in a small hall, with the instruments of the music.</summary>
    static Tape played(double tempo, Action<Score> write)
    {
        Score score = new(tempo, 4);
        write(score);
        var (left, right) = score.played(1.5, .26);
        Tape tape = new(left.Length / (double)Tape.rate);
        for (int i = 0; i < left.Length; i++)
            tape.samples[i] = (left[i] + right[i]) / 2;
        return tape;
    }

    // In a short tune the big drums are quieter than in the music.
    static Tape strike(double strength, int stroke = 0) => Drums.bass(strength * .8, stroke);

    static Tape kettle(double strength, int stroke) => Drums.timpani(130.8)(strength * .5, stroke);

    public static Tape click() => tick(1500, 1).with(tick(2300, 2, .004), .035, .5);

    public static Tape choose() => tick(2100, 3, .006);

    public static Tape cancel() => tick(1300, 4).with(tick(900, 5), .05, .9);

    public static Tape refused() => thump(150).with(thump(120), .11);

    public static Tape open() => paper(.16, 900, 2600, 6).with(tick(1700, 7), .1, .35);

    public static Tape close() => paper(.13, 2400, 800, 8).with(thump(170), .09, .4);

    public static Tape alert() => new Tape(.4).with(Drums.bell(1319, .3)).with(Drums.bell(1319, .35), .16).with(Drums.bell(1760, .4), .32);

    /// <summary>A telegraph that ticks a letter in Morse code.</summary>
    public static Tape message()
    {
        Tape morse = new(.6);
        double at = 0;
        foreach (char sign in ".-..")
        {
            double seconds = sign == '.' ? .045 : .12;
            morse.with(Tape.tone(seconds, _ => 820).fading(.004, .006), at, .35).with(tick(2600, 9, .003), at, .4);
            at += seconds + .045;
        }
        return morse;
    }

    public static Tape banner() =>
        Drums
            .roll(.45)
            .louder(.8)
            .with(Drums.snare(1), .48)
            .with(strike(.8), .48)
            .with(Drums.cymbal(.5).fading(0, 1.6), .48, .5)
            .inRoom(1.2, .2);

    public static Tape tensionRises() =>
        played(120, score => score.pad(0, Instrument.trombones, "Cm:0.7 Db:1.6", 48, 63, 3, .6).drum(0, 1, kettle, "xX..", .24));

    public static Tape tensionFalls() => played(120, score => score.pad(0, Instrument.horns, "Bb:0.7 F:1.6", 50, 66, 3, .5));

    public static Tape gold()
    {
        Tape purse = new(.5);
        Random chance = new(11);
        for (int i = 0; i < 6; i++)
            purse.with(
                Drums.bell(2900 + chance.Next(1900), .05 + .03 * chance.NextDouble(), .6),
                i * .045 + chance.NextDouble() * .02,
                1 - i * .1
            );
        return purse;
    }

    public static Tape repair() => new Tape(.7).with(anvil()).with(anvil(), .2, .7).with(anvil(), .4, .95).inRoom(.8, .15);

    static Tape anvil() => Drums.bell(1180, .1).with(Tape.noise(.05, 12).band(3200, 2).dying(.006), 0, 1.4);

    public static Tape supply() =>
        thump(110)
            .with(Tape.noise(.2, 13).band(700, 2).dying(.03), .01, .8)
            .with(thump(95), .17, .8)
            .with(Tape.noise(.12, 14).band(1500, 3).dying(.02), .18, .5);

    /// <summary>A die with ten faces that rolls over the table and stops.</summary>
    public static Tape dice()
    {
        Tape roll = new(.7);
        double at = -.025;
        for (int i = 0; i < 10; i++)
            roll.with(tick(1500 + 260 * (i * 7 % 5), 20 + i, .006).with(thump(240), 0, .35), at += .025 + .0062 * i, 1 - i * .065);
        return roll.inRoom(.35, .08);
    }

    public static Tape cardDrawn() => paper(.17, 1500, 4200, 31);

    public static Tape cardPlayable() => played(150, score => score.melody(0, Instrument.celesta, "g''8 d'''4. r2", .5));

    public static Tape cardPlayed() =>
        paper(.12, 3800, 1800, 33).with(thump(140), .1, 1.2).with(Tape.noise(.1, 34).band(2400, .8).dying(.012), .1, 1.1);

    public static Tape cardDiscarded() => paper(.22, 3400, 1100, 35).with(thump(180), .17, .3);

    public static Tape cardLifted() => paper(.07, 2600, 4200, 36);

    public static Tape cardLowered() => paper(.07, 3600, 2000, 37);

    public static Tape battleBegins() =>
        played(126, score =>
            score
                .melody(0, Instrument.trumpets, "g'8 g'8 c''4 e''4 c''4 | g''2 r2", .75)
                .melody(0, Instrument.horns, "e'8 e'8 g'4 c''4 g'4 | e''2 r2", .5)
                .drum(0, 1, Drums.snare, "X.xxX.x.X.x.xxxx", .17)
                .drum(1, 1, strike, "X...", .3)
        );

    public static Tape won() =>
        played(112, score =>
            score
                .melody(0, Instrument.trumpets, "c''8. c''16 c''4 e''4 g''4 | a''4 g''8 f''8 g''2", .8)
                .pad(0, Instrument.horns, "C F:1 G:1 C:2", 52, 67, 3, .6)
                .pad(0, Instrument.trombones, "C F:1 G:1 C:2", 43, 58, 3, .45)
                .drum(0, 1, Drums.snare, "X..xX...X...xxxx", .14)
                .drum(1, 1, kettle, "x.x.X...", .27)
                .drum(1, 1, Drums.cymbal, "..X.", .17)
        );

    public static Tape lost() =>
        played(76, score =>
            score
                .melody(0, Instrument.horns, "g'4. f'8 ees'4 d'4 | c'2. r4", .6)
                .pad(0, Instrument.cellos, "Cm:2 G7:2 Cm:3", 40, 56, 3, .5)
                .drum(0, 2, strike, "X.....x.", .27)
        );

    public static Tape rout() =>
        played(150, score =>
                score.melody(0, Instrument.trumpets, "e''8 c''8 e''8 c''8 g'4 ees'4", .6).drum(0, 1, Drums.snare, "X.x.x.xxX.xx.x.x", .19)
            )
            .with(Battlefield.panic(), .5, .5);

    public static Tape pursuit() => pursuitAtSea().with(Battlefield.hooves(), .3, .9);

    public static Tape pursuitAtSea() =>
        played(160, score => score.melody(0, Instrument.trumpets, "g'8 c''8 e''8 g''8 e''8 g''8 r4 | g'8 c''8 e''8 g''8 g''2", .7));

    public static Tape leaderKilled() =>
        new Tape(3)
            .with(Drums.bell(220, 1.5))
            .with(Drums.bell(220, 1.5), 1.4, .8)
            .with(strike(.6), 0, .6)
            .with(strike(.6), 1.4, .5)
            .inRoom(2, .3);

    public static Tape leaderWounded() =>
        played(84, score =>
            score.melody(0, Instrument.clarinet, "ees''4 d''4 b'2", .5).pad(0, Instrument.violas, "Cm:2 G7:2", 52, 66, 3, .36)
        );

    public static Tape siegeWon() =>
        played(104, score =>
            score
                .melody(0, Instrument.trumpets, "g'4 c''4 d''4. b'8 | c''2 r2", .75)
                .pad(0, Instrument.trombones, "C:2 G7:2 C:2", 46, 62, 3, .6)
                .drum(0, 1, kettle, "X.xxX...", .27)
        );

    public static Tape siegeFailed() =>
        played(90, score => score.pad(0, Instrument.trombones, "Fm:1 Db:1 Cm:2", 44, 60, 3, .6).drum(0, 1, strike, "XX..", .3));

    public static Tape breakthrough() =>
        played(144, score =>
            score
                .melody(0, Instrument.trumpets, "g'8 g'8 g'8 c''4 c''8 e''8 c''8 | e''8 g''4. g''2", .8)
                .melody(0, Instrument.horns, "e'8 e'8 e'8 g'4 g'8 g'8 g'8 | c''8 c''4. c''2", .6)
                .drum(0, 2, Drums.snare, "X.xxX.x.X.xxxxxx", .17)
                .drum(1, 1, Drums.cymbal, "..X.....", .17)
        );

    public static Tape target() =>
        Drums
            .snare(1)
            .with(Drums.snare(.5), .07)
            .with(strike(.8), .14)
            .with(played(150, score => score.melody(0, Instrument.horns, "g'8 c''4. r2", .6)), .1, .6);
}
