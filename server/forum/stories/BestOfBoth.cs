namespace Vantrel.Server;

/// <summary>Stories about clubs that have both the player with the most runs and the one with the most wickets in their league.</summary>
sealed class BestOfBoth(World world) : StoryFinder(world)
{
    public override int Topic => ForumTopics.Records;

    public override Remarks OwnRemarks { get; } = new(
        ["Well done!", "And the other nine fielded for them."],
        ["Eleven is a nice number. Fewer would do.", "I won't say what the rest did."],
        ["That's how you build a team.", "The league can thank us for the lesson."],
        ["Read it again: the most of both!", "Now do it again!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        if (!today.IsFirstOfSeason) yield break;
        foreach (var league in World.Leagues.Where(league => !league.IsOfNewcomers))
        {
            var all = World.Statistics.Of(league, today.Season - 1).ToList();
            if (TopPlayers.ByRuns(all) is not [var bat, ..] || TopPlayers.ByWickets(all) is not [var ball, ..]) continue;
            if (bat.ClubId != ball.ClubId || World.Clubs.Find(bat.ClubId) is not { } club) continue;
            string who = bat.PlayerId == ball.PlayerId ? $"{bat.Name} made {bat.Figures.Runs} runs and took {ball.Figures.Wickets} wickets: the most of both"
                : $"{bat.Name} made {bat.Figures.Runs} runs and {ball.Name} took {ball.Figures.Wickets} wickets: nobody had more";
            yield return new(
                $"{league.Id} {today.Season}", 64 - 4 * league.Division, club, $"Most runs and most wickets: both {club.Name}",
                $"{who} in {league.TitleInText}. {(bat.PlayerId == ball.PlayerId ? "He plays" : "Both played")} for {club.Name}.");
        }
    }
}
