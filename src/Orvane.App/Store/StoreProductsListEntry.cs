namespace Orvane.App;

/// <summary>A row of the store with one scenario. It has buttons to download, update and delete it.</summary>
sealed class StoreProductsListEntry : Choice
{
    static readonly ControlStyle glass = GameTheme.button with
    {
        normal = new Flat(Palette.well),
        hover = new Flat(Palette.hover),
        height = 28,
        padding = default,
    };

    readonly StoreProduct product;
    readonly Image thumbnail = new() { stretch = Stretch.Both, fit = Fit.Cover };
    readonly Node frame;
    readonly Row marks = new() { gap = 10 };
    readonly Label scenarioName =
            new()
            {
                font = Cuts.heading,
                hasTags = false,
                overflow = Overflow.Cut,
            },
        description =
            new()
            {
                font = Cuts.body,
                wrap = true,
                hasTags = false,
                stretch = Stretch.Width,
                lineHeight = 1.35f,
            },
        status =
            new()
            {
                font = Cuts.row.sized(16),
                stretch = Stretch.Width,
                overflow = Overflow.Shrink,
            },
        whereToPlay =
            new(L.str("StoreProduct_WhereToPlay"))
            {
                font = Cuts.note,
                stretch = Stretch.Width,
                overflow = Overflow.Shrink,
            },
        requiredSpace = new() { font = Cuts.note, color = Palette.secondary };
    readonly ProgressBar progressBar = new() { height = 15, margin = new(0, 4, 0, 4) };
    readonly Button downloadButton,
        updateButton,
        deleteButton;

    public StoreProductsListEntry(StoreManager store, StoreProduct product)
    {
        this.product = product;
        name = product.name;
        minHeight = 131;
        gap = 20;
        clicked = onThumbnailClicked;
        keyPressed = pressesMainButton;
        var magnifyGlass = new Button
        {
            name = "magnify",
            look = glass,
            width = 28,
            anchor = Anchor.bottomRight,
            children = { Icons.image("magnify", 16) },
            clicked = onThumbnailClicked,
        };
        frame = new Node
        {
            size = new(185, 113),
            padding = 1,
            surface = new Flat(Palette.edge),
            children = { thumbnail, magnifyGlass },
        };
        downloadButton = button(new RowButton(this, L.str("StoreProduct_Download")), 176, () =>
            work(() => store.offerDownload(product).unawaited())
        );
        updateButton = button(new RowButton(this, L.str("StoreProduct_DoUpdate")), 124, () => work(() => store.updateProduct(product)));
        deleteButton = new Button
        {
            name = "delete",
            look = GameTheme.button with { height = 44, padding = default },
            width = 44,
            children = { Icons.image("delete", 20) },
            clicked = () => work(() => store.offerDeletion(product).unawaited()),
            tipContent = Tooltip.of(L.str("StoreProduct_Delete")),
        };
        children.Add([
            new Node
            {
                size = new(185, 113),
                margin = new(0, 0, 0, 0),
                children = { frame },
            },
            new Column
            {
                stretch = Stretch.Width,
                anchor = Anchor.topLeft,
                margin = new(0, 14, 10, 0),
                gap = 3,
                children =
                {
                    new Row
                    {
                        gap = 10,
                        stretch = Stretch.Width,
                        children = { scenarioName, marks },
                    },
                    new Node
                    {
                        stretch = Stretch.Width,
                        // The height of three lines. A longer description is cut off, because the rows of the store should all have about
                        // the same height.
                        maxHeight = 66,
                        clip = true,
                        children = { description },
                    },
                },
            },
            new Column
            {
                width = 200,
                gap = 1,
                children = { status, progressBar, whereToPlay, requiredSpace },
            },
            new Row
            {
                width = 176,
                gap = 8,
                pack = 1,
                children = { downloadButton, updateButton, deleteButton },
            },
        ]);
        update();
    }

    static Button button(RowButton button, float width, Action clicked)
    {
        button.children.Insert(0, Icons.image("save", 20));
        (button.width, button.height, button.clicked) = (width, 44, clicked);
        button.padding = (10, 0);
        return button;
    }

    /// <summary>Starts an action of a button in this row. If the player uses the keyboard, the focus first moves to the row, because the
    /// button disappears.</summary>
    void work(Action begin)
    {
        if (stage!.keyboard.showsFocus)
            stage.keyboard.focusOn(this, true);
        begin();
    }

    /// <summary>Handles Return on the row: presses its button for the update or the download. Returns false if there is no such
    /// button.</summary>
    bool pressesMainButton(KeyPress press)
    {
        var main = updateButton.visible ? updateButton : downloadButton;
        if (press is not { key: Keys.Enter, isPlain: true, repeated: false } || !main.visible || !main.enabled)
            return false;
        main.click();
        return true;
    }

    public void update()
    {
        ProductMarks.show(marks, [product]);
        scenarioName.text = product.localizedName;
        description.text = product.localizedDescription;
        string? picture = StoreManager.getMainThumbnail(product);
        frame.visible = picture != null;
        thumbnail.show(picture);

        bool isIdle = product.dlState == StoreProductDLState.None;
        status.text = product.status;
        status.color =
            product.hasFailed ? Palette.alarm
            : product.dlState == StoreProductDLState.DownloadQueued ? Palette.secondary
            : !isIdle ? null
            : product.updateAvailable ? Palette.signal
            : product.installed || product.removedFromSale ? Palette.secondary
            : null;
        progressBar.visible = product.dlState == StoreProductDLState.Downloading;
        progressBar.part = product.progress;
        requiredSpace.text =
            product.requiredSpace < 0
                ? ""
                : L.str("StoreProduct_OnDisk", $"{L.number(product.requiredSpace, "G7")} {L.str("StoreProduct_MegaBytes_Short")}");
        whereToPlay.visible = isIdle && product is { installed: true, updateAvailable: false, type: StoreProductType.Scenario };
        downloadButton.visible = !product.installed && !product.removedFromSale;
        downloadButton.enabled = isIdle;
        updateButton.visible = product.updateAvailable && isIdle;
        deleteButton.visible = product.installed && isIdle;
    }

    void onThumbnailClicked()
    {
        if (StoreManager.getThumbnailPaths(product) is { Count: > 0 } pictures)
            stage!.screens.push(new GUIStoreDetails(product, pictures));
    }
}
