using System.Globalization;
using System.Text;

namespace Orvane.Rules;

public partial class QV_Region
{
    /// <summary>All values of the region as text, for the developers' console.</summary>
    public string log()
    {
        var text = new StringBuilder();
        line("Allow Supply", allowSupply);
        line("Anchors Count", anchorCount());
        if (areas is { Count: > 0 })
            line("Areas", string.Concat(areas.Select(area => "\n\t\t" + area)));
        line("Base income", baseIncome);
        line("In Conflict", isInBattle);
        line("Bombed Count", bombedCount);
        line("Dangerous", dangerous);
        line("Description", description);
        line("Domain", domain);
        line("Enabled", enabled);
        line("Has Airport", hasAirport);
        line("Has Port", hasPort);
        line("Income", income);
        line("Is Bombed", isBombed);
        line("Is Difficult", isDifficult);
        line("Is Supplied", isSupplied());
        line("Is In Battle", isInBattle);
        line("Is Supply Source", isSupplySource);
        line("Is Trench", isTrench);
        line("Max Unit Stack Per Nation Count", maxUnitStackPerNationCount);
        line("Modificators", modificators);
        line("Move Cost", moveCost);
        line("Nation", nation?.name);
        line("Nation Side", nationSide?.name);
        line("Origin Nation", originNation?.name);
        line("Playable", playable);
        line("Position", position);
        line("Selection State", selection);
        line("Strategic Importance", strategicImportance);
        line("Terrain Battle Background Image", terrain?.battleBackgroundImage);
        line("Terrain Forbid Breakthrough", terrain?.forbidBreakthrough ?? false);
        line("Terrain Forbid Pursuit", terrain?.forbidPursuit ?? false);
        line("Terrain Attack Modifier", terrain?.attackModifier ?? 0);
        line("Terrain Defense Modifier", terrain?.defenseModifier ?? 0);
        line("Terrain Description", terrain?.description);
        line("Terrain Discovery Modifier", terrain?.reconModifier ?? 0);
        line("Terrain Domain", terrain?.domain);
        line("Terrain Exploration Modifier", terrain?.explorationModifier ?? 0);
        line("Terrain Is Difficult", isDifficult);
        line("Terrain Moral Modifier", terrain?.moralModifier ?? 0);
        line("Terrain Move Cost", terrain?.moveCost ?? 0);
        line("Unauthorized Nations", string.Concat((pUnauthorizedNations ?? []).Select((nation, i) => $"\n\t\t{i} - {nation.name}")));
        line("Victory Points", victoryPoints);
        line("Year Conquest", yearConquest);
        line("ID", id);
        return text.ToString();

        void line(string label, object? value) =>
            text.Append(CultureInfo.InvariantCulture, $"\n{(label + " ").PadRight(35, '.')} {value ?? "NONE"}");
    }
}
