namespace Orvane.App;

// The sounds of events on the map, such as marches and losses.
sealed partial class WarSounds
{
    readonly Dictionary<string, int> marches = [];

    /// <summary>Plays the sound of a march until the returned object is disposed. If several marches with the same sound are shown at a
    /// time, it is played only once.</summary>
    public IDisposable march(StackMoved moved)
    {
        string sound =
            moved.byRailroad ? PathGameData.soundMovementTrain
            : moved.stack.Select(unit => unit.moveSounds).FirstOrDefault(names => names is { Count: > 0 }) is { } names
                ? PathGameData.fullnameToSound(scenario, names[SystemUtil.looks.Next(names.Count)])
            : "";
        int others = marches.GetValueOrDefault(sound);
        marches[sound] = others + 1;
        if (others == 0)
            sounds.play(sound);
        return new March(() =>
        {
            if (--marches[sound] == 0)
                sounds.fadeOut(sound);
        });
    }

    sealed class March(Action end) : IDisposable
    {
        public void Dispose() => end();
    }

    /// <summary>Plays the sound of one shot, chosen at random from the sounds of these units.</summary>
    public void fire(IEnumerable<QV_Unit> units) =>
        shots.Add(sounds.playRandom([.. units.SelectMany(unit => unit.fightSounds ?? [])], scenario));

    /// <summary>Plays a sound of panic. If these units have sounds of their own for it, one of them is chosen at random.</summary>
    public void panic(IEnumerable<QV_Unit> units) => playOwn(units.SelectMany(unit => unit.panicSounds ?? []), PathGameData.soundUnitPanic);

    /// <summary>Plays the sound of a lost unit that belongs to a person at this device. Does nothing in battles, which play their sounds
    /// themselves.</summary>
    public void mourn(UnitKilled lost)
    {
        if (sc.phases.current is not ZUN_PhaseBattle && sc.isLocalHuman(sc.players.with(lost.unit.nation)))
            playOwn(lost.unit.deathSounds ?? [], PathGameData.soundUnitDeath);
    }

    void playOwn(IEnumerable<string> own, string common)
    {
        if (own.ToList() is { Count: > 0 } names)
            sounds.playRandom(names, scenario);
        else
            sounds.play(common);
    }

    public void dropBombs() => sounds.play(PathGameData.soundBombs);
}
