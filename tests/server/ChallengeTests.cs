namespace Vantrel.Server.Tests;

/// <summary>Tests challenges between managers, and the stakes that they play for.</summary>
public sealed partial class ChallengeTests : ManagerTests
{
    static readonly TimeSpan timeToAnswer = TimeSpan.FromMinutes(1);
    static readonly TimeSpan timeToPlay = TimeSpan.FromMinutes(7);

    TeamPage Challenge(Club club, int stake = 0, string at = "ASAP", int pitch = 3) =>
        Game.Send(
            ApiHelper.SubmitChallenge(
                new()
                {
                    ChallengedTeamId = club.Id,
                    MatchScheduledAt = at,
                    Message = "Ready?",
                    MatchPitchTypeId = pitch,
                    Stake = stake,
                },
                new()
            )
        );

    List<ClubMatch> MatchesAgainst(Club club, string kind) =>
        [
            .. World
                .MatchesOf(club.Id)
                .Where(match =>
                    match.Kind == kind && match.Has(World.Managers.First(manager => !manager.IsComputer).ClubId)
                )
                .OrderBy(match => match.StartsAt),
        ];

    [Fact]
    public void Computer_managers_decline_stakes_against_clubs_likely_to_beat_them()
    {
        var strong = World
            .Clubs.Where(club => !World.IsHumanClub(club.Id))
            .OrderByDescending(club => Strength.Of(club, World).Total)
            .ElementAt(40);
        var rivals = World
            .Clubs.Where(club =>
                club != strong
                && World.ComputerRivals.WhyNotAccept(
                    club,
                    new()
                    {
                        ChallengerId = strong.Id,
                        ChallengedId = club.Id,
                        Bounty = 100_000,
                    }
                ) == ""
            )
            .ToList();
        Assert.NotEmpty(rivals);
        var own = Strength.Of(strong, World, inMatch: true);
        var others = rivals.ConvertAll(club => Strength.Of(club, World, inMatch: true));
        Assert.All(others, other =>
            Assert.InRange(WinChance.Of((own.Batting, own.Bowling), (other.Batting, other.Bowling)), 0, .61)
        );
    }

    [Fact]
    public void Resting_the_best_players_does_not_make_computer_managers_accept_stakes()
    {
        var answers = new List<string?[]> { Answers() };
        ChangeWorld(() =>
        {
            var weak = AutoLineup.Choose([
                .. World
                    .SquadOf(OwnClub)
                    .OrderBy(player => player.BattingStars + player.BowlingStars)
                    .Take(LineupRules.Eleven + 2),
            ]);
            World.Lineups.Save(OwnClub, 0, Lineups.Usual, weak, weak.Copy());
        });
        answers.Add(Answers());
        Assert.Equal(answers[0], answers[1]);
        Assert.Contains(answers[0], answer => answer != "");

        string[] Answers() =>
            [
                .. World
                    .Clubs.Where(club => club != OwnClub)
                    .Take(200)
                    .Select(club =>
                        World.ComputerRivals.WhyNotAccept(
                            club,
                            new()
                            {
                                ChallengerId = OwnClub.Id,
                                ChallengedId = club.Id,
                                Stake = 1,
                            }
                        )
                    ),
            ];
    }

    [Fact]
    public void Stakes_are_only_offered_against_clubs_that_would_accept_them()
    {
        var rivals = World
            .Clubs.Where(club => club != OwnClub)
            .OrderBy(club => Strength.Of(club, World).Total)
            .Take(60);
        var offered = rivals.ToLookup(club =>
            Game.Send(ApiHelper.GetExhibitionOptions(club.Id)).StakeChoices.Count > 1
        );
        Assert.All(offered, group =>
            Assert.All(group, club =>
                Assert.Equal(group.Key, Game.Send(ApiHelper.GetBilateralSeriesOptions(club.Id)).BountyChoices.Count > 1)
            )
        );
        Assert.All(offered[true], club => Assert.Equal("", Answer(club)));
        Assert.All(offered[false], club => Assert.NotEqual("", Answer(club)));
        Assert.NotEmpty(offered[true]);
        Assert.NotEmpty(offered[false]);

        string Answer(Club club) =>
            World.ComputerRivals.WhyNotAccept(
                club,
                new()
                {
                    ChallengerId = OwnClub.Id,
                    ChallengedId = club.Id,
                    Stake = 1,
                }
            );
    }

    [Fact]
    public void Computer_managers_answer_within_a_minute_and_the_winner_gets_both_stakes()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 10);
        // several clubs are challenged, since some decline
        var candidates = World
            .Clubs.Where(club => club != OwnClub)
            .OrderBy(club => Math.Abs(Strength.Of(club, World).Total - Strength.Of(OwnClub, World).Total))
            .Take(6)
            .ToList();
        foreach (var club in candidates)
            Assert.Equal(ResponseStatus.Success, Challenge(club, stake: 2).Status);
        Assert.Equal(ResponseStatus.Error, Challenge(candidates[0]).Status);
        Assert.Equal(
            (10, candidates.Count),
            (Manager.Glintcoins, Game.Send(ApiHelper.GetPendingRequests()).SentChallenges.Count)
        );

        TestServer.Advance(timeToAnswer);
        Assert.Empty(World.SentChallengesOf(OwnClub.Id));
        var matches = candidates.SelectMany(club => MatchesAgainst(club, Exhibitions.Kind)).ToList();
        Assert.NotEmpty(matches);
        Assert.Equal(10 - 2 * matches.Count, Manager.Glintcoins);
        Assert.All(matches, match => Assert.Equal(3, match.PitchId));

        TestServer.Advance(timeToPlay);
        int Back(ClubMatch match) =>
            match.WinnerId == OwnClub.Id ? 4
            : match.WinnerId == Match.NoTeam ? 2
            : 0;
        Assert.Equal(10 - 2 * matches.Count + matches.Sum(Back), Manager.Glintcoins);
        Assert.All(matches, match =>
        {
            var summary = Game.Send(ApiHelper.GetMatchSummary(match.Id));
            Assert.Equal(
                (Back(match), Back(match) == 0 ? "We lost our stake of 2 Glintcoins" : ""),
                (summary.GlintcoinsWon, summary.Match.Consequence)
            );
        });
        Assert.DoesNotContain(World.Notices.Of(Manager), notice =>
            notice.Page == PageNames.Match && matches.Exists(match => match.Id == notice.PageId)
        );
        Assert.DoesNotContain(World.ClubChallenges, challenge => challenge.Has(OwnClub.Id) && challenge.IsAccepted);
        Assert.Equal("Green pitch", Game.Send(ApiHelper.GetMatch(matches[0].Id)).Match.PitchType);
    }

    [Fact]
    public void Stakes_are_accepted_only_at_fair_odds_and_the_page_shows_them()
    {
        var clubs = new[] { 2, 3, 4 }
            .SelectMany(division => World.Pyramid.Of(division)[0].Table)
            .Select(standing => World.Clubs[standing.ClubId])
            .ToList();
        var chances = (
            from own in clubs
            from other in clubs
            where own != other
            where
                World.ComputerRivals.WhyNotAccept(
                    other,
                    new()
                    {
                        ChallengerId = own.Id,
                        ChallengedId = other.Id,
                        Stake = 2,
                    }
                ) == ""
            select Strength.Of(own, World).ChanceAgainst(Strength.Of(other, World))
        ).ToList();
        Assert.InRange(chances.Max(), 50, 75);
        var giant = World
            .Clubs.Where(club => club != OwnClub && World.Challenges.WhyNotChallenge(OwnClub, club) == "")
            .MaxBy(club => Strength.Of(club, World).Total)!;
        Assert.InRange(Game.Send(ApiHelper.GetExhibitionOptions(giant.Id)).ChanceOfWinning, 5, 40);
    }

    [Fact]
    public void Challenge_is_answered_only_once_and_costs_nothing_until_then()
    {
        // without a bounty, a club in debt can play too
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Glintcoins = 5;
            World.Clubs.Edit(OwnClub).Money = -1;
        });
        var other = SignUp("Bo Ray", "York Yaks", 2);
        var rival = FindManager("Bo Ray");
        Assert.Equal(ResponseStatus.Success, Challenge(World.Clubs[rival.ClubId], stake: 1).Status);
        var request = Assert.Single(other.Send(ApiHelper.GetPendingRequests()).Challenges);
        Assert.Equal(
            ("Challenge", "Ready?", 1, true),
            (request.MatchType, request.Message, request.Stake, request.StartsImmediately)
        );
        Assert.Contains(World.Notices.Of(rival), notice => notice.Page == PageNames.PendingRequests);

        // the challenged manager can't accept the challenge without any Glintcoins, and the challenger can't accept it
        // either
        World.Bank.PayGlintcoins(rival, -rival.Glintcoins, "Test");
        World.Commit();
        Assert.Equal(ResponseStatus.TooFewGlintcoins, other.Send(ApiHelper.AcceptChallenge(request.Id)).Status);
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.AcceptChallenge(request.Id)).Status);
        World.Bank.PayGlintcoins(rival, 3, "Test");
        World.Commit();

        var answers = new[]
        {
            (other, ApiHelper.AcceptChallenge(request.Id)),
            (other, ApiHelper.AcceptChallenge(request.Id)),
            (Game, ApiHelper.WithdrawChallenge(request.Id)),
        }
            .AsParallel()
            .WithDegreeOfParallelism(3)
            .Select(answer => answer.Item1.Send(answer.Item2))
            .ToList();
        var done = Assert.Single(answers, answer => answer.Status == ResponseStatus.Success);
        Assert.Equal(
            done.MatchId == -1 ? (5, 3, 0) : (4, 2, 1),
            (
                FindManager("Ann Lee").Glintcoins,
                rival.Glintcoins,
                MatchesAgainst(World.Clubs[rival.ClubId], Exhibitions.Kind).Count
            )
        );
        Assert.Empty(other.Send(ApiHelper.GetPendingRequests()).Challenges);
        Assert.DoesNotContain(World.Notices.Of(rival), notice => notice.Page == PageNames.PendingRequests);
    }

    [Fact]
    public void Notice_of_a_challenge_disappears_after_a_withdrawal_or_a_block()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 5);
        var other = SignUp("Bo Ray", "York Yaks", 2);
        var ann = FindManager("Ann Lee");
        var rival = FindManager("Bo Ray");
        foreach (
            var end in new Action[]
            {
                () => Game.Send(ApiHelper.WithdrawChallenge(World.SentChallengesOf(ann.ClubId)[0].Id)),
                () => other.Send(ApiHelper.BlockTeam(ann.ClubId)),
            }
        )
        {
            Challenge(World.Clubs[rival.ClubId]);
            var userData = other.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!;
            Assert.Equal(
                (1, PageNames.PendingRequests),
                (userData.PendingRequestCount, userData.UrgentNotification.PageName)
            );
            // a manager who has seen the request in the inbox gets no further notice about it
            var inbox = other.Send(ApiHelper.GetPendingRequests());
            Assert.Equal("", inbox.CurrentUserData!.UrgentNotification.PageName);
            // only the challenger pays the fee
            Assert.Equal(
                (0, 1),
                (inbox.Challenges[0].Fee, Game.Send(ApiHelper.GetPendingRequests()).SentChallenges[0].Fee)
            );
            end();
            userData = other.Send(ApiHelper.GetPendingRequests()).CurrentUserData;
            Assert.Equal(
                (0, 0),
                (
                    userData.PendingRequestCount,
                    World.Notices.Of(rival).Count(notice => notice.Page == PageNames.PendingRequests)
                )
            );
        }
        Assert.Empty(Game.Send(ApiHelper.GetPendingRequests()).SentChallenges);
        Assert.False(Game.Send(ApiHelper.GetTeamPage(rival.ClubId)).CanUserChallenge);
    }

    [Fact]
    public void Time_of_an_open_challenge_is_not_offered_for_another_one()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 5);
        var rival = World.Clubs.First(IsLow);
        var other = World.Clubs.Last(IsLow);
        string first = First(rival);
        Assert.Equal(ResponseStatus.Success, Challenge(rival, at: first).Status);
        Assert.NotEqual(first, First(other));
        Assert.Equal("One of you is no longer free at that time. Choose another!", Challenge(other, at: first).Message);

        bool IsLow(Club club) => World.Leagues.Find(club.LeagueId)?.Division == Pyramid.Divisions;

        string First(Club club) => Game.Send(ApiHelper.GetExhibitionOptions(club.Id)).TimeSlots[0].Value;
    }

    [Theory]
    [InlineData(7, true), InlineData(5, false)]
    public void New_managers_can_only_challenge_high_divisions_if_they_have_friends_there(int division, bool isAllowed)
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 10);
        var rival = World
            .Pyramid.Of(division)[0]
            .Table.Select(standing => World.Clubs[standing.ClubId])
            .First(club => !World.PlayNowPool.Has(World.Managers[club.ManagerId]));
        Assert.Equal(isAllowed, Game.Send(ApiHelper.GetTeamPage(rival.Id)).CanPlayPaidMatches);
        Assert.Equal(isAllowed, Challenge(rival).Status == ResponseStatus.Success);
        Assert.Equal(
            isAllowed,
            Game.Send(ApiHelper.PlayBlitzMatches(rival.Id, 0, 0, 0, 0, 1)).Status == ResponseStatus.Success
        );
        ChangeWorld(() => World.Friendships.MakeFriends(Manager, World.Managers[rival.ManagerId], "the moon"));
        Assert.True(Game.Send(ApiHelper.GetTeamPage(rival.Id)).CanPlayPaidMatches);
    }

    [Fact]
    public void Abusive_words_in_messages_to_opponents_are_refused()
    {
        var rival = SimilarClub;
        Assert.Equal(
            AbusiveWords.Warning,
            Game.Send(
                ApiHelper.SubmitChallenge(
                    new()
                    {
                        ChallengedTeamId = rival.Id,
                        Message = "You bastard",
                        MatchPitchTypeId = 3,
                    },
                    new()
                )
            ).Message
        );
        Assert.Equal(AbusiveWords.Warning, Game.Send(ApiHelper.UpdatePlayNowMessage("You bastard")).Message);
        Assert.Empty(World.SentChallengesOf(OwnClub.Id));
    }

    [Fact]
    public void Request_for_a_friendly_decides_whether_borrowed_players_may_play()
    {
        var lender = SimilarClub;
        var other = SignUp("Bo Ray", "York Yaks", 2);
        int own = FindManager("Ann Lee").ClubId;
        int rival = FindManager("Bo Ray").ClubId;
        var player = World.Cricketers[lender.PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).ScaleSkills(.1f);
            World.Loans.Lend(player, World.Clubs[own], World.Now + Loans.UsualDuration);
        });
        foreach (bool withBorrowed in new[] { true, false })
        {
            Game.Send(ApiHelper.SubmitFriendlyMatchChallenge(rival, "ASAP", "Ready?", own, 0, withBorrowed));
            var request = Assert.Single(other.Send(ApiHelper.GetPendingRequests()).Challenges);
            // while this request is open, the other manager can't send one back
            Assert.Contains("in your inbox", other.Send(ApiHelper.GetFriendlyOptions(own)).WhyNoRequest);
            int match = other.Send(ApiHelper.AcceptChallenge(request.Id)).MatchId;
            Assert.Equal(
                (withBorrowed, withBorrowed),
                (
                    request.CanUseBorrowedPlayers,
                    Game.Send(ApiHelper.GetLineup(match)).Players.Exists(one => one.Id == player.Id)
                )
            );
            // two clubs can only arrange one friendly at a time
            Assert.Contains("already planned", Game.Send(ApiHelper.GetFriendlyOptions(rival)).GetErrorMessage());
            TestServer.Advance(TimeSpan.FromMinutes(10));
        }
    }

    [Fact]
    public void Notice_of_an_accepted_challenge_disappears_once_the_match_is_over()
    {
        var challenger = Manager;
        ChangeWorld(() => World.Managers.Edit(challenger).Glintcoins = 5);
        var other = SignUp("Bo Ray", "York Yaks", 2);
        Challenge(World.Clubs[FindManager("Bo Ray").ClubId]);
        other.Send(ApiHelper.AcceptChallenge(World.ReceivedChallengesOf(FindManager("Bo Ray").ClubId)[0].Id));
        Assert.Contains(Urgent(), news => news.Contains("will play us"));
        TestServer.Advance(TimeSpan.FromMinutes(10));
        Assert.DoesNotContain(Urgent(), news => news.Contains("will play us"));
        // both managers get an urgent notice about the result
        Assert.Contains(Urgent(), news => news.EndsWith("· Challenge"));

        IEnumerable<string> Urgent() =>
            World
                .Notices.Of(challenger)
                .Where(notice => notice.UrgentUntil > World.Now)
                .Select(notice => notice.Message);
    }

    [Fact]
    public void New_clubs_can_play_each_other_during_their_qualifiers()
    {
        int rival = Game.JoinLeague().League.Table.Find(club => club.TeamId != OwnClub.Id)!.TeamId;
        Assert.InRange(
            Game.Send(ApiHelper.GetFriendlyOptions(rival)).TimeSlots[0].Timestamp - World.Clock.Unix,
            0,
            10 * 60
        );
    }

    [Fact]
    public void Fees_and_stakes_are_refunded_if_a_match_cannot_be_played()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 2);
        var rival = SimilarClub;
        Game.Send(ApiHelper.SubmitInstantChallenge(rival.Id, 2, "", new()));
        Assert.Equal(0, Manager.Glintcoins);
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 1);
        Challenge(rival);
        ChangeWorld(() => World.Challenges.Accept(rival, World.ReceivedChallengesOf(rival.Id).Single().Id));
        Assert.Equal(0, Manager.Glintcoins);
        ChangeWorld(() => World.Clubs.Edit(rival).PlayerIds.Clear());
        TestServer.Advance(timeToPlay);
        Assert.Equal(3, Manager.Glintcoins);
        Assert.NotEqual(ResponseStatus.Success, Game.Send(ApiHelper.PlayBlitzMatches(rival.Id, 0, 0, 0, 0, 1)).Status);
        Assert.Equal(3, Manager.Glintcoins);
    }

    [Fact]
    public void Losing_club_can_ask_for_a_revenge_match_on_a_chosen_pitch()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 1);
        TestServer.Advance(TimeSpan.FromMinutes(20));
        var match = World.MatchesOf(OwnClub.Id).First(match => match.Status == MatchStatus.Ended);
        ChangeWorld(() => World.Matches.Edit(match).WinnerId = OwnClub.Id);
        Assert.False(Game.Send(ApiHelper.GetMatchSummary(match.Id)).CanPlayRevengeMatch);
        Assert.Equal("You didn't lose this match.", Game.Send(Revenge(OwnClub.Id)).Message);

        var winners = World.Clubs[match.OpponentOf(OwnClub.Id)];
        ChangeWorld(() => World.Matches.Edit(match).WinnerId = winners.Id);
        Assert.True(Game.Send(ApiHelper.GetMatchSummary(match.Id)).CanPlayRevengeMatch);
        // while a request for a friendly between the two clubs is open, the button for a revenge match is still shown,
        // but the server refuses the match
        var friendly = new ClubChallenge
        {
            Kind = Friendlies.Kind,
            ChallengerId = winners.Id,
            ChallengedId = OwnClub.Id,
            Matches = [new() { HostId = winners.Id }],
        };
        ChangeWorld(() => World.Challenges.SendRequest(friendly));
        Assert.True(Game.Send(ApiHelper.GetMatchSummary(match.Id)).CanPlayRevengeMatch);
        Assert.Contains("already have an open request", Game.Send(Revenge(winners.Id)).Message);
        ChangeWorld(() => World.Challenges.RemoveRequest(friendly));
        var offer = Game.Send(ApiHelper.GetRevengeOptions(match.Id));
        Assert.Equal(
            (winners.Id, winners.Name, 1),
            (offer.RivalTeamId, offer.RivalTeamName, offer.DefaultGlintcoinCost)
        );
        // the request always goes to the club that won the match, even if the game sends the ID of another club
        Assert.Equal(winners.Id, Game.Send(Revenge(SimilarClub.Id)).ChallengedTeam.Id);
        var request = Assert.Single(World.SentChallengesOf(OwnClub.Id));
        Assert.Equal(
            (Revenges.Kind, winners.Id, 3, 1),
            (request.Kind, request.ChallengedId, request.Matches[0].PitchId, request.Fee)
        );

        // only one revenge match at a time: no new one while the request is open, or before the match is over
        Assert.False(Game.Send(ApiHelper.GetMatchSummary(match.Id)).CanPlayRevengeMatch);
        ChangeWorld(() => World.Challenges.Accept(winners, request.Id));
        var summary = Game.Send(ApiHelper.GetMatchSummary(match.Id));
        Assert.False(summary.CanPlayRevengeMatch);
        // there is still time to win the kit in a revenge match
        Assert.InRange(summary.RevengeTimeLeft, 1, 1800);
        // a manager who loses the revenge match can request another
        ChangeWorld(() =>
            World.Matches.Edit(World.MatchesOf(OwnClub.Id).Single(next => next.Kind == Revenges.Kind)).Status =
                MatchStatus.Ended
        );
        Assert.True(Game.Send(ApiHelper.GetMatchSummary(match.Id)).CanPlayRevengeMatch);

        ApiRequest<TeamPage> Revenge(int rival) =>
            ApiHelper.SubmitRevengeMatchChallenge(match.Id, rival, ChallengeTimeSlot.AtOnce, 3, "", new());
    }

    [Fact]
    public void Winning_the_revenge_match_earns_the_kit_of_a_lost_league_match_once()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 3);
        var rival = SimilarClub;
        var lost = End(
            World.Matches.Add(
                new()
                {
                    HomeId = OwnClub.Id,
                    AwayId = rival.Id,
                    StartsAt = World.Now,
                }
            ),
            rival
        );
        World.Commit();
        Assert.False(World.VictoryKits.IsAvailable(Manager, lost));
        Assert.Equal(
            [false, true, false],
            new[] { rival, OwnClub, OwnClub }.Select(winner => World.VictoryKits.IsAvailable(Manager, Avenge(winner)))
        );

        ClubMatch Avenge(Club winner)
        {
            TestServer.Advance(TimeSpan.FromSeconds(1));
            Assert.Equal(
                ResponseStatus.Success,
                Game.Send(ApiHelper.SubmitRevengeMatchChallenge(lost.Id, rival.Id, "ASAP", 3, "", new())).Status
            );
            var revenge = End(World.Challenges.Accept(rival, World.SentChallengesOf(OwnClub.Id).Single().Id), winner);
            World.ClubChallenges.Remove(World.ClubChallenges[revenge.ChallengeId]);
            World.Commit();
            return revenge;
        }

        ClubMatch End(ClubMatch match, Club winner)
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            match.WinnerId = winner.Id;
            return match;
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
        Assert.Contains(Game.Send(ApiHelper.GetNotifications(0)).Notifications, notice =>
            notice.PageName == PageNames.PendingRequests
        );
        Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.RejectChallenge(requests[0].Id)).Status);
    }
}
