namespace Orvane.App;

static class BattleWords
{
    /// <summary>What a victory is sure to bring; empty when nothing is.</summary>
    public static string prize(BattlePrize prize)
    {
        (string key, int points)[] parts =
        [
            ("Battle_Prize_Land", prize.land),
            ("Battle_Prize_Town", prize.town),
            ("Battle_Prize_LargeEnemy", prize.largeEnemy),
        ];
        var sure = parts.Where(part => part.points != 0).ToList();
        return sure.Count == 0
            ? ""
            : Icons.withStars(
                L.str(
                    "Battle_Prize",
                    string.Join(", ", sure.Select(part => $"{L.str(part.key, BattlePoints.largeArmy)}\u00A0{Sums.added(part.points)}"))
                )
            );
    }
}
