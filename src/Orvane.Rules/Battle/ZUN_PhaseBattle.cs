namespace Orvane.Rules;

/// <summary>Fights one battle and applies its result.</summary>
public partial class ZUN_PhaseBattle : QV_Phase
{
    /// <summary>The battle of this phase. Null between battles.</summary>
    public BattleController? battleCtlr { get; private set; }

    StatisticBattle? result;

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Battle);
        showNextPhaseButton = false;
        hideHUD = true;
        battleCtlr = null;
        result = null;
    }

    public override bool initialize(ScenarioController sc)
    {
        if (sc.regions.lastBattleRegion == null)
            return false;
        battleCtlr = new(sc);
        battleCtlr.updateModificators(getModificators());
        // Dice that a card has fixed are used for one battle only.
        removeModificators(ModificatorEffectType.BattleForceDices, force: true);
        return true;
    }

    public override bool concerns(QV_Player player) => player == battleCtlr?.attacker.player || player == battleCtlr?.defender.player;

    public override async Task execute(ScenarioController sc)
    {
        result = await new BattleFight(sc, battleCtlr!).fight();
        await base.execute(sc);
    }

    public override void endExecute(ScenarioController sc)
    {
        if (battleCtlr is { region: { } region } battle && result != null)
            applyResult(sc, battle, region, result);
    }
}
