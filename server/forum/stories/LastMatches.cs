namespace Vantrel.Server;

/// <summary>Stories about a club's great players who retire at the end of the season.</summary>
sealed class LastMatches(World world) : StoryFinder(world)
{
    /// <summary>The stories are told during this many days before the end of the season.</summary>
    const int LastDays = 5;

    /// <summary>The minimum number of matches that a player has played for his club.</summary>
    const int MinMatches = 60;

    /// <summary>A player is known for his wickets if he has taken one for every so many runs he has made.</summary>
    const int RunsPerWicket = 20;

    const int BaseWorth = 30;
    const int MaxWorth = 75;

    /// <summary>A story is worth one more for each time that the player has played this many matches.</summary>
    const int MatchesPerExtraWorth = 6;

    public override int Topic => ForumTopics.Anything;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Come and see him one last time, if you can.", "Thank you for everything!"],
            ["Even the best book has a last page.", "It'll take two to replace him. We have none."],
            ["There'll never be another like him.", "Look at his record. Then take your hat off."],
            ["Give him the ball! Give him the bat! Give him everything!", "One more for the road!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        long seasonEnd = World.Seasons.End;
        if (seasonEnd - World.Now > LastDays * WorldClock.Day)
            yield break;
        foreach (var player in World.Cricketers)
        {
            // only include players who have reached the age at which everybody retires, because younger ones may stay
            if (PlayerCards.AgeInYears(player, seasonEnd) < PlayerDevelopment.MaxRetirementAge || player.Loan != null)
                continue;
            var figures = FiguresForClub(player);
            if (figures.Matches < MinMatches || World.Clubs.Find(player.ClubId) is not { LeagueId: not 0 } club)
                continue;
            bool hasMatchLeft = World.MatchesAheadOf(club.Id).Any(match => match.IsInLeague);
            if (!hasMatchLeft)
                continue;
            string achievement =
                figures.Wickets * RunsPerWicket > figures.Runs
                    ? Quantity.Of(figures.Wickets, "wicket")
                    : $"{Format.Number(figures.Runs)} runs";
            yield return new()
            {
                Key = $"{player.Id}",
                Worth = Math.Min(MaxWorth, BaseWorth + figures.Matches / MatchesPerExtraWorth),
                Title = $"{player.Name}'s last matches",
                Text =
                    $"He has {achievement} in {figures.Matches} matches for {club.Name}, and retires at the end of the season.",
                MainClub = club,
            };
        }
    }

    /// <summary>A player's statistics from all seasons with his current club.</summary>
    Figures FiguresForClub(Cricketer player)
    {
        var earlierSeasons = World.PlayerBooks.Find(player.Id)?.Seasons ?? [];
        var seasonsForClub = earlierSeasons.FindAll(season => season.ClubId == player.ClubId);
        return Figures.Sum(seasonsForClub.Select(season => season.Figures).Append(player.Season));
    }
}
