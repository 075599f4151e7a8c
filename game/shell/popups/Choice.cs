/*
 * Builds a scrolling list from the given options; a press on a row first leaves the popup and then
 * hands that row's index to choose.
 */
namespace Vantrel.Game;

/// <summary>A list of which the manager chooses one.</summary>
sealed class Choice(string title, string[] options, int chosen, Action<int> choose) : PopupView
{
    const float Highest = 880;

    protected override Node Build()
    {
        var rows = new Rows<Option> { Gap = Space.Tiny };
        rows.Show(options, (row, text, number) =>
        {
            (row.Text, row.Lit) = (text, number == chosen);
            row.Pressed = () =>
            {
                Leave();
                choose(number);
            };
        });
        // The last row has no gap below it, hence the subtraction; a list taller than Highest
        // scrolls.
        float height = options.Length * (Space.Touch + Space.Tiny) - Space.Tiny;
        return new Dialog(title, "", new Scroll { Height = Math.Min(height, Highest), Child = rows });
    }
}
