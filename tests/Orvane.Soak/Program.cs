using Orvane.Soak;

switch (args.FirstOrDefault())
{
    case "battles":
        await BattleBench.run();
        return 0;
    case "balance":
        return await Balance.run(args[1..]);
    case "loading":
        SaveBench.run();
        return 0;
    case "marches":
        MarchBench.run();
        return 0;
    case "large":
        await LargeMap.run();
        return 0;
    case "again":
        return ManyWars.run(args.Length > 1 ? int.Parse(args[1], System.Globalization.CultureInfo.InvariantCulture) : 3);
    case "--by-hand":
        return await new WarsByHand(args[1..]).run();
    case "--killed":
        return KilledPrograms.run(args[1..]);
    default:
        SoakOptions options;
        try
        {
            options = SoakOptions.from(args);
        }
        catch (ArgumentException mistake)
        {
            Console.Error.WriteLine(mistake.Message);
            return 2;
        }
        return await new Campaigns(options).run();
}
