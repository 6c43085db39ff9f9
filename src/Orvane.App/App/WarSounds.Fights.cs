namespace Orvane.App;

// Battles and sieges that somebody here fights.
sealed partial class WarSounds
{
    void playFight(GameEvent happened)
    {
        switch (happened)
        {
            case BattleBegan { battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(PathGameData.soundBattleBegins);
                surround(battle.domain == DomainType.Land ? sc.current!.ambientLandBattleSounds : sc.current!.ambientNavalBattleSounds);
                break;
            case BattleStepBegan { step: BattlePhaseType.Rout, battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(PathGameData.soundSideRouted);
                break;
            case BattleStepBegan { step: BattlePhaseType.Pursuit, battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(PathGameData.soundPursuit);
                break;
            case UnitFired shot when sight.isFoughtHere(shot.battle):
                sounds.playRandom(shot.unit.fightSounds, scenario);
                break;
            case UnitPanicked panic when sight.isFoughtHere(panic.battle):
                sounds.play(PathGameData.soundUnitPanic);
                break;
            case LossTaken { killed: false, battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(PathGameData.soundUnitWound);
                break;
            case LeaderTested { fate: not LeaderFate.Safe and var fate, battle: var battle } when sight.isFoughtHere(battle):
                sounds.play(fate == LeaderFate.Killed ? PathGameData.soundLeaderKilled : PathGameData.soundLeaderWounded);
                break;
            case BattleEnded ended when sight.isFoughtHere(ended.battle):
                bool hasWon = sc.isLocalHuman(sc.players.with(ended.result.winnerSide));
                sounds.play(hasWon ? PathGameData.soundBattleWon : PathGameData.soundBattleLost);
                sounds.fadeOut(SoundType.SOUND_AMBIENT);
                break;
            case SiegeBegan { siege: var siege } when takesPart(siege):
                surround(sc.current!.ambientSiegeBattleSounds);
                break;
            case SiegeDecided decided when takesPart(decided.siege):
                // With both sides at this device, that of whose turn it is.
                bool isBesieger = sc.isLocalHuman(sc.players.current);
                sounds.play(decided.succeeded == isBesieger ? PathGameData.soundSiegeWon : PathGameData.soundSiegeFailed);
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

    bool takesPart(ZUN_PhaseSiege siege) =>
        sc.isLocalHuman(sc.players.current) || sc.isLocalHuman(sc.players.playerForNation(siege.structure?.nation));
}
