namespace Orvane.World.Sounds;

// Pieces about the officers of the staff, behind the front.
static partial class Music
{
    /// <summary>A waltz in A minor with sudden turns to B flat.</summary>
    static Score staffWaltz()
    {
        Score score = new(156, 3)
        {
            slowsFrom = 116,
            breaths = [20, 36, 68, 84, 100],
            strength = [(0, .78), (20, .85), (52, .82), (68, .8), (83.9, .86), (84, .8), (100, .92), (118, .7)],
        };
        const string theme =
            "e''2 dis''4 | e''4 c''4 a'4 | f''2 e''4 | d''4 a'4 f'4 | gis'4 b'4 d''4 | e''4 d''4 b'4 | c''2 b'4 | a'2 r4 | a'4 c''4 f''4 | e''2 c''4 | d''2 bes'4 | f''2 d''4 | c''2 e''4 | d''2 gis'4 | a'2. | a'4 r2";
        const string ways = "Am Am Dm Dm E7 E7 Am Am F F Bb Bb Am/E E7 Am Am";
        const string parade =
                "c''2. | a'4 c''4 f''4 | e''2. | g'4 bes'4 e''4 | d''2. | bes'4 d''4 g''4 | f''2 e''4 | c''2 r4 | ees''2. | c''4 ees''4 a''4 | d''2 f''4 | des''2 f''4 | c''2 a'4 | bes'2 g'4 | f'2. | ",
            toA = "gis'4 b'4 d''4",
            toD = "a'4 cis''4 e''4";
        const string paradeWays = "F F C7 C7 Gm7 C7 F F F7 F7 Bb Bbm F/C C7 F ";
        const string sighs =
            "r4 a'4 gis'4 | a'2. | r4 a'4 gis'4 | a'2. | r4 d'4 e'4 | gis'2. | r4 e'4 dis'4 | e'2. | r4 f'4 a'4 | a'2 g'4 | r4 f'4 d'4 | d'2 f'4 | e'2 c'4 | b2 d'4 | c'4 e'4 c'4 | a2 r4";

        void dance(int at, string chords, Instrument low, Instrument high, double force) =>
            score.bass(at, low, chords, force, .8, 0).beats(at, high, chords, 55, 69, 3, force * .42, .4, 1, 2);

        dance(0, "Am Am E7 Am", Instrument.pizzicato, Instrument.piano, .6);
        dance(4, ways, Instrument.pizzicato, Instrument.piano, .6);
        score.melody(4, Instrument.bassoon, theme, .85, -12, .9);
        dance(20, ways, Instrument.pizzicato, Instrument.piano, .62);
        score
            .melody(20, Instrument.clarinet, theme, .75, 0, .92)
            .melody(20, Instrument.violas, sighs, .5)
            .drum(20, 16, Drums.triangle, "x.....", .3, -.4);
        dance(36, ways, Instrument.basses, Instrument.pizzicato, .7);
        score
            .melody(36, Instrument.violins, theme, .8, 0, .96)
            .melody(36, Instrument.flute, theme, .5, 12, .96)
            .melody(36, Instrument.cellos, sighs, .6)
            .pad(36, Instrument.horns, ways, 52, 66, 2, .26);

        // A pompous middle part: a simple tune with much brass.
        dance(52, paradeWays + "E7", Instrument.tuba, Instrument.horns, .7);
        score
            .melody(52, Instrument.cornet, parade + toA, .8, 0, .94)
            .drum(52, 16, Drums.snare, "..x.x.", .36)
            .drum(52, 16, Drums.bass, "X.....", .35);
        dance(68, paradeWays + "A7", Instrument.tuba, Instrument.horns, .75);
        score.melody(68, Instrument.trumpets, parade + toD, .75, 0, .94).melody(68, Instrument.violins, parade + toD, .8, 12);
        score.melody(
            68,
            Instrument.trombones,
            "a2. | f2. | g2. | bes2. | bes2. | g2. | a2 bes4 | a2. | a2. | c'2. | bes2. | bes2. | a2. | g2. | a2. | a2.",
            .6
        );
        score
            .drum(68, 16, Drums.snare, "X.xdx.", .26)
            .drum(68, 16, Drums.bass, "X.....", .4)
            .drum(68, 16, Drums.cymbal, "X...............................................", .3, -.3);

        // The piano continues almost alone, and in D minor instead of A minor.
        dance(84, "Dm Dm Gm Gm A7 A7 Dm Dm Bb Bb Eb Eb Dm/A A7 Dm Dm", Instrument.piano, Instrument.piano, .62);
        score
            .melody(84, Instrument.piano, theme, .8, 5, .9)
            .melody(92, Instrument.celesta, "r2. | r4 c'''4 a''4 | r2. | r4 f''4 d''4 | r2. | r2. | r4 e''4 c''4 | a''4 r2", .5, 5);
        dance(100, "F F Bb Bb Am/E E7 F F", Instrument.basses, Instrument.piano, .7);
        score.melody(
            100,
            Instrument.violins,
            "a'4 c''4 f''4 | e''2 c''4 | d''2 bes'4 | f''2 d''4 | c''2 e''4 | d''2 gis'4 | a'2. | c''2.",
            .8
        );
        score.melody(
            100,
            Instrument.clarinet,
            "a'4 c''4 f''4 | e''2 c''4 | d''2 bes'4 | f''2 d''4 | c''2 e''4 | d''2 gis'4 | a'2. | c''2.",
            .6
        );
        dance(108, "Bb Bb Am/E E7", Instrument.pizzicato, Instrument.piano, .6);
        score.melody(108, Instrument.bassoon, "d'2 bes4 | f'2 d'4 | c'2 e'4 | d'2 gis4", .85, 0, .95);
        // A long pause before the last chord.
        score
            .melody(114, Instrument.bassoon, "gis4 a4 r4 | r2.", .8, 0, .7)
            .beats(116, Instrument.pizzicato, "Am", 45, 64, 4, .6, .5, 0)
            .drum(117, 1, Drums.triangle, "x..", .3, -.4);
        return score;
    }

    /// <summary>Twelve sneaking bars, played four times over the steady ticking of a clock.</summary>
    static Score sealedOrders()
    {
        Score score = new(108, 4, 2)
        {
            slowsFrom = 62,
            breaths = [28, 40],
            strength = [(0, .69), (4, .76), (16, .81), (28, .75), (36, .88), (40, .81), (52, .91), (60, .75), (65, .63)],
        };
        const string creeps = "e4 r8 g8 a4 ais4 | b4 r8 a8 g4 fis4",
            higher = "a4 r8 c'8 d'4 dis'4 | e'4 r8 d'8 c'4 b4",
            turn = "c'4 r8 bes8 g4 e4 | b4 r8 a8 fis4 dis4";
        const string steps = creeps + " | " + creeps + " | " + higher + " | " + creeps + " | " + turn + " | " + creeps;
        const string theme =
            "r4 b'8 r8 b'8 ais'8 b'4 | g'4. fis'8 e'2 | r4 b'8 r8 b'8 ais'8 b'4 | d''4. b'8 g'2 | r4 c''8 r8 c''8 b'8 c''4 | a'4. gis'8 a'2 | r4 b'8 r8 b'8 ais'8 b'4 | g'4. fis'8 e'2 | r4 e''8 d''8 c''4 bes'4 | a'4 fis'4 dis'4 b4 | e'2. r4 | r1";
        const string ways = "Em Em Em Em Am Am Em Em C7 B7 Em Em";

        void sneak(int at, double force) =>
            score
                .melody(at, Instrument.pizzicato, steps, force)
                .melody(at, Instrument.basses, steps, force * .5, -12, .5)
                .drum(at, 12, Drums.wood, "x...x...x...x...", .24, .5);

        score.melody(0, Instrument.pizzicato, creeps + " | " + creeps, .55).drum(0, 4, Drums.wood, "x...x...x...x...", .24, .5);
        sneak(4, .5);
        score
            .melody(4, Instrument.clarinet, theme, .9, -12, .9)
            .beats(8, Instrument.piano, "Am Am Em Em C7 B7 Em Em", 64, 78, 3, .3, .3, 1.5);
        sneak(16, .5);
        score.melody(16, Instrument.flute, theme, .7, 12, .9).melody(16, Instrument.bassoon, theme, .7, -12, .9);
        score.beats(16, Instrument.pizzicato, ways, 60, 74, 3, .32, .3, 1, 3).drum(16, 12, Drums.snare, "....x.....dx..x.", .34, -.2);

        // A slow middle part: long chords, and a melody for the horn.
        const string reads = "G Bm C G/B Am Eb D7 B7";
        score
            .pad(28, Instrument.violas, reads, 52, 67, 3, .42)
            .pad(28, Instrument.cellos, reads, 43, 57, 2, .42)
            .bass(28, Instrument.basses, reads, .5, 3.8, 0)
            .broken(28, Instrument.piano, reads, 55, 1, .36, 2, 5, 4, 3, 4);
        score.melody(
            28,
            Instrument.horns,
            "d'2 g'4. a'8 | fis'2 d'2 | e'4. d'8 e'4 g'4 | d'1 | c'2 e'4. fis'8 | g'2 bes'2 | a'4. g'8 fis'4 d'4 | dis'2. r4",
            .72,
            0,
            1
        );
        score.melody(32, Instrument.violins, "e''1 | ees''2 g''2 | fis''2 a''2 | fis''2. r4", .5, 0, 1);
        score.kettles(35, "B7", "rrrrrrrr", .3);

        // The sneaking bars begin again, more softly.
        score
            .melody(36, Instrument.pizzicato, creeps + " | " + creeps, .6)
            .melody(36, Instrument.basses, creeps + " | " + creeps, .45, -12, .5);
        score.pad(36, Instrument.tremolo, "Em Em Em Em", 64, 79, 3, .42).drum(36, 4, Drums.snare, "x..dx.x.x..dx.rr", .36, -.2);
        sneak(40, .55);
        score
            .melody(40, Instrument.oboe, theme, .85, 0, .9)
            .melody(40, Instrument.trombones, "r1 | r2 e4 r4 | r1 | r2 g4 r4 | r1 | r2 a4 r4 | r1 | r2 e4 r4 | c'1 | b1 | r1 | r1", .5);
        score.beats(40, Instrument.piano, ways, 64, 79, 3, .36, .3, 1.5, 3.5).drum(40, 12, Drums.snare, "....x.....dx..x.", .36, -.2);
        sneak(52, .6);
        score
            .melody(52, Instrument.violins, theme, .8, 0, .92)
            .melody(52, Instrument.clarinet, theme, .6, -12, .9)
            .pad(52, Instrument.horns, ways, 52, 66, 3, .34);
        score
            .pad(52, Instrument.violas, ways, 55, 69, 2, .3)
            .drum(52, 10, Drums.snare, "x..dx.x.x..dx.xx", .42, -.2)
            .kettles(60, "C7 B7", "X...x...", .3);
        score
            .drum(64, 1, Drums.wood, "x...x...x...x...", .14, .5)
            .melody(65, Instrument.pizzicato, "e1", .7)
            .pad(65, Instrument.piano, "Em6", 52, 74, 4, .4);
        return score;
    }
}
