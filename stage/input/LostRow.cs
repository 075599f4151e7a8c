namespace Vantrel.Stage;

/// <summary>A row that has gone from its list while pointer or keys were on something in it. Another one that says the same is the same row, drawn anew.</summary>
sealed class LostRow
{
    readonly Type kind;
    readonly string words, name;

    /// <summary>The way from the row down to that.</summary>
    readonly int[] way;

    LostRow(Node list, Node row, Node node)
    {
        (List, kind, words, name) = (list, row.GetType(), Words(row), row.Named ? row.Name : "");
        way = [.. node.Ancestors().Prepend(node).TakeWhile(part => part != row).Select(part => part.Order).Reverse()];
    }

    public Node List { get; }

    /// <param name="around">What the node lay in until now, from the inside out.</param>
    /// <returns>Null: all of it has gone.</returns>
    public static LostRow? Of(Node node, Node[] around)
    {
        var row = node.Ancestors().LastOrDefault(node);
        return around.ElementAtOrDefault(Array.IndexOf(around, row) + 1) is { } list ? new(list, row, node) : null;
    }

    /// <summary>What stands in its place now; null: the list hasn't that row any more, or not yet.</summary>
    public Node? Successor => Same is { } same ? way.Aggregate((Node?)same, (node, order) => node?.Children.ElementAtOrDefault(order)) : null;

    /// <summary>
    /// What it says can have changed too: then it is known by a name that no other row has. Where several say the same, nobody knows which of them it was.
    /// </summary>
    Node? Same => Only(other => words != "" && Words(other) == words) ?? Only(other => name != "" && other.Named && other.Name == name);

    Node? Only(Func<Node, bool> isSame) => List.Children.Where(other => other.GetType() == kind && isSame(other)).Take(2).ToArray() is [var only] ? only : null;

    /// <summary>Figures are left out: prices and times go on. A row that draws its words itself is known by its name.</summary>
    static string Words(Node row) =>
        string.Concat(row.All().SelectMany(TextOf).Where(char.IsLetter)) is not "" and var words ? words
        : row.Named ? row.Name : "";

    static string TextOf(Node part) => part switch { Label label => label.Text, Paragraph paragraph => paragraph.Text, _ => "" };
}
