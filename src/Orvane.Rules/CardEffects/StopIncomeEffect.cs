namespace Orvane.Rules;

/// <summary>This kind is read with its card, but never applied. If it were, the income phase would take it into account.</summary>
public sealed class StopIncomeEffect : ZoneEffect
{
    /// <summary>The side that would get no income. Null for all sides.</summary>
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
