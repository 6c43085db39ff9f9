namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>Everybody passes; the chronicle may watch, and stop the war.</summary>
    public static Table passingTable(IAudience? audience = null)
    {
        var commander = new PassingCommander();
        return new Table(audience ?? new EmptyHall(), _ => commander);
    }
}
