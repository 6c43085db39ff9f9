namespace Orvane.Rules;

/// <summary>Reads the settings of the computer's planners.</summary>
public static class AI
{
    /// <summary>The settings for the planner of this phase. Reads the file every time. Null when there are none: the
    /// planner then keeps its defaults.</summary>
    public static Dictionary<string, object?>? getProperties(GamePhaseType phase) =>
        ParserUtil.getFromDict<Dictionary<string, object?>>(
            read(Path.Combine(PathGameData.pathToGameAIDir, "aiProfil" + PathGameData.aiProfilFileExt)),
            phase.ToString()
        );

    /// <summary>Reads a file of settings. Null when it is missing or damaged: the computer then plays without it.</summary>
    internal static Dictionary<string, object?>? read(string? path)
    {
        try
        {
            return ParserUtil.load(path);
        }
        catch (Exception e) when (e is FormatException || SystemUtil.isSystemError(e))
        {
            Debugger.LogWarning($"{path} cannot be read: {e.Message}");
            return null;
        }
    }
}
