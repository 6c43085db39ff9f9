namespace Orvane.Rules;

// Orders for units already on the map. Who can be sent nowhere is collected; the caller decides what becomes of them.
public partial class Reinforcement
{
    public static List<Reinforcement>? createTeleportationsToBase(QV_UnitStack? units, bool destroyRejectedUnits, QV_Card? card,
        ScenarioController? sc, ref QV_UnitStackList? unitsToDestroy) => throw new NotImplementedException();

    public static List<Reinforcement> createTeleportationsToCapital(QV_UnitStack? unitsToTP, bool destMustBeControlled,
        bool destroyRejectedUnits, QV_Card? card, ScenarioController? sc, ref QV_UnitStackList? unitsToDestroy) =>
        throw new NotImplementedException();

    public static List<Reinforcement>? createTeleportations(QV_UnitStack? unitsToTP, QV_RegionList? destinations,
        bool destMustBeControlled, bool destroyRejectedUnits, QV_Card? card, ScenarioController? sc,
        ref QV_UnitStackList? unitsToDestroy) => throw new NotImplementedException();

    public static List<Reinforcement>? createTeleportations(QV_UnitStack? unitsToTP, QV_StructureList? destinations,
        bool destroyRejectedUnits, QV_Card? card, ScenarioController? sc, ref QV_UnitStackList? unitsToDestroy) =>
        throw new NotImplementedException();

    public static List<Reinforcement> createTeleportations(QV_UnitStack? unitsToTP, List<SideDestinationArea>? destinations,
        bool destMustBeControlled, bool destroyRejectedUnits, QV_Card? card, ScenarioController? sc,
        ref QV_UnitStackList? unitsToDestroy) => throw new NotImplementedException();
}
