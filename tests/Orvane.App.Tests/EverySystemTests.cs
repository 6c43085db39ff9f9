namespace Orvane.App.Tests;

public class EverySystemTests
{
    /// <summary>A new version of the package may name its files differently, and only players on that system would notice.</summary>
    [Theory]
    [InlineData("win-x64", Sdl.windowsFile)]
    [InlineData("win-arm64", Sdl.windowsFile)]
    [InlineData("osx", Sdl.macFile)]
    [InlineData("linux-x64", Sdl.linuxFile)]
    [InlineData("linux-arm64", Sdl.linuxFile)]
    public void The_game_brings_its_window_for_every_system(string system, string file) =>
        Assert.Contains(
            $"\"runtimes/{system}/native/{file}\"",
            File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "BannersOfOrvane.deps.json"))
        );
}
