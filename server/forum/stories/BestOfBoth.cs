namespace Vantrel.Server;

/// <summary>Stories about clubs with both the top run-scorer and the top wicket-taker of their league.</summary>
sealed class BestOfBoth(World world) : StoryFinder(world)
{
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
        if (!today.IsFirstOfSeason)
            yield break;
        foreach (var league in World.Leagues.Where(league => !league.IsOfNewcomers))
        {
            var all = World.Statistics.Of(league, today.Season - 1).ToList();
            if (TopPlayers.ByRuns(all) is not [var bat, ..] || TopPlayers.ByWickets(all) is not [var ball, ..])
                continue;
            if (bat.ClubId != ball.ClubId || World.Clubs.Find(bat.ClubId) is not { } club)
                continue;
            string who =
                bat.PlayerId == ball.PlayerId
                    ? $"{bat.Name} made {bat.Figures.Runs} runs and took {ball.Figures.Wickets} wickets, more than anybody else"
                    : $"{bat.Name} made {bat.Figures.Runs} runs and {ball.Name} took {ball.Figures.Wickets} wickets: nobody did better";
            yield return new(
                $"{league.Id} {today.Season}",
                64 - 4 * league.Division,
                club,
                $"Most runs and most wickets, both for {club.Name}",
                $"{who} in {league.TitleInText}. {(bat.PlayerId == ball.PlayerId ? "He plays" : "Both played")} for {club.Name}."
            );
        }
    }
}
