namespace Orvane.Rules;

public sealed partial class CardPlay
{
    /// <summary>Carries out, in list order, what the records of an effect leave to be done, and shows them.</summary>
    /// <param name="player">Who plays the card: draws, discards, chooses. None: the owner of each record's card.</param>
    public async Task applyFeedbackList(List<CardEffectGUIFeedback>? feedbackList, QV_Player? player = null)
    {
        if (feedbackList is not { Count: > 0 })
            return;
        // No save is written while one of the choices in here is open.
        using var _ = sc.cards.lockCardPlay();
        var teleports = new TeleportManager(sc);
        foreach (var feedback in feedbackList)
        {
            var decider = player ?? ownerOf(feedback.effect);
            if (decider != null)
                await carryOut(feedback, decider, teleports);
            table.tell(new EffectShown(feedback, decider));
        }
        // Last, when whoever is sent away has left.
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
            // An army that stands before the walls may now besiege them, or has no enemy behind them any more.
            case CardEffectGUIFeedbackType.UpdateStructureSide:
                foreach (var structure in all<QV_Structure>(feedback))
                    if (sc.regions.withStructure(structure) is { } region)
                        updateStatus(region);
                break;
            case CardEffectGUIFeedbackType.RegionSetInBattle:
                // A second mark would use up an attack by several stacks.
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

    // The screens show the loss when the dead have long been removed.
    CardTarget watchLosses(List<QV_Unit> units, Action deal)
    {
        var region = sc.regions.regionWith(units.FirstOrDefault(), true, true);
        var before = units.ConvertAll(unit => unit.stepsCurrent);
        deal();
        return new([.. units.Select((unit, i) => new CardTarget.Member(unit, before[i], unit.isDead ? 0 : unit.stepsCurrent))], region);
    }

    // Dead units lie where they fell until somebody clears the field. Whoever went down with his ship is among them.
    void removeDead(List<QV_Unit> units)
    {
        var fields = units.FindAll(unit => unit.isDead).ConvertAll(unit => sc.regions.regionWith(unit, false, true));
        sc.removeDeadUnits();
        foreach (var field in fields.OfType<QV_Region>().Distinct())
            endAbandonedBattle(field);
    }

    // With one side left there is no battle, and nobody is held by it any more.
    void endAbandonedBattle(QV_Region region)
    {
        if (region.isInBattle && region.anchorsSide().Count < 2)
            updateStatus(region);
    }

    // Whoever found no way out goes down with the structure.
    void removeStructure(QV_Structure structure, CardEffect? effect, QV_Player player)
    {
        if (structure.unitCount > 0)
            foreach (var feedback in effect?.killUnits(sc, structure.toStack) ?? [])
                table.tell(new EffectShown(feedback, player));
        structure.removeUnits();
        // A card may build it again elsewhere, where nobody stands before it.
        structure.setSiege(false);
        structure.hasBlockade = false;
        if (sc.regions.withStructure(structure) is not { structuresAnchor: { } place } region)
            return;
        place.enabled = false;
        place.structure = null; // as after a load: it stands nowhere now
        updateStatus(region); // its garrison may have met enemies outside
    }

    void updateStatus(QV_Region region)
    {
        sc.pay(sc.updateBattleStatus(region), region);
        ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, sc));
    }
}
