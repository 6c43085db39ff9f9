using static Orvane.Rules.DifficultyLevelType;

namespace Orvane.Rules.Tests;

public class RulebookTests
{
    [Theory]
    [InlineData(DomainType.Land, 5, false, 0)]
    [InlineData(DomainType.Land, 6, false, 1)]
    [InlineData(DomainType.Land, 10, true, 0)]
    [InlineData(DomainType.Land, 15, false, 3)]
    [InlineData(DomainType.Land, 16, true, 3)]
    [InlineData(DomainType.Sea, 1, true, 1)]
    [InlineData(DomainType.Air, 6, false, 3)]
    [InlineData(DomainType.Air, 7, true, 5)]
    [InlineData(DomainType.Space, 50, false, 0)]
    public void Upkeep_rises_with_the_size_of_a_stack(DomainType domain, int count, bool logistics, int gold) =>
        Assert.Equal(gold, SharedData.maintenanceCost(domain, count, logistics));

    [Fact]
    public void An_enumeration_value_is_read_from_one_name_or_one_number()
    {
        Assert.Equal(
            [DomainType.Sea, DomainType.Sea, (DomainType)9, DomainType.None, DomainType.None, DomainType.None],
            new[] { " Sea ", "2", "9", "sea", "Land,Sea", "" }.Select(text => EnumTypes.str2EnumType(text, DomainType.None))
        );
        Assert.Equal([Basic, Novice, Basic], [EnumTypes.next(Expert, true), EnumTypes.next(Expert, false), EnumTypes.next(Novice, true)]);
        Assert.Equal(
            [Expert, Novice, Expert],
            [EnumTypes.previous(Basic, true), EnumTypes.previous(Basic, false), EnumTypes.previous(Novice, false)]
        );
        Assert.Equal(Enum.GetNames<AchievementType>().Except(["None"]), EnumTypes.toString<AchievementType>(excludeNone: true));
    }

    [Fact]
    public void Each_game_has_its_own_winning_score()
    {
        var (one, other) = (new ScenarioController(), new ScenarioController());
        GM.seat(one);
        SharedData.defaultWinningScore = 80;
        GM.seat(other);
        Assert.Equal(500, SharedData.defaultWinningScore);
    }

    [Fact]
    public void Lists_are_put_in_a_given_order()
    {
        List<string> letters = ["a", "b", "c", "d"];
        ListUtil.reorderEnd(letters, [1, 0]);
        Assert.Equal(["a", "b", "d", "c"], letters);
        ListUtil.reorder(letters, [2, 0, 1, 9]);
        Assert.Equal(["b", "d", "a", "c"], letters);
        Assert.Equal(
            ["y", "z", "x"],
            ListUtil.sortKeysByDecreasingValue(
                new Dictionary<string, int>
                {
                    ["x"] = 2,
                    ["y"] = 5,
                    ["z"] = 5,
                }
            )
        );
    }
}
