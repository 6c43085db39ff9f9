namespace Orvane.Rules;

public sealed partial class QV_Card
{
    /// <summary>Reads a record. The first one defines the card. Every later one comes from a save and changes only its state.</summary>
    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        bool defined = alreadyLoaded;
        if (!base.fromDictionary(dictionary))
            return false;

        isActive = ParserUtil.getBooleanFromDict(dictionary, "isActive", isActive);
        justPlayed = ParserUtil.getBooleanFromDict(dictionary, "justPlayed", justPlayed);
        initialDeckPosition = ParserUtil.getInt32FromDict(dictionary, "deckPosition", 0);
        inHand = ParserUtil.getBooleanFromDict(dictionary, "inHandAtStart", inHand);
        initialHandPosition = ParserUtil.getInt32FromDict(dictionary, "handPosition", 0);
        if (defined)
            readState(dictionary!);
        else
            readDefinition(dictionary!);
        return true;
    }

    void readDefinition(Dictionary<string, object?> dict)
    {
        side = new QV_NationSide { id = ParserUtil.getGuidFromDict(dict, "sideId", Guid.Empty) };
        altEffects = readEffects(dict, "altEffects");
        mainEffects = readEffects(dict, "effects");
        conditions = readConditions(dict);
        conditionsOp = member("conditionsOp", CardConditionsOperator.AllConditions);
        mainUsage = member("mainUsage", CardMainUsage.None);
        entersDeckAt = member("arrivesAt", CardDeckPosition.None);
        discardMode = member("discardMode", CardDiscardMode.DiscNormal);
        aiDiscardMode = member("aiDiscardMode", CardAIDiscardMode.Neutral);
        playablePhases = ParserUtil.createEnumListFromDict(dict, "playablePhases", GamePhaseType.None) ?? [];

        description = text("description");
        conditionDescription = text("conditionDescription");
        mainEffectDescription = text("mainEffectDescription");
        alternativeEffectDescription = text("alternativeEffectDescription");
        stamp = text("stampImage");

        redTitle = flag("redTitle");
        tutorial = flag("tutorial");
        playedUponDrawRule = flag("playedUponDrawRule");
        revealedDrawRule = flag("revealedDrawRule");
        autoCancellable = flag("autoCancellable");
        neverDrawRule = flag("neverDrawRule");
        cannotBeBought = flag("notBuyable");
        aiLatestPlayTurn = number("aiLatestPlayTurn");
        aiPriority = ParserUtil.getInt32FromDict(dict, "aiPriority", aiPriority);

        if (inDeckDuringTurnRange = flag("inDeckDuringTurnRange"))
            (firstTurn, lastTurn) = (number("firstTurn"), number("lastTurn"));
        if (inDeckIfTIInRange = flag("inDeckIfTIInRange"))
            (minTI, maxTI) = (number("minTI"), number("maxTI"));
        if (drawIfOtherCards = flag("drawIfOtherCards"))
        {
            neededCards = ParserUtil.createModelListFromDict(dict, "neededCards", neededCards);
            neededCardsOp = member("neededCardsOp", ConditionOptionsOperator.AllOptions);
            if (neededCardsOp == ConditionOptionsOperator.InRange)
                (minCardsNeeded, maxCardsNeeded) = (number("minCardsNeeded"), number("maxCardsNeeded"));
        }
        if (forceDrawOnTurn = flag("forceDrawOnTurn"))
        {
            forcedDrawTurn = number("forcedDrawTurn");
            (neverDrawRule, cannotBeBought, inDeckDuringTurnRange) = (false, true, false);
        }

        bool flag(string key) => ParserUtil.getBooleanFromDict(dict, key, false);
        int number(string key) => ParserUtil.getInt32FromDict(dict, key, 0);
        string text(string key) => ParserUtil.getStringFromDict(dict, key, "");
        E member<E>(string key, E missing)
            where E : struct, Enum => EnumTypes.str2EnumType(text(key).Replace("CMU_", ""), missing);
    }

    List<CardEffect> readEffects(Dictionary<string, object?> dict, string key)
    {
        List<CardEffect> effects = [];
        foreach (var record in records(dict, key))
        {
            string kind = ParserUtil.getStringFromDict(record, "type", "");
            if (CardEffect.create(EnumTypes.str2EnumType(kind, CardEffectType.CE_None)) is not { } effect)
                complain($"unknown effect \"{kind}\"");
            else if (soundly(kind, () => readEffect(effect, record)))
                effects.Add(effect);
        }
        return effects;
    }

    bool readEffect(CardEffect effect, Dictionary<string, object?> record)
    {
        effect.card = this;
        if (!effect.fromDictionary(record, false))
            return false;
        effect.type = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(record, "type", ""), CardEffectType.CE_None);
        return true;
    }

    List<CardCondition>? readConditions(Dictionary<string, object?> dict)
    {
        if (ParserUtil.getFromDict<IList>(dict, "conditions") == null)
            return null;
        List<CardCondition> read = [];
        foreach (var record in records(dict, "conditions"))
        {
            string kind = ParserUtil.getStringFromDict(record, "type", "");
            if (CardCondition.create(EnumTypes.str2EnumType(kind.Replace("CC_", ""), CardConditionType.None)) is not { } condition)
            {
                complain($"unknown condition \"{kind}\"");
                continue;
            }
            condition.whileCardIsActive = ParserUtil.getBooleanFromDict(record, "whileCardActive", false);
            var parameters = ParserUtil.getFromDict<Dictionary<string, object?>>(record, "conditionParameters");
            if (soundly(kind, () => condition.fromDictionary(parameters)))
                read.Add(condition);
        }
        return read;
    }

    // A faulty effect or condition is left out. The rest of the card still works.
    bool soundly(string kind, Func<bool> read)
    {
        try
        {
            if (read())
                return true;
            complain($"\"{kind}\" lacks its parameters or refuses them");
        }
        catch (Exception e)
        {
            complain($"\"{kind}\" cannot be read: {e.Message}");
        }
        return false;
    }

    void complain(string what) => Debugger.LogWarning($"Card {name} ({id}): {what}");

    IEnumerable<Dictionary<string, object?>> records(Dictionary<string, object?> dict, string key)
    {
        if (!ParserUtil.find(dict, key, out object? value) || value == null)
            yield break;
        if (value is not IList list)
        {
            complain($"\"{key}\" is no list");
            yield break;
        }
        foreach (object? one in list)
            if (one is Dictionary<string, object?> record)
                yield return record;
            else
                complain($"\"{key}\" lists something that is no record");
    }

    void readState(Dictionary<string, object?> dict)
    {
        canBeDrawn = ParserUtil.getBooleanFromDict(dict, "canBeDrawn", canBeDrawn);
        isRemovedFromGame = ParserUtil.getBooleanFromDict(dict, "removedFromGame", isRemovedFromGame);
        hasNoEffect = ParserUtil.getBooleanFromDict(dict, "hasNoEffect", hasNoEffect);
        if (ParserUtil.has(dict, "phaseLastPlayed"))
            phaseLastPlayed = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(dict, "phaseLastPlayed", ""), GamePhaseType.None);
        playTurns = ParserUtil.getIntListFromDict(dict, "playTurns", playTurns!);
        playTurnsCurrentPlayer = ParserUtil.createModelListFromDict(dict, "playTurnsCurPlayers", playTurnsCurrentPlayer);
        playOrders = ParserUtil.getIntListFromDict(dict, "playOrders", playOrders!);

        if (isActive)
        {
            currentEffectIndex = ParserUtil.getInt32FromDict(dict, "currentEffectIndex", currentEffectIndex);
            effectsToApply = EnumTypes.str2EnumType(
                ParserUtil.getStringFromDict(dict, "effectsToApply", ""),
                CardAppliedEffects.None
            ) switch
            {
                CardAppliedEffects.Main => mainEffects,
                CardAppliedEffects.Alternative => altEffects,
                _ => null,
            };
        }
        readEffectStates(altEffects, dict, "altEffects");
        readEffectStates(mainEffects, dict, "effects");
    }

    // The first state in the list belongs to the first effect, the second state to the second effect, and so on. If a state is unreadable,
    // the effect at the same position is therefore skipped too.
    void readEffectStates(List<CardEffect>? effects, Dictionary<string, object?> dict, string key)
    {
        if (ParserUtil.getFromDict<IList>(dict, key) is not { } states)
            return;
        foreach (var (effect, state) in (effects ?? []).Zip(states.Cast<object?>()))
            if (state is Dictionary<string, object?> record)
                soundly(effect.type.ToString(), () => effect.fromDictionary(record, true));
    }

    /// <summary>The record for a save. It contains only the state of the card, because its definition is in the scenario.</summary>
    public override Dictionary<string, object?> toDictionary()
    {
        var dict = base.toDictionary();
        dict["canBeDrawn"] = canBeDrawn;
        dict["removedFromGame"] = isRemovedFromGame;
        dict["hasNoEffect"] = hasNoEffect;
        dict["phaseLastPlayed"] = phaseLastPlayed.ToString();
        dict["isActive"] = isActive;
        dict["justPlayed"] = justPlayed;
        dict["inHandAtStart"] = inHand;
        if (playTurns is { Count: > 0 })
            dict["playTurns"] = playTurns.ConvertAll(turn => (object?)turn);
        if (playTurnsCurrentPlayer is { Count: > 0 })
            dict["playTurnsCurPlayers"] = playTurnsCurrentPlayer.ConvertAll(player => (object?)player.id.ToString());
        dict["playOrders"] = playOrders?.ConvertAll(order => (object?)order);
        if (GM.scenarioController.players.with(side) is { } owner)
        {
            if (inDeck)
                dict["deckPosition"] = owner.deck.indexOf(this) is >= 0 and var index ? owner.deck.count - index : 0;
            else if (owner.cardsInHand.indexOf(this) is > 0 and var place)
                dict["handPosition"] = place;
        }
        if (isActive)
        {
            dict["currentEffectIndex"] = currentEffectIndex;
            dict["effectsToApply"] = (
                effectsToApply == null ? CardAppliedEffects.None
                : ReferenceEquals(effectsToApply, mainEffects) ? CardAppliedEffects.Main
                : CardAppliedEffects.Alternative
            ).ToString();
        }
        dict["altEffects"] = states(altEffects);
        dict["effects"] = states(mainEffects);
        return dict;

        static List<object?> states(List<CardEffect>? effects) => (effects ?? []).ConvertAll(effect => (object?)effect.toDictionary());
    }

    public void updateIdModels(ScenarioController sc)
    {
        side = sc.nationSides.registered(side);
        foreach (var condition in conditions ?? [])
            condition.updateIdModels(sc);
        foreach (var effect in altEffects ?? [])
            effect.updateIdModels(sc);
        foreach (var effect in mainEffects ?? [])
            effect.updateIdModels(sc);
        Placeholder.resolve(neededCards, id => sc.cards[id]);
        Placeholder.resolve(playTurnsCurrentPlayer, id => sc.players[id]);
    }
}
