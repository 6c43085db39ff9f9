using Orvane.World.Data;
using Orvane.World.Scenarios;
using Orvane.World.Texts;

namespace Orvane.World.Common;

/// <summary>Writes the files that belong to the game itself, not to a single scenario.</summary>
static class CommonData
{
    public static void write(string assets)
    {
        string config = Path.Combine(assets, "Data", "Config");
        GameTexts.all.write(Path.Combine(config, "localization.csv"));
        DataFile.write(Path.Combine(config, "cfg.json"), new() { ["defaultProfile"] = firstSettings });
        DataFile.write(Path.Combine(config, "addresses.json"), addresses);
        DataFile.write(Path.Combine(config, "achievements.json"), Goals.file);
        ScenarioBook powers = new("Default");
        SharedWorld.velmar(powers, []);
        SharedWorld.sorrin(powers, []);
        SharedWorld.dask(powers, false, []);
        foreach (string name in new[] { "Velmar", "Sorrin", "Dask" }) powers.addNation(name, name, "", "", "", []);
        powers.writePowers(config);
    }

    // Web addresses and mail addresses that the game uses. An empty one switches its feature off.
    static readonly Record addresses = new()
    {
        ["support"] = "",
        ["review"] = "",
        ["enginePrivacy"] = "",
        ["store"] = new Record
        {
            ["address"] = "",
            ["region"] = "eu-west-3",
            ["pathStyle"] = true,
            ["identityPool"] = "",
            ["identityRegion"] = "eu-central-1",
            ["scenarioBucket"] = "com.kestrovane.zun.dlc.ios",
            ["fileBucket"] = "com.kestrovane.zun",
            ["digestPrefix"] = "",
        },
    };

    // Volumes are positions of a slider, from 0 to 1.
    static readonly Record firstSettings = new()
    {
        ["userName"] = "",
        ["userEmail"] = "",
        ["soundVolume"] = 0.7,
        ["musicVolume"] = 0.55,
        ["ambientSndVolume"] = 0.6,
        ["language"] = "English",
        ["tutorial"] = true,
        ["tutorialCards"] = true,
        ["cardMessages"] = true,
        ["fow"] = true,
        ["localSummaries"] = true,
        ["allowAIAutoPass"] = true,
        ["aiAutoPassDelay"] = 2,
        ["showMoveWithoutArmyAlertHints"] = true,
        ["autoSave"] = true,
        ["difficultyLevel"] = 1,
        ["animations"] = true,
        ["aiAnimations"] = true,
        ["showDLDLAlert"] = true,
        ["storeSortType"] = "New",
    };
}
