namespace Orvane.Rules;

public abstract partial class CardEffect : QV_CoreModel;
