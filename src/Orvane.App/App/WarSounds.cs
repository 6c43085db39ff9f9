namespace Orvane.App;

/// <summary>Plays the sounds of events in the war if they can be seen at this device. Sounds of longer events, such as marches and shots,
/// are started by the code that shows these events.</summary>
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
            case CardPlayed when isCardShown:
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
}
