using Orvane.App.Tests;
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
        return ManyWars.run(number(1, 3));
    case "spoilt":
        return await SpoiltWars.run(number(1, 500), number(2, 1));
    case "--by-hand":
        return await new WarsByHand(args[1..]).run();
    case "--heedless":
        return HeedlessPlayers.run(args);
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
        int result = await new Campaigns(options).run();
        LostErrors.tell();
        return result;
}

int number(int place, int usual) => args.Length > place ? int.Parse(args[place], System.Globalization.CultureInfo.InvariantCulture) : usual;
