namespace Orvane.App;

// Writes into the log of the battle which hits and panics are added or cancelled without a shot: by a card, or because no unit is left that
// can take them.
partial class GUIBattle
{
    /// <summary>Units aboard ships whose death has not been reported yet. They die together with their ship.</summary>
    readonly List<QV_Unit> aboard;

    void tellDamage(GameEvent happened)
    {
        switch (happened)
        {
            case HitsInVain vain:
                string hits = inDomain(vain.hits, vain.domain);
                log(
                    vain.outOfReach.Count == 0
                        ? L.str("Battle_Log_NobodyLeft", hits)
                        : L.str("Battle_Log_InVain", hits, string.Join(", ", vain.outOfReach.Select(nameOf))),
                    icon: "hidden",
                    of: vain.role
                );
                break;
            case PanicsInVain vain:
                log(L.str("Battle_Log_NobodyPanics", inDomain(vain.panics, vain.domain)), icon: "hidden", of: vain.role);
                break;
            case DamageImposed more:
                log(Sums.pair(L.nameOf(more.card), counted(more.panics, more.hits)), icon: "card", of: more.role);
                break;
            case DamageCancelled less:
                bool isOne = less.panics + less.hits == 1;
                log(
                    Sums.pair(
                        L.nameOf(less.card),
                        L.str(isOne ? "Battle_Log_Cancelled_One" : "Battle_Log_Cancelled", counted(less.panics, less.hits))
                    ),
                    icon: "defence",
                    of: less.role
                );
                break;
        }
    }

    /// <summary>Returns the number as text. Adds the domain if it is not that of the battle, for example if aircraft over a fleet were
    /// hit.</summary>
    string inDomain(int number, DomainType domain) =>
        domain == battle.domain ? $"{number}" : $"{number} ({L.str(LocalTypes.domainTypeLocaString(domain))})";

    static string counted(int panics, int hits) =>
        hits > 0
            ? $"{hits} {L.str(hits > 1 ? "General_Hit_Plural" : "General_Hit")}"
            : $"{panics} {L.str(panics > 1 ? "General_Panic_Plural" : "General_Panic")}";

    void tellLostAboard()
    {
        foreach (var lost in aboard.FindAll(unit => unit.isDead).GroupBy(battle.battleRole))
            log(L.str("Battle_Log_LostAboard", string.Join(", ", lost.Select(nameOf))), icon: "dead", of: lost.Key);
        aboard.RemoveAll(unit => unit.isDead);
    }
}
