namespace Vantrel.Stage;

/// <summary>A row that has gone from its list while the keys were on something in it. Another one that says the same is the same row, drawn anew.</summary>
sealed class LostRow(Node list, Node row, Node focused)
{
    readonly Type kind = row.GetType();
    readonly string words = Words(row);

    /// <summary>The way from the row down to what had the keys.</summary>
    readonly int[] way = [.. focused.Ancestors().Prepend(focused).TakeWhile(node => node != row).Select(node => node.Order).Reverse()];

    /// <summary>What stands in its place now; null: the list hasn't that row any more, or not yet.</summary>
    public Node? Successor => list.Children.FirstOrDefault(other => words != "" && other.GetType() == kind && Words(other) == words) is { } same
        ? way.Aggregate((Node?)same, (node, order) => node?.Children.ElementAtOrDefault(order))
        : null;

    /// <summary>Figures are left out: prices and times go on. A row that draws its words itself is known by its name.</summary>
    static string Words(Node row) =>
        string.Concat(row.All().OfType<Label>().SelectMany(label => label.Text).Where(char.IsLetter)) is not "" and var words ? words
        : row.Named ? row.Name : "";
}
