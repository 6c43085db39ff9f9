namespace Orvane.Rules;

public partial class ZUN_PathFinding;
