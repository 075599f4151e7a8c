namespace Vantrel.Server;

/// <summary>Stories about two clubs that are level on points at the top of a league near the end of a season.</summary>
sealed class TitleRaces(World world) : StoryFinder(world)
{
    const int RoundsLeft = 3;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Whoever wins, it's been a fine season.", "We're concentrating on our own matches. Mostly."],
            [
                "I'd been hoping for a quiet finish.",
                "If it stays like this, it's down to net run rate. I'd rather have the points.",
            ],
            ["It'll be us.", "Nice of them to keep up."],
            ["I can't wait!", "All or nothing! Preferably all!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["May the best side win. I hope it's us.", "It's good to have somebody to keep us on our toes."],
            [
                "Second would be nice, too. I'm practising saying that.",
                "All we need is a slip. Ideally one who can catch.",
            ],
            ["They've been top for long enough.", "Look at the table again when it's over."],
            ["We've nearly got them!", "One slip, {hero}, and we're there!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from league in World.Leagues
        where
            !league.IsOfNewcomers
            && league.RoundsLeft == RoundsLeft
            && today.Matches.Exists(match => match.LeagueId == league.Id)
        let first = league.Table[0]
        let second = league.Table[1]
        where first.Points == second.Points
        select new Story(
            $"{league.Id} {today.Season}",
            48,
            ClubOf(first.ClubId),
            $"{RoundsLeft} rounds left, and level at the top",
            $"{ClubOf(first.ClubId).Name} and {ClubOf(second.ClubId).Name} have {first.Points} points each in {league.TitleInText}. "
                + Behind(league, first.Points),
            ClubOf(second.ClubId)
        );

    string Behind(ClubLeague league, int points)
    {
        var third = league.Table[2];
        int gap = points - third.Points;
        return gap > 2
            ? $"Third place is {gap} points behind."
            : $"{ClubOf(third.ClubId).Name} are {(gap == 0 ? "level, too" : $"{Quantity.Of(gap, "point")} behind")}.";
    }
}
