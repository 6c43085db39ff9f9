using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Cards may contain this effect, but the game never applies it.</summary>
public sealed class SetSuppliedSidesEffect : CardEffect
{
    public List<QV_NationSide>? suppliedSides { get; set; }

    protected override void define(Dictionary<string, object?> record) =>
        suppliedSides = createModelListFromDict<QV_NationSide>(record, "sideIds");

    protected override void updateIdModelsImpl(ScenarioController sc) => Placeholder.resolve(suppliedSides, id => sc.nationSides[id]);
}
