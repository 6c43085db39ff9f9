using System.Globalization;

namespace Orvane.App;

/// <summary>Commands about players: their money, cards and regions, and whether a human or the computer plays them.</summary>
sealed class DebugCommandPlayers(GameScene game)
{
    ScenarioController sc => game.sc;

    QV_Player? named(string word) => sc.players.FirstOrDefault(player => player.isNamed(word));

    static bool lacksArguments(string[] words) => words.Length < 2 || words.Length == 2 && words.asksForUsage();

    public CommandResult addIncome(string[] words)
    {
        if (lacksArguments(words))
            return CommandResult.usage(words, " <Amount>");
        if (sc.players.current is not { } player)
            return CommandResult.error("No valid player");
        if (!DebugCommandDefs.isNumber(words[1], out int amount))
            return CommandResult.error("Invalid amount");
        player.treasury = (int)Math.Min((long)player.treasury + amount, int.MaxValue / 2);
        return CommandResult.ok($"Added {amount} to Player {player.name}");
    }

    public CommandResult playerInfos(string[] words)
    {
        if (lacksArguments(words))
            return CommandResult.usage(words, " <playerIndex>");
        if (!DebugCommandDefs.isNumber(words[1], out int index))
            return CommandResult.error($"Player Index {words[1]} should be an integer");
        return sc.players[index] is { } player
            ? CommandResult.ok($"Player {words[1]} Infos : \n{player.log()}")
            : CommandResult.error($"Player Index {words[1]} is not valid");
    }

    public CommandResult listPlayers(string[] words)
    {
        Func<QV_Player, QV_CardDeck?> cards = words is [_, var asked]
            ? asked switch
            {
                "cardsHand" => player => player.cardsInHand,
                "cardsDeck" => player => player.deck,
                _ => _ => null,
            }
            : _ => null;
        return CommandResult.ok("List players : ", string.Concat(sc.players.Select(player => line(player) + listed(cards(player)))));
    }

    static string line(QV_Player player) =>
        $"\n{player.name} - Nation Side ID : {player.nationSide} - Type : {player.playerType} - ID : {player.id} - Dead : {(player.eliminated ? "YES" : "NO")}";

    static string listed(QV_CardDeck? cards) => cards == null ? "" : "\n   Cards: " + string.Join(", ", cards.Select(card => card.name));

    /// <summary>Shows or sets who plays a side: a human, the computer or nobody. A change takes effect in that player's next
    /// phase.</summary>
    public CommandResult playerType(string[] words)
    {
        if (lacksArguments(words))
            return CommandResult.usage(words, " <playerName> (<Disabled|Human|Computer>) ");
        if (named(words[1]) is not { } player)
            return CommandResult.error($"Name {words[1]} is not valid");
        if (words.Length > 2)
            player.playerType =
                EnumTypes.str2EnumType(words[2], PlayerType.Disabled) is var type && Enum.IsDefined(type) ? type : PlayerType.Disabled;
        return CommandResult.ok($"Player {words[1]} Type is {player.playerType}");
    }

    /// <summary>Takes all regions away from a player, by giving them to new sides that nobody plays.</summary>
    public CommandResult killPlayer(string[] words)
    {
        if (lacksArguments(words))
            return CommandResult.usage(words, " <playerName>");
        if (named(words[1]) is not { } player)
            return CommandResult.error($"ID {words[1]} is not valid");
        foreach (var region in sc.regions.regionsFor(player.nationSide)?.toList ?? [])
            DebugCommandRegions.give(sc, region, new QV_NationSide { name = "Battle_Nobody" });
        return CommandResult.ok($"Player eliminated : {words[1]}");
    }

    public CommandResult listPlayerRegions(string[] words)
    {
        if (lacksArguments(words))
            return CommandResult.usage(words, " <playerName> (<y>) - Add 'y' display year of conquest.");
        if (named(words[1]) is not { } player)
            return CommandResult.error("Player name is not valid");
        if (player.nationSide == null)
            return CommandResult.error("Nation for Player is not valid");
        bool withYear = words.ElementAtOrDefault(2) == "y";
        return CommandResult.ok(
            $"Regions for player {player.name} : ",
            string.Concat(
                from region in sc.regions.regionsFor(player) ?? new()
                let year = withYear ? " - Conquest Year " + region.yearConquest.ToString(CultureInfo.InvariantCulture) : ""
                select $"\n{region.name} - Income {region.income} - VP {region.victoryPoints}{year}"
            )
        );
    }

    /// <summary>Sets how many replacements the current player has bought. If the argument is not a number, only shows how many there
    /// are.</summary>
    public CommandResult setReplacement(string[] words)
    {
        if (lacksArguments(words))
            return CommandResult.usage(words, " <Count>");
        var phase = sc.phases.the<ZUN_PhaseReplacement>();
        if (DebugCommandDefs.isNumber(words[1], out int count))
            phase.replacementBought = Math.Max(0, count);
        return CommandResult.ok($"Replacement count for player {sc.players.current?.name} : {phase.replacementBought}");
    }
}
