namespace Orvane.Rules;

/// <summary>A scenario contains the definition of a unit and its state at the start. A save contains only its current state, and is read
/// into the unit that the scenario has created.</summary>
public partial class QV_Unit
{
    public QV_Unit() { }

    /// <summary>Creates a unit of which only the id is known, for example as a placeholder until all files are read.</summary>
    public QV_Unit(Guid id)
        : base(id) { }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        if (nation?.hasValidID() == true)
            record["nationId"] = nation.id.ToString();
        if (lastHost?.hasValidID() == true)
            record["TransporterId"] = lastHost.id.ToString();
        if (modificatorCount > 0)
            record["bonus"] = modificatorList.toDictionary();
        if (lastMovementPath is { count: > 0 } path)
            record["lastMovementPath"] = path.toList.ConvertAll(region => region.id.ToString());
        if (transportedUnits is { isEmpty: false } load)
            record["unitLoadedUnits"] = load.toList();
        record["shotsFired"] = shotsFired;
        record["stepsCurrent"] = stepsCurrent;
        record["inPanic"] = isInPanic;
        record["isDead"] = isDead;
        record["insideStructure"] = insideStructure;
        record["insideTransport"] = insideTransport;
        if (isGenericLeader)
            record["isGenericLeader"] = true;
        record["poolStatus"] = poolStatus.ToString();
        record["trenchLevel"] = entrenchedLevel().ToString();
        record["isHidden"] = hidden;
        record["searchBonus"] = searchBonus;
        record["bombing"] = isBombing;
        record["canBeBought"] = canBeBought;
        return record;
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        bool readBefore = alreadyLoaded;
        base.fromDictionary(dictionary);

        isInProduction = false; // set by the slot that builds the unit
        readReferences(dictionary);
        readTexts(dictionary);
        readNumbers(dictionary);
        readAbilities(dictionary);
        readModifiers(dictionary, readBefore);
        readDomains(dictionary);
        readLoad(dictionary);
        readCategory(dictionary);
        return true;
    }

    void readReferences(Dictionary<string, object?> record)
    {
        nation = new QV_Nation(ParserUtil.getGuidFromDict(record, "nationId", Guid.Empty));
        if (ParserUtil.has(record, "convertInto"))
            convertInto = new QV_Unit(ParserUtil.getGuidFromDict(record, "convertInto", Guid.Empty));
        // `lastHost` must become null if the save does not contain this key, because the unit may have left the structure or transporter
        // where it was in the scenario.
        lastHost = ParserUtil.has(record, "TransporterId")
            ? new QV_CoreModel(ParserUtil.getGuidFromDict(record, "TransporterId", Guid.Empty))
            : null;

        if (ParserUtil.getGuidListFromDict(record, "lastMovementPath") is { Count: > 0 } path)
            lastMovementPath = new QV_RegionList(path.ConvertAll(id => new QV_Region(id)));

        if (killerSideGains == null && ParserUtil.getFromDict<List<object?>>(record, "killerSideGains") is { } gains)
        {
            killerSideGains = [];
            foreach (var one in gains)
            {
                var gain = new UnitEliminationGains();
                if (gain.fromDictionary(one as Dictionary<string, object?>))
                    killerSideGains.Add(gain);
            }
        }
    }

    void readTexts(Dictionary<string, object?> record)
    {
        shortName = ParserUtil.getStringFromDict(record, "shortName", shortName);
        description = ParserUtil.getStringFromDict(record, "description", description);
        stamp = ParserUtil.getPathFromDict(record, "stamp", stamp);
        unitHeavyIcon = ParserUtil.getPathFromDict(record, "unitHeavyIcon", unitHeavyIcon);
        unitRoleIcon = ParserUtil.getPathFromDict(record, "unitRoleIcon", unitRoleIcon);
        unitSuicideIcon = ParserUtil.getPathFromDict(record, "unitSuicideIcon", unitSuicideIcon);
        unitInfoIcon = ParserUtil.getPathFromDict(record, "unitInfoIcon", unitInfoIcon ?? "");
        deathSounds = ParserUtil.getStringListFromDict(record, "deathSounds", deathSounds);
        fightSounds = ParserUtil.getStringListFromDict(record, "fightSounds", fightSounds);
        moveSounds = ParserUtil.getStringListFromDict(record, "moveSounds", moveSounds);
        panicSounds = ParserUtil.getStringListFromDict(record, "panicSounds", panicSounds);
    }

    void readNumbers(Dictionary<string, object?> record)
    {
        int read(string key, int current) => ParserUtil.getInt32FromDict(record, key, current);

        pMoralFactor = read("moraleFactor", pMoralFactor);
        pMoralFactorAltered = read("moralFactorAltered", pMoralFactorAltered);
        pMoveRange = ParserUtil.getDoubleFromDict(record, "movementFactor", pMoveRange);
        pMoveRangeAltered = ParserUtil.getDoubleFromDict(record, "movementFactorAltered", pMoveRangeAltered);
        stepsMax = read("steps", stepsMax);
        stepsCurrent = read("stepsCurrent", stepsCurrent);
        shotsFired = read("shotsFired", shotsFired);
        damagePerHit = read("damagePerHit", damagePerHit);
        damageIfPanic = read("damageIfPanic", damageIfPanic);
        transportCapacity = read("transportCapacity", transportCapacity);
        transportCost = read("transportCost", transportCost);
        maintenanceCostReduction = read("maintenanceCostReduction", maintenanceCostReduction);
        onKilledVPLoss = read("onKillSideVPLoss", onKilledVPLoss);
        onKilledGoldLoss = read("onKillSideGoldLoss", onKilledGoldLoss);
        onSurvivalVPGain = read("onSurvivalVPGain", onSurvivalVPGain);
        if (ParserUtil.getFromDict<Dictionary<string, object?>>(record, "productionCost") is { } cost)
        {
            pProductionCost = new BasicResources();
            pProductionCost.fromDictionary(cost);
        }
    }

    void readAbilities(Dictionary<string, object?> record)
    {
        bool read(string key, bool current) => ParserUtil.getBooleanFromDict(record, key, current);

        isBombing = read("bombing", isBombing);
        isElectronicWarfare = read("isElectronicWarfare", isElectronicWarfare);
        isHelicopter = read("isHelicopter", isHelicopter);
        pIsElite = read("isElite", pIsElite);
        isGuard = read("isGuard", isGuard);
        isHeavy = read("isHeavy", isHeavy);
        isAntiHeavy = read("isAntiHeavy", isAntiHeavy);
        isAntiCavalry = read("isAntiCavalry", isAntiCavalry);
        isMissile = read("isMissile", isMissile);
        isSupplyDependant = read("isSupplyDependant", isSupplyDependant);
        destroyAfterAttack = read("isSuicide", destroyAfterAttack);
        isGenericLeader = read("isGenericLeader", isGenericLeader);
        hasCamouflage = read("hasCamouflage", hasCamouflage);
        infiniteMovement = read("infiniteMovement", infiniteMovement);
        successAttackIsPanic = read("successAttackIsPanic", successAttackIsPanic);
        successAttackIsLoss = read("successAttackIsLost", successAttackIsLoss);
        pCanBreakthrough = read("canBreakthrough", pCanBreakthrough);
        pCanBreakthroughAltered = read("canBreakthroughAltered", pCanBreakthroughAltered);
        pCanAccompanyBreakthrough = read("canAccompanyBreakthrough", pCanAccompanyBreakthrough);
        isAirInterceptor = read("isAirInterceptor", isAirInterceptor);
        isNavalInterceptor = read("isNavalInterceptor", isNavalInterceptor);
        canBeDropped = read("canBeDropped", canBeDropped);
        keepCamouflageOnAttack = read("keepCamouflageOnAttack", keepCamouflageOnAttack);
        isBunker = read("isBunker", isBunker);
        isSupply = read("isSupply", isSupply);
        isAntiAircraft = read("isAntiAircraft", isAntiAircraft);
        isAircraftCarrier = read("isAircraftCarrier", isAircraftCarrier);
        isDecoy = read("isDecoy", isDecoy);
        isInPanic = read("inPanic", isInPanic);
        isAmphibious = read("isAmphibious", isAmphibious);
        pCanFly = read("canFly", pCanFly);
        canBeBought = read("canBeBought", canBeBought);
        isStealth = read("isStealth", isStealth);
        isSubmarine = read("isSubmarine", isSubmarine);
        isAntiSubmarine = read("isAntiSubmarine", isAntiSubmarine);
        produceEverywhere = read("produceEverywhere", produceEverywhere);
        insideStructure = read("insideStructure", insideStructure);
        insideTransport = read("insideTransport", insideTransport);
    }

    /// <summary>Reads the modifiers. A save lists all of them, including those of the scenario, so the old ones are removed first. Some
    /// states have a key of their own as well as a modifier in the list. Such a key is used only if it differs from the list, otherwise
    /// every load would add another modifier.</summary>
    void readModifiers(Dictionary<string, object?> record, bool readBefore)
    {
        if (readBefore)
            modificatorList.clear(force: true);
        modificatorList.fromDictionary(ParserUtil.getFromDict<Dictionary<string, object?>>(record, "bonus"));

        if (ParserUtil.getBooleanFromDict(record, "isHidden", hidden) is var isHidden && isHidden != hidden)
            hidden = isHidden;
        if (ParserUtil.getBooleanFromDict(record, "searchBonus", searchBonus) is var searches && searches != searchBonus)
            searchBonus = searches;
        if (ParserUtil.getBooleanFromDict(record, "siegeBonus", siegeBonus) is var besieges && besieges != siegeBonus)
            siegeBonus = besieges;

        var level = ParserUtil.getEnumFromDict(record, "trenchLevel", entrenchedLevel());
        if (level == entrenchedLevel())
            return;
        setEntrenched(false);
        if (level == TrenchLevelType.None)
            return;
        mark(
            level switch
            {
                TrenchLevelType.Low => ModificatorEffectType.EntrenchedLow,
                TrenchLevelType.Medium => ModificatorEffectType.EntrenchedMedium,
                _ => ModificatorEffectType.EntrenchedHigh,
            },
            ModificatorType.Alteration,
            "Unit_Entrenched_Malus_Title",
            1
        );
    }

    void readDomains(Dictionary<string, object?> record)
    {
        readAttack(record, "attackDomains", addCombatDomain);
        readDefense(record, "defenseDomains", addDefenseDomain);
        readAttack(record, "attackDomainsAltered", addCombatDomainAltered);
        readDefense(record, "defenseDomainsAltered", addDefenseDomainAltered);

        if (listOf(record, "unitMoveDomains", DomainType.None) is { } moveDomains)
        {
            pMoveDomains = [];
            foreach (var domain in moveDomains)
                addMoveDomain(domain, setMain: false);
        }
        var main = mainMoveDomain is DomainType.None or DomainType.All ? pMoveDomains?.FirstOrDefault() ?? DomainType.None : mainMoveDomain;
        mainMoveDomain = ParserUtil.getEnumFromDict(record, "mainMoveDomain", main);

        if (listOf(record, "transportableDomains", DomainType.None) is { } carried)
        {
            pTransportableDomains = [];
            carried.ForEach(addTransportableDomain);
        }
        if (listOf(record, "transportableInDomains", DomainType.None) is { } carriers)
        {
            pTransportableInDomains = [];
            carriers.ForEach(addTransportableInDomain);
        }
        authorizedLocomotion = listOf(record, "authorizedLocomotion", LocomotionType.None) ?? authorizedLocomotion;
    }

    static void readAttack(Dictionary<string, object?> record, string key, Action<DomainType, int, int, bool, bool> add)
    {
        foreach (var entry in entries(record, key))
        {
            int attack = ParserUtil.getInt32FromDict(entry, "attack", 0);
            add(
                ParserUtil.getEnumFromDict(entry, "domain", DomainType.None),
                attack,
                attack,
                ParserUtil.getBooleanFromDict(entry, "canFight", false),
                ParserUtil.getBooleanFromDict(entry, "isLeader", false)
            );
        }
    }

    static void readDefense(Dictionary<string, object?> record, string key, Action<DomainType, int> add)
    {
        foreach (var entry in entries(record, key))
            add(ParserUtil.getEnumFromDict(entry, "domain", DomainType.None), ParserUtil.getInt32FromDict(entry, "defense", 0));
    }

    static IEnumerable<Dictionary<string, object?>> entries(Dictionary<string, object?> record, string key) =>
        (ParserUtil.getFromDict<List<object?>>(record, key) ?? []).OfType<Dictionary<string, object?>>();

    /// <summary>Reads a list of names. Null if the key is missing. Any other value than a list throws an
    /// exception, and the whole file is refused.</summary>
    static List<E>? listOf<E>(Dictionary<string, object?> record, string key, E unknown)
        where E : struct, Enum
    {
        if (!ParserUtil.find(record, key, out var value))
            return null;
        if (value is not List<object?> names)
        {
            ReadingNotes.current?.misread(value, "which is no list");
            throw new FormatException($"\"{key}\" is no list");
        }
        return names.ConvertAll(name => EnumTypes.str2EnumType(name?.ToString(), unknown));
    }

    void readLoad(Dictionary<string, object?> record)
    {
        if (ParserUtil.find(record, "unitUntransportableUnits", out var refused))
            readStack(pUntransportableUnits ??= new(), refused);

        unloadTransportedUnits();
        if (ParserUtil.find(record, "unitLoadedUnits", out var loaded))
            readStack(transportedUnits ??= new(), loaded);
    }

    static void readStack(QV_UnitStack stack, object? value)
    {
        if (value is Dictionary<string, object?> wrapped)
            stack.fromDictionary(wrapped);
        else
            stack.fromList(value as IEnumerable<object?>);
    }

    void readCategory(Dictionary<string, object?> record)
    {
        poolStatus = ParserUtil.getEnumFromDict(record, "poolStatus", poolStatus);
        if (!ParserUtil.has(record, "poolStatus"))
            poolStatus = ParserUtil.getBooleanFromDict(record, "availableAtStart", false)
                ? UnitStatusType.In_Force_Pool
                : UnitStatusType.Not_Available;

        category = ParserUtil.getEnumFromDict(record, "category", category);
        role = ParserUtil.getEnumFromDict(record, "role", role);
        leaderRank = ParserUtil.getEnumFromDict(record, "leaderRank", leaderRank);
        leaderHierarchy = ParserUtil.getEnumFromDict(record, "leaderHierarchy", leaderHierarchy);

        // Leaders need a second strength point, because they can be wounded.
        if (isLeader && stepsMax <= 1)
            stepsMax = stepsCurrent = 2;
    }

    /// <summary>Replaces the placeholders that were read from the file by the registered objects.</summary>
    public void updateIdModels(ScenarioController? sc)
    {
        if (sc == null)
            return;

        nation = sc.nationSides.nationFor(nation?.id ?? Guid.Empty);
        if (nation == null)
            poolStatus = UnitStatusType.Not_Available;

        pUntransportableUnits?.updateIdModels(sc);
        if (lastHost?.hasValidID() == true)
            lastHost = sc.units[lastHost.id] ?? (QV_CoreModel?)sc.structures[lastHost.id];
        boardAgain(sc);

        convertInto = sc.units.registered(convertInto);
        if (lastMovementPath is { count: > 0 } path)
        {
            var known = path.toList.ConvertAll(region => sc.regions[region.id]).OfType<QV_Region>().ToList();
            lastMovementPath = known.Count > 0 ? new QV_RegionList(known) : null;
        }
        killerSideGains?.ForEach(gain => gain.updateIdModels(sc));
    }

    void boardAgain(ScenarioController sc)
    {
        if (transportedUnits is not { } listed)
            return;
        transportedUnits = new();
        foreach (var placeholder in listed)
        {
            if (sc.units[placeholder.id] is not { } unit || transportedUnits.contains(unit))
                continue;
            // Units that carry each other would cause endless loops.
            if (unit == this || unit.carries(this))
            {
                Debugger.LogError($"{unit.name} is aboard {name}, which is aboard {unit.name}");
                continue;
            }
            // The scenario may have changed since the war was saved. The unit stays aboard all the
            // same, because otherwise it would be nowhere.
            if (!canTransport(unit))
                Debugger.LogWarning($"{unit.name} is aboard {name}, which should not carry it");
            // A unit that arrives later, together with its ship, must stay off the map.
            bool isWaiting = unit.poolStatus == UnitStatusType.Not_Available;
            board(unit);
            transportedUnits.addInOrder(unit);
            if (isWaiting)
                unit.poolStatus = UnitStatusType.Not_Available;
        }
    }
}
