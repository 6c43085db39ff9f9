namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>Plays a phase for the current player, as the turn loop does. The phase keeps its
    /// state, so that tests can look at it.</summary>
    public static async Task<T> play<T>(ScenarioController sc)
        where T : QV_Phase
    {
        var phase = sc.phases.the<T>();
        phase.reset(false);
        sc.phases.setPhase(phase.type);
        sc.phases.overrideNextPhase = GamePhaseType.None;
        if (phase.initialize(sc))
            await phase.execute(sc);
        phase.endExecute(sc);
        await sc.table.show();
        return phase;
    }

    /// <summary>Sets the path on which the units came to their region.</summary>
    public static QV_UnitStack cameFrom(this QV_UnitStack units, params QV_Region[] path)
    {
        units.resetLastMovementPath();
        units.addLastMovementPath(new QV_RegionList(path));
        return units;
    }
}
