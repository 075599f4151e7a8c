namespace Vantrel.Look;

/// <summary>A short list of cards in two columns. When the items change, the cards are reused.</summary>
public sealed class TwoColumnList<TCard> : Grid
    where TCard : Node, new()
{
    public TwoColumnList() => Columns = 2;

    public void Show<T>(IEnumerable<T> items, Action<TCard, T> fill)
    {
        int count = 0;
        foreach (var item in items)
        {
            var card = (TCard)(count < Children.Count ? Children[count] : Add(new TCard()));
            card.Active = true;
            fill(card, item);
            count++;
        }
        foreach (var card in Children.Skip(count))
            card.Active = false;
    }
}
