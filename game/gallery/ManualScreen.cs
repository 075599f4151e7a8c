/*
 * Shows a manual page with one category and two invented questions, under a bar that takes its
 * title and note from that page.
 */
namespace Vantrel.Game;

/// <summary>A part of the game manual with one of its answers unfolded.</summary>
public sealed class ManualScreen : KeyScreen
{
    static readonly GameManualCategory match = new() { id = 5, name = "The match" };

    readonly GameManualCategoryPageView page = new() { Grow = 1 };

    protected override Node Build()
    {
        page.Show(new()
        {
            category = match,
            categories = [match],
            questions =
            [
                new() { question = "What does the powerplay do?", answer = "<p>For one over of the innings both batsmen play a star better.</p>" },
                new() { question = "What happens to a match that I leave before it is over?", answer = "<p>It waits for half an hour.</p>" },
            ],
        }, _ => { });
        // Has to follow Show, because 0 is the index of a question that Show has just supplied.
        page.Unfold(0);
        return new Node { Children = [new Backdrop(), new Column { Children = [Bar(page.Title, page.Note), page] }] };
    }
}
