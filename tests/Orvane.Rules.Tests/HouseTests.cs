namespace Orvane.Rules.Tests;

public class HouseTests
{
    [Fact]
    public void The_rules_know_neither_window_nor_sound()
    {
        var references = typeof(Table).Assembly.GetReferencedAssemblies().Select(assembly => assembly.Name!);

        Assert.All(references, name => Assert.StartsWith("System", name));
    }
}
