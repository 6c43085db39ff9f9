namespace Orvane.App;

/// <summary>The screen for purchases. The player drags units onto a region that can produce them, and buys cards and replacements with
/// buttons. The money is taken only at the end of the phase.</summary>
sealed class GUIPhasePurchase : GUIScene
{
    readonly ZUN_PhasePurchase phase;
    readonly UnitList forSale;
    readonly PurchaseSummary summary;
    readonly NextPhaseButton finish;
    readonly SaleButton card,
        repair;
    readonly PlaceButtons places;
    readonly Button byPrice,
        byKind;
    bool cheapestLast,
        isByNation;

    public GUIPhasePurchase(GameScene game)
        : base(game)
    {
        phase = sc.phases.the<ZUN_PhasePurchase>();
        forSale = new(UnitForm.ForSale)
        {
            stretch = Stretch.Both,
            emptyText = L.str("Purchase_EmptyPool"),
            dress = priced,
            chosenChanged = choose,
            lifted = units => game.map.carry(loadOf(units)),
        };
        places = new() { note = region => upkeepAt(region!, chosen!, phase) };
        card = new("card", L.str("Purchase_Card"), () => buy(phase.buyCard, game.userActions.onCardPurchased))
        {
            tip = L.str("Purchase_CardTip", sc.players.current!.cardsInHandCount, sc.players.current.cardsInHandMaxCount),
        };
        repair = new("production", L.str("Purchase_Repair"), () => buy(phase.buyRepair, game.userActions.onReplacementPurchased))
        {
            tip = L.str("Purchase_RepairTip", phase.maxRepairsCount),
        };
        byPrice = new(Icons.path("sort"), L.str("Purchase_SortPrice"), sortByPrice) { undoesItself = true };
        byKind = new(Icons.path("sort"), L.str("Purchase_SortNation"), sortByKind) { undoesItself = true };
        finish = new(L.str("Purchase_End_Purchases"), onNextPhase) { stretch = Stretch.Width };
        summary = new(sc, finish)
        {
            anchor = Anchor.right,
            stretch = Stretch.Height,
            margin = new(0, 76, 16, 16),
            unitReturned = unit => change(() => phase.cancelProduction(sc, new(unit))),
            cardReturned = () => change(() => phase.removeBoughtCard(1)),
            repairReturned = () => change(() => phase.removeRepair(1)),
        };
        window = new Node
        {
            stretch = Stretch.Both,
            children =
            {
                summary,
                new Column
                {
                    anchor = Anchor.bottomLeft,
                    stretch = Stretch.Width,
                    margin = new(16, 0, 380, 16),
                    gap = 12,
                    children = { places, bar() },
                },
            },
        };
        updateOffers();
    }

    public override bool isPhaseScene => true;
    protected override bool hasDarkFilter => false;
    protected override bool locksMap => false;

    /// <summary>Updates the screen when the player has stopped the building of units in the panel of the selected stack.</summary>
    public override Task show(IReadOnlyList<GameEvent> happened)
    {
        if (happened.Any(one => one is OrderCarriedOut))
            update();
        return Task.CompletedTask;
    }

    /// <summary>Ends the phase. If the player has bought nothing although a unit could be bought, perhaps because of a wrong click, the
    /// player is asked first. In the last turn of the tutorial there is no question, because the lesson has just said that new units come
    /// too late.</summary>
    public override async void onNextPhase()
    {
        bool isTooLate = sc.current is { tutorial: true } scenario && scenario.currentTurn >= scenario.lastTurn;
        if (isTooLate || !phase.hasForgottenToBuy(sc) || await game.alerts.alertNothingBought())
            base.onNextPhase();
    }

    /// <summary>Gives up the choice of a place for the chosen unit.</summary>
    public override bool stepBack()
    {
        if (chosen is not { } unit)
            return base.stepBack();
        stage!.keyboard.leadTo(forSale.entryOf(unit)!);
        forSale.chooseNone();
        showPlaces();
        return true;
    }

    QV_Unit? chosen => forSale.chosen[0];

    Column bar() =>
        new()
        {
            stretch = Stretch.Width,
            padding = 20,
            gap = 10,
            surface = GameTheme.panel,
            children =
            {
                new Row
                {
                    stretch = Stretch.Width,
                    gap = 8,
                    children =
                    {
                        byPrice,
                        byKind,
                        new Label(L.str("Purchase_Arrival"))
                        {
                            font = Cuts.caption.sized(16),
                            color = Palette.secondary,
                            stretch = Stretch.Width,
                            margin = (12, 0),
                            overflow = Overflow.Shrink,
                            isInstruction = true,
                        },
                    },
                },
                new Row
                {
                    stretch = Stretch.Width,
                    height = 172,
                    gap = 12,
                    children =
                    {
                        forSale,
                        new Column { gap = 8, children = { card, repair } },
                    },
                },
            },
        };

    protected override void loaded()
    {
        base.loaded();
        game.map.placeWanted = buyAt;
        stage!.clock.eachFrame(_ => askForPlace(), this);
        showWorkshops().unawaited();
    }

    void askForPlace()
    {
        // Hides the buttons for places while the panel of the selected stack is open, because both need the same room.
        places.visible = chosen != null && !game.hud.stack.visible;
        // Enter does not end the phase while the player is asked for a place, because many players press it to confirm the unit.
        finish.shortcut = places.visible ? null : Keys.Enter;
    }

    // The width of the panels at each edge of the screen, which cover the map: left, top, right and bottom.
    static readonly Edges panels = new(16, 100, 380, 400);

    /// <summary>Moves the map so that no panel covers the regions that can produce units.</summary>
    async Task showWorkshops()
    {
        // Waits for the next frame, because opening the screen already takes all the time of this one. The player may leave the war in just
        // that frame.
        if (!await stage!.clock.wait(0, this) || stage == null)
            return;
        var own = game
            .map.views.Where(view => sc.players.current!.owns(view.region) && phase.buyableUnitsList.Any(view.region.canProduce))
            .ToList();
        if (own.Count == 0)
            return;
        game.map.rememberPlace();
        game.map.makeRoomBeside(this, true);
        game.map.fitBetween(panels, own).unawaited();
    }

    protected override void closed()
    {
        game.map.placeWanted = null;
        game.map.clearRegionsState();
        game.map.makeRoomBeside(this, false);
        base.closed();
    }

    bool buyAt(RegionView place) => forSale.chosen is { isEmpty: false } units && produce(place.region, units);

    bool produce(QV_Region region, QV_UnitStack units) =>
        war.order(() =>
        {
            // In a slow frame, the second click of a double click comes before the first one has been carried out.
            if (phase.boughtUnitsList.contains(units[0]))
                return Task.CompletedTask;
            if (phase.dropBoughtUnit(region, units) is { } refusal)
            {
                if (game.map.regionViewFor(region) is { } view)
                    game.map.tell(view, L.str(refusal));
                game.signal(PathGameData.soundRefused);
                return Task.CompletedTask;
            }
            game.signal(PathGameData.soundGold);
            int place = forSale.all.ToList().FindIndex(entry => entry.chosen);
            update();
            if (chosen == null && forSale.count > 0)
                stage?.keyboard.leadTo(forSale[Math.Clamp(place, 0, forSale.count - 1)]);
            game.userActions.onUnitPurchased(units[0]);
            return Task.CompletedTask;
        });

    void buy(Func<string?> purchase, Action bought) =>
        war.order(async () =>
        {
            if (purchase() is { } refusal)
            {
                await game.alerts.showAlert("", L.str(refusal), MsBoxType.WARNING).answer;
                return;
            }
            game.signal(PathGameData.soundGold);
            update();
            bought();
        });

    void change(Action wish) =>
        war.order(() =>
        {
            wish();
            update();
            return Task.CompletedTask;
        });

    void update()
    {
        updateOffers();
        game.map.updateRegionsAnchors();
        showPlaces();
    }

    void updateOffers()
    {
        // When a unit has been bought, its place in the list stays empty until the list is sorted. If the other units moved up, a second
        // click at the same place could buy a different unit by mistake.
        forSale.show(phase.buyableUnitsList.Where(unit => !phase.boughtUnitsList.contains(unit) || forSale.hasPlaceOf(unit)));
        card.show(phase.cardCost, phase.cardsLeftToBuy, phase.canBuyCard());
        repair.show(phase.repairUnitCost, phase.maxRepairsCount - phase.boughtRepair, phase.canBuyRepair());
        summary.update();
    }

    void priced(StackCounters entry)
    {
        entry.isGone = phase.boughtUnitsList.contains(entry.units[0]!);
        entry.price = entry.units[0]!.productionCost.income;
        entry.note = entry.units[0]!.moveRange(false) <= 0 ? L.str("Purchase_CannotMove") : "";
        entry.refusal = entry.price > phase.projectedTreasury() ? L.str("Purchase_TooDear") : "";
    }

    void choose()
    {
        if (chosen != null)
            game.hud.stack.close();
        showPlaces();
        if (chosen != null)
            stage?.keyboard.leadTo(places);
    }

    /// <summary>Shows where the chosen unit can be produced. The regions are marked on the map, and there is also a button for each place,
    /// for players without a mouse.</summary>
    void showPlaces()
    {
        places.visible = false;
        if (chosen is not { } unit)
        {
            game.map.clearRegionsState();
            return;
        }
        var units = new QV_UnitStack(unit);
        foreach (var view in game.map.views)
            view.setSelectState(judge(view.region, units).answer);
        places.show(
            $"{L.str(unit.shortName)}  <size=15>{L.str("Purchase_Where")}</size>",
            sc.regions.regions.Where(region => phase.canBeDropped(region, units))
                .Select(region => (PlaceWords.of(region), (QV_Region?)region, false, (Action)(() => produce(region, units)))),
            L.str(unit.productionCost.income > phase.projectedTreasury() ? "Purchase_Drop_Not_Enough_Treasury" : "Purchase_NoPlace")
        );
    }

    (RegionState answer, string words) judge(QV_Region region, QV_UnitStack units)
    {
        string words = phase.refusesDrop(region, units) is { } refusal ? L.str(refusal) : "";
        if (!sc.players.current!.owns(region) || !region.canProduce(units[0]))
            return (RegionState.None, words);
        if (words != "")
            return (RegionState.ProductionRefused, words);
        int upkeep = phase.addedUpkeep(region, units);
        return (RegionState.ProductionAccepted, upkeep > 0 ? Sums.pair(L.str("General_Cost_Cap"), Sums.change(upkeep)) : "");
    }

    /// <summary>Says how much more upkeep the player will pay if the unit is raised in this region. Empty if it costs nothing
    /// more.</summary>
    public static string upkeepAt(QV_Region region, QV_Unit unit, ZUN_PhasePurchase phase) =>
        phase.addedUpkeep(region, new(unit)) is > 0 and var upkeep ? L.str("Purchase_Upkeep", upkeep) : "";

    RegionLoad loadOf(QV_UnitStack units) =>
        new(game.map, units) { judge = region => judge(region, units), dropped = region => produce(region, units) };

    /// <summary>Shows the sorted list from its start, without the empty places of bought units.</summary>
    void closeUp()
    {
        forSale.show(phase.buyableUnitsList.Where(unit => !phase.boughtUnitsList.contains(unit)));
        forSale.showStart();
    }

    // Sorts the units for sale by price. The first call puts the most expensive ones first, and each further call reverses the order.
    void sortByPrice() =>
        change(() =>
        {
            cheapestLast = !cheapestLast;
            phase.sortBuyableByPrice(!cheapestLast);
            closeUp();
            ((Image)byPrice.children[0]).show(Icons.path(cheapestLast ? "sort-down" : "sort"));
        });

    void sortByKind() =>
        change(() =>
        {
            isByNation = !isByNation;
            if (isByNation)
                phase.sortBuyableByNation();
            else
                phase.sortBuyableByDomain();
            closeUp();
            byKind.text = L.str(isByNation ? "Purchase_SortNation" : "Purchase_SortKind");
        });

    public override void highlight(UIHighlightableElement type, IReadOnlyList<object?> args)
    {
        switch (type)
        {
            case UIHighlightableElement.CardBuyButton:
                card.isCalled = true;
                break;
            case UIHighlightableElement.ReplacementBuyButton:
                repair.isCalled = true;
                break;
            case UIHighlightableElement.PurchasableUnit when args.FirstOrDefault() is QV_Unit unit && phase.buyableUnitsList.contains(unit):
                forSale.choose(unit);
                forSale.reveal(unit);
                showPlaces();
                if (game.map.regionViewFor(args.ElementAtOrDefault(1) as QV_Region) is { } view)
                    VisualEffects.blink(game.map, view, Palette.signal);
                break;
        }
    }

    public override void cancelHighlight(UIHighlightableElement type)
    {
        bool all = type == UIHighlightableElement.None;
        card.isCalled &= !all && type != UIHighlightableElement.CardBuyButton;
        repair.isCalled &= !all && type != UIHighlightableElement.ReplacementBuyButton;
    }
}
