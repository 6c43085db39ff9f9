namespace Orvane.Rules;

public partial class QV_Player : QV_CoreModel;
