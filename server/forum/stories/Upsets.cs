namespace Vantrel.Server;

/// <summary>Stories about matches in which the bottom club of a table has beaten the top one.</summary>
sealed class Upsets(World world) : StoryFinder(world)
{
    const int FirstRounds = 6;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["A day like this makes up for a lot.", "The table will look a little kinder tomorrow."],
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

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from match in today.Matches
        where match.WinnerId > 0 && match.Round >= FirstRounds
        let table = World.Leagues[match.LeagueId].Table
        let winner = table.Find(standing => standing.ClubId == match.WinnerId)
        let loser = table.Find(standing => standing.ClubId == match.OpponentOf(match.WinnerId))
        where winner?.PreviousPlace == table.Count && loser?.PreviousPlace == 1
        let club = ClubOf(winner.ClubId)
        let other = ClubOf(loser.ClubId)
        select new Story(
            $"{match.Id}",
            52,
            club,
            $"Last beats first in {LeagueOf(club)}",
            $"{club.Name} were bottom of the table, {other.Name} top. {Result(match)}",
            other
        );
}
