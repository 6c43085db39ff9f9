namespace Orvane.Rules;

/// One siege: both sides may play cards, then a single die decides whether the structure surrenders.
public partial class ZUN_PhaseSiege : QV_Phase
{
    const int surrenderValueOfNothing = 4;

    public QV_Region? region { get; private set; }
    public QV_Structure? structure { get; private set; }

    /// The besieger's units before the walls.
    public QV_UnitStack attackers { get; private set; } = new();

    /// Everybody behind them.
    public QV_UnitStack defenders { get; private set; } = new();

    /// What the forces on both sides change.
    public int surrenderModificator { get; private set; }

    /// What cards change.
    public int cardSurrenderModificator { get; private set; }

    /// None until it is thrown.
    public int? diceResult { get; private set; }

    /// None until the siege is decided.
    public bool? attackerWon { get; private set; }

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Siege);
        showNextPhaseButton = false;
        region = null;
        structure = null;
        attackers = new();
        defenders = new();
        surrenderModificator = cardSurrenderModificator = 0;
        diceResult = null;
        attackerWon = null;
    }

    static QV_UnitStack besiegersIn(QV_Region? region, ScenarioController sc) =>
        region?.structure == null ? new() : region.unitsAllied(sc.players.current?.nationSide, false);

    public override bool canExecute(ScenarioController sc) => !besiegersIn(sc.regions.lastSiegeRegion, sc).isEmpty;

    public override bool initialize(ScenarioController sc)
    {
        if (!canExecute(sc))
            return false;
        region = sc.regions.lastSiegeRegion;
        structure = region!.structure;
        muster(sc);
        return true;
    }

    public override bool concerns(QV_Player player) => player.owns(structure?.nation);

    // Cards may strike both sides while the siege is on.
    void muster(ScenarioController sc)
    {
        attackers = besiegersIn(region, sc);
        defenders = structure!.toStack;
        updateBonus(sc);
    }

    public QV_UnitStack attackerCombatUnits => attackers.withCategory(UnitCategoryType.Combat);
    public QV_UnitStack attackerSupportUnits => attackers.withCategory(UnitCategoryType.Support);
    public QV_UnitStack attackerSiegeLeaders => attackers.withCategory(UnitCategoryType.Leader).siegeUnits();
    public QV_UnitStack defenderCombatUnits => defenders.withCategory(UnitCategoryType.Combat);
    public QV_UnitStack defenderSiegeLeaders => defenders.withCategory(UnitCategoryType.Leader).siegeUnits();

    public int terrainModificator => region?.terrain?.siegeModifier ?? 0;
    public int baseSurrenderValue => structure?.baseSurrenderValue ?? surrenderValueOfNothing;
    public int totalSurrenderModificators => surrenderModificator + cardSurrenderModificator;

    /// The structure surrenders on this die or a lower one.
    public int surrenderValue => baseSurrenderValue + terrainModificator + totalSurrenderModificators;
}
