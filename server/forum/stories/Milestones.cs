namespace Vantrel.Server;

/// <summary>Stories about players who have made thousands of runs or taken hundreds of wickets for one club.</summary>
sealed class Milestones(World world) : StoryFinder(world)
{
    /// <summary>The milestones in runs. For bowlers, a wicket counts as <see cref="RunsPerWicket"/>.</summary>
    static readonly int[] milestones = [3000, 6000, 10_000, 15_000, 20_000, 25_000, 30_000];

    const int RunsPerWicket = 10;

    const int BaseWorth = 36;
    const int WorthPerRunsMilestone = 9;
    const int WorthPerWicketsMilestone = 11;

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } =
        new(
            ["All of them for us. Thank you!", "And every single one counted."],
            ["We're going to need a longer scorecard.", "Somebody has to do the work."],
            ["There are players, and then there's him.", "Name one of yours who's done that."],
            ["And there's more to come!", "How many more?! I say thousands!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from match in today.Matches
        from clubId in match.ClubIds
        from playerId in ClubOf(clubId).PlayerIds
        from story in Find(World.Cricketers[playerId])
        select story;

    /// <summary>
    /// Finds the milestones that a player has passed this season. Those passed on earlier days are found again, but no
    /// story is published twice.
    /// </summary>
    IEnumerable<Story> Find(Cricketer player)
    {
        if (player.Season.Matches == 0 || player.Loan != null)
            yield break;
        if (World.PlayerBooks.Find(player.Id) is not { } book)
            yield break;
        var earlierSeasons = book.Seasons.FindAll(season => season.ClubId == player.ClubId);
        int runsBefore = earlierSeasons.Sum(season => season.Figures.Runs);
        int wicketsBefore = earlierSeasons.Sum(season => season.Figures.Wickets);

        int reachedByRuns = CountReached(runsBefore + player.Season.Runs);
        if (reachedByRuns > CountReached(runsBefore))
            yield return TellOfRuns(player, reachedByRuns);

        int reachedByWickets = CountReached(RunsPerWicket * (wicketsBefore + player.Season.Wickets));
        if (reachedByWickets > CountReached(RunsPerWicket * wicketsBefore))
            yield return TellOfWickets(player, reachedByWickets);
    }

    /// <param name="reached">The number of milestones that the player has reached.</param>
    Story TellOfRuns(Cricketer player, int reached)
    {
        var club = ClubOf(player.ClubId);
        int runs = milestones[reached - 1];
        return new()
        {
            Key = $"runs {player.Id} {runs}",
            Worth = BaseWorth + WorthPerRunsMilestone * reached,
            Title = $"{player.Name}: {Format.Number(runs)} runs for one club",
            Text = $"He's {AgeOf(player)}, and has made them all for {club.Name}.",
            MainClub = club,
        };
    }

    /// <param name="reached">The number of milestones that the player has reached.</param>
    Story TellOfWickets(Cricketer player, int reached)
    {
        var club = ClubOf(player.ClubId);
        int milestone = milestones[reached - 1];
        return new()
        {
            Key = $"wickets {player.Id} {milestone}",
            Worth = BaseWorth + WorthPerWicketsMilestone * reached,
            Title = $"{player.Name}: {Format.Number(milestone / RunsPerWicket)} wickets for one club",
            Text = $"He's {AgeOf(player)}, and has taken them all for {club.Name}.",
            MainClub = club,
        };
    }

    /// <summary>Returns how many milestones have been reached with this many runs.</summary>
    static int CountReached(int runs) => milestones.Count(milestone => runs >= milestone);
}
