namespace Orvane.Rules;

public sealed class ForbidMovesDiplomacy : CardEffect;
