namespace Vantrel.Stage;

/// <summary>
/// A list row that was removed while a node in it was pressed or focused. If the list then contains a row with the same
/// text, it has only been rebuilt, and that row replaces the removed one.
/// </summary>
sealed class RemovedRow
{
    readonly Type kind;
    readonly string text,
        name;

    /// <summary>The indexes of the children that lead from the row down to the node.</summary>
    readonly int[] path;

    RemovedRow(Node list, Node row, Node node)
    {
        List = list;
        kind = row.GetType();
        text = LettersOf(row);
        name = row.HasName ? row.Name : "";
        path =
        [
            .. node.Ancestors().Prepend(node).TakeWhile(part => part != row).Select(part => part.ChildIndex).Reverse(),
        ];
    }

    public Node List { get; }

    /// <param name="around">The ancestors that the node had until now, innermost first.</param>
    /// <returns>Null if the node hasn't been removed from any of these ancestors.</returns>
    public static RemovedRow? Of(Node node, Node[] around)
    {
        var row = node.Ancestors().LastOrDefault(node);
        return around.ElementAtOrDefault(Array.IndexOf(around, row) + 1) is { } list ? new(list, row, node) : null;
    }

    /// <summary>
    /// The node that has replaced the removed one; null if the list no longer has the row, or hasn't been rebuilt yet.
    /// </summary>
    public Node? Replacement =>
        RebuiltRow is { } same
            ? path.Aggregate((Node?)same, (node, order) => node?.Children.ElementAtOrDefault(order))
            : null;

    /// <summary>
    /// The row with the same text or, since the text may have changed, with the same name. Null if several rows match,
    /// because it isn't clear which of them is the right one.
    /// </summary>
    Node? RebuiltRow =>
        FindOnly(other => text != "" && LettersOf(other) == text)
        ?? FindOnly(other => name != "" && other.HasName && other.Name == name);

    Node? FindOnly(Func<Node, bool> isSame) =>
        List.Children.Where(other => other.GetType() == kind && isSame(other)).Take(2).ToArray() is [var only]
            ? only
            : null;

    /// <summary>
    /// The letters in a row's text, without digits, since prices and times change. The row's name if it draws its text
    /// itself.
    /// </summary>
    static string LettersOf(Node row) =>
        string.Concat(row.DescendantsAndSelf().SelectMany(TextOf).Where(char.IsLetter)) is not "" and var words ? words
        : row.HasName ? row.Name
        : "";

    static string TextOf(Node part) =>
        part switch
        {
            Label label => label.Text,
            Paragraph paragraph => paragraph.Text,
            _ => "",
        };
}
