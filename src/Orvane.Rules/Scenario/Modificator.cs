namespace Orvane.Rules;

public partial class Modificator;
