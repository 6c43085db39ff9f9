namespace Orvane.Rules.Checks;

/// <summary>One check of a scenario. `ScenarioCheck` finds all classes derived from this one and runs them.</summary>
public abstract class ScenarioQuestion
{
    /// <summary>Whether the faults found would stop or spoil a war. A scenario with such a fault cannot be installed.</summary>
    public virtual bool breaksWar => false;

    public abstract IEnumerable<Complaint> ask(ScenarioFiles war);
}

public sealed record Complaint(string file, string name, string fault);
