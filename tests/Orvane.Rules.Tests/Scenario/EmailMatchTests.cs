using System.IO.Compression;

namespace Orvane.Rules.Tests;

public class EmailMatchTests
{
    static readonly Guid match = Guid.Parse("3f2a9c01-0000-4000-8000-000000000002");

    static readonly Guid player = Guid.Parse("3f2a9c01-0000-4000-8000-000000000003");

    static string turn(string matchName, string type = "Email") =>
        $$"""{"scenario": {"name": "Tutorial", "match": {"id": "{{match}}", "name": "{{matchName}}", "type": "{{type}}"} } }""";

    /// <summary>The names of sides come from scenarios, and a turn may go to a player with another system.</summary>
    [Theory]
    [InlineData("Red", "War_Iron spring_Red_Turn1_Start")]
    [InlineData("""North/South: "Why?" <a\b|c*>""", "War_Iron spring_North_South_ _Why__ _a_b_c___Turn1_Start")]
    public void The_folder_of_a_turn_has_a_name_that_every_system_accepts(string side, string name)
    {
        var sc = Some.war(side);
        (sc.current!.name, sc.current.match.name) = ("War", "Iron spring");
        Assert.Equal(name, PathGameData.getPBEMTurnDirName(sc.current, sc.players[0]));
    }

    [Theory]
    [InlineData("Alpha", "Turn 3", "", true)]
    [InlineData("Alpha", "", "", true)] // the files are not in a folder of the archive
    [InlineData("", "Turn 3", "", false)]
    [InlineData("../../Alpha", "Turn 3", "", false)]
    [InlineData("/Alpha", "Turn 3", "", false)]
    [InlineData("Alpha", "Turn 3", "cut off", false)]
    [InlineData("Alpha", "Turn 3", "one letter changed", false)]
    [InlineData("Alpha", "Turn 3", "units missing", false)]
    [InlineData("Alpha", "Turn 3", "units unreadable", false)]
    [InlineData("Alpha", "Turn 3", "far too large", false)]
    [InlineData("Alpha", "Turn 3", "nobody is to play", false)]
    [InlineData("Alpha", "Turn 3", "the one before was unreadable", true)]
    public void An_arrived_turn_is_imported_completely_or_not_at_all(string matchName, string inner, string damage, bool arrives)
    {
        using var folder = Some.folder();
        var sc = Some.war("Red", "Blue");
        string shared = folder.file("Mail");
        sc.userProfile = new QV_UserProfile { pathToPBEMSavesDir = shared, deletePBEMZipSavesAfterImport = false };
        folder.file("Mail/tempUnzip/Turn 3/scenario.json", "left over from a crash");
        string earlier = folder.file("Mail/PBEM_Zip_Backup/Turn 3.zip", "of another match");

        string archive = folder.file("Mail/Turn 3.zip");
        foreach (string file in GameFolder.filesOfEverySave)
            folder.file($"packed/{inner}/{file}", """{"is":"whole"}""");
        folder.file($"packed/{inner}/scenario.json", turn(matchName));
        string next =
            damage == "nobody is to play"
                ? ""
                : $"""
                    "current": "{player}",
                    """;
        folder.file($"packed/{inner}/players.json", $$"""{{{next}} "players": [{"id": "{{player}}", "nationSideId": "{{player}}"}] }""");
        if (damage == "units missing")
            File.Delete(folder.file($"packed/{inner}/units.json"));
        if (damage == "units unreadable")
            folder.file($"packed/{inner}/units.json", "{\"is\":");
        if (damage == "the one before was unreadable")
            folder.file("Mail/Alpha_3f2a9c01/Turn 3/scenario.json", turn(matchName));
        ZipFile.CreateFromDirectory(folder.file("packed"), archive, CompressionLevel.NoCompression, includeBaseDirectory: false);
        if (damage == "far too large")
            addNothing(archive, inner, megabytes: 201);
        byte[] mail = File.ReadAllBytes(archive);
        if (damage == "one letter changed")
            mail[mail.AsSpan().IndexOf("whole"u8)] = (byte)'W';
        File.WriteAllBytes(archive, damage == "cut off" ? mail[..^40] : mail);
        Debugger.divert((_, _) => { });

        var mailbox = new Mailbox(sc.userProfile);
        var matches = mailbox.updateEmailMatches()!;

        Assert.Equal(!arrives, File.Exists(archive));
        Assert.Equal(arrives, mailbox.hasNewPBEMSaves);
        Assert.Equal(arrives, File.Exists(Path.Combine(shared, "PBEM_Zip_Backup", "Turn 3 (2).zip")));
        Assert.Equal("of another match", File.ReadAllText(earlier));
        Assert.False(Directory.Exists(Path.Combine(shared, "tempUnzip")));
        string save = Path.Combine(shared, "Alpha_3f2a9c01", "Turn 3");
        Assert.Equal(arrives ? [save] : [], matches.SelectMany(one => one.savesPath!));
        if (arrives)
            Assert.True(File.Exists(Path.Combine(save, "units.json")));
    }

    static void addNothing(string archive, string folder, int megabytes)
    {
        using var zip = ZipFile.Open(archive, ZipArchiveMode.Update);
        using var nothing = zip.CreateEntry($"{folder}/nothing", CompressionLevel.Fastest).Open();
        for (int i = 0; i < megabytes; i++)
            nothing.Write(new byte[1_000_000]);
    }

    /// <summary>A player's folder for matches by e-mail, and methods that put turns there.</summary>
    sealed class Mail : IDisposable
    {
        readonly TestFolder folder = Some.folder();

        public Mail()
        {
            sc.userProfile = new QV_UserProfile { pathToPBEMSavesDir = Directory.CreateDirectory(folder.file("Mail")).FullName };
            Debugger.divert((_, _) => { });
        }

        public ScenarioController sc { get; } = Some.war("Red", "Blue");
        public Mailbox mailbox => field ??= new(sc.userProfile);
        public string matchFolder => path("Alpha_3f2a9c01");

        public string path(string name) => folder.file("Mail/" + name);

        public void put(string turnFolder, int turnCount)
        {
            foreach (string file in GameFolder.filesOfEverySave)
                File.WriteAllText(Path.Combine(Directory.CreateDirectory(turnFolder).FullName, file), "{}");
            File.WriteAllText(
                Path.Combine(turnFolder, "scenario.json"),
                turn("Alpha").Replace("\"match\"", $"\"turnCount\": {turnCount}, \"match\"")
            );
            File.WriteAllText(
                Path.Combine(turnFolder, "players.json"),
                $$"""{"current": "{{player}}", "players": [{"id": "{{player}}", "nationSideId": "{{player}}"}] }"""
            );
        }

        /// <param name="saved">The hour at which the turn was saved, or 0 to leave the date out.</param>
        /// <param name="isHalf">Whether the turn was saved in the middle.</param>
        /// <param name="people">The addresses of the players, first that of the player whose turn it is.</param>
        public void pack(string archive, int turnCount, int saved = 0, bool isHalf = false, params string[] people)
        {
            string packed = folder.file($"packed{turnCount}.{saved}.{isHalf}");
            put(packed, turnCount);
            if (people.Length > 0)
            {
                var players = people.Select(
                    (address, n) =>
                        $$"""{"id": "{{(n == 0 ? player : Guid.NewGuid())}}", "nationSideId": "{{player}}", "playerMatchIdentifier": "{{address}}"}"""
                );
                File.WriteAllText(
                    Path.Combine(packed, "players.json"),
                    $$"""{"current": "{{player}}", "players": [{{string.Join(',', players)}}]}"""
                );
            }
            if (isHalf)
                File.WriteAllText(Path.Combine(packed, "phases.json"), """{"current": 5}""");
            if (saved > 0)
            {
                string record = Path.Combine(packed, "scenario.json");
                File.WriteAllText(
                    record,
                    File.ReadAllText(record).Replace("\"match\"", $"\"lastDatePlayed\": \"12/24/2026 {saved}:00:00 PM\", \"match\"")
                );
            }
            pack(archive, packed);
        }

        public static void pack(string archive, string packed)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(archive)!);
            ZipFile.CreateFromDirectory(packed, archive);
        }

        public string[] look() =>
            [
                .. (mailbox.updateEmailMatches() ?? [])
                    .SelectMany(match => match.savesPath!)
                    .Select(save => Path.GetRelativePath(path(""), save).Replace('\\', '/')),
            ];

        public TurnArrival became(string archive) => mailbox.arrivedTurns.Single(turn => turn.archive == archive).arrival;

        public void Dispose() => folder.Dispose();
    }

    [Fact]
    public void Turns_are_found_in_every_folder_inside_the_mail_folder()
    {
        using var mail = new Mail();
        mail.pack(mail.path("Alpha_3f2a9c01/Saved here.zip"), 1);
        mail.put(mail.path("Unpacked"), 2);
        // This turn was played here, and its archive may still have to be sent.
        mail.put(mail.path("Alpha_3f2a9c01/Mine"), 3);
        mail.pack(mail.path("Alpha_3f2a9c01/Mine.zip"), 4);

        for (int looks = 0; looks < 2; looks++)
        {
            Assert.Equal(["Alpha_3f2a9c01/Mine", "Alpha_3f2a9c01/Saved here", "Alpha_3f2a9c01/Unpacked"], mail.look());
            Assert.Equal(["Mine.zip"], Directory.GetFiles(mail.matchFolder).Select(Path.GetFileName));
            Assert.True(File.Exists(mail.path("Unpacked/units.json")));
        }

        foreach (string save in Directory.GetDirectories(mail.matchFolder))
            Assert.True(TurnInbox.delete(save));
        Assert.Empty(mail.look());
    }

    [Fact]
    public void An_unusable_archive_is_unpacked_only_once()
    {
        using var mail = new Mail();
        string holidays = mail.path("Holidays.zip"),
            cut = mail.path("Alpha_Turn1_Start.zip");
        using (var zip = ZipFile.Open(holidays, ZipArchiveMode.Create))
            zip.CreateEntry("beach/sun.png");
        using (var zip = ZipFile.Open(mail.path("A scenario.zip"), ZipArchiveMode.Create))
        using (var record = new StreamWriter(zip.CreateEntry("scenario.json").Open()))
            record.Write(turn("Alpha", "Local"));
        mail.pack(cut, 1);
        byte[] whole = File.ReadAllBytes(cut);
        File.WriteAllBytes(cut, whole[..^40]);
        Assert.Empty(mail.look());
        Assert.Equal(
            [TurnArrival.Foreign, TurnArrival.NoTurn, TurnArrival.Damaged],
            new[] { "Holidays.zip", "A scenario.zip", "Alpha_Turn1_Start.zip" }.Select(mail.became)
        );

        mail.look();
        Assert.All(mail.mailbox.arrivedTurns, turn => Assert.True(turn.wasSeen));

        File.WriteAllBytes(mail.path("Alpha_Turn1_Start (1).zip"), whole);
        Assert.Single(mail.look());
        Assert.Equal(TurnArrival.Replaced, mail.became("Alpha_Turn1_Start.zip"));

        File.WriteAllBytes(cut, whole);
        mail.look();
        Assert.Equal(TurnArrival.Known, mail.became("Alpha_Turn1_Start.zip"));
    }

    [Fact]
    public void One_archive_can_contain_several_turns_or_other_archives()
    {
        using var mail = new Mail();
        mail.put(mail.path("../all/Iron spring/One"), 1);
        mail.pack(mail.path("../all/Iron spring/Two.zip"), 2);
        Mail.pack(mail.path("Both.zip"), mail.path("../all"));
        Assert.Equal(["Alpha_3f2a9c01/One", "Alpha_3f2a9c01/Two"], mail.look());
        Assert.False(File.Exists(mail.path("Both.zip")));

        // The player keeps a copy of the whole match here. Its autosave holds a turn that was still being played: this is not a turn that
        // has arrived, but must not be lost either.
        mail.put(mail.path("../all/Iron spring/Autosave"), 3);
        mail.put(mail.path("../all/Iron spring/Three"), 3);
        Mail.pack(mail.path("My copy.zip"), mail.path("../all"));
        Assert.Equal(["Alpha_3f2a9c01/One", "Alpha_3f2a9c01/Three", "Alpha_3f2a9c01/Two"], mail.look());
        Assert.True(File.Exists(mail.path("My copy.zip")));
    }

    /// <summary>The sender has played the turn a second time, and sent it again.</summary>
    [Fact]
    public void If_a_turn_was_played_twice_only_the_first_version_counts()
    {
        using var mail = new Mail();
        mail.pack(mail.path("Turn (1).zip"), 1, saved: 5);
        mail.pack(mail.path("Turn.zip"), 1, saved: 3);
        mail.pack(mail.path("Turn, again.zip"), 1, saved: 4);
        Assert.Equal(["Alpha_3f2a9c01/Turn"], mail.look());
        Assert.Equal(TurnArrival.Known, mail.became("Turn (1).zip"));

        mail.pack(mail.path("Too late.zip"), 1, saved: 2);
        Assert.Equal(["Alpha_3f2a9c01/Turn"], mail.look());
        Assert.Equal(TurnArrival.Known, mail.became("Too late.zip"));
    }

    [Theory]
    [InlineData(1, 17_000_000)] // a list of numbers, which takes many times as much memory
    [InlineData(2_000, 0)]
    public void Archives_that_are_made_to_overload_the_game_are_ignored(int files, int size)
    {
        using var mail = new Mail();
        string bomb = mail.path("../bomb");
        mail.put(bomb, 1);
        for (int i = 0; i < files; i++)
            File.WriteAllText(Path.Combine(bomb, $"{i}.json"), new('0', size));
        Mail.pack(mail.path("Turn.zip"), bomb);
        Mail.pack(mail.path("../once more/Turn.zip"), bomb);
        Mail.pack(mail.path("Once more.zip"), mail.path("../once more"));
        // Browsers unpack archives that they download, into a folder or into a folder inside it.
        SystemUtil.copyDir(bomb, mail.path("Turn"), copySubDirs: true, overwriteFiles: false, deleteDestFirst: false);
        SystemUtil.copyDir(bomb, mail.path("Unpacked/Turn"), copySubDirs: true, overwriteFiles: false, deleteDestFirst: false);
        Assert.Empty(mail.look());
        Assert.False(mail.mailbox.hasNewPBEMSaves);
    }

    [Fact]
    public void A_turn_whose_archive_cannot_be_deleted_is_kept()
    {
        using var mail = new Mail();
        string turn = mail.path("Alpha_3f2a9c01/Mine");
        mail.put(turn, 1);
        // The archive is a folder here, so it cannot be deleted like a file.
        Directory.CreateDirectory(turn + ".zip");
        Assert.False(TurnInbox.delete(turn));
        Assert.Single(mail.look());
    }

    /// <summary>Two players may use the same computer, or share their folder over a network.</summary>
    [Fact]
    public void A_save_that_another_player_is_writing_is_not_deleted()
    {
        using var mail = new Mail();
        string saving = mail.path("Alpha_3f2a9c01/Autosave.saving");
        mail.put(mail.path("Alpha_3f2a9c01/Autosave"), 1);
        mail.put(saving, 2);
        Assert.Single(mail.look());
        Assert.True(Directory.Exists(saving));
        Directory.SetLastWriteTimeUtc(saving, DateTime.UnixEpoch);
        Assert.Single(mail.look());
        Assert.False(Directory.Exists(saving));
    }

    [Fact]
    public void An_unsent_archive_is_kept_when_its_turn_is_renamed()
    {
        using var mail = new Mail();
        string archive = mail.path("Alpha_3f2a9c01/Mine.zip");
        mail.put(mail.path("Alpha_3f2a9c01/Mine, renamed"), 1);
        mail.pack(archive, 1);
        mail.look();
        Assert.True(File.Exists(archive));
    }

    /// <summary>The folder of the turn and the archive have the same name. If the turn is for this
    /// player, she needs only the folder.</summary>
    [Theory]
    [InlineData("ann", true)] // another player has sent it to her
    [InlineData("ben", false)]
    public void An_imported_archive_is_deleted_only_if_it_is_for_this_player(string next, bool isHers)
    {
        using var mail = new Mail();
        mail.sc.userProfile.userEmail = "ann";
        string archive = mail.path("Alpha_3f2a9c01/Mine.zip");
        mail.pack(archive, 1, people: [next, "ann"]);
        for (int looks = 0; looks < 2; looks++)
        {
            Assert.Equal(["Alpha_3f2a9c01/Mine"], mail.look());
            Assert.Equal(!isHers, File.Exists(archive));
        }
    }

    [Fact]
    public void A_half_played_turn_can_come_from_the_players_other_device()
    {
        using var mail = new Mail();
        mail.pack(mail.path("Turn.zip"), 1);
        mail.look();
        mail.pack(mail.path("At noon.zip"), 1, saved: 12, isHalf: true);
        mail.pack(mail.path("At three.zip"), 1, saved: 3, isHalf: true);
        mail.look();
        mail.pack(mail.path("At noon again.zip"), 1, saved: 12, isHalf: true);
        mail.pack(mail.path("Turn again.zip"), 1);
        Assert.Equal(["Alpha_3f2a9c01/At noon", "Alpha_3f2a9c01/At three", "Alpha_3f2a9c01/Turn"], mail.look());
    }

    [Fact]
    public void A_turn_arrives_even_if_its_archive_cannot_be_moved_away()
    {
        using var mail = new Mail();
        mail.pack(mail.path("Turn.zip"), 1);
        mail.sc.userProfile.deletePBEMZipSavesAfterImport = false;
        File.WriteAllText(mail.path("PBEM_Zip_Backup"), "no folder");
        Assert.Single(mail.look());
        Assert.True(mail.mailbox.hasNewPBEMSaves);

        mail.mailbox.onNewPBEMSavesDisplayed();
        Assert.Single(mail.look());
        Assert.False(mail.mailbox.hasNewPBEMSaves);
        Assert.Equal(TurnArrival.Known, mail.became("Turn.zip"));
    }

    [Fact]
    public void Matches_are_grouped_by_the_id_inside_their_saves()
    {
        using var folder = Some.folder();
        var sc = Some.war("Red", "Blue");
        sc.userProfile = new QV_UserProfile { pathToPBEMSavesDir = folder.file("Mail") };
        folder.file("Mail/Alpha_3f2a9c01/1/scenario.json", turn("Alpha"));
        folder.file("Mail/Copy of Alpha/2/scenario.json", turn("Alpha"));
        folder.file("Mail/Mine/3/scenario.json", turn("Alpha", "Local"));
        folder.file("Mail/Broken/4/scenario.json", "{\"scenario\":");

        var only = Assert.Single(new Mailbox(sc.userProfile).updateEmailMatches()!);

        Assert.Equal((match, "Alpha", 2), (only.id, only.name, only.savesPath!.Count));
    }

    [Fact]
    public void An_unreadable_folder_does_not_hide_other_matches()
    {
        if (OperatingSystem.IsWindows())
            return; // there the user's folder for documents contains such folders
        using var folder = Some.folder();
        var sc = Some.war("Red", "Blue");
        sc.userProfile = new QV_UserProfile { pathToPBEMSavesDir = folder.file("Mail") };
        folder.file("Mail/Beta/1/scenario.json", turn("Beta"));
        string closed = Directory.CreateDirectory(folder.file("Mail/Alpha_3f2a9c01"), UnixFileMode.None).FullName;
        Debugger.divert((_, _) => { });
        try
        {
            using var _ = folder.asNobody();
            Assert.Equal("Beta", Assert.Single(new Mailbox(sc.userProfile).updateEmailMatches()!).name);
        }
        finally
        {
            File.SetUnixFileMode(closed, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }
    }
}
