namespace Orvane.App;

/// <summary>Returns icons for the foot of a card. They show in which phases the card can be played.</summary>
static class CardSigns
{
    const float size = 24;

    public static IEnumerable<Node> of(QV_Card card) =>
        signs
            .Where(one => card.playablePhases?.Exists(one.phases.Contains) == true)
            .Select(one =>
                one.phases[0] == GamePhaseType.Reinforcements
                    ? new FlagFace(SideLooks.of(card.side)) { size = new(40, size) }
                    : sign(Icons.path(one.icon, card.side?.mainNation), one.second == null ? null : Icons.path(one.second))
            );

    /// <summary>Returns the icon for the purpose of the card, for example reinforcements or money. Null if it has none.</summary>
    public static Node? mainUse(QV_Card card) =>
        card.mainUsage switch
        {
            CardMainUsage.Reinforcements => new FlagFace(SideLooks.of(card.side)) { size = new(38, size) },
            CardMainUsage.CardsPlay => sign(Icons.path("card-draw")),
            CardMainUsage.Economy => sign(Icons.path("gold", card.side?.mainNation)),
            CardMainUsage.Movements => sign(Icons.path("card-move")),
            CardMainUsage.Combats => sign(Icons.path("card-battle")),
            CardMainUsage.TensionIndex => sign(Icons.path("tension")),
            CardMainUsage.Sieges => sign(Icons.path("card-siege")),
            CardMainUsage.VP => sign(Icons.path("card-points")),
            _ => null,
        };

    sealed record Sign(GamePhaseType[] phases, string icon = "", string? second = null);

    static readonly Sign[] signs =
    [
        new([GamePhaseType.DrawCard], "card-draw"),
        new([GamePhaseType.Reinforcements]),
        new([GamePhaseType.Income, GamePhaseType.Maintenance, GamePhaseType.Purchase], "gold"),
        new([GamePhaseType.Supply], "supply"),
        new([GamePhaseType.NavalMovement], "card-sea"),
        new([GamePhaseType.AerialMovement], "card-air"),
        new([GamePhaseType.PreAerialBattle], "card-air", "card-fight"),
        new([GamePhaseType.PreNavalBattle], "card-sea", "card-fight"),
        new([GamePhaseType.LandMovement], "card-land"),
        new([GamePhaseType.PreGroundBattle], "card-land", "card-fight"),
        new([GamePhaseType.Siege], "card-siege"),
        new([GamePhaseType.AerialBackMovement], "card-air"),
        new([GamePhaseType.AerialDefenseMovement], "card-air"),
        new([GamePhaseType.UnitDelivery], "production"),
        new([GamePhaseType.EndTurn], "card-turn"),
    ];

    /// <summary>Returns an icon for the foot of a card, which shows a phase in which the card can be played. With `second`, a second
    /// picture is added to it.</summary>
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
