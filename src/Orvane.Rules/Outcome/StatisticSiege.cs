namespace Orvane.Rules;

public sealed class StatisticSiege
{
    public QV_Region? region { get; set; }
    public QV_Structure? structure { get; set; }
    public int deathCountDefender { get; set; }
    public int deathCountAttacker { get; set; }
    public int victoryPointWinner { get; set; }
    public int victoryPointLoser { get; set; }
    public SideResourcesTension atkResourcesTensionChanges { get; set; } = new(SideResourcesTensionType.Structure);
    public SideResourcesTension defResourcesTensionChanges { get; set; } = new(SideResourcesTensionType.Structure);
    public UnitEliminationGains atkKilledUnitsGains { get; set; } = new(null, null);
    public UnitEliminationGains defKilledUnitsGains { get; set; } = new(null, null);
    public int diceResult { get; set; }

    /// <summary>The structure falls if the die shows this value or less.</summary>
    public int defenseValue { get; set; }

    public QV_NationSide? attacker { get; set; }
    public QV_NationSide? defender { get; set; }

    /// <summary>Whether the besieger took the structure.</summary>
    public bool isSuccess { get; set; }

    /// <summary>Whether the die decided the siege. False when the structure was certain to fall, or certain to hold, whatever the die
    /// showed.</summary>
    public bool isDecidedByDie => defenseValue is >= 0 and < SharedData.diceMaxValue && isSuccess == diceResult <= defenseValue;

    public QV_UnitStack? engagedUnits { get; set; }

    public QV_NationSide? winnerSide => isSuccess ? attacker : defender;
    public QV_NationSide? loserSide => isSuccess ? defender : attacker;

    public void setSRT(IEnumerable<SideResourcesTension>? changes)
    {
        foreach (var change in changes ?? [])
        {
            if (change.side == null || change.type != SideResourcesTensionType.Structure)
                continue;
            if (change.side.Equals(attacker))
                atkResourcesTensionChanges = change;
            else if (change.side.Equals(defender))
                defResourcesTensionChanges = change;
        }
    }

    public void setKilledUnitGains(UnitEliminationGains gains)
    {
        // Passes all gains to both totals, because each total ignores the gains of the other side.
        atkKilledUnitsGains.add(gains);
        defKilledUnitsGains.add(gains);
    }

    public Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> record = [];
        StatisticRecord.writeId(record, "region", region);
        StatisticRecord.writeId(record, "structure", structure);
        record["deathAtk"] = deathCountAttacker;
        record["deathDef"] = deathCountDefender;
        record["vpLoser"] = victoryPointLoser;
        record["vpWinner"] = victoryPointWinner;
        record["diceResult"] = diceResult;
        record["defenseValue"] = defenseValue;
        StatisticRecord.writeChange(record, "atkSRT", atkResourcesTensionChanges);
        StatisticRecord.writeChange(record, "defSRT", defResourcesTensionChanges);
        StatisticRecord.writeGains(record, "atkUEG", atkKilledUnitsGains);
        StatisticRecord.writeGains(record, "defUEG", defKilledUnitsGains);
        StatisticRecord.writeId(record, "attacker", attacker);
        StatisticRecord.writeId(record, "defender", defender);
        StatisticRecord.writeIds(record, "engaged", engagedUnits?.toUnit());
        record["attackerWon"] = isSuccess;
        return record;
    }

    public bool fromDictionary(Dictionary<string, object?>? record)
    {
        if (record is not { Count: > 0 })
            return false;

        region = new QV_Region(StatisticRecord.readId(record, "region"));
        structure = new QV_Structure(StatisticRecord.readId(record, "structure"));
        attacker = new QV_NationSide(StatisticRecord.readId(record, "attacker"));
        defender = new QV_NationSide(StatisticRecord.readId(record, "defender"));
        deathCountAttacker = ParserUtil.getInt32FromDict(record, "deathAtk", 0);
        deathCountDefender = ParserUtil.getInt32FromDict(record, "deathDef", 0);
        victoryPointLoser = ParserUtil.getInt32FromDict(record, "vpLoser", 0);
        victoryPointWinner = ParserUtil.getInt32FromDict(record, "vpWinner", 0);
        diceResult = ParserUtil.getInt32FromDict(record, "diceResult", 0);
        defenseValue = ParserUtil.getInt32FromDict(record, "defenseValue", 0);
        isSuccess = ParserUtil.getBooleanFromDict(record, "attackerWon", false);
        atkResourcesTensionChanges = StatisticRecord.readChange(record, "atkSRT", atkResourcesTensionChanges);
        defResourcesTensionChanges = StatisticRecord.readChange(record, "defSRT", defResourcesTensionChanges);
        atkKilledUnitsGains = StatisticRecord.readGains(record, "atkUEG", atkKilledUnitsGains);
        defKilledUnitsGains = StatisticRecord.readGains(record, "defUEG", defKilledUnitsGains);
        engagedUnits = StatisticRecord.readStack(record, "engaged");
        return true;
    }

    public void updateIdModels(ScenarioController? sc)
    {
        if (sc == null)
            return;

        region = sc.regions.registered(region);
        structure = sc.structures.registered(structure);
        attacker = sc.nationSides.registered(attacker);
        defender = sc.nationSides.registered(defender);
        engagedUnits?.updateIdModels(sc);
        atkKilledUnitsGains.updateIdModels(sc);
        defKilledUnitsGains.updateIdModels(sc);
        atkResourcesTensionChanges = StatisticRecord.bind(atkResourcesTensionChanges, sc);
        defResourcesTensionChanges = StatisticRecord.bind(defResourcesTensionChanges, sc);
    }
}
