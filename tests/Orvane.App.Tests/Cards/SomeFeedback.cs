using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Creates the report of an effect of each kind, with targets from a running war.</summary>
static class SomeFeedback
{
    public static CardEffectGUIFeedback of(CardEffectGUIFeedbackType type, ScenarioController sc)
    {
        var card = sc.cards.First(one => one.side == sc.players.current!.nationSide && one.mainEffects is { Count: > 0 });
        var effect = card.mainEffects![0];
        var own = unitsOf(sc.players.current!, sc);
        var other = sc.players.First(one => one != sc.players.current);
        var (region, town) = (sc.regions.regionWithName("Brask")!, sc.regions.regionWithName("Brask")!.structure!);
        return type switch
        {
            CardEffectGUIFeedbackType.DamagedUnits => new(type, own.Take(3).Select((unit, i) => loss(card, unit, i)).ToList(), effect),
            CardEffectGUIFeedbackType.DamagedStacks => new(
                type,
                new List<CardStackDamage>
                {
                    new(card.id, new(new QV_UnitStack(own.Take(4))), 2, LossDistribution.Random)
                    {
                        target = target(own.Take(4), 2, region),
                    },
                },
                effect
            ),
            CardEffectGUIFeedbackType.ConvertedUnits => new(
                type,
                new List<QV_UnitStack> { new(own.Take(2)), new(own.Skip(2).Take(2)) },
                effect
            ),
            CardEffectGUIFeedbackType.ExamineOpponentStacks
            or CardEffectGUIFeedbackType.SeeOpponentsHand
            or CardEffectGUIFeedbackType.DiscardOpponentCards => new(type, new List<QV_NationSide> { other.nationSide! }, 2, effect),
            CardEffectGUIFeedbackType.TreasuryChange => new(
                type,
                new List<QV_NationSide> { sc.players.current!.nationSide! },
                7,
                1,
                effect
            ),
            CardEffectGUIFeedbackType.CanceledCards or CardEffectGUIFeedbackType.RemovedCards => new(
                type,
                new List<QV_Card> { card },
                effect
            ),
            CardEffectGUIFeedbackType.CreateStructure
            or CardEffectGUIFeedbackType.RemoveStructures
            or CardEffectGUIFeedbackType.StructureCloseAccess
            or CardEffectGUIFeedbackType.UpdateStructureSide => new(type, new List<QV_Structure> { town }, 1, effect),
            CardEffectGUIFeedbackType.UnitsHealed
            or CardEffectGUIFeedbackType.UnitsLocked
            or CardEffectGUIFeedbackType.UnitsUnlocked
            or CardEffectGUIFeedbackType.UnitsSupplied
            or CardEffectGUIFeedbackType.UnitsMPChanged
            or CardEffectGUIFeedbackType.RemovedUnits => new(type, own.Take(3).ToList(), -1, effect),
            CardEffectGUIFeedbackType.ResourceChange => new(type, new List<QV_Player> { sc.players.current! }, effect),
            _ => new(type, new List<QV_Region> { region }, 1, effect),
        };
    }

    public static List<QV_Unit> unitsOf(QV_Player player, ScenarioController sc) =>
        [.. sc.units.Where(unit => player.owns(unit.nation) && unit is { isCombat: true, poolStatus: UnitStatusType.On_Map }).Take(8)];

    static CardUnitDamage loss(QV_Card card, QV_Unit unit, int place) =>
        new(card.id, unit, place == 1 ? 0 : 1, withDiceRoll: true, diceValue: 2 + 3 * place)
        {
            target = target([unit], place == 1 ? 0 : 1, GM.sc.regions.regionWith(unit, true, true)),
        };

    static CardTarget target(IEnumerable<QV_Unit> units, int lost, QV_Region? region) =>
        new([.. units.Select((unit, i) => new CardTarget.Member(unit, unit.stepsMax, unit.stepsMax - (i == 0 ? lost : 0)))], region);
}
