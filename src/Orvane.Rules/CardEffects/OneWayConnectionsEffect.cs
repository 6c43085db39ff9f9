namespace Orvane.Rules;

public sealed class OneWayConnectionsEffect : CardEffect;
