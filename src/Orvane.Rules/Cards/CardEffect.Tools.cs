using System.Collections;

namespace Orvane.Rules;

/// <summary>What many kinds need.</summary>
public abstract partial class CardEffect
{
    /// <summary>"Text (Card)" for the description of a modifier; keys begin with "CardModificator_".</summary>
    protected string getModificatorDesc(string key) => $"{L.str(key)} ({L.str(card?.name ?? "")})";

    /// <summary>The title of a selection request, with the card's name above it.</summary>
    protected string getRequestMessage(string mainKey, string? complementKey) =>
        UserSelectionRequest.getRequestMessage(card?.name, mainKey, complementKey);

    public static BattleRole getSideRoleInBattle(QV_NationSide? side, ScenarioController? sc, BattleController? bc)
    {
        if (side is null || sc is null || bc is null) return BattleRole.None;
        return side.Equals(sc.nationSides.sideFor(bc.attackerPlayerUnits?.nation)) ? BattleRole.Attacker
            : side.Equals(sc.nationSides.sideFor(bc.defenderPlayerUnits?.nation)) ? BattleRole.Defender
            : BattleRole.None;
    }

    public BattleRole getCardOwnerRole(ScenarioController? sc, BattleController? bc) => getSideRoleInBattle(card?.side, sc, bc);
    public BattleRole getOpponentRole(ScenarioController? sc, BattleController? bc) => getOppositeRole(getCardOwnerRole(sc, bc));

    public static BattleRole getOppositeRole(BattleRole role) => role switch
    {
        BattleRole.Attacker => BattleRole.Defender,
        BattleRole.Defender => BattleRole.Attacker,
        _ => BattleRole.None,
    };

    public BattleRole getBattleRole(CardPlaySide side, ScenarioController? sc, BattleController? bc) =>
        side == CardPlaySide.SideOpponent ? getOpponentRole(sc, bc) : getCardOwnerRole(sc, bc);

    /// <summary>The units engaged by the card's side or by its opponent; none when the card's side is not in the battle.</summary>
    public QV_UnitStack? getBattleStack(CardPlaySide side, ScenarioController? sc, BattleController? bc) => getBattleRole(side, sc, bc) switch
    {
        BattleRole.Attacker => bc!.attackerPlayerUnits,
        BattleRole.Defender => bc!.defenderPlayerUnits,
        _ => null,
    };

    public QV_UnitStack? getCardPlayerStack(ScenarioController? sc, BattleController? bc) => getBattleStack(CardPlaySide.SideSelf, sc, bc);

    public QV_NationSide? getOpponentSide(ScenarioController? sc, BattleController? bc) =>
        sc?.nationSides.sideFor(getBattleStack(CardPlaySide.SideOpponent, sc, bc)?.nation);

    /// <summary>The targets as model objects; the units of stack lists; else none.</summary>
    protected IList? getModelsToModify() => targets switch
    {
        IEnumerable<QV_CoreModel> => targets,
        IEnumerable<QV_UnitStackList> stacks => stacks.SelectMany(stack => stack.toUnit()).ToList(),
        _ => null,
    };

    /// <summary>
    /// The pattern of most kinds: all candidates when there is nothing to choose, some at random, or one request
    /// which <paramref name="ask"/> builds with the choosing side, the least and the greatest number. Returns that request.
    /// </summary>
    protected T? chooseTargets<I, T>(List<I> candidates, Func<QV_NationSide?, int, int, T> ask) where T : UserSelectionRequest
    {
        if (targetChoice is null || !targetChoice.needsChoice(candidates.Count)) targets = candidates;
        else if (targetChoiceType != ChoiceType.PlayerChoice) targets = targetChoice.selectRandomItems(candidates);
        else
        {
            var request = ask(targetChoice.choosingSide, targetChoice.minNumber, targetChoice.maxNumber);
            selectionRequests.Add(request);
            return request;
        }
        return null;
    }

    /// <summary>Kills the units of the stack that stand on the map, and frees their places.</summary>
    public List<CardEffectGUIFeedback>? killUnits(ScenarioController sc, QV_UnitStack? stack)
    {
        if (stack is null) return null;
        var units = stack.toUnit();
        List<QV_Region> regions = [];
        foreach (var unit in units.Where(unit => unit.poolStatus == UnitStatusType.On_Map))
        {
            // Looked up first: a dead unit is taken out of its host.
            var region = sc.regions.withStructure(sc.structures.withUnit(unit)) ?? sc.regions.regionWith(unit, false, true);
            sc.units.killUnit(unit, UnitDamageCause.Card, card?.id ?? Guid.Empty);
            unit.updatePoolStatus();
            region?.removeDeadUnits();
            if (region is not null && !regions.Contains(region)) regions.Add(region);
            unit.reset();
        }
        return
        [
            new(CardEffectGUIFeedbackType.UpdateRegionStacks, regions, this),
            new(CardEffectGUIFeedbackType.RemovedUnits, units, this),
        ];
    }
}
