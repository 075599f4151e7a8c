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

    /// <summary>The chance of winning with the players as they are now, from 0 to 1.</summary>
    double GetChanceOfWinning(Club club, Club opponent)
    {
        var own = Strength.Of(club, World, inMatch: true);
        var other = Strength.Of(opponent, World, inMatch: true);
        return WinChance.Of((own.Batting, own.Bowling), (other.Batting, other.Bowling));
    }

    /// <summary>Makes a club so bad that it loses every match.</summary>
    void WeakenPlayersOf(Club club) =>
        ChangeWorld(() => World.PlayersOf(club).ForEach(player => World.Cricketers.Edit(player).ScaleSkills(.01f)));

    /// <summary>Challenges a club that accepts, and returns the match, which begins at once.</summary>
    ClubMatch ArrangeChallenge(Club rival, int stake = 0)
    {
        Challenge(rival, stake);
        return AcceptOnlyRequest(rival);
    }

    /// <summary>Makes a club accept the only request that the manager has sent.</summary>
    ClubMatch AcceptOnlyRequest(Club rival)
    {
        ClubMatch match = null!;
        int request = World.ReceivedChallengesOf(rival.Id).Single().Id;
        ChangeWorld(() => match = World.Challenges.Accept(rival, request));
        return match;
    }

    /// <summary>A club that is better than most, but not so good that nobody would accept its challenge.</summary>
    Club FindGoodClub() =>
        World
            .Clubs.Where(club => !World.IsHumanClub(club.Id))
            .OrderByDescending(club => Strength.Of(club, World).Total)
            .ElementAt(40);

    /// <summary>A bounty is the money that both clubs pay, and that the winner gets.</summary>
    [Fact]
    public void Computer_managers_accept_a_bounty_only_with_a_fair_chance_of_winning()
    {
        const double LowestAcceptedChance = .4;
        var challenger = FindGoodClub();

        var acceptingClubs = World
            .Clubs.Where(club => club != challenger && WhyNotAccept(club, challenger, bounty: 100_000) == "")
            .ToList();

        Assert.NotEmpty(acceptingClubs);
        Assert.All(acceptingClubs, club =>
            Assert.InRange(GetChanceOfWinning(club, challenger), LowestAcceptedChance, 1)
        );
    }

    /// <summary>Managers may rest their best player for a while, but could still use him in the match.</summary>
    [Fact]
    public void Computer_managers_judge_a_challenger_by_the_best_eleven_and_not_by_the_current_lineup()
    {
        var rivals = World.Clubs.Where(club => club != OwnClub).Take(200).ToList();
        var reasonsBefore = GetReasonsToDecline();
        Assert.Contains(reasonsBefore, reason => reason != "");

        RestBestPlayer();

        Assert.Equal(reasonsBefore, GetReasonsToDecline());

        List<string> GetReasonsToDecline() => rivals.ConvertAll(rival => WhyNotAccept(rival, OwnClub, stake: 1));
    }

    /// <summary>Saves a line-up without the best player. New clubs have one more than a match needs.</summary>
    void RestBestPlayer()
    {
        var squad = World.SquadOf(OwnClub);
        squad.Remove(squad.MaxBy(player => player.BattingStars + player.BowlingStars)!);
        var weakLineup = AutoLineup.Choose(squad);
        ChangeWorld(() => World.Lineups.Save(OwnClub, 0, Lineups.Usual, weakLineup, weakLineup.Copy()));
    }

    /// <summary>The club of the lowest division against which the manager's own would win with about this chance.</summary>
    Club FindRival(int percentToWin)
    {
        var strength = Strength.Of(OwnClub, World);
        return World
            .Pyramid.LeaguesOf(Pyramid.Divisions)
            .SelectMany(league => league.Table)
            .Select(standing => World.Clubs[standing.ClubId])
            .Where(club => club != OwnClub)
            .MinBy(club => Math.Abs(strength.ChanceAgainst(Strength.Of(club, World)) - percentToWin))!;
    }

    // the first choice on both pages is always to play for nothing
    bool OffersStakes(Club club) => Game.Send(ApiHelper.GetExhibitionOptions(club.Id)).StakeChoices.Count > 1;

    bool OffersBounties(Club club) => Game.Send(ApiHelper.GetBilateralSeriesOptions(club.Id)).BountyChoices.Count > 1;

    /// <summary>Managers can play for Glintcoins (a stake) or for their clubs' money (a bounty).</summary>
    [Fact]
    public void Stakes_and_bounties_are_offered_against_equally_strong_clubs()
    {
        var equalRival = FindRival(percentToWin: 50);

        Assert.True(OffersStakes(equalRival));
        Assert.True(OffersBounties(equalRival));
    }

    /// <summary>Computer managers who would probably lose don't play for Glintcoins (a stake) or money (a bounty).</summary>
    [Fact]
    public void Stakes_and_bounties_are_not_offered_against_clubs_that_are_likely_to_lose()
    {
        var weakRival = FindRival(percentToWin: 70);

        Assert.False(OffersStakes(weakRival));
        Assert.False(OffersBounties(weakRival));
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
    public void Computer_managers_answer_all_challenges_within_a_minute()
    {
        SetGlintcoins(Manager, 12);
        var rivals = ChallengeSimilarClubs(stake: 2);
        Assert.Equal(rivals.Count, Game.Send(ApiHelper.GetPendingRequests()).SentChallenges.Count);

        TestServer.Advance(timeToAnswer);

        Assert.Empty(World.SentChallengesOf(OwnClub.Id));
    }

    /// <summary>Otherwise, managers could live off choosing the right opponents.</summary>
    [Fact]
    public void Managers_can_play_for_a_stake_five_times_a_day_even_against_computer_managers()
    {
        SetGlintcoins(Manager, 12);
        var rivals = World.Clubs.Where(club =>
            club != OwnClub && !World.Challenges.CanOnlyPlayFriendlies(OwnClub, club)
        );
        foreach (var rival in rivals.Take(5).ToList())
            ArrangeChallenge(rival, stake: 1);

        Assert.Contains("5 times today", Challenge(rivals.Last(), stake: 1).Message);
        Assert.Equal(ResponseStatus.Success, Challenge(rivals.Last()).Status);
    }

    /// <summary>A stake is an amount of Glintcoins that each manager pays before a match.</summary>
    [Fact]
    public void Challenger_pays_the_stake_only_for_challenges_that_are_accepted()
    {
        const int Glintcoins = 12;
        const int Stake = 2;
        SetGlintcoins(Manager, Glintcoins);
        var rivals = ChallengeSimilarClubs(Stake);
        Assert.Equal(Glintcoins, Manager.Glintcoins);

        TestServer.Advance(timeToAnswer);

        var acceptedMatches = rivals.SelectMany(rival => MatchesAgainst(rival, Exhibitions.Kind)).ToList();
        Assert.NotEmpty(acceptedMatches);
        Assert.Equal(Glintcoins - Stake * acceptedMatches.Count, Manager.Glintcoins);
    }

    /// <summary>Both managers pay the stake, in Glintcoins, before the match.</summary>
    [Fact]
    public void Winner_of_a_challenge_gets_both_stakes()
    {
        const int Stake = 2;
        SetGlintcoins(Manager, Stake);
        var rival = SimilarClub;
        var match = ArrangeChallenge(rival, Stake);
        Assert.Equal(0, Manager.Glintcoins);

        WeakenPlayersOf(rival);
        TestServer.Advance(timeToPlay);

        Assert.Equal(2 * Stake, Manager.Glintcoins);
        Assert.Equal(2 * Stake, Game.Send(ApiHelper.GetMatchSummary(match.Id)).GlintcoinsWon);
    }

    /// <summary>Both managers pay the stake, in Glintcoins, before the match.</summary>
    [Fact]
    public void Loser_of_a_challenge_gets_nothing_back()
    {
        const int Stake = 2;
        SetGlintcoins(Manager, Stake);
        var match = ArrangeChallenge(SimilarClub, Stake);

        WeakenPlayersOf(OwnClub);
        TestServer.Advance(timeToPlay);

        Assert.Equal(0, Manager.Glintcoins);
        Assert.Equal(0, Game.Send(ApiHelper.GetMatchSummary(match.Id)).GlintcoinsWon);
    }

    [Theory]
    [InlineData(true, "")]
    [InlineData(false, "We lost our stake of 2 Glintcoins")]
    public void Match_summary_mentions_the_stake_beside_the_result_only_after_a_defeat(bool isWon, string expectedText)
    {
        SetGlintcoins(Manager, 2);
        var rival = SimilarClub;
        var match = ArrangeChallenge(rival, stake: 2);

        WeakenPlayersOf(isWon ? rival : OwnClub);
        TestServer.Advance(timeToPlay);

        Assert.Equal(expectedText, Game.Send(ApiHelper.GetMatchSummary(match.Id)).Match.Consequence);
    }

    /// <summary>Both managers pay the stake, in Glintcoins, before the match.</summary>
    [Fact]
    public void Stake_is_returned_after_a_tie()
    {
        const int Stake = 2;
        SetGlintcoins(Manager, Stake);
        var match = ArrangeChallenge(SimilarClub, Stake);
        Assert.Equal(0, Manager.Glintcoins);

        ChangeWorld(() =>
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            match.WinnerId = Match.NoTeam;
            World.Challenges.RecordResult(match);
        });

        Assert.Equal(Stake, Manager.Glintcoins);
    }

    [Fact]
    public void Challenge_is_played_on_the_requested_pitch_and_then_closed()
    {
        SetGlintcoins(Manager, Challenges.Fee);
        var match = ArrangeChallenge(SimilarClub); // requests a green pitch

        TestServer.Advance(timeToPlay);

        Assert.Equal(MatchStatus.Ended, match.Status);
        Assert.Equal(Pitches.Green, match.PitchId);
        Assert.Equal("Green pitch", Game.Send(ApiHelper.GetMatch(match.Id)).Match.PitchType);
        Assert.Null(World.ClubChallenges.Find(match.ChallengeId));
    }

    [Fact]
    public void Club_cannot_be_challenged_again_before_it_has_answered()
    {
        SetGlintcoins(Manager, 2 * Challenges.Fee); // enough for both challenges
        var rival = SimilarClub;
        Assert.Equal(ResponseStatus.Success, Challenge(rival).Status);

        Assert.Equal(ResponseStatus.Error, Challenge(rival).Status);

        Assert.Single(World.SentChallengesOf(OwnClub.Id));
    }

    /// <summary>Both managers pay the same stake, so a computer manager wants a fair chance of winning.</summary>
    [Fact]
    public void Computer_managers_decline_stakes_if_the_challenger_is_the_clear_favourite()
    {
        var equalRival = FindRival(percentToWin: 50);
        var weakRival = FindRival(percentToWin: 70);

        Assert.Equal("", WhyNotAccept(equalRival, challenger: OwnClub, stake: 2));
        Assert.Equal("Not for that much: you'd beat us.", WhyNotAccept(weakRival, challenger: OwnClub, stake: 2));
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

    /// <summary>Signs up a second manager, whom Ann can challenge. She has enough Glintcoins for that.</summary>
    (GameClient BobsGame, Manager Bob, Club BobsClub) SignUpBob()
    {
        SetGlintcoins(Ann, 5);
        var bobsGame = SignUp("Bob Ray", "York Rams");
        var bob = FindManager("Bob Ray");
        return (bobsGame, bob, World.Clubs[bob.ClubId]);
    }

    [Fact]
    public void Challenged_manager_is_shown_the_message_and_the_stake()
    {
        const string Message = "Ready?";
        const int Stake = 1;
        var (bobsGame, bob, bobsClub) = SignUpBob();

        Challenge(bobsClub, Stake, message: Message);

        var request = Assert.Single(bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges);
        Assert.Equal("Challenge", request.MatchType);
        Assert.Equal(Message, request.Message);
        Assert.Equal(Stake, request.Stake);
        Assert.True(request.StartsImmediately);
        Assert.Contains(World.Notices.NoticesOf(bob), notice => notice.Page == PageNames.PendingRequests);
    }

    /// <summary>Otherwise, somebody could found more and more clubs, and win all that they have.</summary>
    [Fact]
    public void Two_people_can_play_for_a_stake_five_times_a_day()
    {
        const int MaxPerDay = 5;
        var (_, bob, bobsClub) = SignUpBob();
        SetGlintcoins(Ann, 20);
        SetGlintcoins(bob, 20);
        for (int i = 0; i < MaxPerDay; i++)
            ArrangeChallenge(bobsClub, stake: 1);

        Assert.Equal(ResponseStatus.Error, Challenge(bobsClub, stake: 1).Status);

        Assert.Equal(ResponseStatus.Success, Challenge(bobsClub, stake: 0).Status);
    }

    /// <summary>A challenge costs Glintcoins, but no money.</summary>
    [Fact]
    public void Club_in_debt_can_send_a_challenge()
    {
        SetGlintcoins(Manager, 5);
        SetMoney(-1);

        Assert.Equal(ResponseStatus.Success, Challenge(SimilarClub, stake: 1).Status);
    }

    [Fact]
    public void Challenger_cannot_accept_their_own_challenge()
    {
        var (bobsGame, _, bobsClub) = SignUpBob();
        Challenge(bobsClub);
        int request = World.ReceivedChallengesOf(bobsClub.Id).Single().Id;

        Game.ExpectRefusal(ApiHelper.AcceptChallenge(request));

        bobsGame.ExpectSuccess(ApiHelper.AcceptChallenge(request));
    }

    /// <summary>Both managers pay the stake before the match.</summary>
    [Fact]
    public void Challenged_manager_needs_enough_Glintcoins_for_the_stake()
    {
        const int Stake = 1;
        var (bobsGame, bob, bobsClub) = SignUpBob();
        Challenge(bobsClub, Stake);
        int request = World.ReceivedChallengesOf(bobsClub.Id).Single().Id;

        SetGlintcoins(bob, Stake - 1);
        Assert.Equal(ResponseStatus.TooFewGlintcoins, bobsGame.Send(ApiHelper.AcceptChallenge(request)).Status);

        SetGlintcoins(bob, Stake);
        bobsGame.ExpectSuccess(ApiHelper.AcceptChallenge(request));
    }

    /// <summary>Sends several answers to a challenge at the same time.</summary>
    /// <returns>Whether the server has granted each of them.</returns>
    static List<bool> SendTogether(params (GameClient Game, ApiRequest<MatchCreationResponse> Request)[] answers) =>
        [
            .. answers
                .AsParallel()
                .AsOrdered()
                .WithDegreeOfParallelism(answers.Length)
                .Select(answer => answer.Game.Send(answer.Request).Status == ResponseStatus.Success),
        ];

    /// <summary>Ann challenges Bob for a stake of one Glintcoin. Both of them have five.</summary>
    (GameClient BobsGame, Manager Bob, int Request) ChallengeBobForOneOfFiveGlintcoins()
    {
        var (bobsGame, bob, bobsClub) = SignUpBob();
        SetGlintcoins(Ann, 5);
        SetGlintcoins(bob, 5);
        Challenge(bobsClub, stake: 1);
        return (bobsGame, bob, World.ReceivedChallengesOf(bobsClub.Id).Single().Id);
    }

    /// <summary>A manager may press the button twice before the server answers.</summary>
    [Fact]
    public void Challenge_that_is_accepted_twice_at_the_same_time_leads_to_one_match()
    {
        var (bobsGame, bob, request) = ChallengeBobForOneOfFiveGlintcoins();
        var accept = ApiHelper.AcceptChallenge(request);

        var areGranted = SendTogether((bobsGame, accept), (bobsGame, accept));

        Assert.Single(areGranted, isGranted => isGranted);
        Assert.Single(MatchesAgainst(World.Clubs[bob.ClubId], Exhibitions.Kind));
        Assert.Equal((4, 4), (Ann.Glintcoins, bob.Glintcoins));
    }

    /// <summary>Whichever request arrives first counts. If the match takes place, each manager pays one Glintcoin.</summary>
    [Fact]
    public void Challenge_cannot_be_both_accepted_and_withdrawn()
    {
        var (bobsGame, bob, request) = ChallengeBobForOneOfFiveGlintcoins();

        var areGranted = SendTogether(
            (bobsGame, ApiHelper.AcceptChallenge(request)),
            (Game, ApiHelper.WithdrawChallenge(request))
        );

        var (isAccepted, isWithdrawn) = (areGranted[0], areGranted[1]);
        Assert.NotEqual(isAccepted, isWithdrawn);
        Assert.Equal(isAccepted ? 1 : 0, MatchesAgainst(World.Clubs[bob.ClubId], Exhibitions.Kind).Count);
        Assert.Equal(isAccepted ? 4 : 5, Ann.Glintcoins);
        Assert.Equal(isAccepted ? 4 : 5, bob.Glintcoins);
    }

    [Fact]
    public void Accepted_challenge_disappears_from_the_inbox_with_its_notice()
    {
        var (bobsGame, bob, bobsClub) = SignUpBob();
        Challenge(bobsClub);
        var request = bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges.Single();

        bobsGame.ExpectSuccess(ApiHelper.AcceptChallenge(request.Id));

        Assert.Empty(bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges);
        Assert.DoesNotContain(World.Notices.NoticesOf(bob), notice => notice.Page == PageNames.PendingRequests);
    }

    /// <summary>An urgent notice is shown at once, on whichever page the manager is.</summary>
    [Fact]
    public void Notice_of_a_challenge_is_urgent_until_the_manager_opens_the_inbox()
    {
        var (bobsGame, _, bobsClub) = SignUpBob();

        Challenge(bobsClub);

        var urgentNotice = bobsGame.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.UrgentNotification;
        Assert.Equal(PageNames.PendingRequests, urgentNotice.PageName);

        var inbox = bobsGame.Send(ApiHelper.GetPendingRequests());
        Assert.Equal("", inbox.CurrentUserData!.UrgentNotification.PageName);
    }

    /// <summary>A challenge without a stake costs one Glintcoin.</summary>
    [Fact]
    public void Only_the_challenger_pays_the_fee_for_a_challenge()
    {
        var (bobsGame, _, bobsClub) = SignUpBob();

        Challenge(bobsClub);

        Assert.Equal(1, Game.Send(ApiHelper.GetPendingRequests()).SentChallenges.Single().Fee);
        Assert.Equal(0, bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges.Single().Fee);
    }

    static int CountRequests(GameClient game) =>
        game.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.PendingRequestCount;

    [Fact]
    public void Challenge_disappears_when_it_is_withdrawn()
    {
        var (bobsGame, bob, bobsClub) = SignUpBob();
        Challenge(bobsClub);
        Assert.Equal(1, CountRequests(bobsGame));

        Game.Send(ApiHelper.WithdrawChallenge(World.SentChallengesOf(Ann.ClubId).Single().Id));

        Assert.Equal(0, CountRequests(bobsGame));
        Assert.DoesNotContain(World.Notices.NoticesOf(bob), notice => notice.Page == PageNames.PendingRequests);
        Assert.Empty(Game.Send(ApiHelper.GetPendingRequests()).SentChallenges);
        Assert.True(Game.Send(ApiHelper.GetTeamPage(bobsClub.Id)).CanUserChallenge);
    }

    [Fact]
    public void Blocking_a_manager_removes_their_challenge_and_prevents_others()
    {
        var (bobsGame, bob, bobsClub) = SignUpBob();
        Challenge(bobsClub);
        Assert.Equal(1, CountRequests(bobsGame));

        bobsGame.Send(ApiHelper.BlockTeam(Ann.ClubId));

        Assert.Equal(0, CountRequests(bobsGame));
        Assert.DoesNotContain(World.Notices.NoticesOf(bob), notice => notice.Page == PageNames.PendingRequests);
        Assert.Empty(Game.Send(ApiHelper.GetPendingRequests()).SentChallenges);
        Assert.False(Game.Send(ApiHelper.GetTeamPage(bobsClub.Id)).CanUserChallenge);
    }

    /// <summary>Returns two clubs of the lowest division, the only ones that new managers can challenge.</summary>
    (Club First, Club Second) FindTwoRivals()
    {
        var possibleRivals = World.Clubs.Where(club =>
            World.Leagues.Find(club.LeagueId)?.Division == Pyramid.Divisions
        );
        return (possibleRivals.First(), possibleRivals.Last());
    }

    /// <summary>The first time at which the manager can play against a club.</summary>
    string GetFirstTime(Club rival) => Game.Send(ApiHelper.GetExhibitionOptions(rival.Id)).TimeSlots[0].Value;

    [Fact]
    public void Time_of_an_open_challenge_is_not_offered_for_another_one()
    {
        SetGlintcoins(Manager, 5);
        var (firstRival, secondRival) = FindTwoRivals();
        string time = GetFirstTime(firstRival);
        Assert.Equal(time, GetFirstTime(secondRival));

        Assert.Equal(ResponseStatus.Success, Challenge(firstRival, time: time).Status);

        Assert.NotEqual(time, GetFirstTime(secondRival));
    }

    /// <summary>A page that was opened before the first challenge still offers its time for the second one.</summary>
    [Fact]
    public void Two_clubs_cannot_be_challenged_for_the_same_time()
    {
        SetGlintcoins(Manager, 5);
        var (firstRival, secondRival) = FindTwoRivals();
        string time = GetFirstTime(firstRival);

        var accepted = Challenge(firstRival, time: time);
        var refused = Challenge(secondRival, time: time);

        Assert.Equal(ResponseStatus.Success, accepted.Status);
        Assert.Equal("That time is no longer possible. Choose another!", refused.Message);
    }

    /// <summary>Challenges and blitz matches cost Glintcoins. Division 7 is the lowest.</summary>
    [Theory]
    [InlineData(7, true), InlineData(6, false)]
    public void New_managers_can_play_for_Glintcoins_only_in_the_lowest_division(int division, bool isAllowed)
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

    void BefriendManagerOf(Club club) =>
        ChangeWorld(() => World.Friendships.MakeFriends(Manager, World.Managers[club.ManagerId], network: "Facebook"));

    /// <summary>New managers can challenge nobody else above the lowest division, which is the seventh.</summary>
    [Fact]
    public void New_managers_can_challenge_their_friends_in_high_divisions()
    {
        var rival = FindClubOf(division: 5);
        Assert.False(CanChallenge());

        BefriendManagerOf(rival);

        Assert.True(CanChallenge());

        bool CanChallenge() => Game.Send(ApiHelper.GetTeamPage(rival.Id)).CanPlayPaidMatches;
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
    public void Challenge_with_abusive_words_is_refused()
    {
        var response = Challenge(SimilarClub, message: "You bastard");

        Assert.Equal(AbusiveWords.Warning, response.Message);
        Assert.Empty(World.SentChallengesOf(OwnClub.Id));
    }

    /// <summary>Managers in the pool are looking for an opponent, and others see their message there.</summary>
    [Fact]
    public void Message_in_the_pool_with_abusive_words_is_refused() =>
        Game.ExpectRefusal(ApiHelper.UpdatePlayNowMessage("You bastard"), AbusiveWords.Warning);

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
    public void Request_for_a_friendly_says_whether_borrowed_players_may_play(bool mayPlay)
    {
        var (bobsGame, _, bobsClub) = SignUpBob();

        Game.ExpectSuccess(CreateFriendlyRequest(bobsClub, withBorrowedPlayers: mayPlay));

        var request = Assert.Single(bobsGame.Send(ApiHelper.GetPendingRequests()).Challenges);
        Assert.Equal(mayPlay, request.CanUseBorrowedPlayers);
    }

    /// <summary>The manager who asks for a friendly decides whether players from other clubs may play.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void Borrowed_player_is_available_for_a_friendly_only_if_the_request_allows_it(bool isAllowed)
    {
        var borrowedPlayer = BorrowWeakPlayer(SimilarClub);
        var (_, _, bobsClub) = SignUpBob();
        Game.ExpectSuccess(CreateFriendlyRequest(bobsClub, withBorrowedPlayers: isAllowed));

        int friendly = AcceptOnlyRequest(bobsClub).Id;

        var availablePlayers = Game.Send(ApiHelper.GetLineup(friendly)).Players;
        Assert.Equal(isAllowed, availablePlayers.Exists(player => player.Id == borrowedPlayer.Id));
    }

    [Fact]
    public void Manager_who_has_been_asked_for_a_friendly_cannot_ask_for_one_in_return()
    {
        var (bobsGame, _, bobsClub) = SignUpBob();

        Game.ExpectSuccess(CreateFriendlyRequest(bobsClub));

        var bobsOptions = bobsGame.Send(ApiHelper.GetFriendlyOptions(Ann.ClubId));
        Assert.Contains("in your inbox", bobsOptions.WhyNoRequest);
    }

    [Fact]
    public void Two_clubs_can_only_arrange_one_friendly_at_a_time()
    {
        var (_, _, bobsClub) = SignUpBob();
        Game.ExpectSuccess(CreateFriendlyRequest(bobsClub));

        AcceptOnlyRequest(bobsClub);

        var options = Game.Send(ApiHelper.GetFriendlyOptions(bobsClub.Id));
        Assert.Contains("already planned", options.GetErrorMessage());
    }

    /// <summary>Otherwise, a manager could play hundreds of them, and become unbeatable.</summary>
    [Fact]
    public void Players_gain_no_experience_from_friendlies()
    {
        var (_, _, bobsClub) = SignUpBob();
        int experienceBefore = CountExperience();

        Game.ExpectSuccess(CreateFriendlyRequest(bobsClub));
        var friendly = AcceptOnlyRequest(bobsClub);
        TestServer.Advance(timeToPlay);

        Assert.Equal(MatchStatus.Ended, friendly.Status);
        Assert.Equal(experienceBefore, CountExperience());

        int CountExperience() => World.PlayersOf(bobsClub).Sum(player => player.Experience);
    }

    /// <summary>The news that a manager is shown at once, on whichever page they are.</summary>
    List<string> GetUrgentNews(Manager manager) =>
        [
            .. World
                .Notices.NoticesOf(manager)
                .Where(notice => notice.UrgentUntil > World.Now)
                .Select(notice => notice.Message),
        ];

    [Fact]
    public void Notice_of_an_accepted_challenge_is_replaced_by_the_result_of_the_match()
    {
        var (_, _, bobsClub) = SignUpBob();

        ArrangeChallenge(bobsClub);
        Assert.Contains(GetUrgentNews(Ann), IsAnnouncement);
        Assert.DoesNotContain(GetUrgentNews(Ann), IsResult);

        TestServer.Advance(timeToPlay);
        Assert.DoesNotContain(GetUrgentNews(Ann), IsAnnouncement);
        Assert.Contains(GetUrgentNews(Ann), IsResult);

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

    void RemovePlayersOf(Club club) => ChangeWorld(() => World.Clubs.Edit(club).PlayerIds.Clear());

    [Fact]
    public void Fees_are_refunded_if_a_match_cannot_be_played()
    {
        var rival = SimilarClub;
        int fees = PayForTwoMatches(rival);

        RemovePlayersOf(rival);
        TestServer.Advance(timeToPlay);

        Assert.Equal(fees, Manager.Glintcoins);
    }

    /// <summary>Rewards fail here because the matches already have statistics, which can't be added again.</summary>
    [Fact]
    public void Fees_are_not_refunded_if_a_match_is_played_without_rewards()
    {
        PayForTwoMatches(SimilarClub);

        ChangeWorld(() => World.MatchesOf(OwnClub.Id).ForEach(match => World.MatchSheets.Add(new() { Id = match.Id })));
        TestServer.Advance(timeToPlay);

        Assert.Equal(0, Manager.Glintcoins);
    }

    /// <summary>
    /// Arranges an instant match, which the opponent needn't accept, and a usual challenge. Returns what they cost.
    /// </summary>
    int PayForTwoMatches(Club rival)
    {
        const int ChallengeFee = 1;
        const int Fees = ClubRules.InstantFee + ChallengeFee;
        SetGlintcoins(Manager, Fees);
        Game.Send(ApiHelper.SubmitInstantChallenge(rival.Id, Pitches.Sporting, "", new()));
        ArrangeChallenge(rival);
        Assert.Equal(0, Manager.Glintcoins);
        return Fees;
    }

    /// <summary>A blitz match is played at the moment at which a manager pays for it.</summary>
    [Fact]
    public void Blitz_match_that_cannot_be_played_costs_nothing()
    {
        const int GlintcoinsBefore = 5;
        var rival = SimilarClub;
        SetGlintcoins(Manager, GlintcoinsBefore);
        RemovePlayersOf(rival);

        var response = PlayBlitzMatch(rival);

        Assert.NotEqual(ResponseStatus.Success, response.Status);
        Assert.Equal(GlintcoinsBefore, Manager.Glintcoins);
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

    /// <summary>A club that has lost a match may ask the winner for another one.</summary>
    [Fact]
    public void Only_the_losing_club_can_ask_for_a_revenge_match()
    {
        var (match, winner) = LoseLeagueMatch();
        Assert.True(OffersRevenge(match));

        ChangeWorld(() => World.Matches.Edit(match).WinnerId = OwnClub.Id);

        Assert.False(OffersRevenge(match));
        Assert.Equal("You didn't lose this match.", RequestRevenge(match, winner).Message);
    }

    /// <summary>A club that has lost a match may ask the winner for another one.</summary>
    [Fact]
    public void Page_for_a_revenge_match_names_the_winner_and_the_price()
    {
        var (match, winner) = LoseLeagueMatch();

        var options = Game.Send(ApiHelper.GetRevengeOptions(match.Id));

        Assert.Equal(winner.Id, options.RivalTeamId);
        Assert.Equal(winner.Name, options.RivalTeamName);
        Assert.Equal(Challenges.Fee, options.DefaultGlintcoinCost); // the same as for any challenge
    }

    /// <summary>The request also names a club, but only the lost match counts.</summary>
    [Fact]
    public void Revenge_match_is_always_requested_from_the_winner()
    {
        var (match, winner) = LoseLeagueMatch();
        var uninvolvedClub = World.Clubs.First(club => !match.Has(club.Id));

        var response = RequestRevenge(match, uninvolvedClub);

        Assert.Equal(winner.Id, response.ChallengedTeam.Id);
        Assert.Equal(winner.Id, Assert.Single(World.SentChallengesOf(OwnClub.Id)).ChallengedId);
    }

    /// <summary>A club that has lost a match may ask the winner for another one.</summary>
    [Fact]
    public void Revenge_match_has_the_requested_pitch_and_the_usual_fee()
    {
        var (match, winner) = LoseLeagueMatch();

        RequestRevenge(match, winner); // on a green pitch

        var request = Assert.Single(World.SentChallengesOf(OwnClub.Id));
        Assert.Equal(Revenges.Kind, request.Kind);
        Assert.Equal(Pitches.Green, request.Matches[0].PitchId);
        Assert.Equal(Challenges.Fee, request.Fee);
    }

    /// <summary>Another club asks the manager's club for a match.</summary>
    ClubChallenge ReceiveRequest(string kind, Club from)
    {
        var request = new ClubChallenge
        {
            Kind = kind,
            ChallengerId = from.Id,
            ChallengedId = OwnClub.Id,
            Matches = [new() { HostId = from.Id }],
        };
        ChangeWorld(() => World.Challenges.SendRequest(request));
        return request;
    }

    /// <summary>Two clubs can only have one open request between them.</summary>
    [Fact]
    public void Loser_cannot_ask_for_revenge_while_the_winner_is_asking_for_a_friendly()
    {
        var (lostMatch, winner) = LoseLeagueMatch();
        var friendly = ReceiveRequest(Friendlies.Kind, from: winner);

        Assert.Contains("already have an open request", RequestRevenge(lostMatch, winner).Message);

        ChangeWorld(() => World.Challenges.RemoveRequest(friendly));
        Assert.Equal(ResponseStatus.Success, RequestRevenge(lostMatch, winner).Status);
    }

    [Fact]
    public void Summary_of_a_lost_match_offers_revenge_even_if_the_winner_is_asking_for_a_friendly()
    {
        var (lostMatch, winner) = LoseLeagueMatch();

        ReceiveRequest(Friendlies.Kind, from: winner);

        Assert.True(OffersRevenge(lostMatch));
    }

    /// <summary>A club that has lost a match may ask for revenge more than once, but not at the same time.</summary>
    [Fact]
    public void Another_revenge_match_can_be_requested_once_the_first_is_over()
    {
        var (match, winner) = LoseLeagueMatch();
        Assert.True(OffersRevenge(match));

        RequestRevenge(match, winner);
        Assert.False(OffersRevenge(match));

        var revenge = AcceptOnlyRequest(winner);
        Assert.False(OffersRevenge(match));

        ChangeWorld(() => World.Matches.Edit(revenge).Status = MatchStatus.Ended);
        Assert.True(OffersRevenge(match));
    }

    /// <summary>A revenge match that is won within half an hour earns the kit of the lost match.</summary>
    [Fact]
    public void Summary_shows_the_time_left_to_win_the_kit_in_a_revenge_match()
    {
        var (match, winner) = LoseLeagueMatch();
        RequestRevenge(match, winner);
        AcceptOnlyRequest(winner);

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

    ClubMatch AddLostLeagueMatch(Club winner)
    {
        var match = new ClubMatch
        {
            HomeId = OwnClub.Id,
            AwayId = winner.Id,
            StartsAt = World.Now,
        };
        ChangeWorld(() => World.Matches.Add(match));
        EndMatch(match, winner);
        return match;
    }

    /// <summary>The winner of a league match gets a kit, which the loser can still earn in a revenge match.</summary>
    [Fact]
    public void First_win_in_a_revenge_match_earns_the_kit_of_the_lost_league_match()
    {
        SetGlintcoins(Manager, 3); // one for each revenge match
        var rival = SimilarClub;
        var leagueMatch = AddLostLeagueMatch(winner: rival);

        var lostRevenge = PlayRevenge(leagueMatch, rival, winner: rival);
        var wonRevenge = PlayRevenge(leagueMatch, rival, winner: OwnClub);
        var nextRevenge = PlayRevenge(leagueMatch, rival, winner: OwnClub);

        Assert.False(EarnsKit(leagueMatch));
        Assert.False(EarnsKit(lostRevenge));
        Assert.True(EarnsKit(wonRevenge));
        Assert.False(EarnsKit(nextRevenge));

        bool EarnsKit(ClubMatch match) => World.VictoryKits.IsAvailable(Manager, match);
    }

    /// <summary>Gives computer managers many occasions to challenge the manager, one for each day.</summary>
    void PassDaysOfChallenges(int days) =>
        ChangeWorld(() =>
        {
            for (int day = 0; day < days; day++)
                World.ComputerRivals.PassDay();
        });

    /// <summary>On some days, a computer manager challenges the manager, unless two challenges are waiting already.</summary>
    [Fact]
    public void Manager_who_is_online_is_challenged_by_two_computer_managers_at_most()
    {
        Game.GetDashboard(); // so the manager is online

        PassDaysOfChallenges(days: 50);

        Assert.Equal(2, Game.Send(ApiHelper.GetPendingRequests()).Challenges.Count);
    }

    [Fact]
    public void Challenge_of_a_computer_manager_is_announced_in_a_notice()
    {
        ReceiveRequest(Exhibitions.Kind, from: SimilarClub);

        var notices = Game.Send(ApiHelper.GetNotifications(offset: 0)).Notifications;
        Assert.Contains(notices, notice => notice.PageName == PageNames.PendingRequests);
    }

    [Fact]
    public void Manager_can_reject_the_challenge_of_a_computer_manager()
    {
        var challenge = ReceiveRequest(Exhibitions.Kind, from: SimilarClub);

        Game.ExpectSuccess(ApiHelper.RejectChallenge(challenge.Id));

        Assert.Empty(World.ReceivedChallengesOf(OwnClub.Id));
    }
}
