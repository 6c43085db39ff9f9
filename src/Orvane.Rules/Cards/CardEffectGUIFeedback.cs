namespace Orvane.Rules;

public partial class CardEffectGUIFeedback;
