using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Lets the card's side retreat before the first shot. In a battle on land, the card may allow a retreat to ships.</summary>
public sealed class RetreatEffect : BattleEffect
{
    public RetreatEffect() => possibleTargetTypes = [CardEffectTargetType.Side];

    public DomainType domain { get; set; }
    public bool retreatToSea { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        domain = getEnumFromDict(record, "domain", DomainType.None);
        retreatToSea = domain == DomainType.Land && getBooleanFromDict(record, "retreatToSea", false);
    }

    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        (domain == DomainType.None || domain == bc.domain) && (retreatToSea ? shipsWait(bc, sc) : isWayOpen(bc, sc));

    // If there is nowhere to retreat to, the card cannot be played, because the side would lose its units.
    bool isWayOpen(BattleController bc, ScenarioController sc) =>
        bc.region is { } field && new WaysOut(sc, field).existFor(card?.side, getCardOwnerRole(sc, bc));

    bool shipsWait(BattleController bc, ScenarioController sc) =>
        getCardPlayerStack(sc, bc) is { } units
        && bc.region is { } region
        && region.connectedRegions.Any(sea =>
            sea.domain == DomainType.Sea && sea.unitsAllied(card!.side, false).canTransportSome(units) == TransportCasesType.Ok
        );

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        placeForSide(bc, getCardOwnerRole(sc, bc), hidden(ModificatorEffectType.BattleRetreat, "CardModificator_Retreat"));
        if (retreatToSea)
            bc.addModificator(hidden(ModificatorEffectType.BattleRetreatToSea, "CardModificator_NavalRetreat"));
        return new(CardEffectGUIFeedbackType.StopBattleCardPlay, this);
    }

    Modificator hidden(ModificatorEffectType effect, string key) =>
        forBattle(effect, ModificatorType.Alteration, key, removable: true) with
        {
            isInternal = true,
        };
}
