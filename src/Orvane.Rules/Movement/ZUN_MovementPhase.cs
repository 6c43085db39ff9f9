namespace Orvane.Rules;

public abstract partial class ZUN_MovementPhase : QV_Phase;
