namespace Orvane.Rules;

public static partial class GM
{
    public static ScenarioController sc => scenarioController;

    public static QV_UserProfile userProfile => sc.userProfile;

    public static QV_ScenarioModel? currentScenario => sc.current;
    public static QV_Player? currentPlayer => sc.players.current;
    public static QV_NationSide? currentSide => currentPlayer?.nationSide;
    public static QV_Phase? currentPhase => sc.phases.current;
    public static NationSideController nationSides => sc.nationSides;
    public static QV_RegionController regions => sc.regions;
    public static StructureController structures => sc.structures;
    public static CardController cards => sc.cards;
    public static UnitController units => sc.units;
    public static TheaterController theaters => sc.theaters;
}
