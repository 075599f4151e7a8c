/*
 * Tests the pool, where a manager asks for a match and then polls until the server finds an
 * opponent. Create makes the request and Check polls it, while F5PoolBotMatch turns it into a
 * match against a bot without waiting. Matches are then played and reported through Player, and
 * Index and Board show the resulting rank, rewards and waiting time. Tests turn Ground.Clock to
 * let time pass, and use Change to set up the world directly.
 */
namespace Vantrel.Server.Tests;

public sealed class PoolTests : ManagerTests
{
    [Fact]
    public void Pool_pairs_two_waiting_managers()
    {
        var friend = SignUp();
        // Creating a request does not pair it, even if somebody is waiting already, so both start
        // as pending. The friend's check below then pairs the two.
        var (first, second) = (Create(Game), Create(friend));
        Assert.Equal((F5CreateMatchData.Pending, F5CreateMatchData.Pending), (first.Status, second.Status));
        second = Check(friend, second);
        first = Check(Game, first);
        Assert.Equal((F5CreateMatchData.Created, F5CreateMatchData.Created), (first.Status, second.Status));
        // The list follows the order of World.Managers, so clubs[0] belongs to the manager of Game
        // and clubs[1] to the friend.
        string[] clubs = [.. World.Managers.Where(manager => !manager.IsComputer).Select(manager => World.Clubs[manager.ClubId].Name)];
        Assert.Equal([(clubs[1], false), (clubs[0], false)], new[] { Opponent(Game, first.MatchId), Opponent(friend, second.MatchId) });
        // each manager plays a match of their own, at home
        Assert.Equal("SUCCESS", Player.Report(first.MatchId, Player.Play(first.MatchId)).Status);
        // The two match IDs differ, so reporting the first match leaves the second one live. The
        // verdicts compare both results and can only come after the second report.
        Assert.Equal(MatchStatus.Live, World.FiveOvers[second.MatchId].Status);
        Assert.Empty(Verdicts());
        var other = new FiveOverPlayer(friend, Ground.Clock);
        other.Report(second.MatchId, other.Play(second.MatchId));
        Assert.Equal(2, Verdicts().Count);
        Assert.Single(Verdicts(), message => message.StartsWith("You did better than ", StringComparison.Ordinal));

        List<string> Verdicts() => [.. World.Inbox.Select(notice => notice.Message).Where(message => message.Contains("did better"))];
    }

    [Fact]
    public void Manager_alone_in_the_pool_soon_meets_a_computer_managers_club()
    {
        var request = Create(Game);
        Assert.Equal(F5CreateMatchData.Pending, Check(Game, request).Status);
        Ground.Clock.Turn(TimeSpan.FromSeconds(5));
        request = Check(Game, request);
        Assert.Equal(F5CreateMatchData.Created, request.Status);
        Assert.True(Opponent(Game, request.MatchId).IsComputer);

        // the match can't be cancelled any more, and no second one can be requested
        Assert.Equal(F5CreateMatchData.Created, Game.Ask(ApiHelper.CancelF5PoolMatch(request.F5PoolRequestId)).Status);
        Assert.Equal("You have a match in the pool already. Play on!", Create(Game).Message);
        // A time of -1 stands for a match that is still to be played. Otherwise 0 means that the
        // manager may play now, and a positive number is the rest in seconds.
        Assert.Equal((-1, request.MatchId), (Index().TimeLeftForNextMatch, Index().Match.Id));
    }

    [Fact]
    public void Pool_never_pairs_managers_who_cancelled_left_or_are_blocked()
    {
        var request = Create(Game);
        Assert.Equal(F5CreateMatchData.Cancelled, Game.Ask(ApiHelper.CancelF5PoolMatch(request.F5PoolRequestId)).Status);
        Assert.Equal(F5CreateMatchData.Cancelled, Check(Game, request).Status);
        // This request is never checked again, so after a minute it counts as abandoned and the
        // friend isn't paired with it.
        Create(Game);
        Ground.Clock.Turn(TimeSpan.FromMinutes(1));
        var friend = SignUp();
        Assert.Equal(F5CreateMatchData.Pending, Check(friend, Create(friend)).Status);

        Create(Game);
        // Only one side blocks the other, but that also keeps the blocked friend's own check from
        // pairing them. The clock isn't turned meanwhile, or a computer manager's club could step
        // in.
        Game.Ask(ApiHelper.TeamIgnore(Person("Bob Ray").ClubId));
        Assert.Equal(F5CreateMatchData.Pending, Check(friend, Create(friend)).Status);
    }

    [Fact]
    public void Pool_wins_pay_and_improve_the_rank_up_to_the_hourly_limit()
    {
        int rank = Index().CurrentUserRank, wins = 0;
        long won = 0;
        // The clock stays untouched in this loop, so all these matches fall into the same hour and
        // use up the limit.
        for (int i = 0; i < Pool.MatchesAnHour; i++)
        {
            var request = Create(Game);
            int id = Game.Ask(ApiHelper.F5PoolBotMatch(request.F5PoolRequestId)).MatchId;
            var summary = Player.Report(id, Player.Play(id));
            won += summary.F5MatchRewardsFinance;
            if (!summary.IsMatchWinner) continue;
            wins++;
            var board = Board(showsClimb: true);
            Assert.Equal((rank, Index().CurrentUserRank), (board.OldUserRank, board.CurrentUserRank));
            Assert.True(board.CurrentUserRank < rank);
            // The list shows at most three managers above the old rank. From rank 10 the manager
            // is at index 3, from rank 2 at index 1.
            Assert.Equal(Manager.ClubId, board.OldMemberClose[Math.Min(rank - 1, 3)].User.TeamId);
            // The climb is reported once. Asking again gives -1 as the old rank.
            Assert.Equal(-1, Board(showsClimb: true).OldUserRank);
            rank = board.CurrentUserRank;
        }
        // Without a single win, the loop would have skipped its checks of the board.
        Assert.InRange(wins, 1, Pool.MatchesAnHour);
        Assert.Equal(wins * Pool.Money, won);
        Assert.InRange(Index().TimeLeftForNextMatch, 1, 3600);
        Assert.Equal("Your players have to rest before they can play in the pool again.", Create(Game).Message);

        // watching the sponsor's clip ends the wait; a repeated request counts only once
        Assert.True(Index().CanWatchRewardedVideo);
        for (int i = 0; i < 2; i++) Assert.Equal("SUCCESS", Game.Ask(ApiHelper.F5PoolPageRewardedVideo()).Status);
        Assert.Equal((0, false, 1), (Index().TimeLeftForNextMatch, Index().CanWatchRewardedVideo, World.Deeds.Today(Manager).Of(Deeds.ClipForRest)));
        Assert.Equal(F5CreateMatchData.Pending, Create(Game).Status);

        Ground.Clock.Turn(TimeSpan.FromDays(1));
        Assert.Equal(0, Index().TimeLeftForNextMatch);
    }

    [Fact]
    public void Pool_wins_count_weekly_for_newcomers_and_daily_for_others()
    {
        // the test clock starts on a Tuesday at noon
        Change(() =>
        {
            // Four wins are one short of the five that the reward asks for.
            for (int i = 0; i < 4; i++) World.Pool.NoteWin(Manager, 140);
        });
        Assert.Equal(("10 Glintcoins for 5 wins: you have 4", "This week's best"), Told());
        // Once the pyramid has taken in the club, its manager is no longer a newcomer. The four
        // wins now count for the day, with a smaller reward.
        Change(() => World.Pyramid.TakeIn(World.Clubs.Change(Own)));
        Assert.Equal(("5 Glintcoins for 5 wins: you have 4", "Today's best"), Told());
        Assert.Equal(12 * 60 * 60, Index().TimeLeftToReset);
        int rank = Index().CurrentUserRank;
        // computer managers win pool matches throughout the day
        var best = Board(showsClimb: false).Leaderboard.ConvertAll(one => one.Rating);
        Assert.True(best[0] > 5 && best.Distinct().Count() > 3, string.Join(' ', best));

        Ground.Clock.Turn(TimeSpan.FromDays(1));
        Assert.Equal(("3 Glintcoins for 2 wins: you have 0", "Today's best"), Told());
        Assert.True(Index().CurrentUserRank > rank);
        Assert.Equal(4, World.Pool.StandingOf(Manager, Pool.Week).Wins);
        // One day and then four lead from Tuesday noon to Sunday noon. By then the week's count
        // has started again, whereas after the first day it still stood at 4.
        Ground.Clock.Turn(TimeSpan.FromDays(4));
        Index();
        Assert.Equal(0, World.Pool.StandingOf(Manager, Pool.Week).Wins);

        (string, string) Told() => (Index().RewardText, Board(showsClimb: false).LeaderboardTitle);
    }

    [Fact]
    public void Aimed_pool_matches_have_eleven_players_and_ladder_matches_six()
    {
        var request = Create(Game);
        int id = Game.Ask(ApiHelper.F5PoolBotMatch(request.F5PoolRequestId)).MatchId;
        var told = Game.Ask(ApiHelper.OpponentTeam(id, isAimed: true));
        var played = Player.Play(id, isAimed: true);
        Assert.Equal(
            (told.OwnTeamBattingStars, told.OpponentTeamBattingStars),
            (Rounding.WholeStars(played.Match.HomeTeamBattingStrength), Rounding.WholeStars(played.Match.AwayTeamBattingStrength)));
        Assert.Equal((Match.Aimed, 11, 11, 10),
            (played.Match.Type, played.Match.HomeTeamPlayers.Count, played.Match.AwayTeamPlayers.Count, played.Match.MaxNumberOfWickets));
        var summary = Player.Report(id, played);
        Assert.Equal(("SUCCESS", played.Match.WinnerTeamId), (summary.Status, summary.Match.WinnerTeamId));

        // The match itself decides the number of players: a ladder match keeps its six even when
        // it is requested as aimed.
        Assert.Equal(6, Player.Play(Player.Start(), isAimed: true).Match.HomeTeamPlayers.Count);
    }

    [Fact]
    public void Daily_leaderboard_omits_managers_without_a_win()
    {
        Change(() => World.Pyramid.TakeIn(World.Clubs.Change(Own)));
        // A minute past midnight the manager has no win today, so the top list leaves them out,
        // but the list of close ranks must still contain them.
        Ground.Clock.Turn(TimeSpan.FromSeconds(World.Clock.SecondsToTomorrow + 60));
        var board = Board(showsClimb: false);
        Assert.DoesNotContain(board.Leaderboard, one => one.Rating == 0);
        Assert.Contains(board.MembersClose, one => one.User.TeamId == Manager.ClubId);
    }

    static F5CreateMatchData Create(GameClient game) => game.Ask(ApiHelper.CreateF5PoolMatch());

    static F5CreateMatchData Check(GameClient game, F5CreateMatchData request) => game.Ask(ApiHelper.F5PoolMatchStatus(request.F5PoolRequestId));

    static (string Name, bool IsComputer) Opponent(GameClient game, int matchId)
    {
        var opponent = game.Ask(ApiHelper.OpponentTeam(matchId));
        // The two values must differ: a person's name lacks the computer label, and a computer
        // manager's name has it.
        Assert.NotEqual(opponent.IsPerson, opponent.OpponentUserName.Contains("(computer)"));
        return (opponent.OpponentTeamName, !opponent.IsPerson);
    }

    F5PoolPageData Index() => Game.Ask(ApiHelper.F5PoolIndex());

    DashboardNetworthLeaderboardData Board(bool showsClimb) => Game.Ask(ApiHelper.F5PoolLeaderboard(showsClimb));
}
