namespace Orvane.App;

/// Which event of the war sounds how. What nobody here sees is not heard either.
sealed class WarSounds(GameScene scene, SoundManager sounds)
{
    string scenario => scene.sc.current!.name;

    /// Before the event is shown.
    public void begin(GameEvent happened)
    {
        switch (happened)
        {
            case StackMoved moved when scene.isKnown(moved.path[^1], sideOf(moved.stack)) || scene.isKnown(moved.path[0]):
                if (moved.byRailroad)
                    sounds.play(PathGameData.soundMovementTrain);
                else
                    sounds.playRandom(
                        moved.stack.Select(unit => unit.moveSounds).FirstOrDefault(names => names is { Count: > 0 }),
                        scenario
                    );
                break;
            case BattleBegan { battle: var battle }
                when scene.isKnown(battle.region, battle.attacker.player?.nationSide, battle.defender.player?.nationSide):
                sounds.playRandom(
                    battle.attacker.units.Select(unit => unit.fightSounds).FirstOrDefault(names => names is { Count: > 0 }),
                    scenario
                );
                break;
            case UnitKilled killed when scene.sc.isLocalHuman(scene.sc.players.with(killed.unit.nation)):
                sounds.play(PathGameData.soundUnitDeath);
                break;
            case EffectDieRolled or DurationDieRolled:
                sounds.playUI("Dice");
                break;
            case CardPlayed:
                sounds.playUI("Choose");
                break;
            case ResourcesChanged changed when scene.sc.isLocalHuman(changed.player):
                sounds.playUI("Gold");
                break;
        }
    }

    QV_NationSide? sideOf(QV_UnitStack stack) => scene.sc.nationSides.sideFor(stack.nation);
}
