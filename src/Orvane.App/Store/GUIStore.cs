namespace Orvane.App;

/// <summary>The store: first a page with the ages, then the scenarios of the chosen one.</summary>
sealed class GUIStore : Screen
{
    static readonly StoreSortType[] sortTypes = [StoreSortType.New, StoreSortType.Date, StoreSortType.Name];

    readonly GlobalManager program;
    readonly StoreManager store;
    readonly Column frontPage,
        content;
    readonly List<GUIStoreCategory> tiles;
    readonly Label title = new() { font = Cuts.title },
        question = new() { font = Cuts.caption };
    readonly ChoiceList<StoreProduct> list;
    StoreProductCategory pCurrentCategory;

    // The age that the player chose before the catalogue had arrived.
    StoreProductCategory? awaited;
    StoreProduct? pProductOnTop;

    /// <param name="product">The page of its age opens at once, with this product at the top.</param>
    public GUIStore(GlobalManager program, StoreProduct? product = null)
    {
        this.program = program;
        store = program.store;
        name = ScreenNames.sceneNameStore;
        surface = new Flat(Palette.well);
        tiles =
        [
            .. Enum.GetValues<StoreProductCategory>()
                .Where(category => category is not (StoreProductCategory.Product_None or StoreProductCategory.Product_All))
                .Select(category => new GUIStoreCategory(store, category) { clicked = () => onStoreCategoryChosen(category) }),
        ];
        list = new(one => new StoreProductsListEntry(store, one)) { gap = 8, marksChoice = false };
        frontPage = buildFrontPage();
        content = buildContent();
        children.Add([new MenuGround(), frontPage, content]);
        turn(content, false, 0);
        pProductOnTop = product;
    }

    public override bool isModal => true;

    protected override Vector2 childAnchor => Anchor.center;

    // The profile may contain an order that is not offered here.
    StoreSortType sortType => sortTypes.Contains(program.userProfile.storeSortType) ? program.userProfile.storeSortType : StoreSortType.New;

    bool pFrontPageDisplayed => frontPage.touchable;

    static Column panel(float height) =>
        new()
        {
            size = new(1360, height),
            padding = new(28, 22, 28, 28),
            gap = 22,
            surface = GameTheme.panel,
        };

    Column buildFrontPage()
    {
        var page = panel(542);
        var grid = new Grid { columns = 5, gap = new(16, 16) };
        grid.children.Add(tiles);
        page.children.Add([
            new Row
            {
                stretch = Stretch.Width,
                gap = 16,
                children =
                {
                    square("close", back),
                    new Label(L.str("MainMenu_Store")) { font = Cuts.title },
                    question,
                    new Space(),
                    new Button(Icons.path("delete"), L.str("Store_DeleteAll"), () => store.forget().unawaited()),
                },
            },
            grid,
        ]);
        return page;
    }

    Column buildContent()
    {
        var page = panel(814);
        page.children.Add([
            new Row
            {
                stretch = Stretch.Width,
                gap = 16,
                children =
                {
                    square("left", back),
                    title,
                    new Space(),
                    new Label(L.str("Store_OrderBy")) { font = Cuts.caption, color = Palette.secondary },
                    new DropDown(
                        [.. sortTypes.Select(type => L.str($"StoreSortType_{type}"))],
                        Array.IndexOf(sortTypes, sortType),
                        onSortTypeChanged
                    )
                    {
                        width = 170,
                    },
                },
            },
            list,
        ]);
        return page;
    }

    static Button square(string icon, Action clicked) =>
        new()
        {
            look = GameTheme.button with { height = 44, padding = default },
            width = 44,
            children = { Icons.image(icon, 20) },
            clicked = clicked,
        };

    protected override void loaded()
    {
        store.onProductListUpdatedEvent += onProductListUpdated;
        store.onProductChangedEvent += onProductChanged;
        store.forgetFailures();
        // The main menu has already asked for the list, but may have had no connection then.
        store.updateProductList();
        showQuestion();
        // This must wait until the store is open, so that a message appears above it. Products without an age are on none of its pages.
        if (pProductOnTop is { category: not StoreProductCategory.Product_None } product)
            onStoreCategoryChosen(product.category);
        if (pFrontPageDisplayed)
            leadKeysTo(tiles[0]);
    }

    protected override void closed()
    {
        store.onProductListUpdatedEvent -= onProductListUpdated;
        store.onProductChangedEvent -= onProductChanged;
    }

    List<StoreProduct> shownProducts()
    {
        var products =
            pCurrentCategory == StoreProductCategory.Product_MyScenarios
                ? store.getPublicProducts(sortType, StoreProductCategory.Product_All).FindAll(product => product.installed)
                : store.getPublicProducts(sortType, pCurrentCategory);
        return pProductOnTop is { } first && products.Remove(first) ? [first, .. products] : products;
    }

    void onStoreCategoryChosen(StoreProductCategory category)
    {
        pCurrentCategory = category;
        if (pProductOnTop?.category != category)
            pProductOnTop = null;
        if (!store.hasList)
        {
            awaited = category;
            showQuestion();
            store.updateProductList();
            return;
        }
        var products = shownProducts();
        if (products.Count == 0)
        {
            program.alerts.alertNoScenarioInStoreCategory().unawaited();
            return;
        }
        title.text = L.str(category.ToString());
        list.show(products);
        list.offset = default;
        turn(frontPage, false);
        turn(content, true);
        leadKeysTo(list);
    }

    void onSortTypeChanged(int value)
    {
        pProductOnTop = null;
        program.userProfile.storeSortType = sortTypes[value];
        program.userProfile.save(true);
        list.show(shownProducts());
    }

    void showQuestion()
    {
        bool isMissing = store.isListMissing && awaited == null;
        question.text = L.str(
            isMissing ? "Store_NoList"
            : awaited == null ? "Store_WhichAge"
            : "Store_FetchingList"
        );
        question.color = isMissing ? Palette.warning : Palette.secondary;
    }

    void onProductListUpdated()
    {
        var wanted = awaited;
        awaited = null;
        showQuestion();
        if (wanted != null && store.hasList)
            onStoreCategoryChosen(wanted.Value);
        else if (wanted != null)
            program.alerts.alertNoStoreList().unawaited();
        foreach (var tile in tiles)
            tile.updateBadges();
        if (!pFrontPageDisplayed)
            list.show(shownProducts());
    }

    void onProductChanged(StoreProduct product) => (list.rowOf(product) as StoreProductsListEntry)?.update();

    void back()
    {
        if (pFrontPageDisplayed)
        {
            close();
            return;
        }
        turn(content, false);
        turn(frontPage, true);
        leadKeysTo(tiles.Find(tile => tile.category == pCurrentCategory)!);
    }

    void turn(Node page, bool isShown, float seconds = GameTheme.guiCommonFadeTime)
    {
        page.touchable = page.enabled = isShown;
        page.stopTweens();
        if (seconds > 0)
            page.fadeTo(isShown ? 1 : 0, seconds);
        else
            page.alpha = isShown ? 1 : 0;
    }

    /// <summary>Moves the keyboard focus to the node, if the player uses the keyboard.</summary>
    void leadKeysTo(Node node)
    {
        if (stage!.keyboard.showsFocus)
            stage.keyboard.focusFirstOn(node);
    }

    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: Keys.Escape, isPlain: true, repeated: false })
            return base.onKey(press);
        back();
        return true;
    }
}
