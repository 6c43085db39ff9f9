using System.Text.RegularExpressions;

namespace Orvane.Rules.Checks;

/// <summary>Does the game know every word that stands for a kind: of card effect, phase, ground, victory, duty?</summary>
sealed class KnownWords : ScenarioQuestion
{
    public override bool breaksWar => true;

    static readonly Dictionary<string, Type> words = new (Type type, string keys)[]
    {
        (typeof(GamePhaseType), "playablePhases skippedPhases showPhase"),
        (typeof(NaturalType), "naturalType"),
        (typeof(LocomotionType), "locomotionType newType restrLocoType"),
        (typeof(ConnectionDirectionType), "direction"),
        (
            typeof(DomainType),
            "domain domains attackDomains moveDomains unitMoveDomains transportableDomains transportableInDomains battleDomain restrictedToDomains preferedDomain"
        ),
        (typeof(UnitCategoryType), "category categories"),
        (typeof(UnitRoleType), "roles"),
        (typeof(LeaderRankType), "leaderRank"),
        (typeof(StructureSizeType), "citySize"),
        (typeof(FOWType), "fowType"),
        (typeof(CardMainUsage), "mainUsage"),
        (typeof(CardDiscardMode), "discardMode"),
        (typeof(CardEffectTargetType), "targetType"),
        (typeof(ChoiceType), "choiceType destChoice regionChoiceType"),
        (typeof(MapZoneType), "zoneType"),
        (typeof(LocationType), "locationType occupiedLocationType"),
        (typeof(ReinforcementDestination), "destinationType"),
        (typeof(BattlePhaseType), "battlePhase"),
        (typeof(UserActionEventType), "trigger"),
        (typeof(UIHighlightableElement), "highlight"),
        (typeof(BattleDamageType), "damageType"),
        (typeof(TrenchLevelType), "trenchLevel"),
        (typeof(BattleRole), "playerRole"),
        (typeof(CardPlaySide), "targetStack"),
        (typeof(ConditionOptionsOperator), "numberOccupiedPlaces numEliminatedUnits neededCardsOp"),
        (typeof(VictoryConditionEvaluationTime), "evaluation"),
        (typeof(VictoryConditionEliminationType), "eliminationType"),
        (typeof(PlayerOutcomeType), "outcome"),
        (typeof(ValueComparison), "tiComparison"),
        (typeof(DateType), "turnTimeUnit"),
    }
        .SelectMany(pair => pair.keys.Split(' ').Select(key => (key, pair.type)))
        .ToDictionary(pair => pair.key, pair => pair.type);

    public override IEnumerable<Complaint> ask(ScenarioFiles war) =>
        from entry in war.entries
        let meant = entry.key == "type" ? kindOfType(entry)
        : entry is { key: "trigger", file: "scenarioAI.json" } ? typeof(AIScenarioTrigger)
        : words.GetValueOrDefault(entry.key)
        where meant != null && !Enum.IsDefined(meant, bare(entry.text))
        select new Complaint(entry.file, entry.owner, $"{entry.key} says {entry.text}, which the game does not know");

    /// <summary>"type" is said of many things; in the cards its first letters tell of which.</summary>
    static Type? kindOfType(Entry entry) =>
        (entry.file, entry.text.Split('_')[0]) switch
        {
            ("cards.json", "CE") => typeof(CardEffectType),
            ("cards.json", "CC") => typeof(CardConditionType),
            ("cards.json", "CED") => typeof(CardEffectDurationType),
            ("phases.json", _) => typeof(GamePhaseType),
            ("scenario.json", _) => typeof(VictoryConditionType),
            _ => null,
        };

    static string bare(string word) => Regex.Replace(word, "^(CMU|CED|CET|CC)_", "");
}
