namespace Orvane.Rules;

public partial class SideDestinationArea;
