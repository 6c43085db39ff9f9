using System.Diagnostics;
using System.Text;
using System.Text.RegularExpressions;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Measures how long it takes to begin, save and load a war of 300 regions and 2,000 units.</summary>
static partial class SaveBench
{
    const int maps = 5,
        armies = 8;

    public static void run()
    {
        string data = Directory.CreateTempSubdirectory("orvane-").FullName;
        try
        {
            PathGameData.useFolders(data);
            string scenario = PathGameData.pathToScenario("Large");
            build(Path.Combine(PathGameData.pathToDefaultScenarios, "MarrowLine"), scenario);
            string save = PathGameData.pathToSaveDir("War", null);
            for (int run = 1; run <= 7; run++)
            {
                ScenarioController sc = null!;
                long begun = time(() => sc = begin(scenario));
                sc.scenarioBaseDirPath = save;
                long saved = time(() => sc.save(force: true));
                long loaded = time(() => game().launchSavedGame(save));
                Console.WriteLine(
                    $"run {run}: {sc.regions.count} regions and {sc.units.count} units begun in {begun} ms, "
                        + $"saved in {saved} ms, loaded in {loaded} ms"
                );
            }
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    static long time(Action work)
    {
        GC.Collect();
        var clock = Stopwatch.StartNew();
        work();
        return clock.ElapsedMilliseconds;
    }

    static ScenarioController game()
    {
        var sc = new ScenarioController();
        GM.seat(sc);
        return sc;
    }

    static ScenarioController begin(string scenario)
    {
        var sc = game();
        if (!sc.loadNewScenario(scenario) || !sc.loadNewPlayersSides(createPlayer: true))
            throw new InvalidDataException(scenario);
        sc.initCurrentPlayer();
        return sc.launchNewGame(seed: 1) ? sc : throw new InvalidDataException(scenario);
    }

    /// <summary>Builds a scenario from several copies of the largest one that ships.</summary>
    static void build(string from, string to)
    {
        SystemUtil.copyDir(from, to, copySubDirs: false, overwriteFiles: true, deleteDestFirst: true);
        multiply(PathGameData.regionsDataFilename, maps, "regions", "connections");
        multiply(PathGameData.structuresDataFilename, maps, "structures");
        multiply(PathGameData.unitsDataFileName, armies, "units");

        string file = Path.Combine(to, PathGameData.scenarioDataFileName);
        var record = ParserUtil.load(file)!;
        ParserUtil.getFromDict(record, "scenario", record)["name"] = "Large";
        ParserUtil.save(record, file, force: true);

        void multiply(string name, int times, params string[] lists)
        {
            string file = Path.Combine(to, name);
            var all = ParserUtil.load(file)!;
            string text = ParserUtil.encode(all);
            for (int copy = 1; copy < times; copy++)
            {
                var another = ParserUtil.load(Encoding.ASCII.GetBytes(renamed(text, copy)))!;
                foreach (string list in lists)
                    ((List<object?>)all[list]!).AddRange((List<object?>)another[list]!);
            }
            ParserUtil.save(all, file, force: true);
        }
    }

    // Gives the objects of a copy new ids. Sides, nations and terrains, which other files define,
    // keep theirs, because all copies share them.
    static string renamed(string text, int copy) =>
        ownId().Replace(text, id => $"{id.Value[..^1]}{(Convert.ToInt32(id.Value[^1..], 16) + copy) % 16:x}");

    [GeneratedRegex("(\"(?:id|regionA|regionB|structureId|convertInto)\":\"|[[,]\")[0-9a-f](?=[0-9a-f]{7}-)")]
    private static partial Regex ownId();
}
