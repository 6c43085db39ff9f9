using System.Globalization;
using System.Text;
using static Orvane.Rules.BattleRole;
using static Orvane.Rules.DomainType;

namespace Orvane.Rules;

public partial class QV_Unit
{
    /// <summary>Returns all properties of the unit as text, for the developers' console.</summary>
    public string log()
    {
        var text = new StringBuilder();

        void line(string label, object? value) =>
            text.Append('\n').Append(label.PadRight(36, '.')).Append(Convert.ToString(value, CultureInfo.InvariantCulture));
        void both(string label, object with, object without) =>
            line(label, string.Create(CultureInfo.InvariantCulture, $"{with} / {without}"));
        void domains(string label, Func<DomainType, bool> test)
        {
            foreach (var domain in (ReadOnlySpan<DomainType>)[Air, Land, Sea, Space])
                line($"{label} {domain}", test(domain));
        }
        void factors(BattleRole role, string shortRole)
        {
            foreach (var domain in (ReadOnlySpan<DomainType>)[Air, Land, Sea, Space])
                both($"Combat Factor {domain} ({shortRole})", combatFactor(domain, role, true), combatFactor(domain, role, false));
        }

        line("ID", id);
        line("ShortName", shortName);
        line("Description", description);
        line("Shots", shotsMax);
        line("Damage Per Hit", damagePerHit);
        line("Damage If Panic", damageIfPanic);
        line("Infinite Mvt", infiniteMovement);
        line("Can Accompany Breakthrough", pCanAccompanyBreakthrough);
        line("Can Be Bought", canBeBought);
        line("Can Be Dropped", canBeDropped);
        line("Can Breakthrough", pCanBreakthrough);
        line("Can Fly", canFly);
        line("Can Move", canMove());
        line("Can Panic", canPanic());
        line("Can Shoot", canShoot());
        line("Category", category);
        factors(Attacker, "Atk");
        factors(Defender, "Def");
        domains("Combat Fight", canFightInDomain);
        line("Convert Into", convertInto?.name ?? "Nothing");
        line("Destroy After Attack", destroyAfterAttack);
        domains("Has Attack Domain", hasCombatDomain);
        line("Has Camouflage", hasCamouflage);
        line("Has Moved", hasMoved);
        domains("Has Move Domain", hasMoveDomain);
        line("Hidden", hidden);
        line("Inside Structure", insideStructure);
        line("Inside Transport", insideTransport);
        line("Is Air Interceptor", isAirInterceptor);
        line("Is Amphibious", isAmphibious);
        line("Is AntiAircraft", isAntiAircraft);
        line("Is Aircraft Carrier", isAircraftCarrier);
        line("Is Bunker", isBunker);
        line("Is Dead", isDead);
        line("Is Decoy", isDecoy);
        line("Is Electronic Warfare", isElectronicWarfare);
        line("Is Elite", pIsElite);
        line("Is Entrenched", isEntrenched());
        line("Generic Leader", isGenericLeader);
        line("Is Guard", isGuard);
        line("Is Heavy", isHeavy);
        line("Is Anti-Heavy", isAntiHeavy);
        line("Is Anti-Cavalry", isAntiCavalry);
        line("Is Helicopter", isHelicopter);
        line("Is In Panic", isInPanic);
        line("Is In Production", isInProduction);
        line("Is Leader", isLeader);
        domains("Is Leader In Attack Domain", isLeaderInDomain);
        line("Is Missile", isMissile);
        line("Is Naval Interceptor", isNavalInterceptor);
        line("Is Stealth", isStealth);
        line("Is Supplied", isSupplied());
        line("Is Supply", isSupply);
        line("Is Supply Dependant", isSupplyDependant);
        line("Is Transport", isTransport);
        line("Is Transported", insideTransport);
        line("Keep Camouflage On Attack", keepCamouflageOnAttack);
        line("Leader Hierarchy", leaderHierarchy);
        line("Leader Rank", leaderRank);
        line("Loaded Count", transportedCount);
        line("Main Move Domain", mainMoveDomain);
        line("Maintenance Cost Reduction", maintenanceCostReduction);
        both("Moral Factor", moral(true), moral(false));
        both("Mvt Factor", moveRange(true), moveRange(false));
        line("Nation", nation?.name ?? "No Nation");
        line("Pool Status", poolStatus);
        line("Position", position);
        line("Production Cost Income", pProductionCost?.income ?? 0);
        line("Production Cost VP", pProductionCost?.victoryPoints ?? 0);
        line("Produce Everywhere", produceEverywhere);
        line("Role", role);
        line("Search Bonus", searchBonus);
        line("Shots Fired", shotsFired);
        line("Shots Max", shotsMax);
        line("Stamp", stamp);
        line("Step Current", stepsCurrent);
        line("Step Max", stepsMax);
        line("Success Attack Is Lost", successAttackIsLoss);
        line("Success Attack Is Panic", successAttackIsPanic);
        line("Transport Capacity", transportCapacity);
        line("Transport Cost", transportCost);
        line("Transported Cost", transportedCost);
        line("Hosted By", lastHost?.name ?? "None");
        line("Unit Guard Elite Icon", unitGuardEliteIcon);
        line("Unit Heavy Icon", unitHeavyIcon);
        line("Unit Info Icon", unitInfoIcon);
        line("Unit Suicide Icon", unitSuicideIcon);
        line("Weakened", isWeakened);
        line("Altered", isAltered);
        return text.ToString();
    }
}
