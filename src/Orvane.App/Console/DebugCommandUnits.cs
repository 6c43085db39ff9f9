namespace Orvane.App;

/// <summary>Commands that show and change units. Most of them name units by their ids.</summary>
sealed class DebugCommandUnits(GameScene game)
{
    const string ids = " <unitID1, unitID2, ...>";

    ScenarioController sc => game.sc;

    QV_Unit? unit(string word) => Guid.TryParse(word, out var id) ? sc.units[id] : null;

    static string notFound(string word) => $"ID {word} - Not Found...\n";

    static bool lacksUnits(string[] words) => words.Length < 2 || words.asksForUsage();

    /// <summary>Returns a text with one line for each unit whose id was typed. `line` returns the line for a unit.</summary>
    CommandResult describe(string[] words, string message, Func<string, QV_Unit, string> line) =>
        lacksUnits(words)
            ? CommandResult.usage(words, ids)
            : CommandResult.ok(
                message,
                string.Concat(words.Skip(1).Select(word => unit(word) is { } found ? line(word, found) : notFound(word)))
            );

    public CommandResult showModificatorList(string[] words) =>
        describe(words, "Modificator List : ", (word, unit) =>
            $"ID {word} - Name {unit.name}\n" + string.Concat(unit.modificatorList.list.Select(modificator => modificator + "\n"))
        );

    public CommandResult infosUnit(string[] words) =>
        describe(words, "Infos Unit : ", (_, unit) => $"\n{new string('*', 47)}\n{unit.log()}");

    public CommandResult categories(string[] words)
    {
        if (lacksUnits(words))
            return CommandResult.usage(words, ids.TrimStart());
        var stack = new QV_UnitStack().addUnit(words.Skip(1).Select(unit).OfType<QV_Unit>());
        return CommandResult.ok(
            "Unit with category "
                + string.Join(
                    "/ ",
                    from category in (UnitCategoryType[])[UnitCategoryType.Combat, UnitCategoryType.Support, UnitCategoryType.Leader]
                    select $"{category} : {stack.withCategory(category).count}"
                )
        );
    }

    /// <summary>Applies a change to each unit whose id was typed, and removes the units that die from it.</summary>
    CommandResult act(IEnumerable<string> words, string done, Action<QV_Unit> deed)
    {
        var complaints = "";
        int count = 0;
        foreach (string word in words)
            if (unit(word) is { } found)
            {
                count++;
                suffer(found, deed);
            }
            else if (!Guid.TryParse(word, out _))
                complaints += notFound(word);
        return CommandResult.ok($"{count} unit(s) {done}", complaints);
    }

    void suffer(QV_Unit unit, Action<QV_Unit> deed)
    {
        bool wasAlive = !unit.isDead;
        var place = sc.regions.regionWith(unit, true, true);
        deed(unit);
        if (!unit.isDead || !wasAlive)
            return;
        sc.removeDeadUnits();
        sc.lookAgainAt(place);
        (sc.phases.current as ZUN_MovementPhase)?.onMoveEnded(new(unit), sc);
    }

    public CommandResult killUnits(string[] words) =>
        lacksUnits(words)
            ? CommandResult.usage(words, ids)
            : act(words.Skip(1), "killed", unit => sc.units.killUnit(unit, UnitDamageCause.Debug, Guid.Empty));

    public CommandResult shotUnits(string[] words)
    {
        if (lacksUnits(words))
            return CommandResult.usage(words, " <NbHits>" + ids);
        return DebugCommandDefs.isNumber(words[1], out int hits) ? act(words.Skip(2), "shot", unit =>
            {
                if (hits > 0)
                    sc.units.hitUnit(unit, UnitDamageCause.Debug, Guid.Empty, hits);
            }) : CommandResult.warning($"{words[1]} is not an integer.");
    }

    public CommandResult supplyUnits(string[] words)
    {
        if (lacksUnits(words))
            return CommandResult.usage(words, " <0/1>" + ids);
        if (!DebugCommandDefs.isNumber(words[1], out int value))
            return CommandResult.warning($"{words[1]} is not an integer.");
        if (value is not (0 or 1))
            return CommandResult.warning($"{words[1]} must be 0 or 1.");
        int patience = sc.current!.turnsSurvivedWithoutSupply;
        return act(words.Skip(2), value == 1 ? "supplied" : "unsupplied", unit =>
            sc.units.setSupplied(unit, value == 1, sc.currentTurn, patience, sc.regions.regionWith(unit, true, true))
        );
    }

    public CommandResult addMoveRange(string[] words)
    {
        if (words.Length < 3 || words.asksForUsage())
            return CommandResult.usage(words, " <moveCount>" + ids);
        if (!DebugCommandDefs.isNumber(words[1], out int count))
            return CommandResult.warning($"<moveCount> must be an number (not {words[1]})");
        var bonus = new Modificator(
            ModificatorEffectType.GenericMoveModifier,
            ModificatorType.Bonus,
            ModificatorDurationType.Permanent,
            "Move Bonus",
            count,
            isInternal: true
        );
        foreach (var unit in words.Skip(2).Select(unit).OfType<QV_Unit>())
            unit.addModificator(bonus);
        return CommandResult.ok(
            $"Move range modified : +{count}",
            string.Concat(words.Skip(2).Where(word => unit(word) == null).Select(notFound))
        );
    }

    public CommandResult addUnit(string[] words)
    {
        if (words.Length < 6 || words.asksForUsage())
            return CommandResult.usage(
                words,
                " <Count> <UC|US|UL> <A|L|S> <A|E> <RegionName> \n - UC/US/UL : Combat/Support/Leader Unit\n - A/L/S : Air/Land/Sea \n - A/E : Allied/Enemy"
            );
        UnitCategoryType? category = words[2] switch
        {
            "UC" => UnitCategoryType.Combat,
            "US" => UnitCategoryType.Support,
            "UL" => UnitCategoryType.Leader,
            _ => null,
        };
        if (category == null)
            return CommandResult.warning("Unit categorie type should be in <UC|US|UL>");
        DomainType? domain = words[3] switch
        {
            "A" => DomainType.Air,
            "L" => DomainType.Land,
            "S" => DomainType.Sea,
            _ => null,
        };
        if (domain == null)
            return CommandResult.warning("Unit domain should be in <A|L|S>");
        if (words[4] is not ("A" or "E"))
            return CommandResult.warning("Unit should be Allied or Enemy <A|E>");
        var own = sc.players.current?.nationSide;
        var side = words[4] == "A" ? own : sc.nationSides.enemy(own);
        if (Array.Find(sc.regions.regions, region => region.isNamed(words[5])) is not { } place)
            return CommandResult.warning("Region name is not valid");
        if (!DebugCommandDefs.isNumber(words[1], out int count))
            return CommandResult.warning("Count must be an integer");

        var units = pick(count, category.Value, domain.Value, side);
        if ((place.firstAlliedAnchorUnit(side, DomainType.All) ?? place.firstFreeAnchorUnit()) is not { } slot)
            return CommandResult.error("Error when adding units");
        station(units, slot, place);
        return CommandResult.ok($"Added {units.count} unit(s), domain {domain}, category {category}, side {side?.name}");
    }

    // The largest number of random choices that `pick` makes. Without this limit, a very large number in the command would keep the program
    // busy for a long time.
    const int mostPicks = 10_000;

    QV_UnitStack pick(int count, UnitCategoryType category, DomainType domain, QV_NationSide? side)
    {
        var units = new QV_UnitStack();
        var fitting = sc.units.withSide(side)?.withCategory(category).withMoveDomain(domain) ?? new();
        for (int i = 0; i < Math.Min(count, mostPicks) && units.count < fitting.count; i++)
            if (fitting.randomUnit() is { isDead: false } picked)
                units.addUnit(picked);
        return units;
    }

    /// <summary>Moves units to a place on the map. They may come from another stack, a town or a ship, or may not have been delivered
    /// yet.</summary>
    void station(QV_UnitStack units, RegionAnchorUnit slot, QV_Region place)
    {
        QV_Region[] left = [.. units.toUnit().Select(unit => sc.regions.regionWith(unit, true, true)).OfType<QV_Region>().Distinct()];
        // Units that are for sale or still being built are taken out of the purchase first. Otherwise they would be delivered a second
        // time.
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        purchase.withdraw(sc, units);
        // Units that are aboard a ship which is moved too stay aboard.
        units.removeAll(unit => sc.units.getTransporter(unit) is { } carrier && units.contains(carrier));
        sc.place(units, slot);
        foreach (var region in left.Append(place).Distinct())
            sc.lookAgainAt(region);
    }
}
