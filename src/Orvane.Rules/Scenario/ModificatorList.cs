namespace Orvane.Rules;

public partial class ModificatorList;
