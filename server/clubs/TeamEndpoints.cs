namespace Vantrel.Server;

/// <summary>Answers requests for the public page of a club.</summary>
sealed class TeamEndpoints : Endpoints
{
    /// <summary>
    /// The number of matches that makes two clubs rivals, and the number of wins, without any other result, that makes
    /// the loser a "bunny".
    /// </summary>
    const int MinMatchesOfRivals = 2;
    const int WinsAgainstABunny = 3;

    const int MaxRivals = 5;
    const int MaxTransfers = 200;

    /// <summary>The places for which a club gets a trophy: the first three, but only the first among newcomers.</summary>
    const int LastTrophyPlace = 3;
    const int LastTrophyPlaceOfNewcomers = 1;

    public TeamEndpoints(World world)
        : base(world)
    {
        Map((int id) => ApiHelper.GetTeamPage(id)).To(OpenPage);
        Map(ApiHelper.GetTeamRivals).To(ShowRivals);
        Map(ApiHelper.GetClubHistory).To(ShowHistory);
    }

    /// <param name="id">0 for the manager's own club.</param>
    TeamPage OpenPage(Manager manager, int id)
    {
        var club = FindClub(id, manager);
        World.Notices.MarkRead(manager, PageNames.Team, club.Id);
        return CreatePage(club, manager);
    }

    /// <param name="manager">The manager who has opened the page, which also shows what they can do there.</param>
    TeamPage CreatePage(Club club, Manager manager)
    {
        var clubManager = World.Managers[club.ManagerId];
        var page = new TeamPage
        {
            Team = CreateTeam(club, clubManager),
            LeaguePosition = World.Leagues.Find(club.LeagueId)?.PlaceOf(club.Id) ?? 0,
            AchievementsTotal = clubManager.IsComputer
                ? 0
                : World.Achievements.StatesOf(clubManager).Sum(state => state.Collected),
            BlitzFee = QuickMatches.BlitzFee,
            DivisionTrophiesData = LeagueTrophiesOf(club, inFirstDivision: false),
            OtherTrophiesData =
            [
                .. LeagueTrophiesOf(club, inFirstDivision: true),
                .. World.ClubRecords.GetOrCreateBook(club).Trophies.AsEnumerable().Reverse(),
            ],
            ShowSocialTab = true,
            BookmarkId = World.Bookmarks.IdOf(manager, "Team", club.Id),
        };
        if (club.Id == manager.ClubId)
            page.CanChangeRegion = !club.HasChangedRegion;
        else
            AddChallenges(page, ClubOf(manager), club);
        FriendsEndpoints.AddActions(page, manager, clubManager, World);
        return page;
    }

    /// <summary>Describes a club with its strength, its worth and its ground.</summary>
    Team CreateTeam(Club club, Manager clubManager)
    {
        var league = World.Leagues.Find(club.LeagueId);
        var strength = Strength.Of(club, World);
        var worth = NetWorth.Of(club, World);
        var team = TeamCards.Create(club, World);
        team.BattingStars = strength.Batting;
        team.BowlingStars = strength.Bowling;
        team.NetWorth = worth.Total;
        team.DailyNetWorthChange = worth.DailyChangeOf(club);
        team.WorldTourWins = clubManager.Tour.Stars.Count;
        team.HallOfFamePlayerCount = World
            .ClubRecords.GetOrCreateBook(club)
            .Greats.Count(great => great.Figures.Matches >= ClubRules.MinMatchesOfLegend);
        team.Stadium = World.Stadiums.CardOf(club);
        team.League = LeagueCards.CreateWithoutTable(league);
        team.Type = league is { IsOfNewcomers: true } ? "QUALIFIER_LEAGUE" : "";
        return team;
    }

    /// <summary>Adds how the manager's club has fared against another, and which matches they can arrange.</summary>
    void AddChallenges(TeamPage page, Club own, Club other)
    {
        page.HeadToHead = Compare(own, other);
        page.WhyNoContact = World.Blocks.WhyNotAsk(World.ManagerOf(own.Id), World.ManagerOf(other.Id));
        page.CanUserChallenge = page.WhyNoContact == "";
        page.CanPlayPaidMatches = !World.Challenges.CanOnlyPlayFriendlies(own, other);
        page.CanRequestSeries = true;
        page.WhyNoFriendly = World.Challenges.WhyNoFriendly(own, other);
        page.IsFriendlyRefused = page.WhyNoFriendly != "";
        page.WhyNoRequest = World.Challenges.WhyNoRequest(own, other, isSeries: true);
        page.IsWinCounted = World.Challenges.IsWinCounted(own, other);
    }

    /// <summary>The results of two clubs against each other, or null if they have never met.</summary>
    HeadToHead? Compare(Club own, Club other)
    {
        if (!World.Rivalries.ResultsOf(own).TryGetValue(other.Id, out var results))
            return null;
        var tally = results.Tally;
        return new()
        {
            Team1Name = own.Name,
            Team2Name = other.Name,
            TotalMatches = tally.Matches,
            Team1Wins = tally.Wins,
            Team2Wins = tally.Losses,
            Team1Runs = tally.Runs,
            Team2Runs = tally.RunsAgainst,
            Team1Wickets = tally.Wickets,
            Team2Wickets = tally.WicketsLost,
        };
    }

    /// <summary>
    /// The codes of the trophies that a club has won in its leagues, either in the first division or in all others. The
    /// page shows those of the first division next to the cups.
    /// </summary>
    List<string> LeagueTrophiesOf(Club club, bool inFirstDivision) =>
        [
            .. from season in World.ClubRecords.GetOrCreateBook(club).Seasons
            where season.Division == 1 == inFirstDivision
            let isOfNewcomers = season.Division > Pyramid.Divisions
            let place = isOfNewcomers || season.CupPlace == 0 ? season.Place : season.CupPlace
            let lastPlace = isOfNewcomers ? LastTrophyPlaceOfNewcomers : LastTrophyPlace
            where place >= 1 && place <= lastPlace
            orderby season.Division, place
            select isOfNewcomers ? $"div_{season.Division}" : $"div_{season.Division}_{place}",
        ];

    /// <summary>A club's most frequent opponents, and those that it has always beaten.</summary>
    TeamPageRivalsData ShowRivals(Manager manager, int id)
    {
        if (Reputations.LevelOf(manager) < TeamPageRivalsData.UnlockLevel)
            return new();
        var rivals = World
            .Rivalries.ResultsOf(FindClub(id))
            .Where(rivalry => rivalry.Value.Tally.Matches >= MinMatchesOfRivals)
            .Where(rivalry => World.Clubs.Find(rivalry.Key) != null)
            .OrderByDescending(rivalry => rivalry.Value.Tally.Matches)
            .Select(rivalry => CreateRival(World.Clubs[rivalry.Key], rivalry.Value.Season, rivalry.Value.Tally))
            .ToList();
        return new()
        {
            TopRivals = [.. rivals.Take(MaxRivals)],
            Bunnies = [.. rivals.Where(rival => rival.IsBunny).Take(MaxRivals)],
        };
    }

    static TeamRival CreateRival(Club rival, int firstSeason, Tally tally) =>
        new()
        {
            RivalTeam = new() { Id = rival.Id, Name = rival.Name },
            RivalTeamLogo = rival.Logo,
            RivalryStartText = $"season {firstSeason}",
            UserWins = tally.Wins,
            RivalWins = tally.Losses,
            Ties = tally.Ties,
            IsBunny = tally is { Losses: 0, Ties: 0, Wins: >= WinsAgainstABunny },
        };

    ClubHistoryData ShowHistory(Manager manager, int id)
    {
        var club = FindClub(id);
        var sales = World.SalesBy[id].Where(sale => sale.ToClubId != 0);
        var latestTransfers = World.SalesTo[id].Concat(sales).OrderByDescending(sale => sale.Id).Take(MaxTransfers);
        return new()
        {
            Transfers = [.. latestTransfers.Select(sale => World.TransferHistory.CreateCardFor(manager, sale))],
            Events = StoryOf(club),
        };
    }

    /// <summary>A club's results in each season, latest first, and the name of its founder.</summary>
    List<ClubHistoryEvent> StoryOf(Club club)
    {
        var book = World.ClubRecords.GetOrCreateBook(club);
        var story = LeagueResultsOf(club, book)
            .Concat(CupResultsOf(book))
            .GroupBy(result => result.Season)
            .OrderByDescending(season => season.Key)
            .Select(season => new ClubHistoryEvent
            {
                Description = string.Join(". ", season.Select(result => result.Text)),
                DateText = $"Season {season.Key}",
                HasTrophy = season.Any(result => result.HasTrophy),
            })
            .ToList();
        if (World.Managers[club.ManagerId] is { IsComputer: false } founder)
            story.Add(
                new()
                {
                    Description = $"{founder.Name} founded the club",
                    DateText = World.Clock.DateOf(founder.JoinedAt, "d MMMM yyyy"),
                }
            );
        return story;
    }

    /// <summary>Describes how a club has fared in its league in each season.</summary>
    List<(int Season, string Text, bool HasTrophy)> LeagueResultsOf(Club club, ClubBook book)
    {
        // newcomers go up from the qualifiers to this division, and from there to the pyramid
        const int DivisionBelowPyramid = Pyramid.Divisions + 1;
        var results = new List<(int Season, string Text, bool HasTrophy)>();
        var seasons = book.Seasons.FindAll(season => season.Place > 0);
        foreach (var (i, season) in seasons.Index())
        {
            bool isLatest = i == seasons.Count - 1;
            int nextDivision = isLatest
                ? World.Leagues.Find(club.LeagueId)?.Division ?? season.Division
                : seasons[i + 1].Division;
            string place = Ordinal.Of(season.Place);
            string division =
                season.Division > DivisionBelowPyramid ? "the qualifiers" : World.Pyramid.NameOf(season.Division);
            string cup = DescribeCupPlace(season.CupPlace);
            string move = DescribeMove(season.Division, nextDivision);
            results.Add((season.Season, $"{place} in {division}{cup}{move}", season.CupPlace == 1));
        }
        return results;
    }

    static string DescribeCupPlace(int place) =>
        place switch
        {
            1 => ", won its cup",
            2 or 3 => $", {Ordinal.Of(place)} in its cup",
            _ => "",
        };

    static string DescribeMove(int division, int nextDivision)
    {
        if (nextDivision < division)
            return ", promoted";
        return nextDivision > division ? ", relegated" : "";
    }

    /// <summary>
    /// Describes the cups that a club has won in each season, and then those of which it has reached the final.
    /// </summary>
    static IEnumerable<(int Season, string Text, bool HasTrophy)> CupResultsOf(ClubBook book)
    {
        return from cup in book.Cups
            group cup by (cup.Season, IsWon: cup.Place == 1) into cups
            orderby cups.Key.IsWon descending
            let verb = cups.Key.IsWon ? "Won" : "Reached the final of"
            select (cups.Key.Season, $"{verb} {ListNames(cups)}", cups.Key.IsWon);

        static string ListNames(IEnumerable<CupRecord> cups) =>
            Format.List([.. cups.GroupBy(cup => cup.Cup).Select(same => $"the {same.Key}{Times(same.Count())}")]);

        static string Times(int count) =>
            count switch
            {
                1 => "",
                2 => " twice",
                _ => $" {count} times",
            };
    }
}
