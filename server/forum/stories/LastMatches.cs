namespace Vantrel.Server;

/// <summary>Stories about great players of a club who retire at the end of the season.</summary>
sealed class LastMatches(World world) : StoryFinder(world)
{
    const int DaysBefore = 5, ManyMatches = 60;

    public override int Topic => ForumTopics.Anything;

    public override Remarks OwnRemarks { get; } = new(
        ["See him one last time, if you can.", "Thank you for everything!"],
        ["Even the best book has a last page.", "It takes two to replace him. We have none."],
        ["There won't be another like him. There never was.", "Look at his figures, and take your hat off."],
        ["Give him the ball! Give him the bat! Give him everything!", "One more hundred, for the road!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        long end = World.Seasons.End;
        if (end - World.Now > DaysBefore * WorldClock.Day) yield break;
        // at that age everybody retires
        foreach (var player in World.Cricketers.Where(player => PlayerCards.AgeInYears(player, end) >= Careers.MaxRetirementAge && player.Loan == null))
        {
            var earlier = World.PlayerBooks.Find(player.Id)?.Seasons.FindAll(season => season.ClubId == player.ClubId) ?? [];
            var all = Figures.Sum(earlier.Select(season => season.Figures).Append(player.Season));
            if (all.Matches < ManyMatches || World.Clubs.Find(player.ClubId) is not { LeagueId: not 0 } club) continue;
            string done = all.Wickets * 20 > all.Runs ? Quantity.Of(all.Wickets, "wicket") : $"{Format.Number(all.Runs)} runs";
            yield return new(
                $"{player.Id}", Math.Min(75, 30 + all.Matches / 6), club, $"{player.Name}'s last matches",
                $"He has played {all.Matches} times for {club.Name}: {done}. When the season ends, he retires.");
        }
    }
}
