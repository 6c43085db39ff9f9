namespace Orvane.Rules;

public abstract partial class QV_Phase;
