namespace Orvane.Rules;

public partial class BattleController
{
    public QV_UnitStack playerPanicUnit(BattleRole role) => throw new NotImplementedException();
    public QV_UnitStack playerDeadUnit(BattleRole role) => throw new NotImplementedException();

    public void updateBonus() => throw new NotImplementedException();
    public void antiAircraftBattleModifier() => throw new NotImplementedException();
    public void dogfightBattleModifier() => throw new NotImplementedException();
    public void replaceLeaderForSide(BattleRole role, QV_Unit? leader) => throw new NotImplementedException();
    public QV_NationSide? retreatingSide() => throw new NotImplementedException();

    public void setAttackingUnits(QV_UnitStack? attackingUnits) => throw new NotImplementedException();
    public void setOnlyPanics(BattleRole role, bool value) => throw new NotImplementedException();

    public void addPanics(QV_NationSide? attackSide, int number) => throw new NotImplementedException();
    public void addStepLoss(QV_Unit? unit) => throw new NotImplementedException();
    public void addDummyStepLoss(BattleRole role, DomainType domain, string dummyUnitName, int count) => throw new NotImplementedException();

    public int maneuverCardModificator(BattleRole role) => throw new NotImplementedException();
    public bool sideShootsFirst(BattleRole role) => throw new NotImplementedException();
    public bool skipLeaderLoss(BattleRole role) => throw new NotImplementedException();
    public void updateAfterCardPlay() => throw new NotImplementedException();

    public static bool reconTest(QV_UnitStack? reconStack, QV_NationSide? reconSide, QV_Region? region) => throw new NotImplementedException();

    public static bool airInterceptionTest(QV_UnitStack? interceptorStack, QV_UnitStack? interceptedStack, QV_NationSide? interceptor,
        QV_Region? region, bool isdestinationRegion, bool interceptorIsHosted) => throw new NotImplementedException();

    public BattleRole winner() => throw new NotImplementedException();
    public BattleRole loser() => throw new NotImplementedException();
    public int playerVictoryPoints(BattleRole role) => throw new NotImplementedException();

    /// <summary>The battle may be asked again: the record is made anew from how things stand.</summary>
    public StatisticBattle saveStat() => throw new NotImplementedException();

    /// <summary>An interception: one round, fought at once without questions. Set the firing order and the modifiers first.</summary>
    public StatisticBattle quickBattle() => throw new NotImplementedException();

    /// <summary>Every bomber of the firing order drops once; the defender's lost steps are the damage.</summary>
    public StatisticBattle bombing() => throw new NotImplementedException();
}
