namespace Orvane.Rules;

/// <summary>Cards may contain this effect, but the game never applies it. If it did, the income phase would take the effect into
/// account.</summary>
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
