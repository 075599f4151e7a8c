namespace Vantrel.Server;

/// <summary>Stories about a club's great players who retire at the end of the season.</summary>
sealed class LastMatches(World world) : StoryFinder(world)
{
    const int DaysBefore = 5;
    const int ManyMatches = 60;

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
        long end = World.Seasons.End;
        if (end - World.Now > DaysBefore * WorldClock.Day)
            yield break;
        // only include players who have reached the age at which everybody retires, because younger ones may stay
        foreach (
            var player in World.Cricketers.Where(player =>
                PlayerCards.AgeInYears(player, end) >= PlayerDevelopment.MaxRetirementAge && player.Loan == null
            )
        )
        {
            var earlier = World.PlayerBooks.Find(player.Id)?.Seasons.FindAll(season => season.ClubId == player.ClubId)
                ?? [];
            var all = Figures.Sum(earlier.Select(season => season.Figures).Append(player.Season));
            if (all.Matches < ManyMatches || World.Clubs.Find(player.ClubId) is not { LeagueId: not 0 } club)
                continue;
            string done =
                all.Wickets * 20 > all.Runs ? Quantity.Of(all.Wickets, "wicket") : $"{Format.Number(all.Runs)} runs";
            yield return new(
                $"{player.Id}",
                Math.Min(75, 30 + all.Matches / 6),
                club,
                $"{player.Name}'s last matches",
                $"He has {done} in {all.Matches} matches for {club.Name}, and retires at the end of the season."
            );
        }
    }
}
