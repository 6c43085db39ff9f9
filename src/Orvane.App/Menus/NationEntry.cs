namespace Orvane.App;

/// <summary>A row for one side of a new war. It shows the side's flag, and the player chooses who will play the side.</summary>
sealed class NationEntry : Column
{
    static readonly ControlStyle segment = GameTheme.button with
    {
        normal = new Flat(Palette.well),
        hover = new Flat(Palette.hoverRow),
        chosen = new Framed(Palette.chosenRow, Palette.signal, 2),
        disabled = new Flat(Palette.well),
        chosenText = Palette.paper,
        height = 44,
        padding = (8, 0),
    };

    // The style of the button "Computer" for a side that only the computer can play. The button is disabled, but its text stays readable.
    static readonly ControlStyle settled = segment with
    {
        disabled = new Framed(Palette.disabled, Palette.keyline, 2),
        disabledText = Palette.paper,
    };
    static readonly ControlStyle flag = GameTheme.button with
    {
        normal = new Flat(Palette.edge),
        hover = new Flat(Palette.signal),
        pressed = new Flat(Palette.signal),
        disabled = new Flat(Palette.edge),
        padding = 3,
        pressShift = default,
    };

    readonly Node check = new()
    {
        anchor = Anchor.topRight,
        margin = 9,
        padding = 6,
        surface = new Framed(Palette.signal, Palette.edge, 1.5f),
        children = { Icons.image("confirm", 22, Palette.ink) },
    };

    /// <summary>Stands for the e-mail address of an opponent whom the player still has to choose.</summary>
    const string missing = "<MissingData>";

    readonly Button humanPlayer,
        computerPlayer,
        emailPlayer;
    readonly string userEmail;
    readonly Node fogSign;

    /// <param name="userEmail">The e-mail address of the player at this device.</param>
    public NationEntry(QV_Player player, bool mayBeByEmail, string userEmail)
    {
        (this.player, this.userEmail) = (player, userEmail);
        var side = player.nationSide!;
        bool mayChoose = side.isForPeople;
        name = $"{side.name}_Player_{player.name}";
        stretch = Stretch.Width;
        padding = 15;
        gap = 10;
        player.matchIdentifier = userEmail;
        // If the side can also be played by e-mail, there are three buttons in the row and no room for icons on them.
        humanPlayer = choice(mayBeByEmail ? "" : "person", "NewGame_You", () => play(PlayerType.Human));
        computerPlayer = choice(mayBeByEmail ? "" : "computer", "NewGame_Computer", () => play(PlayerType.Computer));
        emailPlayer = choice("", "NewGame_Email", () => onEmailSelected?.Invoke());
        emailPlayer.visible = mayBeByEmail;
        humanPlayer.enabled = computerPlayer.enabled = emailPlayer.enabled = mayChoose;
        if (!mayChoose)
            computerPlayer.look = settled;
        fogSign = fog(player.hasFOW);
        children.Add([
            new Button
            {
                name = "flag",
                look = flag,
                stretch = Stretch.Width,
                enabled = mayChoose,
                clicked = () => onSelect?.Invoke(),
                children =
                {
                    new Node
                    {
                        stretch = Stretch.Width,
                        height = 160,
                        children =
                        {
                            new FlagFace(
                                mayChoose
                                    ? SideLooks.of(side)
                                    : SideLooks.of(side) with
                                    {
                                        color = Palette.hex(0x808080),
                                        dark = Palette.hex(0x5C5C5C),
                                    }
                            )
                            {
                                stretch = Stretch.Both,
                            },
                            check,
                        },
                    },
                },
            },
            new Row
            {
                stretch = Stretch.Width,
                gap = 7,
                children =
                {
                    new Label(L.str(side.name))
                    {
                        font = Cuts.heading,
                        stretch = Stretch.Width,
                        overflow = Overflow.Cut,
                    },
                    fogSign,
                },
            },
            new Row
            {
                stretch = Stretch.Width,
                padding = 1,
                gap = 1,
                surface = new Flat(Palette.edge),
                children = { humanPlayer, computerPlayer, emailPlayer },
            },
        ]);
    }

    public QV_Player player { get; }

    /// <summary>Called when the player clicks the flag of the side, which means: play this side, and let the computer play all
    /// others.</summary>
    public Action? onSelect { get; init; }

    /// <summary>Called when the player wants somebody at another device to play this side by e-mail.</summary>
    public Action? onEmailSelected { get; init; }

    public bool isByEmail => player.isHuman && player.matchIdentifier != userEmail;

    public bool isLocalHuman => player.isHuman && !isByEmail;

    /// <summary>Called when another player was chosen for the side.</summary>
    public Action? changed { get; init; }

    /// <param name="withFog">Whether the fog of war will be switched on in the new war.</param>
    public void update(bool withFog)
    {
        fogSign.visible = withFog;
        check.visible = humanPlayer.chosen = isLocalHuman;
        computerPlayer.chosen = player.isComputer;
        emailPlayer.chosen = isByEmail;
        surface = isLocalHuman ? new Framed(Palette.chosenRow, Palette.signal, 2) : new Framed(Palette.well, Palette.rowLine);
    }

    public void play(PlayerType type, bool byEmail = false)
    {
        player.playerType = type;
        player.matchIdentifier = byEmail ? missing : userEmail;
        changed?.Invoke();
    }

    static Button choice(string icon, string key, Action clicked)
    {
        var button = new Button(L.str(key), clicked) { look = segment, stretch = Stretch.Width };
        if (icon != "")
            button.children.Insert(0, Icons.image(icon, 22));
        return button;
    }

    static Row fog(bool hasFog) =>
        new Row
        {
            gap = 7,
            color = Palette.secondary,
            children =
            {
                Icons.image(hasFog ? "hidden" : "reveal", 18),
                new Label(L.str(hasFog ? "NewGame_Fog" : "NewGame_NoFog")) { font = Cuts.note },
            },
        };
}
