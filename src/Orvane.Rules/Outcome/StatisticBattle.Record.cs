namespace Orvane.Rules;

public sealed partial class StatisticBattle
{
    public Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = [];
        StatisticRecord.writeId(record, "region", region);
        record["cfModDef"] = cfModifierDefender;
        record["deathDef"] = deathCountDefender;
        record["panicDef"] = panicCountDefender;
        record["stepsLostDef"] = stepsLostCountDefender;
        record["cfModAtk"] = cfModifierAttacker;
        record["deathAtk"] = deathCountAttacker;
        record["panicAtk"] = panicCountAttacker;
        record["stepsLostAtk"] = stepsLostCountAttacker;
        record["vp"] = battleVP;
        if (pointsInParts is { } points && points != BattlePoints.none)
            record["vpParts"] = new List<int> { points.steps, points.leader, points.largeEnemy, points.cards };
        record["winner"] = winner;
        record["loserRouted"] = loserRouted;
        record["domain"] = domain;
        record["battleType"] = battleType;
        record["breakthrough"] = isBreakthrough;
        StatisticRecord.writeChange(record, "atkSRTRegion", atkSRTRegion);
        StatisticRecord.writeChange(record, "defSRTRegion", defSRTRegion);
        StatisticRecord.writeChange(record, "atkSRTStructure", atkSRTStructure);
        StatisticRecord.writeChange(record, "defSRTStructure", defSRTStructure);
        StatisticRecord.writeGains(record, "atkUEG", atkKilledUnitsGains);
        StatisticRecord.writeGains(record, "defUEG", defKilledUnitsGains);
        if (dices != null)
            record["dices"] = dices;
        StatisticRecord.writeId(record, "attacker", attacker);
        StatisticRecord.writeId(record, "defender", defender);
        StatisticRecord.writeId(record, "connection", connection);
        StatisticRecord.writeId(record, "leaderAtk", leaderAtk);
        StatisticRecord.writeId(record, "leaderDef", leaderDef);
        StatisticRecord.writeIds(record, "cards", playedCards);
        StatisticRecord.writeIds(record, "engaged", engagedUnits?.toUnit());
        if (engagedUnitsInitialSteps is { Count: > 0 })
            record["initialSteps"] = engagedUnitsInitialSteps;
        if (engagedUnitsFinalSteps is { Count: > 0 })
            record["finalSteps"] = engagedUnitsFinalSteps;
        StatisticRecord.writeIds(record, "wounded", woundedUnits?.toUnit());
        StatisticRecord.writeIds(record, "killed", killedUnits?.toUnit());
        StatisticRecord.writeIds(record, "lostAboard", lostAboard?.toUnit());
        StatisticRecord.writeIds(record, "lostInRetreat", lostInRetreat?.toUnit());
        if (witnesses != null)
            record["witnesses"] = StatisticRecord.listed(witnesses);
        return record;
    }

    public bool fromDictionary(Dictionary<string, object?>? record)
    {
        if (record is not { Count: > 0 })
            return false;

        region = new QV_Region(StatisticRecord.readId(record, "region"));
        attacker = new QV_NationSide(StatisticRecord.readId(record, "attacker"));
        defender = new QV_NationSide(StatisticRecord.readId(record, "defender"));
        connection = new RegionConnection(StatisticRecord.readId(record, "connection"));
        leaderAtk = new QV_Unit(StatisticRecord.readId(record, "leaderAtk"));
        leaderDef = new QV_Unit(StatisticRecord.readId(record, "leaderDef"));

        cfModifierDefender = ParserUtil.getInt32FromDict(record, "cfModDef", 0);
        deathCountDefender = ParserUtil.getInt32FromDict(record, "deathDef", 0);
        panicCountDefender = ParserUtil.getInt32FromDict(record, "panicDef", 0);
        stepsLostCountDefender = ParserUtil.getInt32FromDict(record, "stepsLostDef", 0);
        cfModifierAttacker = ParserUtil.getInt32FromDict(record, "cfModAtk", 0);
        deathCountAttacker = ParserUtil.getInt32FromDict(record, "deathAtk", 0);
        panicCountAttacker = ParserUtil.getInt32FromDict(record, "panicAtk", 0);
        stepsLostCountAttacker = ParserUtil.getInt32FromDict(record, "stepsLostAtk", 0);
        battleVP = ParserUtil.getInt32FromDict(record, "vp", 0);
        if (ParserUtil.getIntListFromDict(record, "vpParts") is [var steps, var leader, var largeEnemy, var byCards])
            pointsInParts = new(steps, leader, largeEnemy, byCards);
        loserRouted = ParserUtil.getBooleanFromDict(record, "loserRouted", false);
        isBreakthrough = ParserUtil.getBooleanFromDict(record, "breakthrough", false);
        winner = ParserUtil.getEnumFromDict(record, "winner", BattleRole.None);
        domain = ParserUtil.getEnumFromDict(record, "domain", DomainType.None);
        battleType = ParserUtil.getEnumFromDict(record, "battleType", BattleType.None);

        atkSRTRegion = StatisticRecord.readChange(record, "atkSRTRegion", atkSRTRegion);
        defSRTRegion = StatisticRecord.readChange(record, "defSRTRegion", defSRTRegion);
        atkSRTStructure = StatisticRecord.readChange(record, "atkSRTStructure", atkSRTStructure);
        defSRTStructure = StatisticRecord.readChange(record, "defSRTStructure", defSRTStructure);
        atkKilledUnitsGains = StatisticRecord.readGains(record, "atkUEG", atkKilledUnitsGains);
        defKilledUnitsGains = StatisticRecord.readGains(record, "defUEG", defKilledUnitsGains);

        dices = ParserUtil.getIntListFromDict(record, "dices");
        engagedUnitsInitialSteps = ParserUtil.getIntListFromDict(record, "initialSteps");
        engagedUnitsFinalSteps = ParserUtil.getIntListFromDict(record, "finalSteps");
        playedCards = ParserUtil.getGuidListFromDict(record, "cards")?.ConvertAll(id => new QV_Card(id));
        engagedUnits = StatisticRecord.readStack(record, "engaged");
        woundedUnits = StatisticRecord.readStack(record, "wounded");
        killedUnits = StatisticRecord.readStack(record, "killed");
        lostAboard = StatisticRecord.readStack(record, "lostAboard");
        lostInRetreat = StatisticRecord.readStack(record, "lostInRetreat");
        witnesses = ParserUtil.getGuidListFromDict(record, "witnesses");
        return true;
    }

    /// <summary>Replaces the placeholders that were read from a file by the registered objects. Objects
    /// that no longer exist are dropped.</summary>
    public void updateIdModels(ScenarioController? sc)
    {
        if (sc == null)
            return;

        region = sc.regions.registered(region);
        leaderAtk = sc.units.registered(leaderAtk);
        leaderDef = sc.units.registered(leaderDef);
        attacker = sc.nationSides.registered(attacker);
        defender = sc.nationSides.registered(defender);
        connection = sc.regionsConnections.registered(connection);

        atkSRTRegion = StatisticRecord.bind(atkSRTRegion, sc);
        defSRTRegion = StatisticRecord.bind(defSRTRegion, sc);
        atkSRTStructure = StatisticRecord.bind(atkSRTStructure, sc);
        defSRTStructure = StatisticRecord.bind(defSRTStructure, sc);
        atkKilledUnitsGains.updateIdModels(sc);
        defKilledUnitsGains.updateIdModels(sc);

        Placeholder.resolve(playedCards, id => sc.cards[id]);
        engagedUnits?.updateIdModels(sc);
        woundedUnits?.updateIdModels(sc);
        killedUnits?.updateIdModels(sc);
        lostAboard?.updateIdModels(sc);
        lostInRetreat?.updateIdModels(sc);
    }
}
