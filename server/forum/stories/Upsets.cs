namespace Vantrel.Server;

/// <summary>Stories about matches in which the last of a table has beaten the first.</summary>
sealed class Upsets(World world) : StoryFinder(world)
{
    const int FirstRounds = 6;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } = new(
        ["A day like this makes up for many.", "The table will look kinder tomorrow. A little."],
        ["I had to read the result twice.", "The table suggested otherwise."],
        ["The table has it upside down.", "This is where we belong. The rest will follow."],
        ["Now we win the lot!", "First, did you say?!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["They were better today. It's good for the league.", "Well played! We had no answer."],
        ["The top of a table is a good place to fall from.", "I had a post ready for the other result."],
        ["We're still better.", "Look at the table, not the result."],
        ["We'll get them back for this!", "One off day! One!"]);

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
            $"{match.Id}", 52, club, $"Last beats first in {LeagueOf(club)}",
            $"{club.Name} were bottom of the table, {other.Name} top. {Result(match)}", other);
}
