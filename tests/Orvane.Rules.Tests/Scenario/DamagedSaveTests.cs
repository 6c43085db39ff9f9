namespace Orvane.Rules.Tests;

public class DamagedSaveTests
{
    [Theory]
    [InlineData(300)]
    public void A_damaged_save_is_refused_with_a_reason_and_not_changed(int damages)
    {
        using var folder = Some.folder(shippedAssets: true);
        var sc = Some.newGame();
        string save = sc.scenarioBaseDirPath = folder.file("Saves/War");
        sc.save(force: false);
        var whole = GameFolder.filesOfEverySave.ToDictionary(file => file, file => File.ReadAllText(Path.Combine(save, file)));
        var chance = new Random(7);
        int refused = 0;

        for (int i = 0; i < damages; i++)
        {
            string file = GameFolder.filesOfEverySave[i % whole.Count];
            string damaged = damage(whole[file], chance);
            File.WriteAllText(Path.Combine(save, file), damaged);
            try
            {
                Some.savedGame(save);
            }
            catch (UnreadableSaveException refusal)
            {
                refused++;
                Assert.NotEmpty(refusal.reason);
                Assert.StartsWith(save, refusal.file);
                Assert.Null(GM.currentScenario); // no war is left that an autosave could write over the save
            }
            catch (Exception e) when (e is not Xunit.Sdk.XunitException)
            {
                Assert.Fail($"{file}: {e}\n{context(whole[file], damaged)}");
            }
            Assert.Equal(damaged, File.ReadAllText(Path.Combine(save, file)));
            File.WriteAllText(Path.Combine(save, file), whole[file]);
        }

        Assert.InRange(refused, damages / 4, damages);
        Assert.Equal([save], Directory.GetDirectories(folder.file("Saves")));
        Some.savedGame(save);
    }

    // What is wrong with the newest and the older save, which of them is loaded, and whether the player is told.
    [Theory]
    [InlineData("", "", "newest", false)]
    [InlineData("players", "", "older", true)]
    [InlineData("units", "", "older", true)]
    [InlineData("one letter", "", "older", true)]
    [InlineData("one letter", "one letter", "newest", true)]
    [InlineData("units", "units", "newest", true)]
    [InlineData("units", "players", "newest", true)]
    [InlineData("units", "another war", "newest", true)]
    [InlineData("players", "another war", "older", true)]
    [InlineData("players", "units", "older", true)]
    [InlineData("players", "players", null, true)]
    public void The_newest_undamaged_save_is_loaded(string newest, string older, string? goesOn, bool isTold)
    {
        using var folder = Some.folder(shippedAssets: true);
        var sc = Some.newGame();
        List<string> copies = [];
        foreach (var (name, damage) in new[] { ("newest", newest), ("older", older) })
        {
            if (damage == "another war")
                sc.current!.match.id = Guid.NewGuid();
            copies.Add(sc.scenarioBaseDirPath = folder.file($"Saves/{name}"));
            sc.save(force: false);
            if (damage == "players")
                changeId(Path.Combine(copies[^1], "players.json"), "\"nationSideId\":\"");
            if (damage == "one letter")
                changeId(Path.Combine(copies[^1], "units.json"), "\"nationId\":\"");
            if (damage == "units")
            {
                // The files are written again with a valid seal, as if the fault came from the rules and not from the disk.
                changeId(Path.Combine(copies[^1], "regions.json"), "\"units\":[[\"");
                GameFolder.write(
                    copies[^1],
                    GameFolder.filesOfEverySave.Select(file => (file, ParserUtil.load(Path.Combine(copies[^1], file))!)).ToList()
                );
            }
        }
        Debugger.divert((_, _) => { });

        var again = new ScenarioController(Some.passingTable());
        GM.seat(again);
        string? taken = again.launchSavedGame(copies, out string problem);

        Assert.Equal((goesOn, isTold), (Path.GetFileName(taken), problem != ""));
        Assert.Equal(taken != null, again.current != null);
        if (taken != null)
            Assert.Equal(taken, again.scenarioBaseDirPath);
    }

    static void changeId(string file, string before)
    {
        string text = File.ReadAllText(file);
        int at = text.IndexOf(before, StringComparison.Ordinal) + before.Length;
        Assert.True(at >= before.Length);
        File.WriteAllText(file, text[..at] + (text[at] == '0' ? '1' : '0') + text[(at + 1)..]);
    }

    static string damage(string text, Random chance)
    {
        int at = chance.Next(text.Length),
            length = Math.Min(chance.Next(1, 40), text.Length - at);
        return chance.Next(5) switch
        {
            0 => text[..at],
            1 => text.Remove(at, length),
            2 => text.Insert(at, text.Substring(chance.Next(text.Length - length), length)),
            3 => text[..at] + (char)chance.Next(1, 127) + text[(at + 1)..],
            _ => replaceValue(text, at, chance),
        };
    }

    // Puts in a value that can be read, but is wrong in this place.
    static string replaceValue(string text, int at, Random chance)
    {
        int from = text.IndexOf(':', at) + 1,
            to = from > 0 ? text.IndexOfAny([',', '}', ']', '[', '{'], from) : -1;
        string[] odd = ["null", "-1", "2147483647", "1E+300", "\"../../outside\"", "[]", "{}", "[null]", "true", "\"\""];
        return from <= 0 || to <= from ? text[..at] : text[..from] + odd[chance.Next(odd.Length)] + text[to..];
    }

    static string context(string whole, string damaged)
    {
        int at = whole.Zip(damaged).TakeWhile(pair => pair.First == pair.Second).Count();
        return damaged.Substring(Math.Max(0, at - 100), Math.Min(200, damaged.Length - Math.Max(0, at - 100)));
    }
}
