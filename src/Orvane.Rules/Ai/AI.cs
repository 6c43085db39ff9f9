namespace Orvane.Rules;

/// <summary>The settings of the computer's planners.</summary>
public static class AI
{
    /// <summary>What the file says for the planner of that phase, read anew every time. Null: the planner keeps its defaults.</summary>
    public static Dictionary<string, object?>? getProperties(GamePhaseType phase) =>
        ParserUtil.getFromDict<Dictionary<string, object?>>(
            read(Path.Combine(PathGameData.pathToGameAIDir, "aiProfil" + PathGameData.aiProfilFileExt)),
            phase.ToString()
        );

    /// <summary>Null for a missing or damaged file: the computer plays on without it.</summary>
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
