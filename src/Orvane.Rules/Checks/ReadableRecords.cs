using Record = System.Collections.Generic.Dictionary<string, object?>;

namespace Orvane.Rules.Checks;

/// <summary>Does the game read every key, and understand what stands there? It is made to read the files, and listened to.</summary>
sealed class ReadableRecords : ScenarioQuestion
{
    // Read only beside others, such as the two ends of a range, and thus no mistake where the others say that nobody needs them.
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

    // Saves write them, and who makes a scenario out of a save may leave them.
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
        // What stopped the readers is mostly among what they have not understood.
        return found.Count == 0 && problem != null ? [problem] : found;
    }

    /// <summary>Where the list itself is misspelt the game finds nothing at all.</summary>
    static IEnumerable<Complaint>? lostIn(string file, Record content, ReadingNotes notes) =>
        notes.keysOf(content) is { } asked && content.Count > 0 && !content.Keys.Any(asked.ContainsKey)
            ? [new(file, "the file", $"has no {string.Join(" and no ", asked.Keys)}")]
            : null;

    /// <param name="isWhole">The readers came to the end, so that what they have not asked for is not wanted.</param>
    static IEnumerable<Complaint> look(string file, string owner, Record record, ReadingNotes notes, bool isWhole)
    {
        // Its keys are no words of the game, but years, say, or nobody has looked into it.
        if (notes.keysOf(record) is not { } asked)
            yield break;
        // Of what kind it is decides what is read of it.
        isWhole &= asked.GetValueOrDefault("type") == null;
        // Without an id nothing else of it is read.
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
