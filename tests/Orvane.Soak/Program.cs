using Orvane.Soak;

switch (args.FirstOrDefault())
{
    case "battles": await BattleBench.run(); break;
    default: Console.WriteLine("Nothing to play yet. Measures: battles"); break;
}
