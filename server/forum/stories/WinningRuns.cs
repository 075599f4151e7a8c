namespace Vantrel.Server;

/// <summary>Stories about clubs that have won many matches in a row, and their next opponents.</summary>
sealed class WinningRuns(World world) : StoryFinder(world)
{
    const int First = 6, Step = 5;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } = new(
        ["I hardly dare to write it down.", "Long may it last, and thanks to all who played."],
        ["It ends. It always ends. But not today.", "The longer it gets, the nearer its end. That's arithmetic."],
        ["Bring somebody who can stop us.", "I see no reason why it should end."],
        ["And the next one is ours, too!", "Who wants to be next?!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["May the better side win!", "Somebody has to be next. We look forward to it."],
        ["We are next. I have read nicer sentences.", "Every run ends. I'd like to be there when it does."],
        ["It ends on our match day.", "They haven't met us yet, not as we play now."],
        ["We'll stop them! You read it here first!", "At last somebody worth beating!"]);

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from match in today.Matches
        where match.WinnerId > 0
        let club = ClubOf(match.WinnerId)
        let won = World.MatchesPlayedBy(club.Id).Where(one => one.LeagueId != 0).TakeWhile(one => one.WinnerId == club.Id).Count()
        where won == First || won > First && won % Step == 0
        let next = World.MatchesAheadOf(club.Id).FirstOrDefault(one => one.LeagueId != 0)
        where next != null
        let other = ClubOf(next.OpponentOf(club.Id))
        select new Story(
            $"{club.Id} {won} {today.Season}", 25 + 4 * won, club, $"{won} in a row. Who stops {club.Name}?",
            $"{club.Name} have won their last {won} league matches. Next they meet {other.Name}.", other);
}
