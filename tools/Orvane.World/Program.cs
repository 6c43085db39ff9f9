using Orvane.World;

return Commands.run(args);
