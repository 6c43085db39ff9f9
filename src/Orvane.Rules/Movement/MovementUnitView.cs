namespace Orvane.Rules;

public partial class MovementUnitView;
