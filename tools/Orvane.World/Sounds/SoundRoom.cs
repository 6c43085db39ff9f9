using Orvane.Rules;

namespace Orvane.World.Sounds;

/// Every sound that the game asks for, by its path in the folder of assets, and how loud it is: in decibels below full scale.
static class SoundRoom
{
    const double shots = -15, moves = -20, signals = -19, tunes = -17, quiet = -25, far = -24;

    public static IEnumerable<(string path, Func<byte[]> make)> sounds =>
    [
        ("Music/1 The Marrow Line.mp3", () => Mp3.of(Music.marrowLine().played())),
        ("Music/2 Iron Ring.mp3", () => Mp3.of(Music.ironRing().played(2.6, .34))),
        ("Music/3 Lanterns of Corran.mp3", () => Mp3.of(Music.lanterns().played(2.8, .36))),
        .. effects.Select(effect => (effect.name + ".mp3", (Func<byte[]>)(() => Mp3.of(effect.play().level(effect.level))))),
    ];

    static IEnumerable<(string name, Func<Tape> play, double level)> effects =>
    [
        ("Sounds/Default/rifles", Battlefield.rifles, shots), ("Sounds/Default/cannon", Battlefield.cannon, shots), ("Sounds/Default/machine-gun", Battlefield.machineGun, shots),
        ("Sounds/Default/ship-guns", Battlefield.shipGuns, shots), ("Sounds/Default/bombs", Battlefield.bombs, shots),
        ("Sounds/Default/march", Battlefield.march, moves), ("Sounds/Default/wheels", Battlefield.wheels, moves), ("Sounds/Default/hooves", Battlefield.hooves, moves), ("Sounds/Default/train", Battlefield.train, moves),
        ("Sounds/Default/propeller", Battlefield.propeller, moves), ("Sounds/Default/ship", Battlefield.ship, moves), ("Sounds/Default/airship", Battlefield.airship, moves),
        ("Sounds/Default/ambience-land", Battlefield.landAmbience, far), ("Sounds/Default/ambience-sea", Battlefield.seaAmbience, far), ("Sounds/Default/ambience-air", Battlefield.airAmbience, far), ("Sounds/Default/ambience-siege", Battlefield.siegeAmbience, far),
        (PathGameData.soundMovementTrain, Battlefield.railway, moves), (PathGameData.soundUnitPanic, Battlefield.panic, signals), (PathGameData.soundUnitWound, Battlefield.wound, signals), (PathGameData.soundUnitDeath, Battlefield.death, tunes),
        (PathGameData.soundBreakthroughStarts, Signals.breakthrough, tunes), (PathGameData.soundBreakthroughRegionSelected, Signals.target, signals),

        (PathGameData.soundClick, Signals.click, quiet), (PathGameData.soundChoose, Signals.choose, quiet - 2), (PathGameData.soundCancel, Signals.cancel, quiet), (PathGameData.soundRefused, Signals.refused, quiet),
        (PathGameData.soundOpen, Signals.open, quiet - 2), (PathGameData.soundClose, Signals.close, quiet - 2), (PathGameData.soundAlert, Signals.alert, signals - 3), (PathGameData.soundMessage, Signals.message, quiet - 1),
        (PathGameData.soundBanner, Signals.banner, signals), (PathGameData.soundTensionRises, Signals.tensionRises, signals), (PathGameData.soundTensionFalls, Signals.tensionFalls, signals),
        (PathGameData.soundGold, Signals.gold, quiet), (PathGameData.soundRepair, Signals.repair, quiet), (PathGameData.soundSupply, Signals.supply, quiet), (PathGameData.soundDice, Signals.dice, quiet + 2),
        (PathGameData.soundCardDrawn, Signals.cardDrawn, quiet), (PathGameData.soundCardPlayable, Signals.cardPlayable, quiet), (PathGameData.soundCardPlayed, Signals.cardPlayed, quiet + 2), (PathGameData.soundCardDiscarded, Signals.cardDiscarded, quiet),
        (PathGameData.soundCardLifted, Signals.cardLifted, quiet - 4), (PathGameData.soundCardLowered, Signals.cardLowered, quiet - 4),

        (PathGameData.soundBattleBegins, Signals.battleBegins, tunes), (PathGameData.soundBattleWon, Signals.won, tunes), (PathGameData.soundBattleLost, Signals.lost, tunes), (PathGameData.soundSideRouted, Signals.rout, tunes), (PathGameData.soundPursuit, Signals.pursuit, tunes),
        (PathGameData.soundLeaderKilled, Signals.leaderKilled, signals), (PathGameData.soundLeaderWounded, Signals.leaderWounded, signals), (PathGameData.soundSiegeWon, Signals.siegeWon, tunes), (PathGameData.soundSiegeFailed, Signals.siegeFailed, tunes),
    ];
}
