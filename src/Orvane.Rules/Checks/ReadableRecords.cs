using Record = System.Collections.Generic.Dictionary<string, object?>;

namespace Orvane.Rules.Checks;

/// <summary>Checks that the game knows every key in the files and understands its value. To find out, the game reads the files, and
/// `ReadingNotes` records which keys it looks for.</summary>
sealed class ReadableRecords : ScenarioQuestion
{
    // Keys that the game reads only if another key needs them, such as the two ends of a range. If the game has not read one of them, this
    // is no mistake.
    static readonly HashSet<string> besideOthers =
    [
        .. """
            firstTurn lastTurn minTI maxTI neededCards neededCardsOp minCardsNeeded maxCardsNeeded forcedDrawTurn
            drcSide drcMinimum drcMaximum minRoll maxRoll numberTurns sideIds minimum maximum value
            zone location locationChoice sourceLocation locations destination regions areas theatres lossDitrib retreatToSea
            numStacks restrLocoType onlyWithUnit replaceUnit withLeader vcId
            destArea destStructIds destRegionId destChoice ifRegionOwned ifRegionFree ifRegionHasStruct structType arriveInStructure
            unitsOperator minUnitsInZone maxUnitsInZone regionsToOwn everyNRegions
            unitsVPValue unitsGoldValue everyNUnits benefSideId
            notInSpecifiedZone terrainTypes besiegerIds structures stillActive compSideIds structLoc structureIds
            minStackSize maxStackSize unitMustCommand mustBeSupplied mustBeControlled mustBeEnnemyFree minMorale maxMorale
            stacksLeaderNations unitsToContainOption minUnitsContained maxUnitsContained
            availableAtStart structureId killerSideGains
            eliminatedNations numEliminatedNations minEliminatedNations maxEliminatedNations
            eliminatedUnits numEliminatedUnits minEliminatedUnits maxEliminatedUnits inSpecifiedZone eliminationZone
            occupiedZone evalFirstTurn evalLastTurn
            destinationRegion destinationStructure destinationArea destinationRegions destinationNation destinationType regionChoiceType
            ifRegionControlled ifRegionHasStructure structureType arrivesInRegionStructure onlyWithTarget replaceTarget targetLeaderId
            minTensionIndex maxTensionIndex minVictoryPoints maxVictoryPoints controllingSide controllingNation controlledZone
            controlledStructures numRegionsToControl minRegionsControlled maxRegionsControlled
            numStructuresToControl minStructuresControlled maxStructuresControlled
            turn triggerRegions triggerStructures triggerUnits
            """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries),
    ];

    // Keys that saves contain but that are never read. A scenario that was made from a save may still have them.
    static readonly HashSet<string> onlyWritten =
    [
        .. "build steamBeta seaFrontierEnabled isDead connections allowSupply savesPath bc".Split(' '),
        .. QV_ScenarioModel.settingsOnlyWritten,
    ];

    public override IEnumerable<Complaint> ask(ScenarioFiles war)
    {
        var (notes, problem) = Rehearsal.read(war);
        var found = notes
            .files.Where(file => Path.GetDirectoryName(file.path) == war.folder)
            .SelectMany(file =>
                lostIn(Path.GetFileName(file.path), file.content, notes)
                ?? look(Path.GetFileName(file.path), "the file", file.content, notes, isWhole: problem == null)
            )
            .Distinct()
            .ToList();
        // The problem that stopped the reading is usually among the complaints already, so it is reported only when there are none.
        return found.Count == 0 && problem != null ? [problem] : found;
    }

    /// <summary>A complaint when the file has none of the keys that the game looks for, for example because the name of its
    /// list is misspelt. Otherwise null.</summary>
    static IEnumerable<Complaint>? lostIn(string file, Record content, ReadingNotes notes) =>
        notes.keysOf(content) is { } asked && content.Count > 0 && !content.Keys.Any(asked.ContainsKey)
            ? [new(file, "the file", $"has no {string.Join(" and no ", asked.Keys)}")]
            : null;

    /// <param name="isWhole">Whether the files were read to the end. If not, unread keys are not reported, because the game may have
    /// stopped before it came to them.</param>
    static IEnumerable<Complaint> look(string file, string owner, Record record, ReadingNotes notes, bool isWhole)
    {
        // The game has looked for no keys in this record, so its keys cannot be checked. Either the record was not read, or its keys are
        // data, such as years.
        if (notes.keysOf(record) is not { } asked)
            yield break;
        // If the game did not understand the type, it has not read the keys that belong to the type. These unread keys are then not
        // reported as mistakes.
        isWhole &= asked.GetValueOrDefault("type") == null;
        // If the game did not understand the id, it has read nothing else of the record, so the other keys are not reported as mistakes.
        isWhole &= asked.GetValueOrDefault("id") == null;
        string own = record.text("name") ?? (file == "phases.json" ? record.text("type") : null) ?? owner;
        foreach (var (key, value) in record)
        {
            if (!asked.TryGetValue(key, out string? fault))
            {
                if (isWhole && !besideOthers.Contains(key) && !onlyWritten.Contains(key))
                    yield return new(file, own, $"{key} is no key that is read there{Spelling.hint(key, asked.Keys.Except(record.Keys))}");
                continue;
            }
            if (fault != null)
                yield return new(file, own, $"{key} {fault}");
            foreach (var inner in value as IEnumerable<object?> ?? [value])
                if (inner is Record nested)
                    foreach (var complaint in look(file, own, nested, notes, isWhole))
                        yield return complaint;
        }
    }
}
