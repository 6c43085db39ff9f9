namespace Orvane.Rules;

public sealed class FriendlyFireEffect : CardEffect
{
    public FriendlyFireEffect() => canBeAppliedInBattle = true;
}
