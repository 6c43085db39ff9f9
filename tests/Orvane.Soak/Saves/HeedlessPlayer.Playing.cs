using Orvane.App;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

// How the player plays a war, while the disk may fail.
sealed partial class HeedlessPlayer
{
    void order() => order(() => { });

    /// <summary>Gives an order, and writes its number into the war, so that a save shows which orders it contains (see `Place`).</summary>
    void order(Action act)
    {
        var side = play.sc.players.current!.nationSide!;
        int treasury = Place.ofOneOrder * (lastOrder = ++orders);
        steps.Add($"order {orders}");
        play.scene.map.takeOrder!(() =>
        {
            side.treasury = treasury;
            act();
            return Task.CompletedTask;
        });
        hand.runUntil(() => side.treasury == treasury);
    }

    /// <summary>Whether the player has sent the turn to another device. The program then returns to the menu.</summary>
    bool isSent => program.war == null && !program.isLeaving;

    void pass()
    {
        var (phase, turn) = (play.sc.phases.current, play.sc.currentTurn);
        hand.runUntil(
            () =>
            {
                if (program.war?.scene == null || play.sc.phases.current != phase || play.sc.currentTurn != turn || isOver)
                    return true;
                passScreens();
                if (program.war?.scene is { hud.isAwaitingPlayer: true } scene)
                    hand.click(scene.hud.nextPhaseButton);
                return false;
            },
            what: "the next phase"
        );
    }

    void passScreens()
    {
        if (hand.all<Button>(button => button.isEnabled && button.text == L.str("EndTurnPanel_SendAgain")).FirstOrDefault() is { } again)
        {
            steps.Add("the disk works, and the turn is sent again");
            repairDisk();
            hand.click(again);
        }
        else
        {
            // Sending a turn takes only a moment but changes many files, so the end of the program is planned for this moment more often.
            if (isByEmail && hand.stage.screens.top is GUIPhaseEndTurn && chance.Next(8) == 0)
                end.plan(chance.Next(1, 60), () => here);
            play.passScreens();
        }
    }

    /// <summary>Plays on until the turn is sent, or until a movement phase waits for orders. In that phase the war has just been
    /// saved.</summary>
    void settle()
    {
        hand.runUntil(
            () =>
            {
                if (isSent || isOver)
                    return true;
                if (program.war?.scene == null)
                    return false;
                passScreens();
                if (program.war?.scene is not { hud.isAwaitingPlayer: true } || !program.war.mayBeSaved)
                    return false;
                if (play.sc.phases.current is ZUN_MovementPhase)
                    return true;
                pass();
                return false;
            },
            3000,
            "a phase of movement"
        );
        if (isSent)
        {
            noteSentTurn();
            return;
        }
        if (!hasTrouble && !isOver || program.war!.autosaves.last.isWritten)
            here.keep(now);
        else
        {
            // The last save has failed, but earlier ones on the way here may have been written.
            isCalm = false;
            findLeft();
        }
        isCalm = true;
    }

    /// <summary>Notes that a copy of the sent turn must stay on this device. It contains everything that the player did in the
    /// turn.</summary>
    void noteSentTurn()
    {
        string turn = Path.ChangeExtension(program.pathToPBEMZipToSend, null);
        steps.Add($"the turn is sent: {Path.GetFileName(turn)}");
        if (Place.of(turn) is { } sent && sent.order == lastOrder)
        {
            here.keep(sent);
            here.name(turn, sent);
        }
        else
            fault ??= $"The turn that was sent is {Place.of(turn)}, and the last order was {lastOrder}.";
        here.leave();
        (here.last, isCalm) = (null, true);
        hand.run(.5f);
        while (hand.stage.screens.top is GUIMessageBox)
            hand.tap(Keys.Escape);
    }

    /// <summary>Ends the phase and stops a few frames later, often before the next orders can be given.</summary>
    void rush()
    {
        hand.click(play.scene.hud.nextPhaseButton);
        runOn(chance.Next(40));
        tellOfRush();
    }

    void runOn(int frames)
    {
        for (; frames > 0 && program.war?.scene != null; frames--)
        {
            hand.run();
            if (program.war?.scene != null && chance.Next(4) == 0)
                passScreens();
        }
        hand.runUntil(() => !program.isLeaving, what: "the turn is sent");
    }

    void tellOfRush()
    {
        if (isSent)
        {
            noteSentTurn();
            return;
        }
        isCalm = false;
        steps.Add($"rush into {play.sc.players.current!.name}'s {play.sc.phases.currentPhaseType}");
    }

    /// <summary>Attacks an enemy, and stops somewhere in the battle.</summary>
    void fight()
    {
        if (play.sc.phases.current is not ZUN_PhaseLandMovement)
            return;
        order(attack);
        var before = now;
        pass();
        hand.runUntil(
            () =>
            {
                if (isSent || isOver)
                    return true;
                if (program.war?.scene == null)
                    return false;
                if (play.sc.phases.current is ZUN_PhaseBattle or ZUN_MovementPhase)
                    return true;
                passScreens();
                return false;
            },
            what: "the battle"
        );
        // The war was saved when the list of battles opened, so that save contains the order to attack.
        if (!hasTrouble && !isSent && !isOver)
            here.keepFrom(before);
        runOn(chance.Next(60));
        tellOfRush();
    }

    /// <summary>Moves a unit of the current player into a region with enemies, from anywhere.</summary>
    void attack()
    {
        var (sc, side) = (play.sc, play.sc.players.current!.nationSide!);
        var lands = sc.regions.Where(region => region.domain == DomainType.Land).ToList();
        var goals = lands.FindAll(region => region.unitsEnemy(side, false).countFor(UnitCategoryType.Combat) > 0);
        var troops = lands.SelectMany(region => region.unitsAllied(side, false).toUnit()).Where(unit => unit.isCombat).ToList();
        if (goals.Count == 0 || troops.Count == 0)
            return;
        var goal = any(goals);
        new MovementManager(sc) { forceMove = true }.move(new QV_UnitStack(any(troops)), new QV_RegionList([goal]));
        // A forced move does not begin a battle.
        goal.openBattle();
    }

    /// <summary>Makes the automatic saves fail, fills the disk, or lets it work again.</summary>
    void changeDisk()
    {
        if (hasTrouble)
        {
            steps.Add("the disk works");
            repairDisk();
        }
        else if (disk != null && chance.Next(2) == 0)
        {
            int free = chance.Next(300) << 10;
            steps.Add($"the disk has {free >> 10} KB left");
            disk.fill(free);
        }
        else
        {
            steps.Add("the disk fails");
            // A file gets the name of the folder into which the game writes the next automatic save.
            inTheWay = Path.Combine(SavedGames.folderOf(scenario!.match), PathGameData.gameAutoSaveDirName + ".saving");
            File.WriteAllText(inTheWay, "");
        }
    }

    void repairDisk()
    {
        disk?.empty();
        if (hasTrouble)
            File.Delete(inTheWay);
    }

    bool hasTrouble => disk is { isFull: true } || File.Exists(inTheWay);
}
