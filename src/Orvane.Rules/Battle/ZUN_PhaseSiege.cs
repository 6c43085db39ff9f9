namespace Orvane.Rules;

/// <summary>One siege: both sides may play cards, then a single die decides whether the structure surrenders.</summary>
public partial class ZUN_PhaseSiege : QV_Phase
{
    const int surrenderValueOfNothing = 4;

    public QV_Region? region { get; private set; }
    public QV_Structure? structure { get; private set; }

    /// <summary>The besieger's units in the region.</summary>
    public QV_UnitStack attackers { get; private set; } = new();

    /// <summary>All units inside the structure.</summary>
    public QV_UnitStack defenders { get; private set; } = new();

    /// <summary>The sum of the modifiers that come from the units of both sides.</summary>
    public int surrenderModificator { get; private set; }

    /// <summary>The sum of the modifiers that come from cards.</summary>
    public int cardSurrenderModificator { get; private set; }

    /// <summary>The die that decides the siege. Null until it is rolled.</summary>
    public int? diceResult { get; private set; }

    /// <summary>Whether the besieger has taken the structure. Null until the siege is decided.</summary>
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

    // Finds the units of both sides. Call this again after each card, because a card may hit some of them.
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

    /// <summary>The structure surrenders if the die shows this number or less.</summary>
    public int surrenderValue => baseSurrenderValue + terrainModificator + totalSurrenderModificators;
}
