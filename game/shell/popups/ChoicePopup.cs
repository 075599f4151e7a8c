namespace Vantrel.Game;

sealed class ChoicePopup(string title, string[] options, int chosen, Action<int> choose) : PopupView
{
    /// <summary>The number of options that are visible above the selected one when the popup opens.</summary>
    const int RowsAbove = 4;

    protected override Node Build()
    {
        var rows = new Rows<DropdownItem> { Gap = Space.Tiny };
        rows.Show(options, (row, text, number) =>
        {
            row.Text = text;
            row.IsSelected = number == chosen;
            row.Pressed = () =>
            {
                ClosePopup();
                choose(number);
            };
        });
        var list = new ScrollView { Grow = 1, Child = rows };
        Screen!.Defer(() =>
        {
            list.ScrollOffset = (chosen - RowsAbove) * (Space.Touch + Space.Tiny);
            if (rows[chosen] is { } row)
                Screen.Focus.Set(row);
        });
        return new Dialog(title, "", list);
    }
}
