using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Tests matches by e-mail between friends who have a device each and exchange only archives.</summary>
[Collection("program")]
public sealed class EmailMatchTests : IDisposable
{
    readonly Friend ann = new("Ann", "ann@velm.post"),
        ben = new("Ben", "Ben@lind.post"),
        cleo = new("Cleo", "cleo@ferro.post");

    public void Dispose()
    {
        foreach (var friend in (Friend[])[ann, ben, cleo])
            friend.Dispose();
    }

    [Fact]
    public void Three_players_can_play_a_whole_war_by_email()
    {
        string turn = ann.sits(play =>
        {
            play.begin("Iron spring", ben, cleo);
            return play.endTurn(ben);
        });
        ben.receives(turn);
        turn = ben.sits(play =>
        {
            play.goOn("Iron spring");
            // Cleo loses the war, as if her capital had fallen.
            play.sc.players.with("Dask")!.eliminate();
            return play.endTurn(ann);
        });
        ann.receives(turn);
        turn = ann.sits(play =>
        {
            play.goOn("Iron spring");
            return play.endTurn(ben);
        });
        ben.receives(turn);
        string end = ben.sits(play =>
        {
            play.goOn("Iron spring");
            return play.endTurn(ann, cleo);
        });
        foreach (var friend in (Friend[])[ann, cleo, ben])
        {
            if (friend != ben)
                friend.receives(end);
            friend.sits(play =>
            {
                play.goOn("Iron spring");
                Assert.IsType<GUIEndGame>(play.hand.stage.screens.top);
                Assert.NotEqual(GameOutcomeType.None, play.sc.current!.outcomeType);
                return "";
            });
        }
    }

    /// <summary>The player must read what the others have done while he was away, and that his capital has fallen.</summary>
    [Fact]
    public void An_arrived_turn_reports_what_the_player_has_lost()
    {
        string turn = ann.sits(play =>
        {
            play.begin("Iron spring", ben);
            return play.endTurn(ben);
        });
        ben.receives(turn);
        turn = ben.sits(play =>
        {
            play.goOn("Iron spring", lastTurn: 24);
            var (sc, velm) = (play.sc, play.sc.regions.regionWithName("Velm")!);
            var (velmar, sorrin) = (velm.nationSide!, sc.players.current!.nationSide!);
            velm.structure!.changeNationality(sc, sorrin.mainNation, velmar, sorrin, killUnits: true);
            sc.changeNationality(velm, sorrin);
            sc.changeNationality(sc.regions.regionWithName("Brask"), sorrin);
            sc.statistics.addTakenCard(sc.currentTurn, sc.players.current, sc.cards.First(card => card.side == velmar));
            List<string> log = [];
            string sent = play.endTurn(now => log.AddRange(now.program.program.war?.scene?.hud.log.texts ?? []), ann);
            expectOneLineOfBrask(log.Distinct());
            return sent;
        });
        ann.receives(turn);
        ann.sits(play =>
        {
            play.openMatches();
            play.play("Iron spring");
            expectOneLineOfBrask(play.program.scene.hud.log.texts);
            play.hand.runUntil(
                () => play.hand.stage.screens.top is InGameStaticMessageCanvas,
                what: "the fall of the capital is announced"
            );
            string[] told = ["Report_CapitalTaken_Title", "Report_LandTaken", "Report_TownTaken", "Report_CardsLost"];
            string[] texts = [.. play.hand.all<Label>().Select(label => label.text), .. play.program.scene.hud.log.texts];
            Assert.Contains(L.str(told[0], "Velm"), texts);
            Assert.Contains(texts, text => text.StartsWith(L.str(told[1], "Sorrin", "Velm")));
            Assert.Contains(L.str(told[2], "Sorrin", "Velm"), texts);
            Assert.Contains(texts, text => text.StartsWith(L.str(told[3], "Sorrin", "").TrimEnd('.')));
            return "";
        });
    }

    /// <summary>The town in Brask has the same name, but must not be reported too.</summary>
    static void expectOneLineOfBrask(IEnumerable<string> log) =>
        Assert.StartsWith(L.str("Report_RegionTaken", "Sorrin", "Brask"), Assert.Single(log, line => line.Contains("Brask")));

    /// <summary>The turn ends on Cleo's device, and after that only she and a computer play on. Without a
    /// notice Ann would wait for ever.</summary>
    [Fact]
    public void A_defeated_player_is_told_that_he_is_out_of_the_match()
    {
        string turn = ann.sits(play =>
        {
            play.begin("Iron spring", _ => { }, null, cleo);
            return play.endTurn(cleo);
        });
        cleo.receives(turn);
        turn = cleo.sits(play =>
        {
            play.goOn("Iron spring", lastTurn: 24);
            // With this tension the people of Velmar give up the war.
            play.sc.current!.tensionIndex = 20;
            return play.endTurn(ann);
        });
        ann.receives(turn);
        ann.sits(play =>
        {
            play.openMatches();
            Assert.Contains(L.str("Email_YouAreOut"), play.textsOf("Iron spring"));
            return "";
        });
        cleo.sits(play =>
        {
            play.openMatches();
            play.play("Iron spring");
            Assert.Equal(2, play.sc.currentTurn);
            return "";
        });
    }

    /// <summary>Cleo plays last in each round. If she left the war without sending this turn, the others would wait for ever.</summary>
    [Fact]
    public void A_player_defeated_in_his_own_turn_still_has_to_send_it()
    {
        playFirstTurnsBeforeCleo();
        cleo.sits(play =>
        {
            play.goOn("Iron spring", lastTurn: 24);
            var defeat = play.sc.current!.victoryConditionsArray()!.First(condition => condition.name == "Alarm");
            defeat.side = play.sc.players.current!.nationSide;
            play.sc.current.tensionIndex = 20;
            var screen = play.program.open<GUIPhaseEndTurn>();
            Assert.Equal(
                L.str("EndTurnPanel_Send"),
                Assert.Single(play.hand.all<Button>(button => button.isSeen && button.screen == screen)).text
            );

            play.hand.play(() => play.program.program.backToMainMenu(withSave: true));
            play.openMatches();
            Assert.DoesNotContain(L.str("Email_YouAreOut"), play.textsOf("Iron spring"));
            play.play("Iron spring");
            return play.endTurn(ann);
        });
    }

    [Theory, Trait("Category", "Slow")]
    [InlineData(true)]
    [InlineData(false)] // the computer plays the third side
    public void All_turns_of_the_Marrow_Line_can_be_played_by_email(bool areThree)
    {
        Queue<Friend> friends = new(areThree ? [ben, cleo, ann] : [ben, ann]);
        string turn = ann.sits(play =>
        {
            play.begin("Long spring", ben, areThree ? cleo : null);
            return play.endTurn();
        });
        bool isOver = false;
        for (int sent = 1; !isOver; sent++)
        {
            Assert.True(sent <= 3 * 24, "The match goes on for ever.");
            var friend = friends.Dequeue();
            friend.receives(turn);
            turn = friend.sits(play =>
            {
                play.goOn("Long spring", lastTurn: 24);
                isOver = play.hand.stage.screens.top is GUIEndGame;
                if (isOver)
                    return "";
                // Cleo loses the war on the way, so she gets no more turns.
                if (areThree && friend == ben && play.sc.currentTurn == 6)
                {
                    play.sc.players.with("Dask")!.eliminate();
                    Assert.Same(cleo, friends.Dequeue());
                }
                return play.endTurn();
            });
            friends.Enqueue(friend);
        }
    }

    [Fact]
    public void A_computers_side_is_played_on_the_previous_players_device()
    {
        ben.receives(
            ann.sits(play =>
            {
                play.begin("Toll and powder", ben, null);
                return play.endTurn(ben);
            })
        );
        string turn = ben.sits(play =>
        {
            play.goOn("Toll and powder", lastTurn: 1);
            string turn = play.endTurn(ann);
            // The end of the war has been sent, so it can only be looked at now.
            play.openMatches();
            play.play("Toll and powder");
            Assert.IsType<GUIEndGame>(play.hand.stage.screens.top);
            return turn;
        });
        ann.receives(turn);
        ann.sits(play =>
        {
            play.goOn("Toll and powder");
            Assert.IsType<GUIEndGame>(play.hand.stage.screens.top);
            return "";
        });
    }

    [Fact]
    public void A_device_with_only_computer_players_sends_their_turns() =>
        ann.sits(play =>
        {
            play.begin(
                "Watched",
                _ =>
                {
                    if (
                        play.hand.all<NationEntry>().FirstOrDefault() is not { player.isHuman: true } first
                        || play.hand.stage.screens.top is not MainMenu
                    )
                        return;
                    play.hand.click(play.hand.find<Button>(button => button.text == L.str("NewGame_Computer") && button.isInside(first)));
                    play.hand.click(play.hand.find<TextField>());
                },
                ben,
                null
            );
            string turn = play.endTurn(ben);
            play.openMatches();
            Assert.Contains(L.str("Email_SendIt", Path.GetFileName(turn), ben.address), play.textsOf("Watched"));
            return "";
        });

    [Fact]
    public void Every_arrived_archive_is_imported_or_its_fault_is_shown()
    {
        string turn = ann.sits(play =>
        {
            play.begin("Iron spring", ben, cleo);
            return play.endTurn(ben);
        });
        ben.receives(turn, "Autosave.zip");
        ben.receives(turn, "river.zip", Friend.ofMatch("The long river"));
        ben.sits(play =>
        {
            play.openMatches();
            Assert.Equal("", play.notes);
            Assert.Equal(["Iron spring", "The long river"], play.matches);
            return "";
        });

        ben.receives(turn, "again.zip");
        // This archive has the name of a turn that is already there.
        ben.receives(turn, "Autosave 2.zip", Friend.later(2));
        File.WriteAllBytes(Path.Combine(ben.mail, "cut.zip"), File.ReadAllBytes(turn)[..^500]);
        ben.receives(turn, "path.zip", Friend.ofMatch("../../x"));
        ben.sits(play =>
        {
            play.openMatches();
            Assert.Equal(["Iron spring", "The long river"], play.matches.Order());
            Assert.Contains(L.str("Email_Known", "again.zip"), play.notes);
            Assert.Contains(L.str("Email_Damaged", "cut.zip"), play.notes);
            Assert.Contains(L.str("Email_NoTurn", "path.zip"), play.notes);
            Assert.Contains(play.textsOf("Iron spring"), text => text.StartsWith(L.str("General_TurnNumber", 3)));
            return "";
        });

        ben.receives(turn, "older.zip", Friend.later(1));
        ben.sits(play =>
        {
            play.openMatches();
            Assert.Contains(L.str("Email_Older", "older.zip"), play.notes);
            Assert.Contains(play.textsOf("Iron spring"), text => text.StartsWith(L.str("General_TurnNumber", 3)));
            return "";
        });
    }

    [Fact]
    public void The_list_of_matches_says_which_turn_must_be_sent_to_whom()
    {
        string turn = ann.sits(play =>
        {
            play.begin("Iron spring", ben, cleo);
            return play.endTurn(ben);
        });
        ann.sits(play =>
        {
            play.openMatches();
            Assert.Contains(L.str("Email_SendIt", Path.GetFileName(turn), ben.address), play.textsOf("Iron spring"));
            play.hand.click(play.hand.button(L.str("Email_CopyPath")));
            Assert.Equal(turn, play.hand.stage.clipboard.text);
            play.hand.click(play.hand.button(L.str("Email_OpenFolder")));
            Assert.Equal([Path.GetDirectoryName(turn)!], play.program.opened);
            // The archive is deleted with the match, so the question names who would wait for it.
            play.hand.click(play.hand.find<Button>(button => button.name == "delete" && button.isInside(play.match("Iron spring"))));
            Assert.Contains(ben.address, Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top).message);
            return "";
        });
        ben.receives(turn);
        ben.sits(play =>
        {
            play.program.program.userProfile.userEmail = ben.address.ToLowerInvariant();
            play.openMatches();
            string advice = Assert.Single(play.textsOf("Iron spring"), text =>
                text.Contains(ben.address.ToLowerInvariant()) && text.Contains(ben.address)
            );
            play.hand.click(play.hand.button(L.str("Email_WhichAddress")));
            Assert.Equal(advice, Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top).message);
            return "";
        });
    }

    [Fact]
    public void A_turn_for_another_player_shows_whose_turn_it_is()
    {
        string turn = ann.sits(play =>
        {
            play.begin("Iron spring", ben, cleo);
            return play.endTurn(ben);
        });
        cleo.sits(play =>
        {
            // The turn arrives while the menu is open.
            cleo.receives(turn);
            // If there are no other saves, the page of matches opens first.
            play.hand.click(play.hand.button(L.str("MainMenu_Load")));
            play.hand.run(.5f);
            Assert.Contains(L.str("Email_Next", "Sorrin", ben.address), play.textsOf("Iron spring"));
            return "";
        });
    }

    /// <summary>If the player could play a sent turn again, it would contradict the copy that the next player has.</summary>
    [Fact]
    public void A_warning_appears_before_a_sent_turn_is_loaded_again()
    {
        string turn = ann.sits(play =>
        {
            play.begin("Iron spring", ben, cleo);
            return play.endTurn(ben);
        });
        ben.receives(turn);
        ben.sits(play =>
        {
            play.goOn("Iron spring");
            play.endTurn(cleo);
            play.openMatches();
            play.unfold("Iron spring");
            string arrived = Path.GetFileNameWithoutExtension(turn);
            play.hand.click(
                play.hand.find<RowButton>(button => button.isInside(play.hand.find<MatchSaveEntry>(row => row.name == arrived)))
            );
            play.hand.run(.5f);
            Assert.Equal(L.str("Email_SentAlready"), Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top).message);
            play.hand.tap(Keys.Escape);
            play.hand.run(.5f);
            Assert.Null(play.program.program.war);
            return "";
        });
    }

    /// <summary>The player's scenario is older. The units that it lacks would be gone for everybody once he sends his turn.</summary>
    [Fact]
    public void A_warning_appears_if_the_players_scenario_has_another_version()
    {
        string turn = ann.sits(play =>
        {
            play.begin("Iron spring", ben, cleo);
            return play.endTurn(ben);
        });
        ben.receives(turn, unknownUnit: true);
        ben.sits(play =>
        {
            play.openMatches();
            play.hand.click(play.hand.button(L.str("Email_Play")));
            play.hand.run(.5f);
            Assert.Contains(L.str("ScenarioGap_Units", 1), Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top).message);
            play.hand.tap(Keys.Escape);
            play.hand.run(.5f);
            Assert.Null(play.program.program.war);
            return "";
        });
    }

    [Fact]
    public void A_turn_that_could_not_be_sent_can_be_sent_again() =>
        ann.sits(play =>
        {
            string archive = failToSend(play, out var makeRoom);
            Assert.Equal("Sorrin", play.sc.players.current!.name);
            Assert.False(Directory.Exists(Path.ChangeExtension(archive, null)));

            makeRoom();
            play.hand.click(play.hand.button(L.str("EndTurnPanel_SendAgain")));
            Assert.Equal(archive, play.endTurn(ben));
            play.openMatches();
            Assert.Contains(L.str("Email_TheirTurn"), play.textsOf("Iron spring"));
            play.hand.click(play.hand.button(L.str("Email_TheirTurn")));
            Assert.StartsWith(L.str("Alert_LoadMatch_NotYourTurn"), Assert.IsType<GUIMessageBox>(play.hand.stage.screens.top).message);
            return "";
        });

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // there was still room on the disk for the archive, but not for the turn's folder
    public void An_unsent_turn_can_still_be_sent_after_leaving_the_war(bool isPacked) =>
        ann.sits(play =>
        {
            string archive = failToSend(play, out var makeRoom, isPacked);
            play.hand.play(() => play.program.program.backToMainMenu(withSave: true));
            play.hand.run(.3f);
            Assert.Contains(L.str("PBEM_CannotSendSave"), play.hand.all<Label>().Select(label => label.text));
            play.hand.tap(Keys.Escape);
            play.hand.run(.3f);
            makeRoom();

            play.openMatches();
            play.play("Iron spring");
            Assert.Equal((1, GamePhaseType.EndTurn), (play.sc.currentTurn, play.sc.phases.currentPhaseType));
            Assert.Equal(archive, play.endTurn(ben));
            return "";
        });

    /// <summary>Without the last turn the others would wait for ever.</summary>
    [Fact]
    public void The_last_turn_can_still_be_sent_after_leaving_the_war()
    {
        playFirstTurnsBeforeCleo();
        cleo.sits(play =>
        {
            play.goOn("Iron spring", lastTurn: 1);
            play.program.open<GUIPhaseEndTurn>();
            play.hand.runUntil(() => play.hand.all<Button>().Any(button => button.text == L.str("EndTurnPanel_Send")), 10);
            play.hand.play(() => play.program.program.backToMainMenu(withSave: true));
            play.openMatches();
            play.play("Iron spring");
            return play.endTurn(ann, ben);
        });
    }

    /// <summary>The player has played a card in the turn of a computer player, and leaves. He is told that the card would be lost, and
    /// stays.</summary>
    [Fact]
    public void A_player_who_stays_can_still_send_the_turn() =>
        ann.sits(play =>
        {
            play.begin("Iron spring", [null, cleo]);
            play.program.goOnUntil(
                () => play.sc.players.current!.isComputer && play.sc.phases.currentPhaseType == GamePhaseType.AerialDefenseMovement,
                "a computer player moves"
            );
            play.program.program.war!.hasUnsavedOrders = true;
            using (play.hand.stage.loop.hold())
                play.program.program.backToMainMenu(withSave: true).unawaited();
            play.hand.runUntil(() => play.hand.stage.screens.top is GUIMessageBox, 5, "the player is asked again");
            play.hand.run(1);
            play.hand.tap(Keys.Escape);
            return play.endTurn(cleo);
        });

    void playFirstTurnsBeforeCleo()
    {
        ben.receives(
            ann.sits(play =>
            {
                play.begin("Iron spring", ben, cleo);
                return play.endTurn(ben);
            })
        );
        cleo.receives(
            ben.sits(play =>
            {
                play.openMatches();
                play.play("Iron spring");
                return play.endTurn(cleo);
            })
        );
    }

    /// <summary>Begins a match and lets the sending of its first turn fail, because something has the name of the archive or of the
    /// unfinished folder next to it. Returns the path of the archive. `makeRoom` removes the obstacle.</summary>
    string failToSend(EmailPlay play, out Action makeRoom, bool isPacked = false)
    {
        play.begin("Iron spring", ben, cleo);
        play.program.open<GUIPhaseEndTurn>();
        string folder = SavedGames.folderOf(play.sc.current!.match),
            archive = Path.Combine(folder, "MarrowLine_Iron spring_Sorrin_Turn1_Start.zip"),
            unfinished = Path.ChangeExtension(archive, "saving");
        if (isPacked)
            File.WriteAllText(unfinished, "");
        else
            Directory.CreateDirectory(archive);
        makeRoom = () =>
        {
            if (isPacked)
                File.Delete(unfinished);
            else
                Directory.Delete(archive);
        };
        play.hand.click(play.hand.button(L.str("EndTurnPanel_Send")));
        play.hand.runUntil(() => play.hand.all<Button>().Any(button => button.text == L.str("EndTurnPanel_SendAgain")), 10);
        return archive;
    }

    [Fact]
    public void A_turn_keeps_its_progress_even_if_the_senders_clock_was_wrong()
    {
        ben.receives(
            ann.sits(play =>
            {
                play.begin("Iron spring", ben, cleo);
                return play.endTurn(ben);
            }),
            change: Friend.fromTomorrow
        );
        ben.sits(play =>
        {
            play.openMatches();
            play.play("Iron spring");
            play.program.playUntil(GamePhaseType.LandMovement);
            // The address must not be changed during a match, otherwise the computer would take over the player's side.
            play.hand.tap(Keys.Escape);
            play.hand.run(.5f);
            play.hand.click(play.hand.button(L.str("MainMenu_Options")));
            play.hand.run(.5f);
            Assert.DoesNotContain(play.hand.all<TextField>(), field => field.text == ben.address);
            play.hand.play(() => play.program.program.backToMainMenu(withSave: true));
            play.openMatches();
            play.play("Iron spring");
            Assert.Equal(GamePhaseType.LandMovement, play.sc.phases.currentPhaseType);
            return "";
        });
    }
}
