/*
 * Looks back at the finished season on the first day of a new one, and yields a story for each
 * league whose leading run-scorer and leading wicket-taker have the same club. Both come from one
 * set of figures that is ranked twice. Only one club appears in such a story, so no rival answers
 * it.
 */
namespace Vantrel.Server;

/// <summary>Stories about clubs with both the top run-scorer and the top wicket-taker of their league.</summary>
sealed class BestOfBoth(World world) : StoryFinder(world)
{
    /// <summary>
    /// Division 1 gives 60, as the loss already applies once there. Division 6 gives 40, and
    /// division 7 gives 36, which is below StoryPublisher.MinWorth without a bonus.
    /// </summary>
    const int BaseWorth = 64;

    /// <summary>A story is worth this much less for each division further down.</summary>
    const int LossPerDivision = 4;

    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Well done!", "And everybody else fielded their socks off."],
            ["Remind me what we need the others for.", "The rest of the side also turned up."],
            ["That's how you build a team.", "The rest of the league is welcome to take notes."],
            ["Most runs AND most wickets!", "Same again next season, please!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        // On other days the sequence is empty. StoryPublisher allows more stories on this day than
        // on others.
        if (!today.IsFirstOfSeason)
            yield break;
        foreach (var league in World.Leagues.Where(league => !league.IsOfNewcomers))
        {
            // The new season has already begun, so the figures wanted are those of the one before.
            // They are put in a list because both rankings go through them.
            var players = World.Statistics.CollectFigures(league, today.Season - 1).ToList();
            var playersByRuns = TopPlayers.RankByRuns(players);
            var playersByWickets = TopPlayers.RankByWickets(players);
            // Either ranking can be empty, and the first entries are read below.
            if (playersByRuns.Count == 0 || playersByWickets.Count == 0)
                continue;
            var batsman = playersByRuns[0];
            var bowler = playersByWickets[0];
            // Also skips the league if the club no longer exists.
            if (batsman.ClubId != bowler.ClubId || World.Clubs.Find(batsman.ClubId) is not { } club)
                continue;
            int runs = batsman.Figures.Runs;
            int wickets = bowler.Figures.Wickets;
            // One player may lead both rankings. He is then named once, and the last sentence
            // speaks of him alone.
            string text =
                batsman.PlayerId == bowler.PlayerId
                    ? $"{batsman.Name} made {runs} runs and took {wickets} wickets: nobody did better in {league.TitleInText}. He played for {club.Name}."
                    : $"{batsman.Name} made {runs} runs and {bowler.Name} took {wickets} wickets: nobody did better in {league.TitleInText}. "
                        + $"Both played for {club.Name}.";
            // The season in the key is the new one, not the one described, but it still tells each
            // year's story of a league apart.
            yield return new()
            {
                Key = $"{league.Id} {today.Season}",
                Worth = BaseWorth - LossPerDivision * league.Division,
                Title = $"Most runs and most wickets, both for {club.Name}",
                Text = text,
                MainClub = club,
            };
        }
    }
}
