using System.Reflection;
using System.Text;

namespace Orvane.Rules;

/// <summary>A condition of a card, tested for the side that owns the card. It changes nothing and has no state to save.</summary>
public abstract partial class CardCondition
{
    /// <summary>Whether the condition must stay true while the card is in play.</summary>
    public bool whileCardIsActive { get; set; }

    public virtual bool fromDictionary(Dictionary<string, object?>? parameters) => parameters != null;

    public abstract void updateIdModels(ScenarioController sc);

    public virtual bool evaluate(QV_NationSide? cardSide, ScenarioController sc, BattleController? bc) => false;

    /// <summary>For the developers' console: the name of the class, then one line for each property.</summary>
    public override string ToString()
    {
        var text = new StringBuilder("Type = ").AppendLine(GetType().Name);
        foreach (var property in GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance))
            text.Append(property.Name).Append(" = ").AppendLine(property.GetValue(this)?.ToString() ?? "null");
        return text.ToString();
    }
}
