namespace Orvane.Rules;

/// <summary>The theatres of the scenario. They are not saved.</summary>
public class TheaterController() : ModelRegistry<QV_Theater>("theatres")
{
    public QV_Theater? this[string name] => this.FirstOrDefault(theater => theater.name == name);
    public List<QV_Theater> this[QV_Region? region] => [.. this.Where(theater => theater.contains(region))];

    protected override QV_Theater create(Guid id, Dictionary<string, object?> entry) => new(id);

    public override Dictionary<string, object?> toDictionary() => [];

    public override void updateIdModels(ScenarioController sc)
    {
        foreach (var theater in this)
            theater.updateIdModels(sc);
    }
}
