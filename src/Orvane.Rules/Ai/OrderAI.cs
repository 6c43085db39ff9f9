namespace Orvane.Rules;

public partial class OrderAI;
