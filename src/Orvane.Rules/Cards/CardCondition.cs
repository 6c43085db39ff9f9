using System.Reflection;
using System.Text;

namespace Orvane.Rules;

/// <summary>A test over the game, made for the side that owns the card. It holds its definition only, changes nothing and is
/// never saved.</summary>
public abstract partial class CardCondition
{
    /// <summary>Tested again while the card is in play.</summary>
    public bool whileCardIsActive { get; set; }

    public virtual bool fromDictionary(Dictionary<string, object?>? parameters) => parameters != null;

    public abstract void updateIdModels(ScenarioController sc);

    public virtual bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) => false;

    /// <summary>For the console: the class, then every property on a line of its own.</summary>
    public override string ToString()
    {
        var text = new StringBuilder("Type = ").AppendLine(GetType().Name);
        foreach (var property in GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance))
            text.Append(property.Name).Append(" = ").AppendLine(property.GetValue(this)?.ToString() ?? "null");
        return text.ToString();
    }
}
