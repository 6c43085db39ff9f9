namespace Orvane.World.Sounds;

/// <summary>Music for a theatre orchestra of 1911, serious with a little dry humour. Each piece ends in silence, so that
/// the next one can begin at once.</summary>
static partial class Music
{
    /// <summary>All pieces in the order in which they are played. The first one is that of the menu.</summary>
    public static (string name, Func<Score> write)[] pieces =>
        [
            ("1 The Marrow Line", marrowLine),
            ("2 Iron Ring", ironRing),
            ("3 Lanterns of Corran", lanterns),
            ("4 The Staff Waltz", staffWaltz),
            ("5 Letters Home", lettersHome),
            ("6 Sealed Orders", sealedOrders),
            ("7 Winter Quarters", winterQuarters),
        ];

    /// <summary>A slow march in C minor, with a bugle that always plays in C major.</summary>
    static Score marrowLine()
    {
        Score score = new(88, 4)
        {
            slowsFrom = 71,
            breaths = [14, 22, 30, 38, 46, 54, 58, 66],
            strength =
            [
                (0, .9),
                (6, 1),
                (22, 1),
                (29.9, .95),
                (30, .72),
                (37.9, .76),
                (38, .9),
                (46, .92),
                (54, .9),
                (57.9, .8),
                (58, .74),
                (65.9, .78),
                (66, 1),
                (75, .75),
            ],
        };
        const string theme =
            "c'4. g8 c'4 ees'4 | d'4. ees'8 d'4 b4 | c'8 d'8 ees'4 g'4. ees'8 | f'2. ees'8 d'8 | ees'2 f'8 ees'8 c'4 | d'4. ees'8 d'4 aes4 | g4 c'4 b4. d'8 | c'2. r4";
        const string higher =
            "c'4. g8 c'4 ees'4 | d'4. ees'8 d'4 b4 | c'8 d'8 ees'4 g'4. ees'8 | f'4. g'8 aes'2 | aes'2 g'8 f'8 ees'4 | f'4. ees'8 d'4 aes'4 | g'4 ees'4 d'4. b8 | c'2. r4";
        const string answer = "ees'2 c'2 | b2 f'2 | ees'2 c'2 | c'2 aes2 | c'2 ees'2 | aes2 f'2 | ees'2 d'2 | ees'2 c'4 g4";
        const string ways = "Cm G7/B Cm Fm/Ab Ab Fm6/D Cm/G:2 G7:2 Cm",
            call = "g'4 c''8 c''8 e''4 c''4 | g''2 e''4 r4 | g'4 c''8 c''8 e''4 g''4 | c''2. r4";
        const string far = "X..dx.x.X.dxx.rr",
            near = "X..dX.x.X.dxXxrr";

        void march(int at, bool whole)
        {
            score
                .bass(at, Instrument.pizzicato, ways, .6, .8, 0, 2)
                .bass(at, whole ? Instrument.tuba : Instrument.basses, ways, .5, .7, 0, 2);
            score.beats(at, whole ? Instrument.horns : Instrument.violas, ways, 55, 68, 3, .3, .35, 1, 3);
            score.drum(at, 8, Drums.snare, whole ? near : "x...x.x.x..dx.x.", whole ? .5 : .4, -.15);
        }

        // The drums begin alone.
        score
            .drum(0, 6, Drums.snare, far, .42, -.15)
            .drum(0, 6, Drums.bass, "X.......x.......", .4)
            .bass(2, Instrument.pizzicato, "C C C C", .55, .8, 0, 2)
            .melody(2, Instrument.bugle, call, .62);
        march(6, false);
        score.melody(6, Instrument.cellos, theme, .66).melody(6, Instrument.bassoon, theme, .5);
        march(14, false);
        score
            .melody(14, Instrument.violins, higher, .7, 12)
            .melody(14, Instrument.clarinet, higher, .42, 12)
            .melody(14, Instrument.horns, answer, .46)
            .pad(14, Instrument.cellos, ways, 43, 60, 2, .3);

        // The instruments of each following part enter softly a little earlier, so that no part begins abruptly.
        score
            .pad(12, Instrument.violins, "Cm/G:2 G7:2 Cm", 60, 74, 2, .22)
            .pad(28, Instrument.horns, "G7 G7", 50, 65, 2, .28)
            .pad(36, Instrument.violas, "Cm/G:2 G7:2 Cm", 51, 65, 2, .26)
            .broken(44, Instrument.harp, "Eb Eb7", 44, .5, .26, 1.5, 0, 2, 3, 4, 5, 4, 3, 2)
            .drum(52, 2, Drums.snare, far, .22, -.15)
            .pad(64, Instrument.cellos, "Cm/G:2 G7:2 Cm", 43, 58, 2, .26);

        // A dialogue between clarinet and bassoon.
        const string talk = "Eb Bb7 Eb C7 Fm Db G7 G7";
        score.melody(
            22,
            Instrument.clarinet,
            "bes'8 r8 bes'8 c''8 bes'4 g'4 | r1 | bes'8 r8 bes'8 c''8 bes'4 c''4 | r1 | f''8 r8 f''8 ees''8 c''4 aes'4 | r1 | b'4 d''4 f''4 d''4 | b'2 g'4 r4",
            .66,
            0,
            .7
        );
        score.melody(
            22,
            Instrument.bassoon,
            "r1 | d'8 r8 d'8 ees'8 d'4 bes4 | r1 | bes8 r8 bes8 c'8 bes4 g4 | r1 | aes8 r8 aes8 bes8 aes4 f4 | r1 | r4 d'4 b4 g4",
            .78,
            0,
            .7
        );
        score.bass(22, Instrument.pizzicato, talk, .5, .8, 0, 2).beats(22, Instrument.pizzicato, talk, 55, 70, 3, .22, .4, 1, 3);
        score.drum(22, 8, Drums.wood, "x...x...x...x.x.", .2, .4).pad(28, Instrument.violas, "G7 G7", 55, 68, 3, .3);

        march(30, true);
        score.melody(30, Instrument.violins, higher, .85, 12).melody(30, Instrument.trumpets, higher, .6, 12);
        score
            .melody(30, Instrument.cellos, answer, .6)
            .melody(30, Instrument.trombones, answer, .5)
            .melody(30, Instrument.flute, higher, .4, 24);
        score
            .kettles(30, ways, "X.......x.....x.", .3)
            .drum(30, 1, Drums.cymbal, "X...", .4, -.3)
            .drum(34, 1, Drums.cymbal, "X...", .34, -.3);

        // A hymn, first for horns, then for violins.
        const string under = "Ab Eb7 Fm Db Ab/Eb Bb7 Eb Eb7",
            underEnd = "Ab C7 Fm Db:2 Bbm:2 Ab/Eb Eb7 Ab G7";
        const string hymn =
            "c''2 bes'4 c''4 | des''2 bes'2 | aes'2 g'4 aes'4 | f'2. aes'4 | ees''2 c''4 ees''4 | d''2 f''4 d''4 | ees''1 | ees''2 des''4 bes'4";
        const string hymnEnd =
            "c''2 bes'4 c''4 | e''2 g''2 | f''2 ees''4 c''4 | des''2 bes'4 des''4 | c''2 ees''4 aes'4 | bes'2. g'4 | aes'1 | g'2 r2";
        score
            .melody(38, Instrument.horns, hymn, .7, -12, 1)
            .pad(38, Instrument.cellos, under, 44, 58, 2, .42)
            .pad(38, Instrument.violas, under, 51, 65, 2, .36)
            .bass(38, Instrument.basses, under, .5, 3.8, 0);
        score.melody(46, Instrument.violins, hymnEnd, .7, 0, 1).melody(46, Instrument.oboe, hymnEnd, .36, 0, 1);
        score.melody(
            46,
            Instrument.cellos,
            "aes2 ees'4 c'4 | bes2 c'4 e'4 | aes2 c'2 | f'2 des'2 | c'2 aes2 | g2 bes2 | c'4 ees'4 aes2 | b2 d'2",
            .5,
            0,
            1
        );
        score.pad(46, Instrument.violas, underEnd, 53, 67, 2, .36).pad(46, Instrument.horns, underEnd, 48, 63, 2, .34);
        score
            .bass(46, Instrument.basses, underEnd, .52, 1.9, 0, 2)
            .broken(46, Instrument.harp, underEnd, 44, .5, .42, 1.5, 0, 2, 3, 4, 5, 4, 3, 2);

        score.drum(54, 4, Drums.snare, far, .5, -.15).melody(54, Instrument.bugle, call, .7);
        score
            .bass(54, Instrument.pizzicato, "G G G G7", .5, .8, 0, 2)
            .pad(57, Instrument.tremolo, "Gsus:3 G7:1", 55, 72, 3, .5)
            .kettles(57, "G7", "rrrrrrrr", .4);
        march(58, true);
        score
            .melody(58, Instrument.violins, higher, .95, 12)
            .melody(58, Instrument.trumpets, higher, .72, 12)
            .melody(58, Instrument.trombones, answer, .6);
        score
            .melody(58, Instrument.horns, answer, .6)
            .melody(58, Instrument.flute, higher, .5, 24)
            .pad(58, Instrument.violas, ways, 55, 70, 2, .5);
        score
            .kettles(58, ways, "X.......x.....x.", .34)
            .drum(58, 8, Drums.cymbal, "X...............", .3, -.3)
            .drum(58, 8, Drums.bass, "X.......X.......", .5);

        // The march fades away. The bugle returns, still in C major.
        score.melody(66, Instrument.cello, "ees'2 f'8 ees'8 c'4 | d'4. ees'8 d'4 aes4 | g4 c'4 b4. d'8 | c'1", .66);
        score
            .pad(66, Instrument.violas, "Ab Fm6/D Cm/G:2 G7:2 Cm", 51, 65, 3, .36)
            .bass(66, Instrument.pizzicato, "Ab Fm6/D Cm/G:2 G7:2 Cm", .5, .8, 0, 2);
        score.drum(66, 7, Drums.snare, far, .3, -.3).melody(70, Instrument.bugle, "g'4 c''8 c''8 e''4 c''4 | g'1", .6);
        score
            .bass(70, Instrument.pizzicato, "C C C C", .45, .8, 0, 2)
            .pad(73, Instrument.cellos, "Cm Cm", 36, 55, 3, .4)
            .melody(74, Instrument.piano, "c,1", .6);
        return score;
    }

    /// <summary>A dark piece: a figure in the low strings that never stops, and a theme that rises above it.</summary>
    static Score ironRing()
    {
        Score score = new(92, 4, 2)
        {
            slowsFrom = 51,
            breaths = [20, 36, 40],
            strength = [(0, .75), (12, .85), (20, .88), (28, .84), (35.9, .9), (36, .92), (40, .82), (48, .8), (53, .65)],
        };
        const string theme =
            "c'2 ees'4. d'8 | c'4 g2. | aes2 c'4. bes8 | aes4 f2. | c'2 ees'4. f'8 | f'4. ees'8 des'2 | d'4 b4 g4 b4 | c'1";
        const string ways = "Cm Cm Ab Fm Cm Db G7 Cm",
            climb = "Ab Bb Cm Cm/Bb Ab Fm Ddim G7";
        const string high =
            "ees''2 d''4 c''4 | d''2 c''4 bes'4 | ees''2. g''4 | f''4 ees''4 d''4 ees''4 | c''2 ees''4 aes''4 | g''4 f''4 ees''4 f''4 | d''2 f''4 aes''4 | g''2 b'2";
        const string drums = "x..dx.x.x..dx.xx";

        void engine(int at, string chords, double force)
        {
            score
                .broken(at, Instrument.shortCellos, chords, 36, .5, force, .3, 0, 0, 1, 0, 2, 0, 1, 0)
                .broken(at, Instrument.basses, chords, 28, 2, force * .8, .9, 0, 0);
            score.broken(at, Instrument.piano, chords, 36, 4, force * .6, 2, 0);
        }

        // The instruments of each following part enter softly a little earlier.
        score
            .pad(2, Instrument.horns, "Cm Cm", 48, 62, 2, .22)
            .pad(10, Instrument.tremolo, "G7 Cm", 67, 80, 2, .24)
            .pad(18, Instrument.violins, "G7 Cm", 62, 76, 2, .26)
            .pad(26, Instrument.trombones, "Ddim G7", 46, 62, 3, .3)
            .pad(38, Instrument.trombones, "Fm6 G7", 46, 60, 2, .22)
            .pad(46, Instrument.horns, "G7 Cm", 48, 62, 3, .24);

        engine(0, "Cm Cm Cm Cm", .7);
        score.drum(0, 48, Drums.wood, "x.......x...x...", .2, .5).kettles(2, "Cm Cm Cm Cm Ab Fm", "x.......x.....x.", .3);

        engine(4, ways, .7);
        score
            .melody(4, Instrument.bassoon, theme, .75)
            .melody(4, Instrument.horns, theme, .42)
            .pad(8, Instrument.violas, "Cm Db G7 Cm", 51, 65, 2, .3);
        engine(12, ways, .7);
        score
            .melody(12, Instrument.horns, theme, .75)
            .melody(12, Instrument.clarinet, theme, .5, 12)
            .melody(12, Instrument.tremolo, "g''1 | ees''1 | c''1 | c''2 aes'2 | ees''1 | f''2 aes''2 | g''2 f''2 | ees''2 c''2", .5, 0, 1);
        score.pad(12, Instrument.violas, ways, 51, 67, 3, .3).drum(12, 8, Drums.snare, drums, .36);

        engine(20, climb, .8);
        score
            .melody(20, Instrument.violins, high, .8)
            .melody(20, Instrument.oboe, high, .42)
            .pad(20, Instrument.horns, climb, 51, 65, 3, .42)
            .drum(20, 8, Drums.snare, drums, .42)
            .kettles(24, "Ab Fm Ddim G7", "X...x.x.", .3);
        engine(28, climb, .85);
        score
            .melody(28, Instrument.violins, high, .92, 12)
            .melody(28, Instrument.trumpets, high, .7)
            .melody(28, Instrument.violas, high, .6, -12);
        score.pad(28, Instrument.trombones, climb, 46, 62, 3, .5).pad(28, Instrument.horns, climb, 55, 70, 3, .42);
        score.melody(28, Instrument.tuba, "aes,2 ees,2 | bes,2 f,2 | c2 g,2 | bes,2 g,2 | aes,2 ees,2 | f,2 c2 | d2 aes,2 | g,2 g,2", .6);
        score
            .drum(28, 8, Drums.snare, "X..dx.x.X..dxxrr", .5)
            .drum(28, 8, Drums.bass, "X...x...", .4)
            .drum(28, 8, Drums.cymbal, "X...............", .3, -.3)
            .kettles(35, "G7", "rrrrrrrr", .5);

        // After the climax only a few instruments are left.
        score.pad(36, Instrument.violins, "Cm Abmaj7 Fm6 G7", 60, 76, 3, .32).kettles(36, "Cm Ab Fm G7", "X.......x.......", .28);
        score
            .melody(36, Instrument.clarinet, "r2 g'4. f'8 | ees'4 c'4 ees'4. d'8 | c'4 aes4 d'4. c'8 | b2. r4", .66)
            .broken(36, Instrument.piano, "Cm Abmaj7 Fm6 G7", 48, 1, .4, 2, 0, 2, 3, 5);
        engine(40, ways, .7);
        score.melody(40, Instrument.trombones, theme, .55).melody(40, Instrument.bassoon, theme, .55);
        score.melody(
            40,
            Instrument.flute,
            "r4 g''4 ees''4 d''4 | c''1 | r4 ees''4 c''4 bes'4 | aes'1 | r4 g'4 c''4 ees''4 | f''2 des''2 | b'4 d''4 f''4 d''4 | ees''2 c''2",
            .5
        );
        score.pad(40, Instrument.violas, ways, 51, 67, 3, .34).drum(40, 8, Drums.snare, drums, .36);
        engine(48, "Cm Db Cm Cm", .6);
        score.pad(48, Instrument.horns, "Cm Db Cm Cm", 48, 62, 3, .4).kettles(50, "Cm Cm", "x...x...", .28);
        score.pad(52, Instrument.cellos, "Cm", 36, 55, 3, .5).drum(52, 1, Drums.bass, "X...", .6).melody(52, Instrument.piano, "c,1", .7);
        return score;
    }
}
