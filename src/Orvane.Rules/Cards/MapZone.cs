namespace Orvane.Rules;

public partial class MapZone;
