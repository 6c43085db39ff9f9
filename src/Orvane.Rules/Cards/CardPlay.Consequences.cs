namespace Orvane.Rules;

public sealed partial class CardPlay
{
    /// <summary>Carries out those consequences of an effect that have not happened yet, in the order of the list, and shows all of
    /// them.</summary>
    /// <param name="player">The player who draws, discards and chooses. Null: the owner of the card.</param>
    public async Task applyFeedbackList(List<CardEffectGUIFeedback>? feedbackList, QV_Player? player = null)
    {
        if (feedbackList is not { Count: > 0 })
            return;
        // The war must not be saved while a player makes one of the choices below.
        using var _ = sc.cards.lockCardPlay();
        var teleports = new TeleportManager(sc);
        foreach (var feedback in feedbackList)
        {
            var decider = player ?? ownerOf(feedback.effect);
            if (decider != null)
                await carryOut(feedback, decider, teleports);
            table.tell(new EffectShown(feedback, decider));
        }
        // Updates battles and owners only after all units have been sent away. Otherwise units that still have to go would take the region
        // back.
        teleports.lookAgain();
        foreach (var feedback in feedbackList)
            if (feedback.type == CardEffectGUIFeedbackType.UpdateRegionStacks)
                foreach (var region in all<QV_Region>(feedback))
                    endAbandonedBattle(region);
        await table.show();
    }

    async Task carryOut(CardEffectGUIFeedback feedback, QV_Player player, TeleportManager teleports)
    {
        switch (feedback.type)
        {
            case CardEffectGUIFeedbackType.DamagedUnits:
                damageUnits(feedback.targetObjects);
                break;
            case CardEffectGUIFeedbackType.DamagedStacks:
                damageStacks(feedback.targetObjects);
                break;
            case CardEffectGUIFeedbackType.DrawCards:
                await draw(player, feedback.value, false);
                break;
            case CardEffectGUIFeedbackType.DrawChosenCards:
                await drawChosenCards(player, feedback.value, feedback.value2 > 0);
                break;
            case CardEffectGUIFeedbackType.ExamineDeckShuffle:
                await examineDeck(player, feedback.value, true, false);
                break;
            case CardEffectGUIFeedbackType.ExamineDeckReorder:
                await examineDeck(player, feedback.value, false, true);
                break;
            case CardEffectGUIFeedbackType.ExamineDeck:
                await examineDeck(player, feedback.value, false, false);
                break;
            case CardEffectGUIFeedbackType.DiscardOpponentCards:
                await discardOpponentCards(player, all<QV_NationSide>(feedback), feedback.value, feedback.value2 > 0);
                break;
            case CardEffectGUIFeedbackType.TeleportUnits:
                if (all<Reinforcement>(feedback).FirstOrDefault() is { } order)
                    await teleports.run(order);
                break;
            case CardEffectGUIFeedbackType.RemovedCards:
                foreach (var card in all<QV_Card>(feedback))
                    card.inHand = false;
                break;
            case CardEffectGUIFeedbackType.RemoveStructures:
                foreach (var structure in all<QV_Structure>(feedback))
                    removeStructure(structure, feedback.effect, player);
                break;
            case CardEffectGUIFeedbackType.UpdateRegionSide:
                foreach (var region in all<QV_Region>(feedback))
                    updateStatus(region);
                break;
            // When a structure has changed hands, an army outside may begin to besiege it, or may have to end its siege because the
            // structure is no longer hostile.
            case CardEffectGUIFeedbackType.UpdateStructureSide:
                foreach (var structure in all<QV_Structure>(feedback))
                    if (sc.regions.withStructure(structure) is { } region)
                        updateStatus(region);
                break;
            case CardEffectGUIFeedbackType.RegionSetInBattle:
                // Marks only regions that have no battle yet. Marking a region twice would use up one of the additional stacks that a card
                // allows to attack it.
                foreach (var region in all<QV_Region>(feedback).Where(region => !region.isInBattle))
                    region.setInBattle(true);
                break;
            case CardEffectGUIFeedbackType.StopBattleCardPlay or CardEffectGUIFeedbackType.StopSiegeCardPlay:
                stopAfterCurrent = true;
                break;
        }
    }

    static IEnumerable<T> all<T>(CardEffectGUIFeedback feedback) => feedback.targetObjects?.OfType<T>() ?? [];

    void damageUnits(IList? damages)
    {
        if (damages is not List<CardUnitDamage> list)
            return;
        for (int i = 0; i < list.Count; i++)
        {
            var damage = list[i];
            list[i] = damage with { target = watchLosses([damage.unit], () => hit(damage)) };
        }
        removeDead(list.ConvertAll(damage => damage.unit));

        void hit(CardUnitDamage damage)
        {
            if (damage.damages > 0)
                sc.units.hitUnit(damage.unit, UnitDamageCause.Card, damage.cardId, damage.damages);
        }
    }

    void damageStacks(IList? damages)
    {
        if (damages is not List<CardStackDamage> list)
            return;
        List<QV_Unit> units = [.. list.SelectMany(damage => damage.stack.toUnit())];
        for (int i = 0; i < list.Count; i++)
        {
            var damage = list[i];
            list[i] = damage with { target = watchLosses(damage.stack.toUnit(), () => hit(damage)) };
        }
        removeDead(units);

        void hit(CardStackDamage damage)
        {
            if (damage.totalDamages > 0)
                sc.units.distributeHits(
                    damage.stack.toStack(),
                    UnitDamageCause.Card,
                    damage.cardId,
                    damage.totalDamages,
                    damage.lossDistrib
                );
        }
    }

    // Remembers the strength points before and after the loss. The screens show the loss only later, when dead units have already left the
    // map.
    CardTarget watchLosses(List<QV_Unit> units, Action deal)
    {
        var region = sc.regions.regionWith(units.FirstOrDefault(), true, true);
        var before = units.ConvertAll(unit => unit.stepsCurrent);
        deal();
        return new([.. units.Select((unit, i) => new CardTarget.Member(unit, before[i], unit.isDead ? 0 : unit.stepsCurrent))], region);
    }

    // Removes dead units from the map, including those who died aboard a ship. Otherwise they would stay where they died.
    void removeDead(List<QV_Unit> units)
    {
        var fields = units.FindAll(unit => unit.isDead).ConvertAll(unit => sc.regions.regionWith(unit, false, true));
        sc.removeDeadUnits();
        foreach (var field in fields.OfType<QV_Region>().Distinct())
            endAbandonedBattle(field);
    }

    // Ends a battle in which only one side is left. Otherwise the units there would still count as being in battle.
    void endAbandonedBattle(QV_Region region)
    {
        if (region.isInBattle && region.anchorsSide().Count < 2)
            updateStatus(region);
    }

    // Units that are still inside die with the structure.
    void removeStructure(QV_Structure structure, CardEffect? effect, QV_Player player)
    {
        if (structure.unitCount > 0)
            foreach (var feedback in effect?.killUnits(sc, structure.toStack) ?? [])
                table.tell(new EffectShown(feedback, player));
        structure.removeUnits();
        // Ends the siege and the blockade, because a card may build the structure again in another place, where nobody besieges it.
        structure.setSiege(false);
        structure.hasBlockade = false;
        if (sc.regions.withStructure(structure) is not { structuresAnchor: { } place } region)
            return;
        place.enabled = false;
        place.structure = null; // after loading, disabled slots have no structure either
        updateStatus(region); // the garrison outside may have met enemies
    }

    void updateStatus(QV_Region region)
    {
        sc.pay(sc.updateBattleStatus(region), region);
        ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, sc));
    }
}
