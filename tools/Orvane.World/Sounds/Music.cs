namespace Orvane.World.Sounds;

/// Three pieces for a salon orchestra of 1911. Each ends in silence, so that it can be played again at once.
static class Music
{
    /// A broad march for the menu: the theme, a hymn in the middle, and the theme again with everything there is.
    public static Score marrowLine()
    {
        Score score = new(98, 4, 3) { slowsFrom = 48 };
        const string theme = "g'4. a'8 g'4 e'4 | f'4. g'8 e'2 | e'4 a'4 c''4. b'8 | a'4 fis'4 g'2 | g'4. a'8 g'4 c''4 | d''4. c''8 a'2 | g'4 e''4 d''4. c''8 | c''2. r4";
        const string answer = "c'2 e'4 d'4 | a2 c'2 | c'4 b4 a4 g4 | fis2 b2 | c'2 e'2 | f'2 f'4 e'4 | e'2 f'2 | e'4 d'4 c'2";
        const string ways = "C F:2 C:2 Am D7:2 G:2 C F:2 Dm:2 C/G:2 G7:2 C";
        const string hymn = "a'2 g'4 a'4 | bes'2 g'2 | f'2 e'4 f'4 | d'2. f'4 | c''2 a'4 c''4 | b'2 d''4 b'4 | c''1 | c''2 bes'4 g'4";
        const string hymnEnd = "a'2 g'4 a'4 | cis''2 e''2 | d''2 c''4 a'4 | bes'2 g'4 bes'4 | a'2 c''4 f'4 | g'2. e'4 | f'1 | f'2 r2";
        const string under = "F C7 Dm Bb F/C G7 C C7", underEnd = "F A7 Dm Bb:2 Gm:2 F/C C7 F F:2 G7:2";

        score.drum(0, 4, Drums.snare, "X..xx.x.X.x.xxxx", .3).drum(0, 4, Drums.bass, "X...x...", .35);
        score.melody(0, Instrument.horns, "g4. g8 c'2 | g4. g8 e'2 | c'4. c'8 g'4 e'4 | d'2. r4", .5).pad(2, Instrument.trombones, "C G7", 43, 60, 3, .3);

        void march(int at, double force, bool whole)
        {
            score.bass(at, whole ? Instrument.tuba : Instrument.pizzicato, ways, force * .95, .8, 0, 2).bass(at, Instrument.basses, ways, force * .6, .7, 0, 2);
            score.beats(at, whole ? Instrument.horns : Instrument.violas, ways, 55, 69, 3, force * .42, .4, 1, 3);
            score.drum(at, 8, Drums.snare, whole ? "X..xx.x.X.x.xxx." : "x...x...x...x.x.", force * .26);
            score.pad(at, Instrument.cellos, ways, 43, 62, 2, force * .35);
        }

        march(4, .55, false);
        score.melody(4, Instrument.clarinet, theme, .62).melody(8, Instrument.violins, "g'4. a'8 g'4 c''4 | d''4. c''8 a'2 | g'4 e''4 d''4. c''8 | c''2. r4", .42).melody(4, Instrument.cellos, answer, .34);
        march(12, .75, true);
        score.melody(12, Instrument.violins, theme, .8, 12).melody(12, Instrument.trumpets, theme, .55).melody(12, Instrument.horns, answer, .62).melody(12, Instrument.flute, theme, .4, 12);
        score.drum(12, 1, Drums.cymbal, "X", .3, -.3).drum(16, 1, Drums.cymbal, "x", .3, -.3);

        score.melody(20, Instrument.horns, hymn, .52, 0, 1).melody(20, Instrument.violas, hymn, .34, 0, 1);
        score.pad(20, Instrument.violins, under, 60, 76, 3, .3).pad(20, Instrument.cellos, under, 45, 60, 2, .34).bass(20, Instrument.pizzicato, under, .5, .9, 0, 2);
        score.broken(20, Instrument.harp, under, 45, .5, .34, 1.5, 0, 2, 3, 4, 5, 4, 3, 2);
        score.melody(28, Instrument.violins, hymnEnd, .62, 12, 1).melody(28, Instrument.oboe, hymnEnd, .42, 0, 1).melody(28, Instrument.cellos, "f'2 c'2 | e'2 g2 | a2 f'4 e'4 | d'2 d'2 | c'2 a2 | bes2. g4 | a4 c'4 f'4 e'4 | d'2 b2", .46, 0, 1);
        score.pad(28, Instrument.violas, underEnd, 53, 69, 3, .34).bass(28, Instrument.basses, underEnd, .5, 1.9, 0, 2).broken(28, Instrument.harp, underEnd, 45, .5, .34, 1.5, 0, 2, 3, 4, 5, 4, 3, 2);
        score.drum(34, 2, Drums.timpani(130.8), "....x.x.xxxxxxxx", .3);

        march(36, .9, true);
        score.melody(36, Instrument.violins, theme, .95, 12).melody(36, Instrument.trumpets, theme, .75).melody(36, Instrument.trombones, answer, .6).melody(36, Instrument.horns, answer, .6).melody(36, Instrument.flute, theme, .5, 24);
        score.drum(36, 8, Drums.timpani(77.8), "X.......x.......", .3).drum(36, 8, Drums.cymbal, "X...............", .26, -.3);

        const string close = "F G7 Am Fm C/G:2 G7:2 C C C";
        score.melody(44, Instrument.violins, "a'4. c''8 f''2 | e''4 d''4 b'2 | c''4. e''8 a''2 | aes''2 f''4 c''4 | e''2 d''4 b'4 | c''1 | c''4 r4 e''4 r4 | c''1", .9).melody(44, Instrument.trumpets, "a'4. c''8 f''2 | e''4 d''4 b'2 | c''4. e''8 a''2 | aes''2 f''4 c''4 | e''2 d''4 b'4 | c''1 | c''4 r4 g'4 r4 | c''1", .7);
        score.pad(44, Instrument.horns, close, 52, 67, 3, .5).pad(44, Instrument.trombones, close, 43, 60, 3, .42).bass(44, Instrument.tuba, close, .8, 1.6, 0, 2).bass(44, Instrument.basses, close, .6, 1.8, 0, 2);
        score.drum(44, 5, Drums.snare, "X..xx.x.X.x.xxxx", .26).drum(49, 1, Drums.timpani(77.8), "xxxxxxxxxxxxxxxx", .28).drum(50, 1, Drums.bass, "X.X.", .5).drum(51, 1, Drums.cymbal, "X", .35, -.3).drum(51, 1, Drums.timpani(77.8), "X...", .5);
        return score;
    }

    /// For bad days at the front: a figure in the low strings that never stops, and a theme that climbs over it.
    public static Score ironRing()
    {
        Score score = new(92, 4) { slowsFrom = 51 };
        const string theme = "c'2 ees'4. d'8 | c'4 g2. | aes2 c'4. bes8 | aes4 f2. | c'2 ees'4. f'8 | f'4. ees'8 des'2 | d'4 b4 g4 b4 | c'1";
        const string ways = "Cm Cm Ab Fm Cm Db G7 Cm", climb = "Ab Bb Cm Cm/Bb Ab Fm Ddim G7";
        const string high = "ees''2 d''4 c''4 | d''2 c''4 bes'4 | ees''2. g''4 | f''4 ees''4 d''4 ees''4 | c''2 ees''4 aes''4 | g''4 f''4 ees''4 f''4 | d''2 f''4 aes''4 | g''2 b'2";
        const string drums = "x..xx.x.x..xx.xx";

        void engine(int at, string chords, double force)
        {
            score.broken(at, Instrument.shortCellos, chords, 36, .5, force, .34, 0, 0, 1, 0, 2, 0, 1, 0).broken(at, Instrument.basses, chords, 28, 2, force * .8, .9, 0, 0);
        }

        engine(0, "Cm Cm Cm Cm", .5);
        score.drum(0, 48, Drums.wood, "x.......x...x...", .12, .5).drum(2, 6, Drums.timpani(65.4), "x.......x.....x.", .35);

        engine(4, ways, .5);
        score.melody(4, Instrument.bassoon, theme, .7).melody(4, Instrument.horns, theme, .42).pad(8, Instrument.violas, "Cm Db G7 Cm", 51, 65, 2, .26);
        engine(12, ways, .6);
        score.melody(12, Instrument.horns, theme, .7).melody(12, Instrument.clarinet, theme, .5, 12).melody(12, Instrument.violins, "g''1 | ees''1 | c''1 | c''2 aes'2 | ees''1 | f''2 aes''2 | g''2 f''2 | ees''2 c''2", .42, 0, 1);
        score.pad(12, Instrument.violas, ways, 51, 67, 3, .3).drum(12, 8, Drums.snare, drums, .15);

        engine(20, climb, .7);
        score.melody(20, Instrument.violins, high, .72).melody(20, Instrument.oboe, high, .4).pad(20, Instrument.horns, climb, 51, 65, 3, .42).drum(20, 8, Drums.snare, drums, .22).drum(24, 4, Drums.timpani(98), "X...x.x.", .35);
        engine(28, climb, .85);
        score.melody(28, Instrument.violins, high, .92, 12).melody(28, Instrument.trumpets, high, .7).pad(28, Instrument.trombones, climb, 46, 62, 3, .55).pad(28, Instrument.horns, climb, 55, 70, 3, .45);
        score.melody(28, Instrument.tuba, "aes,2 ees,2 | bes,2 f,2 | c2 g,2 | bes,2 g,2 | aes,2 ees,2 | f,2 c2 | d2 aes,2 | g,2 g,2", .6);
        score.drum(28, 8, Drums.snare, "X..xx.x.X..xxxxx", .28).drum(28, 8, Drums.bass, "X...x...", .4).drum(28, 8, Drums.cymbal, "X...............", .2, -.3);

        // After the climax hardly anything is left.
        score.pad(36, Instrument.violins, "Cm Abmaj7 Fm6 G7", 60, 76, 3, .2).drum(36, 4, Drums.timpani(65.4), "X.......x.......", .3);
        score.melody(36, Instrument.clarinet, "r2 g'4. f'8 | ees'4 c'4 ees'4. d'8 | c'4 aes4 d'4. c'8 | b2. r4", .5).broken(36, Instrument.harp, "Cm Abmaj7 Fm6 G7", 48, 1, .3, 2, 0, 2, 3, 5);
        engine(40, ways, .55);
        score.melody(40, Instrument.trombones, theme, .5).melody(40, Instrument.bassoon, theme, .55).melody(40, Instrument.flute, "r4 g''4 ees''4 d''4 | c''1 | r4 ees''4 c''4 bes'4 | aes'1 | r4 g'4 c''4 ees''4 | f''2 des''2 | b'4 d''4 f''4 d''4 | ees''2 c''2", .42);
        score.pad(40, Instrument.violas, ways, 51, 67, 3, .32).drum(40, 8, Drums.snare, drums, .15);
        engine(48, "Cm Db Cm Cm", .42);
        score.pad(48, Instrument.horns, "Cm Db Cm Cm", 48, 62, 3, .36).drum(50, 2, Drums.timpani(65.4), "x...x...", .3).pad(52, Instrument.cellos, "Cm", 36, 55, 3, .4).drum(52, 1, Drums.bass, "X...", .5);
        return score;
    }

    /// Evening in the harbour: a barcarolle.
    public static Score lanterns()
    {
        Score score = new(98, 3) { slowsFrom = 63 };
        const string song = "b'4. d''4 b'8 | a'4. fis'4 a'8 | g'4 e'8 g'4 b'8 | c''4. e''4 d''8 | d''4 b'8 g'4 b'8 | c''4 b'8 a'4 e'8 | fis'4 a'8 c''4 b'8 | g'2.";
        const string ways = "G D/F# Em C G/B Am D7 G";
        const string shadow = "e''4. b'4 e''8 | dis''4. b'4. | e''4 fis''8 g''4 e''8 | c''4. e''4. | d''4 c''8 a'4 fis'8 | b'4. d''4. | c''4 b'8 a'4 c''8 | b'4. a'4.";
        const string dark = "Em B7 Em Am D7 G Am:1.5 C:1.5 D7";
        const string cello = "d'4. b4. | a4. d'4. | b4. g4. | e'4. c'4. | b4. d'4. | c'4. a4. | a4. fis4. | g2.";

        void waves(int at, string chords, double force) =>
            score.broken(at, Instrument.harp, chords, 40, .5, force, 1.4, 0, 2, 3, 4, 3, 2).pad(at, Instrument.violas, chords, 55, 69, 2, force * .55).pad(at, Instrument.cellos, chords, 43, 57, 1, force * .6);

        waves(0, "G C/G G D7", .42);
        score.melody(2, Instrument.celesta, "r4. d'''8 b''8 g''8 | r4. c'''8 a''8 fis''8", .4);
        waves(4, ways, .42);
        score.melody(4, Instrument.clarinet, song, .58, 0, 1);
        waves(12, ways, .46);
        score.melody(12, Instrument.violins, song, .5, 0, 1).melody(12, Instrument.flute, song, .36, 12, 1).melody(12, Instrument.cellos, cello, .5, 0, 1).melody(12, Instrument.celesta, "r2. | r4. fis''8 a''8 d'''8 | r2. | r4. g''8 c'''8 e'''8 | r2. | r4. e''8 a''8 c'''8 | r2. | r4. d''8 g''8 b''8", .32);

        waves(20, dark, .44);
        score.melody(20, Instrument.oboe, shadow, .56, 0, 1).bass(20, Instrument.pizzicato, dark, .42, 1, 0, 1.5);
        waves(28, dark, .5);
        score.melody(28, Instrument.violins, shadow, .6, 0, 1).melody(28, Instrument.clarinet, "g'4. e'4. | fis'4. dis'4. | g'4. b'4. | a'4. c''4. | a'4. c''4. | g'4. b'4. | a'4. e'4. | fis'4. fis'4.", .42, 0, 1).bass(28, Instrument.pizzicato, dark, .46, 1, 0, 1.5);

        // An accordion in a café takes up the song.
        score.bass(36, Instrument.pizzicato, ways, .5, 1, 0, 1.5).beats(36, Instrument.harmonium, ways, 55, 69, 3, .34, .35, .5, 1, 2, 2.5).melody(36, Instrument.harmonium, song, .62, 0, .96).melody(36, Instrument.celesta, "r2. | r2. | r2. | r4. e'''8 c'''8 g''8 | r2. | r2. | r2. | r4. b''8 g''8 d''8", .34);
        waves(44, ways, .5);
        score.melody(44, Instrument.violins, song, .62, 12, 1).melody(44, Instrument.clarinet, song, .5, 0, 1).melody(44, Instrument.horns, cello, .4, 0, 1).drum(44, 1, Drums.triangle, "x", .3, -.2);
        waves(52, ways, .46);
        score.melody(52, Instrument.flute, song, .5, 0, 1).melody(52, Instrument.cellos, cello, .55, 0, 1);
        waves(60, "C Cm6 G/D D7 G C/G G G", .4);
        score.melody(60, Instrument.clarinet, "e''4. c''4. | ees''4. c''4. | b'4 d''8 g''4 d''8 | c''4. a'4. | b'2.", .5, 0, 1).melody(65, Instrument.celesta, "e''8 g''8 c'''8 e'''4. | r2. | b''8 d'''8 g'''8 r4.", .34).pad(66, Instrument.violins, "G G G", 67, 83, 3, .22);
        return score;
    }
}
