namespace Vantrel.Server;

/// <summary>Stories about players who have made thousands of runs or taken hundreds of wickets for one club.</summary>
sealed class Milestones(World world) : StoryFinder(world)
{
    /// <summary>The milestones in runs. For bowlers, each wicket counts as ten runs.</summary>
    static readonly int[] marks = [3000, 6000, 10_000, 15_000, 20_000, 25_000, 30_000];

    const int RunsPerWicket = 10;

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } =
        new(
            ["All of them for us. Thank you!", "And every single one counted."],
            ["We're going to need a longer scorecard.", "Somebody has to do the work."],
            ["There are players, and then there's him.", "Name one of yours who's done that."],
            ["And there's more to come!", "How many more?! I say thousands!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var played = today.Matches.SelectMany(match => match.ClubIds).Select(ClubOf);
        foreach (var player in played.SelectMany(club => club.PlayerIds).Select(id => World.Cricketers[id]))
        {
            if (player.Season.Matches == 0 || player.Loan != null)
                continue;
            var earlier = World.PlayerBooks.Find(player.Id)?.Seasons.FindAll(season => season.ClubId == player.ClubId);
            if (earlier == null)
                continue;
            int runs = earlier.Sum(season => season.Figures.Runs);
            int wickets = earlier.Sum(season => season.Figures.Wickets);
            var club = ClubOf(player.ClubId);
            // this also finds milestones that were passed earlier in the season, but no story is published twice
            if (PassedBy(runs + player.Season.Runs) is var passed && passed > PassedBy(runs))
                yield return new(
                    $"runs {player.Id} {marks[passed - 1]}",
                    36 + 9 * passed,
                    club,
                    $"{player.Name}: {Format.Number(marks[passed - 1])} runs for one club",
                    $"He's {AgeOf(player)}, and has made them all for {club.Name}."
                );
            if (
                PassedBy(RunsPerWicket * (wickets + player.Season.Wickets)) is var taken
                && taken > PassedBy(RunsPerWicket * wickets)
            )
                yield return new(
                    $"wickets {player.Id} {marks[taken - 1]}",
                    36 + 11 * taken,
                    club,
                    $"{player.Name}: {Format.Number(marks[taken - 1] / RunsPerWicket)} wickets for one club",
                    $"He's {AgeOf(player)}, and has taken them all for {club.Name}."
                );
        }
    }

    static int PassedBy(int runs) => marks.Count(mark => runs >= mark);
}
