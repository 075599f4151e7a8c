/*
 * Exercises immediate matches and the opponent pool by sending game requests to a test server,
 * then checking the responses and the world behind them. Match tests first set the balance to suit
 * the fee and then start a match through PlayBlitzMatch or StartInstantMatch. A blitz result is
 * already in the response, whereas an instant match ends only after the test clock has moved on by
 * matchDuration. Direct changes to the world go through ChangeWorld. Pool membership is a toggle,
 * so JoinPool and LeavePool depend on the current state and check it afterwards. Where a second
 * human takes part, SignUp supplies a separate game client.
 */
namespace Vantrel.Server.Tests;

/// <summary>
/// Tests matches that start at once, and the pool of managers who are looking for an opponent. Blitz matches are over
/// immediately. Instant matches can be watched.
/// </summary>
public sealed class PlayNowTests : ManagerTests
{
    /// <summary>
    /// Tests fund a manager with exactly this amount per match, so a balance of 0 afterwards proves
    /// the price. It has to agree with what the server charges.
    /// </summary>
    const int BlitzFee = 1;
    /// <summary>
    /// Tests rely on this exact price from both sides: 2 Glintcoins are enough for one match and
    /// leave 0, while 1 is refused.
    /// </summary>
    const int InstantFee = 2;

    /// <summary>The time after which an instant match is over.</summary>
    static readonly TimeSpan matchDuration = TimeSpan.FromMinutes(7);

    /// <summary>
    /// Overwrites the balance instead of adding to it, so that tests can assert exact amounts
    /// whatever the manager owned before.
    /// </summary>
    void SetGlintcoins(Manager manager, int glintcoins) =>
        ChangeWorld(() => World.Managers.Edit(manager).Glintcoins = glintcoins);

    /// <summary>
    /// Plays one match without a custom pitch. Single throws unless the response holds exactly one
    /// match. The manager needs BlitzFee beforehand, because this helper doesn't provide it.
    /// </summary>
    Match PlayBlitzMatch(int opponentId) =>
        Game.Send(
                ApiHelper.PlayBlitzMatches(
                    opponentId,
                    isCustomPitchSelected: 0,
                    customPitchBatting: 0,
                    customPitchSeam: 0,
                    customPitchSpin: 0,
                    matchCount: 1
                )
            )
            .Matches.Single();

    /// <summary>
    /// Takes the game as a parameter, so that either of two managers can be the challenger. A
    /// refusal is returned like a success, so callers have to look at Status, Message or
    /// IsStartImmediate.
    /// </summary>
    static TeamPage StartInstantMatch(GameClient game, int opponentId, int pitch = Pitches.Sporting) =>
        game.Send(ApiHelper.SubmitInstantChallenge(opponentId, pitch, referral: "", ownPitch: new()));

    /// <summary>
    /// Reads the total from the head-to-head record on the rival's team page, as the manager's game
    /// would show it. A page without such a record makes the test fail with an exception.
    /// </summary>
    int CountMatchesAgainst(Club rival) => Game.Send(ApiHelper.GetTeamPage(rival.Id)).HeadToHead!.TotalMatches;

    [Fact]
    public void Blitz_match_is_over_at_once()
    {
        SetGlintcoins(BlitzFee);
        var rival = SimilarClub;

        var match = PlayBlitzMatch(rival.Id);

        Assert.Equal(MatchStatus.Ended, match.Status);
        Assert.NotEqual("", match.ResultMessage);
        // The summary is requested separately, which shows that the result was stored with the
        // match and not just put into the first response.
        Assert.Equal(match.ResultMessage, Game.Send(ApiHelper.GetMatchSummary(match.Id)).Match.ResultMessage);
        Assert.Equal(1, CountMatchesAgainst(rival));
    }

    [Fact]
    public void Blitz_match_costs_a_Glintcoin_and_gives_players_experience_but_tires_nobody()
    {
        SetGlintcoins(BlitzFee);
        // The same player object is read before and after the match, so these checks depend on the
        // world updating it in place.
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        int fitnessBefore = player.Fitness;
        int experienceBefore = player.Experience;

        PlayBlitzMatch(SimilarClub.Id);

        Assert.Equal(0, Manager.Glintcoins);
        // Fitness may rise but must not fall, so the check isn't for equality. Experience has to
        // grow strictly.
        Assert.True(player.Fitness >= fitnessBefore);
        Assert.True(player.Experience > experienceBefore);
    }

    /// <summary>The last match of a blitz begins a few seconds after the first.</summary>
    [Fact]
    public void Rested_players_can_play_a_whole_blitz_again()
    {
        var rival = SimilarClub;
        // Pays for the whole blitz in advance, so that only tiredness can limit the number of
        // matches.
        SetGlintcoins(ClubRules.BlitzesPerDay * BlitzFee);
        for (int i = 0; i < ClubRules.BlitzesPerDay; i++)
        {
            // Spreads the starts, so that the first and last match are not equally long ago. Ten
            // matches, for example, would span 9 × 0.4 = 3.6 seconds.
            TestServer.Advance(TimeSpan.FromSeconds(.4));
            PlayBlitzMatch(rival.Id);
        }

        // The waiting time is requested after the last match and before the clock moves. It must
        // be long enough for that last match too: if it covered just the first one, some blitzes
        // would still be missing below.
        TestServer.Advance(TimeSpan.FromSeconds(GetOptions().SecondsUntilRested));

        Assert.Equal(ClubRules.BlitzesPerDay, GetOptions().BlitzesLeft);

        // Sends a new request on each call, so the number of blitzes left is the one after the
        // rest and not a value from before it.
        TeamPage GetOptions() => Game.Send(ApiHelper.GetInstantMatchOptions(rival.Id));
    }

    [Fact]
    public void Blitz_match_can_be_played_on_a_pitch_of_the_managers_own_choice()
    {
        SetGlintcoins(BlitzFee);

        // Built by hand because PlayBlitzMatch fixes all custom pitch values at 0.
        var request = ApiHelper.PlayBlitzMatches(
            SimilarClub.Id,
            isCustomPitchSelected: 1,
            customPitchBatting: 5,
            customPitchSeam: 0,
            customPitchSpin: 0,
            matchCount: 1
        );

        var match = Assert.Single(Game.ExpectSuccess(request).Matches);
        // Looks at the stored match, since the response alone wouldn't show that the chosen pitch
        // was kept. The 5 matches customPitchBatting above and differs from the two zeros, so
        // mixed-up values would be noticed.
        Assert.Equal(5, World.Matches[match.Id].OwnPitch!.Batting);
    }

    [Fact]
    public void Instant_match_starts_without_the_opponents_consent()
    {
        SetGlintcoins(InstantFee);
        var rival = SimilarClub;

        var response = StartInstantMatch(Game, rival.Id);
        Assert.True(response.IsStartImmediate);
        Assert.Equal(0, Manager.Glintcoins);

        // Nobody has to act for the match to end: moving the clock is enough.
        TestServer.Advance(matchDuration);
        Assert.Equal(MatchStatus.Ended, World.Matches[response.MatchId].Status);
        Assert.Equal(1, CountMatchesAgainst(rival));
    }

    [Fact]
    public void Next_instant_match_can_not_start_before_the_last_one_is_over()
    {
        // Pays for two matches, so that the second attempt can't be refused for lack of
        // Glintcoins.
        SetGlintcoins(2 * InstantFee);
        var rival = SimilarClub;
        StartInstantMatch(Game, rival.Id);

        Assert.StartsWith("Your last instant match", StartInstantMatch(Game, rival.Id).Message);

        TestServer.Advance(matchDuration);
        // This also shows that the refused attempt was free: of 4 Glintcoins the first match took
        // 2, and the remaining 2 are just enough here.
        Assert.Equal(ResponseStatus.Success, StartInstantMatch(Game, rival.Id).Status);
    }

    [Fact]
    public void Instant_match_is_refused_if_the_manager_has_too_few_Glintcoins()
    {
        // One Glintcoin short, 2 - 1 = 1, to test the limit itself instead of an empty purse.
        SetGlintcoins(InstantFee - 1);
        Assert.Equal(ResponseStatus.TooFewGlintcoins, StartInstantMatch(Game, SimilarClub.Id).Status);
    }

    /// <summary>The game then opens the page of the match, instead of returning to the previous one.</summary>
    [Fact]
    public void Game_learns_that_an_instant_match_is_about_to_begin_when_its_lineup_is_saved()
    {
        SetGlintcoins(InstantFee);
        int matchId = StartInstantMatch(Game, SimilarClub.Id).MatchId;

        // Sends the current batting order back unchanged, because the reply to saving matters here
        // and not the lineup. The clock stands still meanwhile, so the match has not moved on.
        var order = Game.Send(ApiHelper.GetLineup(matchId)).BatFirstOrder;
        var response = Game.Send(ApiHelper.SaveLineup(matchId, LineupForm.Of(order)));

        Assert.True(response.IsMatchAboutToBegin);
    }

    [Fact]
    public void Opponent_gets_one_notice_that_sums_up_all_blitz_matches()
    {
        const int Matches = 3;
        SetGlintcoins(Matches * BlitzFee);
        string challenger = OwnClub.Name;
        SignUp("Bob Ray"); // on another machine
        var bob = FindManager("Bob Ray");

        // ToList plays the matches here and keeps their winners. A deferred query would play new
        // matches each time it is enumerated.
        var winnerIds = Enumerable.Range(0, Matches).Select(_ => PlayBlitzMatch(bob.ClubId).WinnerTeamId).ToList();

        // Counted from Bob's side, because the notice is addressed to him. Matches that his club
        // didn't win count only towards the total, as in "We won 2 of 3 matches".
        int winsOfBob = winnerIds.Count(id => id == bob.ClubId);
        // The filter ignores notices on other subjects. Single then fails both if no summary was
        // written and if each match left its own.
        var notice = Assert.Single(World.Notices.NoticesOf(bob), notice => notice.Message.EndsWith("Blitz"));
        Assert.Equal($"We won {winsOfBob} of {Matches} matches against {challenger} · Blitz", notice.Message);
    }

    [Fact]
    public void Opponent_is_notified_urgently_of_an_instant_match()
    {
        SetGlintcoins(InstantFee);
        string challenger = OwnClub.Name;
        SignUp("Bob Ray"); // on another machine
        var bob = FindManager("Bob Ray");

        var response = StartInstantMatch(Game, bob.ClubId);

        Assert.Equal(ResponseStatus.Success, response.Status);
        Assert.Equal($"{challenger} are playing us right now!", World.Notices.FindLatestUrgent(bob)!.Message);
    }

    [Fact]
    public void Managers_who_challenge_each_other_at_nearly_the_same_time_play_a_single_match()
    {
        var bobsGame = SignUp("Bob Ray");
        var ann = FindManager("Ann Lee");
        var bob = FindManager("Bob Ray");
        // Both managers can afford a match. Otherwise, Bob's unchanged balance could simply mean
        // that he had nothing to pay with.
        SetGlintcoins(ann, InstantFee);
        SetGlintcoins(bob, InstantFee);

        int matchId = StartInstantMatch(Game, bob.ClubId).MatchId;
        // Bob asks for a different pitch than the default one of the first challenge, and still
        // gets the match that already exists.
        Assert.Equal(matchId, StartInstantMatch(bobsGame, ann.ClubId, Pitches.Flat).MatchId);

        // only the first challenger pays
        Assert.Equal(0, ann.Glintcoins);
        Assert.Equal(InstantFee, bob.Glintcoins);
    }

    [Fact]
    public void Opening_an_instant_match_dismisses_the_notice_about_it()
    {
        SetGlintcoins(InstantFee);
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        int matchId = StartInstantMatch(Game, bob.ClubId).MatchId;
        // Makes sure that there is a notice to dismiss, or else the check for null below would
        // prove nothing.
        Assert.NotNull(World.Notices.FindLatestUrgent(bob));

        bobsGame.Send(ApiHelper.GetMatch(matchId));
        Assert.Null(World.Notices.FindLatestUrgent(bob));
    }

    /// <summary>Usually, a win earns more reputation than a loss.</summary>
    [Fact]
    public void Win_over_a_much_weaker_club_earns_no_more_than_a_loss()
    {
        int pointsForLoss = Reputations.PointsForResult(hasWon: false, isTie: false);
        // Chosen before the stars join, so that the strengthened squad has no influence on which
        // rival is picked.
        var weakRival = SimilarClub;
        AddElevenStars(); // to the manager's own club
        // Read after the stars have joined and right before the match, so that the difference
        // comes from the match alone.
        int reputationBefore = Manager.Reputation;

        SetGlintcoins(BlitzFee);
        var match = PlayBlitzMatch(weakRival.Id);

        // The win has to be confirmed first: after a defeat, the manager would get the same points
        // and the next check would pass without testing the rule.
        Assert.Equal(OwnClub.Id, match.WinnerTeamId);
        Assert.Equal(reputationBefore + pointsForLoss, Manager.Reputation);
    }

    [Fact]
    public void Page_says_in_advance_that_a_win_over_a_much_weaker_club_does_not_count()
    {
        var weakRival = SimilarClub;
        AddElevenStars(); // to the manager's own club

        var page = Game.Send(ApiHelper.GetInstantMatchOptions(weakRival.Id));

        Assert.False(page.IsWinCounted);
    }

    /// <summary>
    /// Adds enough players of 9 stars for a complete eleven. Their days amount to 25 years,
    /// converted with the game's own length of a year.
    /// </summary>
    void AddElevenStars() =>
        ChangeWorld(() =>
        {
            for (int i = 0; i < LineupRules.Eleven; i++)
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 9, days: 25 * Core.Player.DaysAYear);
        });

    /// <summary>Starts an instant match against the best players of the first division.</summary>
    (int MatchId, AllStarTeam Team) StartAllStarMatch()
    {
        SetGlintcoins(InstantFee);
        TestServer.Advance(TimeSpan.FromMinutes(40));
        var league = World.Pyramid.LeaguesOf(1)[0];
        // The team comes from the league page, as a manager would find it, and its ID then leads
        // to the options. The challenge itself needs the ID of the challenged team in those
        // options.
        var team = Game.Send(ApiHelper.GetLeaguePage($"{league.Id}")).League.AllStarTeam;
        var options = Game.Send(ApiHelper.GetAllStarMatchOptions(team.Id));
        // The odds are slim, yet a win would count, in contrast to one over a much weaker club.
        Assert.Equal(5, options.ChanceOfWinning);
        Assert.True(options.IsWinCounted);
        var response = StartInstantMatch(Game, options.ChallengedTeam.Id);
        Assert.True(response.IsStartImmediate);
        Assert.Equal(0, Manager.Glintcoins);
        return (response.MatchId, team);
    }

    /// <summary>
    /// Has to name the same league as StartAllStarMatch, the first one of division 1, or the
    /// comparisons of names would fail.
    /// </summary>
    string AllStarsName => AllStars.NameOf(World.Pyramid.LeaguesOf(1)[0]);

    [Fact]
    public void Managers_can_challenge_the_all_stars_of_a_league()
    {
        var (matchId, team) = StartAllStarMatch();

        var match = Game.Send(ApiHelper.GetMatch(matchId)).Match;
        var starIds = team.AllStarPlayers.ConvertAll(star => star.PlayerId);
        // The challenger plays at home, so the stars are the away team. Requiring 11 means that a
        // partly replaced team would fail.
        Assert.Equal(11, match.AwayTeamPlayers.Count(player => starIds.Contains(player.Id)));
    }

    [Fact]
    public void Home_page_leads_to_a_match_against_all_stars()
    {
        StartAllStarMatch();
        // The clock has not moved since the challenge, so the task refers to a match that isn't
        // over yet.
        Assert.Contains(Game.GetDashboard().Tasks, task => task.Title == $"Match against {AllStarsName}");
    }

    /// <summary>The all-stars play under the ID of the best club in their league.</summary>
    [Fact]
    public void Match_against_all_stars_does_not_count_as_one_of_the_best_club()
    {
        var (matchId, _) = StartAllStarMatch();
        // Because of the shared ID, a search by club could wrongly return this match. The ID is
        // taken from the match itself, which guarantees that the right club is examined.
        int bestClubId = Game.Send(ApiHelper.GetMatch(matchId)).Match.AwayTeamId;
        Assert.DoesNotContain(World.MatchesOf(bestClubId), other => other.Id == matchId);
    }

    /// <summary>
    /// After other defeats, a manager can challenge the winner to another match, but all-stars have no manager.
    /// </summary>
    [Fact]
    public void Manager_who_has_lost_to_all_stars_is_offered_no_revenge()
    {
        var (matchId, _) = StartAllStarMatch();
        TestServer.Advance(matchDuration);

        var summary = Game.Send(ApiHelper.GetMatchSummary(matchId));

        // Confirms the defeat, the situation in which revenge would otherwise be offered.
        Assert.False(summary.IsMatchWinner);
        Assert.False(summary.CanPlayRevengeMatch);
    }

    [Fact]
    public void Summary_of_a_match_against_all_stars_names_the_team_and_its_players()
    {
        var (matchId, team) = StartAllStarMatch();
        TestServer.Advance(matchDuration);

        var summary = Game.Send(ApiHelper.GetMatchSummary(matchId));

        Assert.Equal(OwnClub.Name, summary.Match.HomeTeamName);
        Assert.Equal(AllStarsName, summary.Match.AwayTeamName);
        var starNames = team.AllStarPlayers.ConvertAll(star => star.PlayerName);
        // Joins the batsmen of both sides, so the check doesn't depend on which side is listed
        // first. One known star among them is enough.
        var batsmen = summary.TeamSummaries.SelectMany(side => side.Batsmen);
        Assert.Contains(batsmen, batsman => starNames.Contains(batsman.PlayerName));
    }

    [Fact]
    public void Bookmark_and_chat_of_a_match_against_all_stars_name_them()
    {
        var (matchId, _) = StartAllStarMatch();
        // The home side comes first, and the manager who challenges is at home. Bookmark and chat
        // are both compared with this text.
        string sides = $"{OwnClub.Name} v {AllStarsName}";
        BecomeMember();

        Game.ExpectSuccess(ApiHelper.CreateBookmark("Match", matchId));
        int chatBoxId = Game.Send(ApiHelper.GetMatch(matchId)).Match.ChatBoxId;

        Assert.Equal(sides, Assert.Single(Game.Send(ApiHelper.GetBookmarks("Match")).Bookmarks).Name);
        var chats = Game.Send(ApiHelper.GetConversationList(chatBoxId)).Chats;
        Assert.Equal(sides, chats.Single(chat => chat.Id == chatBoxId).Title);
    }

    [Fact]
    public void Player_history_includes_a_match_against_all_stars()
    {
        const int AllSeasons = 0;
        var (matchId, _) = StartAllStarMatch();
        TestServer.Advance(matchDuration);
        // Taken from the home team, which is the manager's own. Any player in it would do, as long
        // as he took part in this match.
        int batsmanId = Game.Send(ApiHelper.GetMatch(matchId)).Match.HomeTeamPlayers[0].Id;

        var history = Game.Send(ApiHelper.GetPerformanceHistory(batsmanId, AllSeasons));

        var performance = Assert.Single(history.OtherPerformances);
        Assert.Equal(AllStarsName, performance.Match.AwayTeamName);
    }

    void JoinPool()
    {
        // The request switches the status, so calling this for a manager who is already in the
        // pool would remove them. The check afterwards catches that.
        Game.Send(ApiHelper.TogglePlayNowStatus());
        Assert.True(IsInPool());
    }

    void LeavePool()
    {
        // The same request as for joining, so it must follow JoinPool. Otherwise, it would put the
        // manager into the pool.
        Game.Send(ApiHelper.TogglePlayNowStatus());
        Assert.False(IsInPool());
    }

    /// <summary>
    /// Asking is itself a request from the game. A test of managers who go offline must therefore
    /// let the time pass first and ask only at the end.
    /// </summary>
    bool IsInPool() => Game.Send(ApiHelper.GetPlayNowPool()).IsActiveInPool;

    /// <summary>The pool lists managers who are looking for an opponent.</summary>
    [Fact]
    public void Manager_in_the_pool_is_challenged_within_a_minute()
    {
        JoinPool();

        TestServer.Advance(TimeSpan.FromMinutes(1));

        Assert.NotNull(World.Notices.FindLatestUrgent(Manager));
        Assert.Single(GetChallenges());
    }

    /// <summary>Managers in the pool are challenged within a minute.</summary>
    [Fact]
    public void Manager_who_has_left_the_pool_is_not_challenged()
    {
        JoinPool();
        LeavePool();

        // Several times the minute within which a challenge would have come, so an empty list
        // isn't just a matter of waiting too briefly.
        TestServer.Advance(TimeSpan.FromMinutes(8));

        Assert.Empty(GetChallenges());
    }

    List<Challenge> GetChallenges() => Game.Send(ApiHelper.GetPendingRequests()).Challenges;

    /// <summary>The pool lists managers who are looking for an opponent.</summary>
    [Fact]
    public void Managers_leave_the_pool_when_they_go_offline()
    {
        JoinPool();

        // no request from the game in all this time
        TestServer.Advance(TimeSpan.FromMinutes(30));

        Assert.False(IsInPool());
    }

    /// <summary>The pool lists managers who are looking for an opponent.</summary>
    [Fact]
    public void Open_pool_is_updated_when_a_manager_in_it_closes_the_game()
    {
        var bobsGame = SignUp("Bob Ray");
        bobsGame.Send(ApiHelper.TogglePlayNowStatus());
        // Not declared with using, because closing this connection halfway through is what the
        // test is about.
        var bobsConnection = new PushClient(bobsGame);
        // Opened before Bob leaves, so that the update about his leaving can't be missed.
        using var openPool = new PushClient(Game).JoinRoom(Rooms.OfPlayNow());
        Assert.Contains("Bob Ray", ListManagersInPool());

        bobsConnection.Dispose();

        // Updates arrive on their own connection and not with a response, so the list is read
        // again only after one has come in.
        WaitForUpdate(openPool);
        Assert.DoesNotContain("Bob Ray", ListManagersInPool());
    }

    IEnumerable<string> ListManagersInPool() =>
        Game.Send(ApiHelper.GetPlayNowPool()).Managers.Select(manager => manager.User.UserName);

    /// <summary>
    /// Any event in the room ends the wait. That is why the tests open this connection only after
    /// Bob has joined the pool.
    /// </summary>
    static void WaitForUpdate(PushClient openPool) =>
        PushClient.WaitUntil(() => openPool.GetEvents(Rooms.OfPlayNow()).Count > 0);

    /// <summary>The pool lists managers who are looking for an opponent.</summary>
    [Fact]
    public void Open_pool_is_updated_when_the_server_has_not_heard_from_a_manager_for_long()
    {
        // Bob gets no push connection here, so there is none whose closing could tell the server
        // that he has gone.
        SignUp("Bob Ray").Send(ApiHelper.TogglePlayNowStatus());
        using var openPool = new PushClient(Game).JoinRoom(Rooms.OfPlayNow());
        Assert.Contains("Bob Ray", ListManagersInPool());

        // Zero lies far in the past on the Unix clock of the world. The minute that follows gives
        // the server's regular work time to notice.
        ChangeWorld(() => FindManager("Bob Ray").SeenAt = 0);
        TestServer.Advance(TimeSpan.FromMinutes(1));

        WaitForUpdate(openPool);
        Assert.DoesNotContain("Bob Ray", ListManagersInPool());
    }

    [Fact]
    public void Pool_lists_human_managers_before_better_matched_computer_managers()
    {
        // a new club has no chance against the strongest one
        var strongestClub = World.Clubs.MaxBy(club => Strength.Of(club, World).Total)!;
        LetHumanManagerJoinPool(strongestClub);

        var pool = Game.Send(ApiHelper.GetPlayNowPool()).Managers;

        Assert.Equal(strongestClub.Id, pool[0].User.TeamId);
        // There are weaker opponents in the pool too, nearer to a new club's level, so the first
        // place isn't explained by strength.
        Assert.Contains(pool, manager => manager.BattingStars < pool[0].BattingStars);
    }

    /// <summary>Turns the club's computer manager into a human one, who is online and looking for an opponent.</summary>
    void LetHumanManagerJoinPool(Club club) =>
        ChangeWorld(() =>
        {
            var manager = World.Managers.Edit(World.Managers[club.ManagerId]);
            manager.IsComputer = false;
            // Without a recent time, the manager would count as offline and could be dropped from
            // the pool.
            manager.SeenAt = World.Clock.Unix;
            manager.PlayNow.IsIn = true;
        });

    /// <summary>The strength of opponents is given in stars.</summary>
    [Fact]
    public void Pool_can_be_searched_by_the_strength_of_opponents()
    {
        var allOpponents = Game.Send(ApiHelper.GetPlayNowPool()).Managers;
        // Proves that the unfiltered pool holds somebody whom the filter has to remove.
        Assert.Contains(allOpponents, opponent => opponent.BattingStars < 18);

        var opponents = SearchPool(minBatting: 18, maxBatting: 40, minBowling: 17, maxBowling: 50);

        // Needed because Assert.All also passes for an empty list. Both limits of each range are
        // included in the checks below.
        Assert.NotEmpty(opponents);
        Assert.All(opponents, opponent => Assert.InRange(opponent.BattingStars, 18, 40));
        Assert.All(opponents, opponent => Assert.InRange(opponent.BowlingStars, 17, 50));
    }

    /// <summary>Returns the managers in the pool whose teams have this strength, in stars.</summary>
    List<PlayNowManager> SearchPool(int minBatting, int maxBatting, int minBowling, int maxBowling)
    {
        var request = ApiHelper.GetPlayNowPoolWithFilters(
            needsGlintcoins: 0,
            minBatting,
            maxBatting,
            minBowling,
            maxBowling,
            forceGetPageData: 1
        );
        return Game.Send(request).Managers;
    }

    /// <summary>The pool lists managers who are looking for an opponent.</summary>
    [Fact]
    public void Managers_join_the_pool_with_a_message()
    {
        Assert.False(IsInPool());

        JoinPool();
        // Sent after joining, and the pool is then read again to show that the message is kept
        // without ending the membership.
        Game.Send(ApiHelper.UpdatePlayNowMessage("Come on!"));

        var pool = Game.Send(ApiHelper.GetPlayNowPool());
        Assert.True(pool.IsActiveInPool);
        Assert.Equal("Come on!", pool.PoolMessage);
    }

    [Fact]
    public void Opponents_are_found_by_name_unless_they_have_blocked_the_manager()
    {
        var rival = SimilarClub;
        // Shows that the name can be found at all, so that the later failure is due to the block.
        Assert.True(IsFound());

        // The rival blocks the manager, not the other way round. The manager is the one who
        // searches.
        ChangeWorld(() => World.Blocks.Add(World.Managers[rival.ManagerId], Manager));
        Assert.False(IsFound());

        // Searches anew on each call and compares team IDs, so another club with a similar name
        // isn't mistaken for the rival.
        bool IsFound() =>
            Game.Send(ApiHelper.GetOpponentSearchResults(rival.Name, city: ""))
                .Results.Exists(result => result.User.TeamId == rival.Id);
    }

    /// <summary>The pool lists managers who are looking for an opponent. Wins against each other are counted.</summary>
    [Fact]
    public void Leaderboard_of_the_pool_counts_the_managers_wins()
    {
        RecordWin([Manager]);

        var leaders = Game.Send(ApiHelper.GetPlayNowLeaderboard(weekly: 1)).Leaders;

        // Accepts more than one win, because the test is about being listed and not about an exact
        // count.
        Assert.Contains(leaders, row => row.User.TeamId == OwnClub.Id && row.Wins >= 1);
    }

    [Fact]
    public void Leaderboard_of_the_pool_shows_twenty_leaders_and_the_managers_neighbours()
    {
        // Thirty managers fill the twenty places and leave ten more ahead of the manager, who is
        // thus outside the leaders. ToList keeps the same thirty for both rounds of wins.
        var thirtyOthers = World.Managers.Where(manager => manager.IsComputer).Take(30).ToList();
        RecordWin([Manager]);
        // with two wins each, the others are ahead of the manager
        RecordWin(thirtyOthers);
        RecordWin(thirtyOthers);

        const int ThisWeek = 1;
        var board = Game.Send(ApiHelper.GetPlayNowLeaderboard(ThisWeek));

        Assert.Equal(20, board.Leaders.Count);
        // the two managers above come first
        Assert.Equal(OwnClub.Id, board.Neighbours[2].User.TeamId);
    }

    /// <summary>Records a win of each manager in a match that they have found in the pool.</summary>
    void RecordWin(List<Manager> managers) => ChangeWorld(() => managers.ForEach(World.PlayNowPool.RecordWin));
}
