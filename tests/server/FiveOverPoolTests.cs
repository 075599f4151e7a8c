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
        return Player.ReportResult(id, Player.PlayMatch(id));
    }

    [Fact]
    public void Pool_pairs_two_waiting_managers()
    {
        var bobsGame = SignUp("Bob Ray", "York Rams");
        var annsRequest = RequestMatch(Game);
        var bobsRequest = RequestMatch(bobsGame);
        Assert.Equal(PoolSearchState.Pending, annsRequest.Status);
        Assert.Equal(PoolSearchState.Pending, bobsRequest.Status);

        bobsRequest = CheckRequest(bobsGame, bobsRequest);
        annsRequest = CheckRequest(Game, annsRequest);

        Assert.Equal(PoolSearchState.Created, annsRequest.Status);
        Assert.Equal(PoolSearchState.Created, bobsRequest.Status);
        Assert.Equal(("York Rams", false), GetOpponent(Game, annsRequest.MatchId));
        Assert.Equal(("Leeds Lions", false), GetOpponent(bobsGame, bobsRequest.MatchId));
    }

    /// <summary>
    /// Two managers who have been paired don't play the same match: each plays at home against the other's club.
    /// </summary>
    [Fact]
    public void Paired_managers_are_told_who_did_better_once_both_have_played()
    {
        var bobsGame = SignUp("Bob Ray");
        var annsRequest = RequestMatch(Game);
        var bobsRequest = RequestMatch(bobsGame);
        int bobsMatch = CheckRequest(bobsGame, bobsRequest).MatchId;
        int annsMatch = CheckRequest(Game, annsRequest).MatchId;

        var summary = Player.ReportResult(annsMatch, Player.PlayMatch(annsMatch));
        Assert.Equal(ResponseStatus.Success, summary.Status);
        Assert.Equal(MatchStatus.Live, World.FiveOvers[bobsMatch].Status);
        Assert.Empty(GetVerdicts());

        var bobAsPlayer = new FiveOverMatchClient(bobsGame, TestServer.Clock);
        bobAsPlayer.ReportResult(bobsMatch, bobAsPlayer.PlayMatch(bobsMatch));
        Assert.Equal(2, GetVerdicts().Count);
        Assert.Single(GetVerdicts(), message => message.StartsWith("You did better than ", StringComparison.Ordinal));

        List<string> GetVerdicts() =>
            [.. World.Inbox.Select(notice => notice.Message).Where(message => message.Contains("did better"))];
    }

    [Fact]
    public void Manager_alone_in_the_pool_soon_meets_a_computer_managers_club()
    {
        var request = RequestMatch(Game);
        Assert.Equal(PoolSearchState.Pending, CheckRequest(Game, request).Status);

        TestServer.Clock.Advance(TimeSpan.FromSeconds(5));
        request = CheckRequest(Game, request);

        Assert.Equal(PoolSearchState.Created, request.Status);
        Assert.True(GetOpponent(Game, request.MatchId).IsComputer);
        // the match can't be cancelled any more, and no second one can be requested
        Assert.Equal(PoolSearchState.Created, Game.Send(ApiHelper.CancelPoolSearch(request.RequestId)).Status);
        Assert.Equal("You're already playing a match in the pool. Finish it first!", RequestMatch(Game).Message);
        var page = GetPoolPage();
        Assert.Equal(request.MatchId, page.Match.Id);
        Assert.Equal(-1, page.SecondsUntilNextMatch);
    }

    [Fact]
    public void Pool_never_pairs_managers_who_cancelled_left_or_are_blocked()
    {
        var bobsGame = SignUp("Bob Ray");

        var cancelled = RequestMatch(Game);
        Game.Send(ApiHelper.CancelPoolSearch(cancelled.RequestId));
        Assert.Equal(PoolSearchState.Cancelled, CheckRequest(Game, cancelled).Status);
        AssertBobFindsNobody();

        RequestMatch(Game);
        TestServer.Clock.Advance(TimeSpan.FromMinutes(1));
        AssertBobFindsNobody();

        RequestMatch(Game);
        Game.Send(ApiHelper.BlockTeam(FindManager("Bob Ray").ClubId));
        AssertBobFindsNobody();

        void AssertBobFindsNobody()
        {
            var request = RequestMatch(bobsGame);
            Assert.Equal(PoolSearchState.Pending, CheckRequest(bobsGame, request).Status);
            bobsGame.Send(ApiHelper.CancelPoolSearch(request.RequestId));
        }
    }

    [Fact]
    public void Each_pool_win_pays_money_and_improves_the_rank()
    {
        int rank = GetPoolPage().UserRank;
        int wins = 0;
        for (int i = 0; i < FiveOverPool.MatchesPerHour; i++)
        {
            var summary = PlayPoolMatch();
            Assert.Equal(summary.IsMatchWinner ? FiveOverPool.Money : 0, summary.MoneyWon);
            if (!summary.IsMatchWinner)
                continue;
            wins++;

            var board = GetLeaderboard(showsClimb: true);
            Assert.Equal(rank, board.PreviousUserRank);
            Assert.Equal(GetPoolPage().UserRank, board.UserRank);
            Assert.True(board.UserRank < rank);
            // at most three managers above the manager's old place are shown
            var oldPlace = board.PreviousNeighbours[Math.Min(rank - 1, 3)];
            Assert.Equal(Manager.ClubId, oldPlace.User.TeamId);
            // the climb is shown only once
            Assert.Equal(-1, GetLeaderboard(showsClimb: true).PreviousUserRank);
            rank = board.UserRank;
        }
        Assert.NotEqual(0, wins);
    }

    [Fact]
    public void Players_need_a_rest_after_some_pool_matches_which_a_clip_can_end()
    {
        for (int i = 0; i < FiveOverPool.MatchesPerHour; i++)
            PlayPoolMatch();
        var page = GetPoolPage();
        Assert.InRange(page.SecondsUntilNextMatch, 1, 3600);
        Assert.True(page.CanWatchRewardedVideo);
        Assert.Equal("Your players need a rest before they can play in the pool again.", RequestMatch(Game).Message);

        // watching the sponsor's clip ends the wait, and repeating the request doesn't count as another clip
        for (int i = 0; i < 2; i++)
            Game.ExpectSuccess(ApiHelper.EndPoolRest());

        page = GetPoolPage();
        Assert.Equal(0, page.SecondsUntilNextMatch);
        Assert.False(page.CanWatchRewardedVideo);
        Assert.Equal(1, World.Actions.Today(Manager).CountOf(Actions.ClipForRest));
        Assert.Equal(PoolSearchState.Pending, RequestMatch(Game).Status);

        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(0, GetPoolPage().SecondsUntilNextMatch);
    }

    void WinPoolMatches(int count) =>
        ChangeWorld(() =>
        {
            for (int i = 0; i < count; i++)
                World.FiveOverPool.RecordWin(Manager, 140);
        });

    /// <summary>The test's clock starts on a Tuesday at noon.</summary>
    [Fact]
    public void Pool_wins_of_newcomers_count_until_the_end_of_the_week()
    {
        WinPoolMatches(4);
        Assert.Equal("10 Glintcoins for 5 wins: you have 4", GetPoolPage().MegaRewardText);
        Assert.Equal("This week's best", GetLeaderboard().LeaderboardTitle);

        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        GetPoolPage();
        Assert.Equal(4, World.FiveOverPool.StandingOf(Manager, FiveOverPool.Week).Wins);

        TestServer.Clock.Advance(TimeSpan.FromDays(4));
        GetPoolPage();
        Assert.Equal(0, World.FiveOverPool.StandingOf(Manager, FiveOverPool.Week).Wins);
    }

    /// <summary>The test's clock starts at noon, so the day ends in twelve hours.</summary>
    [Fact]
    public void Pool_wins_of_other_managers_count_until_the_end_of_the_day()
    {
        WinPoolMatches(4);
        // the manager is no longer a newcomer
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub)));
        var page = GetPoolPage();
        Assert.Equal("5 Glintcoins for 5 wins: you have 4", page.MegaRewardText);
        Assert.Equal(12 * 60 * 60, page.SecondsUntilReset);
        var board = GetLeaderboard();
        Assert.Equal("Today's best", board.LeaderboardTitle);
        // computer managers win pool matches throughout the day
        var wins = board.Leaders.ConvertAll(leader => leader.Wins);
        Assert.True(wins[0] > 5 && wins.Distinct().Count() > 3, string.Join(' ', wins));

        TestServer.Clock.Advance(TimeSpan.FromDays(1));

        var nextPage = GetPoolPage();
        Assert.Equal("3 Glintcoins for 2 wins: you have 0", nextPage.MegaRewardText);
        Assert.True(nextPage.UserRank > page.UserRank);
    }

    /// <summary>In an aimed match, the manager aims each ball.</summary>
    [Fact]
    public void Aimed_pool_matches_have_eleven_players_and_ladder_matches_six()
    {
        int id = StartPoolMatch();
        var preview = Game.Send(ApiHelper.GetFiveOverOpponent(id, isAimed: true));
        var played = Player.PlayMatch(id, isAimed: true);
        var match = played.Match;
        Assert.Equal(Match.Aimed, match.Type);
        Assert.Equal(11, match.HomeTeamPlayers.Count);
        Assert.Equal(11, match.AwayTeamPlayers.Count);
        Assert.Equal(10, match.MaxWickets);
        Assert.Equal(preview.OwnTeamBattingStars, Rounding.ToWholeStars(match.HomeTeamBattingStrength));
        Assert.Equal(preview.OpponentTeamBattingStars, Rounding.ToWholeStars(match.AwayTeamBattingStrength));
        var summary = Player.ReportResult(id, played);
        Assert.Equal(ResponseStatus.Success, summary.Status);
        Assert.Equal(match.WinnerTeamId, summary.Match.WinnerTeamId);

        var ladderMatch = Player.PlayMatch(Player.StartMatch(), isAimed: true).Match;
        Assert.Equal(6, ladderMatch.HomeTeamPlayers.Count);
    }

    [Fact]
    public void Daily_leaderboard_omits_managers_without_a_win()
    {
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub)));
        TestServer.Clock.Advance(TimeSpan.FromSeconds(World.Clock.SecondsToTomorrow + 60));

        var board = GetLeaderboard();

        Assert.DoesNotContain(board.Leaders, leader => leader.Wins == 0);
        // the signed-in manager's own place is always shown
        Assert.Contains(board.Neighbours, neighbour => neighbour.User.TeamId == Manager.ClubId);
    }
}
