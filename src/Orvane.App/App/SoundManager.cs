namespace Orvane.App;

/// What is heard, and how loud. Its choices never draw from the dice of the rules.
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

    /// Sliders stand for what the ear hears: half way sounds half as loud.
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

    /// Signals of the interface: Click, Open, Alert, Gold ...
    public void playUI(string signal) => play($"Sounds/Interface/{signal}", SoundType.SOUND_UI);

    /// One of the names that a unit or a scenario lists.
    public void playRandom(List<string>? names, string scenario, SoundType type = SoundType.SOUND_FX, bool loop = false)
    {
        if (names is { Count: > 0 })
            play(PathGameData.fullnameToSound(scenario, names[SystemUtil.looks.Next(names.Count)]), type, loop);
    }

    /// The scenario's own music, or what ships with the game.
    public void playMusic(string scenario)
    {
        stopMusic();
        string folder = PathGameData.pathToScenarioMusicData(scenario);
        string[] own = Directory.Exists(folder) ? Directory.GetFiles(folder, "*" + PathGameData.defaultMusicFileExtension) : [];
        string[] pieces =
            own.Length > 0 ? [.. own.Order(StringComparer.Ordinal)] : [.. PathGameData.engineMusicPlaylist.Select(AM.soundFile)];
        // The menus have their piece. Wars begin with any.
        music = sounds.playlist(pieces, scenario == "" ? 0 : SystemUtil.looks.Next(pieces.Length), interSongSilence);
    }

    public void stopMusic()
    {
        music?.stop();
        music = null;
        sounds.music.stop();
    }

    public void fadeOut(SoundType type) => channel(type).fadeOut();

    /// A war with other sounds may follow.
    public void clearAudioClips()
    {
        stopMusic();
        sounds.releaseAll();
    }
}
