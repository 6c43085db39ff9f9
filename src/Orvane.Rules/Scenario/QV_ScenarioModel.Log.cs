using System.Text;

namespace Orvane.Rules;

public partial class QV_ScenarioModel
{
    /// <summary>Lists the contents of the whole record, for developers.</summary>
    public string log()
    {
        var text = new StringBuilder();
        logTension();
        logCourse();
        foreach (var (label, key) in pictureLines)
            line(label, pictures.GetValueOrDefault(key, ""));
        line("Siege Needs Blockade", sRule_siegeNeedsBlockade);
        line("Played Time", playedTime);
        line("Last Date Played", lastDatePlayed);
        line("Begin Play Time", beginPlayTime);
        line("In Game Time", inGameTime);
        line("Normal Card Drawn Per Turn", normalCardDrawnPerTurn);
        logPaths();
        line("Match type", match.type);
        line("Match name", match.name);
        line("Match identifier", match.id);
        logVictory();
        foreach (var (year, era) in eraYears ?? [])
            text.Append($"\nEra Years ................. {year} / {era}");
        return text.ToString();

        void line(string label, object? value, int width = 27) =>
            text.Append('\n').Append((label.Length < width ? label + " " : label).PadRight(width, '.')).Append(' ').Append(value);

        void logTension()
        {
            line("Use Tension Index", usesTensionIndex, 35);
            line("Initial Tension Index", initialTensionIndex, 35);
            line("Tension Index Icon", tensionIndexIcon, 35);
            line("Tension Index", tensionIndex, 35);
            line("Tension Index Name", tensionIndexName, 35);
            foreach (var (place, side) in sideOrder.Index())
                text.Append($"\nSide Order {place} .................... {side}");
        }

        void logCourse()
        {
            line("Start Date", startDate.toDateString());
            line("End Date", endDate.toDateString());
            line("Current Date", currentDate.toDateString());
            line("Turn Count", currentTurn);
            line("Last Turn", lastTurn);
            line("First Turn", firstTurn);
            text.Append($"\nMap W/H ................... {mapWidth} / {mapHeight}");
            line("Turn Time Unit Number", turnTimeUnitNumber);
            line("Turn Time Unit", turnTimeUnit);
            line("Short Description", shortDescription);
            line("Long Description", longDescription);
            line("Background Map", backgroundMap);
            line("Loading Screen", loadingScreen);
            line("Base Dir Path", baseDirPath);
        }

        void logPaths()
        {
            line("Path Unit Graphx", pathToUnitsGraphx(""));
            line("Path Card Graphx", pathToCardsGraphx(""));
            line("Path Nation Graphx", pathToNationsGraphx(""));
            line("Path Region Graphx", pathToRegionsGraphx(""));
            line("Path Scenario Graphx", pathToScenarioGraphx(""));
            line("Path Structure Graphx", pathToStructuresGraphx(""));
            line("Path Terrain Graphx", pathToTerrainsGraphx(""));
            line("Path AI Profil", pathToAIProfil(""));
        }

        void logVictory()
        {
            each("Victory", conditions);
            line("Outcome Type", outcomeType);
            each("Winning", winningConditions);
            each("Loosing", loosingConditions);

            void each(string which, List<VictoryCondition>? list)
            {
                foreach (var (place, condition) in (list ?? []).Index())
                    text.Append($"\n{which} Conditions {place} .... {condition.type}");
            }
        }
    }
}
