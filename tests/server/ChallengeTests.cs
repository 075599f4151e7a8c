namespace Vantrel.Server.Tests;

/// <summary>Tests challenges between managers, and the stakes that both pay and the winner gets.</summary>
public sealed partial class ChallengeTests : ManagerTests
{
    static readonly TimeSpan answered = TimeSpan.FromMinutes(1), played = TimeSpan.FromMinutes(7);

    TeamPage Challenge(Club club, int stake = 0, string at = "ASAP", int pitch = 3) =>
        Game.Ask(ApiHelper.SubmitChallenge(
            new() { ChallengedTeamId = club.Id, MatchScheduledAt = at, Message = "Ready?", MatchPitchTypeId = pitch, BetCredits = stake }, new()));

    List<LeagueMatch> MatchesAgainst(Club club, string kind) =>
        [.. World.MatchesOf(club.Id).Where(match => match.Kind == kind && match.Has(World.Managers.First(manager => !manager.IsComputer).ClubId))
            .OrderBy(match => match.StartsAt)];

    [Fact]
    public void Computer_managers_decline_stakes_against_clubs_likely_to_beat_them()
    {
        var strong = World.Clubs.Where(club => !World.IsManaged(club.Id)).OrderByDescending(club => Strength.Of(club, World).Total).ElementAt(40);
        var rivals = World.Clubs.Where(club => club != strong
            && World.ComputerRivals.WhyNot(club, new() { ChallengerId = strong.Id, ChallengedId = club.Id, Bounty = 100_000 }) == "").ToList();
        Assert.NotEmpty(rivals);
        var (own, others) = (Strength.Of(strong, World, inMatch: true), rivals.ConvertAll(club => Strength.Of(club, World, inMatch: true)));
        Assert.All(others, other => Assert.InRange(Odds.Of((own.Batting, own.Bowling), (other.Batting, other.Bowling)), 0, .61));
    }

    [Fact]
    public void Resting_the_best_players_does_not_make_computer_managers_accept_stakes()
    {
        var ways = new List<string?[]> { Answers() };
        Change(() =>
        {
            var weak = Lineups.Choose([.. World.SquadOf(Own).OrderBy(player => player.BattingStars + player.BowlingStars).Take(LineupRules.Eleven + 2)]);
            World.Orders.Save(Own, 0, Orders.Usual, weak, weak.Copy());
        });
        ways.Add(Answers());
        Assert.Equal(ways[0], ways[1]);
        Assert.Contains(ways[0], answer => answer != "");

        string[] Answers() => [.. World.Clubs.Where(club => club != Own).Take(200)
            .Select(club => World.ComputerRivals.WhyNot(club, new() { ChallengerId = Own.Id, ChallengedId = club.Id, Stake = 1 }))];
    }

    [Fact]
    public void Stakes_are_only_offered_against_clubs_that_would_accept_them()
    {
        var rivals = World.Clubs.Where(club => club != Own).OrderBy(club => Strength.Of(club, World).Total).Take(60);
        var offered = rivals.ToLookup(club => Game.Ask(ApiHelper.TeamExhibitionChallengeActivity(club.Id)).BetOptions.Count > 1);
        Assert.All(offered, group => Assert.All(group, club => Assert.Equal(
            group.Key, Game.Ask(ApiHelper.GetBilateralRequestPageData(club.Id)).BountyChoices.Count > 1)));
        Assert.All(offered[true], club => Assert.Equal("", Answer(club)));
        Assert.All(offered[false], club => Assert.NotEqual("", Answer(club)));
        Assert.NotEmpty(offered[true]);
        Assert.NotEmpty(offered[false]);

        string Answer(Club club) => World.ComputerRivals.WhyNot(club, new() { ChallengerId = Own.Id, ChallengedId = club.Id, Stake = 1 });
    }

    [Fact]
    public void Computer_managers_answer_within_a_minute_and_the_winner_gets_both_stakes()
    {
        Change(() => World.Managers.Change(Manager).Glintcoins = 10);
        // several clubs are challenged, since some decline
        var candidates = World.Clubs.Where(club => club != Own).OrderBy(club => Math.Abs(Strength.Of(club, World).Total - Strength.Of(Own, World).Total))
            .Take(6).ToList();
        foreach (var club in candidates) Assert.Equal(AnswerStatus.Success, Challenge(club, stake: 2).Status);
        Assert.Equal(AnswerStatus.Error, Challenge(candidates[0]).Status);
        Assert.Equal((10, candidates.Count), (Manager.Glintcoins, Game.Ask(ApiHelper.PendingRequestsPageUrl()).SentRequests.Count));

        Ground.Play(answered);
        Assert.Empty(World.AskedBy(Own.Id));
        var matches = candidates.SelectMany(club => MatchesAgainst(club, Exhibitions.Kind)).ToList();
        Assert.NotEmpty(matches);
        Assert.Equal(10 - 2 * matches.Count, Manager.Glintcoins);
        Assert.All(matches, match => Assert.Equal(3, match.PitchId));

        Ground.Play(played);
        int Back(LeagueMatch match) => match.WinnerId == Own.Id ? 4 : match.WinnerId == Match.NoTeam ? 2 : 0;
        Assert.Equal(10 - 2 * matches.Count + matches.Sum(Back), Manager.Glintcoins);
        Assert.All(matches, match =>
        {
            var summary = Game.Ask(ApiHelper.MatchSummaryData(match.Id));
            Assert.Equal((Back(match), Back(match) == 0 ? "Our stake of 2 Glintcoins is lost" : ""), (summary.CreditsWon, summary.Match.Consequence));
        });
        Assert.DoesNotContain(World.Notices.Of(Manager), notice => notice.Page == PageNames.Match && matches.Exists(match => match.Id == notice.PageId));
        Assert.DoesNotContain(World.ClubChallenges, challenge => challenge.Has(Own.Id) && challenge.IsAccepted);
        Assert.Equal("Green pitch", Game.Ask(ApiHelper.MatchView(matches[0].Id)).Match.PitchType);
    }

    [Fact]
    public void Stakes_are_accepted_only_at_fair_odds_which_the_page_shows()
    {
        var clubs = new[] { 2, 3, 4 }.SelectMany(division => World.Pyramid.Of(division)[0].Table).Select(standing => World.Clubs[standing.ClubId]).ToList();
        var chances = (from own in clubs
                       from other in clubs
                       where own != other
                       where World.ComputerRivals.WhyNot(other, new() { ChallengerId = own.Id, ChallengedId = other.Id, Stake = 2 }) == ""
                       select Strength.Of(own, World).ChanceAgainst(Strength.Of(other, World))).ToList();
        Assert.InRange(chances.Max(), 50, 75);
        var giant = World.Clubs.Where(club => club != Own && World.Challenges.WhyApart(Own, club) == "").MaxBy(club => Strength.Of(club, World).Total)!;
        Assert.InRange(Game.Ask(ApiHelper.TeamExhibitionChallengeActivity(giant.Id)).ChanceOfWinning, 5, 40);
    }

    [Fact]
    public void Challenge_is_answered_only_once_and_costs_nothing_before()
    {
        // without a bounty, a club in debt can play too
        Change(() => (World.Managers.Change(Manager).Glintcoins, World.Clubs.Change(Own).Money) = (5, -1));
        var other = SignUp("Bo Ray", "York Yaks", 2);
        var rival = Person("Bo Ray");
        Assert.Equal(AnswerStatus.Success, Challenge(World.Clubs[rival.ClubId], stake: 1).Status);
        var request = Assert.Single(other.Ask(ApiHelper.PendingRequestsPageUrl()).Requests);
        Assert.Equal(("Challenge", "Ready?", 1, true), (request.MatchType, request.Message, request.BetCredits, request.ShowAsap));
        Assert.Contains(World.Notices.Of(rival), notice => notice.Page == PageNames.PendingRequests);

        // the challenged manager can't pay the stake yet, and nobody else can accept the challenge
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
    public void Notice_of_a_challenge_disappears_after_a_withdrawal_or_a_block()
    {
        Change(() => World.Managers.Change(Manager).Glintcoins = 5);
        var other = SignUp("Bo Ray", "York Yaks", 2);
        var (ann, rival) = (Person("Ann Lee"), Person("Bo Ray"));
        foreach (var end in new Action[]
            {
                () => Game.Ask(ApiHelper.WithdrawChallengeRequestUrl(World.AskedBy(ann.ClubId)[0].Id)), () => other.Ask(ApiHelper.TeamIgnore(ann.ClubId)),
            })
        {
            Challenge(World.Clubs[rival.ClubId]);
            var told = other.Ask(ApiHelper.GetUserPopups()).CurrentUserData!;
            Assert.Equal((1, PageNames.PendingRequests), (told.TotalPendingRequests, told.UrgentUniversalNotification.PrefabPath));
            // a manager who has seen the request in the inbox gets no further notice about it
            var asked = other.Ask(ApiHelper.PendingRequestsPageUrl());
            Assert.Equal("", asked.CurrentUserData!.UrgentUniversalNotification.PrefabPath);
            // only the challenger pays the fee
            Assert.Equal((0, 1), (asked.Requests[0].Fee, Game.Ask(ApiHelper.PendingRequestsPageUrl()).SentRequests[0].Fee));
            end();
            told = other.Ask(ApiHelper.PendingRequestsPageUrl()).CurrentUserData;
            Assert.Equal((0, 0), (told.TotalPendingRequests, World.Notices.Of(rival).Count(notice => notice.Page == PageNames.PendingRequests)));
        }
        Assert.Empty(Game.Ask(ApiHelper.PendingRequestsPageUrl()).SentRequests);
        Assert.False(Game.Ask(ApiHelper.TeamPageUrl(rival.ClubId)).CanUserChallenge);
    }

    [Fact]
    public void Time_of_an_open_challenge_is_not_offered_for_another_one()
    {
        Change(() => World.Managers.Change(Manager).Glintcoins = 5);
        var (one, other) = (World.Clubs.First(IsLow), World.Clubs.Last(IsLow));
        string first = First(one);
        Assert.Equal(AnswerStatus.Success, Challenge(one, at: first).Status);
        Assert.NotEqual(first, First(other));
        Assert.Equal("One of you can't play then any more. Choose another moment!", Challenge(other, at: first).Message);

        bool IsLow(Club club) => World.Leagues.Find(club.LeagueId)?.Division == Pyramid.Divisions;

        string First(Club club) => Game.Ask(ApiHelper.TeamExhibitionChallengeActivity(club.Id)).TimeSlots[0].TimeSlot;
    }

    [Theory]
    [InlineData(7, true), InlineData(5, false)]
    public void New_managers_can_only_challenge_high_divisions_if_they_have_friends_there(int division, bool may)
    {
        Change(() => World.Managers.Change(Manager).Glintcoins = 10);
        var rival = World.Pyramid.Of(division)[0].Table.Select(standing => World.Clubs[standing.ClubId])
            .First(club => !World.PlayNowPool.Has(World.Managers[club.ManagerId]));
        Assert.Equal(may, Game.Ask(ApiHelper.TeamPageUrl(rival.Id)).CanUserChallengeOtherTeam);
        Assert.Equal(may, Challenge(rival).Status == AnswerStatus.Success);
        Assert.Equal(may, Game.Ask(ApiHelper.RecentMatchPlayNowBlitzChallenge(rival.Id, 0, 0, 0, 0, 1)).Status == AnswerStatus.Success);
        Change(() => World.Friendships.Unite(Manager, World.Managers[rival.ManagerId], "the moon"));
        Assert.True(Game.Ask(ApiHelper.TeamPageUrl(rival.Id)).CanUserChallengeOtherTeam);
    }

    [Fact]
    public void Abusive_words_in_messages_to_opponents_are_refused()
    {
        var rival = Equal;
        Assert.Equal(AbusiveWords.Warning, Game.Ask(ApiHelper.SubmitChallenge(
            new() { ChallengedTeamId = rival.Id, Message = "You bastard", MatchPitchTypeId = 3 }, new())).Message);
        Assert.Equal(AbusiveWords.Warning, Game.Ask(ApiHelper.UpdatePoolMessage("You bastard")).Message);
        Assert.Empty(World.AskedBy(Own.Id));
    }

    [Fact]
    public void Request_for_a_friendly_decides_whether_borrowed_players_may_play()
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
            Game.Ask(ApiHelper.SubmitFriendlyMatchChallenge(rival, "ASAP", "Ready?", own, 0, may));
            var request = Assert.Single(other.Ask(ApiHelper.PendingRequestsPageUrl()).Requests);
            // the other manager can't send the same request, and is told to answer this one
            Assert.Contains("in your inbox", other.Ask(ApiHelper.TeamChallengeActivity(own)).WhyNoRequest);
            int match = other.Ask(ApiHelper.AcceptChallengeRequestUrl(request.Id)).MatchId;
            Assert.Equal((may, may), (request.TakeLoanPlayer, Game.Ask(ApiHelper.MatchSetOrder(match)).Players.Exists(one => one.Id == player.Id)));
            // two clubs can only arrange one friendly at a time
            Assert.Contains("on its way already", Game.Ask(ApiHelper.TeamChallengeActivity(rival)).GetErrorMessage());
            Ground.Play(TimeSpan.FromMinutes(10));
        }
    }

    [Fact]
    public void Notice_of_an_accepted_challenge_disappears_once_the_match_is_over()
    {
        var asker = Manager;
        Change(() => World.Managers.Change(asker).Glintcoins = 5);
        var other = SignUp("Bo Ray", "York Yaks", 2);
        Challenge(World.Clubs[Person("Bo Ray").ClubId]);
        other.Ask(ApiHelper.AcceptChallengeRequestUrl(World.AskedOf(Person("Bo Ray").ClubId)[0].Id));
        Assert.Contains(Urgent(), news => news.Contains("will play us"));
        Ground.Play(TimeSpan.FromMinutes(10));
        Assert.DoesNotContain(Urgent(), news => news.Contains("will play us"));
        // both managers get an urgent notice about the result
        Assert.Contains(Urgent(), news => news.EndsWith("· Challenge"));

        IEnumerable<string> Urgent() => World.Notices.Of(asker).Where(notice => notice.UrgentUntil > World.Now).Select(notice => notice.Message);
    }

    [Fact]
    public void New_clubs_can_play_each_other_during_their_qualifiers()
    {
        int rival = Game.JoinLeague().League.LeagueStatuses.Find(club => club.TeamId != Own.Id)!.TeamId;
        Assert.InRange(Game.Ask(ApiHelper.TeamChallengeActivity(rival)).TimeSlots[0].Timestamp - World.Clock.Unix, 0, 10 * 60);
    }

    [Fact]
    public void Fees_and_stakes_are_refunded_if_a_match_cannot_be_played()
    {
        Change(() => World.Managers.Change(Manager).Glintcoins = 2);
        var rival = Equal;
        Game.Ask(ApiHelper.SubmitInstanceChallenge(rival.Id, 2, "", new()));
        Assert.Equal(0, Manager.Glintcoins);
        Change(() => World.Managers.Change(Manager).Glintcoins = 1);
        Challenge(rival);
        Change(() => World.Challenges.Accept(rival, World.AskedOf(rival.Id).Single().Id));
        Assert.Equal(0, Manager.Glintcoins);
        Change(() => World.Clubs.Change(rival).PlayerIds.Clear());
        Ground.Play(played);
        Assert.Equal(3, Manager.Glintcoins);
        Assert.NotEqual(AnswerStatus.Success, Game.Ask(ApiHelper.RecentMatchPlayNowBlitzChallenge(rival.Id, 0, 0, 0, 0, 1)).Status);
        Assert.Equal(3, Manager.Glintcoins);
    }

    [Fact]
    public void Losing_club_can_ask_for_a_revenge_match_on_a_chosen_pitch()
    {
        Change(() => World.Managers.Change(Manager).Glintcoins = 1);
        Ground.Play(TimeSpan.FromMinutes(20));
        var match = World.MatchesOf(Own.Id).First(match => match.Status == MatchStatus.Ended);
        Change(() => World.Matches.Change(match).WinnerId = Own.Id);
        Assert.False(Game.Ask(ApiHelper.MatchSummaryData(match.Id)).CanPlayRevengeMatch);
        Assert.Equal("You haven't lost this match.", Game.Ask(Revenge(Own.Id)).Message);

        var winners = World.Clubs[match.OpponentOf(Own.Id)];
        Change(() => World.Matches.Change(match).WinnerId = winners.Id);
        Assert.True(Game.Ask(ApiHelper.MatchSummaryData(match.Id)).CanPlayRevengeMatch);
        // an open request for a friendly doesn't hide the button, but is given as the reason for the refusal
        var friendly = new ClubChallenge
        {
            Kind = Friendlies.Kind, ChallengerId = winners.Id, ChallengedId = Own.Id, Matches = [new() { HostId = winners.Id }],
        };
        Change(() => World.Challenges.Ask(friendly));
        Assert.True(Game.Ask(ApiHelper.MatchSummaryData(match.Id)).CanPlayRevengeMatch);
        Assert.Contains("a request open already", Game.Ask(Revenge(winners.Id)).Message);
        Change(() => World.Challenges.TakeBack(friendly));
        var offer = Game.Ask(ApiHelper.RevengeMatchData(match.Id));
        Assert.Equal((winners.Id, winners.Name, 1), (offer.RivalTeamId, offer.RivalTeamName, offer.DefaultCreditCost));
        // the request goes to the winners, whichever club the game has sent
        Assert.Equal(winners.Id, Game.Ask(Revenge(Equal.Id)).ChallengedTeam.Id);
        var asked = Assert.Single(World.AskedBy(Own.Id));
        Assert.Equal((Revenges.Kind, winners.Id, 3, 1), (asked.Kind, asked.ChallengedId, asked.Matches[0].PitchId, asked.Fee));

        // only one revenge at a time: none while the request is open, and none before that match is over
        Assert.False(Game.Ask(ApiHelper.MatchSummaryData(match.Id)).CanPlayRevengeMatch);
        Change(() => World.Challenges.Accept(winners, asked.Id));
        var summary = Game.Ask(ApiHelper.MatchSummaryData(match.Id));
        Assert.False(summary.CanPlayRevengeMatch);
        // the revenge match can still bring the kit
        Assert.InRange(summary.TimeLeftToMakeAnotherRevengeMatchChallenge, 1, 1800);
        // a manager who loses the revenge match can ask for another one
        Change(() => World.Matches.Change(World.MatchesOf(Own.Id).Single(next => next.Kind == Revenges.Kind)).Status = MatchStatus.Ended);
        Assert.True(Game.Ask(ApiHelper.MatchSummaryData(match.Id)).CanPlayRevengeMatch);

        Address<TeamPage> Revenge(int rival) => ApiHelper.SubmitRevengeMatchChallenge(match.Id, rival, ChallengeTimeSlot.AtOnce, 3, "", new());
    }

    [Fact]
    public void Won_revenge_match_brings_the_kit_of_a_lost_league_match_once()
    {
        Change(() => World.Managers.Change(Manager).Glintcoins = 3);
        var rival = Equal;
        var lost = End(World.Matches.Add(new() { HomeId = Own.Id, AwayId = rival.Id, StartsAt = World.Now }), rival);
        World.Commit();
        Assert.False(World.VictoryKits.Waits(Manager, lost));
        Assert.Equal([false, true, false], new[] { rival, Own, Own }.Select(winner => World.VictoryKits.Waits(Manager, Avenge(winner))));

        LeagueMatch Avenge(Club winner)
        {
            Ground.Play(TimeSpan.FromSeconds(1));
            Assert.Equal(AnswerStatus.Success, Game.Ask(ApiHelper.SubmitRevengeMatchChallenge(lost.Id, rival.Id, "ASAP", 3, "", new())).Status);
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
    public void Computer_managers_challenge_managers_who_are_online()
    {
        // on some days, no computer manager sends a challenge
        List<Challenge> asked = [];
        for (int i = 0; i < 180 && asked.Count == 0; i++)
        {
            Game.Dashboard();
            Ground.Play(TimeSpan.FromMinutes(5));
            asked = Game.Ask(ApiHelper.PendingRequestsPageUrl()).Requests;
        }
        Assert.InRange(asked.Count, 1, 3);
        Assert.Contains(Game.Ask(ApiHelper.NotificationUrl(0)).Notifications, notice => notice.PrefabPath == PageNames.PendingRequests);
        Assert.Equal(AnswerStatus.Success, Game.Ask(ApiHelper.RejectChallengeRequestUrl(asked[0].Id)).Status);
    }
}
