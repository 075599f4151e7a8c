namespace Vantrel.Game;

/// <summary>Lets the manager choose one of many options.</summary>
/// <param name="selectedIndex">The index of the option that is currently selected. -1 if there is none.</param>
/// <param name="choose">Called with the index of the chosen option.</param>
sealed class ChoicePopup(string title, string[] options, int selectedIndex, Action<int> choose) : PopupView
{
    /// <summary>The number of options that are visible above the selected one when the popup opens.</summary>
    const int RowsAbove = 4;

    protected override Node Build()
    {
        var rows = new Rows<DropdownItem> { Gap = Space.Tiny };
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
        var list = new ScrollView { Grow = 1, Child = rows };
        Screen!.Defer(() =>
        {
            list.ScrollOffset = (selectedIndex - RowsAbove) * (Space.Touch + Space.Tiny);
            if (rows[selectedIndex] is { } row)
                Screen.Focus.Set(row);
        });
        return new Dialog(title, "", list);
    }
}
