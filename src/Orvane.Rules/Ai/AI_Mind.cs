namespace Orvane.Rules;

public partial class AI_Mind;
