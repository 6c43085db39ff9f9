namespace Orvane.App;

/// Which event of the war sounds how. What nobody here sees is not heard either.
sealed partial class WarSounds(ScenarioController sc, WarSight sight, SoundManager sounds) : IWarListener
{
    string scenario => sc.current!.name;

    public Task show(IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened)
            play(one);
        return Task.CompletedTask;
    }

    void play(GameEvent happened)
    {
        switch (happened)
        {
            case StackMoved moved when sight.isKnown(moved.path[^1], sideOf(moved.stack)) || sight.isKnown(moved.path[0]):
                if (moved.byRailroad)
                    sounds.play(PathGameData.soundMovementTrain);
                else
                    sounds.playRandom(
                        moved.stack.Select(unit => unit.moveSounds).FirstOrDefault(names => names is { Count: > 0 }),
                        scenario
                    );
                break;
            case UnitKilled killed when sc.isLocalHuman(sc.players.with(killed.unit.nation)):
                sounds.play(PathGameData.soundUnitDeath);
                break;
            case CardPlayed:
                sounds.play(PathGameData.soundCardPlayed, SoundType.SOUND_UI);
                break;
            case CardsDrawn drawn when sc.isLocalHuman(drawn.player):
                sounds.play(PathGameData.soundCardDrawn, SoundType.SOUND_UI);
                break;
            case CardsDiscarded discarded when sc.isLocalHuman(discarded.owner) || sc.isLocalHuman(discarded.chooser):
                sounds.play(PathGameData.soundCardDiscarded, SoundType.SOUND_UI);
                break;
            case ResourcesChanged changed when sc.isLocalHuman(changed.player):
                sounds.playUI("Gold");
                break;
            default:
                playFight(happened);
                break;
        }
    }

    QV_NationSide? sideOf(QV_UnitStack stack) => sc.nationSides.sideFor(stack.nation);
}
