namespace Orvane.App;

/// <summary>The store. It first shows the historical ages to which the scenarios belong. When the player has chosen one, it lists the
/// scenarios of that age.</summary>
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

    // The category that the player has opened before the list of scenarios had arrived. Its page opens as soon as the list is there.
    StoreProductCategory? awaited;
    StoreProduct? pProductOnTop;

    /// <param name="product">The scenario that is shown first, on the page of its category. Null opens the overview of all
    /// categories.</param>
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

    // The order of the list that the player has chosen in the settings. If the store does not offer that order, the newest scenarios come
    // first.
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
        // Requests the list of scenarios again, because there may have been no connection when the main menu requested it.
        store.updateProductList();
        showQuestion();
        // Opens the page with the requested product. This comes last, because it may show a message, which must appear in front of the
        // store. A product without a category is on no page.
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
        if (pFrontPageDisplayed)
            return;
        // If the page still shows the same scenarios, only updates their rows. New rows would lose a click that has just begun.
        var products = shownProducts();
        if (products.SequenceEqual(list.items))
            products.ForEach(onProductChanged);
        else
            list.show(products);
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

    /// <summary>If the player uses the keyboard, moves the focus to this node.</summary>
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
