using Orvane.Rules;
using Orvane.Rules.Checks;

namespace Orvane.World.Checks;

/// <summary>Checks the file `store.json` of a scenario, if there is one. With an unknown age the scenario would
/// be on none of the store's pages.</summary>
sealed class ShelfWords : ShippedQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war, GameFiles game)
    {
        string path = Path.Combine(war.folder, Store.Shelf.ownWords);
        if (!File.Exists(path))
            yield break;
        if (ParserUtil.load(path) is not { } words)
            yield return new(Store.Shelf.ownWords, "the file", ParserUtil.faultIn(path));
        else if (words.text("category") is { } category && words.word<StoreProductCategory>("category") == default)
            yield return new(
                Store.Shelf.ownWords,
                "category",
                $"says {category}, which is none{Spelling.hint(category, Enum.GetNames<StoreProductCategory>())}"
            );
    }
}

/// <summary>Checks that the scenario's folder has the scenario's name, because the game looks for its pictures there.</summary>
sealed class OwnFolder : ShippedQuestion
{
    public override IEnumerable<Complaint> ask(ScenarioFiles war, GameFiles game)
    {
        if (war.scenario.text("name") is { } name && name != war.name)
            yield return new("scenario.json", name, $"is not the name of its folder, {war.name}");
    }
}
