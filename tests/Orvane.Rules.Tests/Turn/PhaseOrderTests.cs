namespace Orvane.Rules.Tests.Turn;

public class PhaseOrderTests
{
    [Fact]
    public void An_inserted_phase_comes_next_and_then_the_order_continues()
    {
        var sc = Some.war("Red", "Blue");
        sc.phases.pCurrentOrderIndex = sc.phases.orderIndexOf(GamePhaseType.PreGroundBattle);
        sc.phases.overrideNextPhase = GamePhaseType.Battle;

        sc.phases.nextPhase(sc);
        Assert.Equal((GamePhaseType.Battle, 14), (sc.phases.currentPhaseType, sc.phases.pCurrentOrderIndex));

        sc.phases.nextPhase(sc);
        Assert.True(sc.phases.pCurrentOrderIndex > 14 && sc.phases.currentPhaseType != GamePhaseType.Battle);
    }

    [Fact]
    public void A_card_skips_a_phase_for_the_side_it_names()
    {
        var sc = Some.war("Red", "Blue");
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        purchase.addModificator(
            new Modificator(
                ModificatorEffectType.SkipPhase,
                ModificatorType.Malus,
                ModificatorDurationType.Permanent,
                "",
                0,
                GamePhaseType.Purchase,
                false
            )
            {
                refIds = [sc.nationSides[0]!.id],
            }
        );

        Assert.True(sc.phases.phaseIsSpkipped(purchase, sc.nationSides[0]));
        Assert.False(sc.phases.phaseIsSpkipped(purchase, sc.nationSides[1]));
    }

    [Fact]
    public void A_turn_ends_even_if_every_phase_is_switched_off()
    {
        var sc = Some.war("Red", "Blue");
        foreach (var phase in sc.phases.phases)
            phase.enabled = false;

        sc.phases.nextPhase(sc);
        Assert.Equal(GamePhaseType.EndTurn, sc.phases.currentPhaseType);
        sc.phases.nextPhase(sc);
        Assert.Equal(GamePhaseType.BeginTurn, sc.phases.currentPhaseType);
    }

    [Fact]
    public void A_save_keeps_the_current_phase_and_the_modifiers_of_phases()
    {
        var sc = Some.war("Red");
        sc.phases.pCurrentOrderIndex = 5;
        sc.phases.prePhaseCardsPlayed = true;
        var siege = sc.phases.the<ZUN_PhaseSiege>();
        siege.addModificator(
            new Modificator(
                ModificatorEffectType.SiegeCardModifier,
                ModificatorType.Bonus,
                ModificatorDurationType.Permanent,
                "",
                2,
                GamePhaseType.Siege,
                false
            )
        );
        var saved = sc.phases.toDictionary();
        Assert.Equal(24, ((List<object?>)saved["phaseList"]!).Count); // the phases of the turn, the battle, and the siege with its modifier

        var loaded = new PhaseController();
        Assert.True(loaded.fromDictionary(new() { ["phases"] = saved }));

        Assert.Equal((GamePhaseType.Maintenance, true), (loaded.currentPhaseType, loaded.prePhaseCardsPlayed));
        Assert.Equal(2, loaded.the<ZUN_PhaseSiege>().getModificators()[0].value);
        Assert.Equal(ParserUtil.encode(saved), ParserUtil.encode(loaded.toDictionary()));
    }

    [Theory]
    [InlineData(-3, 0)]
    [InlineData(99, 21)]
    public void An_invalid_phase_number_becomes_the_nearest_valid_one(int stored, int expected)
    {
        var phases = new PhaseController();
        phases.fromDictionary(new() { ["phaseList"] = new List<object?>(), ["current"] = stored });
        Assert.Equal(expected, phases.pCurrentOrderIndex);
    }

    [Fact]
    public void The_phases_of_a_new_war_keep_nothing_of_the_previous_one()
    {
        var phases = new PhaseController();
        var supply = phases.the<ZUN_PhaseSupply>();
        supply.fromDictionary(
            new()
            {
                ["beginTurn"] = 3,
                ["inactiveTurns"] = new List<object?> { 2, "x", 5 },
            }
        );
        supply.addModificator(Some.modificator(ModificatorEffectType.SkipPhase, removable: false));
        phases.the<ZUN_PhaseReplacement>().replacementBought = 4;
        Assert.Equal([2, 5], supply.inactiveTurns!);

        supply.reset(false);
        Assert.Equal(1, supply.getModificators().count); // the modifiers of cards outlast the phase

        phases.reset();
        Assert.Equal(
            (0, null, 0),
            (supply.getModificators().count, supply.inactiveTurns, phases.the<ZUN_PhaseReplacement>().replacementBought)
        );
    }
}
