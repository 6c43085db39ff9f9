using System.Diagnostics;

namespace Orvane.Rules.Tests;

public class KilledWhileSavingTests
{
    [Fact]
    public void A_killed_program_leaves_the_old_or_the_new_save_complete() => die(5, seed: 3);

    [Fact, Trait("Category", "Slow")]
    public Task Two_hundred_killed_programs_leave_only_complete_saves() =>
        Task.WhenAll(Enumerable.Range(4, 4).Select(seed => Task.Run(() => die(50, seed))));

    static void die(int times, int seed)
    {
        using var folder = Some.folder(shippedAssets: true);
        var sc = Some.newGame();
        string save = sc.scenarioBaseDirPath = folder.file("Saves/War");
        sc.current!.tensionIndex = sc.players[0]!.treasury = 0;
        sc.save(force: false);
        var chance = new Random(seed);
        int last = 0;

        for (int i = 0; i < times; i++)
        {
            var start = new ProcessStartInfo(
                TestProgram.isAlone ? Environment.ProcessPath! : "dotnet",
                [.. TestProgram.isAlone ? (string[])[] : [typeof(Some).Assembly.Location], SavingForEver.command, folder.path, save]
            )
            {
                RedirectStandardOutput = true,
                // A killed process cannot delete the files that it has opened for a debugger, so it must not open any.
                Environment = { ["DOTNET_EnableDiagnostics"] = "0" },
            };
            using var program = Process.Start(start)!;
            Assert.Equal("saving", program.StandardOutput.ReadLine());
            Thread.Sleep(chance.Next(60));
            program.Kill();
            program.WaitForExit();

            var war = Some.savedGame(save);
            // The same number is saved in two files. If the numbers differed, old and new files would have been mixed.
            Assert.Equal(war.current!.tensionIndex, war.players[0]!.treasury);
            Assert.InRange(war.current.tensionIndex, last, int.MaxValue);
            last = war.current.tensionIndex;
        }
        Assert.NotEqual(0, last);
        Assert.Equal([save], Directory.GetDirectories(folder.file("Saves")));
    }
}

static class SavingForEver
{
    public const string command = "save-for-ever";

    public static void run(string data, string save)
    {
        PathGameData.useFolders(data);
        var sc = Some.savedGame(save);
        sc.save(force: true); // the first save is slow
        Console.WriteLine("saving");
        for (int n = sc.current!.tensionIndex + 1; ; n++)
        {
            sc.current.tensionIndex = sc.players[0]!.treasury = n;
            sc.save(force: true);
        }
    }
}
