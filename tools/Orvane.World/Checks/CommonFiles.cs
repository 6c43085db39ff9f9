using Orvane.Rules;

namespace Orvane.World.Checks;

/// <summary>Is everything there that the game reads before any scenario?</summary>
sealed class CommonFiles : GameQuestion
{
    public override IEnumerable<Complaint> ask(GameFiles game)
    {
        string config = Path.Combine(game.folder, "Data", "Config");
        foreach (string file in new[] { PathGameData.configDataFileName, PathGameData.nationsDataFileName, PathGameData.playersDataFileName })
            if (ParserUtil.load(Path.Combine(config, file)) is null) yield return new(file, "the file", "is missing or no JSON");
        if (game.texts.rows.Count == 0) yield return new(PathGameData.localizationDataFilename, "the file", "is missing or empty");
    }
}
