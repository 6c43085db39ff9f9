namespace Orvane.App;

// Finds out what would happen if the player dropped the units now. Both the text beside the pointer and the order use the same `Goal`, so
// that they always agree.
partial class March
{
    /// <param name="words">A text that says what happens to the units. Empty if that is clear from the state of the region.</param>
    /// <param name="order">Carries out the move. Null if nothing would move.</param>
    sealed record Goal(string words, Func<Task<bool>>? order, Node? target = null)
    {
        /// <summary>A text that says why the units cannot stay at this place, although they can reach the region. Empty if they
        /// can.</summary>
        public string refusal { get; init; } = "";

        /// <summary>A warning about the stack that the units would join. Empty if there is none.</summary>
        public string advice { get; init; } = "";
        public bool isClosed { get; init; }

        /// <summary>Whether the units would go into a town, also because they join others there.</summary>
        public bool isInTown => target is RegionAnchorStructureView or RegionAnchorUnitView { host: QV_Structure };

        /// <summary>The card that has closed the town for these units. Null if no card has.</summary>
        public QV_Card? card { get; init; }
        public CursorType? cursor { get; init; }
    }

    Goal? goal;

    void aim()
    {
        if (!isLedByKeys)
            aimAt(map.under<RegionAnchorUnitView>(), map.under<RegionAnchorStructureView>());
    }

    void aimAt(RegionAnchorUnitView? others, RegionAnchorStructureView? plate)
    {
        var last = goal;
        highlight(last?.target, null);
        goal = goalAt(others, plate);
        highlight(goal.target, Palette.signal);
        if (goal.card is { } card && card != last?.card)
            map.onCardInTheWay?.Invoke(card);
        tell(goal);
    }

    Goal goalAt(RegionAnchorUnitView? others, RegionAnchorStructureView? plate)
    {
        bool isHome = under == start && plan.path is { count: 1 };
        if (isHome && plate?.structure?.contains(plan.movingStack[0]) == true)
            return new(L.str("Unit_Drop_Already_In_Structure"), map.sc.isLesson ? stay : null);
        if (isHome && (others?.units.containsAtLeastOne(plan.movingStack) == true || !plan.path!.lastItemIsValid()))
            return new(L.str("March_Stays"), map.sc.isLesson ? stay : null);
        if (under == null || !plan.canEndIn(under.region))
            return new("", null);
        if (arrivesInPeace)
        {
            // Ships can enter a region on land only through its port, so they always enter the town.
            if (plan.path!.toPort)
                (others, plate) = (null, under.structureView);
            if (others != null && others.owner == map.watcher && !others.units.containsAtLeastOne(plan.movingStack))
                return joining(others) ?? inField();
            if (plate?.structure is { } town && map.watcher?.contains(town.nation) == true)
                return entering(plate, town) ?? inField();
        }
        return inField();
    }

    /// <summary>Whether the units need not fight for the region under the pointer. Otherwise they can neither join others there nor enter a
    /// town.</summary>
    bool arrivesInPeace =>
        MovementManager.selectionStatePass(plan.state) || plan.state is RegionState.MoveSelectedSiege or RegionState.MoveSelectedBlockade;

    Goal? joining(RegionAnchorUnitView others)
    {
        var would = MovementManager.allowedInteraction(plan.movingStack, others.units, out string reason);
        bool loads = would == AnchorInteractionType.Load || others.units.insideTransport;
        if (would != AnchorInteractionType.None)
            return new(
                L.str(
                    loads ? "Movement_Load_In_Unit"
                    : others.host is QV_Structure ? "Movement_Load_In_Structure"
                    : "Movement_Join"
                ) + (!loads && others.host is QV_Structure fort ? risk(fort) : ""),
                () => plan.carryOut(others.units),
                others
            )
            {
                cursor = loads ? CursorType.Enter : CursorType.Fusion,
                advice = loads ? "" : MarchWords.crowd(plan, others.units, under!.region),
            };
        // If the ship under the pointer has no room, another ship of the fleet may have some. And a stack that can neither join nor carry
        // the dragged units can still be in the same region. In both cases the move is not refused.
        if (plan.path!.embark || isOfAnotherKind(others.units))
            return null;
        return others.units.structureStackIsIn is { } town && closingOf(town) is { } closed ? closed : new("", null) { refusal = reason };
    }

    bool isOfAnotherKind(QV_UnitStack others) =>
        others.mainMoveDomain != plan.movingStack.mainMoveDomain
        && !others.insideStructure
        && others.All(unit => plan.moveDomain == DomainType.Air ? !unit.isAircraftCarrier : !unit.isTransport);

    Goal? entering(RegionAnchorStructureView plate, QV_Structure town)
    {
        if (closingOf(town) is { } closed)
            return closed;
        if (plan.isShutOffBySiege(town))
            return new("", null) { refusal = L.str("Movement_Structure_Besieged", L.str(town.shortName)) };
        return town.acceptPhysical(plan.movingStack)
            ? new(L.str("Movement_Load_In_Structure") + risk(town), () => plan.carryOut(town), plate) { cursor = CursorType.Enter }
            : null;
    }

    /// <summary>Returns a warning if so many units would be in the fortress that a siege becomes easier. Otherwise empty.</summary>
    string risk(QV_Structure town) => TownPage.crowding(town, plan.movingStack) is { Length: > 0 } crowding ? $"\n{crowding}" : "";

    /// <summary>Returns a refusal if the town is closed to these units, for example by a card. Otherwise null.</summary>
    Goal? closingOf(QV_Structure town)
    {
        if (map.sc.nationSides.sideFor(plan.movingStack) is not { } side || town.closedBy(side) is not { } rule)
            return null;
        string why = L.str("Movement_Structure_Access_Closed", L.str(town.shortName));
        var card = map.sc.cards.cardWithEffectId(rule.originObjectId);
        if (card != null)
            why += $"\n[{L.str(card.name)}]";
        return new("", null)
        {
            refusal = why,
            isClosed = true,
            card = card,
        };
    }

    Task<bool> stay()
    {
        (map.sc.phases.current as ZUN_MovementPhase)?.putBack(plan.unit, map.sc);
        return Task.FromResult(true);
    }

    /// <summary>Returns what happens if the units are dropped in the open: neither in a town nor aboard a ship.</summary>
    Goal inField()
    {
        var region = under!.region;
        string words =
            under == start ? homeWords()
            : couldJoin() ? L.str("March_Unjoined")
            : "";
        return new(words, () => plan.carryOut(region, Map.groundAt(last)));
    }

    /// <summary>Whether the units would join a stack in the region under the pointer if they were dropped on it. Aircraft are left out,
    /// because they only fly a mission there.</summary>
    bool couldJoin() =>
        arrivesInPeace
        && plan.moveDomain != DomainType.Air
        && under!.unitViews.Any(others =>
            others.host is RegionAnchorUnit && others.owner == map.watcher && others.units.mainMoveDomain == plan.moveDomain
        );

    string homeWords() =>
        L.str(
            plan.movingStack.insideStructure ? "March_ComesOut"
            : plan.movingStack.insideTransport ? "Movement_Disembark"
            : start.unitViewFor(plan.movingStack)?.units.count > plan.unit.count ? "March_Apart"
            : "March_Stays"
        );

    void tell(Goal goal)
    {
        tip.visible = under != null;
        if (under == null)
            return;
        bool refused = StateIcons.isRefusal(plan.state);
        arrow.color =
            goal.isClosed ? Palette.warning
            : refused || goal.refusal != "" ? Palette.alarm
            : Palette.signal;
        if (goal.refusal != "")
        {
            tip.show(under.title, "close", true, goal.refusal, tone: goal.isClosed ? Palette.warning : null);
            map.cursors?.setMouseCursor(CursorType.Forbidden);
            return;
        }
        map.cursors?.setMouseCursor(goal.cursor ?? StateLook.cursorForState(plan.state, false));
        if (goal is { order: null, words: not "" })
        {
            tip.show(under.title, null, false, goal.words);
            return;
        }
        string words = MarchWords.of(plan, under, goal.words, isInside: goal.isInTown, goal.advice);
        tip.show(
            under.title,
            goal.target != null ? "load" : StateIcons.of(plan.state),
            refused,
            isLedByKeys && goal.order != null ? $"{words}\n{L.str("March_ByKeys")}" : words,
            refused || plan.path is { moveInsideCurrentRegion: true } ? null : L.str("March_Possible")
        );
    }

    /// <summary>Returns a text that says why the units cannot be dropped at this place. Empty if they can.</summary>
    string refusalOf(Goal goal) =>
        goal.refusal != "" ? goal.refusal
        : goal.words == "" && StateIcons.isRefusal(plan.state) ? MarchWords.of(plan, under!, end: "", isInside: false)
        : "";

    static void highlight(Node? target, Color? color)
    {
        (target as RegionAnchorUnitView)?.setHighlighted(color);
        (target as RegionAnchorStructureView)?.setHighlighted(color);
    }

    public override bool letGo(Vector2 place)
    {
        last = place;
        aim();
        return letGo();
    }

    /// <summary>Gives the order for the march as it is now. Returns false if the units cannot go there.</summary>
    public bool letGo()
    {
        if (under != null && plan.cardAgainst(under.region) is { } card)
            map.onForbiddenByCard?.Invoke(card);
        if (goal?.order is { } move)
        {
            string warning = goal.isInTown ? MarchWords.leaderInside(plan, under!.region) : MarchWords.blockedRetreat(plan, under!.region);
            if (!order(move))
            {
                // The player has already ended the phase. It goes on only until the last march has arrived.
                map.tell(start, L.str("March_Stays"));
                return false;
            }
            // A quick player has not read the text beside the pointer. This warning still helps now, because units can often move on or come
            // out again.
            map.tell(under!, warning);
            return true;
        }
        // If the units cannot stay at this place, shows the reason on the map. The text beside the pointer has disappeared by now, often
        // before the player could read it.
        if (under != null && goal != null)
            map.tell(under, refusalOf(goal));
        return false;
    }

    bool order(Func<Task<bool>> move) =>
        map.orderMove(async () =>
        {
            // Orders are carried out one after the other. An earlier one may have moved or destroyed these units, so check that they are
            // still where the march begins.
            if (!start.region.contains(plan.movingStack, true, true))
                map.tell(start, L.str("Order_TooLate"));
            // A lesson may have marked another stack since the order was given.
            else if (start.unitViewFor(plan.movingStack) is { } counter && map.comesAfterHighlighted(counter))
                map.tellWhoIsFirst(start);
            else if (!await move())
                map.tell(start, L.str("March_Stays"));
        });
}
