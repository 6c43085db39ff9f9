using Xunit.Runners;

namespace Orvane.Rules.Tests;

/// <summary>Lets the tests run as a program of their own. Published for another system, they need no SDK there.</summary>
static class TestProgram
{
    /// <summary>Whether the tests run as a program of their own, not inside the program of the SDK.</summary>
    public static bool isAlone =>
        Path.GetFileNameWithoutExtension(Environment.ProcessPath)
        == Path.GetFileNameWithoutExtension(typeof(TestProgram).Assembly.Location);

    static int Main(string[] arguments)
    {
        if (arguments is not [SavingForEver.command, var data, var save])
            return runAll();
        SavingForEver.run(data, save);
        return 0;
    }

    static int runAll()
    {
        int failed = 0;
        using ManualResetEventSlim ended = new();
        using var runner = AssemblyRunner.WithoutAppDomain(typeof(TestProgram).Assembly.Location);
        runner.OnTestFailed = test => Console.WriteLine($"{test.TestDisplayName}: {test.ExceptionMessage}\n{test.ExceptionStackTrace}");
        runner.OnExecutionComplete = all =>
        {
            failed = all.TestsFailed;
            Console.WriteLine($"{all.TotalTests - failed - all.TestsSkipped} passed, {failed} failed");
            ended.Set();
        };
        runner.Start();
        ended.Wait();
        return failed == 0 ? 0 : 1;
    }
}
