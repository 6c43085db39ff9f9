namespace Orvane.Rules;

/// Read with its card, but never applied. The income phase would heed it.
public sealed class StopIncomeEffect : ZoneEffect
{
    /// None: every side.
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
