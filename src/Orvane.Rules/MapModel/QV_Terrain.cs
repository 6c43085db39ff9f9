namespace Orvane.Rules;

public partial class QV_Terrain : QV_CoreModel;
