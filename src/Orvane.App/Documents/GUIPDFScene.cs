namespace Orvane.App;

/// <summary>Shows a document, one page below the other. Only pages that are visible or almost visible are kept in memory as
/// pictures.</summary>
class GUIPDFScene : ReadingScreen
{
    const float pageWidth = 948,
        gap = 12;

    readonly GlobalManager program;
    readonly string path;
    readonly Label place = new() { font = Cuts.caption, color = Palette.secondary };
    readonly Column sheets = new() { gap = gap };
    readonly ScrollView view;
    readonly WaitingGears gears = new() { patience = .3f };
    DocumentPages? pages;
    bool isPrinting;

    public GUIPDFScene(GlobalManager program, string title, string path)
    {
        name = ScreenNames.sceneNamePDFViewer;
        (this.program, this.path) = (program, path);
        // Over a menu, the document is as high as a page of the menu. Over a war it is a little lower, so that the top of the map stays
        // visible.
        bool isOverMenu = program.stage.screens.all.Any(screen => screen is MainMenu or InGameMenu);
        view = new(sheets) { stretch = Stretch.Both, scrolled = follow };
        clicked = follow;
        children.Add(
            new Column
            {
                size = new(1028, isOverMenu ? 814 : 792),
                padding = new(28, 22, 28, 24),
                gap = 16,
                surface = GameTheme.panel,
                anchor = program.playingScenario ? Anchor.center : Anchor.topRight,
                margin =
                    !program.playingScenario ? new(0, 42, 36, 0)
                    : isOverMenu ? default
                    : new(0, 78, 0, 0),
                children =
                {
                    head(new Label(title) { font = Cuts.title }, place),
                    new Node { stretch = Stretch.Both, children = { view, gears } },
                },
            }
        );
    }

    protected override void loaded() => read().unawaited();

    protected override void closed()
    {
        foreach (var sheet in sheets.children)
            ((Sheet)sheet).drop();
    }

    async Task read()
    {
        gears.show();
        DocumentPages? found = null;
        string problem = "";
        await program.worker(() =>
        {
            try
            {
                found = new(path);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                problem = failure.Message;
            }
        });
        gears.hide();
        if (!isOpen)
            return;
        if (found == null)
        {
            Debugger.LogError($"{path} cannot be shown: {problem}");
            close();
            program.alerts.showAlert("", L.str("Document_Unreadable"), MsBoxType.ERROR);
            return;
        }
        pages = found;
        foreach (var size in pages.sizes)
            sheets.add(new Sheet { size = new(pageWidth, pageWidth * size.Y / size.X) });
        stage!.layout();
        stage.keyboard.focusOn(view);
        follow();
    }

    void follow()
    {
        if (pages == null)
            return;
        // A click takes the focus away from the document, but the keys must still scroll it.
        if (stage is { keyboard: { focus: null } keyboard })
            keyboard.focusOn(view);
        float top = 0;
        int read = 1;
        for (int i = 0; i < sheets.children.Count; i++)
        {
            if (top <= view.offset.Y + view.size.Y / 2)
                read = i + 1;
            top += sheets.children[i].size.Y + gap;
        }
        place.text = L.str("Document_Page", read, pages.sizes.Count);
        if (!isPrinting)
            print().unawaited();
    }

    async Task print()
    {
        isPrinting = true;
        try
        {
            while (isOpen && nextSheet() is { } sheet)
            {
                int page = sheets.children.IndexOf(sheet);
                float width = pageWidth * stage!.scale;
                Picture? printed = null;
                await program.worker(() => printed = pages!.print(page, width));
                if (isOpen)
                    sheet.show(printed!);
                else
                    printed!.discard();
            }
        }
        finally
        {
            isPrinting = false;
        }
    }

    /// <summary>Returns the next page that has to be drawn: a visible page first, otherwise one next to the visible pages. Also frees the
    /// pictures of pages that are far away.</summary>
    Sheet? nextSheet()
    {
        Sheet? near = null;
        float top = -view.offset.Y;
        foreach (Sheet sheet in sheets.children)
        {
            float apart = MathF.Max(top - view.size.Y, -top - sheet.size.Y);
            top += sheet.size.Y + gap;
            if (apart > 2 * view.size.Y)
                sheet.drop();
            else if (sheet.isBlank && apart < 0)
                return sheet;
            else if (sheet.isBlank && apart < view.size.Y)
                near ??= sheet;
        }
        return near;
    }

    /// <summary>A page of the document. It is white until its picture has been drawn.</summary>
    sealed class Sheet : Node
    {
        readonly Image print = new()
        {
            stretch = Stretch.Both,
            fit = Fit.Stretch,
            color = Palette.paper,
        };

        public Sheet()
        {
            surface = new Flat(Palette.paper);
            children.Add(print);
        }

        public bool isBlank => print.picture == null;

        public void show(Picture picture) => print.picture = picture;

        public void drop()
        {
            print.picture?.discard();
            print.picture = null;
        }
    }
}
