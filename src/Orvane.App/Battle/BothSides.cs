namespace Orvane.App;

/// <summary>Two objects of the same type, one for the attacker and one for the defender.</summary>
sealed class BothSides<T>
    where T : class
{
    T? attacker,
        defender;

    public T this[BattleRole role]
    {
        get => (role == BattleRole.Attacker ? attacker : defender)!;
        set
        {
            if (role == BattleRole.Attacker)
                attacker = value;
            else
                defender = value;
        }
    }

    public IEnumerable<T> all => new[] { attacker, defender }.OfType<T>();
}
