namespace Orvane.Rules;

public partial class SideResourcesTension;
