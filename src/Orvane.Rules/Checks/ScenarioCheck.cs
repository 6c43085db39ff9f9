namespace Orvane.Rules.Checks;

/// <summary>Puts all questions about a scenario: whoever writes one hears
/// everything at once, whoever installs one only what would break a war.</summary>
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

    /// <summary>The answers to one question after the other.</summary>
    public static IEnumerable<List<Complaint>> answers(ScenarioFiles war, string assets)
    {
        yield return war.unreadable;
        // Half a scenario would only raise questions about the other half.
        if (war.unreadable.Count > 0)
            yield break;
        bool isSound = true;
        foreach (var question in questions)
        {
            var complaints = heard(() => question.ask(war), question.GetType().Name);
            isSound &= complaints.Count == 0;
            yield return complaints;
        }
        // Whatever a question has found, the game would find again in its own words.
        if (isSound)
            yield return Rehearsal.ask(war, Path.Combine(Path.GetTempPath(), "orvane-check"), assets);
    }

    /// <summary>The first fault for which the scenario cannot be played; null when it can.</summary>
    /// <param name="data">The folder that holds its "Scenarios", as the program's own data do.</param>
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

    /// <summary>Questions rely on what every record has; where it is missing, the others are still to be heard.</summary>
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
