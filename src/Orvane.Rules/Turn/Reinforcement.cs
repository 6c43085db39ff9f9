namespace Orvane.Rules;

public partial class Reinforcement : QV_CoreModel;
