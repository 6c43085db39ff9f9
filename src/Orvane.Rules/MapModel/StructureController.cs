namespace Orvane.Rules;

public class StructureController() : ModelRegistry<QV_Structure>("structures")
{
    /// <summary>The structure selected on the map.</summary>
    public QV_Structure? currentSelected { get; set; }
    public List<QV_Structure> toList => [.. this];

    public QV_Structure? withUnit(QV_Unit? unit)
    {
        foreach (var structure in this)
            if (structure.contains(unit))
                return structure;
        return null;
    }

    public void addStructure(QV_Structure? structure)
    {
        if (structure != null)
            register(structure);
    }

    public override void reset()
    {
        base.reset();
        currentSelected = null;
    }

    public void fusionAnchorUnitStacks()
    {
        foreach (var structure in this)
            structure.fusionAnchorUnitStacks();
    }

    // An entry without a name comes from a save. A save must not create a structure that the scenario no longer has.
    protected override QV_Structure? create(Guid id, Dictionary<string, object?> entry) =>
        isLaidOver && !entry.ContainsKey("name") ? null : new(id);

    public override void updateIdModels(ScenarioController sc)
    {
        var homes = sc.regions.byStructure();
        foreach (var structure in this)
            structure.updateIdModels(sc, homes.GetValueOrDefault(structure.id));
    }
}
