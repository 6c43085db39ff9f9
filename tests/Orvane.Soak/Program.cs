using Orvane.Soak;

if (args.FirstOrDefault() == "battles") await BattleBench.run();
else if (args.FirstOrDefault() == "marches") MarchBench.run();
else return await new Campaigns(SoakOptions.from(args)).run();
return 0;
