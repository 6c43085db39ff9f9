namespace Orvane.Rules;

public partial class BasicResources;
