namespace Orvane.App.Tests;

public class WindowLibraryTests
{
    /// <summary>The game looks for the files of its window library by name. A new version of the library's package may name them
    /// differently, and only players on that system would notice.</summary>
    [Theory]
    [InlineData("win-x64", Sdl.windowsFile)]
    [InlineData("win-arm64", Sdl.windowsFile)]
    [InlineData("osx", Sdl.macFile)]
    [InlineData("linux-x64", Sdl.linuxFile)]
    [InlineData("linux-arm64", Sdl.linuxFile)]
    public void The_window_library_is_included_for_every_system(string system, string file) =>
        Assert.Contains(
            $"\"runtimes/{system}/native/{file}\"",
            File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "BannersOfOrvane.deps.json"))
        );
}
