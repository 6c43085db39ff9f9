namespace Orvane.Rules;

public partial class ZUN_PhaseSiege
{
    public override async Task execute(ScenarioController sc)
    {
        var cards = new CardPlay(sc);
        var (besieger, besieged) = (sc.players.current!, sc.players.playerForNation(structure!.nation));
        await sc.table.show(new SiegeBegan(this));
        await playCards(sc, cards, besieger, BattleRole.Attacker);
        await playCards(sc, cards, besieged, BattleRole.Defender);
        await fightRound(sc, besieger);

        await base.execute(sc);
        await cards.onSiegeOver(besieger, besieged);
    }

    // Check the cards of the besieged only now, because the besieger's cards may have changed which of them can be played.
    async Task playCards(ScenarioController sc, CardPlay cards, QV_Player? player, BattleRole role)
    {
        if (player == null || !sc.cards.updatePlayableCards(player, sc, null, type))
            return;
        await sc.table.show(new SiegeCardsBegan(this, role));
        await cards.playSiegeCards(player, _ =>
        {
            muster(sc);
            sc.table.tell(new SurrenderValueChanged(this, surrenderValue));
        });
        await sc.table.show();
    }

    async Task fightRound(ScenarioController sc, QV_Player besieger)
    {
        List<Modificator> forbidding = [.. applying(ModificatorEffectType.StructureNoSiege, sc)];
        if (forbidding.Count > 0 || surrenderValue < 0 || attackers.isEmpty)
            attackerWon = false;
        else if (surrenderValue >= SharedData.diceMaxValue)
            attackerWon = true;
        else
        {
            if (sc.isLocalHuman(besieger))
                await sc.table.answer(new DieToThrow(), besieger);
            setDiceResult(SystemUtil.randomRange(0, SharedData.diceMaxValue));
        }
        var cards = forbidding.ConvertAll(rule => sc.cards.cardWithEffectId(rule.originObjectId));
        cards.ForEach(sc.cards.addToRecentlyActive);
        sc.cards.shakeRecentlyActiveCards(sc.table);
        await sc.table.show(new SiegeDecided(this, attackerWon == true, diceResult, cards.Find(card => card != null)));
    }

    public void setDiceResult(int die)
    {
        diceResult = die;
        attackerWon = surrenderValue >= die;
    }
}
