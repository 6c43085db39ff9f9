using Orvane.Rules;
using Orvane.Rules.Checks;

namespace Orvane.World.Checks;

/// <summary>Checks that all files exist that the game reads before any scenario.</summary>
sealed class CommonFiles : GameQuestion
{
    public override IEnumerable<Complaint> ask(GameFiles game)
    {
        string config = Path.Combine(game.folder, "Data", "Config");
        foreach (
            string file in new[] { PathGameData.configDataFileName, PathGameData.nationsDataFileName, PathGameData.playersDataFileName }
        )
            if (ParserUtil.load(Path.Combine(config, file)) == null)
                yield return new(file, "the file", "is missing or no JSON");
        string goals = PathGameData.gameDefaultAchievementFile;
        foreach (Achievement reward in new AchievementManager(shippedFile: Path.Combine(config, Path.GetFileName(goals))).achievements)
            if (reward.objectiveValue < 1)
                yield return new(Path.GetFileName(goals), $"{reward.type}", "is given for nothing that can be reached");
            else if (!game.texts.rows.ContainsKey($"{reward.type}"))
                yield return new(PathGameData.localizationDataFilename, $"{reward.type}", "is not written in any language");
        if (game.texts.rows.Count == 0)
            yield return new(PathGameData.localizationDataFilename, "the file", "is missing or empty");
    }
}
