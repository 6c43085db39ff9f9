namespace Orvane.App;

sealed class DebugCommandNations(GameScene game)
{
    public CommandResult listNations(string[] words) =>
        CommandResult.ok(
            "List nations : ",
            string.Concat(game.sc.nationSides.toNationList.Select(nation => $"\n{nation.nameM} - ID : {nation.id}"))
        );

    public CommandResult nationsRegionsCount(string[] words) => CommandResult.ok("Regions count for nations : ");

    public CommandResult listNationBonus(string[] words) => CommandResult.ok("List Nations bonus : ");

    public CommandResult relation(string[] words) =>
        words.Length < 2 || words.Length == 2 && words.asksForUsage()
            ? CommandResult.usage(words, " <nationID_A> <nationID_B> (<War|Peace>)")
            : CommandResult.ok("NOT IMPLEMENTED YET");
}
