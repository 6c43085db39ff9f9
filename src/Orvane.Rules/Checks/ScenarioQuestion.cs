namespace Orvane.Rules.Checks;

/// <summary>One question about a scenario. Every class that asks one is found and put to every scenario.</summary>
public abstract class ScenarioQuestion
{
    /// <summary>What it finds would stop or spoil a war: such a scenario is not even installed.</summary>
    public virtual bool breaksWar => false;

    public abstract IEnumerable<Complaint> ask(ScenarioFiles war);
}

public sealed record Complaint(string file, string name, string fault);
