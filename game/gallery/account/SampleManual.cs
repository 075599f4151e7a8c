namespace Vantrel.Game;

/// <summary>Sample data for a category of the game manual.</summary>
static class SampleManual
{
    static readonly GameManualCategory match = new() { Id = 5, Name = "The match" };

    public static GameManualCategoryData Match => new()
    {
        Category = match,
        Categories = [match],
        Questions =
        [
            new() { Question = "What does the powerplay do?", Answer = "<p>For one over of the innings both batsmen play a star better.</p>" },
            new() { Question = "What happens to a match that I leave before it is over?", Answer = "<p>It waits for half an hour.</p>" },
            new() { Question = "Who decides the toss?", Answer = "<p>A coin. You say beforehand what you do when it falls for you.</p>" },
            new() { Question = "Why did my best bowler get so few overs?", Answer = "<p>Nobody bowls more than four of twenty.</p>" },
            new() { Question = "Does the pitch matter?", Answer = "<p>A green one helps pace, a crumbling one spin, a flat one the batters.</p>" },
            new() { Question = "What is form?", Answer = "<p>How a player has done lately. It adds to his stars, or takes from them.</p>" },
            new() { Question = "How does a tie end?", Answer = "<p>In the league both sides get a point.</p>" },
        ],
    };
}
