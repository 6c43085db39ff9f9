namespace Orvane.Rules;

/// <summary>Methods that filter the deck. Each returns a new deck and does not change this one.</summary>
public sealed partial class QV_CardDeck
{
    public QV_CardDeck withEffect(CardEffectType type, bool onlyActive) => where(card => card.hasEffect(type, onlyActive));

    public QV_CardDeck withoutEffect(CardEffectType type, bool onlyActive) => where(card => card.hasNoEffectOfType(type, onlyActive));

    public QV_CardDeck withSide(QV_NationSide? side) => where(card => side != null && side.Equals(card.side));

    public QV_CardDeck withoutSide(QV_NationSide? side) => where(card => side != null && !side.Equals(card.side));

    public QV_CardDeck withPlayability(bool playable) => where(card => card.isPlayable == playable);

    public QV_CardDeck withoutTutorial() => where(card => !card.tutorial);

    public QV_CardDeck drawable() => where(card => card is { canBeDrawn: true, inHand: false, isActive: false });

    public QV_CardDeck forcedPlayCards => where(card => card is { isPlayable: true, playedUponDrawRule: true });
    public QV_CardDeck forcedDrawCards => where(card => card is { canBeDrawn: true, forceDrawOnTurn: true });

    public bool hasPlayableCards => pCards.Exists(card => card.isPlayable);
    public bool hasForcedPlayCards => pCards.Exists(card => card is { isPlayable: true, playedUponDrawRule: true });
    public int drawableCount => pCards.Count(card => card.canBeDrawn);
    public int purchasableCount => pCards.Count(card => card.canBePurchased);

    QV_CardDeck where(Predicate<QV_Card> kept) => new(pCards.FindAll(kept));
}
