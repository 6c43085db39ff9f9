namespace Orvane.Rules.Tests;

public class GameFolderTests
{
    static (string, Dictionary<string, object?>)[] game(string text) =>
        [("units.json", new() { ["is"] = text }), ("phases.json", new() { ["is"] = text })];

    static string read(string folder) =>
        !Directory.Exists(folder)
            ? "none"
            : string.Join(' ', Directory.GetFiles(folder, "*.json").Order().Select(file => ParserUtil.load(file)?["is"] ?? "damaged"));

    // What is on the disk when the program is killed, and what must be there after the next start.
    [Theory]
    [InlineData("", "half", "", "none")]
    [InlineData("old", "half", "", "old old")]
    [InlineData("old", "new", "", "old old")]
    [InlineData("", "new", "old", "new new")]
    [InlineData("new", "", "old", "new new")]
    [InlineData("", "", "old", "old old")]
    [InlineData("", "new", "empty", "new new")]
    public void An_interrupted_replacement_of_a_save_is_finished(string there, string beside, string asideThen, string then)
    {
        using var folder = Some.folder();
        string save = folder.file("Saves/War");
        put(save, there);
        put(save + ".saving", beside);
        put(save + ".replaced", asideThen);

        GameFolder.finishSwaps(folder.file("Saves"));

        Assert.Equal(then, read(save));
        Assert.Equal(then == "none" ? 0 : 1, Directory.GetDirectories(folder.file("Saves")).Length);
    }

    static void put(string folder, string text)
    {
        if (text == "")
            return;
        Directory.CreateDirectory(folder);
        string[] files = text == "half" ? ["phases.json"] : ["phases.json", "units.json"];
        foreach (string file in text == "empty" ? [] : files)
            File.WriteAllText(Path.Combine(folder, file), $$"""{"is":"{{text}}"}""");
    }

    // The save of the previous phase has been loaded, so it must be the newest one before it is replaced.
    [Theory]
    [InlineData("last", "loaded", "", "loaded", "", "last", "loaded")]
    [InlineData("", "loaded", "last", "loaded", "", "loaded", "last")]
    [InlineData("loaded", "", "last", "loaded", "", "loaded", "last")]
    [InlineData("loaded", "", "last", "", "loaded", "loaded", "last")]
    [InlineData("loaded", "", "", "last", "loaded", "loaded", "last")]
    public void An_interrupted_exchange_of_two_autosaves_is_finished(
        string newest,
        string beside,
        string onItsWay,
        string previous,
        string replaced,
        string thenNewest,
        string thenPrevious
    )
    {
        using var folder = Some.folder();
        put(folder.file("Mail/Autosave"), newest);
        put(folder.file("Mail/Autosave.saving-3"), beside);
        put(folder.file("Mail/Autosave.moving-3"), onItsWay);
        put(folder.file("Mail/AutosavePrevPhase"), previous);
        put(folder.file("Mail/AutosavePrevPhase.replaced"), replaced);
        // An unfinished folder may be the work of another program. A day later it is certainly not.
        foreach (string part in Directory.GetDirectories(folder.file("Mail"), "*.saving-3"))
            Directory.SetLastWriteTimeUtc(part, DateTime.UtcNow.AddDays(-1));

        GameFolder.finishSwaps(folder.file("Mail"), isShared: true);

        Assert.Equal($"{thenNewest} {thenNewest}", read(folder.file("Mail/Autosave")));
        Assert.Equal($"{thenPrevious} {thenPrevious}", read(folder.file("Mail/AutosavePrevPhase")));
    }

    /// <summary>Another player's program may be writing a save in the same folder at this moment.</summary>
    [Theory]
    [InlineData("War.saving", 0, true)]
    [InlineData("War.saving", 2, false)]
    [InlineData("War.replaced", 0, false)]
    public void In_a_shared_folder_unfinished_saves_are_kept_for_a_minute(string part, int minutesOld, bool stays)
    {
        using var folder = Some.folder();
        string beside = folder.file($"Mail/{part}");
        GameFolder.write(beside, game("half"));
        Directory.SetLastWriteTimeUtc(beside, DateTime.UtcNow.AddMinutes(-minutesOld));

        GameFolder.finishSwaps(folder.file("Mail"), isShared: true);

        Assert.Equal(stays, Directory.Exists(beside));
    }

    /// <summary>While a war is being saved, the player may open the menu, or an update may ask which saves it would damage.</summary>
    [Fact]
    public async Task Listing_the_saves_does_not_disturb_one_that_is_being_written()
    {
        using var folder = Some.folder();
        string save = folder.file("Saves/War");
        using var isOver = new CancellationTokenSource();
        var listing = Task.Run(() =>
        {
            while (!isOver.IsCancellationRequested)
                GameFolder.finishSwaps(folder.file("Saves"));
        });
        for (int i = 0; i < 40; i++)
            GameFolder.write(save, game($"{i}"));
        await isOver.CancelAsync();
        await listing;
        Assert.Equal("39 39", read(save));
    }

    /// <summary>The player has chosen this folder for matches by e-mail, but it contains many other things.</summary>
    [Fact]
    public void The_players_own_folders_are_never_deleted()
    {
        using var folder = Some.folder();
        string[] own = ["Plans.replaced", "Money.saving", "War.saving"];
        foreach (string name in own)
            folder.file($"Mail/{name}/notes.txt", name);
        GameFolder.write(folder.file("Mail/War"), game("old"));
        GameFolder.write(folder.file("Mail/War"), game("new"));

        GameFolder.finishSwaps(folder.file("Mail"));

        Assert.All(own, name => Assert.Equal(name, File.ReadAllText(folder.file($"Mail/{name}/notes.txt"))));
        Assert.Equal("new new", read(folder.file("Mail/War")));
        Assert.Equal(4, Directory.GetDirectories(folder.file("Mail")).Length);
    }

    [Theory]
    [InlineData(".replaced")]
    [InlineData(".saving")]
    public void Leftovers_that_cannot_be_deleted_do_not_prevent_saving(string leftover)
    {
        if (OperatingSystem.IsWindows())
            return; // there a folder's permissions do not protect the files in it
        using var folder = Some.folder();
        using var _ = folder.asNobody();
        Debugger.divert((_, _) => { });
        string save = folder.file("Saves/War"),
            stuck = save + leftover;
        GameFolder.write(save, game("old"));
        GameFolder.write(stuck, game("stuck"));
        File.SetUnixFileMode(stuck, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        try
        {
            foreach (string text in new[] { "new", "newer" })
            {
                GameFolder.write(save, game(text));
                GameFolder.finishSwap(save);
                Assert.Equal($"{text} {text}", read(save));
            }
            Directory.Move(save, folder.file($"Saves/War.replaced-7"));
            GameFolder.finishSwaps(folder.file("Saves"));
            Assert.Equal("newer newer", read(save));
        }
        finally
        {
            if (Directory.Exists(stuck))
                File.SetUnixFileMode(stuck, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }
    }

    [Fact]
    public void A_save_that_fails_half_way_leaves_the_old_one_unchanged()
    {
        using var folder = Some.folder();
        string save = folder.file("Saves/War");
        GameFolder.write(save, game("old"));
        folder.file("Saves/War/notes/mine.txt", "my plans");

        var error = Assert.Throws<IOException>(() => GameFolder.write(save, failing()));

        Assert.Contains("No space left", error.Message);
        Assert.Equal("old old", read(save));
        GameFolder.write(save, game("new"));
        Assert.Equal("new new", read(save));
        Assert.Equal("my plans", File.ReadAllText(Path.Combine(save, "notes/mine.txt")));
        GameFolder.copy(save, folder.file("Saves/Before"));
        GameFolder.write(save, game("newest"));
        Assert.Equal(("new new", "newest newest"), (read(folder.file("Saves/Before")), read(save)));
        Assert.Equal(2, Directory.GetDirectories(folder.file("Saves")).Length);

        static IEnumerable<(string, Dictionary<string, object?>)> failing()
        {
            yield return game("new")[0];
            throw new IOException("No space left on device");
        }
    }
}
