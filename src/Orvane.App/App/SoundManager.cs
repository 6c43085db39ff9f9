namespace Orvane.App;

/// <summary>Plays sounds and music, and sets their volume. Sounds that are chosen at random must not use the random numbers of the rules,
/// because the war would then have other results.</summary>
sealed class SoundManager
{
    const float ambientSndVolumeMultiplier = .75f,
        uiSndVolume = .7f,
        interSongSilence = 10;

    readonly Sounds sounds;
    Playlist? music;

    public SoundManager(Sounds sounds)
    {
        this.sounds = sounds;
        sounds.panels.volume = uiSndVolume;
    }

    SoundChannel channel(SoundType type) =>
        type switch
        {
            SoundType.SOUND_MUSIC => sounds.music,
            SoundType.SOUND_AMBIENT => sounds.ambience,
            SoundType.SOUND_UI => sounds.panels,
            _ => sounds.effects,
        };

    /// <summary>Converts the position of a slider to a volume. Both are from 0 to 1. In the middle, the volume sounds half as loud as at
    /// the end.</summary>
    public static float sliderToVolume(float slider) => Math.Clamp(slider * slider, 0, 1);

    public void changeVolume(float slider, SoundType type)
    {
        if (type != SoundType.SOUND_UI)
            channel(type).volume = sliderToVolume(slider) * (type == SoundType.SOUND_AMBIENT ? ambientSndVolumeMultiplier : 1);
    }

    public float volume(SoundType type) =>
        type switch
        {
            SoundType.SOUND_UI => 0,
            SoundType.SOUND_AMBIENT => MathF.Sqrt(sounds.ambience.volume / ambientSndVolumeMultiplier),
            _ => MathF.Sqrt(channel(type).volume),
        };

    public void takeVolumes(QV_UserProfile profile)
    {
        changeVolume(profile.soundVolume, SoundType.SOUND_FX);
        changeVolume(profile.musicVolume, SoundType.SOUND_MUSIC);
        changeVolume(profile.ambientSndVolume, SoundType.SOUND_AMBIENT);
    }

    public void play(string? name, SoundType type = SoundType.SOUND_FX, bool loop = false)
    {
        if (!string.IsNullOrEmpty(name))
            sounds.play(channel(type), AM.soundFile(name), loop);
    }

    /// <summary>Plays one of the sounds for buttons, windows and messages, such as "Click" or "Alert".</summary>
    public void playUI(string signal) => play($"Sounds/Interface/{signal}", SoundType.SOUND_UI);

    /// <summary>Chooses one of these sounds at random and plays it. Returns its name, or an empty text if there is none.</summary>
    public string playRandom(List<string>? names, string scenario, SoundType type = SoundType.SOUND_FX, bool loop = false)
    {
        if (names is not { Count: > 0 })
            return "";
        string chosen = PathGameData.fullnameToSound(scenario, names[SystemUtil.looks.Next(names.Count)]);
        play(chosen, type, loop);
        return chosen;
    }

    /// <summary>Loads the sounds of a scenario that must later be played without delay.</summary>
    public void prepare(IEnumerable<string> names, string scenario)
    {
        foreach (string name in names.Distinct())
            sounds.load(AM.soundFile(PathGameData.fullnameToSound(scenario, name))).unawaited();
    }

    /// <summary>Plays the music that ships with the game, always in the same order, beginning with the theme of the menu.</summary>
    public void playMenuMusic() => play([.. PathGameData.engineMusicPlaylist.Select(AM.soundFile)], 0, chance: null);

    /// <summary>Plays the music for a war in random order. It does not begin with the piece that is still being played from the
    /// menu.</summary>
    public void playMusic(QV_ScenarioModel scenario)
    {
        var pieces = musicOf(scenario.name, scenario.localMusicAddedToDefault);
        int first = SystemUtil.looks.Next(pieces.Length);
        if (pieces.Length > 1 && Path.GetFileNameWithoutExtension(pieces[first]) == sounds.music.current.sound?.name)
            first = (first + 1) % pieces.Length;
        play(pieces, first, SystemUtil.looks);
    }

    /// <summary>Returns the files of the music for a scenario: its own pieces if it has any, and otherwise those of the game. With
    /// `withDefault`, both.</summary>
    public static string[] musicOf(string scenario, bool withDefault)
    {
        string folder = PathGameData.pathToScenarioMusicData(scenario);
        string[] own = Directory.Exists(folder) ? Directory.GetFiles(folder, "*" + PathGameData.defaultMusicFileExtension) : [];
        Array.Sort(own, StringComparer.Ordinal);
        return own.Length > 0 && !withDefault ? own : [.. own, .. PathGameData.engineMusicPlaylist.Select(AM.soundFile)];
    }

    void play(string[] pieces, int first, Random? chance)
    {
        stopMusic();
        music = sounds.playlist(pieces, first, interSongSilence, chance);
    }

    /// <summary>Fades out the music. Other music can begin at the same time.</summary>
    public void stopMusic()
    {
        music?.stop();
        music = null;
        sounds.music.fadeOut();
    }

    public bool isPlaying(SoundType type) => channel(type).isPlaying;

    public void fadeOut(SoundType type, float seconds = 1) => channel(type).fadeOut(seconds);

    /// <summary>Fades out this sound effect. All others continue.</summary>
    public void fadeOut(string name) => sounds.fadeOut(sounds.effects, AM.soundFile(name));

    /// <summary>Stops the music and releases all sounds, because the next war may have other ones.</summary>
    public void clearAudioClips()
    {
        stopMusic();
        sounds.releaseAll();
    }
}
