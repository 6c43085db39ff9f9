namespace Orvane.App;

/// <summary>The forms in which a unit can be shown. They differ in their size and in how much they show.</summary>
enum UnitForm
{
    /// <summary>Shows the counter, name, strength, morale, move points and strength points. The size is 116 x 148 stage units.</summary>
    Tile,

    /// <summary>Shows the counter, name, attack and defence of a unit for sale. The size is 116 x 128 stage units. If there is a price
    /// below it, the height is 35 units larger.</summary>
    ForSale,

    /// <summary>Shows the counter, name and strength points. The size is 104 x 106 stage units.</summary>
    Small,

    /// <summary>Shows only the counter. The size is 48 x 46 stage units.</summary>
    Counter,

    /// <summary>Shows a small counter, and beside it the name and strength points. The height is 50 stage units.</summary>
    Line,

    /// <summary>Shows a unit in a battle, with the one strength that counts there. The size is 133 x 89 stage units.</summary>
    Battle,
}
