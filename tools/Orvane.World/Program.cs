using Orvane.World;

try
{
    return Commands.run(args);
}
// Something is missing or misspelt: one line says what.
catch (AggregateException several) when (several.InnerExceptions[0] is InvalidDataException or FormatException or FileNotFoundException)
{
    Console.Error.WriteLine(several.InnerExceptions[0].Message);
    return 1;
}
