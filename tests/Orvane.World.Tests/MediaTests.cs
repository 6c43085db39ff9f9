using System.Buffers.Binary;
using Orvane.World.Checks;
using Orvane.World.Drawings;
using Orvane.World.Sounds;

namespace Orvane.World.Tests;

public class MediaTests
{
    readonly GameFiles game = new(Commands.assets);

    [Fact]
    public void Every_picture_and_sound_of_the_game_can_be_made()
    {
        using Gallery gallery = new(Path.Combine(Commands.source, "Drawings"));
        List<(string path, Func<byte[]> draw)> pictures = [.. gallery.pictures(game).DistinctBy(picture => picture.path)];
        string[] made = [.. pictures.Select(picture => picture.path), .. SoundRoom.sounds.Select(sound => sound.path)];

        Assert.Empty(Wanted.everything(game).Select(file => file.path).Except(made));
        // Drawing fails here if a scene names a figure that does not exist.
        Parallel.ForEach(
            pictures.Where(picture => picture.path.EndsWith(".png") && !picture.path.Contains("/MarrowLine/Images/Scenario/")),
            picture => Assert.InRange(widthOf(picture.draw()), 32, 2048)
        );
    }

    static int widthOf(byte[] png) => BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(16));

    [Fact]
    public void Every_part_of_the_music_fills_its_bars()
    {
        Assert.All(Music.pieces, piece => Assert.NotNull(piece.write()));
        Assert.Throws<FormatException>(() => new Score(100, 4).melody(0, Instrument.oboe, "c'4 d'4 e'4 | f'1", 1));
    }
}
