namespace Orvane.Rules;

/// <summary>Every living unit stands in exactly one place: a slot, a structure, a transport or a pool.</summary>
public partial class ScenarioController
{
    /// <summary>Takes the units from wherever they stand and puts them there as one new stack. Carried units go along.</summary>
    public void place(QV_UnitStack units, RegionAnchorUnit slot) => throw new NotImplementedException();

    /// <summary>Returns the units that the structure did not accept; they stay where they were.</summary>
    public QV_UnitStack place(QV_UnitStack units, QV_Structure structure) => throw new NotImplementedException();

    /// <summary>Returns the units that the transporter refused; they stay where they were.</summary>
    public QV_UnitStack place(QV_UnitStack units, QV_Unit transporter) => throw new NotImplementedException();

    /// <summary>Takes the units off the map: back to the force pool when they can be bought, else out of the game.</summary>
    public void placeInPool(QV_UnitStack units) => throw new NotImplementedException();

    /// <summary>Looks at the whole game and names every unit that stands nowhere, or in two places. Empty when all is well.</summary>
    public List<string> checkPlaces() => throw new NotImplementedException();
}
