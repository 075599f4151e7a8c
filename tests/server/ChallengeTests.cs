namespace Vantrel.Server.Tests;

/// <summary>Tests challenges between managers, and the stakes that they play for.</summary>
public sealed partial class ChallengeTests : ManagerTests
{
    static readonly TimeSpan timeToAnswer = TimeSpan.FromMinutes(1);
    static readonly TimeSpan timeToPlay = TimeSpan.FromMinutes(7);

    Manager Ann => FindManager("Ann Lee");

    /// <summary>Challenges a club to a match on a green pitch.</summary>
    /// <param name="stake">The Glintcoins that both managers play for. A challenge without a stake costs a fee.</param>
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

    /// <summary>
    /// The matches between the signed-in manager's club and another one, in the order of their times.
    /// </summary>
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

    /// <summary>A computer manager risks money only with a chance of winning of at least 40 percent.</summary>
    [Fact]
    public void Computer_managers_decline_a_bounty_against_clubs_likely_to_beat_them()
    {
        const double HighestChanceOfChallenger = .601;
        // nobody would accept a bounty from the very best clubs, but some would from the fortieth
        var challenger = World
            .Clubs.Where(club => !World.IsHumanClub(club.Id))
            .OrderByDescending(club => Strength.Of(club, World).Total)
            .ElementAt(40);

        var acceptingClubs = World
            .Clubs.Where(club => club != challenger && WhyNotAccept(club, challenger, bounty: 100_000) == "")
            .ToList();

        Assert.NotEmpty(acceptingClubs);
        var strength = Strength.Of(challenger, World, inMatch: true);
        Assert.All(acceptingClubs, club =>
        {
            var other = Strength.Of(club, World, inMatch: true);
            double chance = WinChance.Of((strength.Batting, strength.Bowling), (other.Batting, other.Bowling));
            Assert.InRange(chance, 0, HighestChanceOfChallenger);
        });
    }

    /// <summary>
    /// Computer managers judge a challenger by the best eleven of the squad, not by the line-up that is set at the
    /// moment.
    /// </summary>
    [Fact]
    public void Resting_the_best_players_does_not_make_computer_managers_accept_stakes()
    {
        var clubs = World.Clubs.Where(club => club != OwnClub).Take(200).ToList();
        var reasonsBefore = GetReasonsToDecline();
        Assert.Contains(reasonsBefore, reason => reason != "");

        var weakestPlayers = World
            .SquadOf(OwnClub)
            .OrderBy(player => player.BattingStars + player.BowlingStars)
            .Take(LineupRules.Eleven + 2);
        var weakLineup = AutoLineup.Choose([.. weakestPlayers]);
        ChangeWorld(() => World.Lineups.Save(OwnClub, 0, Lineups.Usual, weakLineup, weakLineup.Copy()));

        Assert.Equal(reasonsBefore, GetReasonsToDecline());

        List<string> GetReasonsToDecline() => clubs.ConvertAll(club => WhyNotAccept(club, OwnClub, stake: 1));
    }

    [Fact]
    public void Stakes_and_bounties_are_only_offered_against_clubs_that_would_accept_them()
    {
        var weakestClubs = World
            .Clubs.Where(club => club != OwnClub)
            .OrderBy(club => Strength.Of(club, World).Total)
            .Take(60)
            .ToList();

        var acceptingClubs = weakestClubs.FindAll(club => WhyNotAccept(club, OwnClub, stake: 1) == "");
        var decliningClubs = weakestClubs.Except(acceptingClubs).ToList();

        Assert.NotEmpty(acceptingClubs);
        Assert.All(acceptingClubs, club => Assert.True(OffersStakes(club) && OffersBounties(club)));
        Assert.NotEmpty(decliningClubs);
        Assert.All(decliningClubs, club => Assert.False(OffersStakes(club) || OffersBounties(club)));

        // the first choice is always to play for nothing
        bool OffersStakes(Club club) => Game.Send(ApiHelper.GetExhibitionOptions(club.Id)).StakeChoices.Count > 1;
        bool OffersBounties(Club club) =>
            Game.Send(ApiHelper.GetBilateralSeriesOptions(club.Id)).BountyChoices.Count > 1;
    }

    /// <summary>Challenges clubs of similar strength. There are several, because some will decline.</summary>
    List<Club> ChallengeSimilarClubs(int stake)
    {
        var rivals = World
            .Clubs.Where(club => club != OwnClub)
            .OrderBy(club => Math.Abs(Strength.Of(club, World).Total - Strength.Of(OwnClub, World).Total))
            .Take(6)
            .ToList();
        foreach (var rival in rivals)
            Assert.Equal(ResponseStatus.Success, Challenge(rival, stake).Status);
        return rivals;
    }

    [Fact]
    public void Computer_managers_answer_within_a_minute_and_only_accepted_challenges_cost_the_stake()
    {
        const int Glintcoins = 12;
        const int Stake = 2;
        SetGlintcoins(Manager, Glintcoins);
        var rivals = ChallengeSimilarClubs(Stake);
        Assert.Equal(rivals.Count, Game.Send(ApiHelper.GetPendingRequests()).SentChallenges.Count);
        Assert.Equal(Glintcoins, Manager.Glintcoins);

        TestServer.Advance(timeToAnswer);

        Assert.Empty(World.SentChallengesOf(OwnClub.Id));
        var acceptedMatches = rivals.SelectMany(rival => MatchesAgainst(rival, Exhibitions.Kind)).ToList();
        Assert.NotEmpty(acceptedMatches);
        Assert.Equal(Glintcoins - Stake * acceptedMatches.Count, Manager.Glintcoins);
    }

    [Fact]
    public void Winner_of_a_challenge_gets_both_stakes()
    {
        const int Stake = 2;
        SetGlintcoins(Manager, 12);
        var rivals = ChallengeSimilarClubs(Stake);
        TestServer.Advance(timeToAnswer);
        var matches = rivals.SelectMany(rival => MatchesAgainst(rival, Exhibitions.Kind)).ToList();
        Assert.NotEmpty(matches);
        int glintcoinsBefore = Manager.Glintcoins;

        TestServer.Advance(timeToPlay);

        Assert.Equal(glintcoinsBefore + matches.Sum(GetPrize), Manager.Glintcoins);
        Assert.All(matches, match =>
        {
            var summary = Game.Send(ApiHelper.GetMatchSummary(match.Id));
            int prize = GetPrize(match);
            Assert.Equal(prize, summary.GlintcoinsWon);
            Assert.Equal(prize == 0 ? "We lost our stake of 2 Glintcoins" : "", summary.Match.Consequence);
        });

        int GetPrize(ClubMatch match)
        {
            if (match.WinnerId == OwnClub.Id)
                return 2 * Stake;
            // after a tie, both clubs get their stakes back
            return match.WinnerId == Match.NoTeam ? Stake : 0;
        }
    }

    [Fact]
    public void Challenge_is_played_on_the_requested_pitch_and_then_closed()
    {
        SetGlintcoins(Manager, 1);
        var rival = SimilarClub;
        Challenge(rival); // on a green pitch
        ChangeWorld(() => World.Challenges.Accept(rival, World.SentChallengesOf(OwnClub.Id).Single().Id));
        var match = MatchesAgainst(rival, Exhibitions.Kind).Single();

        TestServer.Advance(timeToPlay);

        Assert.Equal(MatchStatus.Ended, match.Status);
        Assert.Equal(Pitches.Green, match.PitchId);
        Assert.Equal("Green pitch", Game.Send(ApiHelper.GetMatch(match.Id)).Match.PitchType);
        Assert.Null(World.ClubChallenges.Find(match.ChallengeId));
    }

    [Fact]
    public void Club_cannot_be_challenged_again_before_it_has_answered()
    {
        SetGlintcoins(Manager, 5);
        var rival = SimilarClub;
        Assert.Equal(ResponseStatus.Success, Challenge(rival).Status);

        Assert.Equal(ResponseStatus.Error, Challenge(rival).Status);

        Assert.Single(World.SentChallengesOf(OwnClub.Id));
    }

    [Fact]
    public void Computer_managers_accept_stakes_only_at_fair_odds()
    {
        // clubs of three neighbouring divisions, so that there are easy and difficult opponents for each
        var clubs = new[] { 2, 3, 4 }
            .SelectMany(division => World.Pyramid.LeaguesOf(division)[0].Table)
            .Select(standing => World.Clubs[standing.ClubId])
            .ToList();

        var acceptedMatches =
            from challenger in clubs
            from challenged in clubs
            where challenger != challenged && WhyNotAccept(challenged, challenger, stake: 2) == ""
            select (challenger, challenged);

        int bestChanceOfChallenger = acceptedMatches.Max(match =>
            Strength.Of(match.challenger, World).ChanceAgainst(Strength.Of(match.challenged, World))
        );
        Assert.InRange(bestChanceOfChallenger, 50, 75);
    }

    [Fact]
    public void Challenge_page_shows_a_low_chance_of_beating_the_strongest_club()
    {
        var strongestRival = World
            .Clubs.Where(club => club != OwnClub && World.Challenges.WhyNotChallenge(OwnClub, club) == "")
            .MaxBy(club => Strength.Of(club, World).Total)!;

        int percent = Game.Send(ApiHelper.GetExhibitionOptions(strongestRival.Id)).ChanceOfWinning;

        Assert.InRange(percent, 5, 40);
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
        const string Message = "Ready?";
        const int Stake = 1;
        SetGlintcoins(Ann, 5);
        var (bobsGame, bob, bobsClub) = SignUpBob();

        Challenge(bobsClub, Stake, message: Message);

        var request = Assert.Single(bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges);
        Assert.Equal("Challenge", request.MatchType);
        Assert.Equal(Message, request.Message);
        Assert.Equal(Stake, request.Stake);
        Assert.True(request.StartsImmediately);
        Assert.Contains(World.Notices.NoticesOf(bob), notice => notice.Page == PageNames.PendingRequests);
    }

    /// <summary>A challenge costs Glintcoins, but no money.</summary>
    [Fact]
    public void Club_in_debt_can_send_a_challenge()
    {
        SetGlintcoins(Manager, 5);
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = -1);

        Assert.Equal(ResponseStatus.Success, Challenge(SimilarClub, stake: 1).Status);
    }

    [Fact]
    public void Only_the_challenged_manager_can_accept_and_needs_enough_Glintcoins_for_the_stake()
    {
        SetGlintcoins(Ann, 5);
        var (bobsGame, bob, bobsClub) = SignUpBob();
        Challenge(bobsClub, stake: 1);
        int request = World.ReceivedChallengesOf(bobsClub.Id).Single().Id;

        SetGlintcoins(bob, 0);
        Assert.Equal(ResponseStatus.TooFewGlintcoins, bobsGame.Send(ApiHelper.AcceptChallenge(request)).Status);
        // Ann can't accept her own challenge
        Game.ExpectRefusal(ApiHelper.AcceptChallenge(request));

        SetGlintcoins(bob, 1);
        bobsGame.ExpectSuccess(ApiHelper.AcceptChallenge(request));
    }

    /// <summary>The challenged manager may press a button twice while the challenger withdraws the challenge.</summary>
    [Fact]
    public void Only_the_first_of_several_simultaneous_answers_to_a_challenge_counts()
    {
        const int GlintcoinsBefore = 5;
        const int Stake = 1;
        var (bobsGame, bob, bobsClub) = SignUpBob();
        SetGlintcoins(Ann, GlintcoinsBefore);
        SetGlintcoins(bob, GlintcoinsBefore);
        Challenge(bobsClub, Stake);
        int request = World.ReceivedChallengesOf(bobsClub.Id).Single().Id;

        Func<MatchCreationResponse>[] answers =
        [
            () => bobsGame.Send(ApiHelper.AcceptChallenge(request)),
            () => bobsGame.Send(ApiHelper.AcceptChallenge(request)),
            () => Game.Send(ApiHelper.WithdrawChallenge(request)),
        ];
        var responses = answers.AsParallel().WithDegreeOfParallelism(answers.Length).Select(send => send()).ToList();

        var first = Assert.Single(responses, response => response.Status == ResponseStatus.Success);
        bool wasAccepted = first.MatchId != -1;
        int glintcoinsAfter = wasAccepted ? GlintcoinsBefore - Stake : GlintcoinsBefore;
        Assert.Equal(glintcoinsAfter, Ann.Glintcoins);
        Assert.Equal(glintcoinsAfter, bob.Glintcoins);
        Assert.Equal(wasAccepted ? 1 : 0, MatchesAgainst(bobsClub, Exhibitions.Kind).Count);
        Assert.Empty(bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges);
        Assert.DoesNotContain(World.Notices.NoticesOf(bob), notice => notice.Page == PageNames.PendingRequests);
    }

    [Fact]
    public void Notice_of_a_challenge_is_urgent_until_the_manager_opens_the_inbox()
    {
        SetGlintcoins(Ann, 5);
        var (bobsGame, _, bobsClub) = SignUpBob();

        Challenge(bobsClub);

        var urgentNotice = bobsGame.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.UrgentNotification;
        Assert.Equal(PageNames.PendingRequests, urgentNotice.PageName);

        var inbox = bobsGame.Send(ApiHelper.GetPendingRequests());
        Assert.Equal("", inbox.CurrentUserData!.UrgentNotification.PageName);
    }

    [Fact]
    public void Only_the_challenger_pays_the_fee_for_a_challenge()
    {
        SetGlintcoins(Ann, 5);
        var (bobsGame, _, bobsClub) = SignUpBob();

        Challenge(bobsClub);

        Assert.Equal(1, Game.Send(ApiHelper.GetPendingRequests()).SentChallenges.Single().Fee);
        Assert.Equal(0, bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges.Single().Fee);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Challenge_disappears_when_it_is_withdrawn_or_its_sender_is_blocked(bool isBlocked)
    {
        SetGlintcoins(Ann, 5);
        var (bobsGame, bob, bobsClub) = SignUpBob();
        Challenge(bobsClub);
        Assert.Equal(1, CountBobsRequests());

        if (isBlocked)
            bobsGame.Send(ApiHelper.BlockTeam(Ann.ClubId));
        else
            Game.Send(ApiHelper.WithdrawChallenge(World.SentChallengesOf(Ann.ClubId)[0].Id));

        Assert.Equal(0, CountBobsRequests());
        Assert.DoesNotContain(World.Notices.NoticesOf(bob), notice => notice.Page == PageNames.PendingRequests);
        Assert.Empty(Game.Send(ApiHelper.GetPendingRequests()).SentChallenges);
        Assert.Equal(!isBlocked, Game.Send(ApiHelper.GetTeamPage(bobsClub.Id)).CanUserChallenge);

        int CountBobsRequests() => bobsGame.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.PendingRequestCount;
    }

    [Fact]
    public void Time_of_an_open_challenge_is_not_offered_for_another_one()
    {
        SetGlintcoins(Manager, 5);
        // new managers can only challenge clubs of the lowest divisions
        var possibleRivals = World.Clubs.Where(club =>
            World.Leagues.Find(club.LeagueId)?.Division == Pyramid.Divisions
        );
        var firstRival = possibleRivals.First();
        var secondRival = possibleRivals.Last();
        string time = GetFirstTime(firstRival);
        Assert.Equal(time, GetFirstTime(secondRival));

        Assert.Equal(ResponseStatus.Success, Challenge(firstRival, time: time).Status);

        Assert.NotEqual(time, GetFirstTime(secondRival));
        // a page that was opened before still offers the time
        var refused = Challenge(secondRival, time: time);
        Assert.Equal("One of you is no longer free at that time. Choose another!", refused.Message);

        string GetFirstTime(Club club) => Game.Send(ApiHelper.GetExhibitionOptions(club.Id)).TimeSlots[0].Value;
    }

    /// <summary>Division 1 is the highest of seven.</summary>
    [Theory]
    [InlineData(7, true), InlineData(5, false)]
    public void New_managers_can_only_challenge_clubs_of_the_lowest_divisions(int division, bool isAllowed)
    {
        SetGlintcoins(Manager, 10);
        var rival = FindClubOf(division);

        bool canPlay = Game.Send(ApiHelper.GetTeamPage(rival.Id)).CanPlayPaidMatches;
        var challenge = Challenge(rival);
        var blitz = PlayBlitzMatch(rival);

        Assert.Equal(isAllowed, canPlay);
        Assert.Equal(isAllowed, challenge.Status == ResponseStatus.Success);
        Assert.Equal(isAllowed, blitz.Status == ResponseStatus.Success);
    }

    [Fact]
    public void New_managers_can_challenge_their_friends_in_high_divisions()
    {
        var rival = FindClubOf(division: 5);
        Assert.False(CanPlay());

        ChangeWorld(() => World.Friendships.MakeFriends(Manager, World.Managers[rival.ManagerId], "the moon"));

        Assert.True(CanPlay());

        bool CanPlay() => Game.Send(ApiHelper.GetTeamPage(rival.Id)).CanPlayPaidMatches;
    }

    /// <summary>
    /// Returns a club whose manager isn't in the pool for quick matches, in which everybody can play.
    /// </summary>
    Club FindClubOf(int division) =>
        World
            .Pyramid.LeaguesOf(division)[0]
            .Table.Select(standing => World.Clubs[standing.ClubId])
            .First(club => !World.PlayNowPool.Has(World.Managers[club.ManagerId]));

    /// <summary>Plays a match whose result is known at once.</summary>
    ApiResponse PlayBlitzMatch(Club rival) =>
        Game.Send(ApiHelper.PlayBlitzMatches(rival.Id, 0, 0, 0, 0, matchCount: 1));

    [Fact]
    public void Abusive_words_in_messages_to_opponents_are_refused()
    {
        const string Abuse = "You bastard";
        var challenge = Challenge(SimilarClub, message: Abuse);
        Assert.Equal(AbusiveWords.Warning, challenge.Message);
        Assert.Empty(World.SentChallengesOf(OwnClub.Id));

        Game.ExpectRefusal(ApiHelper.UpdatePlayNowMessage(Abuse), AbusiveWords.Warning);
    }

    /// <summary>
    /// The manager borrows a player from a club. He is weak, because new managers can't borrow good ones.
    /// </summary>
    Cricketer BorrowWeakPlayer(Club lender)
    {
        var player = World.Cricketers[lender.PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).ScaleSkills(.1f);
            World.Loans.Lend(player, World.Clubs[Ann.ClubId], World.Now + Loans.UsualDuration);
        });
        return player;
    }

    ApiRequest<TeamPage> CreateFriendlyRequest(Club rival, bool withBorrowedPlayers = true) =>
        ApiHelper.SubmitFriendlyMatchChallenge(
            rival.Id,
            ChallengeTimeSlot.AtOnce,
            "Ready?",
            hostTeamId: Ann.ClubId,
            bounty: 0,
            withBorrowedPlayers
        );

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Request_for_a_friendly_decides_whether_borrowed_players_may_play(bool withBorrowedPlayers)
    {
        var borrowedPlayer = BorrowWeakPlayer(SimilarClub);
        var (bobsGame, _, bobsClub) = SignUpBob();

        Game.ExpectSuccess(CreateFriendlyRequest(bobsClub, withBorrowedPlayers));
        var request = Assert.Single(bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges);
        int match = bobsGame.Send(ApiHelper.AcceptChallenge(request.Id)).MatchId;

        Assert.Equal(withBorrowedPlayers, request.CanUseBorrowedPlayers);
        var availablePlayers = Game.Send(ApiHelper.GetLineup(match)).Players;
        Assert.Equal(withBorrowedPlayers, availablePlayers.Exists(player => player.Id == borrowedPlayer.Id));
    }

    [Fact]
    public void Two_clubs_can_only_arrange_one_friendly_at_a_time()
    {
        var (bobsGame, _, bobsClub) = SignUpBob();

        Game.ExpectSuccess(CreateFriendlyRequest(bobsClub));
        var optionsOfBob = bobsGame.Send(ApiHelper.GetFriendlyOptions(Ann.ClubId));
        Assert.Contains("in your inbox", optionsOfBob.WhyNoRequest);

        bobsGame.Send(ApiHelper.AcceptChallenge(World.ReceivedChallengesOf(bobsClub.Id).Single().Id));
        var optionsOfAnn = Game.Send(ApiHelper.GetFriendlyOptions(bobsClub.Id));
        Assert.Contains("already planned", optionsOfAnn.GetErrorMessage());
    }

    [Fact]
    public void Notice_of_an_accepted_challenge_is_replaced_by_the_result_of_the_match()
    {
        var ann = Manager;
        SetGlintcoins(ann, 5);
        var (bobsGame, _, bobsClub) = SignUpBob();
        Challenge(bobsClub);

        bobsGame.Send(ApiHelper.AcceptChallenge(World.ReceivedChallengesOf(bobsClub.Id)[0].Id));
        Assert.Contains(GetUrgentNews(), IsAnnouncement);
        Assert.DoesNotContain(GetUrgentNews(), IsResult);

        TestServer.Advance(timeToAnswer + timeToPlay);
        Assert.DoesNotContain(GetUrgentNews(), IsAnnouncement);
        Assert.Contains(GetUrgentNews(), IsResult);

        IEnumerable<string> GetUrgentNews() =>
            World
                .Notices.NoticesOf(ann)
                .Where(notice => notice.UrgentUntil > World.Now)
                .Select(notice => notice.Message);

        static bool IsAnnouncement(string message) => message.Contains("will play us");
        static bool IsResult(string message) => message.EndsWith("· Challenge");
    }

    /// <summary>New clubs play their qualifiers first, which leaves time for friendlies.</summary>
    [Fact]
    public void New_clubs_can_play_each_other_within_ten_minutes_during_their_qualifiers()
    {
        var qualifiers = Game.JoinLeague().League.Table;
        int rival = qualifiers.Find(club => club.TeamId != OwnClub.Id)!.TeamId;

        var firstTime = Game.Send(ApiHelper.GetFriendlyOptions(rival)).TimeSlots[0];

        long secondsToMatch = firstTime.Timestamp - World.Clock.Unix;
        Assert.InRange(secondsToMatch, 0, 10 * 60);
    }

    [Fact]
    public void Fees_are_refunded_if_a_match_cannot_be_played()
    {
        const int ChallengeFee = 1;
        const int Fees = ClubRules.InstantFee + ChallengeFee;
        var rival = SimilarClub;
        SetGlintcoins(Manager, Fees);
        Game.Send(ApiHelper.SubmitInstantChallenge(rival.Id, Pitches.Sporting, "", new()));
        Challenge(rival);
        ChangeWorld(() => World.Challenges.Accept(rival, World.ReceivedChallengesOf(rival.Id).Single().Id));
        Assert.Equal(0, Manager.Glintcoins);

        // the rival has no players any more, so neither match can begin
        ChangeWorld(() => World.Clubs.Edit(rival).PlayerIds.Clear());
        TestServer.Advance(timeToPlay);

        Assert.Equal(Fees, Manager.Glintcoins);
        Assert.NotEqual(ResponseStatus.Success, PlayBlitzMatch(rival).Status);
        Assert.Equal(Fees, Manager.Glintcoins);
    }

    /// <summary>Waits for the club's first league match, and makes the club lose it.</summary>
    (ClubMatch Match, Club Winner) LoseLeagueMatch()
    {
        // revenge costs a Glintcoin
        SetGlintcoins(Manager, 1);
        TestServer.Advance(TimeSpan.FromMinutes(20));
        var match = World.MatchesOf(OwnClub.Id).First(match => match.Status == MatchStatus.Ended);
        var winner = World.Clubs[match.OpponentOf(OwnClub.Id)];
        ChangeWorld(() => World.Matches.Edit(match).WinnerId = winner.Id);
        return (match, winner);
    }

    /// <summary>Asks for another match on a green pitch, as soon as possible.</summary>
    TeamPage RequestRevenge(ClubMatch lost, Club rival) =>
        Game.Send(
            ApiHelper.SubmitRevengeMatchChallenge(lost.Id, rival.Id, ChallengeTimeSlot.AtOnce, Pitches.Green, "", new())
        );

    bool OffersRevenge(ClubMatch match) => Game.Send(ApiHelper.GetMatchSummary(match.Id)).CanPlayRevengeMatch;

    [Fact]
    public void Only_the_losing_club_can_ask_for_a_revenge_match()
    {
        var (match, winner) = LoseLeagueMatch();
        Assert.True(OffersRevenge(match));

        ChangeWorld(() => World.Matches.Edit(match).WinnerId = OwnClub.Id);

        Assert.False(OffersRevenge(match));
        Assert.Equal("You didn't lose this match.", RequestRevenge(match, winner).Message);
    }

    [Fact]
    public void Page_for_a_revenge_match_names_the_winner_and_the_price()
    {
        var (match, winner) = LoseLeagueMatch();

        var options = Game.Send(ApiHelper.GetRevengeOptions(match.Id));

        Assert.Equal(winner.Id, options.RivalTeamId);
        Assert.Equal(winner.Name, options.RivalTeamName);
        Assert.Equal(1, options.DefaultGlintcoinCost);
    }

    [Fact]
    public void Revenge_match_is_always_requested_from_the_winner()
    {
        var (match, winner) = LoseLeagueMatch();
        var uninvolvedClub = World.Clubs.First(club => !match.Has(club.Id));

        var response = RequestRevenge(match, uninvolvedClub);

        Assert.Equal(winner.Id, response.ChallengedTeam.Id);
        var request = Assert.Single(World.SentChallengesOf(OwnClub.Id));
        Assert.Equal(Revenges.Kind, request.Kind);
        Assert.Equal(winner.Id, request.ChallengedId);
        Assert.Equal(Pitches.Green, request.Matches[0].PitchId);
        Assert.Equal(1, request.Fee);
    }

    [Fact]
    public void Revenge_match_is_refused_while_a_friendly_with_the_same_club_is_requested()
    {
        var (match, winner) = LoseLeagueMatch();
        var friendly = new ClubChallenge
        {
            Kind = Friendlies.Kind,
            ChallengerId = winner.Id,
            ChallengedId = OwnClub.Id,
            Matches = [new() { HostId = winner.Id }],
        };

        ChangeWorld(() => World.Challenges.SendRequest(friendly));
        // the summary still has a button for a revenge match
        Assert.True(OffersRevenge(match));
        Assert.Contains("already have an open request", RequestRevenge(match, winner).Message);

        ChangeWorld(() => World.Challenges.RemoveRequest(friendly));
        Assert.Equal(ResponseStatus.Success, RequestRevenge(match, winner).Status);
    }

    [Fact]
    public void Another_revenge_match_can_be_requested_once_the_first_is_over()
    {
        var (match, winner) = LoseLeagueMatch();
        Assert.True(OffersRevenge(match));

        RequestRevenge(match, winner);
        Assert.False(OffersRevenge(match));

        ChangeWorld(() => World.Challenges.Accept(winner, World.SentChallengesOf(OwnClub.Id).Single().Id));
        Assert.False(OffersRevenge(match));

        var revenge = World.MatchesOf(OwnClub.Id).Single(next => next.Kind == Revenges.Kind);
        ChangeWorld(() => World.Matches.Edit(revenge).Status = MatchStatus.Ended);
        Assert.True(OffersRevenge(match));
    }

    /// <summary>A revenge match that is won within half an hour earns the kit of the lost match.</summary>
    [Fact]
    public void Summary_shows_the_time_left_to_win_the_kit_in_a_revenge_match()
    {
        var (match, winner) = LoseLeagueMatch();
        RequestRevenge(match, winner);
        ChangeWorld(() => World.Challenges.Accept(winner, World.SentChallengesOf(OwnClub.Id).Single().Id));

        var summary = Game.Send(ApiHelper.GetMatchSummary(match.Id));

        Assert.InRange(summary.RevengeTimeLeft, 1, 30 * 60);
    }

    void EndMatch(ClubMatch match, Club winner) =>
        ChangeWorld(() =>
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            match.WinnerId = winner.Id;
        });

    /// <summary>Plays a revenge match for one that the manager's club has lost.</summary>
    ClubMatch PlayRevenge(ClubMatch lost, Club rival, Club winner)
    {
        TestServer.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(ResponseStatus.Success, RequestRevenge(lost, rival).Status);
        ClubMatch revenge = null!;
        ChangeWorld(() =>
        {
            revenge = World.Challenges.Accept(rival, World.SentChallengesOf(OwnClub.Id).Single().Id);
            World.ClubChallenges.Remove(World.ClubChallenges[revenge.ChallengeId]);
        });
        EndMatch(revenge, winner);
        return revenge;
    }

    /// <summary>
    /// The winner of a league match gets a kit. Whoever lost it can still earn one in a revenge match.
    /// </summary>
    [Fact]
    public void First_win_in_a_revenge_match_earns_the_kit_of_the_lost_league_match()
    {
        SetGlintcoins(Manager, 3);
        var rival = SimilarClub;
        ClubMatch leagueMatch = null!;
        ChangeWorld(() =>
            leagueMatch = World.Matches.Add(
                new()
                {
                    HomeId = OwnClub.Id,
                    AwayId = rival.Id,
                    StartsAt = World.Now,
                }
            )
        );
        EndMatch(leagueMatch, winner: rival);
        Assert.False(EarnsKit(leagueMatch));

        var lostRevenge = PlayRevenge(leagueMatch, rival, winner: rival);
        var wonRevenge = PlayRevenge(leagueMatch, rival, winner: OwnClub);
        var nextRevenge = PlayRevenge(leagueMatch, rival, winner: OwnClub);

        Assert.False(EarnsKit(lostRevenge));
        Assert.True(EarnsKit(wonRevenge));
        Assert.False(EarnsKit(nextRevenge));

        bool EarnsKit(ClubMatch match) => World.VictoryKits.IsAvailable(Manager, match);
    }

    [Fact]
    public void Computer_managers_challenge_managers_who_are_online()
    {
        // there are days without a challenge
        List<Challenge> requests = [];
        for (int i = 0; i < 180 && requests.Count == 0; i++)
        {
            // a manager who sends no requests counts as away after a while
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
