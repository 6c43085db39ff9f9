using Orvane.Rules;

namespace Orvane.World.Checks;

/// Begins a game with the files, as a player would, and listens to what the game has to say about them.
static class OwnReaders
{
    public static List<Complaint> ask(ScenarioFiles war, GameFiles game)
    {
        List<Complaint> complaints = [];
        void hear(LogType type, string text)
        {
            // Who plays is asked when a game begins: scenarios need no file of players.
            if (type != LogType.Log && !text.Contains(PathGameData.playersDataFileName))
                complaints.Add(new("the game", "its readers", text));
        }

        PathGameData.useFolders(Path.Combine(Path.GetTempPath(), "orvane-check"), game.folder);
        Debugger.divert(hear);
        try
        {
            ScenarioController sc = new();
            GM.seat(sc);
            if (!sc.loadNewScenario(war.folder) || !sc.loadNewPlayersSides(createPlayer: true))
                return [new("scenario.json", war.name, "cannot be chosen")];
            sc.initCurrentPlayer();
            if (!sc.launchNewGame(1))
                return [.. complaints, new("scenario.json", war.name, "cannot be begun")];
            void count(string file, string kind, int read)
            {
                int written = war.all(kind).Count();
                if (read != written)
                    complaints.Add(new(file, war.name, $"{written} of kind {kind} are written, but the game finds {read}"));
            }
            count("units.json", "unit", sc.units.Count());
            count("regions.json", "region", sc.regions.Count());
            count("structures.json", "structure", sc.structures.Count());
            count("cards.json", "card", sc.cards.Count());
            count("cards.json", "effect", sc.cards.Sum(card => (card.mainEffects?.Count ?? 0) + (card.altEffects?.Count ?? 0)));
            return complaints;
        }
        finally
        {
            Debugger.divert(null);
            PathGameData.useFolders(null);
        }
    }
}
