namespace Vantrel.Server;

/// <summary>The best eleven of a league by what they have done in its season: five who bat, a keeper, and five who bowl.</summary>
static class AllStars
{
    public const string Crest = "logo_all_stars";

    /// <summary>Their teams have numbers of their own, beyond those of the clubs.</summary>
    const int FirstTeam = 3_000_000;

    const int Bowlers = 5;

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
        var played = from one in world.Statistics.Of(league, league.Season)
                     where one.ClubId != against?.Id && world.Cricketers.Find(one.PlayerId) != null
                     let player = world.Cricketers[one.PlayerId]
                     let age = PlayerCards.Age(player, world.Now)
                     select new Candidate(one, Ratings.Batting(player), Ratings.Bowling(player), player.Keeping, player.Experience, age);
        return new() { Id = FirstTeam + league.Id, AllStarPlayers = Choose([.. played], world) };
    }

    /// <summary>The best eleven among those who have played; nobody while there are too few.</summary>
    public static List<AllStarPlayer> Choose(List<Candidate> played, World world)
    {
        if (played.Count == 0) return [];
        var keeper = played.MaxBy(one => one.Keeping * (1 + one.Played.Figures.Runs))!;
        var others = played.Where(one => one != keeper).ToDictionary(one => one.Played);
        var bowlers = Best.OfWickets(others.Values.Select(one => one.Played)).Take(Bowlers).Select(one => others[one]).ToList();
        var batsmen = Best.OfRuns(others.Values.Except(bowlers).Select(one => one.Played))
            .Take(LineupRules.Eleven - 1 - bowlers.Count).Select(one => others[one]).ToList();
        var captain = batsmen.Concat(bowlers).Append(keeper).MaxBy(one => one.Experience);
        return [.. batsmen.Select(one => Show(one, bats: true)), Show(keeper, bats: true), .. bowlers.Select(one => Show(one, bats: false))];

        AllStarPlayer Show(Candidate one, bool bats) => new()
        {
            PlayerId = one.Played.PlayerId,
            PlayerName = one.Played.Name,
            Age = one.Age,
            BatsLeftHanded = world.Cricketers.Find(one.Played.PlayerId) is { IsLeftHanded: true },
            BowlsLeftArm = world.Cricketers.Find(one.Played.PlayerId) is { BowlsLeftArm: true },
            PlayerTeamId = one.Played.ClubId,
            PlayerTeamName = world.Clubs[one.Played.ClubId].Name,
            Ability = (int)(StarParts.Fine * (bats ? one.Batting : one.Bowling)),
            IsCaptain = one == captain,
            IsWicketKeeper = one == keeper,
            PlayerType = bats ? PlayerRole.Batsman : PlayerRole.Bowler,
        };
    }

    /// <summary>Somebody who has played, and what he can do.</summary>
    /// <param name="Batting">In stars, as <paramref name="Bowling"/>.</param>
    /// <param name="Age">In days.</param>
    public sealed record Candidate(Performance Played, float Batting, float Bowling, int Keeping, int Experience, int Age);
}
