namespace Vantrel.Server.Tests;

/// <summary>Managers ask each other for matches, and get what both have put in.</summary>
public sealed class ChallengeTests : ManagerTests
{
    static readonly TimeSpan answered = TimeSpan.FromMinutes(1), played = TimeSpan.FromMinutes(7);

    Club Own => World.Clubs[Manager.ClubId];

    /// <summary>A computer's club about as strong as one's own.</summary>
    Club Equal => World.Clubs.Where(club => club != Own).MinBy(club => Math.Abs(Strength.Of(club, World).Total - Strength.Of(Own, World).Total))!;

    void Give(int glintcoins)
    {
        World.Bank.PayGlintcoins(Manager, glintcoins - Manager.Glintcoins, "Test");
        World.Commit();
    }

    T Ask<T>(Address<T> address) where T : ResponseDataModel, new() => Game.Ask(address);

    TeamPage Challenge(Club club, int stake = 0, string at = "ASAP", int pitch = 3) =>
        Ask(ApiHelper.SubmitChallenge(
            new() { ChallengedTeamId = club.Id, MatchScheduledAt = at, Message = "Ready?", MatchPitchTypeId = pitch, BetCredits = stake }, new()));

    List<LeagueMatch> MatchesAgainst(Club club, string kind) =>
        [.. World.MatchesOf(club.Id).Where(match => match.Kind == kind && match.Has(World.Managers.First(manager => !manager.IsComputer).ClubId))
            .OrderBy(match => match.StartsAt)];

    [Fact]
    public void A_computer_manager_answers_within_a_minute_and_the_winner_gets_both_stakes_once()
    {
        Give(10);
        // some say no: the next one is asked
        var candidates = World.Clubs.Where(club => club != Own).OrderBy(club => Math.Abs(Strength.Of(club, World).Total - Strength.Of(Own, World).Total))
            .Take(6).ToList();
        foreach (var club in candidates) Assert.Equal(AnswerStatus.Success, Challenge(club, stake: 2).Status);
        Assert.Equal(AnswerStatus.Error, Challenge(candidates[0]).Status);
        Assert.Equal((10, candidates.Count), (Manager.Glintcoins, Ask(ApiHelper.PendingRequestsPageUrl()).SentRequests.Count));

        Ground.Play(answered);
        Assert.Empty(World.AskedBy(Own.Id));
        var matches = candidates.SelectMany(club => MatchesAgainst(club, Exhibitions.Kind)).ToList();
        Assert.NotEmpty(matches);
        Assert.Equal(10 - 2 * matches.Count, Manager.Glintcoins);
        Assert.All(matches, match => Assert.Equal(3, match.PitchId));

        Ground.Play(played);
        int Back(LeagueMatch match) => match.WinnerId == Own.Id ? 4 : match.WinnerId == Match.NoTeam ? 2 : 0;
        Assert.Equal(10 - 2 * matches.Count + matches.Sum(Back), Manager.Glintcoins);
        Assert.All(matches, match => Assert.Equal(Back(match), Ask(ApiHelper.MatchSummaryData(match.Id)).CreditsWon));
        Assert.DoesNotContain(World.Notices.Of(Manager), notice => notice.Page == PageNames.Match);
        Assert.DoesNotContain(World.ClubChallenges, challenge => challenge.Has(Own.Id) && challenge.IsAccepted);
        Assert.Equal("Green pitch", Ask(ApiHelper.MatchView(matches[0].Id)).Match.PitchType);
    }

    [Fact]
    public void A_request_is_answered_once_and_costs_nothing_before()
    {
        Give(5);
        var other = SignUp("Bo Ray", "York Yaks", 2);
        var rival = Person("Bo Ray");
        Assert.Equal(AnswerStatus.Success, Challenge(World.Clubs[rival.ClubId], stake: 1).Status);
        var request = Assert.Single(other.Ask(ApiHelper.PendingRequestsPageUrl()).Requests);
        Assert.Equal(("Challenge", "Ready?", 1, true), (request.MatchType, request.Message, request.BetCredits, request.ShowAsap));
        Assert.Contains(World.Notices.Of(rival), notice => notice.Page == PageNames.PendingRequests);

        // he hasn't the stake yet, and only he can answer
        World.Bank.PayGlintcoins(rival, -rival.Glintcoins, "Test");
        World.Commit();
        Assert.Equal(AnswerStatus.TooFewGlintcoins, other.Ask(ApiHelper.AcceptChallengeRequestUrl(request.Id)).Status);
        Assert.Equal(AnswerStatus.Error, Game.Ask(ApiHelper.AcceptChallengeRequestUrl(request.Id)).Status);
        World.Bank.PayGlintcoins(rival, 3, "Test");
        World.Commit();

        var answers =
            new[]
            {
                (other, ApiHelper.AcceptChallengeRequestUrl(request.Id)), (other, ApiHelper.AcceptChallengeRequestUrl(request.Id)),
                (Game, ApiHelper.WithdrawChallengeRequestUrl(request.Id)),
            }
            .AsParallel().WithDegreeOfParallelism(3).Select(answer => answer.Item1.Ask(answer.Item2)).ToList();
        var done = Assert.Single(answers, answer => answer.Status == AnswerStatus.Success);
        Assert.Equal(done.MatchId == -1 ? (5, 3, 0) : (4, 2, 1),
            (Person("Ann Lee").Glintcoins, rival.Glintcoins,
                MatchesAgainst(World.Clubs[rival.ClubId], Exhibitions.Kind).Count));
        Assert.Empty(other.Ask(ApiHelper.PendingRequestsPageUrl()).Requests);
        Assert.DoesNotContain(World.Notices.Of(rival), notice => notice.Page == PageNames.PendingRequests);
    }

    [Fact]
    public void Who_is_asked_hears_of_it_until_it_is_taken_back_or_one_blocks_the_other()
    {
        Give(5);
        var other = SignUp("Bo Ray", "York Yaks", 2);
        var (ann, rival) = (Person("Ann Lee"), Person("Bo Ray"));
        foreach (var end in new Action[]
            {
                () => Ask(ApiHelper.WithdrawChallengeRequestUrl(World.AskedBy(ann.ClubId)[0].Id)), () => other.Ask(ApiHelper.TeamIgnore(ann.ClubId)),
            })
        {
            Challenge(World.Clubs[rival.ClubId]);
            var told = other.Ask(ApiHelper.GetUserPopups()).CurrentUserData!;
            Assert.Equal((1, PageNames.PendingRequests), (told.TotalPendingRequests, told.UrgentUniversalNotification.PrefabPath));
            // who has read it among his requests isn't told as well
            Assert.Equal("", other.Ask(ApiHelper.PendingRequestsPageUrl()).CurrentUserData!.UrgentUniversalNotification.PrefabPath);
            end();
            told = other.Ask(ApiHelper.PendingRequestsPageUrl()).CurrentUserData;
            Assert.Equal((0, 0), (told.TotalPendingRequests, World.Notices.Of(rival).Count(notice => notice.Page == PageNames.PendingRequests)));
        }
        Assert.Empty(Ask(ApiHelper.PendingRequestsPageUrl()).SentRequests);
        Assert.False(Ask(ApiHelper.TeamPageUrl(rival.ClubId)).CanUserChallenge);
    }

    [Fact]
    public void Two_who_are_asked_for_a_match_are_asked_for_different_times()
    {
        Give(5);
        var (one, other) = (World.Clubs.First(IsLow), World.Clubs.Last(IsLow));
        string first = First(one);
        Assert.Equal(AnswerStatus.Success, Challenge(one, at: first).Status);
        Assert.NotEqual(first, First(other));
        Assert.Equal("One of you can't play then any more. Choose another moment!", Challenge(other, at: first).Message);

        bool IsLow(Club club) => World.Leagues.Find(club.LeagueId)?.Division == Pyramid.Divisions;

        string First(Club club) => Ask(ApiHelper.TeamExhibitionChallengeActivity(club.Id)).TimeSlots[0].TimeSlot;
    }

    [Theory]
    [InlineData(7, true), InlineData(5, false)]
    public void Newcomers_play_only_friendlies_against_high_divisions_until_they_have_friends_there(int division, bool may)
    {
        Give(10);
        var rival = World.Pyramid.Of(division)[0].Table.Select(standing => World.Clubs[standing.ClubId])
            .First(club => !World.PlayNowPool.Has(World.Managers[club.ManagerId]));
        Assert.Equal(may, Ask(ApiHelper.TeamPageUrl(rival.Id)).CanUserChallengeOtherTeam);
        Assert.Equal(may, Challenge(rival).Status == AnswerStatus.Success);
        Assert.Equal(may, Ask(ApiHelper.RecentMatchPlayNowBlitzChallenge(rival.Id, 0, 0, 0, 0, 1)).Status == AnswerStatus.Success);
        Change(() => World.Friendships.Unite(Manager, World.Managers[rival.ManagerId], "the moon"));
        Assert.True(Ask(ApiHelper.TeamPageUrl(rival.Id)).CanUserChallengeOtherTeam);
    }

    [Fact]
    public void What_others_read_is_checked()
    {
        var rival = Equal;
        Assert.Equal(AbusiveWords.Warning, Ask(ApiHelper.SubmitChallenge(
            new() { ChallengedTeamId = rival.Id, Message = "You bastard", MatchPitchTypeId = 3 }, new())).Message);
        Assert.Equal(AbusiveWords.Warning, Ask(ApiHelper.UpdatePoolMessage("You bastard")).Message);
        Assert.Empty(World.AskedBy(Own.Id));
    }

    [Fact]
    public void Whoever_asks_for_a_match_says_whether_borrowed_players_may_play()
    {
        var lender = Equal;
        var other = SignUp("Bo Ray", "York Yaks", 2);
        int own = Person("Ann Lee").ClubId, rival = Person("Bo Ray").ClubId;
        var player = World.Cricketers[lender.PlayerIds[0]];
        Change(() =>
        {
            World.Cricketers.Change(player).ScaleSkills(.1f);
            World.Loans.Lend(player, World.Clubs[own], World.Now + Loans.Usual);
        });
        foreach (bool may in new[] { true, false })
        {
            Ask(ApiHelper.SubmitFriendlyMatchChallenge(rival, "ASAP", "Ready?", own, 0, may));
            var request = Assert.Single(other.Ask(ApiHelper.PendingRequestsPageUrl()).Requests);
            // whoever wanted to ask for the same has only to answer
            Assert.Contains("in your inbox", other.Ask(ApiHelper.TeamChallengeActivity(own)).GetErrorMessage());
            int match = other.Ask(ApiHelper.AcceptChallengeRequestUrl(request.Id)).MatchId;
            Assert.Equal((may, may), (request.TakeLoanPlayer, Ask(ApiHelper.MatchSetOrder(match)).Players.Exists(one => one.Id == player.Id)));
            // one friendly at a time
            Assert.Contains("on its way already", Ask(ApiHelper.TeamChallengeActivity(rival)).GetErrorMessage());
            Ground.Play(TimeSpan.FromMinutes(10));
        }
    }

    [Fact]
    public void Whoever_comes_back_after_a_match_is_not_told_that_it_will_be_played()
    {
        Give(5);
        var other = SignUp("Bo Ray", "York Yaks", 2);
        Challenge(World.Clubs[Person("Bo Ray").ClubId]);
        other.Ask(ApiHelper.AcceptChallengeRequestUrl(World.AskedOf(Person("Bo Ray").ClubId)[0].Id));
        Assert.Contains(Told(), words => words.Contains("will play us"));
        Ground.Play(TimeSpan.FromMinutes(10));
        Assert.DoesNotContain(Told(), words => words.Contains("will play us"));

        IEnumerable<string> Told() => Ask(ApiHelper.GetUniversalPopupDetails()).PopupList.Select(popup => popup.Message);
    }

    [Fact]
    public void Two_newcomers_can_meet_while_their_qualifiers_go_on()
    {
        int rival = Game.JoinLeague().League.LeagueStatuses.Find(club => club.TeamId != Own.Id)!.TeamId;
        Assert.InRange(Ask(ApiHelper.TeamChallengeActivity(rival)).TimeSlots[0].Timestamp - World.Clock.Unix, 0, 10 * 60);
    }

    [Fact]
    public void A_series_is_five_matches_with_one_bounty()
    {
        var (club, rival) = (Own, Equal);
        World.Bank.Pay(club, 200_000 - club.Money, Bank.Others, "Test");
        World.Bank.Pay(rival, 900_000, Bank.Others, "Test");
        World.Commit();
        var offer = Ask(ApiHelper.GetBilateralRequestPageData(rival.Id));
        var times = offer.TimeSlots.Take(5).ToList();
        Assert.Equal(AnswerStatus.Error,
            Game.Ask(ApiHelper.SubmitBilateralRequestPageData(rival.Id, "", 50_000, [1, 2, 3, 4, 1], [.. Enumerable.Repeat(times[0], 5)])).Status);
        Assert.Equal(AnswerStatus.Success, Game.Ask(ApiHelper.SubmitBilateralRequestPageData(rival.Id, "Roses", 50_000, [1, 2, 3, 4, 1], times)).Status);

        var series = World.AskedBy(club.Id).Single();
        World.Managers.Change(Manager).MemberUntil = long.MaxValue;
        World.Commit();
        int bookmark = Ask(ApiHelper.CreateBookmark("BilateralSeries", series.Id)).BookmarkId;
        Assert.Equal(bookmark, Ask(ApiHelper.PendingRequestsPageUrl()).SentRequests.Single().BookmarkId);

        World.Challenges.Accept(rival, series.Id);
        World.Commit();
        Assert.Equal(150_000, club.Money);
        var kept = Ask(ApiHelper.GetBookmarks("BilateralSeries")).Bookmarks.Single();
        Assert.Equal(("Roses", $"{club.Name} v {rival.Name}"), (kept.Name, kept.CurrentBid));
        var matches = MatchesAgainst(rival, SeriesMatches.Kind);
        Assert.Equal([1, 2, 3, 4, 1], matches.ConvertAll(match => match.PitchId));
        Assert.Equal(times, matches.ConvertAll(match => World.Clock.UnixOf(match.StartsAt)));

        // a league leaves the time for each
        Assert.All(matches,
            match => Assert.DoesNotContain(World.MatchesOf(club.Id),
                other => other != match && Math.Abs(other.StartsAt - match.StartsAt) < ClubLeague.MatchLength));
        while (matches.Exists(match => match.Status != MatchStatus.Ended)) Ground.Play(TimeSpan.FromMinutes(5));
        int lead = matches.Count(match => match.WinnerId == club.Id).CompareTo(matches.Count(match => match.WinnerId == rival.Id));
        Assert.Equal((1 + lead) * 50_000,
            World.Bank.Of(club, Coin.Money).Where(payment => payment.Description.Contains("against " + rival.Name) && payment.Category == Bank.Others)
                .Sum(payment => payment.Amount));
        Assert.Null(World.ClubChallenges.Find(series.Id));
        Assert.Empty(Ask(ApiHelper.GetBookmarks("BilateralSeries")).Bookmarks);
    }

    [Fact]
    public void Who_has_been_silenced_can_ask_for_a_series_under_the_name_that_the_game_proposes_but_not_twice()
    {
        var rival = Equal;
        Change(() => World.Managers.Change(Manager).SilentUntil = long.MaxValue);
        var times = Ask(ApiHelper.GetBilateralRequestPageData(rival.Id)).TimeSlots.Take(5).ToList();
        Assert.StartsWith("Whoever runs this server has silenced you", Series("Roses").Message);
        Assert.Equal(AnswerStatus.Success, Series($"{Own.Name} v {rival.Name}").Status);
        Assert.Contains("have a request open already", Ask(ApiHelper.GetBilateralRequestPageData(rival.Id)).Message);

        ResponseDataModel Series(string name) => Ask(ApiHelper.SubmitBilateralRequestPageData(rival.Id, name, 0, [1, 1, 1, 1, 1], times));
    }

    [Fact]
    public void Blitz_and_instant_matches_need_no_answer()
    {
        Give(4);
        var rival = Equal;
        int fitness = World.Cricketers[Own.PlayerIds[0]].Fitness;
        var blitz = Ask(ApiHelper.RecentMatchPlayNowBlitzChallenge(rival.Id, 1, 5, 0, 0, 1)).MatchData.Single();
        Assert.Equal((MatchStatus.Ended, 3), (blitz.Status, Manager.Glintcoins));
        Assert.NotEqual("", blitz.ResultMessage);
        Assert.True(World.Cricketers[Own.PlayerIds[0]].Fitness >= fitness);
        Assert.Equal(blitz.ResultMessage, Ask(ApiHelper.MatchSummaryData(blitz.Id)).Match.ResultMessage);

        var address = ApiHelper.SubmitInstanceChallenge(rival.Id, 2, "", new());
        var instant = Ask(address);
        Assert.Equal((true, 1), (instant.IsStartImmediate, Manager.Glintcoins));
        Assert.StartsWith("Your last instant match", Ask(address).Message);
        // it begins in a moment: who has set his line-up stays to see it
        Assert.True(Ask(ApiHelper.SaveOrder(instant.MatchId, LineupForm.Of(Ask(ApiHelper.MatchSetOrder(instant.MatchId)).MatchOrder))).GotoMatchPage);
        Ground.Play(played);
        Assert.Equal(MatchStatus.Ended, World.Matches[instant.MatchId].Status);
        Assert.Equal(AnswerStatus.TooFewGlintcoins, Ask(address).Status);

        var page = Ask(ApiHelper.TeamPageUrl(rival.Id));
        Assert.Equal(2, page.HeadToHead!.TotalMatches);
    }

    [Fact]
    public void Nobody_pays_for_a_match_that_cant_be_played()
    {
        Give(2);
        var rival = Equal;
        Ask(ApiHelper.SubmitInstanceChallenge(rival.Id, 2, "", new()));
        Assert.Equal(0, Manager.Glintcoins);
        Give(1);
        Challenge(rival);
        Change(() => World.Challenges.Accept(rival, World.AskedOf(rival.Id).Single().Id));
        Assert.Equal(0, Manager.Glintcoins);
        Change(() => World.Clubs.Change(rival).PlayerIds.Clear());
        Ground.Play(played);
        Assert.Equal(3, Manager.Glintcoins);
        Assert.NotEqual(AnswerStatus.Success, Ask(ApiHelper.RecentMatchPlayNowBlitzChallenge(rival.Id, 0, 0, 0, 0, 1)).Status);
        Assert.Equal(3, Manager.Glintcoins);
    }

    [Fact]
    public void Who_has_lost_can_ask_the_winners_for_another_match_on_a_pitch_of_his_choice()
    {
        Give(1);
        Ground.Play(TimeSpan.FromMinutes(20));
        var match = World.MatchesOf(Own.Id).First(match => match.Status == MatchStatus.Ended);
        Change(() => World.Matches.Change(match).WinnerId = Own.Id);
        Assert.False(Ask(ApiHelper.MatchSummaryData(match.Id)).CanPlayRevengeMatch);
        Assert.Equal("You haven't lost this match.", Ask(Revenge(Own.Id)).Message);

        var winners = World.Clubs[match.OpponentOf(Own.Id)];
        Change(() => World.Matches.Change(match).WinnerId = winners.Id);
        Assert.True(Ask(ApiHelper.MatchSummaryData(match.Id)).CanPlayRevengeMatch);
        var offer = Ask(ApiHelper.RevengeMatchData(match.Id));
        Assert.Equal((winners.Id, winners.Name, 1), (offer.RivalTeamId, offer.RivalTeamName, offer.DefaultCreditCost));
        // whoever the game names, it is the winners who are asked
        Assert.Equal(winners.Id, Ask(Revenge(Equal.Id)).ChallengedTeam.Id);
        var asked = Assert.Single(World.AskedBy(Own.Id));
        Assert.Equal((Revenges.Kind, winners.Id, 3, 1), (asked.Kind, asked.ChallengedId, asked.Matches[0].PitchId, asked.Fee));

        Address<TeamPage> Revenge(int rival) => ApiHelper.SubmitRevengeMatchChallenge(match.Id, rival, ChallengeTimeSlot.AtOnce, 3, "", new());
    }

    [Fact]
    public void A_won_revenge_brings_the_kit_of_a_lost_league_match_once()
    {
        Give(3);
        var rival = Equal;
        var lost = End(World.Matches.Add(new() { HomeId = Own.Id, AwayId = rival.Id, StartsAt = World.Now }), rival);
        World.Commit();
        Assert.False(World.VictoryKits.Waits(Manager, lost));
        Assert.Equal([false, true, false], new[] { rival, Own, Own }.Select(winner => World.VictoryKits.Waits(Manager, Avenge(winner))));

        LeagueMatch Avenge(Club winner)
        {
            Ground.Play(TimeSpan.FromSeconds(1));
            Assert.Equal(AnswerStatus.Success, Ask(ApiHelper.SubmitRevengeMatchChallenge(lost.Id, rival.Id, "ASAP", 3, "", new())).Status);
            var revenge = End(World.Challenges.Accept(rival, World.AskedBy(Own.Id).Single().Id), winner);
            World.ClubChallenges.Remove(World.ClubChallenges[revenge.ChallengeId]);
            World.Commit();
            return revenge;
        }

        LeagueMatch End(LeagueMatch match, Club winner)
        {
            (World.Matches.Change(match).Status, match.WinnerId) = (MatchStatus.Ended, winner.Id);
            return match;
        }
    }

    [Fact]
    public void The_best_of_a_league_play_too()
    {
        Give(2);
        Ground.Play(TimeSpan.FromMinutes(40));
        var league = World.Pyramid.Of(1)[0];
        var team = Ask(ApiHelper.LeaguePageUrl($"{league.Id}")).League.AllStarTeam;
        var offer = Ask(ApiHelper.RecentMatchLeagueAstInstantChallenge(team.Id));
        var planned = Ask(ApiHelper.SubmitInstanceChallenge(offer.ChallengedTeam.Id, 2, "", new()));
        Assert.Equal((true, 0), (planned.IsStartImmediate, Manager.Glintcoins));
        var expected = Ask(ApiHelper.MatchView(planned.MatchId)).Match;
        Assert.Equal(11, expected.AwayTeamPlayers.Count(player => team.AllStarPlayers.Exists(star => star.PlayerId == player.Id)));
        Assert.DoesNotContain(World.MatchesOf(expected.AwayTeamId), match => match.Id == planned.MatchId);
        Ground.Play(played);
        var summary = Ask(ApiHelper.MatchSummaryData(planned.MatchId));
        Assert.Equal((AllStars.NameOf(league), Own.Name), (summary.Match.AwayTeamName, summary.Match.HomeTeamName));
        Assert.Contains(summary.MatchSummary.SelectMany(side => side.Batsmen),
            player => team.AllStarPlayers.Exists(star => star.PlayerName == player.PlayerName));
        Assert.False(summary.CanPlayRevengeMatch);
    }

    [Fact]
    public void Computer_managers_ask_for_matches_too()
    {
        // some days nobody does
        List<Challenge> asked = [];
        for (int i = 0; i < 60 && asked.Count == 0; i++)
        {
            Game.Dashboard();
            Ground.Play(TimeSpan.FromMinutes(5));
            asked = Ask(ApiHelper.PendingRequestsPageUrl()).Requests;
        }
        Assert.InRange(asked.Count, 1, 3);
        Assert.Contains(Ask(ApiHelper.NotificationUrl(0)).Notifications, notice => notice.PrefabPath == PageNames.PendingRequests);
        Assert.Equal(AnswerStatus.Success, Game.Ask(ApiHelper.RejectChallengeRequestUrl(asked[0].Id)).Status);
    }

    [Fact]
    public void Who_waits_in_the_pool_is_challenged_within_minutes_until_he_leaves_it_or_the_game()
    {
        Game.Ask(ApiHelper.ToggleUserPoolStatus());
        Ground.Play(TimeSpan.FromMinutes(1));
        Assert.NotNull(World.Notices.Urgent(Manager));
        var asked = Assert.Single(Ask(ApiHelper.PendingRequestsPageUrl()).Requests);
        Game.Ask(ApiHelper.ToggleUserPoolStatus());
        Game.Ask(ApiHelper.RejectChallengeRequestUrl(asked.Id));
        Ground.Play(TimeSpan.FromMinutes(8));
        Assert.Empty(Ask(ApiHelper.PendingRequestsPageUrl()).Requests);
        Game.Ask(ApiHelper.ToggleUserPoolStatus());
        Ground.Play(TimeSpan.FromMinutes(30));
        Assert.False(Ask(ApiHelper.GetPlayNowPool()).IsActiveInPool);
    }

    [Fact]
    public void The_pool_tells_who_wants_to_play_and_who_has_won()
    {
        var pool = Ask(ApiHelper.GetPlayNowPool());
        Assert.True(pool.PoolManagers.Count > 10 && !pool.IsActiveInPool);
        Assert.All(Ask(ApiHelper.GetPlayNowPoolWithFilters(0, 18, 40, 15, 100, 1)).PoolManagers, card => Assert.InRange(card.BattingStars, 18, 40));
        Game.Ask(ApiHelper.ToggleUserPoolStatus());
        Game.Ask(ApiHelper.UpdatePoolMessage("Come on!"));
        pool = Ask(ApiHelper.GetPlayNowPool());
        Assert.Equal((true, "Come on!"), (pool.IsActiveInPool, pool.PoolMessage));
        var rival = Equal;
        Assert.True(IsFound());
        World.Blocks.Add(World.Managers[rival.ManagerId], Manager);
        Assert.False(IsFound());

        World.PlayNowPool.NoteWin(Manager);
        World.Commit();
        var board = Ask(ApiHelper.GetPoolLeaderboard(1));
        Assert.Contains(board.Leaderboard, row => row.User.TeamId == Own.Id && row.Points >= 1);

        foreach (var manager in World.Managers.Where(manager => manager.IsComputer).Take(30))
            for (int i = 0; i < 2; i++) World.PlayNowPool.NoteWin(manager);
        World.Commit();
        board = Ask(ApiHelper.GetPoolLeaderboard(1));
        Assert.Equal((20, Own.Id), (board.Leaderboard.Count, board.MembersClose[2].User.TeamId));

        bool IsFound() => Ask(ApiHelper.GetOpponentSearchResults(rival.Name, "")).Results.Exists(card => card.User.TeamId == rival.Id);
    }
}
