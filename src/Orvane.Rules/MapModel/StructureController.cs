namespace Orvane.Rules;

public partial class StructureController : CoreController;
