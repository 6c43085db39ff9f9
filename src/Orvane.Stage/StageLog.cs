namespace Orvane.Stage;

/// <summary>Writes warnings about problems that do not end the program. The application sets this to its own log.</summary>
public static class StageLog
{
    public static Action<string> warn { get; set; } = Console.Error.WriteLine;
}
