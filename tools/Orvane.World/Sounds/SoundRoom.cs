namespace Orvane.World.Sounds;

/// Every sound that the game asks for, by its path in the folder of assets.
static class SoundRoom
{
    public static IEnumerable<(string path, Func<byte[]> make)> sounds =>
    [
        ("Music/1 The Marrow Line.mp3", () => Mp3.of(Music.marrowLine().played())),
        ("Music/2 Iron Ring.mp3", () => Mp3.of(Music.ironRing().played(2.6, .34))),
        ("Music/3 Lanterns of Corran.mp3", () => Mp3.of(Music.lanterns().played(2.8, .36))),
    ];
}
