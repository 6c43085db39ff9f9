namespace Orvane.Rules;

/// <summary>Thrown when a save is refused because a file with its name exists.</summary>
public sealed class FileExistsException(string message) : IOException(message);
