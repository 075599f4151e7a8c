/*
 * Turns the day's wins into forum stories about long winning runs. Find goes through the clubs in
 * today's wins, has CountWinsInARow measure each run, and yields a story only at chosen lengths
 * and only if a league match lies ahead. Starting from today's wins keeps an unchanged run from
 * being told again on a day without a win.
 */
namespace Vantrel.Server;

/// <summary>Stories about clubs that have won many matches in a row, and their next opponents.</summary>
sealed class WinningRuns(World world) : StoryFinder(world)
{
    /// <summary>A story is told after this many wins in a row, and then at each multiple of <see cref="Step"/>.</summary>
    const int MinWins = 6;
    const int Step = 5;

    const int BaseWorth = 25;
    const int WorthPerWin = 4;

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

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var (_, club, _) in today.Wins)
        {
            int wins = CountWinsInARow(club);
            // With these constants, runs of 6, 10, 15 and 20 pass, while 7 to 9 don't.
            bool isRemarkable = wins == MinWins || wins > MinWins && wins % Step == 0;
            if (!isRemarkable)
                continue;
            var nextMatch = World.MatchesAheadOf(club.Id).FirstOrDefault(match => match.LeagueId != 0);
            // Without a next league match, such as after the last round, there is no opponent to
            // name.
            if (nextMatch == null)
                continue;
            var nextOpponent = ClubOf(nextMatch.OpponentOf(club.Id));
            // Worth grows with the run: 6 wins give 25 + 4 * 6 = 49, and 10 give 65.
            yield return new()
            {
                Key = $"{club.Id} {wins} {today.Season}",
                Worth = BaseWorth + WorthPerWin * wins,
                Title = $"{wins} in a row. Who'll stop {club.Name}?",
                Text = $"{club.Name} have won their last {wins} league matches. Next they meet {nextOpponent.Name}.",
                MainClub = club,
                OtherClubs = [nextOpponent],
            };
        }
    }

    /// <summary>
    /// Matches with LeagueId 0 are dropped before counting, so they neither extend nor break a run.
    /// The count stops at the first league match with another WinnerId, so it relies on the latest
    /// match coming first.
    /// </summary>
    int CountWinsInARow(Club club) =>
        World
            .MatchesPlayedBy(club.Id)
            .Where(match => match.LeagueId != 0)
            .TakeWhile(match => match.WinnerId == club.Id)
            .Count();
}
