namespace Orvane.Rules;

public partial class MovementManager;
