namespace Orvane.App;

// The sounds of battles and sieges in which a person at this device takes part.
sealed partial class WarSounds
{
    /// <summary>The names of the sounds of shots that may still be playing.</summary>
    readonly HashSet<string> shots = [];
    readonly HashSet<string> kindsHeard = [];

    /// <summary>Plays the sound of a shot after its die was shown. If many dice are rolled quickly, each kind of shot is heard only once,
    /// because the sounds would otherwise be just noise.</summary>
    public void shoot(QV_Unit unit, bool isQuick)
    {
        if (unit.fightSounds is { Count: > 0 } names && (kindsHeard.Add(names[0]) || !isQuick))
            shots.Add(sounds.playRandom(names, scenario));
    }

    /// <summary>Fades out the sounds of all shots.</summary>
    public void ceaseFire()
    {
        foreach (string shot in shots)
            sounds.fadeOut(shot);
        shots.Clear();
        kindsHeard.Clear();
    }

    /// <summary>Plays a sound for the result of a siege. Call this when the player has seen the die.</summary>
    public void tell(SiegeDecided decided)
    {
        // If people at this device play both the besieger and the besieged, the sound is meant for the player whose turn it is.
        bool isBesieger = sc.isLocalHuman(sc.players.current);
        sounds.play(decided.succeeded == isBesieger ? PathGameData.soundSiegeWon : PathGameData.soundSiegeFailed);
        sounds.fadeOut(SoundType.SOUND_AMBIENT);
    }

    void playFight(GameEvent happened)
    {
        switch (happened)
        {
            case BattleBegan { battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(PathGameData.soundBattleBegins);
                foreach (var side in (BattleSide[])[battle.attacker, battle.defender])
                    sounds.prepare(side.units.SelectMany(unit => unit.fightSounds ?? []), scenario);
                surround(
                    battle.domain switch
                    {
                        DomainType.Land => sc.current!.ambientLandBattleSounds,
                        DomainType.Air => sc.current!.ambientAirBattleSounds,
                        _ => sc.current!.ambientNavalBattleSounds,
                    }
                );
                break;
            case BattleStepBegan { step: BattlePhaseType.Rout, battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(PathGameData.soundSideRouted);
                break;
            case BattleStepBegan { step: BattlePhaseType.Pursuit, battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(battle.domain == DomainType.Sea ? PathGameData.soundPursuitAtSea : PathGameData.soundPursuit);
                break;
            case UnitPanicked panic when sight.isFoughtHere(panic.battle):
                sounds.play(PathGameData.soundUnitPanic);
                break;
            case LossTaken { killed: var isLost, battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(isLost ? PathGameData.soundUnitDeath : PathGameData.soundUnitWound);
                break;
            case SupportLost { battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(PathGameData.soundUnitDeath);
                break;
            case LeaderTested { fate: not LeaderFate.Safe and var fate, battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(fate == LeaderFate.Killed ? PathGameData.soundLeaderKilled : PathGameData.soundLeaderWounded);
                break;
            case BattleEnded ended when sight.isFoughtHere(ended.battle):
                // Only a battle that was fought to its end has a winner, whose victory or defeat is announced by a sound.
                if (ended.battle.currentBattlePhase == BattlePhaseType.LeaderLoss && sc.players.with(ended.result.winnerSide) is { } winner)
                    sounds.play(sc.isLocalHuman(winner) ? PathGameData.soundBattleWon : PathGameData.soundBattleLost);
                sounds.fadeOut(SoundType.SOUND_AMBIENT);
                break;
            case SiegeBegan { siege: var siege } when takesPart(siege):
                surround(sc.current!.ambientSiegeBattleSounds);
                break;
            case PhaseEnded { phase: ZUN_PhaseSiege or ZUN_PhaseBattle }:
                sounds.fadeOut(SoundType.SOUND_AMBIENT);
                break;
            case PhaseReady { phase: ZUN_PhaseBreakthrough, player: var player } when sc.isLocalHuman(player):
                sounds.play(PathGameData.soundBreakthroughStarts);
                break;
            case BreakthroughBegan push when sight.isKnown(push.to, sc.nationSides.sideFor(push.stack)) || sight.isKnown(push.from):
                sounds.play(PathGameData.soundBreakthroughRegionSelected);
                break;
        }
    }

    void surround(List<string>? names) => sounds.playRandom(names, scenario, SoundType.SOUND_AMBIENT, loop: true);

    /// <summary>Whether a card that is played now is shown at this device. False during a fight in which no person at this device takes
    /// part.</summary>
    bool isCardShown =>
        sc.phases.current switch
        {
            ZUN_PhaseBattle { battleCtlr: { } battle } => sight.isFoughtHere(battle),
            ZUN_PhaseSiege siege => takesPart(siege),
            _ => true,
        };

    bool takesPart(ZUN_PhaseSiege siege) =>
        sc.isLocalHuman(sc.players.current) || sc.isLocalHuman(sc.players.playerForNation(siege.structure?.nation));
}
