namespace Orvane.Rules;

public partial class TerrainController : CoreController;
