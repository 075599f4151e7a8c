namespace Vantrel.Game;

/// <summary>Lets the manager choose one of many options.</summary>
/// <param name="selectedIndex">The index of the option that is currently selected. -1 if there is none.</param>
/// <param name="choose">Called with the index of the chosen option.</param>
sealed class ChoicePopup(string title, string[] options, int selectedIndex, Action<int> choose) : PopupView
{
    /// <summary>The number of options that are visible above the selected one when the popup opens.</summary>
    const int RowsAbove = 4;

    readonly Rows<DropdownItem> rows = new() { Gap = Space.Tiny };
    readonly ScrollView list = new() { Grow = 1 };

    protected override Node Build()
    {
        rows.Show(options, (row, text, index) =>
        {
            row.Text = text;
            row.IsSelected = index == selectedIndex;
            row.Pressed = () =>
            {
                ClosePopup();
                choose(index);
            };
        });
        list.Add(rows);
        Screen!.Defer(() => GoTo(selectedIndex));
        return new Dialog(title, "", list);
    }

    void GoTo(int index, bool? byKey = null)
    {
        list.ScrollOffset = (index - RowsAbove) * (Space.Touch + Space.Tiny);
        if (rows[index] is { } row)
            Screen!.Focus.Set(row, byKey);
    }

    /// <summary>A letter leads to the next option that begins with it.</summary>
    protected override bool OnKey(KeyPress key)
    {
        if (key.Letter is not { } letter)
            return base.OnKey(key);
        var indexes = Enumerable.Range(0, options.Length).ToList();
        var matches = indexes.FindAll(index => char.ToUpperInvariant(options[index].FirstOrDefault()) == letter);
        if (matches.Count == 0)
            return true;
        int focusedIndex = indexes.FindIndex(index => rows[index] is { IsFocused: true });
        int next = matches.FirstOrDefault(index => index > focusedIndex, defaultValue: matches[0]);
        GoTo(next, byKey: true);
        return true;
    }
}
