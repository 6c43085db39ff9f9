namespace Orvane.Rules;

public partial class NationRelation;
