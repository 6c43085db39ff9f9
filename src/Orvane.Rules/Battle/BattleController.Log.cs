namespace Orvane.Rules;

// Writes a battle into a log file for developers.
public partial class BattleController
{
    /// <summary>The log file of the battle. Null outside debug mode, and in battles that have a screen.</summary>
    FileLogger? logFile;

    void openLogFile(string name)
    {
        if (!SharedData.debugMode)
            return;
        name = SystemUtil.safeFileName(name);
        string folder = PathGameData.pathToGameUserLogDir,
            file = name;
        for (int n = 1; SystemUtil.fileExists(SystemUtil.combinePath(folder, file + ".txt")); n++)
            file = $"{name} ({n})";
        logFile = new FileLogger(folder, file + ".txt");
        logFile.write($"\n *** BATTLE IN REGION {region?.name} / DOMAIN {domain} *** \n");
        foreach (var role in bothRoles)
            logForces(role);
    }

    void logForces(BattleRole role)
    {
        logFile!.write($"\n *** NATION {this[role].nationSide?.name} ({role}) *** \n");
        logFile.write(getModificators(role).toString());
        if (this[role].leader is { } leader)
            logFile.write($"\tLeader {leader.name}");
        foreach (var unit in this[role].combatUnits)
        {
            logFile.write($"\t{unit.name} - CF {unit.combatFactor(domain, role, true)} - Steps {unit.stepsCurrent}");
            foreach (var mod in unit.withModificatorEffect(ModificatorEffectType.AttackModifier))
                logFile.write($"\t\t + Bonus {mod.valueAsInt()}");
        }
    }

    void logShot(QV_Unit unit, int factor, int die, AttackResultType result) =>
        logFile?.write(
            result switch
            {
                AttackResultType.Hit => $"{unit.name} HIT {unit.damagePerHit} times (CF {factor} / Dice {die})",
                AttackResultType.Panic => $"{unit.name} PANIC {unit.damagePerHit} times (CF {factor} / Dice {die})",
                _ => $"{unit.name} MISS (CF {factor} / Dice {die})",
            }
        );

    void closeLogFile()
    {
        logFile?.closeLogFile();
        logFile = null;
    }
}
