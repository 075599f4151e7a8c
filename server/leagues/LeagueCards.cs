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
            Table = CreateTable(league, world),
            AllStarTeam = AllStars.ChooseTeam(league, world),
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

    public static List<LeagueStanding> CreateTable(ClubLeague league, World world)
    {
        bool arePromotionsKnown =
            !league.IsOfNewcomers && (league.IsOver || world.Pyramid.PromotesAllInPlayoffs(league));
        HashSet<int> promotedIds = arePromotionsKnown ? [.. world.Pyramid.PromotedWith(league)] : [];
        return
        [
            .. league.Table.Select(
                (standing, i) => CreateRow(league, standing, i + 1, promotedIds.Contains(standing.ClubId), world)
            ),
        ];
    }

    /// <summary>Says how far a club is from a better or a worse part of the table, such as promotion.</summary>
    public static string DescribeOutlook(Club club, ClubLeague league, World world)
    {
        var table = CreateTable(league, world);
        var zoneOf = league.IsOfNewcomers
            ? LeagueZones.OfQualifier(league.Level)
            : LeagueZones.OfDivision(league.Division);
        return LeagueZones.DescribeOutlook(table.Find(row => row.TeamId == club.Id)!, table, zoneOf);
    }

    /// <summary>Describes a club's place in the table, its results, and its manager.</summary>
    /// <param name="isPromoted">Whether the club's place is enough to go up. Where this depends on the playoffs, it is
    /// only known once the league is over.</param>
    static LeagueStanding CreateRow(ClubLeague league, Standing standing, int place, bool isPromoted, World world)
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
            PositionChange = league.PlaceChangeOf(club.Id),
            IsInPlayoffPlace = !league.IsOfNewcomers && place <= Playoffs.ClubCount,
            IsPromoted = isPromoted,
            HasWonPlayoffs = world.Playoffs.WinnerIdOf(league) == club.Id,
            UserName = manager.Name,
            ProfilePictureUrl = TeamCards.FaceOf(manager, world),
            ManagerLevel = Reputations.LevelOf(manager),
            IsBot = manager.IsComputer,
            HasCorvalant = world.IsMember(manager),
            IsOnline = manager.IsOnline(world.Clock.Unix),
        };
    }

    /// <summary>
    /// The latest messages in the league's chat. Empty for managers of other leagues, who can't write there.
    /// </summary>
    public static List<ChatEntry> CreateLatestMessages(ClubLeague league, Manager reader, World world)
    {
        if (world.Clubs[reader.ClubId].LeagueId != league.Id)
            return [];
        var messages = world.Chats.MessagesFor(reader, league.ChatBox).Take(MessagesShown);
        return [.. messages.Select(message => ChatEndpoints.CreateCard(message, reader, world))];
    }

    /// <summary>The seasons for which statistics are kept, the current one first.</summary>
    public static List<Season> CreateSeasons(int present)
    {
        int count = Math.Min(present, Statistics.SeasonsListed + 1);
        return [.. Enumerable.Range(0, count).Select(seasonsAgo => CreateSeason(present - seasonsAgo))];
    }

    public static Season CreateSeason(int number) => new() { Id = number, Name = $"Season {number}" };

    /// <summary>
    /// The matches of a season, grouped by round: all of them if <paramref name="whole"/>, otherwise those around the
    /// current round.
    /// </summary>
    public static List<LeagueMatchDay> FixturesByRound(ClubLeague league, bool whole, World world)
    {
        const int RoundsBefore = 1;
        const int RoundsAfter = 2;
        var matches = world.MatchesIn[league.Id].FindAll(match => match.Season == league.Season);
        if (!whole)
        {
            int firstRound = Math.Min(league.RoundsPlayed, league.AllRounds - 1) - RoundsBefore;
            int lastRound = league.RoundsPlayed + RoundsAfter;
            matches = matches.FindAll(match => match.Round >= firstRound && match.Round <= lastRound);
        }
        return
        [
            .. from match in matches
            group match by match.Round into round
            orderby round.Key
            select CreateMatchDay(league, round.Key, [.. round], world),
        ];
    }

    static LeagueMatchDay CreateMatchDay(ClubLeague league, int round, List<ClubMatch> matches, World world) =>
        new()
        {
            Name = NameOfRound(round, league),
            StartTimeText = DescribeStart(matches[0], world),
            Matches = matches.ConvertAll(match => MatchCards.Create(match, world)),
        };

    static string NameOfRound(int round, ClubLeague league)
    {
        if (round < league.Rounds)
            return $"Round {round + 1}";
        return round == league.AllRounds - 1 ? "Final" : "Playoffs";
    }

    static string DescribeStart(ClubMatch match, World world)
    {
        if (match.Status == MatchStatus.Live)
            return "Live now";
        long secondsToStart = world.Clock.UnixOf(match.StartsAt) - world.Clock.Unix;
        return secondsToStart > 0 ? $"In {Quantity.OfWait(secondsToStart)}" : Quantity.Ago(-secondsToStart);
    }
}
