using Orvane.World;

try
{
    return Commands.run(args);
}
// A missing file or a misspelt name: one line says what is wrong.
catch (Exception failure) when (cause(failure) is InvalidDataException or FormatException or IOException)
{
    Console.Error.WriteLine(cause(failure).Message);
    return 1;
}

static Exception cause(Exception failure) => failure is AggregateException several ? several.InnerExceptions[0] : failure;
