namespace Orvane.Stage;

/// <summary>Where the stage reports what went wrong without ending the program. The application sets it to its own log.</summary>
public static class StageLog
{
    public static Action<string> warn { get; set; } = Console.Error.WriteLine;
}
