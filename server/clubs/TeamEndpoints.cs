namespace Vantrel.Server;

/// <summary>Answers requests for the public page of a club.</summary>
sealed class TeamEndpoints : Endpoints
{
    /// <summary>
    /// The number of matches that makes two clubs rivals, and the number of wins without a defeat that makes the loser
    /// a "bunny".
    /// </summary>
    const int MinMatchesOfRivals = 2;
    const int WinsAgainstABunny = 3;

    const int MaxRivals = 5;
    const int MaxTransfers = 200;

    public TeamEndpoints(World world)
        : base(world)
    {
        Map((int id) => ApiHelper.GetTeamPage(id)).To(Show);
        Map(ApiHelper.GetTeamRivals).To(ShowRivals);
        Map(ApiHelper.GetClubHistory).To(ShowHistory);
    }

    /// <param name="id">0 for the manager's own club.</param>
    TeamPage Show(Manager manager, int id)
    {
        var club = FindClub(id, manager);
        var clubManager = World.Managers[club.ManagerId];
        var league = World.Leagues.Find(club.LeagueId);
        var team = TeamCards.Create(club, World);
        var strength = Strength.Of(club, World);
        team.BattingStars = strength.Batting;
        team.BowlingStars = strength.Bowling;
        var worth = NetWorth.Of(club, World);
        team.NetWorth = worth.Total;
        team.DailyNetWorthChange = worth.DailyChangeOf(club, World);
        team.WorldTourWins = clubManager.Tour.Stars.Count;
        team.HallOfFamePlayerCount = World
            .ClubRecords.Of(club)
            .Greats.Count(great => great.Figures.Matches >= ClubRules.MinMatchesOfLegend);
        team.Stadium = World.Stadiums.CardOf(club);
        team.League = LeagueCards.CreateWithoutTable(league);
        team.Type = league is { IsOfNewcomers: true } ? "QUALIFIER_LEAGUE" : "";
        var own = ClubOf(manager);
        bool isOther = club != own;
        World.Notices.MarkRead(manager, PageNames.Team, club.Id);
        string whyNoContact = isOther ? World.Blocks.WhyNotAsk(manager, clubManager) : "";
        string whyNoFriendly = isOther ? World.Challenges.WhyNoFriendly(own, club) : "";
        var page = new TeamPage
        {
            Team = team,
            LeaguePosition = league == null ? 0 : 1 + league.Table.FindIndex(standing => standing.ClubId == club.Id),
            AchievementsTotal = clubManager.IsComputer
                ? 0
                : World.Achievements.Of(clubManager).Sum(state => state.Collected),
            HeadToHead = isOther ? Compare(own, club) : null,
            CanUserChallenge = isOther && whyNoContact == "",
            WhyNoContact = whyNoContact,
            CanPlayPaidMatches = isOther && !World.Challenges.CanOnlyPlayFriendlies(own, club),
            CanRequestSeries = isOther,
            IsFriendlyRefused = whyNoFriendly != "",
            WhyNoFriendly = whyNoFriendly,
            WhyNoRequest = isOther ? World.Challenges.WhyNoRequest(own, club, isSeries: true) : "",
            BlitzFee = QuickMatches.BlitzFee,
            IsWinCounted = isOther && World.Challenges.IsWinCounted(own, club),
            DivisionTrophiesData = TrophiesOf(club, first: false),
            OtherTrophiesData =
            [
                .. TrophiesOf(club, first: true),
                .. World.ClubRecords.Of(club).Trophies.AsEnumerable().Reverse(),
            ],
            ShowSocialTab = true,
            CanChangeRegion = !isOther && !club.HasChangedRegion,
            BookmarkId = World.Bookmarks.IdOf(manager, "Team", club.Id),
        };
        FriendsEndpoints.AddActions(page, manager, clubManager, World);
        return page;
    }

    HeadToHead? Compare(Club own, Club other) =>
        World.Rivalries.Of(own).TryGetValue(other.Id, out var met)
            ? new()
            {
                Team1Name = own.Name,
                Team2Name = other.Name,
                TotalMatches = met.Tally.Matches,
                Team1Wins = met.Tally.Wins,
                Team2Wins = met.Tally.Losses,
                Team1Runs = met.Tally.Runs,
                Team2Runs = met.Tally.RunsAgainst,
                Team1Wickets = met.Tally.Wickets,
                Team2Wickets = met.Tally.WicketsLost,
            }
            : null;

    /// <summary>
    /// The codes of the trophies that a club has won in its leagues: for the first three places, or only for first
    /// place in a league of newcomers.
    /// </summary>
    /// <param name="first">True for the trophies of the first division, which the page shows next to the cups. False
    /// for those of all other divisions.</param>
    List<string> TrophiesOf(Club club, bool first) =>
        [
            .. from season in World.ClubRecords.Of(club).Seasons
            let isOfNewcomers = season.Division > Pyramid.Divisions
            let place = isOfNewcomers || season.CupPlace == 0 ? season.Place : season.CupPlace
            where place > 0 && place <= (isOfNewcomers ? 1 : 3) && season.Division == 1 == first
            orderby season.Division, place
            select isOfNewcomers ? $"div_{season.Division}" : $"div_{season.Division}_{place}",
        ];

    /// <summary>A club's most frequent opponents, and those that it has always beaten.</summary>
    TeamPageRivalsData ShowRivals(Manager manager, int id)
    {
        if (Reputations.LevelOf(manager) < TeamPageRivalsData.UnlockLevel)
            return new();
        var met = World
            .Rivalries.Of(FindClub(id))
            .Where(met => met.Value.Tally.Matches >= MinMatchesOfRivals && World.Clubs.Find(met.Key) != null)
            .OrderByDescending(met => met.Value.Tally.Matches)
            .Select(met => new TeamRival
            {
                RivalTeam = new() { Id = met.Key, Name = World.Clubs[met.Key].Name },
                RivalTeamLogo = World.Clubs[met.Key].Logo,
                RivalryStartText = $"season {met.Value.Season}",
                UserWins = met.Value.Tally.Wins,
                RivalWins = met.Value.Tally.Losses,
                Ties = met.Value.Tally.Ties,
                IsBunny = met.Value.Tally is { Losses: 0, Wins: >= WinsAgainstABunny },
            })
            .ToList();
        return new()
        {
            TopRivals = [.. met.Take(MaxRivals)],
            Bunnies = [.. met.Where(rival => rival.IsBunny).Take(MaxRivals)],
        };
    }

    ClubHistoryData ShowHistory(Manager manager, int id)
    {
        var club = FindClub(id);
        return new()
        {
            Transfers =
            [
                .. World
                    .SalesTo[id]
                    .Concat(World.SalesBy[id].Where(sale => sale.ToClubId != 0))
                    .OrderByDescending(sale => sale.Id)
                    .Take(MaxTransfers)
                    .Select(sale => World.TransferHistory.CreateCardFor(manager, sale)),
            ],
            Events = StoryOf(club),
        };
    }

    /// <summary>A club's results in each season, latest first, and the name of its founder.</summary>
    List<ClubHistoryEvent> StoryOf(Club club)
    {
        var book = World.ClubRecords.Of(club);
        var seasons = book.Seasons.FindAll(season => season.Place > 0);
        var leagues = seasons.Select(
            (season, i) =>
            {
                int next =
                    i + 1 < seasons.Count
                        ? seasons[i + 1].Division
                        : World.Leagues.Find(club.LeagueId)?.Division ?? season.Division;
                string division =
                    season.Division > Pyramid.Divisions + 1 ? "the qualifiers" : World.Pyramid.NameOf(season.Division);
                string cup = season.CupPlace switch
                {
                    1 => ", won its cup",
                    2 or 3 => $", {Ordinal.Of(season.CupPlace)} in its cup",
                    _ => "",
                };
                string promotion =
                    next < season.Division ? ", promoted"
                    : next > season.Division ? ", relegated"
                    : "";
                return (
                    season.Season,
                    Text: $"{Ordinal.Of(season.Place)} in {division}{cup}{promotion}",
                    IsWon: season.CupPlace == 1
                );
            }
        );
        var cups = book
            .Cups.GroupBy(cup => (cup.Season, IsWon: cup.Place == 1))
            .OrderByDescending(same => same.Key.IsWon)
            .Select(same =>
                (
                    same.Key.Season,
                    Text: (same.Key.IsWon ? "Won " : "Reached the final of ")
                        + Format.List([
                            .. same.GroupBy(cup => cup.Cup).Select(cup => $"the {cup.Key}{Times(cup.Count())}"),
                        ]),
                    same.Key.IsWon
                )
            );
        var story = leagues
            .Concat(cups)
            .GroupBy(deed => deed.Season)
            .OrderByDescending(season => season.Key)
            .Select(season => new ClubHistoryEvent
            {
                Description = string.Join(". ", season.Select(deed => deed.Text)),
                DateText = $"Season {season.Key}",
                HasTrophy = season.Any(deed => deed.IsWon),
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

        static string Times(int count) =>
            count switch
            {
                1 => "",
                2 => " twice",
                _ => $" {count} times",
            };
    }
}
