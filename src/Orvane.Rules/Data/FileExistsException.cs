namespace Orvane.Rules;

/// A save was refused because something stands there already.
public sealed class FileExistsException(string message) : IOException(message);
