namespace Vantrel.Server.Tests;

public sealed class FiveOverPoolTests : ManagerTests
{
    [Fact]
    public void Pool_pairs_two_waiting_managers()
    {
        var friend = SignUp();
        var first = RequestMatch(Game);
        var second = RequestMatch(friend);
        Assert.Equal((PoolSearchState.Pending, PoolSearchState.Pending), (first.Status, second.Status));
        second = CheckRequest(friend, second);
        first = CheckRequest(Game, first);
        Assert.Equal((PoolSearchState.Created, PoolSearchState.Created), (first.Status, second.Status));
        string[] clubs =
        [
            .. World.Managers.Where(manager => !manager.IsComputer).Select(manager => World.Clubs[manager.ClubId].Name),
        ];
        Assert.Equal(
            [(clubs[1], false), (clubs[0], false)],
            new[] { Opponent(Game, first.MatchId), Opponent(friend, second.MatchId) }
        );
        // the two managers don't play the same match: each plays at home against the other's club
        Assert.Equal("SUCCESS", Player.ReportResult(first.MatchId, Player.PlayMatch(first.MatchId)).Status);
        Assert.Equal(MatchStatus.Live, World.FiveOvers[second.MatchId].Status);
        Assert.Empty(Verdicts());
        var other = new FiveOverMatchClient(friend, TestServer.Clock);
        other.ReportResult(second.MatchId, other.PlayMatch(second.MatchId));
        Assert.Equal(2, Verdicts().Count);
        Assert.Single(Verdicts(), message => message.StartsWith("You did better than ", StringComparison.Ordinal));

        List<string> Verdicts() =>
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
        Assert.True(Opponent(Game, request.MatchId).IsComputer);

        // the match can't be cancelled any more, and no second one can be requested
        Assert.Equal(PoolSearchState.Created, Game.Send(ApiHelper.CancelPoolSearch(request.RequestId)).Status);
        Assert.Equal("You're already playing a match in the pool. Finish it first!", RequestMatch(Game).Message);
        Assert.Equal((-1, request.MatchId), (GetPoolPage().SecondsUntilNextMatch, GetPoolPage().Match.Id));
    }

    [Fact]
    public void Pool_never_pairs_managers_who_cancelled_left_or_are_blocked()
    {
        var request = RequestMatch(Game);
        Assert.Equal(PoolSearchState.Cancelled, Game.Send(ApiHelper.CancelPoolSearch(request.RequestId)).Status);
        Assert.Equal(PoolSearchState.Cancelled, CheckRequest(Game, request).Status);
        RequestMatch(Game);
        TestServer.Clock.Advance(TimeSpan.FromMinutes(1));
        var friend = SignUp();
        Assert.Equal(PoolSearchState.Pending, CheckRequest(friend, RequestMatch(friend)).Status);

        RequestMatch(Game);
        Game.Send(ApiHelper.BlockTeam(FindManager("Bob Ray").ClubId));
        Assert.Equal(PoolSearchState.Pending, CheckRequest(friend, RequestMatch(friend)).Status);
    }

    [Fact]
    public void Pool_wins_pay_and_improve_the_rank_up_to_the_hourly_limit()
    {
        int rank = GetPoolPage().UserRank;
        int wins = 0;
        long won = 0;
        for (int i = 0; i < FiveOverPool.MatchesPerHour; i++)
        {
            var request = RequestMatch(Game);
            int id = Game.Send(ApiHelper.EndPoolSearch(request.RequestId)).MatchId;
            var summary = Player.ReportResult(id, Player.PlayMatch(id));
            won += summary.MoneyWon;
            if (!summary.IsMatchWinner)
                continue;
            wins++;
            var board = GetLeaderboard(showsClimb: true);
            Assert.Equal((rank, GetPoolPage().UserRank), (board.PreviousUserRank, board.UserRank));
            Assert.True(board.UserRank < rank);
            Assert.Equal(Manager.ClubId, board.PreviousNeighbours[Math.Min(rank - 1, 3)].User.TeamId);
            Assert.Equal(-1, GetLeaderboard(showsClimb: true).PreviousUserRank);
            rank = board.UserRank;
        }
        Assert.InRange(wins, 1, FiveOverPool.MatchesPerHour);
        Assert.Equal(wins * FiveOverPool.Money, won);
        Assert.InRange(GetPoolPage().SecondsUntilNextMatch, 1, 3600);
        Assert.Equal("Your players need a rest before they can play in the pool again.", RequestMatch(Game).Message);

        // watching the sponsor's clip ends the wait, and repeating the request doesn't count as another clip
        Assert.True(GetPoolPage().CanWatchRewardedVideo);
        for (int i = 0; i < 2; i++)
            Assert.Equal("SUCCESS", Game.Send(ApiHelper.EndPoolRest()).Status);
        Assert.Equal(
            (0, false, 1),
            (
                GetPoolPage().SecondsUntilNextMatch,
                GetPoolPage().CanWatchRewardedVideo,
                World.Actions.Today(Manager).CountOf(Actions.ClipForRest)
            )
        );
        Assert.Equal(PoolSearchState.Pending, RequestMatch(Game).Status);

        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(0, GetPoolPage().SecondsUntilNextMatch);
    }

    [Fact]
    public void Pool_wins_count_weekly_for_newcomers_and_daily_for_others()
    {
        // the test's clock starts on a Tuesday at noon, so the day ends in 12 hours
        ChangeWorld(() =>
        {
            for (int i = 0; i < 4; i++)
                World.FiveOverPool.NoteWin(Manager, 140);
        });
        Assert.Equal(("10 Glintcoins for 5 wins: you have 4", "This week's best"), GetTexts());
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub)));
        Assert.Equal(("5 Glintcoins for 5 wins: you have 4", "Today's best"), GetTexts());
        Assert.Equal(12 * 60 * 60, GetPoolPage().SecondsUntilReset);
        int rank = GetPoolPage().UserRank;
        // computer managers win pool matches throughout the day
        var best = GetLeaderboard(showsClimb: false).Leaders.ConvertAll(one => one.Wins);
        Assert.True(best[0] > 5 && best.Distinct().Count() > 3, string.Join(' ', best));

        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(("3 Glintcoins for 2 wins: you have 0", "Today's best"), GetTexts());
        Assert.True(GetPoolPage().UserRank > rank);
        Assert.Equal(4, World.FiveOverPool.StandingOf(Manager, FiveOverPool.Week).Wins);
        TestServer.Clock.Advance(TimeSpan.FromDays(4));
        GetPoolPage();
        Assert.Equal(0, World.FiveOverPool.StandingOf(Manager, FiveOverPool.Week).Wins);

        (string, string) GetTexts() =>
            (GetPoolPage().MegaRewardText, GetLeaderboard(showsClimb: false).LeaderboardTitle);
    }

    [Fact]
    public void Aimed_pool_matches_have_eleven_players_and_ladder_matches_six()
    {
        var request = RequestMatch(Game);
        int id = Game.Send(ApiHelper.EndPoolSearch(request.RequestId)).MatchId;
        var preview = Game.Send(ApiHelper.GetFiveOverOpponent(id, isAimed: true));
        var played = Player.PlayMatch(id, isAimed: true);
        Assert.Equal(
            (preview.OwnTeamBattingStars, preview.OpponentTeamBattingStars),
            (
                Rounding.WholeStars(played.Match.HomeTeamBattingStrength),
                Rounding.WholeStars(played.Match.AwayTeamBattingStrength)
            )
        );
        Assert.Equal(
            (Match.Aimed, 11, 11, 10),
            (
                played.Match.Type,
                played.Match.HomeTeamPlayers.Count,
                played.Match.AwayTeamPlayers.Count,
                played.Match.MaxWickets
            )
        );
        var summary = Player.ReportResult(id, played);
        Assert.Equal(("SUCCESS", played.Match.WinnerTeamId), (summary.Status, summary.Match.WinnerTeamId));

        Assert.Equal(6, Player.PlayMatch(Player.StartMatch(), isAimed: true).Match.HomeTeamPlayers.Count);
    }

    [Fact]
    public void Daily_leaderboard_omits_managers_without_a_win()
    {
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub)));
        TestServer.Clock.Advance(TimeSpan.FromSeconds(World.Clock.SecondsToTomorrow + 60));
        var board = GetLeaderboard(showsClimb: false);
        Assert.DoesNotContain(board.Leaders, one => one.Wins == 0);
        Assert.Contains(board.Neighbours, one => one.User.TeamId == Manager.ClubId);
    }

    static PoolSearchState RequestMatch(GameClient game) => game.Send(ApiHelper.StartPoolSearch());

    static PoolSearchState CheckRequest(GameClient game, PoolSearchState request) =>
        game.Send(ApiHelper.ContinuePoolSearch(request.RequestId));

    static (string Name, bool IsComputer) Opponent(GameClient game, int matchId)
    {
        var opponent = game.Send(ApiHelper.GetFiveOverOpponent(matchId));
        Assert.NotEqual(opponent.IsPerson, opponent.OpponentUserName.Contains("(computer)"));
        return (opponent.OpponentTeamName, !opponent.IsPerson);
    }

    FiveOverPoolPage GetPoolPage() => Game.Send(ApiHelper.GetFiveOverPoolPage());

    LeaderboardData GetLeaderboard(bool showsClimb) => Game.Send(ApiHelper.GetFiveOverPoolLeaderboard(showsClimb));
}
