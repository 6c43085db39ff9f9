using Orvane.World.Data;

namespace Orvane.World.Tests;

public class TextTests
{
    [Theory]
    [InlineData("\"{0}\" protects it.", "“{0}” protects it.")]
    [InlineData("Play \"The Marshal's Map\" (\"{1}\")", "Play “The Marshal’s Map” (“{1}”)")]
    [InlineData("L'ennemi joue « {0} » : 2 pas", "L’ennemi joue «\u00A0{0}\u00A0»\u00A0: 2 pas")]
    public void Straight_quotation_marks_become_typographic_ones(string typed, string printed) =>
        Assert.Equal(printed, TextTable.printed(typed));
}
