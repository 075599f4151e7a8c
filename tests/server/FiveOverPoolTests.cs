namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the pool, in which managers ask for a five-over match against whoever else is waiting. The game repeats its
/// request until the server has found an opponent.
/// </summary>
public sealed class FiveOverPoolTests : ManagerTests
{
    static PoolSearchState RequestMatch(GameClient game) => game.Send(ApiHelper.StartPoolSearch());

    static PoolSearchState CheckRequest(GameClient game, PoolSearchState request) =>
        game.Send(ApiHelper.ContinuePoolSearch(request.RequestId));

    static (string Club, bool IsComputer) GetOpponent(GameClient game, int matchId)
    {
        var opponent = game.Send(ApiHelper.GetFiveOverOpponent(matchId));
        Assert.NotEqual(opponent.IsPerson, opponent.OpponentUserName.Contains("(computer)"));
        return (opponent.OpponentTeamName, !opponent.IsPerson);
    }

    FiveOverPoolPage GetPoolPage() => Game.Send(ApiHelper.GetFiveOverPoolPage());

    LeaderboardData GetLeaderboard(bool showsClimb = false) =>
        Game.Send(ApiHelper.GetFiveOverPoolLeaderboard(showsClimb));

    /// <summary>Starts a match against a computer manager's club, without waiting for a person.</summary>
    int StartPoolMatch() => Game.Send(ApiHelper.EndPoolSearch(RequestMatch(Game).RequestId)).MatchId;

    MatchSummaryData PlayPoolMatch()
    {
        int id = StartPoolMatch();
        return FiveOverGame.ReportResult(id, FiveOverGame.PlayMatch(id));
    }

    /// <summary>Managers who want to play a short match wait in the pool until somebody else does too.</summary>
    [Fact]
    public void Pool_pairs_two_waiting_managers()
    {
        var bobsGame = SignUp("Bob Ray", "York Rams");

        // Ann, who is already signed in, manages the Leeds Lions
        var (annsMatch, bobsMatch) = PairManagers(bobsGame);

        Assert.Equal((Club: "York Rams", IsComputer: false), GetOpponent(Game, annsMatch));
        Assert.Equal((Club: "Leeds Lions", IsComputer: false), GetOpponent(bobsGame, bobsMatch));
    }

    /// <summary>
    /// Lets Ann and Bob request a match. The server pairs them as soon as their games ask for an opponent again.
    /// </summary>
    (int AnnsMatch, int BobsMatch) PairManagers(GameClient bobsGame)
    {
        var annsRequest = RequestMatch(Game);
        var bobsRequest = RequestMatch(bobsGame);
        Assert.Equal(PoolSearchState.Pending, annsRequest.Status);
        Assert.Equal(PoolSearchState.Pending, bobsRequest.Status);

        bobsRequest = CheckRequest(bobsGame, bobsRequest);
        annsRequest = CheckRequest(Game, annsRequest);
        Assert.Equal(PoolSearchState.Created, annsRequest.Status);
        Assert.Equal(PoolSearchState.Created, bobsRequest.Status);
        return (annsRequest.MatchId, bobsRequest.MatchId);
    }

    void PlayMatch(FiveOverMatchClient player, int id) =>
        Assert.Equal(ResponseStatus.Success, player.ReportResult(id, player.PlayMatch(id)).Status);

    List<string> FindVerdicts() =>
        [.. World.Inbox.Select(notice => notice.Message).Where(message => message.Contains("did better"))];

    /// <summary>
    /// Managers don't have to wait for each other's decisions: each plays alone against the other's players.
    /// </summary>
    [Fact]
    public void Paired_managers_each_play_a_match_of_their_own_against_the_others_club()
    {
        var (annsMatch, bobsMatch) = PairManagers(SignUp("Bob Ray"));

        PlayMatch(FiveOverGame, annsMatch);

        Assert.Equal(MatchStatus.Ended, World.FiveOvers[annsMatch].Status);
        Assert.Equal(MatchStatus.Live, World.FiveOvers[bobsMatch].Status);
    }

    /// <summary>
    /// Each of two paired managers plays alone against the other's players, and then their results are compared.
    /// </summary>
    [Fact]
    public void Paired_managers_are_told_who_did_better_once_both_have_played()
    {
        var bobsGame = SignUp("Bob Ray");
        var (annsMatch, bobsMatch) = PairManagers(bobsGame);

        PlayMatch(FiveOverGame, annsMatch);
        Assert.Empty(FindVerdicts());

        PlayMatch(new FiveOverMatchClient(bobsGame, TestServer.Clock), bobsMatch);
        // each manager gets a notice
        Assert.Equal(2, FindVerdicts().Count);
        Assert.Single(FindVerdicts(), message => message.StartsWith("You did better than "));
    }

    /// <summary>Waits in the pool until the server gives up looking for a person.</summary>
    PoolSearchState FindComputerOpponent()
    {
        var request = RequestMatch(Game);
        Assert.Equal(PoolSearchState.Pending, CheckRequest(Game, request).Status);
        TestServer.Clock.Advance(TimeSpan.FromSeconds(5));
        return CheckRequest(Game, request);
    }

    /// <summary>In the pool, managers wait for others who want to play too.</summary>
    [Fact]
    public void Manager_alone_in_the_pool_soon_meets_a_computer_managers_club()
    {
        var request = FindComputerOpponent();

        Assert.Equal(PoolSearchState.Created, request.Status);
        Assert.True(GetOpponent(Game, request.MatchId).IsComputer);
    }

    [Fact]
    public void Manager_must_finish_a_pool_match_before_requesting_another()
    {
        const int NoMatchPossible = -1;
        var request = FindComputerOpponent();

        Assert.Equal("You're already playing a match in the pool. Finish it first!", RequestMatch(Game).Message);
        var page = GetPoolPage();
        Assert.Equal(request.MatchId, page.Match.Id);
        Assert.Equal(NoMatchPossible, page.SecondsUntilNextMatch);
    }

    [Fact]
    public void Request_for_a_pool_match_cannot_be_cancelled_once_there_is_an_opponent()
    {
        var request = FindComputerOpponent();

        var response = Game.Send(ApiHelper.CancelPoolSearch(request.RequestId));

        Assert.Equal(PoolSearchState.Created, response.Status); // the match has been created, and stays
        Assert.Equal(request.MatchId, GetPoolPage().Match.Id);
    }

    /// <summary>
    /// Sends a manager's request for a match, and checks it again. Its state is then "created" if somebody else was
    /// waiting already, and otherwise "pending".
    /// </summary>
    static PoolSearchState RequestAndCheckMatch(GameClient game) => CheckRequest(game, RequestMatch(game));

    [Fact]
    public void Pool_does_not_pair_a_manager_who_has_cancelled_the_request()
    {
        var bobsGame = SignUp("Bob Ray");
        var annsRequest = RequestMatch(Game);

        Game.Send(ApiHelper.CancelPoolSearch(annsRequest.RequestId));
        var bobsRequest = RequestAndCheckMatch(bobsGame);

        Assert.Equal(PoolSearchState.Cancelled, CheckRequest(Game, annsRequest).Status);
        Assert.Equal(PoolSearchState.Pending, bobsRequest.Status);
    }

    /// <summary>A game that has been closed doesn't repeat its request any more.</summary>
    [Fact]
    public void Pool_does_not_pair_a_manager_whose_game_has_been_closed()
    {
        var bobsGame = SignUp("Bob Ray");
        RequestMatch(Game);

        CloseAnnsGame();
        var bobsRequest = RequestAndCheckMatch(bobsGame);

        Assert.Equal(PoolSearchState.Pending, bobsRequest.Status);
    }

    /// <summary>Lets a minute pass in which Ann's game sends nothing.</summary>
    void CloseAnnsGame() => TestServer.Clock.Advance(TimeSpan.FromMinutes(1));

    [Fact]
    public void Pool_does_not_pair_managers_if_one_has_blocked_the_other()
    {
        var bobsGame = SignUp("Bob Ray");
        Game.Send(ApiHelper.BlockTeam(FindManager("Bob Ray").ClubId));

        RequestMatch(Game);
        var bobsRequest = RequestAndCheckMatch(bobsGame);

        Assert.Equal(PoolSearchState.Pending, bobsRequest.Status); // both keep waiting
    }

    /// <summary>Plays a match with players who are so good that they can't lose.</summary>
    MatchSummaryData WinPoolMatch()
    {
        ScaleSkills(100);
        var summary = PlayPoolMatch();
        Assert.True(summary.IsMatchWinner);
        return summary;
    }

    /// <summary>Plays a match for which the players have forgotten all that they can, against excellent ones.</summary>
    MatchSummaryData LosePoolMatch()
    {
        const int ManyMatches = 100;
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Matches = ManyMatches); // new managers are helped
        int id = StartPoolMatch();
        ScaleSkills(0);
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(World.Clubs[World.FiveOvers[id].AwayId]))
                World.Cricketers.Edit(player).ScaleSkills(100);
        });
        var summary = FiveOverGame.ReportResult(id, FiveOverGame.PlayMatch(id));
        Assert.False(summary.IsMatchWinner);
        return summary;
    }

    [Fact]
    public void Pool_win_pays_money_and_improves_the_rank()
    {
        int rankBefore = GetPoolPage().UserRank;

        var win = WinPoolMatch();

        Assert.Equal(6_000, win.MoneyWon);
        Assert.True(GetPoolPage().UserRank < rankBefore);
    }

    [Fact]
    public void Lost_pool_match_pays_no_money() => Assert.Equal(0, LosePoolMatch().MoneyWon);

    /// <summary>After a match, the game shows how many places the manager has climbed.</summary>
    [Fact]
    public void Leaderboard_of_the_pool_shows_the_managers_climb()
    {
        int oldRank = GetPoolPage().UserRank;
        WinPoolMatch();
        int newRank = GetPoolPage().UserRank;

        var board = GetLeaderboard(showsClimb: true);

        Assert.Equal(oldRank, board.PreviousUserRank);
        Assert.Equal(newRank, board.UserRank);
    }

    /// <summary>The game shows a manager's old place between the neighbours there.</summary>
    [Fact]
    public void Leaderboard_of_the_pool_shows_the_three_managers_ahead_of_the_old_place()
    {
        WinPoolMatch();

        var oldNeighbours = GetLeaderboard(showsClimb: true).PreviousNeighbours;

        Assert.Equal(Manager.ClubId, oldNeighbours[3].User.TeamId);
    }

    /// <summary>A win lets the manager climb from one place on the leaderboard to a better one.</summary>
    [Fact]
    public void Leaderboard_of_the_pool_shows_each_climb_only_once()
    {
        int oldRank = GetPoolPage().UserRank;
        WinPoolMatch();

        Assert.Equal(oldRank, FindStartOfClimb());
        Assert.Null(FindStartOfClimb());
    }

    /// <summary>Opens the leaderboard, and returns the rank from which it shows the manager climbing, if any.</summary>
    int? FindStartOfClimb()
    {
        const int NoClimb = -1;
        int oldRank = GetLeaderboard(showsClimb: true).PreviousUserRank;
        return oldRank == NoClimb ? null : oldRank;
    }

    void PlayUntilPlayersNeedARest()
    {
        for (int i = 0; i < FiveOverPool.MatchesPerHour; i++)
            PlayPoolMatch();
    }

    /// <summary>A club can play five matches an hour in the pool.</summary>
    [Fact]
    public void Players_need_a_rest_of_up_to_an_hour_after_some_pool_matches()
    {
        PlayUntilPlayersNeedARest();
        Assert.InRange(GetPoolPage().SecondsUntilNextMatch, 1, 60 * 60);
        Assert.Equal("Your players need a rest before they can play in the pool again.", RequestMatch(Game).Message);

        TestServer.Clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal(0, GetPoolPage().SecondsUntilNextMatch);
        Assert.Equal(PoolSearchState.Pending, RequestMatch(Game).Status);
    }

    /// <summary>
    /// After five matches in the pool, the players rest for up to an hour, unless the manager watches a sponsor's clip.
    /// </summary>
    [Fact]
    public void Watching_a_clip_ends_the_rest_of_the_players()
    {
        PlayUntilPlayersNeedARest();
        Assert.True(GetPoolPage().CanWatchRewardedVideo);

        Game.ExpectSuccess(ApiHelper.EndPoolRest());

        var page = GetPoolPage();
        Assert.Equal(0, page.SecondsUntilNextMatch);
        // there is no rest any more that another clip could end
        Assert.False(page.CanWatchRewardedVideo);
        Assert.Equal(PoolSearchState.Pending, RequestMatch(Game).Status);
    }

    /// <summary>
    /// Managers can end the rest of their players a few times a day, by watching a clip. The game repeats its request if
    /// the response was lost.
    /// </summary>
    [Fact]
    public void Repeated_request_to_end_the_rest_counts_as_one_clip()
    {
        PlayUntilPlayersNeedARest();

        Game.ExpectSuccess(ApiHelper.EndPoolRest());
        Game.ExpectSuccess(ApiHelper.EndPoolRest()); // there is no rest any more that a second clip could end

        Assert.Equal(1, World.Actions.Today(Manager).CountOf(Actions.ClipForRest));
    }

    /// <summary>Records wins of the manager, as if they had been played.</summary>
    void RecordPoolWins(int count) =>
        ChangeWorld(() =>
        {
            for (int i = 0; i < count; i++)
                World.FiveOverPool.RecordWin(Manager, points: 140);
        });

    /// <summary>
    /// Wins of newcomers are counted by the week, and those of other managers by the day. Weeks begin on Sundays, and the
    /// test's clock starts on a Tuesday.
    /// </summary>
    [Theory]
    [InlineData("Wednesday", 1, 4), InlineData("Saturday", 4, 4), InlineData("Sunday", 5, 0)]
    public void Pool_wins_of_newcomers_count_until_the_end_of_the_week(string weekday, int daysLater, int wins)
    {
        RecordPoolWins(4);

        TestServer.Clock.Advance(TimeSpan.FromDays(daysLater));

        // opening the page must not change the wins
        GetPoolPage();
        Assert.Equal(weekday, $"{TestServer.Clock.GetUtcNow().DayOfWeek}");
        Assert.Equal(wins, World.FiveOverPool.StandingOf(Manager, FiveOverPool.Week).Wins);
    }

    /// <summary>Newcomers get a reward for a certain number of wins in a week.</summary>
    [Fact]
    public void Pool_tells_newcomers_what_they_can_still_win_this_week()
    {
        RecordPoolWins(4);
        Assert.Equal("10 Glintcoins for 5 wins: you have 4", GetPoolPage().MegaRewardText);
        Assert.Equal("This week's best", GetLeaderboard().LeaderboardTitle);
    }

    /// <summary>After their first league, managers are no longer newcomers.</summary>
    void LeaveNewcomersLeague() => ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub)));

    /// <summary>Experienced managers get a reward for their second win of a day, and another for the fifth.</summary>
    [Fact]
    public void Pool_wins_of_experienced_managers_count_until_the_end_of_the_day()
    {
        LeaveNewcomersLeague();
        RecordPoolWins(4);
        Assert.Equal("5 Glintcoins for 5 wins: you have 4", GetPoolPage().MegaRewardText);

        TestServer.Clock.Advance(TimeSpan.FromDays(1));

        Assert.Equal("3 Glintcoins for 2 wins: you have 0", GetPoolPage().MegaRewardText);
    }

    /// <summary>Managers are ranked by their wins of the day, so nobody keeps a good place overnight.</summary>
    [Fact]
    public void Experienced_manager_falls_behind_others_in_the_pool_on_the_next_day()
    {
        LeaveNewcomersLeague();
        RecordPoolWins(4);
        int rankToday = GetPoolPage().UserRank;

        TestServer.Clock.Advance(TimeSpan.FromDays(1));

        Assert.True(GetPoolPage().UserRank > rankToday);
    }

    [Fact]
    public void Pool_no_longer_shows_yesterdays_win_as_a_climb()
    {
        LeaveNewcomersLeague();
        WinPoolMatch();
        Assert.True(GetPoolPage().HasWonPreviousMatch);

        TestServer.Clock.Advance(TimeSpan.FromDays(1));

        Assert.False(GetPoolPage().HasWonPreviousMatch);
    }

    [Fact]
    public void Leaderboard_of_experienced_managers_starts_again_at_midnight()
    {
        LeaveNewcomersLeague();
        Assert.Equal(World.Clock.SecondsToTomorrow, GetPoolPage().SecondsUntilReset);
        Assert.Equal("Today's best", GetLeaderboard().LeaderboardTitle);
    }

    /// <summary>
    /// The leaderboard should look as if computer managers had been playing since midnight, some more than others.
    /// </summary>
    [Fact]
    public void Computer_managers_have_different_numbers_of_pool_wins_by_noon()
    {
        const int Noon = 12;
        LeaveNewcomersLeague(); // whose leaderboard is for the week
        Assert.Equal(Noon, TestServer.Clock.GetUtcNow().Hour);

        var wins = GetLeaderboard().Leaders.ConvertAll(leader => leader.Wins);

        Assert.True(wins.Max() > 5);
        Assert.True(wins.Distinct().Count() > 3);
    }

    /// <summary>In an aimed match, the manager aims each ball.</summary>
    [Fact]
    public void Aimed_pool_match_has_eleven_players_a_side()
    {
        var match = FiveOverGame.PlayMatch(StartPoolMatch(), isAimed: true).Match;

        Assert.Equal(Match.Aimed, match.Type);
        Assert.Equal(11, match.HomeTeamPlayers.Count);
        Assert.Equal(11, match.AwayTeamPlayers.Count);
        // two batsmen are needed at a time, so an innings ends when ten of the eleven are out
        Assert.Equal(10, match.MaxWickets);
    }

    /// <summary>In an aimed match, the manager aims each ball.</summary>
    [Fact]
    public void Server_computes_the_same_winner_of_an_aimed_pool_match_as_the_game()
    {
        int id = StartPoolMatch();
        var played = FiveOverGame.PlayMatch(id, isAimed: true);

        var summary = FiveOverGame.ReportResult(id, played);

        Assert.Equal(ResponseStatus.Success, summary.Status);
        Assert.Equal(played.Match.WinnerTeamId, summary.Match.WinnerTeamId);
    }

    /// <summary>
    /// In an aimed match, the manager aims each ball. In the pool, it has eleven players a side instead.
    /// </summary>
    [Fact]
    public void Aimed_ladder_match_has_six_players_a_side()
    {
        var match = FiveOverGame.PlayMatch(FiveOverGame.StartMatch(), isAimed: true).Match;
        Assert.Equal(6, match.HomeTeamPlayers.Count);
    }

    /// <summary>In an aimed match, the manager aims each ball.</summary>
    [Fact]
    public void Preview_of_an_aimed_pool_match_shows_the_strengths_of_both_elevens()
    {
        int id = StartPoolMatch();

        var preview = Game.Send(ApiHelper.GetFiveOverOpponent(id, isAimed: true));

        // the manager's own team is the home team
        var match = FiveOverGame.PlayMatch(id, isAimed: true).Match;
        Assert.Equal(Rounding.ToWholeStars(match.HomeTeamBattingStrength), preview.OwnTeamBattingStars);
        Assert.Equal(Rounding.ToWholeStars(match.AwayTeamBattingStrength), preview.OpponentTeamBattingStars);
    }

    [Fact]
    public void Daily_leaderboard_lists_only_managers_who_have_won()
    {
        LeaveNewcomersLeague();
        WaitUntilMidnight();
        RecordPoolWins(1); // nobody else has won yet

        var leader = Assert.Single(GetLeaderboard().Leaders);

        Assert.Equal(Manager.ClubId, leader.User.TeamId);
    }

    [Fact]
    public void Daily_leaderboard_shows_the_managers_own_place_even_without_a_win()
    {
        LeaveNewcomersLeague();
        WaitUntilMidnight();

        var board = GetLeaderboard();

        Assert.Empty(board.Leaders);
        Assert.Contains(board.Neighbours, neighbour => neighbour.User.TeamId == Manager.ClubId);
    }

    /// <summary>Advances the clock to the first minute of the next day.</summary>
    void WaitUntilMidnight()
    {
        TestServer.Clock.Advance(TimeSpan.FromSeconds(World.Clock.SecondsToTomorrow + 60));
        GetPoolPage(); // the server only updates its world on a request
    }
}
