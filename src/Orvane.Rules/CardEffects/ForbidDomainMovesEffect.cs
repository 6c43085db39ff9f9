using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Forbids moves by land, sea or air, for one side or all, everywhere or in a zone. Can
/// also close only roads and railways.</summary>
public sealed class ForbidDomainMovesEffect : ZoneEffect
{
    public ForbidDomainMovesEffect() => possibleTargetTypes = [CardEffectTargetType.Sides];

    public ForbidAction action { get; set; }
    public List<DomainType> domains { get; set; } = [];

    /// <summary>If set, land moves are not forbidden, but units cannot use connections of these types as roads or railways.</summary>
    public List<LocomotionType> restrictLocomotionTypes { get; set; } = [];

    /// <summary>The side whose moves are forbidden. Null for all sides.</summary>
    public QV_NationSide? targetSide { get; set; }

    /// <summary>Whether the last application forbade all moves of the sides, and not only those on certain connections.</summary>
    public bool appliedToSides { get; private set; }

    protected override void define(Dictionary<string, object?> record)
    {
        base.define(record);
        action = getEnumFromDict(record, "action", ForbidAction.None);
        domains = createEnumListFromDict(record, "domains", DomainType.None) ?? [];
        targetSide = Placeholder.from<QV_NationSide>(record, "sideId");
        if (domains.Contains(DomainType.Land))
            restrictLocomotionTypes = createEnumListFromDict(record, "restrLocoType", LocomotionType.None) ?? [];
    }

    protected override bool fromDictionaryImpl(Dictionary<string, object?> paramsDict, bool fromSave)
    {
        if (fromSave)
            appliedToSides = getBooleanFromDict(paramsDict, "appliedToSides", false);
        return base.fromDictionaryImpl(paramsDict, fromSave);
    }

    protected override void toDictionaryImpl(Dictionary<string, object?> paramsDict) => paramsDict["appliedToSides"] = appliedToSides;

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        base.updateIdModelsImpl(sc);
        targetSide = sc.nationSides.registered(targetSide);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        action != ForbidAction.None && domains.Count > 0 && hasDuration && (!restrictedToZone || restrictionZone is { count: > 0 });

    bool closesWays => restrictLocomotionTypes.Count > 0 && domains.Contains(DomainType.Land);

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        List<QV_NationSide> sides = targetSide == null ? sc.nationSides.toList : [targetSide];
        appliedToSides = !closesWays && !restrictedToZone;
        return appliedToSides ? forbid(sides) : forbidWays(sides, sc);
    }

    List<Modificator> bans(IEnumerable<DomainType> of) =>
        [
            .. from domain in of
            let effect = Modificator.getConnectionNoMoveEffectForDomain(domain)
            where effect != ModificatorEffectType.None
            select modificator(effect, ModificatorType.Alteration, $"CardModificator_{effect}"),
        ];

    List<CardEffectGUIFeedback> forbid(List<QV_NationSide> sides)
    {
        foreach (var ban in bans(domains))
            place(sides, ban);
        return [];
    }

    List<CardEffectGUIFeedback> forbidWays(List<QV_NationSide> sides, ScenarioController sc)
    {
        var named = sides.ConvertAll(side => side.id);
        var regions = wantedZone?.regions(DomainType.All).toList ?? sc.regions.toList;
        List<RegionConnection> ways = [.. regions.SelectMany(region => region.connections ?? []).Distinct()];
        var bans = this.bans(closesWays ? domains.Where(domain => domain != DomainType.Land) : domains);
        foreach (var way in ways)
        {
            bool isClosed = closesWays && way.locomotionType != LocomotionType.None && restrictLocomotionTypes.Contains(way.locomotionType);
            foreach (var ban in bans)
                way.addModificator(new Modificator(ban) { refIds = [.. named] });
            if (isClosed)
                way.addModificator(
                    modificator(ModificatorEffectType.SetLocomotionType, ModificatorType.Alteration, "CardModificator_NoLandMove") with
                    {
                        refIds = [.. named],
                        strings = [nameof(LocomotionType.None)],
                    }
                );
        }
        modifiedModels = ways;
        return ways.Count == 0 ? [] : [new(CardEffectGUIFeedbackType.SetLocomotionType, ways, this)];
    }
}
