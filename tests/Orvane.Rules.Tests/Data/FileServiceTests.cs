using System.IO.Compression;

namespace Orvane.Rules.Tests;

public class FileServiceTests
{
    [Fact]
    public void A_file_path_is_empty_if_one_of_its_first_two_parts_is_missing()
    {
        Assert.Equal("", SystemUtil.combinePath("a", "", "c"));
        Assert.Equal(Path.Combine("a", "b", "d"), SystemUtil.combinePath("a", "b", "", "d"));
    }

    [Theory]
    [InlineData("../x")]
    [InlineData("..")]
    [InlineData(@"..\x")]
    [InlineData("/etc/x")]
    [InlineData(@"C:\x")]
    [InlineData("a/../../x")]
    public void File_names_cannot_lead_out_of_their_folder(string name)
    {
        using var folder = Some.folder();
        Assert.Equal("", PathGameData.pathToScenario(name));
        Assert.Equal("", PathGameData.fullnameToUnitsGraphics("Mine", name));
        Assert.Equal("", PathGameData.fullnameToUnitsGraphics(name, "a.png"));
        Assert.Null(SystemUtil.singleName(name));
    }

    [Fact]
    public void Shipped_and_downloaded_scenarios_have_separate_folders()
    {
        using var folder = Some.folder();
        Assert.Equal(PathGameData.pathToDownloadedScenarios, PathGameData.pathToScenario(""));
        Assert.StartsWith(folder.assets, PathGameData.pathToScenario(SharedData.defaultScenarios[0]));
        Assert.StartsWith(PathGameData.dataRoot, PathGameData.pathToScenario("Mine"));
        Assert.Equal(
            Path.Combine(PathGameData.pathToScenario("Mine"), "Images", "Units"),
            PathGameData.fullnameToUnitsGraphics("Mine", "")
        );

        folder.file("Scenarios/Mine/Sounds/guns.mp3", "");
        Assert.Equal(
            ["Sounds/Default/big/guns", Path.Combine(PathGameData.pathToScenario("Mine"), "Sounds", "guns")],
            new[] { @"big\guns", "guns" }.Select(name => PathGameData.fullnameToSound("Mine", name))
        );
    }

    [Fact]
    public void An_archive_writes_only_into_its_folder()
    {
        using var folder = Some.folder();
        string zip = folder.file("turn.zip");
        using (var archive = ZipFile.Open(zip, ZipArchiveMode.Create))
            foreach (string name in new[] { "../outside.txt", @"..\outside.txt", "/abs/file.txt", "sub/" })
                using (var writer = new StreamWriter(archive.CreateEntry(name).Open()))
                    if (name != "sub/")
                        writer.Write("x");
        Debugger.divert((_, _) => { });
        var progress = new List<float>();

        Assert.False(ZipUtils.DecompressArchiveFile(zip, folder.file("in"), progressCallback: progress.Add));

        Assert.Equal([0.25f, 0.5f, 0.75f, 1], progress);
        Assert.Equal(
            ["in/abs/file.txt", "turn.zip"],
            Directory
                .GetFiles(folder.path, "*", SearchOption.AllDirectories)
                .Select(file => Path.GetRelativePath(folder.path, file).Replace('\\', '/'))
                .Order(StringComparer.Ordinal)
        );
    }

    [Fact]
    public void A_folder_is_packed_and_unpacked_completely()
    {
        using var folder = Some.folder();
        folder.file("save/a.json", "1");
        folder.file("save/sub/b.json", "2");
        string zip = folder.file("save.zip");

        Assert.True(ZipUtils.CompressDirectory(zip, folder.file("save")));
        Assert.True(ZipUtils.DecompressArchiveFile(zip, folder.file("back"), removeZipFile: true));

        Assert.Equal("2", File.ReadAllText(folder.file("back/sub/b.json")));
        Assert.False(File.Exists(zip));

        Debugger.divert((_, _) => { });
        Assert.False(ZipUtils.DecompressArchiveFile(folder.file("back/a.json"), folder.file("back")));
    }

    [Fact]
    public void One_log_file_is_used_for_all_games_until_the_program_ends()
    {
        using var folder = Some.folder();
        Clock.now = new DateTime(2024, 3, 5, 9, 7, 0);
        var log = new FLog();
        log.logEx("before there was a file", true);
        log.createLogFile("Demo");
        log.log("one", true);
        log.createLogFile("Other");
        log.logEx("two", true);
        log.closeLogFile();

        Assert.Equal(
            ["[ EXCEPTION ] : before there was a file", "[    LOG    ] : one", "[ EXCEPTION ] : two"],
            File.ReadAllLines(Path.Combine(FLog.logDir, "Demo_(5_3_2024.9_7).txt"))
        );
    }

    /// <summary>A file that a virus scanner holds becomes free after a moment, so it is tried again. A full disk, a missing folder and a
    /// file that is never released are reported.</summary>
    [Theory]
    [InlineData(typeof(IOException), 0, 3, 4, true)]
    [InlineData(typeof(UnauthorizedAccessException), 0, 3, 4, true)]
    [InlineData(typeof(IOException), 0, 9, 6, false)]
    [InlineData(typeof(IOException), 0x70, 3, 1, false)]
    [InlineData(typeof(DirectoryNotFoundException), 0, 3, 1, false)]
    public void Access_to_a_locked_file_is_tried_again(Type refusal, int code, int refusals, int asked, bool succeeds)
    {
        int times = 0;
        var problem = Record.Exception(() => SystemUtil.insist(ask, triesLeft: 5));

        Assert.Equal((asked, succeeds), (times, problem == null));

        void ask()
        {
            if (times++ >= refusals)
                return;
            var held = (Exception)Activator.CreateInstance(refusal)!;
            if (code != 0)
                held.HResult = unchecked((int)0x80070000) | code;
            throw held;
        }
    }
}
