namespace Vantrel.Server;

/// <summary>Stories about clubs that have won many matches in a row, and their next opponents.</summary>
sealed class WinningRuns(World world) : StoryFinder(world)
{
    const int First = 6;
    const int Step = 5;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["I hardly dare write it down.", "Long may it last, and thanks to all who played."],
            ["It ends. It always ends. But not today.", "The longer it gets, the nearer the end. That's arithmetic."],
            ["Send somebody who can stop us.", "I see no reason to stop."],
            ["The next one's ours, too!", "Who wants to be next?!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["May the best side win!", "We're next, and we're looking forward to it."],
            ["We're next. I've read nicer sentences.", "Every run ends. I'd like to be there when it does."],
            ["It ends with us.", "They haven't met us in this form yet."],
            ["We'll stop them! You read it here first!", "At last, somebody worth beating!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from match in today.Matches
        where match.WinnerId > 0
        let club = ClubOf(match.WinnerId)
        let won = World
            .MatchesPlayedBy(club.Id)
            .Where(one => one.LeagueId != 0)
            .TakeWhile(one => one.WinnerId == club.Id)
            .Count()
        where won == First || won > First && won % Step == 0
        let next = World.MatchesAheadOf(club.Id).FirstOrDefault(one => one.LeagueId != 0)
        where next != null
        let other = ClubOf(next.OpponentOf(club.Id))
        select new Story(
            $"{club.Id} {won} {today.Season}",
            25 + 4 * won,
            club,
            $"{won} in a row. Who'll stop {club.Name}?",
            $"{club.Name} have won their last {won} league matches. Next they meet {other.Name}.",
            other
        );
}
