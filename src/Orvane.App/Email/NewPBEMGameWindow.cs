namespace Orvane.App;

/// <summary>Asks the player to choose an opponent for every side that is played by e-mail. Returns true when all sides have one.</summary>
sealed class NewPBEMGameWindow : Dialog<bool>
{
    readonly GlobalManager program;
    readonly IReadOnlyList<QV_Player> playersToAssign;
    readonly FlagFace playerFlag;
    readonly Label playerName = new()
    {
        font = Cuts.title,
        stretch = Stretch.Width,
        overflow = Overflow.Shrink,
    };
    readonly ChoiceList<string> opponents;
    readonly TextField newOpponentName,
        newOpponentEmail;
    readonly Button addNewOpponentButton,
        validateOpponentButton;
    readonly Row head;
    int currentPlayerIndex;

    public NewPBEMGameWindow(GlobalManager program, IReadOnlyList<QV_Player> players)
    {
        (this.program, playersToAssign) = (program, players);
        playerFlag = flagOf(players[0]);
        head = new Row
        {
            stretch = Stretch.Width,
            gap = 20,
            children = { playerFlag, playerName },
        };
        opponents = new(row) { gap = 8, changed = _ => showChoice() };
        newOpponentName = new("", _ => onNewOpponentInfoChanged())
        {
            hint = L.str("Email_Name"),
            width = 190,
            stretch = Stretch.None,
            longest = 60,
            confirmed = _ => onInfoConfirmed(),
        };
        newOpponentEmail = new("", _ => onNewOpponentInfoChanged())
        {
            hint = L.str("Email_Address"),
            longest = 254,
            confirmed = _ => onInfoConfirmed(),
        };
        addNewOpponentButton = new Button(Icons.path("add"), L.str("Email_Add"), onNewOpponentAdded) { enabled = false, minWidth = 100 };
        validateOpponentButton = new Button(Icons.path("confirm"), "", () => onOpponentValidated().unawaited())
        {
            name = "validate",
            isMain = true,
            shortcut = Keys.Enter,
            look = GameTheme.mainButton with { height = 56, font = Cuts.heading, padding = (24, 0) },
            minWidth = 200,
        };
        validateOpponentButton.label!.overflow = Overflow.Shrink;
        validateOpponentButton.label.maxWidth = 330;
        children.Add(
            new Column
            {
                size = new(640, 566),
                padding = new(27, 27, 27, 28),
                gap = 10,
                surface = GameTheme.panel,
                children =
                {
                    head,
                    new Space(4),
                    opponents,
                    new Label(L.str("Email_SomeoneNew")) { font = Cuts.heading, margin = new(0, 8, 0, 0) },
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 9,
                        children = { newOpponentName, newOpponentEmail, addNewOpponentButton },
                    },
                    new Space(12),
                    new Row
                    {
                        stretch = Stretch.Width,
                        children =
                        {
                            new Button(L.str("OptionsMenu_Cancel"), close)
                            {
                                width = 148,
                                shortcut = Keys.Escape,
                                look = GameTheme.button with { height = 52 },
                            },
                            new Space(),
                            validateOpponentButton,
                        },
                    },
                },
            }
        );
        initForCurrentPlayer();
    }

    QV_UserProfile profile => program.userProfile;

    QV_Player currentPlayer => playersToAssign[currentPlayerIndex];

    string sideName => L.str(currentPlayer.nationSide!.name);

    static FlagFace flagOf(QV_Player player) => new(SideLooks.of(player.nationSide)) { size = new(108, 64) };

    void initForCurrentPlayer()
    {
        head.children[0].remove();
        head.children.Insert(0, flagOf(currentPlayer));
        playerName.text = L.str("PBEM_OpponentSelection", sideName);
        opponents.chosen = null;
        showOpponents();
    }

    void showOpponents()
    {
        opponents.show(profile.pbemOpponents?.Keys ?? Enumerable.Empty<string>());
        showChoice();
    }

    PBEMOpponentListEntry row(string address) =>
        new(address, profile.pbemOpponents!.GetValueOrDefault(address, ""), name =>
        {
            profile.changePBEMOpponentName(address, name.Trim());
            showChoice();
        })
        {
            deleted = () =>
            {
                profile.deletePBEMOpponent(address);
                program.keepChanges().unawaited();
                showOpponents();
            },
        };

    void showChoice()
    {
        validateOpponentButton.enabled = opponents.hasChoice;
        validateOpponentButton.text = opponents.chosen is { } address
            ? L.str("Email_Plays", profile.nameOf(address), sideName)
            : L.str("Email_Choose");
    }

    async Task onOpponentValidated()
    {
        if (opponents.chosen is not { } address)
            return;
        currentPlayer.matchIdentifier = address;
        // Saves the profile, because the player may have changed names of opponents.
        await program.keepChanges();
        if (++currentPlayerIndex < playersToAssign.Count)
            initForCurrentPlayer();
        else
            choose(true);
    }

    void onNewOpponentInfoChanged()
    {
        string address = newOpponentEmail.text.Trim();
        bool isTaken = address != "" && (profile.hasPBEMOpponentWithEmail(address) || address == profile.userEmail);
        newOpponentEmail.color = isTaken ? Palette.onceOnly : null;
        addNewOpponentButton.enabled = !isTaken && MailAddresses.isValidEmail(address);
    }

    /// <summary>Called when Return is pressed in the fields for a new opponent. Adds the opponent, or confirms the one that is chosen in
    /// the list if the fields are empty.</summary>
    void onInfoConfirmed()
    {
        bool isEmpty = newOpponentName.text.Trim() == "" && newOpponentEmail.text.Trim() == "";
        (isEmpty ? validateOpponentButton : addNewOpponentButton).click();
    }

    void onNewOpponentAdded()
    {
        string address = newOpponentEmail.text.Trim();
        if (!profile.addPBEMOpponent(address, newOpponentName.text.Trim()))
            return;
        program.keepChanges().unawaited();
        newOpponentName.text = newOpponentEmail.text = "";
        onNewOpponentInfoChanged();
        showOpponents();
        // Chooses the opponent that has just been added.
        opponents.chosen = address;
        opponents.reveal(address);
        showChoice();
    }
}
