namespace Orvane.App;

/// <summary>How much a face tells of a unit, and how large it is for that.</summary>
enum UnitForm
{
    /// <summary>Counter, name, strength, morale, moves and steps: 116 x 148.</summary>
    Tile,

    /// <summary>Counter, name, attack and defence; a price belongs below: 116 x 164.</summary>
    ForSale,

    /// <summary>Counter, name and steps: 104 x 106.</summary>
    Small,

    /// <summary>The counter alone: 48 x 46.</summary>
    Counter,

    /// <summary>Name and steps beside a small counter: 50 high.</summary>
    Line,

    /// <summary>As it stands in a battle, with the strength that counts there: 133 x 89.</summary>
    Battle,
}
