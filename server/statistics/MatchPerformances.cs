using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// Lists how a player did in each of his matches. If a human manager's club took part, this is stored for some seasons.
/// Other matches are simulated again on request, which takes a moment.
/// </summary>
sealed class MatchPerformances(World world)
{
    /// <summary>The number of matches that are listed if no season is requested.</summary>
    const int DefaultCount = 10;

    /// <summary>Returns a player's statistics for each match, latest first.</summary>
    /// <param name="season">0 for the latest <see cref="DefaultCount"/> matches of all seasons.</param>
    public List<MatchPerformance> ListPerformances(Cricketer player, bool inLeagues, int season = 0)
    {
        var clubIds = ClubsOf(player, season);
        var storedSheets =
            from sheet in clubIds.SelectMany(world.MatchSheetsOf).DistinctBy(sheet => sheet.Id)
            where sheet.IsOfLeague == inLeagues && IsIn(season, sheet.Season)
            select (sheet.StartsAt, Load: new Func<MatchSheet?>(() => sheet));
        var otherMatches =
            from match in clubIds.SelectMany(world.MatchesOf).DistinctBy(match => match.Id)
            where match.Status == MatchStatus.Ended && match.IsInLeague == inLeagues && IsIn(season, match.Season)
            where world.MatchSheets.Find(match.Id) == null
            select (match.StartsAt, Load: new Func<MatchSheet?>(() => Simulate(match)));
        var latestMatches = storedSheets.Concat(otherMatches).OrderByDescending(match => match.StartsAt);

        // a match is only simulated when its turn comes, because that takes time
        var performances =
            from match in latestMatches
            let sheet = match.Load()
            let line = sheet?.Lines.Find(line => line.PlayerId == player.Id)
            where line != null
            select CreatePerformance(sheet, line, clubIds);
        return [.. season == 0 ? performances.Take(DefaultCount) : performances];
    }

    /// <summary>The IDs of the clubs for which a player has played.</summary>
    /// <param name="season">0 for all seasons.</param>
    List<int> ClubsOf(Cricketer player, int season)
    {
        var seasons = world.PlayerBooks.Find(player.Id)?.Seasons ?? [];
        return
        [
            .. seasons
                .Where(kept => !kept.IsTotal && IsIn(season, kept.Season))
                .Select(kept => kept.ClubId)
                .Append(player.ClubId)
                .Distinct(),
        ];
    }

    /// <param name="wantedSeason">0 for all seasons.</param>
    static bool IsIn(int wantedSeason, int season) => wantedSeason == 0 || season == wantedSeason;

    /// <summary>Stores all players' statistics for a match, if a human manager's club took part.</summary>
    public void RecordMatch(ClubMatch match, Scorecard scorecard)
    {
        if (world.IsHumanClub(match.HomeId) || world.IsHumanClub(match.AwayId))
            world.MatchSheets.Add(CreateSheet(match, scorecard));
    }

    public void RemoveBefore(int season)
    {
        foreach (var sheet in world.MatchSheets.Where(sheet => sheet.Season < season).ToList())
            world.MatchSheets.Remove(sheet);
    }

    MatchSheet? Simulate(ClubMatch match) =>
        world.ClubMatches.ScorecardOf(match) is { } scorecard ? CreateSheet(match, scorecard) : null;

    MatchSheet CreateSheet(ClubMatch match, Scorecard scorecard)
    {
        var first = scorecard.First;
        var second = scorecard.Second;
        return new()
        {
            Id = match.Id,
            Season = match.Season,
            IsOfLeague = match.IsInLeague,
            Kind = match.Kind,
            StartsAt = match.StartsAt,
            HomeId = match.HomeId,
            AwayId = match.AwayId,
            WinnerId = match.WinnerId,
            HomeScore = ScoreOf(match.Home),
            AwayScore = ScoreOf(match.Away),
            HomeBalls = match.Home.Balls,
            AwayBalls = match.Away.Balls,
            Lines = [.. LinesOf(match, first, second), .. LinesOf(match, second, first)],
        };

        static string ScoreOf(Score score) => $"{score.Runs}/{score.Wickets}";
    }

    /// <summary>
    /// Returns the statistics of one side's players. Juniors from the club's school are left out, because their careers
    /// haven't begun.
    /// </summary>
    IEnumerable<PlayerMatchLine> LinesOf(ClubMatch match, MatchInnings own, MatchInnings other) =>
        from batting in own.BattingScoreCard
        let player = world.Cricketers.Find(batting.PlayerId)
        where player != null
        let bowling = other.BowlingScoreCard.Find(record => record.PlayerId == player.Id && record.BallsBowled > 0)
        select new PlayerMatchLine
        {
            PlayerId = player.Id,
            ClubId = own.IsHomeTeam ? match.HomeId : match.AwayId,
            Runs = batting.RunsScored,
            BallsFaced = batting.BallsFaced,
            IsNotOut = batting.IsBatting,
            BattingPower = batting.IsWaiting ? 0 : (int)(StarUnits.Coarse * Ratings.Batting(player)),
            Wickets = bowling?.Wickets ?? 0,
            RunsConceded = bowling?.RunsConceded ?? 0,
            BallsBowled = bowling?.BallsBowled ?? 0,
            BowlingPower = bowling == null ? 0 : (int)(StarUnits.Coarse * Ratings.Bowling(player)),
        };

    /// <param name="clubIds">The clubs that the player has played for. They show which side he was on, because older
    /// sheets don't store it.</param>
    MatchPerformance CreatePerformance(MatchSheet sheet, PlayerMatchLine line, List<int> clubIds) =>
        new()
        {
            Match = CreateMatch(sheet),
            TeamId = line.ClubId > 0 ? line.ClubId : clubIds.Find(id => id == sheet.HomeId || id == sheet.AwayId),
            RunsScored = line.Runs,
            IsNotOut = line.IsNotOut,
            BallsFaced = line.BallsFaced,
            BattingPower = line.BattingPower,
            Wickets = line.Wickets,
            RunsConceded = line.RunsConceded,
            BallsBowled = line.BallsBowled,
            OversBowled = OversOf(line.BallsBowled),
            BowlingPower = line.BowlingPower,
        };

    Match CreateMatch(MatchSheet sheet)
    {
        // the match itself may have been deleted
        var fixture = world.Matches.Find(sheet.Id);
        var match = new Match
        {
            Id = fixture?.Id ?? 0,
            Type = sheet.IsOfLeague ? LeagueMatches.Kind : fixture?.Kind ?? sheet.Kind,
            Status = MatchStatus.Ended,
            HasMatchStarted = true,
            StartTime = world.Clock.UnixOf(sheet.StartsAt),
            WinnerTeamId = sheet.WinnerId,
            HomeTeamScore = sheet.HomeScore,
            AwayTeamScore = sheet.AwayScore,
            HomeTeamOvers = OversOf(sheet.HomeBalls),
            AwayTeamOvers = OversOf(sheet.AwayBalls),
        };
        if (fixture != null)
            MatchCards.FillSides(match, fixture, world);
        else
            TeamCards.FillTeams(match, world.Clubs[sheet.HomeId], world.Clubs[sheet.AwayId], world);
        return match;
    }

    static string OversOf(int balls) => balls == 0 ? "" : Format.Overs(balls);
}

/// <summary>
/// All players' statistics for a match, stored under the match's ID, and kept for longer than the match itself.
/// </summary>
sealed class MatchSheet : Entity
{
    public int Season,
        HomeId,
        AwayId,
        WinnerId;
    public bool IsOfLeague;

    /// <summary>The name of the <see cref="MatchKind"/>.</summary>
    public string Kind = Friendlies.Kind;

    /// <summary>When the match started, in world time.</summary>
    public long StartsAt;
    public string HomeScore = "";
    public string AwayScore = "";

    /// <summary>
    /// The number of balls that each side faced; 0 on sheets that were stored before these fields existed.
    /// </summary>
    public int HomeBalls,
        AwayBalls;

    public List<PlayerMatchLine> Lines = [];
}

/// <summary>A player's statistics for a match, and his stars at the time, in twentieths of a star.</summary>
[StoredAs("PlayedLine")]
sealed class PlayerMatchLine
{
    public int PlayerId,
        ClubId,
        Runs,
        BallsFaced;

    [JsonPropertyName("BatPower")]
    public int BattingPower;
    public int Wickets,
        RunsConceded,
        BallsBowled;

    [JsonPropertyName("BallPower")]
    public int BowlingPower;

    /// <summary>Always false on sheets that were stored before this field existed.</summary>
    public bool IsNotOut;
}

sealed partial class World
{
    public MatchPerformances MatchPerformances => field ??= Component<MatchPerformances>();
    public Table<MatchSheet> MatchSheets => field ??= Table<MatchSheet>();
    Index<int, MatchSheet> HomeSheetsOf => field ??= MatchSheets.IndexBy(sheet => sheet.HomeId);
    Index<int, MatchSheet> AwaySheetsOf => field ??= MatchSheets.IndexBy(sheet => sheet.AwayId);

    public List<MatchSheet> MatchSheetsOf(int clubId) => [.. HomeSheetsOf[clubId], .. AwaySheetsOf[clubId]];
}
