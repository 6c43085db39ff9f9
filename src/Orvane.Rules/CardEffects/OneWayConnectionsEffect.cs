using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Opens the one-way connections of an area in both directions, or closes them in one direction again.</summary>
public sealed class OneWayConnectionsEffect : CardEffect
{
    public EnableAction action { get; set; }
    public string area { get; set; } = "";

    protected override void define(Dictionary<string, object?> record)
    {
        action = getEnumFromDict(record, "action", EnableAction.None);
        area = getStringFromDict(record, "area", "");
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        area != "" && action != EnableAction.None && hasDuration && sc.regions.regionsForArea(area) is { count: > 0 };

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        bool enables = action == EnableAction.Enable;
        List<RegionConnection> ways =
        [
            .. sc
                .regions.regionsForArea(area)!
                .SelectMany(region => region.connections ?? [])
                .Distinct()
                .Where(way => way.connectionDirection != ConnectionDirectionType.None),
        ];
        place(
            ways,
            modificator(
                enables ? ModificatorEffectType.OneWayConnectionEnabled : ModificatorEffectType.OneWayConnectionDisabled,
                ModificatorType.Alteration,
                "CardModificator_OneWayConnections"
            )
        );
        return [new(CardEffectGUIFeedbackType.OneWayDirection, ways, enables ? 1 : 0, this)];
    }
}
