namespace Orvane.App;

/// <summary>The plate in the middle of the bar above the map. It shows the current phase, the turn, and the phase that comes
/// next.</summary>
sealed class HUDPhaseLabel : Node
{
    readonly Label phaseName = new()
    {
        font = Cuts.title.sized(29),
        anchor = Anchor.top,
        overflow = Overflow.Shrink,
    };
    readonly Label time = new()
    {
        font = Cuts.caption.sized(15),
        color = Palette.secondary,
        anchor = Anchor.top,
        overflow = Overflow.Shrink,
    };

    public HUDPhaseLabel()
    {
        anchor = Anchor.top;
        size = new(420, 94);
        position = new(0, -10);
        surface = GameTheme.panel;
        children.Add(
            new Column
            {
                anchor = Anchor.top,
                margin = new(20, 14, 20, 0),
                gap = -3,
                stretch = Stretch.Width,
                children = { phaseName, time },
            }
        );
    }

    /// <summary>Whether cards are being played. In most phases this happens before anything else.</summary>
    public bool isCardPlay { get; set; }

    public void update(ScenarioController sc, QV_Player? viewer)
    {
        if (sc.current is not { } scenario)
            return;
        if (scenario.isOver)
        {
            (phaseName.text, time.text, tipContent) = (L.str("HUD_WarIsOver"), scenario.currentDate.toDateString(), null);
            return;
        }
        var phase = sc.phases.current;
        var following = phase switch
        {
            _ when isCardPlay && !sc.phases.prePhaseCardsPlayed => phase,
            // In some phases, the player only chooses a battle or siege from a list. So the next phase is the battle or siege itself.
            ZUN_BattleListPhase => sc.phases.the<ZUN_PhaseBattle>(),
            ZUN_PhasePreSiege => sc.phases.the<ZUN_PhaseSiege>(),
            ZUN_PhaseEndTurn { endsWar: true } => null,
            _ => sc.phases.getNextPhase(sc),
        };
        // The phase in which computer players plan their moves is never named as the next one.
        string next = following is { name: not "" } and not ZUN_PhaseAIComputation ? L.str(following.name) : "";
        // In another player's turn, the name of that player is shown before the name of the phase.
        if (phase.name != "")
            phaseName.text =
                isCardPlay ? L.str("CardsGUI_PlayACard")
                : sc.players.current is { } other && other != viewer ? Sums.pair(L.str(other.name), L.str(phase.name))
                : L.str(phase.name);
        string turn = L.str("HUD_Turn", scenario.currentTurn, scenario.lastTurn, scenario.currentDate.toDateString());
        time.text = next == "" ? turn : $"{turn} {L.str("HUD_Next", next)}";
        tipContent = !isCardPlay && phase.description is { Length: > 0 } description ? Tooltip.of(L.str(description)) : null;
    }
}
