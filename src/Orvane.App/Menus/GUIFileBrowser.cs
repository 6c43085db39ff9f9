namespace Orvane.App;

/// <summary>A window in which the player chooses a file or folder, or a name under which something will be saved. A second click on a row
/// opens the folder or chooses the file.</summary>
sealed class GUIFileBrowser : Dialog<string>
{
    const float thumbnail = 150;

    readonly GlobalManager program;
    readonly FileBrowserRequest request;
    readonly ChoiceList<FileSelector> rows;
    readonly Label pathText = new()
    {
        font = Cuts.caption,
        color = Palette.secondary,
        stretch = Stretch.Width,
        hasTags = false,
    };
    readonly Label nothing = new()
    {
        color = Palette.secondary,
        anchor = Anchor.center,
        touchable = false,
    };
    readonly TextField itemNameInput;
    readonly Button backButton,
        validateButton;

    /// <summary>The path of the folder that is open in the browser. Null while it shows the drives of the computer.</summary>
    string? currentPath;
    FileSelector? selected;

    public GUIFileBrowser(GlobalManager program, FileBrowserRequest request)
    {
        name = ScreenNames.sceneFileBrowser;
        (this.program, this.request) = (program, request);
        rows = new(row, item => item.itemPath) { gap = 5 };
        itemNameInput = new(request.forcedName, _ => onInputFieldChanged())
        {
            enabled = request.forcedName == "",
            hint = request.action == FileBrowserAction.SelectFolder ? L.str("FileBrowser_HowToChoose") : "",
            confirmed = _ => validateButton!.click(),
        };
        backButton = new Button(Icons.path("left"), L.str("FileBrowser_Up"), goParentFolder);
        validateButton = new Button(request.validateLabel, () => tryExecuteCallback().unawaited())
        {
            isMain = true,
            shortcut = Keys.Enter,
            minWidth = 130,
        };
        var cancel = new Button(L.str("OptionsMenu_Cancel"), close) { enabled = request.allowCancel };
        children.Add(
            new Column
            {
                size = new(820, 720),
                padding = 28,
                gap = 14,
                surface = GameTheme.panel,
                children =
                {
                    new Label(request.header)
                    {
                        font = Cuts.title.sized(28),
                        stretch = Stretch.Width,
                        overflow = Overflow.Shrink,
                    },
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 14,
                        children = { backButton, pathText },
                    },
                    new Node { stretch = Stretch.Both, children = { rows, nothing } },
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 12,
                        children = { itemNameInput, cancel, validateButton },
                    },
                },
            }
        );
    }

    protected override void loaded() => open(request.startPath);

    Choice row(FileSelector item)
    {
        var row = new Choice
        {
            gap = 12,
            clicked = () => onItemClicked(item),
            children =
            {
                Icons.image(item.isFolder ? "folder" : "log", 20),
                new Label(item.itemName)
                {
                    hasTags = false,
                    stretch = Stretch.Width,
                    overflow = Overflow.Cut,
                },
            },
        };
        row.minHeight = 42;
        if (item.isPicture && program.stage.pictures.get(item.itemPath) is { } picture)
        {
            float side = MathF.Min(thumbnail, MathF.Max(picture.width, picture.height));
            row.minHeight = side + 10;
            row.children.Add(new Image(picture) { size = new(side, side) });
        }
        return row;
    }

    /// <summary>Opens a folder. If it does not exist, opens the folder with which the browser starts. If a folder cannot be read, opens the
    /// one that contains it.</summary>
    void open(string path)
    {
        string? next = Directory.Exists(path) ? Path.GetFullPath(path) : startFolder;
        for (; next != null; next = parentOf(next))
            try
            {
                show(next, FileSelector.listed(next));
                return;
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                Debugger.LogWarning($"{next} cannot be listed: {problem.Message}");
            }
        show(null, OperatingSystem.IsWindows() ? FileSelector.drives : []);
    }

    static string startFolder =>
        Directory.Exists(PathGameData.pathToDefaultFileBrowserDir)
            ? PathGameData.pathToDefaultFileBrowserDir
            : Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    string? parentOf(string path) => isLimit(path) ? null : Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(path));

    bool isLimit(string path) => request.basePath != "" && Path.GetFullPath(request.basePath) == Path.GetFullPath(path);

    void show(string? path, List<FileSelector> items)
    {
        (currentPath, selected) = (path, null);
        // The back button leads to the folder that contains the open one. On Windows, it leads from the root of a drive to the list of
        // drives. On other systems it is disabled at the root.
        backButton.enabled = path != null && !isLimit(path) && (OperatingSystem.IsWindows() || parentOf(path) != null);
        pathText.text = cutStringStart(path ?? "");
        rows.chosen = null;
        rows.show(items);
        nothing.text =
            items.Count > 0 ? ""
            : request.action is FileBrowserAction.SelectFolder or FileBrowserAction.SaveFolder ? L.str("FileBrowser_NoFolders")
            : L.str("FileBrowser_Empty");
        rows.offset = Vector2.Zero;
        if (request.forcedName == "")
            itemNameInput.text = "";
        onInputFieldChanged();
    }

    void goParentFolder()
    {
        if (currentPath != null && parentOf(currentPath) is { } parent)
            open(parent);
        else if (OperatingSystem.IsWindows())
            show(null, FileSelector.drives);
    }

    /// <summary>Shortens a long path by leaving out its first folders, because the last ones are more important.</summary>
    string cutStringStart(string path)
    {
        string shown = path;
        while (program.stage.fonts.width(shown, Cuts.caption) > 560 && path.IndexOf(Path.DirectorySeparatorChar, 1) is >= 0 and var at)
        {
            path = path[at..];
            shown = "..." + path;
        }
        return shown;
    }

    void onItemClicked(FileSelector item)
    {
        if (item == selected)
        {
            if (item.isFolder)
                open(item.itemPath);
            else if (request.action == FileBrowserAction.SelectFile)
                tryExecuteCallback().unawaited();
            return;
        }
        if (!maySelect(item))
        {
            rows.chosen = selected;
            return;
        }
        selected = item;
        if (request.forcedName == "" && itemNameFitsAction(item.itemName))
            itemNameInput.text = item.itemName;
        setValidateButtonState();
    }

    /// <summary>Whether the player can choose this row. Folders can always be chosen, because the player may want to open them. Files can
    /// be chosen only if the browser is open for a file, and if their name or extension fits.</summary>
    bool maySelect(FileSelector item) =>
        item.isFolder
        || request.action is FileBrowserAction.SelectFile or FileBrowserAction.SaveFile
            && (
                request.forcedName == ""
                    ? item.itemName.EndsWith(request.extension, StringComparison.Ordinal)
                    : item.itemName == request.forcedName
            );

    void onInputFieldChanged()
    {
        selected = rows.items.FirstOrDefault(item => item.itemName == itemNameInput.text && maySelect(item));
        rows.chosen = selected;
        setValidateButtonState();
    }

    void setValidateButtonState() => validateButton.enabled = itemNameFitsAction(itemNameInput.text);

    bool itemNameFitsAction(string filename) =>
        pathOf(filename) is { } path
        && request.action switch
        {
            FileBrowserAction.SelectFile => File.Exists(path) && filename.EndsWith(request.extension, StringComparison.Ordinal),
            FileBrowserAction.SelectFolder => Directory.Exists(path),
            FileBrowserAction.SaveFile => !Directory.Exists(path),
            _ => !File.Exists(path),
        };

    /// <summary>Returns the full path for the name that the player has typed, or null when that name is not allowed. Existing files and
    /// folders can also be typed as a full path. If a folder is wanted and the name is empty, returns the open folder.</summary>
    string? pathOf(string filename)
    {
        if (filename == "" && request.action == FileBrowserAction.SelectFolder)
            return currentPath;
        bool isPath =
            request is { action: FileBrowserAction.SelectFile or FileBrowserAction.SelectFolder, basePath: "" }
            && Path.IsPathFullyQualified(filename);
        return isPath ? Path.TrimEndingDirectorySeparator(Path.GetFullPath(filename))
            : currentPath != null && SystemUtil.singleName(filename) != null ? Path.Combine(currentPath, filename)
            : null;
    }

    async Task tryExecuteCallback()
    {
        if (!itemNameFitsAction(itemNameInput.text))
            return;
        string target = pathOf(itemNameInput.text)!;
        if (request.action == FileBrowserAction.SaveFile && !target.EndsWith(request.extension, StringComparison.Ordinal))
            target += request.extension;
        if (request.refusal(target) is { } reason)
        {
            await program.alerts.showAlert("", reason, MsBoxType.WARNING).answer;
            return;
        }
        string question =
            request.action == FileBrowserAction.SaveFolder && Directory.Exists(target) ? "Dir"
            : request.action == FileBrowserAction.SaveFile && File.Exists(target) ? "File"
            : "";
        if (
            question == ""
            || await program
                .alerts.showAlert(
                    L.str("Msg_ConfirmOverwrite" + question),
                    L.str($"Msg_Cur{question}ContentWillBeLost", target),
                    MsBoxType.QUESTION,
                    act: "Act_Replace"
                )
                .answer
        )
            choose(target);
    }

    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: Keys.Escape, isPlain: true, repeated: false } || !request.allowCancel)
            return base.onKey(press);
        close();
        return true;
    }
}
