namespace Orvane.Rules;

public sealed partial class QV_CardDeck
{
    public QV_Card? getRandomCard() => throw new NotImplementedException();
    public void shuffle() => throw new NotImplementedException();

    /// <summary>Shuffles the top cards only.</summary>
    public void shuffleEnd(int nLast) => throw new NotImplementedException();

    /// <summary>The card at index i moves to newOrder[i].</summary>
    public void reorder(List<int> newOrder) => throw new NotImplementedException();

    /// <summary>The same among the top cards, as many as the order names.</summary>
    public void reorderEnd(List<int> newOrder) => throw new NotImplementedException();

    public void updateIdModels(ScenarioController? sc) => throw new NotImplementedException();
}
