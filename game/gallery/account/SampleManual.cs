/*
 * Supplies one category of the game manual with its questions and answers. Match wraps the single
 * category object and a list of questions in a new document on each read. The same category serves
 * as the open one and as the only entry in the list of categories, so the two agree in id and
 * name.
 */
namespace Vantrel.Game;

/// <summary>Sample data for the game manual.</summary>
static class SampleManual
{
    /// <summary>
    /// Kept in a field so that both places in Match get this very object, and a page can find the
    /// open category in the list.
    /// </summary>
    static readonly GameManualCategory match = new() { Id = 5, Name = "The match" };

    public static GameManualCategoryData Match =>
        new()
        {
            Category = match,
            Categories = [match],
            Questions =
            [
                new()
                {
                    // Questions are plain text, answers are HTML paragraphs; a new answer should
                    // keep that form.
                    Question = "What does the powerplay do?",
                    Answer = "<p>For one over of the innings, both batsmen are a star better.</p>",
                },
                new()
                {
                    Question = "What happens if I leave a match before it's over?",
                    Answer = "<p>It waits for half an hour.</p>",
                },
                new()
                {
                    Question = "Who decides the toss?",
                    Answer = "<p>A coin. You say beforehand what you'll do if you win it.</p>",
                },
                new()
                {
                    Question = "Why did my best bowler get so few overs?",
                    Answer = "<p>Nobody bowls more than four of twenty.</p>",
                },
                new()
                {
                    Question = "Does the pitch matter?",
                    Answer = "<p>A green one helps seam, a crumbling one spin, a flat one the batsmen.</p>",
                },
                new()
                {
                    Question = "What is form?",
                    Answer = "<p>How well a player has been doing. It raises or lowers his stars.</p>",
                },
                new() { Question = "What if it's a tie?", Answer = "<p>In the league, both sides get a point.</p>" },
            ],
        };
}
