using System.Buffers.Binary;
using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class StoreTests
{
    internal static void visit(Action<PlayedProgram, SmallStore> script, float patience = 20)
    {
        using var server = new SmallStore();
        using var play = new PlayedProgram(new(new StageRoot(new NoPictures(), GameTheme.theme)), program =>
            program.store = new(program, SomeShelf.settings(server, patience))
        );
        script(play, server);
    }

    /// <summary>Work on other threads takes real time, so this sleeps between the frames.</summary>
    internal static void wait(PlayedProgram play, Func<bool> reached, string what)
    {
        var hand = play.hand;
        for (int i = 0; i < 3000 && !reached(); i++)
        {
            hand.run();
            Thread.Sleep(3);
        }
        Assert.True(reached(), what);
    }

    internal static void openMenu(PlayedProgram play)
    {
        using (play.hand.stage.loop.hold())
            play.program.showMainMenu();
    }

    internal static StoreProduct theProduct(PlayedProgram play, string name)
    {
        wait(play, () => play.program.store.getProductFromName(name) is { dlSize: > 0 }, "the catalogue has come");
        return play.program.store.getProductFromName(name)!;
    }

    internal static void fetch(PlayedProgram play, StoreProduct product)
    {
        if (product.installed)
            play.program.store.updateProduct(product);
        else
            play.program.store.downloadProduct(product);
        Assert.NotEqual(StoreProductDLState.None, product.dlState);
        wait(play, () => product.dlState == StoreProductDLState.None, "the download is over");
    }

    /// <summary>Downloads the scenario Strait from the main menu.</summary>
    internal static StoreProduct fetchStrait(PlayedProgram play, SmallStore server, Dictionary<string, object?>? offered = null)
    {
        server.offer(offered ?? SomeShelf.product("Strait"));
        server.put("Strait", SomeShelf.archive("Strait"));
        play.program.userProfile.showDLDontLeaveAppAlert = false;
        openMenu(play);
        var product = theProduct(play, "Strait");
        fetch(play, product);
        return product;
    }

    static string folderOf(string name) => PathGameData.pathToDownloadedScenario(name);

    [Fact]
    public void A_scenario_can_be_downloaded_played_updated_and_deleted() =>
        visit(
            (play, server) =>
            {
                var hand = play.hand;
                server.offer(SomeShelf.product("Strait"), SomeShelf.product("Old Walls", year: 1204));
                server.put("Strait", SomeShelf.archive("Strait"));
                server.put("Old Walls", SomeShelf.archive("Old Walls"));
                openMenu(play);
                var product = theProduct(play, "Strait");

                hand.click(hand.button(L.str("MainMenu_Store")));
                hand.run(.5f);
                hand.click(hand.find<GUIStoreCategory>(tile => tile.name == "Product_Industrial"));
                hand.run(.5f);
                Assert.Equal(["Old Walls", "Strait"], hand.all<StoreProductsListEntry>().Select(row => row.name));
                StoreProductsListEntry row() => hand.find<StoreProductsListEntry>(row => row.name == "Strait");
                Button buttonOf(string key) => hand.find<Button>(button => button.text == L.str(key) && button.isInside(row()));
                // The list of scenarios arrives again while the player holds the button down. The click must still count.
                bool hasCome = false;
                play.program.store.onProductListUpdatedEvent += () => hasCome = true;
                hand.point(buttonOf("StoreProduct_Download"));
                hand.stage.pointer.press();
                play.program.store.updateProductList();
                wait(play, () => hasCome, "the list has come");
                hand.stage.pointer.release();
                hand.run(.5f);
                hand.tap(Keys.Enter);
                wait(play, () => product.installed, "it is installed");
                play.dismiss();
                Assert.True(row().shows(L.str("StoreProduct_Downloaded")));

                play.program.store.deleteProduct(product);
                Assert.False(Directory.Exists(folderOf("Strait")));
                Assert.True(play.program.shelf["Strait"]!.isStoreStub);

                // The download begins in the menu, and is installed while another war is played.
                server.offer(SomeShelf.product("Strait", "2"));
                openMenu(play);
                wait(play, () => product.storeVersionNumber == "2", "the new catalogue has come");
                play.program.userProfile.showDLDontLeaveAppAlert = false;
                play.program.store.downloadProduct(product);
                play.start("new", "Tutorial");
                wait(play, () => product.installed, "it is installed during the war");
                Assert.Equal("Tutorial", play.sc.current!.name);
                hand.play(() => play.program.backToMainMenu());
                Assert.False(play.program.shelf["Strait"]!.isStoreStub);

                // A new version is installed only when nobody plays the old one.
                server.offer(SomeShelf.product("Strait", "10"));
                openMenu(play);
                wait(play, () => product.updateAvailable, "10 is more than 2");
                play.program.store.updateProduct(product);
                play.start("new", "Strait");
                wait(play, () => product.progress == 1, "the new version is ready");
                hand.run(3);
                Assert.Equal("2", product.localVersionNumber);
                hand.play(() => play.program.backToMainMenu());
                wait(play, () => product.localVersionNumber == "10", "the new version has come");
                Assert.False(product.updateAvailable);
            }
        );

    [Fact]
    public void The_store_says_which_scenarios_cannot_be_downloaded_now() =>
        visit(
            (play, server) =>
            {
                var (hand, store) = (play.hand, play.program.store);
                StoreProductsListEntry row(string name) => hand.find<StoreProductsListEntry>(row => row.name == name);
                IEnumerable<string> buttonsOf(string name) =>
                    hand.all<Button>(button => button.isInside(row(name)) && button.visible).Select(button => button.text);
                void openShelf()
                {
                    hand.click(hand.button(L.str("MainMenu_Store")));
                    hand.run(.5f);
                }
                void choose()
                {
                    hand.click(hand.find<GUIStoreCategory>(tile => tile.name == "Product_Industrial"));
                    hand.run(.5f);
                }

                // The program is started for the first time, without a connection.
                openMenu(play);
                wait(play, () => store.isListMissing, "nothing could be fetched");
                openShelf();
                choose();
                wait(play, () => hand.stage.screens.top is GUIMessageBox, "the player is told");
                Assert.Equal(L.str("Store_NoList"), ((GUIMessageBox)hand.stage.screens.top!).message);
                hand.tap(Keys.Enter);
                hand.tap(Keys.Escape);
                hand.run(.5f);

                server.offer(SomeShelf.product("Strait"), SomeShelf.product("Old Walls"), SomeShelf.product("Bridges"));
                foreach (string name in (string[])["Strait", "Old Walls"])
                    server.put(name, SomeShelf.archive(name));
                server.put(
                    "Bridges",
                    SomeShelf.archive("Bridges", (file, text) =>
                        file == "scenario.json"
                            ? text.Replace("\"saveVersion\": \"1.0\"", "\"saveVersion\": \"1.1\"")
                                .Replace("\"OccupiedZone\"", "\"OccupiedMoon\"")
                            : text
                    )
                );
                openShelf();
                choose();
                var strait = theProduct(play, "Strait");
                hand.run(.5f);
                store.downloadProduct(strait);
                hand.run(.1f);
                Assert.IsType<GUIMessageBox>(hand.stage.screens.top);
                wait(play, () => strait.installed, "it is installed");
                hand.run(.5f);
                Assert.IsType<GUIStore>(hand.stage.screens.top);

                fetch(play, store.getProductFromName("Bridges")!);
                hand.run(.5f);
                Assert.Contains(L.str("Store_NeedsNewerGame"), Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message);
                hand.tap(Keys.Enter);
                Assert.True(row("Bridges").shows(L.str("StoreProduct_DownloadFailed")));

                // Two scenarios are withdrawn. The download that has failed can be tried again.
                var bridges = SomeShelf.product("Bridges");
                server.offer(bridges);
                hand.tap(Keys.Escape);
                hand.tap(Keys.Escape);
                hand.run(.5f);
                openShelf();
                wait(play, () => strait.removedFromSale, "the new catalogue has come");
                choose();
                Assert.Contains(L.str("StoreProduct_Download"), buttonsOf("Bridges"));
                Assert.False(row("Bridges").shows(L.str("StoreProduct_DownloadFailed")));
                Assert.DoesNotContain(L.str("StoreProduct_Download"), buttonsOf("Old Walls"));
                Assert.True(row("Old Walls").shows(L.str("StoreProduct_Withdrawn")));
                Assert.True(row("Strait").shows(L.str("StoreProduct_InstalledWithdrawn")));
                play.start("new", "Strait");
                Assert.Equal("Strait", play.sc.current!.name);
            }
        );

    public static TheoryData<string, string> faults =>
        new()
        {
            { "connection lost at the beginning", "Store_CheckConnection" },
            { "connection lost in the middle", "Store_CheckConnection" },
            { "connection lost before the last byte", "Store_CheckConnection" },
            { "server stops sending", "StoreProduct_DownloadTimeout" },
            { "file missing on the server", "Store_CheckConnection" },
            { "folder with the name of the archive", "Store_FolderProtected" },
            { "full disk", "Store_DeviceFull" },
            { "file that is not an archive", "StoreProduct_InstallationFailed" },
            { "archive of another scenario", "StoreProduct_InstallationFailed" },
            { "damaged archive", "StoreProduct_InstallationFailed" },
            { "archive with a path that leads out of its folder", "StoreProduct_InstallationFailed" },
            { "archive that claims to be gigantic", "StoreProduct_InstallationFailed" },
            { "archive that claims to contain a file of 100 MB", "StoreProduct_InstallationFailed" },
            { "unknown victory condition", "StoreProduct_InstallationFailed" },
            { "incomplete file", "StoreProduct_InstallationFailed" },
            { "pictures that need too much memory", "StoreProduct_InstallationFailed" },
        };

    [Theory]
    [MemberData(nameof(faults))]
    public void A_failed_update_leaves_the_installed_scenario_unchanged(string fault, string told) =>
        visit(
            (play, server) =>
            {
                var product = fetchStrait(play, server);
                Assert.True(product.installed);
                string[] before = files(play);

                byte[] next = SomeShelf.archive("Strait");
                var pack = Path.Combine(PathGameData.pathToTempDownloadDir, "archives", "Strait.zip.part");
                switch (fault)
                {
                    case "connection lost at the beginning":
                        server.cutAt = 0;
                        break;
                    case "connection lost in the middle":
                        server.cutAt = next.Length / 2;
                        break;
                    case "connection lost before the last byte":
                        server.cutAt = next.Length - 1;
                        break;
                    case "server stops sending":
                        server.silentAt = 1000;
                        break;
                    case "file missing on the server":
                        server.objects.Clear();
                        break;
                    case "folder with the name of the archive":
                        Directory.CreateDirectory(pack);
                        break;
                    case "full disk" when OperatingSystem.IsLinux():
                        Directory.CreateDirectory(Path.GetDirectoryName(pack)!);
                        File.CreateSymbolicLink(pack, "/dev/full");
                        break;
                    case "full disk":
                        return;
                    case "file that is not an archive":
                        next = [1, 2, 3];
                        break;
                    case "archive of another scenario":
                        next = SomeShelf.archive("Bridges");
                        break;
                    case "damaged archive":
                        next[next.Length / 2] ^= 0xFF;
                        break;
                    case "archive with a path that leads out of its folder":
                        next = SomeShelf.archive("Strait", more: zip => SomeShelf.write(zip, "../../../ZUNData/cfg.json", "{}"));
                        break;
                    case "archive that claims to be gigantic":
                        next = tellsOf(uint.MaxValue - 1, next);
                        break;
                    case "archive that claims to contain a file of 100 MB":
                        next = tellsOf(100 << 20, next);
                        break;
                    case "unknown victory condition":
                        next = SomeShelf.archive("Strait", (file, text) =>
                            file == "scenario.json" ? text.Replace("\"OccupiedZone\"", "\"OccupiedMoon\"") : text
                        );
                        break;
                    case "incomplete file":
                        next = SomeShelf.archive("Strait", (file, text) => file == "cards.json" ? text[..(text.Length / 2)] : text);
                        break;
                    case "pictures that need too much memory":
                        next = SomeShelf.archive("Strait", more: zip =>
                        {
                            for (int i = 0; i < 20; i++)
                                using (var picture = zip.CreateEntry($"Strait/Images/Cards/{i}.png").Open())
                                    picture.Write([0x89, .. "PNG\r\n\x1A\n\0\0\0\rIHDR\0\0\x14\0\0\0\x14\0"u8]);
                        });
                        break;
                }
                if (fault != "file missing on the server")
                    server.put("Strait", next);
                product.storeVersionNumber = "2";
                fetch(play, product);
                if (Directory.Exists(pack))
                    Directory.Delete(pack);

                var alert = Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top);
                Assert.True(alert.shows(L.str(told)) || alert.message.StartsWith(L.str(told)));
                Assert.Contains("Strait", alert.message);
                Assert.Equal(before, files(play));
                Assert.True(product.updateAvailable);
                play.dismiss();
                play.start("new", "Strait");
                Assert.Equal("Strait", play.sc.current!.name);
            },
            fault == "server stops sending" ? 2 : 20
        );

    /// <summary>All files in the player's data folder with their time of writing, except the store's own notes.</summary>
    static string[] files(PlayedProgram play)
    {
        string rubbish = Path.Combine(PathGameData.pathToTempDownloadDir, "rubbish");
        wait(play, () => !Directory.Exists(rubbish) || Directory.GetDirectories(rubbish).Length == 0, "the rubbish is gone");
        return
        [
            .. Directory
                .GetFiles(PathGameData.dataRoot, "*", SearchOption.AllDirectories)
                .Select(file => $"{file} {new FileInfo(file).LastWriteTimeUtc.Ticks}")
                .Where(file => !file.Contains("StoreData"))
                .Order(StringComparer.Ordinal),
        ];
    }

    /// <summary>Makes the first entry in the list at the end of a ZIP file claim this size.</summary>
    static byte[] tellsOf(uint bytes, byte[] zip)
    {
        int entry = zip.AsSpan().IndexOf("PK\x01\x02"u8);
        BinaryPrimitives.WriteUInt32LittleEndian(zip.AsSpan(entry + 24), bytes);
        return zip;
    }

    [Fact]
    public void The_next_start_finishes_an_interrupted_installation() =>
        visit(
            (play, server) =>
            {
                fetchStrait(play, server);
                StoreProduct restarted()
                {
                    bool hasSizes = false;
                    play.program.store = new(play.program, SomeShelf.settings(server));
                    play.program.store.onProductChangedEvent += _ => hasSizes = true;
                    openMenu(play);
                    wait(play, () => hasSizes, "the catalogue and its sizes have come");
                    return theProduct(play, "Strait");
                }

                // As if the program had ended between the two steps of an update.
                string aside = Path.Combine(PathGameData.pathToTempDownloadDir, "replaced");
                Directory.CreateDirectory(aside);
                Directory.Move(folderOf("Strait"), Path.Combine(aside, "Strait"));
                Assert.True(restarted() is { installed: true, localVersionNumber: "1" });
                Assert.True(ScenarioFolders.isWhole("Strait"));

                // As if the program had ended after an update, but before its list was written.
                string list = File.ReadAllText(PathGameData.pathToStoreProductList);
                server.offer(SomeShelf.product("Strait", "2"));
                fetch(play, restarted());
                File.WriteAllText(PathGameData.pathToStoreProductList, list);
                Assert.True(restarted() is { localVersionNumber: "2", updateAvailable: false });

                // The list is lost or damaged.
                File.Delete(PathGameData.pathToStoreProductList);
                Assert.True(restarted() is { installed: true, updateAvailable: false });
                File.WriteAllText(PathGameData.pathToStoreProductList, "{\"products\": [{\"id\"");
                Assert.True(restarted() is { installed: true, updateAvailable: false });

                // Without these files the version is unknown, as for a scenario that the player has copied here himself.
                File.Delete(Path.Combine(folderOf("Strait"), "version"));
                File.Delete(PathGameData.pathToStoreProductList);
                Assert.True(restarted() is { installed: true, updateAvailable: true });

                // The disk has lost the contents of a file.
                var product = restarted();
                fetch(play, product);
                Assert.False(product.updateAvailable);
                File.WriteAllText(Path.Combine(folderOf("Strait"), PathGameData.scenarioDataFileName), "");
                Assert.True(restarted() is { installed: true, updateAvailable: true });

                Directory.Delete(folderOf("Strait"), recursive: true);
                Assert.False(restarted().installed);
            }
        );

    [Theory]
    [InlineData("Strait of Ide", true)]
    [InlineData("", false)]
    [InlineData("..", false)]
    [InlineData("a/b", false)]
    [InlineData("a\\b", false)]
    [InlineData("C:", false)]
    [InlineData("Strait.", false)]
    [InlineData("Strait ", false)]
    [InlineData("tutorial", false)]
    public void Only_valid_names_of_folders_are_accepted_for_scenarios(string name, bool counts) =>
        Assert.Equal(counts ? name : null, ScenarioFolders.folderName(name));

    [Fact]
    public void A_new_catalogue_does_not_change_what_is_installed() =>
        visit(
            (play, server) =>
            {
                var store = play.program.store;
                var strait = SomeShelf.product("Strait", year: int.MinValue);
                strait["installed"] = true;
                strait["added"] = new Dictionary<string, object?> { ["month"] = 99 };
                server.offer(strait, SomeShelf.product("Walls", year: int.MaxValue), SomeShelf.product("Hidden"));
                openMenu(play);
                wait(play, () => store.getProducts(StoreSortType.None, StoreProductCategory.Product_All).Count == 3, "three have come");
                Assert.False(store.getProductFromName("Strait")!.installed);
                Assert.False(store.getProductFromName("Strait")!.isNew);

                var sold = SomeShelf.product("Walls", "3");
                sold["onSale"] = true;
                sold["locaNames"] = new Dictionary<string, object?> { ["English"] = "The Walls", ["Klingon"] = "x" };
                server.offer(sold, SomeShelf.product("Winter"));
                openMenu(play);
                wait(play, () => store.getProductFromName("Winter") != null, "a fourth has come");
                Assert.True(store.getProductFromName("Winter")!.isNew);
                Assert.True(store.getProductFromName("Hidden") is { removedFromSale: true, available: false });
                Assert.True(store.getProductFromName("Walls") is { onSale: true, storeVersionNumber: "3", localizedName: "The Walls" });
                Assert.Equal(
                    ["Walls", "Winter"],
                    store
                        .getPublicProducts(StoreSortType.New, StoreProductCategory.Product_All)
                        .Take(2)
                        .Select(product => product.name)
                        .Order()
                );

                // The record must stay the same when it is written and read.
                StoreProduct copy = new();
                copy.fromDictionary(
                    ParserUtil.load(new StringReader(ParserUtil.encode(store.getProductFromName("Walls")!.toDictionary())))
                );
                Assert.Equal(ParserUtil.encode(store.getProductFromName("Walls")!.toDictionary()), ParserUtil.encode(copy.toDictionary()));
            }
        );

    [Fact]
    public void The_store_can_be_used_by_keys_alone() =>
        visit(
            (play, server) =>
            {
                var hand = play.hand;
                Node? focus() => hand.stage.keyboard.focus;
                void press(Keys key)
                {
                    hand.tap(key);
                    hand.run(.5f);
                }
                server.offer(SomeShelf.product("Strait"), SomeShelf.product("Walls", year: 1912));
                server.put("Strait", SomeShelf.archive("Strait"));
                play.program.userProfile.showDLDontLeaveAppAlert = false;
                openMenu(play);
                var product = theProduct(play, "Strait");
                for (int i = 0; i < 9 && focus()?.name != "MainMenu_Store"; i++)
                    press(Keys.Down);
                press(Keys.Enter);
                Assert.Equal("Product_Ancient", focus()?.name);
                press(Keys.Down);
                press(Keys.Enter);
                Assert.Equal("Strait", focus()?.name);

                press(Keys.Enter);
                press(Keys.Enter);
                wait(play, () => product.installed, "the bright button was meant");
                hand.run(.5f);
                Assert.Equal("Strait", focus()?.name);
                press(Keys.Escape);
                Assert.Equal("Product_Industrial", focus()?.name);

                // In the menu too, Return on a chosen scenario presses the main button.
                press(Keys.Escape);
                hand.click(hand.button(L.str("MainMenu_NewGame")));
                var walls = hand.find<ChoiceList<QV_ScenarioModel>>().rowOf(play.program.shelf["Walls"]!);
                hand.stage.keyboard.focusOn(walls, true);
                press(Keys.Enter);
                press(Keys.Enter);
                Assert.IsType<GUIMessageBox>(hand.stage.screens.top);
            }
        );

    [Fact]
    public void A_war_can_be_continued_once_its_deleted_scenario_is_back() =>
        visit(
            (play, server) =>
            {
                var hand = play.hand;
                var offered = SomeShelf.product("Strait");
                offered["locaNames"] = new Dictionary<string, object?> { ["English"] = "The Strait of Ide" };
                var product = fetchStrait(play, server, offered);
                play.start("new", "Strait");
                play.playUntil(GamePhaseType.LandMovement);
                hand.play(() => play.program.backToMainMenu());
                bool canContinue() => hand.all<MainMenuButton>(button => button.name == "MainMenu_Continue").Any(button => button.visible);
                Assert.True(canContinue());

                // Once the scenario is deleted, only its newest version can be downloaded again.
                string war = ContinueButton.nameOfWar(play.program.userProfile);
                foreach (var delete in (Func<Task>[])[() => play.program.store.offerDeletion(product), play.program.store.forget])
                {
                    using (hand.stage.loop.hold())
                        (_, _) = (delete(), delete());
                    Assert.Contains(L.str("StoreProduct_NeededBy", war), Assert.Single(hand.all<GUIMessageBox>()).message);
                    hand.tap(Keys.Escape);
                }

                Assert.True(play.program.store.deleteProduct(product));
                Assert.False(canContinue());
                hand.click(hand.button(L.str("MainMenu_Load")));
                hand.run(.5f);
                hand.click(hand.all<SaveLoadListEntry>().First());
                string told = Assert.IsType<GUIMessageBox>(hand.stage.screens.top).message;
                Assert.All(["The Strait of Ide", L.str("MainMenu_Store")], text => Assert.Contains(text, told));
                hand.tap(Keys.Escape);

                fetch(play, product);
                Assert.True(canContinue());
            }
        );

    [Fact]
    public void A_scenario_that_cannot_be_deleted_stays_complete() =>
        visit(
            (play, server) =>
            {
                var product = fetchStrait(play, server);
                string[] before = files(play);
                // A file is in the place of the folder for deleted scenarios, so that nothing can be moved there.
                string rubbish = Path.Combine(PathGameData.pathToTempDownloadDir, "rubbish");
                Directory.Delete(rubbish);
                File.WriteAllText(rubbish, "");

                using (play.hand.stage.loop.hold())
                    _ = play.program.store.offerDeletion(product);
                play.hand.run(.5f);
                play.hand.tap(Keys.Enter);
                play.hand.run(.5f);
                Assert.Equal("Strait", Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top).message);
                File.Delete(rubbish);
                Assert.Equal(before, files(play));
                Assert.True(product.installed);
            }
        );

    [Fact]
    public void Failed_downloads_are_listed_together_by_their_reason() =>
        visit(
            (play, server) =>
            {
                string[] names = ["Bridges", "Strait", "Walls"];
                server.offer([.. names.Select(name => SomeShelf.product(name))]);
                foreach (string name in names)
                    server.put(name, [1, 2, 3]);
                openMenu(play);
                string tell(string name)
                {
                    fetch(play, theProduct(play, name));
                    return Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top).message;
                }

                Assert.Equal("Bridges", tell("Bridges"));
                Assert.Equal("Bridges\nStrait", tell("Strait"));
                server.objects.Clear();
                Assert.Equal($"{L.str("Store_CheckConnection")}\nWalls", tell("Walls"));
            }
        );

    [Fact]
    public void A_failed_download_is_reported_even_while_a_war_opens() =>
        visit(
            (play, server) =>
            {
                server.offer(SomeShelf.product("Strait"));
                server.put("Strait", [1, 2, 3]);
                play.program.userProfile.showDLDontLeaveAppAlert = false;
                openMenu(play);
                play.program.store.downloadProduct(theProduct(play, "Strait"));
                using (play.hand.stage.loop.hold())
                    play.program.start(["new", "Tutorial"]);
                wait(play, () => play.hand.stage.screens.top is GUIMessageBox { message: "Strait" }, "the player is told");
                Assert.True(play.program.playingScenario);
            }
        );

    [Fact]
    public void Players_without_an_account_get_keys_from_the_identity_service()
    {
        using var identities = new SmallStore
        {
            service = (head, body) =>
                head.Contains("AWSCognitoIdentityService.GetId") && body.Contains("eu-central-1:pool") ? "{\"IdentityId\":\"somebody\"}"
                : head.Contains("AWSCognitoIdentityService.GetCredentialsForIdentity") && body.Contains("somebody")
                    ? "{\"Credentials\":{\"AccessKeyId\":\"KEY\",\"SecretKey\":\"secret\",\"SessionToken\":\"token\",\"Expiration\":4.1E9}}"
                : null,
        };
        var keys = new IdentityCredentials(identities.address, "eu-central-1:pool").GetCredentials();
        Assert.Equal(("KEY", "secret", "token"), (keys.AccessKey, keys.SecretKey, keys.Token));
    }

    [Fact]
    public void Without_a_server_address_the_store_is_switched_off() =>
        visit(
            (play, server) =>
            {
                play.program.store = new(play.program, new());
                openMenu(play);
                play.hand.run(1);
                Assert.False(play.hand.button(L.str("MainMenu_Store")).isEnabled);
                play.hand.click(play.hand.button(L.str("MainMenu_NewGame")));
                play.hand.run(.5f);
                Assert.DoesNotContain(play.hand.all<Button>(), button => button.text == L.str("NewGame_MoreScenarios"));
                Assert.Empty(server.requests);
            }
        );
}
