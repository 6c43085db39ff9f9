using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Orvane.World.Checks;

namespace Orvane.World.Tests;

public sealed class DataCheckTests : ScenarioCopy
{
    List<string> complaints() =>
        [
            .. Checker
                .answers(new GameFiles(folder))
                .SelectMany(answer => answer.complaints)
                .Select(c => $"{c.file}: {c.name}")
                .Order(StringComparer.Ordinal),
        ];

    [Fact]
    public void Every_planted_mistake_is_found_and_nothing_else()
    {
        Assert.Empty(complaints());

        edit("units.json", units =>
        {
            named(units, "Oster Rifles")["nationId"] = "11111111-2222-3333-4444-555555555555";
            named(units, "Velm Guard")["steps"] = 0;
            named(units, "1st Velmar Infantry")["description"] = "Unit_unheard_of";
            named(units, "2nd Velmar Infantry")["unitMoveDomains"] = new JsonArray("Mud");
            named(units, "3rd Velmar Infantry").AsObject().Remove("movementFactorAltered");
            named(units, "1st Velmar Lancers").AsObject().Remove("stepsCurrent");
            named(units, "1st Velmar Fighters")["attackDomains"]![0]!.AsObject().Remove("canFight");
            named(units, "Marshal Hale")["attackDomains"]![0]!.AsObject().Remove("isLeader");
            // This is no mistake, because these guns cannot move at full strength either.
            named(units, "1st Velmar Fortress Guns").AsObject().Remove("movementFactorAltered");
            named(units, "5th Sorrin Militia")["id"] = named(units, "1st Sorrin Fighters")["id"]!.DeepClone();
        });
        edit("regions.json", map =>
        {
            JsonArray regions = map["regions"]!.AsArray(),
                connections = map["connections"]!.AsArray();
            string id(string region) => (string)named(regions, region)["id"]!;
            JsonNode between(string a, string b) =>
                connections.First(c =>
                    new[] { id(a), id(b) }.Order().SequenceEqual(new[] { (string)c!["regionA"]!, (string)c["regionB"]! }.Order())
                )!;

            named(regions, "Iskerry")["zone"]![3]!["x"] = 0.5;
            named(regions, "Brask")["terrainId"] = id("Corrant");
            between("Osterlee", "Sallowfield")["naturalType"] = "BigRiver";
            between("Corran", "Ambry Gulf")["naturalType"] = "Sea";
            between("Port Aldane", "Osterlee")["regionA"] = id("Cape Ide");
            foreach (
                JsonNode way in connections
                    .Where(c => (string)c!["regionA"]! == id("Stann Heights") || (string)c["regionB"]! == id("Stann Heights"))
                    .ToList()!
            )
                connections.Remove(way);
            JsonNode full = slots("Sallowfield").First(slot => slot["units"] != null);
            slots("Corrant").First(slot => (string)slot["type"]! == "UnitsStackB")["units"] = new JsonArray(
                new JsonArray(full["units"]![0]![1]!.DeepClone())
            );
            slots("Corran").First(slot => slot["structureId"] != null).AsObject().Remove("structureId");

            IEnumerable<JsonNode> slots(string region) => named(regions, region)["anchors"]!.AsArray()!;
        });
        edit("structures.json", towns => named(towns, "Osterlee").AsObject().Remove("isAirport"));
        edit("cards.json", cards =>
        {
            named(cards, "Forced March")["effects"]![0]!["effectParameters"]!.AsObject().Remove("duration");
            named(cards, "War Bonds")["playablePhases"] = new JsonArray("Purchases");
            named(cards, "The Mine")["effects"] = new JsonArray();
            named(cards, "Orders: Men and Money").AsObject().Remove("sideId");
        });
        edit("phases.json", phases => phases.AsArray().First(p => p!["reinforcements"] != null)!["reinforcements"]![0]!["turnNumber"] = 9);
        edit("theatres.json", theatres => theatres[0]!["areas"]!.AsArray().Add("Atlantis"));
        edit("scenario.json", war => war["victoryConditions"]![0]!.AsObject().Remove("occupyingSideId"));
        string texts = Path.Combine(scenario, "localization.csv");
        File.WriteAllLines(texts, File.ReadAllLines(texts).Select(line => line.StartsWith("War Bonds;") ? "War Bonds;War Bonds;" : line));
        File.AppendAllText(texts, "Hills;The downs;Les dunes\n");

        Assert.Equal(
            [
                "cards.json: Forced March",
                "cards.json: Orders: Men and Money",
                "cards.json: The Mine",
                "cards.json: War Bonds",
                "localization.csv: Hills",
                "localization.csv: War Bonds",
                "nations.json: Velmar",
                "phases.json: Colonel Tarn",
                "regions.json: Brask",
                "regions.json: Cape Ide - Port Aldane",
                "regions.json: Corran",
                "regions.json: Iskerry and Marrowford",
                "regions.json: Oster Rifles",
                "regions.json: Sallowfield - Osterlee",
                "regions.json: Stann Heights",
                "scenario.json: Tutorial",
                "structures.json: 1st Velmar Bombers",
                "structures.json: Corran",
                "theatres.json: The Marrow",
                "units.json: 1st Sorrin Fighters",
                "units.json: 1st Velmar Fighters",
                "units.json: 1st Velmar Infantry",
                "units.json: 1st Velmar Lancers",
                "units.json: 2nd Velmar Infantry",
                "units.json: 3rd Velmar Infantry",
                "units.json: Marshal Hale",
                "units.json: Oster Rifles",
                "units.json: Velm Guard",
            ],
            complaints()
        );
    }

    [Fact]
    public void A_printed_sheet_has_to_name_the_goals_of_the_war()
    {
        copy(Path.Combine("Scenarios", "MarrowLine"), "*.*");
        Assert.Empty(complaints());
        string nations = Path.Combine(folder, "Scenarios", "MarrowLine", "nations.json");
        File.WriteAllText(nations, Regex.Replace(File.ReadAllText(nations), "(\"goalVP\": *)\\d+", "${1}99"));
        Assert.Equal(["MarrowLine_Desc_English.pdf: the sheet", "MarrowLine_Desc_French.pdf: the sheet"], complaints());
    }

    /// <summary>Changes made by hand, or by merging line by line, would be overwritten one day.</summary>
    [Fact]
    public void The_shipped_data_is_what_the_tool_writes()
    {
        string written = Path.Combine(folder, "written");
        Commands.writeData(written);
        Assert.All(Directory.GetFiles(written, "*", SearchOption.AllDirectories), file =>
            Assert.True(
                File.ReadAllBytes(file)
                    .AsSpan()
                    .SequenceEqual(File.ReadAllBytes(Path.Combine(Commands.assets, Path.GetRelativePath(written, file)))),
                $"{file} is not up to date: run make"
            )
        );
    }

    [Fact]
    public void A_scenario_can_be_checked_in_any_folder()
    {
        edit("cards.json", all =>
        {
            named(all, "The Mine")["stampImage"] = "mine.tif";
            named(all, "Forced March")["stampImage"] = "march.jpg";
            named(all, "Orders: Sea and Sky")["stampImage"] = "sea-and-sky";
        });
        edit("units.json", units => named(units, "Velm Guard")["fightSounds"] = new JsonArray("own-guns"));
        string own = Path.Combine(folder, "My War");
        Directory.Move(scenario, own);
        string cards = Directory.CreateDirectory(Path.Combine(own, "Images", "Cards")).FullName;
        File.WriteAllBytes(Path.Combine(cards, "war-bonds.png"), [0x89, .. "PNG and nothing more"u8]);
        File.WriteAllBytes(Path.Combine(cards, "march.jpg"), [0xFF, 0xD8, 0xFF]);
        File.WriteAllBytes(Path.Combine(cards, "mine.tif"), [.. "II*"u8]);
        File.WriteAllBytes(Path.Combine(Directory.CreateDirectory(Path.Combine(own, "Sounds")).FullName, "own-guns.mp3"), [1]);
        var complaints = Checker.answers(new GameFiles(folder, own)).SelectMany(answer => answer.complaints).ToList();

        Assert.Equal(
            ["Images/Cards/march.jpg", "Images/Cards/war-bonds.png"],
            complaints.Where(complaint => complaint.fault == "is damaged").Select(complaint => complaint.file).Order()
        );
        string[] missing = [.. complaints.Where(complaint => complaint.fault == "is missing").Select(complaint => complaint.file)];
        Assert.Contains("Images/Scenario/map.png", missing);
        Assert.Contains("Images/Cards/sea-and-sky", missing);
        Assert.DoesNotContain("Sounds/Default/own-guns.mp3", missing);
        Assert.Contains(complaints, complaint => complaint.file == "Images/Cards/mine.tif" && complaint.fault.Contains("save it as"));
        Assert.All(complaints, complaint => Assert.StartsWith("is ", complaint.fault));
    }

    [Fact]
    public void A_broken_file_causes_only_one_complaint()
    {
        File.WriteAllText(Path.Combine(scenario, "units.json"), "{\"units\": [");
        Assert.Equal(["units.json: the file"], complaints());
    }

    [Fact]
    public void An_incomplete_record_does_not_prevent_the_other_checks()
    {
        edit("regions.json", map =>
        {
            named(map["regions"]!, "Brask").AsObject().Remove("position");
            map["connections"] = new JsonArray();
        });
        edit("units.json", units => named(units, "Velm Guard")["description"] = "Unit_unheard_of");

        List<string> found = complaints();
        Assert.Contains("the files: Borders", found);
        Assert.Contains("regions.json: Brask", found);
        Assert.Contains("units.json: Velm Guard", found);
    }
}
