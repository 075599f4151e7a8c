namespace Vantrel.Server.Tests;

/// <summary>
/// Tests a world cup from its draw to its final, and the fantasy league that belongs to it. For each match day,
/// managers choose players of any clubs, and get points for what these do.
/// </summary>
public sealed class FantasyLeagueTests : ManagerTests
{
    const int Glintcoins = 100;
    const int GroupSize = 1 + FantasyPrizes.ComputersPerGroup;

    // the limits for a squad of eleven
    const int MaxBatsmen = 6;
    const int MaxBowlers = 5;

    /// <summary>Lets hours pass on the world's clock, on which a day takes 15 real minutes.</summary>
    void AdvanceWorld(double hours) => TestServer.Advance(hours / 24 * TimeSpan.FromMinutes(15));

    public FantasyLeagueTests() => ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = Glintcoins);

    FantasyLeagueData Days => Game.Send(ApiHelper.GetFantasyMatchDays());

    Cup Cup => World.FantasyLeague.Cup!;

    IEnumerable<ClubMatch> MatchesOfFirstDay => World.TiesIn[(Cup.Id, 0)].SelectMany(tie => World.MatchesOfTie[tie.Id]);

    /// <summary>
    /// Advances the world until players can be chosen for another match day, or until the cup is over.
    /// </summary>
    /// <returns>The ID of the latest match day.</returns>
    int StartNextMatchDay()
    {
        const int MaxHours = 24 * 4;
        int daysBefore = Days.MatchDayIds.Count;
        for (int hours = 0; hours < MaxHours; hours++)
        {
            bool hasNextDay = Days.MatchDayIds.Count > daysBefore;
            if (hasNextDay || World.FantasyLeague.Cup is { IsOver: true })
                break;
            AdvanceWorld(hours: 1);
        }
        return Days.MatchDayIds[^1];
    }

    /// <summary>The IDs of the three best players in the given role from each club that has a match that day.</summary>
    List<int> FindBestPlayers(int day, string role) =>
        [
            .. Game.Send(ApiHelper.GetFantasyMatches(day))
                .Teams.Skip(1)
                .SelectMany(club =>
                    Game.Send(ApiHelper.GetFantasyLeagueTeamPlayers(club.Id, day))
                        .Players.Where(player => player.Role == role)
                        .Take(3)
                )
                .Select(player => player.Id),
        ];

    List<int> FindBatsmen(int day) => FindBestPlayers(day, "BATSMAN");

    List<int> FindBowlers(int day) => FindBestPlayers(day, "BOWLER");

    static ApiRequest<ApiResponse> Choose(int day, IEnumerable<int> players) =>
        ApiHelper.ChooseFantasyPlayers(day, [.. players]);

    /// <summary>Chooses eleven good players and a captain, and joins a group of managers who play for prizes.</summary>
    (List<int> Players, int Captain) JoinGroupWithSquad(int day)
    {
        var bowlers = FindBowlers(day).Take(MaxBowlers).ToList();
        List<int> players = [.. FindBatsmen(day).Take(MaxBatsmen), .. bowlers];
        Game.ExpectSuccess(Choose(day, players));
        Game.ExpectSuccess(ApiHelper.SelectFantasyLeagueCaptain(day, bowlers[0]));
        Game.ExpectSuccess(ApiHelper.JoinFantasyGroup(day));
        return (players, bowlers[0]);
    }

    FantasyLeaderboard GetGroup(int day) => Game.Send(ApiHelper.GetFantasyLeagueLeaderboardData(day)).GroupLeaderboard;

    [Fact]
    public void Manager_can_cheer_for_only_one_side_of_a_match()
    {
        StartNextMatchDay();
        var match = MatchesOfFirstDay.First();
        var before = GetMatchPage();
        Assert.True(before.CanCheer);
        Assert.Equal(0, before.CheeredTeamId);

        Game.ExpectSuccess(ApiHelper.SendCheer(match.AwayId, match.Id));
        Game.ExpectRefusal(ApiHelper.SendCheer(match.HomeId, match.Id));

        var after = GetMatchPage();
        Assert.False(after.CanCheer);
        Assert.Equal(match.AwayId, after.CheeredTeamId);
        Assert.Equal(before.AwayTeamCheerCount + 1, after.AwayTeamCheerCount);
        Assert.Equal(before.HomeTeamCheerCount, after.HomeTeamCheerCount);

        MatchViewPage GetMatchPage() => Game.Send(ApiHelper.GetMatch(match.Id));
    }

    [Fact]
    public void Manager_cannot_cheer_for_a_club_that_does_not_play()
    {
        StartNextMatchDay();
        Game.ExpectRefusal(ApiHelper.SendCheer(Manager.ClubId, MatchesOfFirstDay.First().Id));
    }

    [Fact]
    public void Cheers_are_deleted_after_the_match_day()
    {
        StartNextMatchDay();
        var match = MatchesOfFirstDay.First();
        Game.ExpectSuccess(ApiHelper.SendCheer(match.AwayId, match.Id));
        Assert.NotEmpty(World.CheerTable);

        StartNextMatchDay();

        Assert.Empty(World.CheerTable);
    }

    [Fact]
    public void World_cup_is_played_by_clubs_of_the_first_two_divisions()
    {
        StartNextMatchDay();

        var entries = World.EntriesIn[Cup.Id];
        Assert.Equal(WorldCup.ClubCount, entries.Count);
        Assert.All(entries, entry => Assert.InRange(World.Leagues[World.Clubs[entry.ClubId].LeagueId].Division, 1, 2));
    }

    [Fact]
    public void Fantasy_league_offers_the_players_of_all_clubs_with_the_best_first()
    {
        const int AllClubs = 0;
        int day = StartNextMatchDay();
        float starsOfBestBatsman = FindBatsmen(day).Max(id => Ratings.Batting(World.Cricketers[id]));
        float starsOfBestBowler = FindBowlers(day).Max(id => Ratings.Bowling(World.Cricketers[id]));

        var players = Game.Send(ApiHelper.GetFantasyLeagueTeamPlayers(AllClubs, day)).Players;

        // batsmen come before bowlers
        var firstBowler = players.Find(player => player.Role == "BOWLER")!;
        Assert.Equal(starsOfBestBatsman, Ratings.Batting(World.Cricketers[players[0].Id]));
        Assert.Equal(starsOfBestBowler, Ratings.Bowling(World.Cricketers[firstBowler.Id]));
    }

    [Fact]
    public void Fantasy_squad_has_limited_places_for_each_role()
    {
        int day = StartNextMatchDay();
        var batsmen = FindBatsmen(day);
        var bowlers = FindBowlers(day);

        Game.ExpectRefusal(Choose(day, batsmen.Take(MaxBatsmen + 1)));
        Game.ExpectRefusal(Choose(day, bowlers.Take(MaxBowlers + 1)));
        Game.ExpectSuccess(Choose(day, batsmen.Take(MaxBatsmen).Concat(bowlers.Take(MaxBowlers))));
    }

    [Fact]
    public void Fantasy_squad_can_only_have_players_whose_clubs_play_that_day()
    {
        int day = StartNextMatchDay();
        // the manager's own club isn't in the cup
        var absentPlayer = World.Cricketers[OwnClub.PlayerIds[0]];

        var response = Game.Send(Choose(day, [FindBatsmen(day)[0], absentPlayer.Id]));

        Assert.StartsWith($"{absentPlayer.Name} isn't playing", response.GetErrorMessage());
    }

    [Fact]
    public void Manager_pays_a_fee_to_join_one_group()
    {
        int day = StartNextMatchDay();

        JoinGroupWithSquad(day);

        Assert.Equal(Glintcoins - FantasyPrizes.Fee, Manager.Glintcoins);
        Assert.Contains(GetGroup(day).Leaders, leader => leader.User.TeamId == Manager.ClubId);
        Game.ExpectRefusal(ApiHelper.JoinFantasyGroup(day));
    }

    [Fact]
    public void Squad_and_leaderboard_show_the_same_points_during_a_match()
    {
        int day = StartNextMatchDay();
        JoinGroupWithSquad(day);
        while (MatchesOfFirstDay.All(match => match.Status == MatchStatus.Future))
            AdvanceWorld(hours: .25);

        // a match lasts some minutes
        TestServer.Advance(TimeSpan.FromMinutes(3));

        Assert.Contains(MatchesOfFirstDay, match => match.Status == MatchStatus.Live);
        int points = Game.Send(ApiHelper.GetFantasySquad(day)).Players.Sum(player => player.PointsAchieved);
        Assert.InRange(points, 50, 1000);
        var ownPlace = GetGroup(day).Leaders.Single(leader => leader.User.TeamId == Manager.ClubId);
        Assert.Equal(points, ownPlace.Points);
    }

    [Fact]
    public void Captain_of_a_fantasy_squad_scores_twice_as_many_points()
    {
        int day = StartNextMatchDay();
        var (players, captain) = JoinGroupWithSquad(day);

        StartNextMatchDay();

        var scores = World.FantasyLeague.SquadOf(Manager, World.FantasyDays[day])!.Players;
        int usualPoints = scores.Single(player => player.PlayerId == captain).Points;
        var shownSquad = Game.Send(ApiHelper.GetFantasySquad(day));
        Assert.Equal(players.Count, shownSquad.Players.Count);
        Assert.Equal(captain, shownSquad.CaptainId);
        Assert.Equal(2 * usualPoints, shownSquad.Players.Single(player => player.Id == captain).PointsAchieved);
    }

    /// <summary>There is a point for each run, and more for boundaries, for example.</summary>
    [Fact]
    public void Batsmen_in_a_fantasy_squad_score_at_least_a_point_for_each_run()
    {
        int day = StartNextMatchDay();
        JoinGroupWithSquad(day);

        StartNextMatchDay();

        var runs = MatchesOfFirstDay
            .Select(World.ClubMatches.ScorecardOf)
            .SelectMany(cards => cards!.First.BattingScoreCard.Concat(cards.Second.BattingScoreCard))
            .ToDictionary(batsman => batsman.PlayerId, batsman => batsman.RunsScored);
        var scores = World.FantasyLeague.SquadOf(Manager, World.FantasyDays[day])!.Players;
        Assert.True(scores.Sum(player => player.Points) > 100);
        Assert.All(scores.Where(player => player.IsBatsman), player =>
            Assert.InRange(player.Points, runs.GetValueOrDefault(player.PlayerId), 300)
        );
    }

    [Fact]
    public void Managers_prize_depends_on_the_place_in_the_group()
    {
        int day = StartNextMatchDay();
        JoinGroupWithSquad(day);

        StartNextMatchDay();

        var group = GetGroup(day);
        Assert.Equal(GroupSize, group.Leaders.Count);
        int points = Game.Send(ApiHelper.GetFantasySquad(day)).Players.Sum(player => player.PointsAchieved);
        Assert.Equal(points, group.Leaders[group.UserRank - 1].Points);
        int prize = FantasyPrizes.PrizeOf(group.UserRank, GroupSize);
        Assert.Equal(Glintcoins - FantasyPrizes.Fee + prize, Manager.Glintcoins);
        Assert.Contains(World.Notices.NoticesOf(Manager), notice =>
            notice.Message.StartsWith("Fantasy league, match day 1")
        );
    }

    [Fact]
    public void Prizes_of_a_fantasy_group_add_up_to_its_fees()
    {
        int day = StartNextMatchDay();
        JoinGroupWithSquad(day);

        StartNextMatchDay();

        int group = World.FantasyLeague.SquadOf(Manager, World.FantasyDays[day])!.Group;
        int prizes = World.FantasySquadsOf[day].Where(squad => squad.Group == group).Sum(squad => squad.Glintcoins);
        int fees = GroupSize * FantasyPrizes.Fee;
        // one or two Glintcoins may be left, because they can't be divided
        Assert.InRange(prizes, fees - 2, fees);
    }

    [Fact]
    public void Same_players_and_captain_are_proposed_for_the_next_match_day()
    {
        int firstDay = StartNextMatchDay();
        var (players, captain) = JoinGroupWithSquad(firstDay);

        int secondDay = StartNextMatchDay();

        // players whose clubs are out of the cup are left out
        var proposed = Game.Send(ApiHelper.GetFantasySquad(secondDay)).ProposedPlayers.ConvertAll(player => player.Id);
        Assert.NotEmpty(proposed);
        Assert.Empty(proposed.Except(players));
        Game.ExpectSuccess(Choose(secondDay, proposed));
        Assert.Equal(captain, World.FantasyLeague.SquadOf(Manager, World.FantasyDays[secondDay])!.CaptainId);

        // the squad of the first day can't be changed any more
        Game.ExpectRefusal(Choose(firstDay, players.Take(1)));
    }

    [Fact]
    public void World_cup_survives_server_restarts_and_returns_next_season()
    {
        for (int day = StartNextMatchDay(); !Cup.IsOver; day = StartNextMatchDay())
        {
            Game.ExpectSuccess(ApiHelper.JoinFantasyGroup(day));
            TestServer.Stop();
            TestServer.Start();
            TestServer.Advance(TimeSpan.FromSeconds(1));

            // the countdown to the next cup is hidden until the final has begun
            while (Days.DaysBegun < Days.MatchDayIds.Count)
                AdvanceWorld(hours: 1);
            bool isFinalDay = Days.MatchDayNames[^1] == "Final";
            Assert.Equal(isFinalDay, Days.TimeToNextCup > 0);
        }

        Assert.Equal(
            ["Match day 1", "Match day 2", "Match day 3", "Quarter-finals", "Semi-finals", "Final"],
            Days.MatchDayNames
        );
        AssertResultsAreComplete();
        // the manager has paid fees, but got them back for choosing no players
        Assert.Equal(Glintcoins, Manager.Glintcoins);

        int season = World.Calendar.Season;
        for (int days = 0; days < 12 && Cup.IsOver; days++)
            AdvanceWorld(hours: 24);
        Assert.Equal(season + 1, World.Calendar.Season);
        Assert.Equal("Match day 1", Days.MatchDayNames.Single());
    }

    void AssertResultsAreComplete()
    {
        const int GroupMatches = 24;
        const int KnockoutMatches = 4 + 2 + 1;
        Assert.Equal(GroupMatches + KnockoutMatches, World.Matches.Count(match => match.Kind == WorldCup.Kind));

        var page = Game.Send(ApiHelper.GetWorldCupMatchesList());
        Assert.Equal(4, page.Knockouts.QuarterFinals.Count);
        Assert.Equal(2, page.Knockouts.SemiFinals.Count);
        var final = Assert.Single(page.Knockouts.Finals);
        Assert.Equal(Cup.WinnerId, final.WinnerTeamId);
        Assert.Equal(Cup.WinnerId, page.Holder.Id);
        Assert.Contains("world_cup", World.ClubBooks[Cup.WinnerId].Trophies);

        var groups = Game.Send(ApiHelper.GetWorldCupGroupsData()).Groups;
        Assert.NotEmpty(groups);
        Assert.All(groups, group =>
        {
            Assert.Equal(4, group.Teams.Count);
            Assert.Equal(6, group.Matches.Count);
            Assert.Equal(3, group.Teams[0].MatchesPlayed);
        });
    }

    /// <summary>
    /// Moves the manager's club to the first division, and makes it strong enough to beat every other club.
    /// </summary>
    void JoinFirstDivisionWithBestPlayers() =>
        ChangeWorld(() =>
        {
            var replacedClub = World.LeaguePlaces.ReplaceableClubs(World.Pyramid.LeaguesOf(1)[0])[0];
            World.Clubs.Edit(OwnClub).LeagueId = 0;
            World.LeaguePlaces.Replace(replacedClub, OwnClub);
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(12);
        });

    [Fact]
    public void First_division_club_plays_in_the_world_cup_and_earns_prize_money()
    {
        JoinFirstDivisionWithBestPlayers();

        StartNextMatchDay();
        AssertHasNotice("We start the world cup against");
        while (!Cup.IsOver)
        {
            Assert.Contains(World.MatchesOf(OwnClub.Id), match => match.Kind == WorldCup.Kind);
            StartNextMatchDay();
        }
        AssertHasNotice("We got through our group in the world cup, and now play");

        int place = CupRounds.FinalRankOf(Cup, World.CupRounds.EntryOf(Cup, OwnClub)!);
        Assert.InRange(place, 1, 3);
        int prize = WorldCup.PrizeOf(place);
        long paid = World
            .Bank.PaymentsOf(OwnClub, PaymentCurrency.Money)
            .Where(payment => payment.Description.Contains("world cup", StringComparison.OrdinalIgnoreCase))
            .Sum(payment => payment.Amount);
        Assert.Equal(prize, paid);

        // the manager is told about the prize in a popup, and finds it on the page about finances
        Assert.Contains(World.Popups.DuePopupsOf(Manager), popup =>
            popup.Type == PopupKind.CupEnd && popup.Money == prize
        );
        var income = Game.Send(ApiHelper.GetFinancesPage()).Finances.Income;
        Assert.Equal(prize, income.Single(line => line.Title == MoneyKind.Cups).InSeason);

        void AssertHasNotice(string beginning) =>
            Assert.Contains(World.Notices.NoticesOf(Manager), notice => notice.Message.StartsWith(beginning));
    }
}
