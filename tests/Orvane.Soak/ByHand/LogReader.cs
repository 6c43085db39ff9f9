using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Remembers what each player could read in the log. When the war is continued, the log repeats the last turns, but must not
/// report anything new.</summary>
sealed class LogReader
{
    readonly HashSet<(string player, string line)> read = [];
    SystemLanguage? language;
    bool isLost;

    public void look(GameScene scene)
    {
        // Older lines are repeated in the new language, so they cannot be compared any more.
        language ??= LocalizeManager.Instance.currentLocale;
        isLost |= language != LocalizeManager.Instance.currentLocale;
        foreach (var player in scene.sc.players)
            read.UnionWith(scene.hud.log.linesOf(player).Select(line => (player.name, line)));
    }

    /// <summary>Returns the lines that the log of the loaded war repeats although nobody could read them before.</summary>
    public IEnumerable<string> news(PlayedProgram play)
    {
        var scene = play.program.war!.scene!;
        GameLogStrip log = new();
        new WarReport(scene.sc, scene.sight, log).recall();
        List<(string, string)> repeated =
        [
            .. scene.sc.players.SelectMany(player => log.linesOf(player).Select(line => (player.name, line))),
        ];
        string[] found = isLost ? [] : [.. repeated.Except(read).Select(one => $"{one.Item1} reads only after loading: {one.Item2}")];
        read.UnionWith(repeated);
        return found;
    }
}
