namespace Orvane.App;

/// <summary>The list of all matches by e-mail. The player can continue a match, see its saves, or delete it.</summary>
sealed class EmailMatchList : Column
{
    readonly GlobalManager program;
    readonly ChoiceList<object> list;
    readonly HashSet<Guid> unfolded = [];
    readonly WaitingGears gears = new() { patience = .3f };
    readonly Label nothing = new()
    {
        color = Palette.secondary,
        anchor = Anchor.center,
        wrap = true,
        hasTags = false,
    };
    readonly Label notesText = new()
    {
        font = Cuts.caption,
        color = Palette.warning,
        stretch = Stretch.Width,
        wrap = true,
        hasTags = false,
    };
    readonly ScrollView notesView;

    public EmailMatchList(GlobalManager program)
    {
        this.program = program;
        stretch = Stretch.Both;
        gap = 10;
        list = new(row, thing => thing is EmailMatch match ? match.id : ((MatchSave)thing).save.folder) { gap = 8, marksChoice = false };
        notesView = new(notesText)
        {
            stretch = Stretch.Width,
            maxHeight = 84,
            visible = false,
        };
        children.Add([new Node { stretch = Stretch.Both, children = { list, nothing, gears } }, notesView]);
    }

    /// <summary>A save of a match by e-mail, shown in the list below its match.</summary>
    sealed record MatchSave(EmailMatch match, SavedGame save);

    /// <summary>Messages about files that have arrived by e-mail but contained no new turn.</summary>
    public string notes => notesText.text;

    EmailMatches matches => program.emailMatches;

    /// <summary>Looks for turns that have arrived by e-mail, and then shows all matches.</summary>
    public async Task look()
    {
        gears.show();
        await matches.look();
        gears.hide();
        showMatches();
        matches.onNewPBEMSavesDisplayed();
    }

    void showMatches()
    {
        list.show(
            matches.all.SelectMany(match =>
                unfolded.Contains(match.id) ? match.saves.Select(save => (object)new MatchSave(match, save)).Prepend(match) : [match]
            )
        );
        string folder = program.userProfile.pathToPBEMSavesDir ?? "";
        nothing.text =
            matches.all.Count > 0 ? ""
            : Directory.Exists(folder) ? $"{L.str("Email_None")}\n{L.str("Email_WhereTurnsBelong", folder)}"
            : L.str("Email_NoFolder", folder);
        notesText.text = string.Join("\n", matches.notes);
        notesView.visible = notes != "";
    }

    Choice row(object thing) => thing is EmailMatch match ? matchRow(match) : saveRow((MatchSave)thing);

    MatchListEntry matchRow(EmailMatch match) =>
        new(
            match,
            program.store,
            opponents(match.latest),
            matches.mayPlay(match.latest),
            matches.isStranger(match.latest),
            unfolded.Contains(match.id)
        )
        {
            advice = adviceFor(match),
            clicked = () => load(match, match.latest).unawaited(),
            onSaveListClicked = () =>
            {
                if (!unfolded.Remove(match.id))
                    unfolded.Add(match.id);
                showMatches();
            },
            deleted = () => delete(match).unawaited(),
        };

    /// <summary>Returns a row with advice about a match, for example that the last turn still has to be sent, or whose turn it is. Null
    /// when there is nothing to say.</summary>
    Node? adviceFor(EmailMatch match)
    {
        if (!matches.mayPlay(match.latest) && matches.isStranger(match.latest))
            return MatchListEntry.advise("warning", Palette.warning, matches.aboutAddresses(match.latest));
        if (matches.toSend(match) is not { } turn)
            // A defeated player may still have to send the turn in which the defeat was decided.
            return matches.mayPlay(match.latest) ? null
                : match.latest.outOfWar.Contains(program.userProfile.userEmail)
                    ? MatchListEntry.advise("dead", Palette.secondary, L.str("Email_YouAreOut"))
                // The other player may not have received the turn, so show who has to play next.
                : MatchListEntry.advise("mail", Palette.secondary, TurnToSend.next(match.latest, match.sides, program.userProfile));
        return MatchListEntry.advise(
            "mail",
            Palette.signal,
            L.str("Email_SendIt", turn.file, turn.receivers),
            MatchListEntry.button(L.str("Email_CopyPath"), () => program.stage.clipboard.text = turn.archive),
            MatchListEntry.button(L.str("Email_OpenFolder"), () => program.openFolder(turn.folder))
        );
    }

    MatchSaveEntry saveRow(MatchSave one)
    {
        var (match, save) = one;
        return new(save, match.sides[save.side], matches.mayPlay(save), mayDelete: save != match.latest)
        {
            clicked = () => load(match, save).unawaited(),
            deleted = () => delete(save).unawaited(),
        };
    }

    string opponents(SavedGame save) =>
        $"{L.str("General_VS")} "
        + string.Join(", ", save.people.Where(address => address != program.userProfile.userEmail).Select(program.userProfile.nameOf));

    async Task load(EmailMatch match, SavedGame save)
    {
        if (match.original == null)
        {
            await program.alerts.alertCannotLoadSave(program.store.aboutMissing(save.scenario.name));
            return;
        }
        if (!matches.mayPlay(save))
        {
            await matches.tellWhoseTurn(save, isMatch: save == match.latest);
            return;
        }
        if (match.wasSent(save) && !await program.alerts.alertTurnSentAlready())
            return;
        // Disables the list while the save is being loaded, so that the player cannot load another one.
        list.enabled = false;
        try
        {
            await program.launchSavedGame(save == match.latest ? match.copies : [save.folder]);
        }
        finally
        {
            list.enabled = true;
        }
    }

    async Task delete(EmailMatch match)
    {
        if (await program.alerts.alertDeleteSavedMatch(match.name, matches.toSend(match)))
            await afterDeleting(matches.delete(match));
    }

    async Task delete(SavedGame save)
    {
        if (await program.alerts.alertDeleteSavedGame(save.title))
            await afterDeleting(TurnInbox.delete(save.folder));
    }

    async Task afterDeleting(bool isGone)
    {
        if (!isGone)
            await program.alerts.showAlert("", L.str("Saves_NotDeleted"), MsBoxType.ERROR).answer;
        await look();
    }
}
