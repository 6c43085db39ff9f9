namespace Orvane.App;

/// How much a face tells of a unit, and how large it is for that.
enum UnitForm
{
    /// Counter, name, strength, morale, moves and steps: 116 x 148.
    Tile,

    /// Counter, name, attack and defence; a price belongs below: 116 x 164.
    ForSale,

    /// Counter, name and steps: 104 x 106.
    Small,

    /// The counter alone: 48 x 46.
    Counter,

    /// Name and steps beside a small counter: 50 high.
    Line,

    /// As it stands in a battle, with the strength that counts there: 133 x 89.
    Battle,
}
