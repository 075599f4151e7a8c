namespace Vantrel.Server;

/// <summary>The best eleven of a league by what they have done in its season: five who bat, a keeper, and five who bowl.</summary>
static class AllStars
{
    public const string Crest = "logo_38";

    /// <summary>Their teams have numbers of their own, beyond those of the clubs.</summary>
    const int FirstTeam = 3_000_000;

    const int Batsmen = 5, Bowlers = 5, AbilityOfAStar = 200;

    public static string NameOf(ClubLeague league) => $"All-stars {league.Name}";

    /// <summary>The league whose all-stars have this number; null for a club's.</summary>
    public static ClubLeague? LeagueOf(int teamId, World world) => world.Leagues.Find(teamId - FirstTeam);

    /// <summary>Who plays for them in a match. The club that leads them stands in for those who can't.</summary>
    public static List<Cricketer> In(LeagueMatch match, World world) =>
    [
        .. match.AllStarIds.Select(world.Cricketers.Find).OfType<Cricketer>().Where(star => star.StudiesUntil == 0)
            .Union(world.ReadyOf(world.Clubs[match.AwayId])).Take(LineupRules.Eleven),
    ];

    /// <summary>Without players before the first matches are over.</summary>
    /// <param name="against">Players of this club don't play for them.</param>
    public static AllStarTeam Of(ClubLeague league, World world, Club? against = null)
    {
        var played = world.Statistics.Of(league, league.Season).Where(one => world.Cricketers.Find(one.PlayerId) != null && one.ClubId != against?.Id).ToList();
        if (played.Count == 0) return new();

        var keeper = played.MaxBy(one => Keeping(one) * (1 + one.Figures.Runs))!;
        var bowlers = Best.OfWickets(played.Where(one => one != keeper)).Take(Bowlers).ToList();
        var batsmen = Best.OfRuns(played.Where(one => one != keeper && !bowlers.Contains(one))).Take(Batsmen).ToList();
        int captain = batsmen.Concat(bowlers).Append(keeper).MaxBy(one => world.Cricketers[one.PlayerId].Experience).PlayerId;
        return new()
        {
            Id = FirstTeam + league.Id,
            AllStarPlayers = [.. batsmen.Select(one => Show(one, bats: true)), Show(keeper, bats: true), .. bowlers.Select(one => Show(one, bats: false))],
        };

        int Keeping(Performance one) => world.Cricketers[one.PlayerId].Keeping;

        AllStarPlayer Show(Performance one, bool bats)
        {
            var player = world.Cricketers[one.PlayerId];
            return new()
            {
                PlayerId = one.PlayerId,
                PlayerName = one.Name,
                PlayerTeamId = one.ClubId,
                PlayerTeamName = world.Clubs[one.ClubId].Name,
                Ability = (int)(AbilityOfAStar * (bats ? Ratings.Batting(player) : Ratings.Bowling(player))),
                IsCaptain = one.PlayerId == captain,
                IsWicketKeeper = one == keeper,
                PlayerType = bats ? "BATSMAN" : "BOWLER",
            };
        }
    }
}
