namespace Orvane.Rules.Checks;

/// One question about a scenario. Every class that asks one is found and put to every scenario.
public abstract class ScenarioQuestion
{
    /// What it finds would stop or spoil a war: such a scenario is not even installed.
    public virtual bool breaksWar => false;

    public abstract IEnumerable<Complaint> ask(ScenarioFiles war);
}

public sealed record Complaint(string file, string name, string fault);
