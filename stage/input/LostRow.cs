namespace Vantrel.Stage;

/// <summary>
/// A list row that was removed while a node in it was pressed or focused. If the list then has a row with the same text, that counts as the same row,
/// rebuilt.
/// </summary>
sealed class LostRow
{
    readonly Type kind;
    readonly string words, name;

    /// <summary>The indexes of the children that lead from the row down to the node.</summary>
    readonly int[] way;

    LostRow(Node list, Node row, Node node)
    {
        (List, kind, words, name) = (list, row.GetType(), Words(row), row.Named ? row.Name : "");
        way = [.. node.Ancestors().Prepend(node).TakeWhile(part => part != row).Select(part => part.Order).Reverse()];
    }

    public Node List { get; }

    /// <param name="around">The ancestors that the node had until now, innermost first.</param>
    /// <returns>Null if there is no list left that has lost a row.</returns>
    public static LostRow? Of(Node node, Node[] around)
    {
        var row = node.Ancestors().LastOrDefault(node);
        return around.ElementAtOrDefault(Array.IndexOf(around, row) + 1) is { } list ? new(list, row, node) : null;
    }

    /// <summary>The node that has replaced the removed one; null if the list no longer has the row, or hasn't been rebuilt yet.</summary>
    public Node? Successor => Same is { } same ? way.Aggregate((Node?)same, (node, order) => node?.Children.ElementAtOrDefault(order)) : null;

    /// <summary>
    /// The row with the same text or, since that may have changed too, with the same name. Null if several rows match, as it can't be known which of
    /// them it was.
    /// </summary>
    Node? Same => Only(other => words != "" && Words(other) == words) ?? Only(other => name != "" && other.Named && other.Name == name);

    Node? Only(Func<Node, bool> isSame) => List.Children.Where(other => other.GetType() == kind && isSame(other)).Take(2).ToArray() is [var only] ? only : null;

    /// <summary>The text of a row without its figures, since prices and times change; the row's name if it draws its text itself.</summary>
    static string Words(Node row) =>
        string.Concat(row.All().SelectMany(TextOf).Where(char.IsLetter)) is not "" and var words ? words
        : row.Named ? row.Name : "";

    static string TextOf(Node part) => part switch { Label label => label.Text, Paragraph paragraph => paragraph.Text, _ => "" };
}
