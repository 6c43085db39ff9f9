namespace Orvane.World.Scenarios;

partial class ScenarioBook
{
    readonly List<Record> cards = [];

    /// <summary>Returns the pen that writes the cards of one side.</summary>
    public CardPen pen(string side) => new(this, side);

    public Record addCard(string side, string title, string phases, string use, string text, Record[] effects, Record rules)
    {
        var (name, french) = bothLanguages(title);
        string key = "Card_" + slug(name).Replace('-', '_');
        Record card = new()
        {
            ["id"] = names.declare("card", name),
            ["name"] = name,
            ["sideId"] = this.side(side),
            ["description"] = key,
            ["stampImage"] = $"{slug(name)}.png",
            ["mainUsage"] = "CMU_" + use,
            ["playablePhases"] = Map.MapPlan.list(phases),
        };
        card.take(rules);
        card["effects"] = numbered(effects, name);
        if (rules.GetValueOrDefault("altEffects") is Record[] others) card["altEffects"] = numbered(others, name + " else");
        cards.Add(card);
        texts.add(name, name, french);
        var (english, frenchText) = bothLanguages(text);
        texts.add(key, english, frenchText);
        return card;
    }

    List<Record> numbered(Record[] effects, string card) =>
        [.. effects.Select((effect, i) => new Record { ["id"] = names.id("effect", $"{card}/{i}") }.with(effect))];

    public static (string english, string french) bothLanguages(string text)
    {
        string[] parts = text.Split(" | ");
        return parts.Length == 2 ? (parts[0].Trim(), parts[1].Trim()) : throw new InvalidDataException($"one language is missing: {text}");
    }
}
