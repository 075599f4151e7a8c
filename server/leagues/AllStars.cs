namespace Vantrel.Server;

/// <summary>
/// Chooses the best eleven players of a league by their statistics for the current season: five batsmen, a keeper and
/// five bowlers.
/// </summary>
static class AllStars
{
    public const string Crest = "logo_all_stars";

    /// <summary>
    /// The team ID of a league's all-stars is this number plus the league's ID. All clubs have lower IDs.
    /// </summary>
    const int FirstTeamId = 3_000_000;

    const int BowlerCount = 5;

    public static string NameOf(ClubLeague league) => $"{league.Name} All-stars";

    /// <summary>The league whose all-stars have this team ID, or null if the ID belongs to a club.</summary>
    public static ClubLeague? LeagueOf(int teamId, World world) => world.Leagues.Find(teamId - FirstTeamId);

    /// <summary>
    /// The players of the all-stars in a match. Those who can't play are replaced by players of the away club, which
    /// represents the all-stars.
    /// </summary>
    public static List<Cricketer> PlayersIn(ClubMatch match, World world)
    {
        var stars = match
            .AllStarIds.Select(world.Cricketers.Find)
            .OfType<Cricketer>()
            .Where(star => star.StudiesUntil == 0);
        var replacements = world.EligiblePlayersOf(world.Clubs[match.AwayId]);
        return [.. stars.Union(replacements).Take(LineupRules.Eleven)];
    }

    /// <summary>
    /// The current all-stars of a league. They have no players until the first matches of the season are over.
    /// </summary>
    /// <param name="against">A club whose players are left out, or null.</param>
    public static AllStarTeam ChooseTeam(ClubLeague league, World world, Club? against = null)
    {
        var candidates = new List<Candidate>();
        foreach (var performance in world.Statistics.CollectFigures(league, league.Season))
        {
            bool isOpponent = performance.ClubId == against?.Id;
            if (!isOpponent && world.Cricketers.Find(performance.PlayerId) is { } player)
                candidates.Add(CreateCandidate(player, performance, world));
        }
        return new() { Id = FirstTeamId + league.Id, AllStarPlayers = Choose(candidates, world) };
    }

    static Candidate CreateCandidate(Cricketer player, Performance performance, World world) =>
        new(
            performance,
            Ratings.Batting(player),
            Ratings.Bowling(player),
            player.Keeping,
            player.Experience,
            PlayerCards.AgeInDays(player, world.Now)
        );

    /// <summary>
    /// Chooses the best eleven of the players who have statistics for this season. Empty if there are none.
    /// </summary>
    public static List<AllStarPlayer> Choose(List<Candidate> played, World world)
    {
        if (played.Count == 0)
            return [];
        var keeper = played.MaxBy(candidate => candidate.Keeping * (1 + candidate.Performance.Figures.Runs))!;
        var others = played.Where(candidate => candidate != keeper).ToDictionary(candidate => candidate.Performance);

        var bestWithBall = TopPlayers.RankByWickets(others.Keys).Take(BowlerCount).ToList();
        int batsmanCount = LineupRules.Eleven - 1 - bestWithBall.Count;
        var bestWithBat = TopPlayers.RankByRuns(others.Keys.Except(bestWithBall)).Take(batsmanCount).ToList();

        var bowlers = bestWithBall.ConvertAll(performance => others[performance]);
        var batsmen = bestWithBat.ConvertAll(performance => others[performance]);
        var captain = batsmen.Concat(bowlers).Append(keeper).MaxBy(candidate => candidate.Experience);
        return
        [
            .. batsmen.Select(candidate => CreateMember(candidate, isBatsman: true)),
            CreateMember(keeper, isBatsman: true),
            .. bowlers.Select(candidate => CreateMember(candidate, isBatsman: false)),
        ];

        AllStarPlayer CreateMember(Candidate candidate, bool isBatsman)
        {
            var card = CreateCard(candidate, isBatsman, world);
            card.IsCaptain = candidate == captain;
            card.IsWicketKeeper = candidate == keeper;
            return card;
        }
    }

    static AllStarPlayer CreateCard(Candidate candidate, bool isBatsman, World world)
    {
        var performance = candidate.Performance;
        // null if he has left the game since the match
        var player = world.Cricketers.Find(performance.PlayerId);
        float stars = isBatsman ? candidate.Batting : candidate.Bowling;
        return new()
        {
            PlayerId = performance.PlayerId,
            PlayerName = performance.Name,
            Age = candidate.Age,
            CountryId = player?.CountryId ?? 0,
            BatsLeftHanded = player is { IsLeftHanded: true },
            BowlsLeftArm = player is { BowlsLeftArm: true },
            PlayerTeamId = performance.ClubId,
            PlayerTeamName = world.Clubs[performance.ClubId].Name,
            ScaledStars = (int)(StarUnits.Fine * stars),
            Role = isBatsman ? PlayerRole.Batsman : PlayerRole.Bowler,
        };
    }

    /// <summary>A player who has played this season.</summary>
    /// <param name="Batting">In stars, like <paramref name="Bowling"/>.</param>
    /// <param name="Age">In days.</param>
    public sealed record Candidate(
        Performance Performance,
        float Batting,
        float Bowling,
        int Keeping,
        int Experience,
        int Age
    );
}
