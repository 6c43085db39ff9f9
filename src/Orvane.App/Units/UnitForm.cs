namespace Orvane.App;

/// <summary>The forms in which a unit can be shown. They differ in their size and in how much they show.</summary>
enum UnitForm
{
    /// <summary>Counter, name, strength, morale, moves and strength points: 116 x 148.</summary>
    Tile,

    /// <summary>Counter, name, attack and defence: 116 x 128. A price below adds 35.</summary>
    ForSale,

    /// <summary>Counter, name and strength points: 104 x 106.</summary>
    Small,

    /// <summary>Only the counter: 48 x 46.</summary>
    Counter,

    /// <summary>Name and strength points next to a small counter: 50 high.</summary>
    Line,

    /// <summary>The face in a battle, with the strength that counts there: 133 x 89.</summary>
    Battle,
}
