namespace Orvane.Rules;

// Writes for developers why the computer buys what it buys.
public partial class PhasePurchaseAI
{
    /// <summary>The file in which developers can read about the purchases. Null except in debug mode.</summary>
    FileLogger? log;

    void openLog(ScenarioController sc, QV_NationSide side)
    {
        if (!SharedData.debugMode)
            return;
        log = new FileLogger(
            PathGameData.pathToGameUserLogDir,
            SystemUtil.safeFileName($"AI Purchase {sc.current?.name} Turn {sc.currentTurn} {side.name}") + ".txt"
        );
        log.write($"\n+++++++++++++++ PHASE PURCHASE AI +++++++++++++++\n\n***************  Replace Unit for {side.name}");
    }

    void closeLog()
    {
        log?.closeLogFile();
        log = null;
    }
}
