namespace Vantrel.Server;

/// <summary>Converts leagues to the records that pages show.</summary>
static class LeagueCards
{
    const int MessagesShown = 3;

    public static League Create(ClubLeague league, World world) =>
        new()
        {
            Id = league.Id,
            DivisionId = league.Division,
            Name = league.Name,
            ChatBoxId = league.ChatBox,
            Table = Table(league, world),
            AllStarTeam = AllStars.Of(league, world),
        };

    /// <summary>A record with the league's name, but without its table. Null for a club without a league.</summary>
    public static League? CreateWithoutTable(ClubLeague? league) =>
        league == null
            ? null
            : new()
            {
                Id = league.Id,
                Name = league.Name,
                DivisionId = league.Division,
            };

    public static List<LeagueStanding> Table(ClubLeague league, World world)
    {
        HashSet<int> rising =
            league.IsOver && !league.IsOfNewcomers ? [.. world.Pyramid.Moves().Select(move => move.Rises.Id)] : [];
        return
        [
            .. league.Table.Select(
                (standing, i) => Row(league, standing, i + 1, rising.Contains(standing.ClubId), world)
            ),
        ];
    }

    static LeagueStanding Row(ClubLeague league, Standing standing, int place, bool goesUp, World world)
    {
        var club = world.Clubs[standing.ClubId];
        var manager = world.Managers[club.ManagerId];
        return new()
        {
            LeagueId = league.Id,
            Position = place,
            TeamId = club.Id,
            TeamName = club.Name,
            ClubLogoUrl = club.Logo,
            Points = standing.Points,
            NetRunRate = (float)standing.RunRate,
            MatchesPlayed = standing.Played,
            Wins = standing.Won,
            Losses = standing.Lost,
            Ties = standing.Tied,
            LastFiveResults = standing.Form,
            PositionChange = standing.Played > 1 ? place - standing.PreviousPlace : 0,
            IsInPlayoffPlace = !league.IsOfNewcomers && place <= Playoffs.ClubCount,
            IsPromoted = goesUp,
            HasWonPlayoffs = world.Playoffs.Winner(league) == club.Id,
            UserName = manager.Name,
            ProfilePictureUrl = TeamCards.FaceOf(manager),
            ManagerLevel = Reputations.LevelOf(manager),
            IsBot = manager.IsComputer,
            HasCorvalant = world.IsMember(manager),
            IsOnline = manager.IsOnline(world.Clock.Unix),
        };
    }

    /// <summary>
    /// The latest messages in the league's chat. Empty for managers of other leagues, who can't write there.
    /// </summary>
    public static List<ChatEntry> LatestMessages(ClubLeague league, Manager reader, World world) =>
        world.Clubs[reader.ClubId].LeagueId != league.Id
            ? []
            :
            [
                .. world
                    .Chats.MessagesFor(reader, league.ChatBox)
                    .Take(MessagesShown)
                    .Select(message => ChatEndpoints.CreateCard(message, reader, world)),
            ];

    /// <summary>The seasons for which statistics are kept, the current one first.</summary>
    public static List<Season> Seasons(int present) =>
        [.. Enumerable.Range(0, Math.Min(present, Statistics.SeasonsListed + 1)).Select(ago => Season(present - ago))];

    public static Season Season(int number) => new() { Id = number, Name = $"Season {number}" };

    /// <summary>
    /// The matches of a season, grouped by round: all of them if <paramref name="whole"/>, otherwise those around the
    /// current round.
    /// </summary>
    public static List<LeagueMatchDay> FixturesByRound(ClubLeague league, bool whole, World world)
    {
        const int Before = 1;
        const int After = 2;
        return
        [
            .. from match in world.MatchesIn[league.Id]
            where match.Season == league.Season
            where
                whole
                || match.Round >= Math.Min(league.RoundsPlayed, league.AllRounds - 1) - Before
                    && match.Round <= league.RoundsPlayed + After
            group match by match.Round into day
            orderby day.Key
            select new LeagueMatchDay
            {
                Name =
                    day.Key < league.Rounds ? $"Round {day.Key + 1}"
                    : day.Key == league.AllRounds - 1 ? "Final"
                    : "Playoffs",
                StartTimeText = DescribeStart(day.First(), world),
                Matches = [.. day.Select(match => MatchCards.Create(match, world))],
            },
        ];
    }

    static string DescribeStart(ClubMatch match, World world)
    {
        long secondsToStart = world.Clock.UnixOf(match.StartsAt) - world.Clock.Unix;
        return match.Status == MatchStatus.Live ? "Live now"
            : secondsToStart > 0 ? $"In {Quantity.OfWait(secondsToStart)}"
            : Quantity.Ago(-secondsToStart);
    }
}
