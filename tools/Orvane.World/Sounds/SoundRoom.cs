using Orvane.Rules;

namespace Orvane.World.Sounds;

/// <summary>All sounds that the game needs, by their paths in the folder of assets. The numbers are the loudness of each sound's loudest
/// moment, in LUFS. The music as a whole is at -18.</summary>
static class SoundRoom
{
    const double shots = -15,
        moves = -19,
        signals = -18,
        tunes = -15,
        far = -20;

    /// <summary>Sounds of the interface have no slider. With the first settings the game plays them 3 to 8 decibels louder than all others,
    /// so they are recorded more quietly.</summary>
    const double quiet = -31,
        calls = -27;

    public static IEnumerable<(string path, Func<byte[]> make)> sounds =>
        [
            .. Music.pieces.Select(piece => ($"Music/{piece.name}.mp3", (Func<byte[]>)(() => Mp3.ofMusic(piece.write().played())))),
            .. ambiences.Select(ambience =>
                ($"Sounds/Default/ambience-{ambience.name}.mp3", (Func<byte[]>)(() => around(ambience.play())))
            ),
            .. effects.Select(effect => (effect.name + ".mp3", (Func<byte[]>)(() => Mp3.of(effect.play().level(effect.level))))),
        ];

    static IEnumerable<(string name, Func<(float[], float[])> play)> ambiences =>
        [
            ("land", Battlefield.landAmbience),
            ("sea", Battlefield.seaAmbience),
            ("air", Battlefield.airAmbience),
            ("siege", Battlefield.siegeAmbience),
        ];

    static byte[] around((float[] left, float[] right) sound)
    {
        Loudness.raise(far - Loudness.peak(sound.left, sound.right), sound.left, sound.right);
        return Mp3.ofRing(sound);
    }

    static IEnumerable<(string name, Func<Tape> play, double level)> effects =>
        [
            ("Sounds/Default/rifles", () => Battlefield.rifles(), shots),
            ("Sounds/Default/rifles-2", () => Battlefield.rifles(1), shots),
            ("Sounds/Default/rifles-3", () => Battlefield.rifles(2), shots),
            ("Sounds/Default/cannon", Battlefield.cannon, shots),
            ("Sounds/Default/machine-gun", Battlefield.machineGun, shots),
            ("Sounds/Default/ship-guns", Battlefield.shipGuns, shots),
            (PathGameData.soundBombs, Battlefield.bombs, shots),
            ("Sounds/Default/march", Battlefield.march, moves),
            ("Sounds/Default/wheels", Battlefield.wheels, moves),
            ("Sounds/Default/hooves", Battlefield.hooves, moves),
            ("Sounds/Default/train", Battlefield.train, moves),
            ("Sounds/Default/propeller", Battlefield.propeller, moves),
            ("Sounds/Default/ship", Battlefield.ship, moves),
            ("Sounds/Default/airship", Battlefield.airship, moves),
            (PathGameData.soundMovementTrain, Battlefield.railway, moves),
            (PathGameData.soundUnitPanic, Battlefield.panic, signals),
            (PathGameData.soundUnitWound, Battlefield.wound, signals - 2),
            (PathGameData.soundUnitDeath, Battlefield.death, signals),
            (PathGameData.soundBreakthroughStarts, Signals.breakthrough, tunes),
            (PathGameData.soundBreakthroughRegionSelected, Signals.target, signals),
            (PathGameData.soundClick, Signals.click, quiet),
            (PathGameData.soundChoose, Signals.choose, quiet - 2),
            (PathGameData.soundCancel, Signals.cancel, quiet),
            (PathGameData.soundRefused, Signals.refused, quiet),
            (PathGameData.soundOpen, Signals.open, quiet - 2),
            (PathGameData.soundClose, Signals.close, quiet - 2),
            (PathGameData.soundAlert, Signals.alert, calls),
            (PathGameData.soundMessage, Signals.message, quiet - 1),
            (PathGameData.soundBanner, Signals.banner, calls + 1),
            (PathGameData.soundTensionRises, Signals.tensionRises, calls),
            (PathGameData.soundTensionFalls, Signals.tensionFalls, calls),
            (PathGameData.soundGold, Signals.gold, quiet),
            (PathGameData.soundRepair, Signals.repair, quiet),
            (PathGameData.soundSupply, Signals.supply, quiet),
            (PathGameData.soundDice, Signals.dice, quiet + 2),
            (PathGameData.soundCardDrawn, Signals.cardDrawn, quiet),
            (PathGameData.soundCardPlayable, Signals.cardPlayable, quiet),
            (PathGameData.soundCardPlayed, Signals.cardPlayed, quiet + 2),
            (PathGameData.soundCardDiscarded, Signals.cardDiscarded, quiet),
            (PathGameData.soundCardLifted, Signals.cardLifted, quiet - 4),
            (PathGameData.soundCardLowered, Signals.cardLowered, quiet - 4),
            (PathGameData.soundBattleBegins, Signals.battleBegins, tunes),
            (PathGameData.soundBattleWon, Signals.won, tunes),
            (PathGameData.soundBattleLost, Signals.lost, tunes),
            (PathGameData.soundSideRouted, Signals.rout, tunes),
            (PathGameData.soundPursuit, Signals.pursuit, tunes),
            (PathGameData.soundPursuitAtSea, Signals.pursuitAtSea, tunes),
            (PathGameData.soundLeaderKilled, Signals.leaderKilled, signals),
            (PathGameData.soundLeaderWounded, Signals.leaderWounded, signals),
            (PathGameData.soundSiegeWon, Signals.siegeWon, tunes),
            (PathGameData.soundSiegeFailed, Signals.siegeFailed, tunes),
        ];
}
