using System.IO.Compression;
using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Draws the store with many scenarios, in both languages.</summary>
[Collection("program")]
public class StorePictures
{
    static readonly (string name, string text, float disk, int size, string category)[] shelf =
    [
        (
            "The Airship Year",
            "Whoever rules the air over the Marrow need not cross it. Eighteen turns of fog, gas and searchlights.",
            31,
            24,
            "Industrial"
        ),
        ("Strait of Ide", "Three fleets, one lighthouse. A short war, mostly at sea.", 12, 9, "Industrial"),
        ("Five Crowns", "Five sides, forty turns, and no two of them agree for long.", 44, 30, "Industrial"),
        (
            "Winter at Velm",
            "The harvest has failed and the river is frozen. Velmar must live on what its trains can carry.",
            18,
            15,
            "Industrial"
        ),
        ("Two Bridges", "Eight turns for the only two ways across. A good second lesson after First Smoke.", 9, 7, "Industrial"),
        ("The Long Ditch", "Nobody moves, and everybody pays.", 9, 7, "WorldWars"),
        ("Seven Masts", "Wind, salt and grapeshot.", 9, 7, "Classical"),
    ];

    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.French)]
    public void Shelves(SystemLanguage language) =>
        PlayedProgram.draw(
            play =>
            {
                var hand = play.hand;
                var store = play.program.store;
                using (hand.stage.loop.hold())
                    play.program.showMainMenu();
                hand.run(.5f);
                Studio.save($"store-menu-{language}");
                hand.click(hand.button(L.str("MainMenu_NewGame")));
                hand.run(.5f);
                hand.click(hand.find<ChoiceList<QV_ScenarioModel>>().rowOf(play.program.shelf["Five Crowns"]!)!);
                hand.run(.5f);
                Studio.save($"store-scenarios-{language}");
                hand.click(hand.button(L.str("MainMenu_Store")));
                hand.run(.5f);
                hand.point(hand.find<GUIStoreCategory>(tile => tile.name == "Product_Industrial"));
                hand.run(.5f);
                Studio.save($"store-ages-{language}");
                hand.click(hand.find<GUIStoreCategory>(tile => tile.name == "Product_Industrial"));
                hand.run(.5f);
                hand.point(hand.find<StoreProductsListEntry>(row => row.name == "Winter at Velm"));
                hand.run(.5f);
                Studio.save($"store-{language}");
                hand.click(hand.find<StoreProductsListEntry>(row => row.name == "Strait of Ide"));
                hand.run(.8f);
                Studio.save($"store-details-{language}");
                Assert.DoesNotContain(hand.all<Label>(label => label.isCut), label => label.hasTags);
            },
            language,
            fill
        );

    static void fill(GlobalManager program)
    {
        List<object?> products = [];
        string[] pictures = Directory.GetFiles(Path.Combine(PathGameData.pathToDefaultScenarios, "MarrowLine", "Images", "Cards"), "*.png");
        Directory.CreateDirectory(PathGameData.pathToStoreThumbnails);
        foreach (var (place, (name, text, disk, size, category)) in shelf.Index())
        {
            var record = SomeShelf.product(name, "2", 1900 + place);
            string[] thumbnails = [.. Enumerable.Range(0, 3).Select(number => $"{place}-{number}.png")];
            for (int i = 0; i < 3; i++)
                File.Copy(pictures[(3 * place + i) % pictures.Length], Path.Combine(PathGameData.pathToStoreThumbnails, thumbnails[i]));
            record["thumbnail"] = thumbnails[0];
            record["extraThumbnails"] = thumbnails[1..].ToList<object?>();
            record["locaDescriptions"] = new Dictionary<string, object?> { ["English"] = text };
            record["category"] = "Product_" + category;
            record["mBytesSize"] = disk;
            record["dlSizeMB"] = size * 1_000_000;
            record["onSale"] = place is 1 or 2 or 6;
            if (place is 0 or 1 or 5)
                record["added"] = new HistoricalDate().toDictionary();
            record["localVersion"] = place == 3 ? "1" : "2";
            record["installed"] = place is 3 or 4;
            record["removedFromSale"] = place == 4;
            if (place is 3 or 4)
                ZipFile.ExtractToDirectory(new MemoryStream(SomeShelf.archive(name)), PathGameData.pathToDownloadedScenarios);
            products.Add(record);
        }
        ParserUtil.save(new() { ["products"] = products }, PathGameData.pathToStoreProductList, force: true);
        program.store = new(program, new() { address = "http://127.0.0.1:9" });
        var store = program.store;
        (store.getProductFromName("The Airship Year")!.dlState, store.getProductFromName("The Airship Year")!.progress) = (
            StoreProductDLState.Downloading,
            .34f
        );
        store.getProductFromName("Five Crowns")!.dlState = StoreProductDLState.DownloadQueued;
    }
}
