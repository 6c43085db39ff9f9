using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>This kind is read with its card, but never applied.</summary>
public sealed class SetSuppliedSidesEffect : CardEffect
{
    public List<QV_NationSide>? suppliedSides { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        suppliedSides = createModelListFromDict<QV_NationSide>(record, "sideIds");

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(suppliedSides, id => sc.nationSides[id]);
}
