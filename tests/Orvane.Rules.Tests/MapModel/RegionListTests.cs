namespace Orvane.Rules.Tests;

public class RegionListTests
{
    static readonly QV_Region a = new(new Guid(1, 0, 0, new byte[8])) { name = "A" },
        b = new(new Guid(2, 0, 0, new byte[8])) { name = "B" },
        c = new(new Guid(3, 0, 0, new byte[8])) { name = "C" };

    static QV_RegionList list(string names) =>
        new(
            names.Select(name =>
                name == 'A' ? a
                : name == 'B' ? b
                : c
            )
        );

    [Theory]
    [InlineData("AB", "BC", "A, B, B, C", "A")]
    [InlineData("ABA", "A", "A, B, A, A", "B, A")]
    [InlineData("ABA", "AA", "A, B, A, A, A", "B")]
    public void Adding_and_subtracting_lists_does_not_change_them(string left, string right, string sum, string difference)
    {
        QV_RegionList one = list(left),
            other = list(right);

        Assert.Equal((sum, difference), ((one + other).ToString(), (one - other).ToString()));
        Assert.True(one == list(left) && other == list(right));
    }

    [Fact]
    public void Lists_with_the_same_ids_in_the_same_order_are_equal()
    {
        Assert.True(list("AB") == new QV_RegionList([new QV_Region(a.id), new QV_Region(b.id)]));
        Assert.False(list("AB") == list("BA"));
        Assert.False(list("") == null);
    }
}
