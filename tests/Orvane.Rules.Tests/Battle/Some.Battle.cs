namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>A combat unit that takes one strength point with every hit.</summary>
    public static QV_Unit fighter(
        DomainType domain = DomainType.Land,
        int factor = 4,
        int moral = 3,
        int steps = 2,
        UnitRoleType role = UnitRoleType.None
    )
    {
        var unit = Some.unit($"{domain} {factor}", domain: domain, steps: steps, attack: factor, defense: factor, moral: moral);
        unit.damagePerHit = 1;
        unit.role = role;
        return unit;
    }

    /// <summary>A battle in which units of the first player attack those of the second, in a new region.</summary>
    public static BattleController battle(
        ScenarioController sc,
        QV_Unit[] attackers,
        QV_Unit[] defenders,
        DomainType domain = DomainType.Land
    )
    {
        serve(attackers, sc.players[0]!.nationSide![0]);
        serve(defenders, sc.players[1]!.nationSide![0]);
        return new BattleController(sc, stack(attackers), stack(defenders), region(sc, "Field", domain: domain), domain, isBombing: false);

        static void serve(IEnumerable<QV_Unit> units, QV_Nation? nation)
        {
            foreach (var unit in units)
            {
                unit.nation ??= nation;
                serve(unit.transportedUnits ?? new(), unit.nation);
            }
        }
    }

    public static Modificator ofCard(ModificatorEffectType effect, int value, Guid card, params string[] strings) =>
        new(effect, ModificatorType.Alteration, ModificatorDurationType.NextPhase, "", value, GamePhaseType.Battle, card, false)
        {
            strings = strings.Length == 0 ? null : [.. strings],
        };

    /// <summary>A war in which Red attacks Blue. Players are human only if `people` names them. Questions that `answering`
    /// leaves open are answered at once.</summary>
    public static (ScenarioController sc, Chronicle seen) duel(int seed = 7, Func<Question, bool>? answering = null, params string[] people)
    {
        var seen = new Chronicle();
        var commander = new ScriptedCommander { answering = answering };
        var sc = war(new Table(seen, _ => commander), "Red", "Blue");
        foreach (var player in sc.players)
            if (people.Contains(player.name))
                player.playerType = PlayerType.Human;
        sc.phases.setPhase(GamePhaseType.Battle);
        SystemUtil.initRNG(seed);
        return (sc, seen);
    }
}
