/*
 * Reports leagues whose top two clubs have the same points with a fixed number of rounds to go.
 * Find picks the leagues at that stage that had a match today, compares the first two rows of the
 * table, and lets DescribeThirdPlace add a sentence on whether a third club is still in the race.
 * The order of the table decides which of the two is the main club.
 */
namespace Vantrel.Server;

/// <summary>Stories about two clubs that are level on points at the top of a league near the end of a season.</summary>
sealed class TitleRaces(World world) : StoryFinder(world)
{
    /// <summary>The stories are told when this many rounds are left in the season.</summary>
    const int RoundsLeft = 3;

    /// <summary>A club that is further behind can't catch up with a single win.</summary>
    const int PointsPerWin = 2;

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

    /// <summary>
    /// These are plain strings, so "{hero}" is passed on as written and not filled in here.
    /// </summary>
    public override Remarks OtherRemarks { get; } =
        new(
            ["May the best side win. I hope it's us.", "It's good to have somebody to keep us on our toes."],
            [
                "Second would be nice, too. I'm practising saying that.",
                "All we need is a slip. Ideally one who can catch.",
            ],
            ["They're only top on net run rate.", "Look at the table again when it's over."],
            ["We've nearly got them!", "One slip, {hero}, and we're there!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        // Compares the league's own count of rounds left with the constant of the same name.
        foreach (var league in World.Leagues.Where(league => !league.IsOfNewcomers && league.RoundsLeft == RoundsLeft))
        {
            // The count of rounds left stays the same between rounds, so this ties the story to a
            // day on which the league has played.
            bool hasPlayedToday = today.Matches.Exists(match => match.LeagueId == league.Id);
            int points = league.Table[0].Points;
            if (!hasPlayedToday || league.Table[1].Points != points)
                continue;
            var first = ClubOf(league.Table[0].ClubId);
            var second = ClubOf(league.Table[1].ClubId);
            yield return new()
            {
                Key = $"{league.Id} {today.Season}",
                Worth = 48,
                Title = $"{RoundsLeft} rounds left, and level at the top",
                Text =
                    $"{first.Name} and {second.Name} have {points} points each in {league.TitleInText}. {DescribeThirdPlace(league, points)}",
                MainClub = first,
                OtherClubs = [second],
            };
        }
    }

    /// <summary>
    /// Needs a table of at least three clubs, in order of points, so that the gap isn't negative.
    /// </summary>
    string DescribeThirdPlace(ClubLeague league, int topPoints)
    {
        var third = league.Table[2];
        string name = ClubOf(third.ClubId).Name;
        int gap = topPoints - third.Points;
        // With the leaders on 20 points, a third club on 17 is 3 behind and stays unnamed; one on
        // 18 is named as 2 behind, and one on 20 as level.
        if (gap > PointsPerWin)
            return $"Third place is {gap} points behind.";
        return gap == 0 ? $"{name} are level, too." : $"{name} are {Quantity.Of(gap, "point")} behind.";
    }
}
