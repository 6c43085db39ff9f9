namespace Orvane.Rules;

/// <summary>A save was refused because something stands there already.</summary>
public sealed class FileExistsException(string message) : IOException(message);
