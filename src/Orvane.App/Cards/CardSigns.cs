namespace Orvane.App;

/// <summary>The ink signs at a card's foot: one for each kind of phase in which it can be played.</summary>
static class CardSigns
{
    const float size = 24;

    public static IEnumerable<Node> of(QV_Card card) =>
        GM.sc.current is { } scenario && card.side?.mainNation is { } nation
            ? signs(scenario, nation)
                .Where(one => card.playablePhases?.Exists(one.phases.Contains) == true)
                .Select(one =>
                    one.phases[0] == GamePhaseType.Reinforcements
                        ? new FlagFace(SideLooks.of(card.side)) { size = new(40, size) }
                        : sign(one.icon, one.second)
                )
            : [];

    /// <summary>What the card is mostly for; null without a main use.</summary>
    public static Node? mainUse(QV_Card card)
    {
        if (GM.sc.current is not { } scenario || card.side?.mainNation is not { } nation)
            return null;
        if (card.mainUsage == CardMainUsage.Reinforcements)
            return new FlagFace(SideLooks.of(card.side)) { size = new(38, size) };
        string? icon = card.mainUsage switch
        {
            CardMainUsage.CardsPlay => scenario.iconCardsCards,
            CardMainUsage.Movements => scenario.iconCardsMovements,
            CardMainUsage.Combats => scenario.iconCardsCombats,
            CardMainUsage.TensionIndex => scenario.tensionIndexIcon,
            CardMainUsage.Sieges => scenario.iconCardsSieges,
            CardMainUsage.VP => scenario.iconCardsVP,
            _ => null,
        };
        string? file =
            card.mainUsage == CardMainUsage.Economy
                ? AM.pictureFile(scenario.pathToNationsGraphx(nation.treasuryIcon))
                : AM.pictureFile(icon is { Length: > 0 } ? scenario.pathToScenarioGraphx(icon) : null);
        return file == null ? null : sign(file);
    }

    sealed record Sign(GamePhaseType[] phases, string? icon = null, string? second = null);

    static IEnumerable<Sign> signs(QV_ScenarioModel scenario, QV_Nation nation)
    {
        string? file(string? name) => string.IsNullOrEmpty(name) ? null : AM.pictureFile(scenario.pathToScenarioGraphx(name));
        string? battle = file(scenario.imageBattle),
            land = file(scenario.iconLandCombatUnit),
            sea = file(scenario.iconNavalCombatUnit),
            air = file(scenario.iconAirCombatUnit);
        return
        [
            new([GamePhaseType.DrawCard], file(scenario.iconCardsCards)),
            new([GamePhaseType.Reinforcements]),
            new(
                [GamePhaseType.Income, GamePhaseType.Maintenance, GamePhaseType.Purchase],
                AM.pictureFile(scenario.pathToNationsGraphx(nation.treasuryIcon))
            ),
            new([GamePhaseType.Supply], file(scenario.iconSupplySource)),
            new([GamePhaseType.NavalMovement], sea),
            new([GamePhaseType.AerialMovement], air),
            new([GamePhaseType.PreAerialBattle], air, battle),
            new([GamePhaseType.PreNavalBattle], sea, battle),
            new([GamePhaseType.LandMovement], land),
            new([GamePhaseType.PreGroundBattle], land, battle),
            new([GamePhaseType.Siege], file(scenario.iconCardsSieges)),
            new([GamePhaseType.AerialBackMovement], air),
            new([GamePhaseType.AerialDefenseMovement], air),
            new([GamePhaseType.UnitDelivery], file(scenario.iconUnitProduction)),
            new([GamePhaseType.EndTurn], file(scenario.iconCardsEndTurn)),
        ];
    }

    /// <summary>Two pictures share one sign: the domain and its battles.</summary>
    public static Node sign(string? icon, string? second = null) =>
        new Row
        {
            height = size,
            padding = (4, 0),
            gap = 4,
            surface = new Flat(Palette.ink, size / 2),
            visible = icon != null,
            children =
            {
                new[] { icon, second }
                    .OfType<string>()
                    .Select(path => new Image(path)
                    {
                        isIcon = true,
                        size = new(16),
                        color = Palette.paper,
                    }),
            },
        };
}
