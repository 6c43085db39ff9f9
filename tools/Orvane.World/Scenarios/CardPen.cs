namespace Orvane.World.Scenarios;

/// <summary>Writes the cards of one side. An effect has a kind, and parts for its targets, its duration and its amount:
/// effect("MoraleChange", engaged("SideSelf"), everyone, thisBattle, add(2)).</summary>
sealed class CardPen(ScenarioBook book, string owner)
{
    public string own => book.side(owner);

    /// <summary>Adds a card. Title and text are written as "English | French". Parts with a
    /// type are effects; the others are rules of the card itself.</summary>
    public void card(string title, string phases, string use, string text, params Record[] parts)
    {
        ILookup<bool, Record> effects = parts.ToLookup(part => part.ContainsKey("type"));
        book.addCard(owner, title, phases, use, text, [.. effects[true]], effects[false].Aggregate(new Record(), (sum, part) => sum.with(part)));
    }

    public Record effect(string kind, params Record[] parts) => new()
    {
        ["type"] = "CE_" + kind,
        ["effectParameters"] = parts.Aggregate(new Record(), (sum, part) => sum.with(part)),
    };

    /// <summary>Returns the effect with a condition: it happens only if a die shows one of these numbers.</summary>
    public static Record onDie(int from, int to, Record effect) =>
        effect.with(new() { ["diceRollCondition"] = true, ["drcMinimum"] = from, ["drcMaximum"] = to });

    public static Record set(string key, object? value) => new() { [key] = value };

    // The targets of an effect.
    public Record everyone => set("targetChoice", new Record { ["choiceType"] = "NoChoice" });
    public Record pick(int least, int most) => choice("PlayerChoice", least, most);
    public Record chance(int least, int most) => choice("RandomChoice", least, most);
    public Record theSame => set("targetType", "CET_PreviousTarget").with(everyone);

    Record choice(string type, int least, int most) =>
        set("targetChoice", new Record { ["choiceType"] = type, ["minimumNumber"] = least, ["maximumNumber"] = most, ["sideId"] = own });

    public Record stacks(string side, string domains, int least = 1, int most = 99) => set("targetType", "CET_Stacks").with(set("stackSelection", stackFilter(side, domains, least, most)));

    public Record stackFilter(string side, string domains, int least = 1, int most = 99) => new()
    {
        ["stacksSide"] = book.side(side),
        ["minSize"] = least,
        ["maxSize"] = most,
        ["restrictedToDomains"] = Map.MapPlan.list(domains),
    };

    const string fieldTroops = "infantry, guard, levy, fusiliers, freebooters, militia, cavalry, guns, train, engineers, marines";

    /// <summary>Armies with field troops. Leaders, supply columns, fortress guns and sky guns alone are no army. The troops of all nations
    /// are listed, because a nation can join the side during the war.</summary>
    public Record armies(string side) => set("targetType", "CET_Stacks").with(
        set("stackSelection", stackFilter(side, "Land").with(new() { ["unitsToContain"] = book.unitsOf("", fieldTroops), ["unitsToContainOption"] = "AnyOption" })));

    public Record units(params IEnumerable<string> ids) => set("targetType", "CET_Units").with(set("unitSelection", new Record { ["combatUnits"] = ids.ToList() }));
    public IEnumerable<string> all(string power, string kinds) => book.unitsOf(power, kinds);
    public Record unitsNamed(string names) => units(Map.MapPlan.list(names).Select(book.unit));
    public Record unitsOf(string power, string kinds = "") => units(book.unitsOf(power, kinds));

    /// <summary>Units in the current battle, of `SideSelf` or `SideOpponent`. `roles` can limit them.</summary>
    public Record engaged(string whose, string roles = "")
    {
        Record filter = new() { ["targetStack"] = whose, ["categories"] = new[] { "Combat" } };
        if (roles != "") filter["roles"] = Map.MapPlan.list(roles);
        return set("targetType", "CET_UnitsEngagedInBattle").with(set("engagedUnitsSelection", filter));
    }

    /// <summary>Stacks of any side.</summary>
    public static Record anyStacks(string domains) => set("targetType", "CET_Stacks").with(
        set("stackSelection", new Record { ["minSize"] = 1, ["maxSize"] = 99, ["restrictedToDomains"] = Map.MapPlan.list(domains) }));

    public Record towns(string names) => set("targetType", "CET_Structures").with(set("structureSelection", townFilter(names)));
    public Record townFilter(string names) => new() { ["structuresIds"] = ids(names) };
    public Record onSide(string key, string side) => set(key, book.side(side));
    public Record onSides(string key, string sides) => set(key, Map.MapPlan.list(sides).Select(book.side).ToList());

    // The ids of things, by their names.
    public string unit(string name) => book.unit(name);
    public string region(string name) => book.region(name);
    public string nation(string name) => book.nation(name);
    public string structure(string name) => book.structure(name);
    public string aim(string name) => book.id("condition", name);
    public List<string> sides(string names) => [.. Map.MapPlan.list(names).Select(book.side)];
    public Record cards(string names) => set("cardIds", Map.MapPlan.list(names).Select(book.card).ToList());

    /// <summary>Reads "side: area, side: area": where the units of each side go when they must leave.</summary>
    public Record expelledTo(string places) => set("destinations", Map.MapPlan.list(places).Select(place => place.Split(": "))
        .Select(place => new Record { ["sideId"] = book.side(place[0]), ["destArea"] = place[1] }).ToList());

    // Places.
    public static Record areas(string names) => new() { ["zoneType"] = "Areas", ["areas"] = Map.MapPlan.list(names) };
    public Record regions(string names) => new() { ["zoneType"] = "Regions", ["regions"] = Map.MapPlan.list(names).Select(book.region).ToList() };
    public static Record only(Record zone) => new() { ["restrZone"] = true, ["zone"] = zone };
    public static Record inRegions(Record zone, bool held = false, bool free = false) =>
        new() { ["locationType"] = "Regions", ["zone"] = zone, ["mustBeControlled"] = held, ["mustBeEnnemyFree"] = free };
    public Record inTowns(string names, bool held = false) => new() { ["locationType"] = "Structures", ["structures"] = townFilter(names), ["mustBeControlled"] = held };

    // How long an effect lasts.
    public static Record thisTurn => lasting("ThisGameTurn");
    public static Record thisPlayerTurn => lasting("ThisPlayerTurn");
    public static Record thisBattle => lasting("ThisBattle");
    public static Record firstRound => lasting("ThisBattle1stRound");
    public static Record forGood => lasting("Permanent");
    public static Record turns(int number) => set("duration", new Record { ["type"] = "CED_SpecifiedNumberOfTurns", ["numberTurns"] = number });
    public static Record whileDieShows(int from, int to) => set("duration", new Record { ["type"] = "CED_ThisGameTurnThenRoll", ["minRoll"] = from, ["maxRoll"] = to });
    public Record nextTurnsOf(string sides) =>
        set("duration", new Record { ["type"] = "CED_NextSpecifiedPlayersTurns", ["sideIds"] = Map.MapPlan.list(sides).Select(book.side).ToList() });
    static Record lasting(string type) => set("duration", new Record { ["type"] = "CED_" + type });

    // How much an effect changes.
    public static Record add(int value) => change("Add", value);
    public static Record percent(int value) => change("AddPercentage", value);
    public static Record addBetween(int least, int most) => set("valueChange", new Record { ["type"] = "RandomAdd", ["minimum"] = least, ["maximum"] = most });
    static Record change(string type, int value) => set("valueChange", new Record { ["type"] = type, ["value"] = value });

    // When a card can be played, and how it comes into the hand.
    public static Record when(params Record[] conditions) => set("conditions", conditions);
    public static Record either(params Record[] conditions) => when(conditions).with(set("conditionsOp", "AnyCondition"));
    static Record condition(string kind, Record parameters) => new() { ["type"] = "CC_" + kind, ["conditionParameters"] = parameters };
    public static Record attacking => condition("PlayerRole", set("role", "Attacker"));
    public static Record defending => condition("PlayerRole", set("role", "Defender"));
    public static Record inTurns(int first, int last) => condition("TurnNumber", new() { ["firstTurn"] = first, ["lastTurn"] = last });
    public static Record tensionFrom(int least) => condition("TensionIndex", new() { ["minTI"] = least, ["maxTI"] = 999 });
    public static Record tensionUpTo(int most) => condition("TensionIndex", new() { ["minTI"] = 0, ["maxTI"] = most });
    public Record onGround(string terrains) => condition("BattleInZone", new()
    {
        ["anywhere"] = true,
        ["onSpecTerrains"] = true,
        ["terrainTypes"] = Map.MapPlan.list(terrains).Select(name => book.id("terrain", name)).ToList(),
    });
    public Record fighting(IEnumerable<string> ids) => condition("UnitInBattle", ofUnits(ids, "AnyOption"));
    public Record alive(string unit) => condition("UnitExistence", ofUnits([book.unit(unit)], "AllOptions"));
    public Record onMap(IEnumerable<string> ids) => condition("UnitExistence", ofUnits(ids, "AnyOption"));
    public Record standing(string unit, string region) => condition("UnitExistence", ofUnits([book.unit(unit)], "AllOptions")
        .with(new() { ["withLocCondition"] = true, ["locType"] = "Regions", ["zone"] = regions(region) }));
    static Record ofUnits(IEnumerable<string> ids, string how) => new() { ["unitSelection"] = new Record { ["combatUnits"] = ids.ToList() }, ["operator"] = how };
    public Record withNations(string names) =>
        condition("NationsInBattle", new() { ["side"] = "SideSelf", ["nationIds"] = Map.MapPlan.list(names).Select(book.nation).ToList(), ["condition"] = "AnyOption" });
    public Record against(string sides) => condition("OpponentIdentity", onSides("sideIds", sides));
    public Record besieged(string towns, string by) =>
        condition("BesiegedStructure", new() { ["structIds"] = ids(towns), ["operator"] = "AnyOption", ["besiegerIds"] = sides(by) });
    public Record burnt(string town) => condition("StructureExistence", new() { ["structIds"] = ids(town), ["operator"] = "NoneOption" });
    public Record holding(string towns) =>
        condition("MapControl", new() { ["sideId"] = own, ["locType"] = "Structures", ["structures"] = ids(towns), ["operator"] = "AllOptions" });
    public Record holdingAnyOf(string land) =>
        condition("MapControl", new() { ["sideId"] = own, ["locType"] = "Regions", ["zone"] = regions(land), ["operator"] = "AnyOption" });
    public Record notHolding(string side, string region) =>
        condition("MapControl", new() { ["sideId"] = book.side(side), ["locType"] = "Regions", ["zone"] = regions(region), ["operator"] = "NoneOption" });
    public Record played(string card) => condition("PlayedCards", cards(card).with(set("operator", "AllOptions")));
    public Record owning(int crowns) =>
        condition("ResourceLevel", new() { ["sideId"] = own, ["inRange"] = true, ["minLevel"] = crowns, ["maxLevel"] = 9999, ["resourceType"] = "Gold" });
    public Record richerThan(string side) => condition("ResourceLevel", aheadOf(side).with(set("resourceType", "Gold")));
    public Record leading(string side) => condition("VPLevel", aheadOf(side));
    Record aheadOf(string side) => new() { ["sideId"] = own, ["compOp"] = "MoreThanOtherSide", ["compSideIds"] = sides(side) };
    List<string> ids(string towns) => [.. Map.MapPlan.list(towns).Select(book.structure)];

    /// <summary>The effects that a card has instead if its conditions are not met.</summary>
    public static Record otherwise(params Record[] effects) => set("altEffects", effects);
    public static Record once => new() { ["discardMode"] = "DiscOneShot", ["redTitle"] = true };
    public static Record fromTurn(int first, int last = 0) => new() { ["inDeckDuringTurnRange"] = true, ["firstTurn"] = first, ["lastTurn"] = last };
    public static Record onTurn(int turn) => new() { ["forceDrawOnTurn"] = true, ["forcedDrawTurn"] = turn };
    public static Record atTension(int least, int most) => new() { ["inDeckIfTIInRange"] = true, ["minTI"] = least, ["maxTI"] = most };
    public static Record inHand => set("inHandAtStart", true);
}
