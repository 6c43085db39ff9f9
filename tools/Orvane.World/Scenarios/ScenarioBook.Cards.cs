namespace Orvane.World.Scenarios;

partial class ScenarioBook
{
    readonly List<Record> cards = [];

    /// <summary>A card with its texts, which are found under keys made from its name.</summary>
    public Record addCard(string side, string name, string phases, string usage, Record[] effects, Record? rules = null)
    {
        string key = "Card_" + name.Replace(" ", "").Replace("'", "");
        Record card = new()
        {
            ["id"] = names.declare("card", name),
            ["name"] = name,
            ["sideId"] = this.side(side),
            ["description"] = key,
            ["mainEffectDescription"] = key + "_Effect",
            ["stampImage"] = $"{slug(name)}.png",
            ["mainUsage"] = "CMU_" + usage,
            ["discardMode"] = "DiscNormal",
            ["playablePhases"] = Map.MapPlan.list(phases),
        };
        if (rules != null) foreach (var (rule, value) in rules) card[rule] = value;
        for (int i = 0; i < effects.Length; i++) effects[i]["id"] = names.id("effect", $"{name}/{i}");
        card["effects"] = effects;
        cards.Add(card);
        return card;
    }

    public static Record effect(string kind, Record parameters) => new() { ["type"] = "CE_" + kind, ["effectParameters"] = parameters };
}
