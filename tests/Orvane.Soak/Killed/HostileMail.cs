using System.IO.Compression;
using System.Text;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Puts archives and folders into the folder for matches by e-mail, as an attacker might send them to crash or block the game.
/// Each one is of another kind.</summary>
sealed class HostileMail : IDisposable
{
    readonly Random chance;
    readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;
    readonly string turn;
    int sent;

    public HostileMail(Random chance)
    {
        this.chance = chance;
        turn = Path.Combine(folder, "turn");
        ScenarioController sc = new();
        GM.seat(sc);
        sc.loadNewScenario(Path.Combine(PathGameData.pathToDefaultScenarios, "MarrowLine"));
        sc.loadNewPlayersSides(createPlayer: true);
        sc.initCurrentPlayer();
        sc.launchNewGame(11);
        sc.current!.match = new() { name = "Gift", type = Rules.MatchType.Email };
        sc.prepareSave(turn)();
        GM.seat(null);
    }

    public void send(string mail)
    {
        string name = Path.Combine(mail, $"Turn {++sent}");
        switch (sent % 9)
        {
            case 1: // 92 million numbers
                pack(name, zip => write(zip, "units.json", text => fill(text, "0,", 92_000_000), "[", "0]"));
                break;
            case 2:
                if (sent < 9)
                    pack(name, zip => Enumerable.Range(0, 1_000_000).ToList().ForEach(n => zip.CreateEntry($"{n}")));
                else
                    pack(name, zip => write(zip, "units.json", text => text.Write(new string('[', 1_000_000))));
                break;
            case 3: // a path that leads out of the folder
                pack(name, zip => write(zip, "../../ZUNData/cfg.json", text => text.Write("{}")));
                break;
            case 4: // an archive in an archive, and so on
                pack(name, _ => { });
                for (int depth = 0; depth < 20; depth++)
                {
                    string inner = name + ".inner";
                    File.Move(name + ".zip", inner);
                    using var zip = ZipFile.Open(name + ".zip", ZipArchiveMode.Create);
                    zip.CreateEntryFromFile(inner, "Turn.zip");
                    File.Delete(inner);
                }
                break;
            case 5: // unpacked by the browser
                copyTurn(name);
                using (StreamWriter text = new(Path.Combine(name, "scenario.json")))
                    fill(text, "[0,", 60_000_000);
                break;
            case 6: // in a folder that looks like a match
                copyTurn(Path.Combine(name, "Autosave"));
                using (StreamWriter text = new(Path.Combine(name, "Autosave", "players.json")))
                    fill(text, "{\"a\":", 30_000_000);
                break;
            case 7: // cut off
                pack(name, _ => { });
                byte[] whole = File.ReadAllBytes(name + ".zip");
                File.WriteAllBytes(name + ".zip", whole[..chance.Next(whole.Length)]);
                break;
            default: // wrong values in files that can be read
                copyTurn(name);
                foreach (string file in Directory.GetFiles(name))
                    File.WriteAllText(file, nonsense(File.ReadAllText(file)));
                if (chance.Next(2) == 0)
                    break;
                ZipFile.CreateFromDirectory(name, name + ".zip");
                Directory.Delete(name, recursive: true);
                break;
        }
    }

    void copyTurn(string place) => SystemUtil.copyDir(turn, place, copySubDirs: true, overwriteFiles: true, deleteDestFirst: false);

    void pack(string name, Action<ZipArchive> add)
    {
        ZipFile.CreateFromDirectory(turn, name + ".zip");
        using var zip = ZipFile.Open(name + ".zip", ZipArchiveMode.Update);
        zip.GetEntry("units.json")!.Delete();
        add(zip);
    }

    static void write(ZipArchive zip, string name, Action<TextWriter> write, string before = "", string after = "")
    {
        using StreamWriter text = new(zip.CreateEntry(name).Open());
        text.Write(before);
        write(text);
        text.Write(after);
    }

    static void fill(TextWriter text, string part, int times)
    {
        string many = new StringBuilder().Insert(0, part, 10_000).ToString();
        for (int n = 0; n < times; n += 10_000)
            text.Write(many);
    }

    /// <summary>Replaces some values in the text by wrong ones.</summary>
    string nonsense(string json)
    {
        string[] values = ["null", "[]", "{}", "-1", "99999999999999999999", "\"\"", "\"12/31/9999 11:59:59 PM\"", "true"];
        for (int n = 0; n < 6; n++)
        {
            int at = json.IndexOf(':', chance.Next(json.Length)) + 1,
                end = at == 0 ? -1 : json.IndexOfAny([',', '}', ']'], at);
            if (end > 0 && json.IndexOfAny(['[', '{'], at, end - at) < 0)
                json = $"{json[..at]}{values[chance.Next(values.Length)]}{json[end..]}";
        }
        return json;
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
