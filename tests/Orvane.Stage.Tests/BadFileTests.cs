namespace Orvane.Stage.Tests;

public sealed class BadFileTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;
    readonly List<string> log = [];
    readonly Action<string> before = StageLog.warn;

    public BadFileTests() =>
        StageLog.warn = line =>
        {
            lock (log)
                log.Add(line);
        };

    public void Dispose()
    {
        StageLog.warn = before;
        Directory.Delete(folder, true);
    }

    int complaints(string name)
    {
        lock (log)
            return log.Count(line => line.Contains(name));
    }

    [Fact]
    public void An_unreadable_picture_is_reported_once_and_not_drawn()
    {
        File.WriteAllText(Path.Combine(folder, "text.png"), "not a picture");
        Png.write(Path.Combine(folder, "good.png"), 30, 20, new byte[30 * 20 * 4]);
        byte[] whole = File.ReadAllBytes(Path.Combine(folder, "good.png"));
        File.WriteAllBytes(Path.Combine(folder, "half.png"), whole[..(whole.Length / 2)]);

        var pictures = new PictureStore(folder);
        var stage = new StageRoot(pictures);
        stage.screens.push(
            new Screen { children = { new Image("gone.png"), new Image("text.png"), new Image("half.png"), new Image("good.png") } }
        );
        var painter = new FramePainter((Fonts)stage.fonts);
        turn(3);
        Assert.Null(pictures.get("gone.png"));
        Assert.Equal(new(30, 20), pictures.get("good.png")!.size);
        Assert.Equal((1, 1, 1, 0), (complaints("gone.png"), complaints("text.png"), complaints("half.png"), complaints("good.png")));
        Assert.Equal(2, painter.triangleCount);

        // The next scene forgets the pictures that it does not show, and finds files that have appeared since.
        var old = pictures.get("good.png");
        Png.write(Path.Combine(folder, "gone.png"), 40, 40, new byte[40 * 40 * 4]);
        stage.screens.pushAlone(new Screen { children = { new Image("text.png") } });
        turn(200);
        Assert.Null(old!.spots);
        Assert.Equal(new(40, 40), pictures.get("gone.png")!.size);
        Assert.Equal((1, 1), (complaints("gone.png"), complaints("text.png")));

        void turn(int frames)
        {
            for (int frame = 0; frame < frames; frame++)
            {
                pictures.update();
                stage.update(.1f);
                painter.begin(1600, 900);
                stage.draw(painter);
                painter.end();
            }
        }
    }

    [Theory]
    [InlineData("FFD8 FFE0 0004 0000 FFFF C2 0011 08 0014 001E 03 000000 000000 000000", "(30, 20)")]
    [InlineData("FFD8 FFE0 0000 0000 0000 0000 0000 0000 0000 0000 0000 0000 0000", "")]
    [InlineData("FFD8 FFFF FFFF FFFF FFFF FFFF FFFF FFFF FFFF FFFF FFFF FFFF FFFF", "")]
    [InlineData("FFD8 FFE0 FFF0 0000 0000 0000 0000 0000 0000 0000 0000 0000 0000", "")]
    [InlineData("8950 4E47 0D0A 1A0A 0000 000D 4948 4452 0000 001E 0000 0014", "(30, 20)")]
    public void The_size_of_a_picture_is_read_from_its_first_bytes_if_they_are_valid(string bytes, string size) =>
        Assert.Equal(size, $"{PictureHead.read(new MemoryStream(Convert.FromHexString(bytes.Replace(" ", ""))))}");

    [Fact]
    public void A_damaged_font_is_reported_once_and_replaced()
    {
        byte[] whole = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans-Bold.ttf"));
        foreach (int part in (int[])[3, 12, 50, 90, 100])
        {
            string fonts = Directory.CreateDirectory(Path.Combine(folder, $"{part}")).FullName;
            File.WriteAllText(Path.Combine(fonts, "OpenSans-Regular.ttf"), "not a font");
            byte[] damaged = whole[..(whole.Length * part / 100)];
            // The file is cut off, or whole with one wrong byte.
            damaged[^1000] ^= 0x40;
            File.WriteAllBytes(Path.Combine(fonts, "OpenSans-Bold.ttf"), damaged);
            var stage = new StageRoot(new PictureStore(folder), fonts: new Fonts(fonts));
            stage.screens.push(new Screen { children = { new Label("Plain and <b>bold, é 漢</b> and <i>slanted</i>") } });
            var painter = new FramePainter((Fonts)stage.fonts);
            for (int frame = 0; frame < 2; frame++)
            {
                stage.update(.1f);
                painter.begin(1600, 900);
                stage.draw(painter);
                painter.end();
            }
            Assert.Equal(
                (1, 1, 1),
                (
                    complaints(Path.Combine(fonts, "OpenSans-Regular.ttf")),
                    complaints(Path.Combine(fonts, "OpenSans-Bold.ttf")),
                    complaints(Path.Combine(fonts, "OpenSans-Italic.ttf"))
                )
            );
        }
    }

    /// <summary>An MP3 file with 600 samples of a buzz, between 576 and 1,104 samples of silence that the encoder has added.</summary>
    const string buzz = """
            //OAxAAAAAAAAAAAAEluZm8AAAAPAAAABAAABBMAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAgICAgICAgICAgICAgICAgICAgICAgICAgMDAwMDAwMDAwM
            DAwMDAwMDAwMDAwMDAwMD/////////////////////////////////AAAAOkxBTUUzLjEwMAFuAAAAAC5uAAAUQCQEaCIAAEAAAAQTqSv56wAAAAAAAAAA
            AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAP/zgMQAJyQWqBFPiAAQler1er1er1er36sVisQxDEMVisZFenznNMnZc1sugKQDbA7QOsDZBs2FwY
            gmQcnycLhcLhcLhcQQTTTTTTf//Ugh9NNN+gsmxlxC4avDV4lMiaKakEEEPppv////6kE31pmZAxc4goJQGYJxvb/////2TTdaaZmXyLjmDmC5Bcg5hOGi
            00EEG/////31pppppoGBcJggA5g5hBEVgsEgoJbUE48lbTaw8jYld+KQH+czD+WMDAhpbfxKHWpImsnSCEX/84LEJjWEFwZfj6AGBPwKLQtOHOAxZ4diYG
            Mth+Y0yZJ0upeMgQ8iY4Bcw5yKiHfEkJ8UoylomJkXiBDp/Joi455XJsQHFjBtgGNQ5y0UfBvQYX8BcwLAQc3pp/9JZiRUN5Lv/w8375fL7gsFMBcpSIsX
            lotopF4miiMqIC//+A0YDlxnBSgeuRO5gwrQPgGQI4LQA3wOsG2k6pJL/0UVDHB3RQwWln///KYN3COwGGRfIoaUG/oNJgiADS1My/rsv6/sOy2zqljL+u
            y5LkuS7v/zgsQULRwWrAnYgAC/sal3ZlwUvSzpiKZlgbABQWHBloWURYiwywrYXKMyOaRUnS6jSRRRRRRRb/SSRRRapJIyMS6XS6XTVGZEyMqK1FAiyRmS
            qpJRNEWLxeLxeLySKLaSSSSKP//6kkkkkkkUWpF4gQuYXMRVAmieNnRRMTJJJJJL////1opJJJJJUUUnRJkipFSKl1HRRRRRRR/////WiiiiikklSLxAhl
            hcykxBTUUzLjEwMKqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqq//OCxCMAAANIAAAAAKqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqq
            qqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqq
            qqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqqo=
        """;

    [Fact]
    public void An_MP3_sound_has_no_silence_at_its_beginning_or_end()
    {
        string file = Path.Combine(folder, "buzz.mp3");
        File.WriteAllBytes(file, Convert.FromBase64String(buzz));
        using var reader = AudioReader.open(file);
        // In a loop the file is read again and again.
        for (int round = 0; round < 2; round++, reader.rewind())
        {
            float[] samples = new float[4000];
            Assert.Equal(600, reader.read(samples));
            Assert.True(samples.Take(12).Max(Math.Abs) > .3f && samples.Skip(588).Take(12).Max(Math.Abs) > .3f);
            Assert.Equal(0, reader.read(samples));
        }
    }

    [Fact]
    public void A_sound_that_is_stopped_while_it_loads_never_starts()
    {
        File.WriteAllBytes(Path.Combine(folder, "rain.wav"), wave(1));
        File.WriteAllBytes(Path.Combine(folder, "wind.wav"), wave(1));
        var hand = new StageHand(new(new PictureStore(folder))) { afterFrame = () => Thread.Sleep(1) };
        var sounds = new Sounds(hand.stage, folder, silent: true);
        hand.play(async () =>
        {
            sounds.play(sounds.ambience, "rain.wav", loop: true);
            sounds.ambience.fadeOut(.1f);
            sounds.play(sounds.effects, "wind.wav", loop: true);
            sounds.effects.stop();
            await sounds.load("rain.wav");
            await sounds.load("wind.wav");
            await hand.stage.clock.wait(.3f);
            Assert.False(sounds.ambience.isPlaying || sounds.effects.isPlaying);

            sounds.play(sounds.ambience, "rain.wav", loop: true);
            await hand.stage.clock.wait(.1f);
            Assert.True(sounds.ambience.isPlaying);
        });
    }

    [Fact]
    public void Sounds_keep_their_length_when_muted_and_damaged_ones_are_skipped()
    {
        File.WriteAllText(Path.Combine(folder, "noise.mp3"), "not a sound");
        File.WriteAllBytes(Path.Combine(folder, "second.wav"), wave(1));
        File.WriteAllBytes(Path.Combine(folder, "half.wav"), wave(.5f));
        var hand = new StageHand(new(new PictureStore(folder))) { afterFrame = () => Thread.Sleep(1) };
        var sounds = new Sounds(hand.stage, folder, silent: true);

        hand.play(async () =>
        {
            Assert.Null(await sounds.load("noise.mp3"));
            Assert.Null(await sounds.load("gone.ogg"));
            var second = await sounds.load("second.wav");
            Assert.Equal(1, second!.seconds, .01);

            sounds.music.play(second);
            await hand.stage.clock.wait(.9f);
            Assert.True(sounds.music.isPlaying);
            await hand.stage.clock.wait(.2f);
            Assert.False(sounds.music.isPlaying);

            // A fade must not silence music that begins during it.
            sounds.music.play(second, loop: true);
            sounds.music.fadeOut(.5f);
            await hand.stage.clock.wait(.3f);
            sounds.music.play(second, loop: true);
            await hand.stage.clock.wait(3);
            Assert.True(sounds.music.isPlaying);
            sounds.music.fadeOut(.5f);
            await hand.stage.clock.wait(.6f);
            Assert.False(sounds.music.isPlaying);

            List<string> heard = [];
            var list = sounds.playlist(["half.wav", "second.wav", "noise.mp3"], first: 1);
            for (int step = 0; step < 24; step++)
            {
                await hand.stage.clock.wait(.1f);
                if (sounds.music.current.sound is { } sound && (heard.Count == 0 || heard[^1] != sound.name))
                    heard.Add(sound.name);
            }
            list.stop();
            Assert.Equal(["second", "half", "second"], heard);
        });
        Assert.Equal((1, 1), (complaints("noise.mp3"), complaints("gone.ogg")));
    }

    [Fact]
    public void Between_two_pieces_of_music_there_is_silence()
    {
        File.WriteAllBytes(Path.Combine(folder, "one.wav"), wave(.5f));
        File.WriteAllBytes(Path.Combine(folder, "two.wav"), wave(.5f));
        var hand = new StageHand(new(new PictureStore(folder))) { afterFrame = () => Thread.Sleep(1) };
        // The music must keep its speed when the player hurries through what he sees.
        hand.stage.clock.haste = 10;
        var sounds = new Sounds(hand.stage, folder, silent: true);
        hand.play(async () =>
        {
            await sounds.load("one.wav");
            await sounds.load("two.wav");
            List<string?> heard = [];
            var list = sounds.playlist(["one.wav", "two.wav"], pause: 1);
            for (int step = 0; step < 5; step++)
            {
                heard.Add(sounds.music.current.sound?.name);
                await hand.stage.clock.wait(4);
            }
            list.stop();
            Assert.Equal(["one", "one", null, null, "two"], heard);
        });
    }

    /// <summary>Players who play for hours should hear the pieces in a different order each time.</summary>
    [Fact]
    public void Shuffled_music_has_a_new_order_in_each_round()
    {
        string[] names = ["a", "b", "c", "d", "e"];
        foreach (string name in names)
            File.WriteAllBytes(Path.Combine(folder, name + ".wav"), wave(.1f));
        var hand = new StageHand(new(new PictureStore(folder))) { afterFrame = () => Thread.Sleep(1) };
        var sounds = new Sounds(hand.stage, folder, silent: true);
        List<string> heard = [];
        var list = sounds.playlist(names.Select(name => name + ".wav"), first: 2, chance: new(5));
        hand.runUntil(
            () =>
            {
                if (sounds.music.current.sound is { } sound && (heard.Count == 0 || heard[^1] != sound.name))
                    heard.Add(sound.name);
                return heard.Count == 3 * names.Length;
            },
            60,
            "three rounds were heard"
        );
        list.stop();
        string[][] rounds = [.. heard.Chunk(names.Length)];
        Assert.Equal("c", heard[0]);
        Assert.All(rounds, round => Assert.Equal(names, round.Order()));
        Assert.Equal(3, rounds.Select(round => string.Concat(round)).Distinct().Count());
    }

    static byte[] wave(float seconds)
    {
        int length = (int)(22050 * seconds) * 2;
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF"u8);
        writer.Write(36 + length);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(22050);
        writer.Write(44100);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(length);
        writer.Write(new byte[length]);
        return file.ToArray();
    }
}
