namespace Orvane.App;

/// <summary>Decides what the counter of a stack shows: its picture, its strength and small icons. Other players see only what the rules
/// allow them to know.</summary>
static class StackFace
{
    public static void dress(CounterFace face, QV_UnitStack stack, Map map)
    {
        var sc = map.sc;
        var side = sc.nationSides.sideFor(stack.nation);
        bool isOwn = side != null && side == map.watcher;
        bool isHidden = stack.isHidden(),
            isAnonymous = !isOwn && hidesKind(stack, side, sc);

        face.side = SideLooks.of(side);
        face.shape = shapeOf(stack);
        face.figure = map.stage?.pictures.get(
            isHidden && !isOwn ? Icons.hidden(stack.nation)
            : isAnonymous ? Icons.anonymous(side)
            : UnitFigures.of(shown(stack, domainOf(sc.phases.currentPhaseType)))
        );
        face.strength = isHidden && !isOwn ? "" : strengthSeen(stack, isAnonymous).ToString();
        face.pile = isHidden && !isOwn ? 0 : pileOf(stack.count);
        face.trench = (int)stack.entrenchedLevel();
        face.trenchIcon = Icons.ofScenario("trench");
        face.moves = isOwn ? movesLeft(stack, side, sc) : MovesLeft.Hidden;
        face.tags =
        [
            .. tagsOf(
                stack,
                isOwn,
                isHidden && isOwn,
                // If the owner keeps the kind of the units secret, other players do not see their leader either, because that would reveal
                // even more.
                isOwn || !isHidden && !isAnonymous,
                isOwn && sc.players.current is { isHuman: true } player && player.nationSide == side
            ),
        ];
    }

    /// <summary>Fills the counter of a stack in a list. Shows everything, so use it only for players who may know everything about the
    /// stack.</summary>
    public static void dressOpenly(CounterFace face, QV_UnitStack stack, bool isGone, IPictures? pictures)
    {
        face.side = SideLooks.of(stack.nation);
        face.shape = shapeOf(stack);
        face.figure = pictures?.get(figureOf(stack));
        face.strength = stack.count > 1 ? strengthOf(stack).ToString() : "";
        face.pile = pileOf(stack.count);
        face.tags = [.. statesOf(stack, isGone).Take(3)];
    }

    public static string figureOf(QV_UnitStack stack) => UnitFigures.of(shown(stack, DomainType.None));

    static PlateShape shapeOf(QV_UnitStack stack) =>
        stack.mainMoveDomain switch
        {
            DomainType.Sea => PlateShape.Sea,
            DomainType.Air => PlateShape.Air,
            _ => PlateShape.Land,
        };

    // Returns the small icons for the state of a stack. The most important ones come first, because counters in lists have room for only
    // three.
    static IEnumerable<CounterTag> statesOf(QV_UnitStack stack, bool isGone)
    {
        if (isGone)
            yield return new(Icons.path("dead"), Palette.alarm);
        if (isGone)
            yield break;
        if (stack.isInPanic())
            yield return new(Icons.path("panic"), Palette.alarm);
        if (!stack.isSupplied())
            yield return new(Icons.path("no-supply"), Palette.alarm);
        if (stack.unitInFront is { isAltered: true })
            yield return new(Icons.path("damaged"), Palette.paper);
        if (stack.unitInFront is { destroyAfterAttack: true })
            yield return new(Icons.path("hit"), Palette.paper);
        if (stack.hasBombing)
            yield return new(Icons.path("bombing"), Palette.paper);
        if (stack.isHidden())
            yield return new(Icons.path("hidden"), Palette.paper);
        if (stack.isInProduction() != TriStateBool.False)
            yield return new(Icons.path("production"), Palette.paper);
        if (stack.hasVPValue)
            yield return new(Icons.path("victory-points"), Palette.paper);
    }

    /// <summary>Returns the strength on the counter of a stack: the number of its combat units and decoys. Leaders and support units are
    /// not counted.</summary>
    public static int strengthOf(QV_UnitStack stack) => stack.decoyUnits().count + stack.countFor(UnitCategoryType.Combat);

    /// <summary>Returns the strength that other players see on the counter. If the kind of the units is secret, it is at least 1, because 0
    /// would show that there is only a leader without troops.</summary>
    public static int strengthSeen(QV_UnitStack stack, bool isKindSecret) => Math.Max(isKindSecret ? 1 : 0, strengthOf(stack));

    /// <summary>Whether the stack has a leader who can command. Wounded leaders cannot.</summary>
    static bool isLed(QV_UnitStack stack) => stack.leader(includeTransported: false) != null;

    /// <summary>Whether other players see that the stack has a leader. If its owner keeps the kind of the units secret, they do not, because
    /// that would reveal even more.</summary>
    public static bool showsLeader(QV_UnitStack stack, QV_NationSide? side, ScenarioController sc) =>
        !stack.isHidden() && !hidesKind(stack, side, sc) && isLed(stack);

    public static int pileOf(int units) =>
        units switch
        {
            < 2 => 0,
            < 5 => 1,
            < 10 => 2,
            _ => 3,
        };

    public static DomainType domainOf(GamePhaseType phase) =>
        phase switch
        {
            GamePhaseType.LandMovement => DomainType.Land,
            GamePhaseType.NavalMovement => DomainType.Sea,
            GamePhaseType.AerialMovement or GamePhaseType.AerialDefenseMovement => DomainType.Air,
            _ => DomainType.None,
        };

    // Returns the unit whose picture the counter shows. The rules give only the name of the picture, so this looks for the unit to which it
    // belongs.
    static QV_Unit? shown(QV_UnitStack stack, DomainType domain)
    {
        string icon = stack.iconMain(domain);
        return stack.toUnit().Find(unit => unit.stamp == icon && !unit.isLeader)
            ?? stack.toUnit().Find(unit => !unit.isLeader)
            ?? stack.unitInFront;
    }

    /// <summary>Whether the kind of these units is secret for the player at the screen. Some sides keep it secret until their units meet
    /// those of a human player in the same region.</summary>
    public static bool hidesKind(QV_UnitStack stack, QV_NationSide? side, ScenarioController sc)
    {
        if (side is not { anonymousUnits: true } || sc.players.with(side) is not { } player)
            return false;
        if (player == sc.players.current && sc.isLocalHuman(player))
            return false;
        if (sc.regions.regionWith(stack.unitInFront, true, false) is not { } region)
            return false;
        var enemy =
            region.hasEnemyUnit(side, true) ? region.unitsEnemy(side, true).nation
            : region.structure is { } town && !side.contains(town.nation) ? town.nation
            : null;
        return sc.players.with(sc.nationSides.sideFor(enemy)) is not { isHuman: true };
    }

    static MovesLeft movesLeft(QV_UnitStack stack, QV_NationSide? side, ScenarioController sc)
    {
        var domain = domainOf(sc.phases.currentPhaseType);
        if (
            domain == DomainType.None
            || side == null
            || side != sc.players.current?.nationSide
            || stack.allStatic()
            || stack.withMoveDomain(domain).isEmpty
        )
            return MovesLeft.Hidden;
        double left = stack.allImmobile(true) ? 0 : stack.withoutImmobile(true).moveRange(true);
        return left <= 0 ? MovesLeft.None
            : stack.hasMoved() ? MovesLeft.Some
            : MovesLeft.All;
    }

    static bool isFull(QV_UnitStack stack) =>
        stack.toUnit().Where(unit => unit.transportedCost > 0).All(unit => unit.transportedCost >= unit.transportCapacity);

    static IEnumerable<CounterTag> tagsOf(QV_UnitStack stack, bool isOwn, bool isOwnAndHidden, bool showsLeader, bool isOwnersTurn)
    {
        if (stack.isInPanic())
            yield return new(Icons.path("panic"), Palette.alarm);
        if (!stack.isSupplied())
            yield return new(Icons.path("no-supply"), Palette.alarm);
        if (isOwnAndHidden)
            yield return new(Icons.path("hidden"), Palette.paper);
        if (showsLeader && (isOwn ? stack.hasLeader(false) : isLed(stack)))
            yield return new(Icons.path("leader"), isLed(stack) ? Palette.paper : Palette.alarm);
        if (isOwn && stack.hasBombing)
            yield return new(Icons.path("bombing"), Palette.paper);
        if (isOwn && stack.transportedUnits() is { isEmpty: false })
            yield return new(Icons.ofScenario(isFull(stack) ? "transport-full" : "transport-half") ?? Icons.path("load"), Palette.paper);
        if ((isOwnersTurn || !stack.isHidden()) && stack.hasVPValue)
            yield return new(Icons.path("victory-points"), Palette.paper);
        if ((isOwnersTurn || !stack.isHidden()) && stack.hasTreasuryValue)
            yield return new(Icons.path("gold"), Palette.paper);
    }
}
