namespace Orvane.Rules.Checks;

/// <summary>Runs all checks of a scenario. Its author gets all complaints at once. Before a scenario is installed, only
/// faults that would break a war matter.</summary>
public static class ScenarioCheck
{
    static readonly ScenarioQuestion[] questions =
    [
        .. typeof(ScenarioQuestion)
            .Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(ScenarioQuestion)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (ScenarioQuestion)Activator.CreateInstance(type)!),
    ];

    /// <summary>The complaints of one check after the other. An empty list means that the check has found nothing.</summary>
    public static IEnumerable<List<Complaint>> answers(ScenarioFiles war, string assets)
    {
        yield return war.unreadable;
        // When files are missing, the other checks would only complain about what those files should contain.
        if (war.unreadable.Count > 0)
            yield break;
        bool isSound = true;
        foreach (var question in questions)
        {
            var complaints = heard(() => question.ask(war), question.GetType().Name);
            isSound &= complaints.Count == 0;
            yield return complaints;
        }
        // A test war is played only if no check has found a fault, because the game would report the same faults again in other words.
        if (isSound)
            yield return Rehearsal.ask(war, Path.Combine(Path.GetTempPath(), "orvane-check"), assets);
    }

    /// <summary>The first fault that makes the scenario unplayable. Null when there is none.</summary>
    /// <param name="data">The folder whose subfolder "Scenarios" contains the scenario, like the program's own data folder.</param>
    public static Complaint? whatBreaks(string folder, string data)
    {
        ScenarioFiles war;
        try
        {
            war = new(folder);
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            return new("the files", Path.GetFileName(folder), problem.Message);
        }
        return war.unreadable.FirstOrDefault()
            ?? questions
                .Where(question => question.breaksWar)
                .SelectMany(question => heard(() => question.ask(war), question.GetType().Name))
                .FirstOrDefault()
            ?? Rehearsal.ask(war, data, PathGameData.assetsRoot, onlyFailures: true).FirstOrDefault();
    }

    /// <summary>Runs one check. If a record lacks something that every record should have, a check may fail with an exception. This becomes
    /// a complaint, and the other checks still run.</summary>
    public static List<Complaint> heard(Func<IEnumerable<Complaint>> answers, string question)
    {
        try
        {
            return [.. answers()];
        }
        catch (Exception failure) when (failure is not OutOfMemoryException)
        {
            return [new("the files", question, $"cannot be checked, because something is missing or misspelt: {failure.Message}")];
        }
    }
}
