namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>Plays the phase as the loop does, for the current player. It keeps its state to be looked at.</summary>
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

    /// <summary>The units came to the region from there.</summary>
    public static QV_UnitStack cameFrom(this QV_UnitStack units, params QV_Region[] path)
    {
        units.resetLastMovementPath();
        units.addLastMovementPath(new QV_RegionList(path));
        return units;
    }
}
