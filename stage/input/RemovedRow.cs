namespace Vantrel.Stage;

/// <summary>
/// A list row that was removed while a node in it was pressed or focused. If the list then contains a row with the same
/// text, it has only been rebuilt, and that row replaces the removed one.
/// </summary>
sealed class RemovedRow
{
    readonly Type rowType;
    readonly string letters,
        name;

    /// <summary>The indexes of the children that lead from the row down to the node.</summary>
    readonly List<int> path = [];

    RemovedRow(Node list, Node row, Node node)
    {
        List = list;
        rowType = row.GetType();
        letters = GetLetters(row);
        name = GetOwnName(row);
        for (var part = node; part != row; part = part.Parent!)
            path.Insert(0, part.ChildIndex);
    }

    public Node List { get; }

    /// <param name="formerAncestors">The ancestors that the node had until now, innermost first.</param>
    /// <returns>Null if the node hasn't been removed from any of these ancestors.</returns>
    public static RemovedRow? CreateFor(Node node, Node[] formerAncestors)
    {
        var row = node.Ancestors().LastOrDefault(node);
        int listIndex = row == node ? 0 : Array.IndexOf(formerAncestors, row) + 1;
        var list = formerAncestors.ElementAtOrDefault(listIndex);
        return list == null ? null : new(list, row, node);
    }

    /// <summary>
    /// Finds the node that has replaced the removed one. Returns null if the list no longer has the row, or hasn't been
    /// rebuilt yet.
    /// </summary>
    public Node? FindReplacement()
    {
        var node = FindRebuiltRow();
        foreach (int childIndex in path)
            node = node?.Children.ElementAtOrDefault(childIndex);
        return node;
    }

    /// <summary>
    /// Finds the row with the same text or, since the text may have changed, with the same name. Returns null if
    /// several rows match, because it isn't clear which of them is the right one.
    /// </summary>
    Node? FindRebuiltRow()
    {
        Node? row = null;
        if (letters != "")
            row = FindOnlyRow(other => GetLetters(other) == letters);
        if (row == null && name != "")
            row = FindOnlyRow(other => GetOwnName(other) == name);
        return row;
    }

    Node? FindOnlyRow(Func<Node, bool> isSame)
    {
        var matches = List.Children.Where(row => row.GetType() == rowType && isSame(row)).Take(2).ToArray();
        return matches.Length == 1 ? matches[0] : null;
    }

    /// <summary>
    /// The letters in a row's text, without digits, since prices and times change. The row's name if it draws its text
    /// itself.
    /// </summary>
    static string GetLetters(Node row)
    {
        string letters = string.Concat(row.DescendantsAndSelf().SelectMany(GetText).Where(char.IsLetter));
        return letters == "" ? GetOwnName(row) : letters;
    }

    static string GetOwnName(Node row) => row.HasName ? row.Name : "";

    static string GetText(Node node) =>
        node switch
        {
            Label label => label.Text,
            Paragraph paragraph => paragraph.Text,
            _ => "",
        };
}
