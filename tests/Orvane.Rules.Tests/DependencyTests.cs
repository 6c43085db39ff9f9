namespace Orvane.Rules.Tests;

public class DependencyTests
{
    [Fact]
    public void The_rules_use_no_libraries_for_windows_or_sound()
    {
        var references = typeof(Table).Assembly.GetReferencedAssemblies().Select(assembly => assembly.Name!);

        Assert.All(references, name => Assert.StartsWith("System", name));
    }
}
