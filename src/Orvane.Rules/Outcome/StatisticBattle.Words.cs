namespace Orvane.Rules;

// Texts that describe the result of a battle to the player.
public sealed partial class StatisticBattle
{
    /// <summary>Explains why the winner of a battle on land or at sea has won. Empty when other messages say so already,
    /// because one side fled or nobody fired.</summary>
    public string verdict()
    {
        if (domain == DomainType.Air || draw || loserRouted || dices is not { Count: > 0 })
            return "";
        int attackers = stepsLostCountAttacker + panicCountAttacker,
            defenders = stepsLostCountDefender + panicCountDefender;
        return L.str(
            attackers == defenders && !attackerWon ? "Battle_Verdict_Level"
                : attackers < defenders == attackerWon ? "Battle_Verdict_Losses"
                : !attackerWon && hasBunkerLeft ? "Battle_Verdict_Bunker"
                : "Battle_Verdict_Region",
            Math.Min(attackers, defenders),
            Math.Max(attackers, defenders)
        );
    }

    bool hasBunkerLeft => engagedUnits?.withSide(defender)?.Any(unit => unit.isBunker && killedUnits?.contains(unit) != true) == true;

    /// <summary>Describes how anti-aircraft guns or fighters fought a flight.</summary>
    public string interceptionWords() => battleType == BattleType.AerialAAInterception ? resultOfGuns() : resultOfDogfight();

    string resultOfGuns()
    {
        var guns = engagedUnits?.withSide(defender) ?? new();
        int flying = engagedUnits?.withSide(attacker)?.countFor(UnitCategoryType.Combat) ?? 0;
        List<string> lines = [L.str("Battle_Aerial_Guns", L.nameOf(region), named(defender))];
        if (deathCountAttacker > 0)
            lines.Add(
                L.str(
                    guns.mainMoveDomain == DomainType.Sea ? "Battle_Aerial_Naval_AA_Shot_Down" : "Battle_Aerial_AA_Shot_Down",
                    named(defender),
                    deathCountAttacker,
                    named(attacker)
                )
            );
        addWounded(lines);
        if (panicCountAttacker > 0)
            lines.Add(L.str("Battle_Aerial_Aircraft_Aborted", panicCountAttacker, named(attacker)));
        if (flying > deathCountAttacker + panicCountAttacker)
            lines.Add(L.str("Battle_Aerial_Survival_Proceeding", named(attacker)));
        return string.Join('\n', lines);
    }

    string resultOfDogfight()
    {
        // A draw has no loser, but the text needs one. It names the attacker, because after a draw the loser's counts are those of the
        // attacker.
        string winner = named(winnerSide ?? defender),
            loser = named(loserSide ?? attacker);
        List<string> lines = [L.str("Battle_Aerial_Dogfight", L.nameOf(region), named(attacker), named(defender))];
        if (deathCountLoser > 0)
            lines.Add(L.str("Battle_Aerial_Dogfight_Shot_Down", winner, deathCountLoser, loser));
        if (deathCountWinner > 0)
            lines.Add(L.str("Battle_Aerial_Dogfight_Shot_Down", loser, deathCountWinner, winner));
        addWounded(lines);
        if (panicCountLoser > 0)
            lines.Add(L.str("Battle_Aerial_Dogfight_Aircraft_Aborted", panicCountLoser, loser));
        if (panicCountWinner > 0)
            lines.Add(L.str("Battle_Aerial_Dogfight_Aircraft_Aborted", panicCountWinner, winner));
        if (lines.Count == 1)
            lines.Add(L.str("Battle_Aerial_Dogfight_AllMissed"));
        // Lost strength points alone do not stop a flight, so it has not lost the dogfight.
        else if (nothingHappened && !attackerWon)
            lines.Add(L.str("Battle_Aerial_Survival_Proceeding", named(attacker)));
        else if (!draw)
            lines.AddRange([L.str("Battle_Aerial_Dogfight_Won", winner), L.str("Battle_Aerial_Dogfight_Lost", loser)]);
        return string.Join('\n', lines);
    }

    /// <summary>Names the units that were hit but not lost.</summary>
    void addWounded(List<string> lines)
    {
        var hit = woundedUnits?.Where(unit => killedUnits?.contains(unit) != true).ToList() ?? [];
        if (hit.Count > 0)
            lines.Add(L.str("Battle_Aerial_Hit", string.Join(", ", hit.Select(unit => L.str(unit.name)))));
    }

    static string named(QV_NationSide? side) => L.str(side?.name);
}
