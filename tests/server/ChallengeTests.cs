namespace Vantrel.Server.Tests;

/// <summary>Tests challenges between managers, and the stakes that they play for.</summary>
public sealed partial class ChallengeTests : ManagerTests
{
    static readonly TimeSpan timeToAnswer = TimeSpan.FromMinutes(1);
    static readonly TimeSpan timeToPlay = TimeSpan.FromMinutes(7);

    Manager Ann => FindManager("Ann Lee");

    TeamPage Challenge(Club club, int stake = 0, string time = ChallengeTimeSlot.AtOnce, string message = "Ready?") =>
        Game.Send(
            ApiHelper.SubmitChallenge(
                new()
                {
                    ChallengedTeamId = club.Id,
                    MatchScheduledAt = time,
                    Message = message,
                    MatchPitchTypeId = Pitches.Green,
                    Stake = stake,
                },
                new()
            )
        );

    void SetGlintcoins(Manager manager, int glintcoins) =>
        ChangeWorld(() => World.Managers.Edit(manager).Glintcoins = glintcoins);

    /// <summary>The matches between the signed-in manager's club and another one, in the order of their times.</summary>
    List<ClubMatch> MatchesAgainst(Club club, string kind)
    {
        int own = World.Managers.First(manager => !manager.IsComputer).ClubId;
        return
        [
            .. World
                .MatchesOf(club.Id)
                .Where(match => match.Kind == kind && match.Has(own))
                .OrderBy(match => match.StartsAt),
        ];
    }

    /// <summary>
    /// The reason why a computer manager would decline to play for Glintcoins or money, or empty if they would accept.
    /// </summary>
    string WhyNotAccept(Club challenged, Club challenger, int stake = 0, int bounty = 0) =>
        World.ComputerRivals.WhyNotAccept(
            challenged,
            new()
            {
                ChallengerId = challenger.Id,
                ChallengedId = challenged.Id,
                Stake = stake,
                Bounty = bounty,
            }
        );

    [Fact]
    public void Computer_managers_decline_a_bounty_against_clubs_likely_to_beat_them()
    {
        const double HighestChanceOfChallenger = .61;
        var strong = World
            .Clubs.Where(club => !World.IsHumanClub(club.Id))
            .OrderByDescending(club => Strength.Of(club, World).Total)
            .ElementAt(40);

        var accepting = World
            .Clubs.Where(club => club != strong && WhyNotAccept(club, strong, bounty: 100_000) == "")
            .ToList();

        Assert.NotEmpty(accepting);
        var own = Strength.Of(strong, World, inMatch: true);
        Assert.All(accepting, club =>
        {
            var other = Strength.Of(club, World, inMatch: true);
            double chance = WinChance.Of((own.Batting, own.Bowling), (other.Batting, other.Bowling));
            Assert.InRange(chance, 0, HighestChanceOfChallenger);
        });
    }

    [Fact]
    public void Resting_the_best_players_does_not_make_computer_managers_accept_stakes()
    {
        var clubs = World.Clubs.Where(club => club != OwnClub).Take(200).ToList();
        var answersToBestEleven = clubs.ConvertAll(club => WhyNotAccept(club, OwnClub, stake: 1));
        Assert.Contains(answersToBestEleven, answer => answer != "");

        var weakest = World
            .SquadOf(OwnClub)
            .OrderBy(player => player.BattingStars + player.BowlingStars)
            .Take(LineupRules.Eleven + 2);
        var weakLineup = AutoLineup.Choose([.. weakest]);
        ChangeWorld(() => World.Lineups.Save(OwnClub, 0, Lineups.Usual, weakLineup, weakLineup.Copy()));

        var answersToWeakEleven = clubs.ConvertAll(club => WhyNotAccept(club, OwnClub, stake: 1));
        Assert.Equal(answersToBestEleven, answersToWeakEleven);
    }

    [Fact]
    public void Stakes_and_bounties_are_only_offered_against_clubs_that_would_accept_them()
    {
        var clubs = World.Clubs.Where(club => club != OwnClub).OrderBy(club => Strength.Of(club, World).Total).Take(60);

        // the choice of playing without a stake is always there
        var offersStakes = clubs.ToLookup(club =>
            Game.Send(ApiHelper.GetExhibitionOptions(club.Id)).StakeChoices.Count > 1
        );

        Assert.NotEmpty(offersStakes[true]);
        Assert.NotEmpty(offersStakes[false]);
        foreach (bool isOffered in new[] { true, false })
            Assert.All(offersStakes[isOffered], club =>
            {
                Assert.Equal(isOffered, WhyNotAccept(club, OwnClub, stake: 1) == "");
                var seriesOptions = Game.Send(ApiHelper.GetBilateralSeriesOptions(club.Id));
                Assert.Equal(isOffered, seriesOptions.BountyChoices.Count > 1);
            });
    }

    [Fact]
    public void Computer_managers_answer_within_a_minute_and_the_winner_gets_both_stakes()
    {
        const int Glintcoins = 10;
        const int Stake = 2;
        SetGlintcoins(Manager, Glintcoins);
        // several clubs are challenged, since some decline
        var clubs = World
            .Clubs.Where(club => club != OwnClub)
            .OrderBy(club => Math.Abs(Strength.Of(club, World).Total - Strength.Of(OwnClub, World).Total))
            .Take(6)
            .ToList();
        foreach (var club in clubs)
            Assert.Equal(ResponseStatus.Success, Challenge(club, Stake).Status);
        Assert.Equal(ResponseStatus.Error, Challenge(clubs[0]).Status);
        Assert.Equal(clubs.Count, Game.Send(ApiHelper.GetPendingRequests()).SentChallenges.Count);
        Assert.Equal(Glintcoins, Manager.Glintcoins);

        TestServer.Advance(timeToAnswer);

        Assert.Empty(World.SentChallengesOf(OwnClub.Id));
        var matches = clubs.SelectMany(club => MatchesAgainst(club, Exhibitions.Kind)).ToList();
        Assert.NotEmpty(matches);
        Assert.All(matches, match => Assert.Equal(Pitches.Green, match.PitchId));
        int glintcoinsAfterPayment = Glintcoins - matches.Count * Stake;
        Assert.Equal(glintcoinsAfterPayment, Manager.Glintcoins);

        TestServer.Advance(timeToPlay);

        Assert.Equal(glintcoinsAfterPayment + matches.Sum(GetPrize), Manager.Glintcoins);
        Assert.All(matches, match =>
        {
            var summary = Game.Send(ApiHelper.GetMatchSummary(match.Id));
            Assert.Equal(GetPrize(match), summary.GlintcoinsWon);
            string consequence = GetPrize(match) == 0 ? "We lost our stake of 2 Glintcoins" : "";
            Assert.Equal(consequence, summary.Match.Consequence);
        });
        Assert.Equal("Green pitch", Game.Send(ApiHelper.GetMatch(matches[0].Id)).Match.PitchType);
        Assert.DoesNotContain(World.Notices.NoticesOf(Manager), notice =>
            notice.Page == PageNames.Match && matches.Exists(match => match.Id == notice.PageId)
        );
        Assert.DoesNotContain(World.ClubChallenges, challenge => challenge.Has(OwnClub.Id) && challenge.IsAccepted);

        int GetPrize(ClubMatch match) =>
            match.WinnerId == OwnClub.Id ? 2 * Stake
            : match.WinnerId == Match.NoTeam ? Stake
            : 0;
    }

    [Fact]
    public void Computer_managers_accept_stakes_only_at_fair_odds()
    {
        var clubs = new[] { 2, 3, 4 }
            .SelectMany(division => World.Pyramid.LeaguesOf(division)[0].Table)
            .Select(standing => World.Clubs[standing.ClubId])
            .ToList();

        var acceptedChances =
            from challenger in clubs
            from challenged in clubs
            where challenger != challenged && WhyNotAccept(challenged, challenger, stake: 2) == ""
            select Strength.Of(challenger, World).ChanceAgainst(Strength.Of(challenged, World));

        Assert.InRange(acceptedChances.Max(), 50, 75);
    }

    [Fact]
    public void Challenge_page_shows_a_low_chance_of_beating_the_strongest_club()
    {
        var strongest = World
            .Clubs.Where(club => club != OwnClub && World.Challenges.WhyNotChallenge(OwnClub, club) == "")
            .MaxBy(club => Strength.Of(club, World).Total)!;
        var options = Game.Send(ApiHelper.GetExhibitionOptions(strongest.Id));
        Assert.InRange(options.ChanceOfWinning, 5, 40);
    }

    /// <summary>Signs up a second manager, who can be challenged.</summary>
    (GameClient BobsGame, Manager Bob, Club BobsClub) SignUpBob()
    {
        var bobsGame = SignUp("Bob Ray", "York Rams");
        var bob = FindManager("Bob Ray");
        return (bobsGame, bob, World.Clubs[bob.ClubId]);
    }

    [Fact]
    public void Challenged_manager_is_shown_the_message_and_the_stake()
    {
        SetGlintcoins(Ann, 5);
        // without a bounty, a club in debt can play too
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = -1);
        var (bobsGame, bob, bobsClub) = SignUpBob();

        var response = Challenge(bobsClub, stake: 1, message: "Ready?");

        Assert.Equal(ResponseStatus.Success, response.Status);
        var request = Assert.Single(bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges);
        Assert.Equal("Challenge", request.MatchType);
        Assert.Equal("Ready?", request.Message);
        Assert.Equal(1, request.Stake);
        Assert.True(request.StartsImmediately);
        Assert.Contains(World.Notices.NoticesOf(bob), notice => notice.Page == PageNames.PendingRequests);
    }

    [Fact]
    public void Challenge_is_answered_only_once_and_costs_nothing_until_then()
    {
        const int AnnsGlintcoins = 5;
        const int BobsGlintcoins = 3;
        const int Stake = 1;
        SetGlintcoins(Ann, AnnsGlintcoins);
        var (bobsGame, bob, bobsClub) = SignUpBob();
        Challenge(bobsClub, Stake);
        int request = World.ReceivedChallengesOf(bobsClub.Id).Single().Id;

        // the challenged manager can't accept without any Glintcoins, and the challenger can't accept at all
        SetGlintcoins(bob, 0);
        Assert.Equal(ResponseStatus.TooFewGlintcoins, bobsGame.Send(ApiHelper.AcceptChallenge(request)).Status);
        Game.ExpectRefusal(ApiHelper.AcceptChallenge(request));
        SetGlintcoins(bob, BobsGlintcoins);

        // several answers arrive at the same time
        var responses = new Func<MatchCreationResponse>[]
        {
            () => bobsGame.Send(ApiHelper.AcceptChallenge(request)),
            () => bobsGame.Send(ApiHelper.AcceptChallenge(request)),
            () => Game.Send(ApiHelper.WithdrawChallenge(request)),
        }
            .AsParallel()
            .WithDegreeOfParallelism(3)
            .Select(answer => answer())
            .ToList();

        var first = Assert.Single(responses, response => response.Status == ResponseStatus.Success);
        bool isAccepted = first.MatchId != -1;
        int paid = isAccepted ? Stake : 0;
        Assert.Equal(AnnsGlintcoins - paid, Ann.Glintcoins);
        Assert.Equal(BobsGlintcoins - paid, bob.Glintcoins);
        Assert.Equal(isAccepted ? 1 : 0, MatchesAgainst(bobsClub, Exhibitions.Kind).Count);
        Assert.Empty(bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges);
        Assert.DoesNotContain(World.Notices.NoticesOf(bob), notice => notice.Page == PageNames.PendingRequests);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Notice_of_a_challenge_disappears_after_a_withdrawal_or_a_block(bool isBlocked)
    {
        SetGlintcoins(Ann, 5);
        var (bobsGame, bob, bobsClub) = SignUpBob();
        Challenge(bobsClub);
        var news = bobsGame.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!;
        Assert.Equal(1, news.PendingRequestCount);
        Assert.Equal(PageNames.PendingRequests, news.UrgentNotification.PageName);

        // a manager who has seen the request in the inbox gets no further notice about it
        var inbox = bobsGame.Send(ApiHelper.GetPendingRequests());
        Assert.Equal("", inbox.CurrentUserData!.UrgentNotification.PageName);
        // only the challenger pays the fee
        Assert.Equal(0, inbox.Challenges[0].Fee);
        Assert.Equal(1, Game.Send(ApiHelper.GetPendingRequests()).SentChallenges[0].Fee);

        if (isBlocked)
            bobsGame.Send(ApiHelper.BlockTeam(Ann.ClubId));
        else
            Game.Send(ApiHelper.WithdrawChallenge(World.SentChallengesOf(Ann.ClubId)[0].Id));

        Assert.Equal(0, bobsGame.Send(ApiHelper.GetPendingRequests()).CurrentUserData!.PendingRequestCount);
        Assert.DoesNotContain(World.Notices.NoticesOf(bob), notice => notice.Page == PageNames.PendingRequests);
        Assert.Empty(Game.Send(ApiHelper.GetPendingRequests()).SentChallenges);
        Assert.Equal(!isBlocked, Game.Send(ApiHelper.GetTeamPage(bobsClub.Id)).CanUserChallenge);
    }

    [Fact]
    public void Time_of_an_open_challenge_is_not_offered_for_another_one()
    {
        SetGlintcoins(Manager, 5);
        var lowClubs = World.Clubs.Where(club => World.Leagues.Find(club.LeagueId)?.Division == Pyramid.Divisions);
        var rival = lowClubs.First();
        var other = lowClubs.Last();

        string time = GetFirstTime(rival);
        Assert.Equal(ResponseStatus.Success, Challenge(rival, time: time).Status);

        Assert.NotEqual(time, GetFirstTime(other));
        var second = Challenge(other, time: time);
        Assert.Equal("One of you is no longer free at that time. Choose another!", second.Message);

        string GetFirstTime(Club club) => Game.Send(ApiHelper.GetExhibitionOptions(club.Id)).TimeSlots[0].Value;
    }

    [Theory]
    [InlineData(7, true), InlineData(5, false)]
    public void New_managers_can_only_challenge_high_divisions_if_they_have_friends_there(int division, bool isAllowed)
    {
        SetGlintcoins(Manager, 10);
        var rival = World
            .Pyramid.LeaguesOf(division)[0]
            .Table.Select(standing => World.Clubs[standing.ClubId])
            .First(club => !World.PlayNowPool.Has(World.Managers[club.ManagerId]));

        Assert.Equal(isAllowed, Game.Send(ApiHelper.GetTeamPage(rival.Id)).CanPlayPaidMatches);
        Assert.Equal(isAllowed, Challenge(rival).Status == ResponseStatus.Success);
        var blitz = Game.Send(ApiHelper.PlayBlitzMatches(rival.Id, 0, 0, 0, 0, matchCount: 1));
        Assert.Equal(isAllowed, blitz.Status == ResponseStatus.Success);

        ChangeWorld(() => World.Friendships.MakeFriends(Manager, World.Managers[rival.ManagerId], "the moon"));
        Assert.True(Game.Send(ApiHelper.GetTeamPage(rival.Id)).CanPlayPaidMatches);
    }

    [Fact]
    public void Abusive_words_in_messages_to_opponents_are_refused()
    {
        const string Abuse = "You bastard";
        var challenge = Challenge(SimilarClub, message: Abuse);
        Assert.Equal(AbusiveWords.Warning, challenge.Message);
        Assert.Empty(World.SentChallengesOf(OwnClub.Id));

        Game.ExpectRefusal(ApiHelper.UpdatePlayNowMessage(Abuse), AbusiveWords.Warning);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Request_for_a_friendly_decides_whether_borrowed_players_may_play(bool withBorrowedPlayers)
    {
        var lender = SimilarClub;
        var ownClub = OwnClub;
        var (bobsGame, _, bobsClub) = SignUpBob();
        var borrowed = World.Cricketers[lender.PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(borrowed).ScaleSkills(.1f);
            World.Loans.Lend(borrowed, ownClub, World.Now + Loans.UsualDuration);
        });

        Game.ExpectSuccess(
            ApiHelper.SubmitFriendlyMatchChallenge(
                bobsClub.Id,
                ChallengeTimeSlot.AtOnce,
                "Ready?",
                hostTeamId: ownClub.Id,
                bounty: 0,
                withBorrowedPlayers
            )
        );

        var request = Assert.Single(bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges);
        Assert.Equal(withBorrowedPlayers, request.CanUseBorrowedPlayers);
        // while this request is open, the other manager can't send one back
        Assert.Contains("in your inbox", bobsGame.Send(ApiHelper.GetFriendlyOptions(ownClub.Id)).WhyNoRequest);

        int match = bobsGame.Send(ApiHelper.AcceptChallenge(request.Id)).MatchId;

        var availablePlayers = Game.Send(ApiHelper.GetLineup(match)).Players;
        Assert.Equal(withBorrowedPlayers, availablePlayers.Exists(player => player.Id == borrowed.Id));
        // two clubs can only arrange one friendly at a time
        Assert.Contains("already planned", Game.Send(ApiHelper.GetFriendlyOptions(bobsClub.Id)).GetErrorMessage());
    }

    [Fact]
    public void Notice_of_an_accepted_challenge_disappears_once_the_match_is_over()
    {
        var ann = Manager;
        SetGlintcoins(ann, 5);
        var (bobsGame, _, bobsClub) = SignUpBob();
        Challenge(bobsClub);

        bobsGame.Send(ApiHelper.AcceptChallenge(World.ReceivedChallengesOf(bobsClub.Id)[0].Id));
        Assert.Contains(GetUrgentNews(), news => news.Contains("will play us"));

        TestServer.Advance(TimeSpan.FromMinutes(10));
        Assert.DoesNotContain(GetUrgentNews(), news => news.Contains("will play us"));
        // both managers get an urgent notice about the result
        Assert.Contains(GetUrgentNews(), news => news.EndsWith("· Challenge"));

        IEnumerable<string> GetUrgentNews() =>
            World
                .Notices.NoticesOf(ann)
                .Where(notice => notice.UrgentUntil > World.Now)
                .Select(notice => notice.Message);
    }

    [Fact]
    public void New_clubs_can_play_each_other_during_their_qualifiers()
    {
        int rival = Game.JoinLeague().League.Table.Find(club => club.TeamId != OwnClub.Id)!.TeamId;
        var firstTime = Game.Send(ApiHelper.GetFriendlyOptions(rival)).TimeSlots[0];
        long secondsToMatch = firstTime.Timestamp - World.Clock.Unix;
        Assert.InRange(secondsToMatch, 0, 10 * 60);
    }

    [Fact]
    public void Fees_are_refunded_if_a_match_cannot_be_played()
    {
        const int ChallengeFee = 1;
        var rival = SimilarClub;
        SetGlintcoins(Manager, ClubRules.InstantFee);
        Game.Send(ApiHelper.SubmitInstantChallenge(rival.Id, Pitches.Sporting, "", new()));
        Assert.Equal(0, Manager.Glintcoins);
        SetGlintcoins(Manager, ChallengeFee);
        Challenge(rival);
        ChangeWorld(() => World.Challenges.Accept(rival, World.ReceivedChallengesOf(rival.Id).Single().Id));
        Assert.Equal(0, Manager.Glintcoins);

        ChangeWorld(() => World.Clubs.Edit(rival).PlayerIds.Clear());
        TestServer.Advance(timeToPlay);

        int refunded = ClubRules.InstantFee + ChallengeFee;
        Assert.Equal(refunded, Manager.Glintcoins);
        var blitz = Game.Send(ApiHelper.PlayBlitzMatches(rival.Id, 0, 0, 0, 0, matchCount: 1));
        Assert.NotEqual(ResponseStatus.Success, blitz.Status);
        Assert.Equal(refunded, Manager.Glintcoins);
    }

    /// <summary>Waits for the club's first league match, and makes the club lose it.</summary>
    (ClubMatch Match, Club Winner) LoseMatch()
    {
        SetGlintcoins(Manager, 1);
        TestServer.Advance(TimeSpan.FromMinutes(20));
        var match = World.MatchesOf(OwnClub.Id).First(match => match.Status == MatchStatus.Ended);
        var winner = World.Clubs[match.OpponentOf(OwnClub.Id)];
        ChangeWorld(() => World.Matches.Edit(match).WinnerId = winner.Id);
        return (match, winner);
    }

    TeamPage RequestRevenge(ClubMatch lost, Club rival) =>
        Game.Send(
            ApiHelper.SubmitRevengeMatchChallenge(lost.Id, rival.Id, ChallengeTimeSlot.AtOnce, Pitches.Green, "", new())
        );

    bool OffersRevenge(ClubMatch match) => Game.Send(ApiHelper.GetMatchSummary(match.Id)).CanPlayRevengeMatch;

    [Fact]
    public void Only_the_losing_club_can_ask_for_a_revenge_match()
    {
        var (match, winner) = LoseMatch();
        Assert.True(OffersRevenge(match));

        ChangeWorld(() => World.Matches.Edit(match).WinnerId = OwnClub.Id);

        Assert.False(OffersRevenge(match));
        Assert.Equal("You didn't lose this match.", RequestRevenge(match, winner).Message);
    }

    [Fact]
    public void Revenge_match_is_requested_from_the_winner_on_the_chosen_pitch()
    {
        const int Fee = 1;
        var (match, winner) = LoseMatch();
        var options = Game.Send(ApiHelper.GetRevengeOptions(match.Id));
        Assert.Equal(winner.Id, options.RivalTeamId);
        Assert.Equal(winner.Name, options.RivalTeamName);
        Assert.Equal(Fee, options.DefaultGlintcoinCost);

        // the request always goes to the club that won the match, even if the game sends the ID of another club
        var response = RequestRevenge(match, SimilarClub);

        Assert.Equal(winner.Id, response.ChallengedTeam.Id);
        var request = Assert.Single(World.SentChallengesOf(OwnClub.Id));
        Assert.Equal(Revenges.Kind, request.Kind);
        Assert.Equal(winner.Id, request.ChallengedId);
        Assert.Equal(Pitches.Green, request.Matches[0].PitchId);
        Assert.Equal(Fee, request.Fee);
    }

    [Fact]
    public void Revenge_match_is_refused_while_a_friendly_with_the_same_club_is_requested()
    {
        var (match, winner) = LoseMatch();
        var friendly = new ClubChallenge
        {
            Kind = Friendlies.Kind,
            ChallengerId = winner.Id,
            ChallengedId = OwnClub.Id,
            Matches = [new() { HostId = winner.Id }],
        };
        ChangeWorld(() => World.Challenges.SendRequest(friendly));

        // the button is still shown
        Assert.True(OffersRevenge(match));
        Assert.Contains("already have an open request", RequestRevenge(match, winner).Message);

        ChangeWorld(() => World.Challenges.RemoveRequest(friendly));
        Assert.Equal(ResponseStatus.Success, RequestRevenge(match, winner).Status);
    }

    [Fact]
    public void Another_revenge_match_can_be_requested_once_the_first_is_over()
    {
        var (match, winner) = LoseMatch();
        RequestRevenge(match, winner);
        Assert.False(OffersRevenge(match));

        ChangeWorld(() => World.Challenges.Accept(winner, World.SentChallengesOf(OwnClub.Id).Single().Id));
        var summary = Game.Send(ApiHelper.GetMatchSummary(match.Id));
        Assert.False(summary.CanPlayRevengeMatch);
        // there is still time to win the kit in a revenge match
        Assert.InRange(summary.RevengeTimeLeft, 1, 1800);

        var revenge = World.MatchesOf(OwnClub.Id).Single(next => next.Kind == Revenges.Kind);
        ChangeWorld(() => World.Matches.Edit(revenge).Status = MatchStatus.Ended);
        Assert.True(OffersRevenge(match));
    }

    [Fact]
    public void Winning_the_revenge_match_earns_the_kit_of_a_lost_league_match_once()
    {
        SetGlintcoins(Manager, 3);
        var rival = SimilarClub;
        var leagueMatch = World.Matches.Add(
            new()
            {
                HomeId = OwnClub.Id,
                AwayId = rival.Id,
                StartsAt = World.Now,
            }
        );
        End(leagueMatch, winner: rival);
        Assert.False(World.VictoryKits.IsAvailable(Manager, leagueMatch));

        Assert.False(EarnsKit(PlayRevenge(winner: rival)));
        Assert.True(EarnsKit(PlayRevenge(winner: OwnClub)));
        Assert.False(EarnsKit(PlayRevenge(winner: OwnClub)));

        bool EarnsKit(ClubMatch revenge) => World.VictoryKits.IsAvailable(Manager, revenge);

        ClubMatch PlayRevenge(Club winner)
        {
            TestServer.Advance(TimeSpan.FromSeconds(1));
            Assert.Equal(ResponseStatus.Success, RequestRevenge(leagueMatch, rival).Status);
            var revenge = World.Challenges.Accept(rival, World.SentChallengesOf(OwnClub.Id).Single().Id);
            World.ClubChallenges.Remove(World.ClubChallenges[revenge.ChallengeId]);
            End(revenge, winner);
            return revenge;
        }

        void End(ClubMatch match, Club winner)
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            match.WinnerId = winner.Id;
            World.Commit();
        }
    }

    [Fact]
    public void Computer_managers_challenge_managers_who_are_online()
    {
        // advances until a challenge arrives, because there are days without any
        List<Challenge> requests = [];
        for (int i = 0; i < 180 && requests.Count == 0; i++)
        {
            Game.GetDashboard();
            TestServer.Advance(TimeSpan.FromMinutes(5));
            requests = Game.Send(ApiHelper.GetPendingRequests()).Challenges;
        }

        Assert.InRange(requests.Count, 1, 3);
        var notices = Game.Send(ApiHelper.GetNotifications(0)).Notifications;
        Assert.Contains(notices, notice => notice.PageName == PageNames.PendingRequests);
        Game.ExpectSuccess(ApiHelper.RejectChallenge(requests[0].Id));
    }
}
