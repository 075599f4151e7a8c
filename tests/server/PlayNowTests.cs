namespace Vantrel.Server.Tests;

/// <summary>Tests matches that start at once, and the pool of managers who are looking for an opponent.</summary>
public sealed class PlayNowTests : ManagerTests
{
    static readonly TimeSpan matchDuration = TimeSpan.FromMinutes(7);

    [Fact]
    public void Blitz_and_instant_matches_start_without_the_opponents_consent()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 4);
        var rival = SimilarClub;
        int fitness = World.Cricketers[OwnClub.PlayerIds[0]].Fitness;
        var blitz = Game.Send(ApiHelper.PlayBlitzMatches(rival.Id, 1, 5, 0, 0, 1)).Matches.Single();
        Assert.Equal((MatchStatus.Ended, 3), (blitz.Status, Manager.Glintcoins));
        Assert.NotEqual("", blitz.ResultMessage);
        Assert.True(World.Cricketers[OwnClub.PlayerIds[0]].Fitness >= fitness);
        Assert.Equal(blitz.ResultMessage, Game.Send(ApiHelper.GetMatchSummary(blitz.Id)).Match.ResultMessage);

        var request = ApiHelper.SubmitInstantChallenge(rival.Id, 2, "", new());
        var instant = Game.Send(request);
        Assert.Equal((true, 1), (instant.IsStartImmediate, Manager.Glintcoins));
        Assert.StartsWith("Your last instant match", Game.Send(request).Message);
        // the match starts in a moment, so the manager is taken to its page after saving the line-up
        Assert.True(
            Game.Send(
                ApiHelper.SaveLineup(
                    instant.MatchId,
                    LineupForm.Of(Game.Send(ApiHelper.GetLineup(instant.MatchId)).BatFirstOrder)
                )
            ).IsMatchAboutToBegin
        );
        TestServer.Advance(matchDuration);
        Assert.Equal(MatchStatus.Ended, World.Matches[instant.MatchId].Status);
        Assert.Equal(ResponseStatus.TooFewGlintcoins, Game.Send(request).Status);

        var page = Game.Send(ApiHelper.GetTeamPage(rival.Id));
        Assert.Equal(2, page.HeadToHead!.TotalMatches);
    }

    [Fact]
    public void Opponent_gets_one_notice_that_sums_up_all_blitz_matches()
    {
        const int Matches = 3;
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = Matches * QuickMatches.BlitzFee);
        string challenger = OwnClub.Name;
        SignUp();
        var other = FindManager("Bob Ray");
        var winners = Enumerable
            .Range(0, Matches)
            .Select(_ =>
                Game.Send(ApiHelper.PlayBlitzMatches(other.ClubId, 0, 0, 0, 0, 1)).Matches.Single().WinnerTeamId
            )
            .ToList();
        var news = World
            .Notices.Of(other)
            .FindAll(notice => notice.Message.EndsWith("Blitz", StringComparison.Ordinal));
        Assert.Equal(
            $"We won {winners.Count(winner => winner == other.ClubId)} of {Matches} matches against {challenger} · Blitz",
            Assert.Single(news).Message
        );
    }

    [Fact]
    public void Opponent_is_notified_urgently_of_an_instant_match()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = ClubRules.InstantFee);
        string challenger = OwnClub.Name;
        SignUp();
        var other = FindManager("Bob Ray");
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SubmitInstantChallenge(other.ClubId, 2, "", new())).Status);
        Assert.Equal($"{challenger} are playing us right now!", World.Notices.Urgent(other)!.Message);
    }

    [Fact]
    public void Managers_who_challenge_each_other_simultaneously_play_a_single_match()
    {
        var bob = SignUp();
        Manager ann = FindManager("Ann Lee");
        Manager ray = FindManager("Bob Ray");
        ChangeWorld(() =>
        {
            World.Managers.Edit(ann).Glintcoins = ClubRules.InstantFee;
            World.Managers.Edit(ray).Glintcoins = ClubRules.InstantFee;
        });
        var first = Game.Send(ApiHelper.SubmitInstantChallenge(ray.ClubId, 2, "", new()));
        var second = bob.Send(ApiHelper.SubmitInstantChallenge(ann.ClubId, 1, "", new()));
        Assert.Equal((first.MatchId, 0, ClubRules.InstantFee), (second.MatchId, ann.Glintcoins, ray.Glintcoins));
        // opening the match's page dismisses the notice
        bob.Send(ApiHelper.GetMatch(second.MatchId));
        Assert.Null(World.Notices.Urgent(ray));
    }

    [Fact]
    public void Win_over_a_much_weaker_club_earns_no_more_than_a_loss()
    {
        const int Matches = 3;
        var rival = SimilarClub;
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Glintcoins = Matches;
            var squads = new Squads(World);
            for (int i = 0; i < LineupRules.Eleven; i++)
                squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 9, days: 25 * Vantrel.Core.Player.DaysAYear);
        });
        int before = Manager.Reputation;
        for (int i = 0; i < Matches; i++)
            Assert.Equal(
                OwnClub.Id,
                Game.Send(ApiHelper.PlayBlitzMatches(rival.Id, 0, 0, 0, 0, 1)).Matches.Single().WinnerTeamId
            );
        Assert.Equal(before + Matches * Reputations.PointsForResult(hasWon: false, isTie: false), Manager.Reputation);
        Assert.False(Game.Send(ApiHelper.GetInstantMatchOptions(rival.Id)).IsWinCounted);
    }

    [Fact]
    public void Managers_can_play_instant_matches_against_a_leagues_all_stars()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 2);
        TestServer.Advance(TimeSpan.FromMinutes(40));
        var league = World.Pyramid.Of(1)[0];
        var team = Game.Send(ApiHelper.GetLeaguePage($"{league.Id}")).League.AllStarTeam;
        var offer = Game.Send(ApiHelper.GetAllStarMatchOptions(team.Id));
        Assert.Equal((5, true), (offer.ChanceOfWinning, offer.IsWinCounted));
        var planned = Game.Send(ApiHelper.SubmitInstantChallenge(offer.ChallengedTeam.Id, 2, "", new()));
        Assert.Equal((true, 0), (planned.IsStartImmediate, Manager.Glintcoins));
        var upcoming = Game.Send(ApiHelper.GetMatch(planned.MatchId)).Match;
        Assert.Equal(
            11,
            upcoming.AwayTeamPlayers.Count(player => team.AllStarPlayers.Exists(star => star.PlayerId == player.Id))
        );
        Assert.DoesNotContain(World.MatchesOf(upcoming.AwayTeamId), match => match.Id == planned.MatchId);
        Assert.Contains(Game.GetDashboard().Tasks, task => task.Title == $"Match against {AllStars.NameOf(league)}");
        TestServer.Advance(matchDuration);
        var summary = Game.Send(ApiHelper.GetMatchSummary(planned.MatchId));
        Assert.Equal((AllStars.NameOf(league), OwnClub.Name), (summary.Match.AwayTeamName, summary.Match.HomeTeamName));
        Assert.Contains(summary.TeamSummaries.SelectMany(side => side.Batsmen), player =>
            team.AllStarPlayers.Exists(star => star.PlayerName == player.PlayerName)
        );
        Assert.False(summary.CanPlayRevengeMatch);
        int player = summary
            .TeamSummaries.SelectMany(side => side.Batsmen)
            .First(player => OwnClub.PlayerIds.Contains(player.PlayerId))
            .PlayerId;
        Assert.Equal(
            AllStars.NameOf(league),
            Game.Send(ApiHelper.GetPerformanceHistory(player, 0)).OtherPerformances.Single().Match.AwayTeamName
        );
    }

    [Fact]
    public void Managers_in_the_pool_get_challenges_until_they_leave()
    {
        Game.Send(ApiHelper.TogglePlayNowStatus());
        TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.NotNull(World.Notices.Urgent(Manager));
        var challenge = Assert.Single(Game.Send(ApiHelper.GetPendingRequests()).Challenges);
        Game.Send(ApiHelper.TogglePlayNowStatus());
        Game.Send(ApiHelper.RejectChallenge(challenge.Id));
        TestServer.Advance(TimeSpan.FromMinutes(8));
        Assert.Empty(Game.Send(ApiHelper.GetPendingRequests()).Challenges);
        Game.Send(ApiHelper.TogglePlayNowStatus());
        TestServer.Advance(TimeSpan.FromMinutes(30));
        Assert.False(Game.Send(ApiHelper.GetPlayNowPool()).IsActiveInPool);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Open_pool_is_updated_when_a_manager_in_it_goes_offline(bool closesGame)
    {
        var other = SignUp();
        other.Send(ApiHelper.TogglePlayNowStatus());
        using var pushClient = new PushClient(Game).JoinRoom(Rooms.OfPlayNow());
        if (closesGame)
            new PushClient(other).Dispose();
        else
        {
            ChangeWorld(() => FindManager("Bob Ray").SeenAt = 0);
            TestServer.Advance(TimeSpan.FromMinutes(1));
        }
        PushClient.WaitUntil(() => pushClient.GetEvents(Rooms.OfPlayNow()).Count > 0);
    }

    [Fact]
    public void Pool_lists_human_managers_before_better_matched_computer_managers()
    {
        var own = Strength.Of(OwnClub, World);
        var person = World.Managers[World.Clubs.MaxBy(club => Strength.Of(club, World).Total)!.ManagerId];
        ChangeWorld(() =>
        {
            World.Managers.Edit(person).IsComputer = false;
            person.SeenAt = World.Clock.Unix;
            person.PlayNow.IsIn = true;
        });
        var pool = Game.Send(ApiHelper.GetPlayNowPool()).Managers;
        Assert.Equal(person.ClubId, pool[0].User.TeamId);
        Assert.Contains(pool, card => Distance(card) < Distance(pool[0]));

        float Distance(PlayNowManager card) => Math.Abs(card.BattingStars + card.BowlingStars - own.Total);
    }

    [Fact]
    public void Pool_page_lists_available_opponents_and_ranks_recent_winners()
    {
        var pool = Game.Send(ApiHelper.GetPlayNowPool());
        Assert.True(pool.Managers.Count > 10 && !pool.IsActiveInPool);
        Assert.All(Game.Send(ApiHelper.GetPlayNowPoolWithFilters(0, 18, 40, 15, 100, 1)).Managers, card =>
            Assert.InRange(card.BattingStars, 18, 40)
        );
        Game.Send(ApiHelper.TogglePlayNowStatus());
        Game.Send(ApiHelper.UpdatePlayNowMessage("Come on!"));
        pool = Game.Send(ApiHelper.GetPlayNowPool());
        Assert.Equal((true, "Come on!"), (pool.IsActiveInPool, pool.PoolMessage));
        var rival = SimilarClub;
        Assert.True(IsFound());
        World.Blocks.Add(World.Managers[rival.ManagerId], Manager);
        Assert.False(IsFound());

        World.PlayNowPool.NoteWin(Manager);
        World.Commit();
        var board = Game.Send(ApiHelper.GetPlayNowLeaderboard(1));
        Assert.Contains(board.Leaders, row => row.User.TeamId == OwnClub.Id && row.Wins >= 1);

        foreach (var manager in World.Managers.Where(manager => manager.IsComputer).Take(30))
            for (int i = 0; i < 2; i++)
                World.PlayNowPool.NoteWin(manager);
        World.Commit();
        board = Game.Send(ApiHelper.GetPlayNowLeaderboard(1));
        Assert.Equal((20, OwnClub.Id), (board.Leaders.Count, board.Neighbours[2].User.TeamId));

        bool IsFound() =>
            Game.Send(ApiHelper.GetOpponentSearchResults(rival.Name, ""))
                .Results.Exists(card => card.User.TeamId == rival.Id);
    }
}
