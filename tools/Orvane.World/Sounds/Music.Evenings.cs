namespace Orvane.World.Sounds;

// Quiet pieces, about evenings and the winter.
static partial class Music
{
    /// <summary>Evening in the harbour: a barcarolle.</summary>
    static Score lanterns()
    {
        Score score = new(94, 3, -2)
        {
            slowsFrom = 63,
            breaths = [12, 20, 36, 44, 52, 60],
            strength = [(0, .72), (12, .78), (20, .75), (28, .88), (35.9, .91), (36, .75), (44, .91), (51.9, .91), (52, .75), (66, .63)],
        };
        const string song =
            "b'4. d''4 b'8 | a'4. fis'4 a'8 | g'4 e'8 g'4 b'8 | c''4. e''4 d''8 | d''4 b'8 g'4 b'8 | c''4 b'8 a'4 e'8 | fis'4 a'8 c''4 b'8 | g'2.";
        const string ways = "G D/F# Em C G/B Am D7 G";
        const string shadow =
            "e''4. b'4 e''8 | dis''4. b'4. | e''4 fis''8 g''4 e''8 | c''4. e''4. | d''4 c''8 a'4 fis'8 | b'4. d''4. | c''4 b'8 a'4 c''8 | a'4. c''4.";
        const string dark = "Em B7 Em Am D7 G Am:1.5 C:1.5 D7";
        const string cello = "d'4. b4. | a4. d'4. | b4. g4. | e'4. c'4. | b4. d'4. | c'4. a4. | a4. fis4. | g2.";

        void waves(int at, string chords, double force) =>
            score
                .broken(at, Instrument.harp, chords, 40, .5, force * .75, 1.4, 0, 2, 3, 4, 3, 2)
                .pad(at, Instrument.violas, chords, 55, 69, 2, force * .6)
                .pad(at, Instrument.cellos, chords, 43, 57, 1, force * .6);

        waves(0, "G C/G G D7", .6);
        score.melody(2, Instrument.celesta, "r4. d'''8 b''8 g''8 | r4. c'''8 a''8 fis''8", .5);
        waves(4, ways, .6);
        score.melody(4, Instrument.clarinet, song, .75, 0, 1);
        waves(12, ways, .6);
        score
            .melody(12, Instrument.violins, song, .66, 0, 1)
            .melody(12, Instrument.flute, song, .42, 12, 1)
            .melody(12, Instrument.cello, cello, .6, 0, 1);
        score.melody(
            12,
            Instrument.celesta,
            "r2. | r4. fis''8 a''8 d'''8 | r2. | r4. g''8 c'''8 e'''8 | r2. | r4. e''8 a''8 c'''8 | r2. | r4. d''8 g''8 b''8",
            .42
        );

        waves(20, dark, .56);
        score.melody(20, Instrument.oboe, shadow, .7, 0, 1).bass(20, Instrument.pizzicato, dark, .5, 1, 0, 1.5);
        waves(28, dark, .6);
        score
            .melody(28, Instrument.violins, shadow, .75, 0, 1)
            .melody(
                28,
                Instrument.clarinet,
                "g'4. e'4. | fis'4. dis'4. | g'4. b'4. | a'4. c''4. | a'4. c''4. | g'4. b'4. | a'4. e'4. | fis'4. fis'4.",
                .5,
                0,
                1
            );
        score.bass(28, Instrument.basses, dark, .46, 1.4, 0, 1.5).pad(28, Instrument.horns, dark, 52, 64, 2, .3);

        // An accordion plays a dance tune, as if in a café.
        const string tune = "Em Em B7 B7 Am Em F#7 B7";
        score.bass(36, Instrument.pizzicato, tune, .6, 1, 0, 1.5).beats(36, Instrument.harmonium, tune, 55, 68, 3, .4, .35, .5, 1, 2, 2.5);
        score.melody(
            36,
            Instrument.harmonium,
            "b'4 g'8 e'4 g'8 | b'4. e''4. | dis''4 b'8 fis'4 a'8 | b'2. | c''4 b'8 a'4 c''8 | b'4 g'8 e'4 g'8 | ais'4 cis''8 e''4 cis''8 | b'4. r4.",
            .8,
            0,
            .96
        );
        score.melody(40, Instrument.violin, "e''4. c''4. | g''4. e''4. | e''4 cis''8 ais'4 e''8 | dis''4. c''4.", .6, 0, 1);
        waves(44, ways, .66);
        score.melody(44, Instrument.violins, song, .8, 12, 1).melody(44, Instrument.clarinet, song, .6, 0, 1);
        score
            .melody(44, Instrument.horns, cello, .5, 0, 1)
            .bass(44, Instrument.basses, ways, .46, 2.8, 0)
            .drum(44, 1, Drums.triangle, "x", .3, -.2);
        // The song ends slowly: single instruments play it, one after the other.
        waves(52, "G Gm/Bb D/A F#7 Bm E7 Am D7", .56);
        score.melody(
            52,
            Instrument.cello,
            "b4. d'4 b8 | bes4. g4 bes8 | a4. fis4 a8 | ais4. cis'4 e'8 | d'4 b8 fis4 b8 | gis4 b8 d'4 e'8 | c'4 b8 a4 c'8 | a4. fis4.",
            .8,
            0,
            1
        );
        score.melody(56, Instrument.flute, "fis''4. d''4. | e''4. gis'4. | a'4. e''4. | d''4. c''4.", .5, 0, 1);
        waves(60, "C Cm6 G/D D7 G C/G G G", .5);
        score.melody(60, Instrument.clarinet, "e''4. c''4. | ees''4. c''4. | b'4 d''8 g''4 d''8 | c''4. a'4. | b'2.", .66, 0, 1);
        score
            .melody(65, Instrument.celesta, "e''8 g''8 c'''8 e'''4. | r2. | b''8 d'''8 g'''8 r4.", .45)
            .pad(66, Instrument.violins, "G G", 67, 83, 3, .34);
        return score;
    }

    /// <summary>A slow piece that the piano begins alone. The others join in later.</summary>
    static Score lettersHome()
    {
        Score score = new(66, 4)
        {
            slowsFrom = 45,
            breaths = [2, 6, 10, 18, 26, 34, 38, 42],
            strength = [(0, .72), (10, .76), (18, .8), (26, .84), (32, .97), (34, .75), (42, .72), (47, .6)],
        };
        const string letter =
                "d''2 c''4 bes'4 | bes'4. a'8 g'2 | g'4. a'8 bes'4 c''4 | c''2 a'4 r4 | f''2 ees''4 d''4 | d''4. c''8 bes'2 | ees''4 c''4 a'4. c''8 | bes'2. r4",
            ways = "Bb Gm Eb F7 Bb/D Gm Cm7:2 F7:2 Bb";
        const string reply =
                "g'4. fis'8 g'4 d'4 | ees'2 c'2 | f'4. e'8 f'4 c'4 | d'2 bes2 | ees'4. d'8 ees'4 g'4 | a'4 g'4 ees'4 c'4 | bes4 d'4 c'4 a4 | g2 c'4 ees'4",
            replyWays = "Gm Cm F7 Bb Eb Cm6 Gm/D:2 D7:2 Gm:2 F7:2";

        void hands(int at, string chords, double force) =>
            score.broken(at, Instrument.piano, chords, 38, .5, force, 1.4, 0, 2, 3, 4, 5, 4, 3, 2);
        void quietly(int at, string chords, double force) => score.broken(at, Instrument.piano, chords, 38, 1, force, 2, 0, 3, 5, 4);

        hands(0, "Bb Eb/Bb", .44);
        quietly(2, ways, .46);
        score.melody(2, Instrument.piano, letter, .8, 0, 1.02);
        hands(10, ways, .46);
        score
            .melody(10, Instrument.piano, letter, .8, 0, 1.02)
            .pad(10, Instrument.violas, ways, 53, 67, 2, .34)
            .pad(10, Instrument.cellos, ways, 43, 57, 1, .36);
        score.melody(
            10,
            Instrument.violin,
            "r1 | r2 d''4 g''4 | g''2. ees''4 | f''4 ees''4 c''2 | r1 | r2 d''4 g''4 | g''2 f''4 ees''4 | d''2. r4",
            .5,
            0,
            1
        );
        quietly(18, replyWays, .5);
        score.melody(18, Instrument.cello, reply, .85, 0, 1).pad(18, Instrument.violins, replyWays, 60, 74, 2, .28);
        hands(26, replyWays, .6);
        score.melody(26, Instrument.violins, reply, .85, 12, 1).melody(26, Instrument.cellos, reply, .66, 0, 1);
        score.melody(26, Instrument.horns, "bes2 d'2 | c'2 ees'2 | a2 c'2 | bes2 f'2 | g2 bes2 | c'2 ees'2 | d'2 fis2 | g2 a2", .5, 0, 1);
        score.pad(26, Instrument.violas, replyWays, 55, 69, 2, .42).bass(26, Instrument.basses, replyWays, .55, 1.9, 0, 2);

        // The theme returns quietly. The piano plays only the melody, and the strings hold the chords.
        score
            .pad(34, Instrument.violas, ways, 53, 67, 3, .34)
            .pad(34, Instrument.cellos, ways, 43, 57, 1, .36)
            .melody(34, Instrument.piano, letter, .75, 12, 1.02);
        score.melody(
            34,
            Instrument.clarinet,
            "f'2 d'2 | d'2 bes2 | ees'2 g'2 | ees'2 c'2 | d'2 f'2 | d'2 g'2 | g'2 f'4 ees'4 | d'2. r4",
            .42,
            0,
            1
        );
        quietly(42, "Eb Ebm6 Bb/F:2 F7:2 Bb", .42);
        score.melody(42, Instrument.violin, "bes'2 g'2 | ges'2 c''2 | bes'4 d''4 c''4 a'4 | bes'1", .6, 0, 1);
        score
            .pad(42, Instrument.violas, "Eb Ebm6 Bb/F:2 F7:2 Bb Bb", 53, 67, 3, .32)
            .melody(46, Instrument.piano, "f''4 d''4 bes'2", .5, 0, 2);
        return score;
    }

    /// <summary>Variations over a bass that sinks by half steps from F to C, nine times.</summary>
    static Score winterQuarters()
    {
        Score score = new(76, 3)
        {
            slowsFrom = 70,
            breaths = [8, 16, 24, 32, 48, 56, 64],
            strength = [(0, .75), (8, .8), (16, .85), (40, .8), (47.9, .88), (48, .82), (56, .85), (64, .8), (73, .65)],
        };
        const string ground = "Fm C7/E Ab/Eb Fm6/D Db Fm/C Bbm6 C7",
            morning = "F C7/E F7/Eb Bb/D Bbm/Db F/C Gm7 C7";
        const string plain = "aes'2. | g'2 bes'4 | aes'2. | aes'4 f'2 | f'2 aes'4 | aes'2 f'4 | g'2 f'4 | e'2.";
        const string prayer =
            "c''4. des''8 c''4 | bes'4. c''8 g'4 | aes'4 c''4 ees''4 | d''4. c''8 aes'4 | des''4 f''4 ees''8 des''8 | c''4. bes'8 aes'4 | bes'4 des''4 g'4 | c''4 bes'4 g'4";
        const string snow =
            "f''8 c''8 aes'8 c''8 f''8 aes''8 | g''8 e''8 c''8 e''8 g''8 bes''8 | aes''8 ees''8 c''8 ees''8 aes''8 c'''8 | d'''8 aes''8 f''8 aes''8 d''8 f''8 | f''8 des''8 aes'8 des''8 f''8 aes''8 | aes''8 f''8 c''8 f''8 aes'8 c''8 | g''8 des''8 bes'8 des''8 g'8 bes'8 | e''8 c''8 bes'8 g'8 bes'8 c''8";

        void walks(int at, string chords, double force) =>
            score.bass(at, Instrument.basses, chords, force, 2.9, 0).broken(at, Instrument.cellos, chords, 46, 3, force, 2.95, 0);

        walks(0, ground, .7);
        score.broken(0, Instrument.piano, ground, 34, 3, .6, 2.8, 0);
        walks(8, ground, .5);
        score.melody(8, Instrument.violas, plain, .66, -12, 1).melody(8, Instrument.clarinet, plain, .5, -12, 1);
        walks(16, ground, .5);
        score.melody(16, Instrument.oboe, prayer, .75, 0, 1).pad(16, Instrument.violas, ground, 53, 66, 2, .42);
        walks(24, ground, .52);
        score
            .melody(24, Instrument.violins, snow, .46, 0, 1)
            .melody(24, Instrument.horns, plain, .7, -12, 1)
            .pad(24, Instrument.violas, ground, 53, 66, 2, .36);
        walks(32, ground, .72);
        score.melody(32, Instrument.violins, prayer, .8, 12, 1).melody(32, Instrument.violas, plain, .6, 0, 1);
        score
            .melody(32, Instrument.bassoon, plain, .5, -12, 1)
            .pad(32, Instrument.horns, ground, 53, 66, 2, .36)
            .kettles(36, "Db Fm/C Bbm6 C7", "x..x..", .25);
        walks(40, ground, .85);
        score.melody(40, Instrument.trumpets, prayer, .95, 0, 1).melody(40, Instrument.violins, snow, .75, 0, 1);
        score
            .melody(40, Instrument.tuba, "f2. | e2. | ees2. | d2. | des2. | c2. | bes,2. | c2.", .5, 0, 1)
            .pad(40, Instrument.trombones, ground, 48, 63, 3, .42)
            .pad(40, Instrument.horns, ground, 56, 70, 3, .5);
        score
            .drum(40, 7, Drums.bass, "X.....", .5)
            .drum(40, 1, Drums.cymbal, "X..", .4, -.3)
            .drum(44, 1, Drums.cymbal, "X..", .4, -.3)
            .kettles(47, "C7", "rrrrrr", .5);

        // A brighter variation in F major, over the same sinking bass.
        score
            .broken(48, Instrument.harp, morning, 41, .5, .5, 1.4, 0, 2, 3, 4, 3, 2)
            .broken(48, Instrument.cellos, morning, 46, 3, .45, 2.95, 0);
        score
            .melody(
                48,
                Instrument.horns,
                "c'4. d'8 c'4 | bes4. c'8 g4 | a4 c'4 ees'4 | d'4. c'8 bes4 | des'4 f'4 des'4 | c'4. bes8 a4 | bes4 d'4 g'4 | e'4 c'4 g4",
                .8,
                0,
                1
            )
            .pad(48, Instrument.violins, morning, 65, 79, 3, .3);
        walks(56, morning, .6);
        score.melody(
            56,
            Instrument.violins,
            "c''4. d''8 c''4 | bes'4. c''8 g'4 | a'4 c''4 ees''4 | d''4. c''8 bes'4 | des''4 f''4 des''4 | c''4. bes'8 a'4 | bes'4 d''4 g''4 | e''4 c''4 g'4",
            .75,
            12,
            1
        );
        score.melody(56, Instrument.flute, "a''2. | g''2 e''4 | ees''2. | f''2. | f''2 bes''4 | a''2. | g''2 f''4 | e''2.", .5, 0, 1);
        score.pad(56, Instrument.violas, morning, 55, 69, 3, .4).broken(56, Instrument.harp, morning, 41, .5, .45, 1.4, 0, 2, 3, 4, 3, 2);

        walks(64, "Fm C7/E Ab/Eb Fm6/D Db C7 Fm Fm", .6);
        score.melody(
            64,
            Instrument.violin,
            "c''4. des''8 c''4 | bes'4. c''8 g'4 | aes'4 c''4 ees''4 | d''4. c''8 aes'4 | f'2 aes'4 | g'2 e'4 | f'2. | f'2.",
            .7,
            0,
            1
        );
        score.pad(68, Instrument.violas, "Db C7 Fm Fm", 53, 66, 2, .4).melody(71, Instrument.piano, "f,2.", .6);
        return score;
    }
}
