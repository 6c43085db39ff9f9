namespace Orvane.Rules;

/// <summary>Brings a transporter with its load onto the map.</summary>
public partial class AddUnitTransporterEffect : CardEffect
{
    public AddUnitTransporterEffect()
    {
        activeUntilPhase = GamePhaseType.Reinforcements;
        possibleTargetTypes = [CardEffectTargetType.Units];
    }

    public QV_NationSide? side { get; set; }
    public QV_Unit? transporter { get; set; }
    public List<QV_Unit>? loadedUnits { get; set; }
    public LocationSelection? destination { get; set; }
}
