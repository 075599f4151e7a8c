namespace Vantrel.Server;

/// <summary>Stories about matches in which the bottom club of a table has beaten the top one.</summary>
sealed class Upsets(World world) : StoryFinder(world)
{
    /// <summary>In earlier rounds, the table doesn't mean much yet.</summary>
    const int FirstRound = 6;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["A day like this makes up for a lot.", "The table looks a little kinder now."],
            ["I had to read the result twice.", "The table had suggested otherwise."],
            ["The table's upside down, that's all.", "Beating the best is what we're here for."],
            ["Now we'll win the lot!", "Top of the table, did you say?!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["They were better today. It's good for the league.", "Well played! We had no answer."],
            ["That's the trouble with being top: everybody notices.", "I had a post ready for the other result."],
            ["We're still the better side.", "Look at the table, not the result."],
            ["We'll get them back for this!", "One off day! One!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var (match, winner, loser) in today.Wins.Where(win => win.Match.Round >= FirstRound))
        {
            var league = World.Leagues[match.LeagueId];
            // the table only knows the places from before the latest round, and the qualifiers have two rounds a day
            bool isInLatestRound = match.Round == league.RoundsPlayed - 1;
            if (!isInLatestRound)
                continue;
            var table = league.Table;
            int? winnersPlace = table.Find(standing => standing.ClubId == winner.Id)?.PreviousPlace;
            int? losersPlace = table.Find(standing => standing.ClubId == loser.Id)?.PreviousPlace;
            if (winnersPlace != table.Count || losersPlace != 1)
                continue;
            yield return new()
            {
                Key = $"{match.Id}",
                Worth = 52,
                Title = $"Last beats first in {LeagueNameOf(match)}",
                Text = $"{winner.Name} were bottom of the table, {loser.Name} top. {FormatResult(match)}",
                MainClub = winner,
                OtherClubs = [loser],
            };
        }
    }
}
