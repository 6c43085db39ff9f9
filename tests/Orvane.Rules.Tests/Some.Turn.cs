namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>A table at which all players pass. The audience may watch, and stop the war.</summary>
    public static Table passingTable(IAudience? audience = null)
    {
        var commander = new PassingCommander();
        return new Table(audience ?? new EmptyHall(), _ => commander);
    }
}
