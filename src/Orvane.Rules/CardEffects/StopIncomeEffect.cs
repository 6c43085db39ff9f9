namespace Orvane.Rules;

/// <summary>Read with its card, but never applied. The income phase would heed it.</summary>
public sealed class StopIncomeEffect : ZoneEffect
{
    /// <summary>None: every side.</summary>
    public QV_NationSide? targetSide { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        base.define(record);
        targetSide = Placeholder.from<QV_NationSide>(record, "sideId");
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        base.updateIdModelsImpl(sc);
        targetSide = sc.nationSides.registered(targetSide);
    }
}
