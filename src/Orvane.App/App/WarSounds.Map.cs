namespace Orvane.App;

// What happens on the map, from its first moment to its last.
sealed partial class WarSounds
{
    readonly Dictionary<string, int> marches = [];

    /// <summary>It is heard until the march is over. Several at the same time sound like one.</summary>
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

    /// <summary>One of them is heard for all.</summary>
    public void fire(IEnumerable<QV_Unit> units) =>
        shots.Add(sounds.playRandom([.. units.SelectMany(unit => unit.fightSounds ?? [])], scenario));

    /// <summary>Those who lose their nerve may have a sound of their own.</summary>
    public void panic(IEnumerable<QV_Unit> units) => playOwn(units.SelectMany(unit => unit.panicSounds ?? []), PathGameData.soundUnitPanic);

    /// <summary>A unit of ours is lost. In a battle that is heard there.</summary>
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
