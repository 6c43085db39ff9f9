namespace Orvane.Rules;

/// <summary>What one side gains when a unit is eliminated. A negative amount is a loss.</summary>
public class UnitEliminationGains(QV_NationSide? side = null, BasicResources? resources = null)
{
    BasicResources? held = resources;

    public QV_NationSide? side { get; private set; } = side;

    public BasicResources resources => held ?? new();

    /// <summary>Adds a gain of the same side. Gains of other sides are ignored.</summary>
    public UnitEliminationGains add(UnitEliminationGains? gains)
    {
        if (gains is not { side: { } other, held: { } gained } || !other.Equals(side))
            return this;
        held ??= new();
        held.income += gained.income;
        held.victoryPoints += gained.victoryPoints;
        return this;
    }

    public Dictionary<string, object?> toDictionary() =>
        new()
        {
            ["goldGain"] = resources.income,
            ["vpGain"] = resources.victoryPoints,
            ["sideId"] = (side?.id ?? Guid.Empty).ToString(),
        };

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        held = new(ParserUtil.getInt32FromDict(dictionary, "goldGain", 0), ParserUtil.getInt32FromDict(dictionary, "vpGain", 0));
        side = new(ParserUtil.getGuidFromDict(dictionary, "sideId", Guid.Empty));
        return true;
    }

    public void updateIdModels(ScenarioController? sc)
    {
        if (sc != null && side != null)
            side = sc.nationSides[side.id];
    }

    public override string ToString() => $"[UnitEliminationGains: side={side}, resources={resources}]";
}
