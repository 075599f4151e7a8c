namespace Vantrel.Server.Tests;

/// <summary>
/// Tests a world cup from its draw to its final, and the fantasy league that belongs to it. For each match day,
/// managers choose players of any clubs, and get points for what these do.
/// </summary>
public sealed class FantasyLeagueTests : WorldCupManagerTests
{
    const int GroupSize = 1 + FantasyPrizes.ComputersPerGroup;

    // the limits for a squad of eleven
    const int MaxBatsmen = 6;
    const int MaxBowlers = 5;

    IEnumerable<ClubMatch> MatchesOfFirstDay => World.TiesIn[(Cup.Id, 0)].SelectMany(tie => World.MatchesOfTie[tie.Id]);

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

    FantasySquad GetSquad(int day) => World.FantasyLeague.SquadOf(Manager, World.FantasyDays[day])!;

    MatchViewPage GetMatchPage(ClubMatch match) => Game.Send(ApiHelper.GetMatch(match.Id));

    [Fact]
    public void Cheer_is_counted_only_for_the_chosen_side_of_a_match()
    {
        const int NoClub = 0;
        StartNextMatchDay();
        var match = MatchesOfFirstDay.First();
        var before = GetMatchPage(match);
        Assert.Equal(NoClub, before.CheeredTeamId);

        Game.ExpectSuccess(ApiHelper.SendCheer(match.AwayId, match.Id));

        var after = GetMatchPage(match);
        Assert.Equal(match.AwayId, after.CheeredTeamId);
        Assert.Equal(before.AwayTeamCheerCount + 1, after.AwayTeamCheerCount);
        Assert.Equal(before.HomeTeamCheerCount, after.HomeTeamCheerCount);
    }

    [Fact]
    public void Manager_cannot_cheer_for_both_sides_of_a_match()
    {
        StartNextMatchDay();
        var match = MatchesOfFirstDay.First();
        Assert.True(GetMatchPage(match).CanCheer);

        Game.ExpectSuccess(ApiHelper.SendCheer(match.AwayId, match.Id));

        Assert.False(GetMatchPage(match).CanCheer);
        Game.ExpectRefusal(ApiHelper.SendCheer(match.HomeId, match.Id));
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

    /// <summary>The list has the batsmen first, and then the bowlers. In each role, the best come first.</summary>
    [Fact]
    public void Fantasy_league_offers_the_players_of_all_clubs_with_the_best_first()
    {
        int day = StartNextMatchDay();

        var players = ListPlayersOfAllClubs(day);

        var batsmen = players.Where(FantasyLeague.IsBatsman).OrderByDescending(Ratings.Batting);
        var bowlers = players.Where(player => !FantasyLeague.IsBatsman(player)).OrderByDescending(Ratings.Bowling);
        Assert.NotEmpty(players);
        Assert.Equal(batsmen.Concat(bowlers), players);
    }

    [Fact]
    public void Fantasy_league_offers_the_best_batsman_and_the_best_bowler()
    {
        int day = StartNextMatchDay();
        float bestBatting = FindBatsmen(day).Max(id => Ratings.Batting(World.Cricketers[id]));
        float bestBowling = FindBowlers(day).Max(id => Ratings.Bowling(World.Cricketers[id]));

        var players = ListPlayersOfAllClubs(day);

        Assert.Contains(players, player => Ratings.Batting(player) == bestBatting);
        Assert.Contains(players, player => Ratings.Bowling(player) == bestBowling);
    }

    List<Cricketer> ListPlayersOfAllClubs(int day)
    {
        const int AllClubs = 0;
        var page = Game.Send(ApiHelper.GetFantasyLeagueTeamPlayers(AllClubs, day));
        return page.Players.ConvertAll(player => World.Cricketers[player.Id]);
    }

    /// <summary>A squad has eleven players, of whom at most six can be batsmen, and at most five bowlers.</summary>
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

    /// <summary>
    /// Managers choose players of the clubs that play in the world cup that day. Their own club doesn't take part here.
    /// </summary>
    [Fact]
    public void Fantasy_squad_can_only_have_players_whose_clubs_play_that_day()
    {
        int day = StartNextMatchDay();
        int playingBatsman = FindBatsmen(day)[0];
        var absentPlayer = World.Cricketers[OwnClub.PlayerIds[0]];

        var response = Game.Send(Choose(day, [playingBatsman, absentPlayer.Id]));

        Assert.StartsWith($"{absentPlayer.Name} isn't playing", response.GetErrorMessage());
    }

    /// <summary>
    /// The members of a group play for its fees. A manager can join only one group on each match day.
    /// </summary>
    [Fact]
    public void Manager_pays_a_fee_to_join_one_group()
    {
        int day = StartNextMatchDay();

        JoinGroupWithSquad(day);

        Assert.Equal(InitialGlintcoins - FantasyPrizes.Fee, Manager.Glintcoins);
        Assert.Contains(GetGroup(day).Leaders, leader => leader.User.TeamId == Manager.ClubId);
        Game.ExpectRefusal(ApiHelper.JoinFantasyGroup(day));
    }

    void AdvanceIntoFirstMatch()
    {
        while (MatchesOfFirstDay.All(match => match.Status == MatchStatus.Future))
            AdvanceWorld(hours: .25);
        // a match lasts some minutes
        TestServer.Advance(TimeSpan.FromMinutes(3));
        Assert.Contains(MatchesOfFirstDay, match => match.Status == MatchStatus.Live);
    }

    /// <summary>The players of a squad score points as soon as they do something in a real match.</summary>
    [Fact]
    public void Squad_and_leaderboard_show_the_same_points_during_a_match()
    {
        int day = StartNextMatchDay();
        JoinGroupWithSquad(day);

        AdvanceIntoFirstMatch();

        int points = Game.Send(ApiHelper.GetFantasySquad(day)).Players.Sum(player => player.PointsAchieved);
        var ownPlace = GetGroup(day).Leaders.Single(leader => leader.User.TeamId == Manager.ClubId);
        Assert.NotEqual(0, points);
        Assert.Equal(points, ownPlace.Points);
    }

    [Fact]
    public void Captain_of_a_fantasy_squad_scores_twice_as_many_points()
    {
        int day = StartNextMatchDay();
        int captain = JoinGroupWithSquad(day).Captain;

        ScoreRuns(captain, runs: 50);

        var squad = Game.Send(ApiHelper.GetFantasySquad(day));
        Assert.Equal(captain, squad.CaptainId);
        Assert.Equal(2 * 50, squad.Players.Single(player => player.Id == captain).PointsAchieved);
    }

    /// <summary>Returns the runs of each batsman on the first match day, by the player's ID.</summary>
    Dictionary<int, int> GetRunsOfFirstDay() =>
        MatchesOfFirstDay
            .Select(World.ClubMatches.ScorecardOf)
            .SelectMany(cards => cards!.First.BattingScoreCard.Concat(cards.Second.BattingScoreCard))
            .ToDictionary(batsman => batsman.PlayerId, batsman => batsman.RunsScored);

    [Fact]
    public void Batsman_in_a_fantasy_squad_scores_a_point_for_each_run()
    {
        int day = StartNextMatchDay();
        int batsman = JoinGroupWithSquad(day).Players[0];

        ScoreRuns(batsman, runs: 50);

        Assert.Equal(50, GetPoints(batsman, day));
    }

    [Fact]
    public void Bowler_in_a_fantasy_squad_scores_20_points_for_each_wicket()
    {
        int day = StartNextMatchDay();
        int bowler = JoinGroupWithSquad(day).Players[^1];

        RecordBowling(
            new()
            {
                PlayerId = bowler,
                BallsBowled = 6,
                Wickets = 3,
            }
        );

        Assert.Equal(60, GetPoints(bowler, day));
    }

    [Fact]
    public void Fielder_in_a_fantasy_squad_scores_8_points_for_each_catch()
    {
        int day = StartNextMatchDay();
        int fielder = JoinGroupWithSquad(day).Players[^1];

        RecordBowling(new() { PlayerId = fielder, Catches = 2 });

        Assert.Equal(16, GetPoints(fielder, day));
    }

    int GetPoints(int playerId, int day) => GetSquad(day).Players.Single(player => player.PlayerId == playerId).Points;

    /// <summary>Lets a player score runs in a match of the first day, in which nothing else happens.</summary>
    void ScoreRuns(int playerId, int runs) =>
        ChangeWorld(() =>
        {
            var innings = new MatchInnings
            {
                BattingScoreCard =
                [
                    new()
                    {
                        PlayerId = playerId,
                        RunsScored = runs,
                        IsWaiting = false,
                    },
                ],
            };
            World.FantasyLeague.RecordPoints(MatchesOfFirstDay.First(), innings, new());
        });

    /// <summary>Records what a player has done on the first day while the other side was batting.</summary>
    void RecordBowling(MatchBowlingRecord record) =>
        ChangeWorld(() =>
            World.FantasyLeague.RecordPoints(
                MatchesOfFirstDay.First(),
                own: new(),
                other: new() { BowlingScoreCard = [record] }
            )
        );

    /// <summary>There is a point for each run, and more for wickets and catches, for example.</summary>
    [Fact]
    public void Fantasy_squad_gets_points_for_what_its_players_have_done_in_real_matches()
    {
        int day = StartNextMatchDay();
        JoinGroupWithSquad(day);

        StartNextMatchDay();

        var players = GetSquad(day).Players;
        var runs = GetRunsOfFirstDay();
        Assert.Equal(11, players.Count);
        Assert.True(players.Sum(player => player.Points) > 100);
        Assert.All(players, player => Assert.True(player.Points >= runs.GetValueOrDefault(player.PlayerId)));
    }

    [Fact]
    public void Manager_gets_the_prize_for_the_place_in_the_group()
    {
        int day = StartNextMatchDay();
        JoinGroupWithSquad(day);

        StartNextMatchDay();

        int prize = FantasyPrizes.PrizeOf(GetGroup(day).UserRank, GroupSize);
        Assert.Equal(InitialGlintcoins - FantasyPrizes.Fee + prize, Manager.Glintcoins);
        Assert.Contains(World.Notices.NoticesOf(Manager), notice =>
            notice.Message.StartsWith("Fantasy league, match day 1")
        );
    }

    [Fact]
    public void Final_leaderboard_of_a_group_shows_the_managers_points()
    {
        int day = StartNextMatchDay();
        JoinGroupWithSquad(day);

        StartNextMatchDay();

        var group = GetGroup(day);
        int points = Game.Send(ApiHelper.GetFantasySquad(day)).Players.Sum(player => player.PointsAchieved);
        Assert.Equal(GroupSize, group.Leaders.Count);
        Assert.Equal(points, group.Leaders[group.UserRank - 1].Points);
    }

    [Fact]
    public void Prizes_of_a_fantasy_group_add_up_to_its_fees()
    {
        int day = StartNextMatchDay();
        JoinGroupWithSquad(day);

        StartNextMatchDay();

        int group = GetSquad(day).Group;
        int prizes = World.FantasySquadsOf[day].Where(squad => squad.Group == group).Sum(squad => squad.Glintcoins);
        int fees = GroupSize * FantasyPrizes.Fee;
        // one or two Glintcoins may be left, because they can't be divided
        Assert.InRange(prizes, fees - 2, fees);
    }

    /// <summary>Managers choose a squad for each match day, and can start with the one that they had before.</summary>
    [Fact]
    public void Same_players_are_proposed_for_the_next_match_day()
    {
        var (players, _) = JoinGroupWithSquad(StartNextMatchDay());

        Assert.Equal(players.Order(), GetProposedPlayers(StartNextMatchDay()).Order());
    }

    /// <summary>
    /// Managers of the fantasy league choose a squad for each match day, and can start with the one that they had before.
    /// </summary>
    [Fact]
    public void Captain_stays_the_same_if_the_manager_accepts_the_proposed_players()
    {
        var (_, captain) = JoinGroupWithSquad(StartNextMatchDay());
        int secondDay = StartNextMatchDay();

        Game.ExpectSuccess(Choose(secondDay, GetProposedPlayers(secondDay)));

        Assert.Equal(captain, GetSquad(secondDay).CaptainId);
    }

    IEnumerable<int> GetProposedPlayers(int day) =>
        Game.Send(ApiHelper.GetFantasySquad(day)).ProposedPlayers.Select(player => player.Id);

    [Fact]
    public void Fantasy_squad_cannot_be_changed_after_its_match_day()
    {
        int firstDay = StartNextMatchDay();
        var (players, _) = JoinGroupWithSquad(firstDay);

        StartNextMatchDay();

        Game.ExpectRefusal(Choose(firstDay, players.Take(1)));
    }
}

/// <summary>Tests the Glintcoins for which managers play in groups of the fantasy league.</summary>
public sealed class FantasyPrizesTests
{
    /// <summary>The winner gets half of the fees of all members, and the next two get a quarter each.</summary>
    [Theory]
    [InlineData(1, 20), InlineData(2, 10), InlineData(3, 10), InlineData(4, 0)]
    public void Prize_depends_on_the_place_in_the_group(int place, int expectedPrize)
    {
        const int Members = 8; // each of them has paid 5 Glintcoins, so they play for 40
        Assert.Equal(expectedPrize, FantasyPrizes.PrizeOf(place, Members));
    }
}
