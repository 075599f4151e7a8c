namespace Vantrel.Server.Tests;

/// <summary>Tests matches between two clubs, which the server simulates.</summary>
public sealed class ClubMatchTests : ManagerTests
{
    // a club's first league match begins after a quarter of an hour, and lasts a few minutes
    static readonly TimeSpan timeToFirstMatch = TimeSpan.FromMinutes(16);
    static readonly TimeSpan timeToFirstResult = TimeSpan.FromMinutes(40);

    // from the moment at which a friendly is arranged
    static readonly TimeSpan timeToStartOfFriendly = TimeSpan.FromMinutes(1);
    static readonly TimeSpan timeToEndOfFriendly = TimeSpan.FromMinutes(6);

    static string ToText(IEnumerable<MatchEvent> events) =>
        string.Join('\n', events.Select(step => step.EncodeToJson()));

    /// <summary>Advances until the club's first match has begun, and returns this match.</summary>
    ClubMatch WaitForLiveMatch()
    {
        TestServer.Advance(timeToFirstMatch);
        return World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Live);
    }

    /// <summary>Advances until the club has ended a match, and returns this match.</summary>
    ClubMatch WaitForResult()
    {
        TestServer.Advance(timeToFirstResult);
        return World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Ended);
    }

    /// <summary>Arranges a friendly that begins within a minute: an hour on the world's clock is shorter.</summary>
    ClubMatch ArrangeFriendly(Club home, Club away)
    {
        ClubMatch friendly = null!;
        ChangeWorld(() =>
            friendly = World.ClubMatches.Arrange(Friendlies.Kind, home, away, World.Now + WorldClock.Hour)
        );
        return friendly;
    }

    /// <summary>The record of a match has copies of its players, as they were at the time.</summary>
    [Fact]
    public void Match_can_be_replayed_ball_by_ball_after_its_players_are_deleted()
    {
        var match = WaitForLiveMatch();
        string eventsBefore = Replay(match);

        DeletePlayers(World.Clubs[match.HomeId]);
        DeletePlayers(World.Clubs[match.AwayId]);

        Assert.Equal(eventsBefore, Replay(match));

        string Replay(ClubMatch match) => ToText(World.PlayedMatches[match.Id].Replay(out _));
    }

    void DeletePlayers(Club club) =>
        ChangeWorld(() =>
            World.PlayersOf(club).ForEach(player => World.Squads.DeletePlayer(World.Clubs.Edit(club), player))
        );

    /// <summary>
    /// The server stores the beginning of a match and the managers' decisions, and computes the rest again. Managers
    /// decide nothing while a match between clubs is played.
    /// </summary>
    [Fact]
    public void Record_of_a_match_contains_little_more_than_its_beginning()
    {
        var match = WaitForLiveMatch();

        var record = World.PlayedMatches[match.Id];

        Assert.Empty(record.Answers);
        Assert.InRange(record.EncodeToJson().Length, 500, 3000);
    }

    /// <summary>Only the beginning of a match is stored. The rest is simulated again, with the same dice.</summary>
    [Fact]
    public void Replay_of_a_match_leads_to_the_same_scorecards()
    {
        var match = WaitForLiveMatch();
        var original = World.ClubMatches.ScorecardOf(match)!;

        var replayed = SimulateAgain(match);

        Assert.Equal(original.WinnerId, replayed.WinnerTeamId);
        Assert.Equal(original.Result, replayed.ResultMessage);
        Assert.Equal(original.Best, (replayed.PlayerOfTheMatchId, replayed.PlayerOfTheMatchName));
        Assert.Equal(original.First.EncodeToJson(), replayed.FirstInnings.EncodeToJson());
        Assert.Equal(original.Second.EncodeToJson(), replayed.SecondInnings.EncodeToJson());
    }

    Match SimulateAgain(ClubMatch match)
    {
        var events = World.PlayedMatches[match.Id].Replay(out var replayed, hasCommentary: false);
        _ = events.Count(); // the match is simulated while its events are read
        return replayed;
    }

    /// <summary>The game draws players by their names, ages (in days) and countries.</summary>
    [Fact]
    public void Players_look_the_same_in_a_match_as_on_their_own_pages()
    {
        var match = WaitForLiveMatch();

        AssertLooksAsOnOwnPage(Game.Send(ApiHelper.GetMatch(match.Id)).Match.HomeTeamPlayers[0]);
    }

    [Fact]
    public void Player_of_the_match_looks_the_same_in_the_summary_as_on_his_own_page()
    {
        var summary = Game.Send(ApiHelper.GetMatchSummary(WaitForResult().Id));

        var figures = summary
            .TeamSummaries.SelectMany(team => team.Batsmen.Concat(team.Bowlers))
            .First(player => player.PlayerId == summary.Match.PlayerOfTheMatchId);
        AssertLooksAsOnOwnPage(
            new()
            {
                Id = figures.PlayerId,
                Name = figures.PlayerName,
                Age = figures.Age,
                CountryId = figures.CountryId,
            }
        );
    }

    void AssertLooksAsOnOwnPage(Player player)
    {
        const int MaxDaysSinceMatch = 3;
        var ownPage = Game.Send(ApiHelper.GetPlayerProfile(player.Id, fromAuction: false)).Player;
        Assert.Equal((ownPage.Name, ownPage.CountryId), (player.Name, player.CountryId));
        Assert.InRange(player.Age, ownPage.Age - MaxDaysSinceMatch, ownPage.Age);
    }

    /// <summary>Each record has the version of its rules. Other rules would lead to another match.</summary>
    [Fact]
    public void Match_that_was_played_under_other_rules_cannot_be_replayed()
    {
        var record = World.PlayedMatches[WaitForLiveMatch().Id];

        ChangeWorld(() => World.PlayedMatches.Edit(record).Version--);

        Assert.Throws<InvalidOperationException>(() => record.Replay(out _));
    }

    /// <summary>Managers can watch a finished match from the start, and shouldn't know yet who wins.</summary>
    [Fact]
    public void Beginning_of_a_finished_match_is_loaded_without_its_result()
    {
        const int EventsToLoad = 30;
        int matchId = WaitForResult().Id;

        var beginning = Game.Send(ApiHelper.GetMatch(matchId, till: EventsToLoad)).Match;

        Assert.Equal(MatchStatus.Live, beginning.Status);
        Assert.Equal(0, beginning.WinnerTeamId);
        Assert.Equal("", beginning.ResultMessage);
        Assert.Equal("", beginning.PlayerOfTheMatchName);
    }

    /// <summary>A game that shows the first thirty events needs the scorecard as it was then.</summary>
    [Fact]
    public void Finished_match_can_be_loaded_up_to_an_event()
    {
        const int EventCount = 30;
        int matchId = WaitForResult().Id;
        var allEvents = Game.Send(ApiHelper.GetMatch(matchId)).Match.Events;

        var beginning = Game.Send(ApiHelper.GetMatch(matchId, EventCount)).Match;

        Assert.Equal(EventCount, beginning.LoadedEventCount);
        Assert.Equal(ToText(allEvents.Take(EventCount)), ToText(beginning.Events));
        Assert.Equal(beginning.Events[^1].Total, beginning.FirstInnings.TotalRuns);
        Assert.Equal(0, beginning.SecondInnings.TotalBalls);
    }

    /// <summary>A match of the alliance cup is played at once, while a friendly lasts some minutes.</summary>
    [Fact]
    public void Home_shows_the_match_that_ended_last_rather_than_the_one_that_began_last()
    {
        StartMatch(Friendlies.Kind);
        StartMatch(AllianceCup.Kind);
        Assert.Equal(AllianceCup.Kind, GetKindOfLastMatch());

        // the friendly began first, and ends now
        TestServer.Advance(TimeSpan.FromMinutes(5));
        Assert.Equal(Friendlies.Kind, GetKindOfLastMatch());

        string GetKindOfLastMatch() => MatchCards.LastMatchOf(OwnClub, World)!.Kind;
    }

    /// <summary>Starts a match of the manager's club, and lets the first minute pass.</summary>
    void StartMatch(string kind)
    {
        var opponent = World.ComputerClubs.FindOrCreate(1, stars: 1.5f)[0];
        ChangeWorld(() => World.ClubMatches.Arrange(kind, OwnClub, opponent, World.Now));
        TestServer.Advance(TimeSpan.FromMinutes(1));
    }

    /// <summary>Makes the computer manager of the club's next opponent a human one, and the manager's friend.</summary>
    /// <returns>The match between the two friends' clubs.</returns>
    ClubMatch BefriendNextOpponent()
    {
        var manager = Manager;
        var match = World
            .MatchesOf(manager.ClubId)
            .Where(match => match.Status == MatchStatus.Future)
            .MinBy(match => match.StartsAt)!;
        var friend = World.ManagerOf(match.OpponentOf(manager.ClubId));
        ChangeWorld(() =>
        {
            World.Managers.Edit(friend).IsComputer = false;
            World.Friendships.Follow(manager, friend);
            World.Friendships.Follow(friend, manager);
        });
        return match;
    }

    /// <summary>The notices with which a club's manager can open the page of a live match.</summary>
    List<Notice> GetNoticesOfLiveMatch(int clubId, ClubMatch match) =>
        World
            .Notices.NoticesOf(World.ManagerOf(clubId))
            .FindAll(notice => notice.Page == PageNames.Match && notice.PageId == match.Id);

    /// <summary>Two friends can watch the match together.</summary>
    [Fact]
    public void Friends_are_notified_when_their_clubs_begin_to_play_each_other()
    {
        var match = BefriendNextOpponent();

        AdvanceToStartOf(match);

        Assert.All([match.HomeId, match.AwayId], clubId =>
        {
            string opponent = World.Clubs[match.OpponentOf(clubId)].Name;
            var notice = GetNoticesOfLiveMatch(clubId, match)[0];
            Assert.Equal($"We're playing {opponent}! · League match", notice.Message);
            Assert.Equal(match.EndsAt, notice.UrgentUntil);
        });
    }

    [Fact]
    public void Notices_of_a_match_between_friends_disappear_when_it_ends()
    {
        var match = BefriendNextOpponent();
        AdvanceToStartOf(match);
        Assert.NotEmpty(GetNoticesOfLiveMatch(match.HomeId, match));
        Assert.NotEmpty(GetNoticesOfLiveMatch(match.AwayId, match));

        AdvanceToEndOf(match);

        Assert.Empty(GetNoticesOfLiveMatch(match.HomeId, match));
        Assert.Empty(GetNoticesOfLiveMatch(match.AwayId, match));
    }

    /// <summary>
    /// A game that opens the page during a match loads the scorecard as it is then, and adds the events that follow.
    /// </summary>
    [Theory]
    [InlineData(1, 60)]
    [InlineData(2, 1)]
    [InlineData(2, 60)]
    public void Scorecard_is_complete_even_if_the_game_joins_a_match_during_an_innings(int innings, int missedEvents)
    {
        var wholeMatch = Game.Send(ApiHelper.GetMatch(WaitForResult().Id)).Match;

        var joinedMatch = JoinDuringInnings(innings, missedEvents, wholeMatch);

        Assert.Equal(DescribeInnings(innings, wholeMatch), DescribeInnings(innings, joinedMatch));
    }

    /// <summary>Loads a match as it was after some events of an innings, and adds the later ones as the game does.</summary>
    Match JoinDuringInnings(int innings, int missedEvents, Match wholeMatch)
    {
        int eventsBefore = FindStartOfInnings(innings, wholeMatch) + missedEvents;
        var joinedMatch = Game.Send(ApiHelper.GetMatch(wholeMatch.Id, eventsBefore)).Match;
        foreach (var laterEvent in wholeMatch.Events.Skip(eventsBefore))
            joinedMatch.ApplyEvent(laterEvent);
        return joinedMatch;
    }

    static int FindStartOfInnings(int innings, Match match) =>
        match.Events.FindIndex(step => step.InningsNumber == innings && step.EventType == "pre_innings");

    /// <summary>The scorecard of an innings as text, without the values that only the server knows.</summary>
    static string DescribeInnings(int innings, Match match)
    {
        var card = innings == 1 ? match.FirstInnings : match.SecondInnings;
        card.PowerplayScore = "";
        card.HasTakenPowerplay = false;
        foreach (var bowler in card.BowlingScoreCard)
        {
            bowler.OversBowled = 0;
            bowler.LastOver = 0;
        }
        return card.EncodeToJson();
    }

    /// <returns>The ID of the match.</returns>
    int PlayFiveOverMatch()
    {
        int match = FiveOverGame.StartMatch();
        FiveOverGame.ReportResult(match, FiveOverGame.PlayMatch(match));
        return match;
    }

    /// <summary>Advances until the club has ended its first league match, and is playing the second.</summary>
    void WaitForSecondMatch()
    {
        while (!HasMatch(MatchStatus.Ended) || !HasMatch(MatchStatus.Live))
            TestServer.Advance(TimeSpan.FromMinutes(1));

        bool HasMatch(string status) => World.MatchesOf(OwnClub.Id).Exists(match => match.Status == status);
    }

    /// <summary>
    /// The pages, as text, about a five-over match and about all matches that the club has begun to play.
    /// </summary>
    List<string> GetPagesAboutMatches(int fiveOverMatch)
    {
        var begun = World.MatchesOf(OwnClub.Id).FindAll(match => match.Status != MatchStatus.Future);
        var ended = begun.FindAll(match => match.Status == MatchStatus.Ended);
        int opponent = begun[0].OpponentOf(OwnClub.Id);
        List<ApiResponse> pages =
        [
            Game.ExpectSuccess(ApiHelper.GetMatchSummary(fiveOverMatch)),
            Game.ExpectSuccess(ApiHelper.GetRecordsHistory(opponent)),
            .. begun.Select(match => Game.ExpectSuccess(ApiHelper.GetMatch(match.Id))),
            .. ended.Select(match => Game.ExpectSuccess(ApiHelper.GetMatchSummary(match.Id))),
        ];
        return pages.ConvertAll(page => page.EncodeToJson());
    }

    [Fact]
    public void Renamed_club_has_its_new_name_on_all_pages_about_its_matches()
    {
        int fiveOverMatch = PlayFiveOverMatch();
        WaitForSecondMatch();
        string oldName = OwnClub.Name;
        Assert.All(GetPagesAboutMatches(fiveOverMatch), page => Assert.Contains(oldName, page));

        var response = Game.SetProfileField(ProfileField.TeamName, "Filey Foxes");

        Assert.Equal("Saved!", response.Message);
        var pages = GetPagesAboutMatches(fiveOverMatch);
        Assert.All(pages, page => Assert.Contains("Filey Foxes", page));
        Assert.All(pages, page => Assert.DoesNotContain(oldName, page));
    }

    [Fact]
    public void Match_that_began_under_a_clubs_old_name_ends_under_the_new_one()
    {
        var match = WaitForLiveMatch();
        string oldName = OwnClub.Name;
        Game.SetProfileField(ProfileField.TeamName, "Filey Foxes");

        AdvanceToEndOf(match);

        var pages = GetPagesAbout(match);
        Assert.All(pages, page => Assert.Contains("Filey Foxes", page));
        Assert.All(pages, page => Assert.DoesNotContain(oldName, page));
    }

    /// <summary>The scorecard of a match, its summary, and all results against the same opponent, as text.</summary>
    List<string> GetPagesAbout(ClubMatch match) =>
        [
            Game.ExpectSuccess(ApiHelper.GetMatch(match.Id)).EncodeToJson(),
            Game.ExpectSuccess(ApiHelper.GetMatchSummary(match.Id)).EncodeToJson(),
            Game.ExpectSuccess(ApiHelper.GetRecordsHistory(match.OpponentOf(OwnClub.Id))).EncodeToJson(),
        ];

    /// <summary>If a new manager chooses the name of a computer manager's club, that club gets another one.</summary>
    [Fact]
    public void Computer_club_that_gives_its_name_up_has_a_new_one_in_match_summaries()
    {
        int match = PlayFiveOverMatch();
        string oldName = World.Clubs[World.FiveOvers.Find(match)!.AwayId].Name;
        Assert.Contains(oldName, GetSummary());

        SignUp(club: oldName);

        Assert.DoesNotContain(oldName, GetSummary());

        string GetSummary() => Game.ExpectSuccess(ApiHelper.GetMatchSummary(match)).EncodeToJson();
    }

    /// <summary>The rules can change during a match if the server is updated.</summary>
    [Fact]
    public void Live_match_that_began_under_older_rules_is_simulated_again()
    {
        var match = WaitForLiveMatch();
        ChangeWorld(() => World.PlayedMatches.Edit(World.PlayedMatches[match.Id]).Version--);
        Assert.True(World.PlayedMatches[match.Id].IsOutdated);

        var shown = Game.Send(ApiHelper.GetMatch(match.Id)).Match;

        Assert.False(World.PlayedMatches[match.Id].IsOutdated);
        Assert.Equal(MatchStatus.Live, shown.Status);
        // the strengths of the sides are known again too
        Assert.True(shown.HomeTeamBattingStrength > 0);
    }

    /// <summary>Otherwise, an update of the server would take away what the manager has done to prepare.</summary>
    [Fact]
    public void Live_match_that_is_simulated_again_keeps_its_players_orders_and_spectators()
    {
        var match = WaitForLiveMatch();
        string fixtureBefore = match.EncodeToJson();
        string beginningBefore = World.PlayedMatches[match.Id].Beginning;
        ChangeWorld(() => World.PlayedMatches.Edit(World.PlayedMatches[match.Id]).Version--);

        Game.Send(ApiHelper.GetMatch(match.Id));

        Assert.Equal(fixtureBefore, match.EncodeToJson());
        Assert.Equal(beginningBefore, World.PlayedMatches[match.Id].Beginning);
    }

    [Fact]
    public void Ended_matches_are_shown_as_before_after_an_update_of_the_engine()
    {
        BecomeMember();
        var ownMatch = WaitForResult();
        // those of computer managers' clubs have no stored statistics
        var otherMatch = World.Matches.First(match => match.Status == MatchStatus.Ended && !match.Has(OwnClub.Id));
        int otherPlayer = World.Clubs[otherMatch.HomeId].PlayerIds[0];
        string pagesBefore = ShowPages();

        UpdateEngine();

        Assert.Equal(pagesBefore, ShowPages());

        string ShowPages() =>
            string.Join(
                '\n',
                Game.ExpectSuccess(ApiHelper.GetMatchSummary(ownMatch.Id)).EncodeToJson(),
                Game.ExpectSuccess(ApiHelper.GetMatchSummary(otherMatch.Id)).EncodeToJson(),
                Game.ExpectSuccess(ApiHelper.GetPerformanceHistory(otherPlayer, World.Calendar.Season)).EncodeToJson(),
                string.Join(
                    ' ',
                    Game.Send(ApiHelper.GetMatch(ownMatch.Id)).Match.Events.Select(step => step.GetSymbol())
                )
            );
    }

    /// <summary>Makes all matches seem to be from an earlier version, whose dice would lead to other matches now.</summary>
    void UpdateEngine() =>
        ChangeWorld(() =>
        {
            foreach (var record in World.PlayedMatches)
            {
                var beginning = record.LoadBeginning();
                beginning.Seed++;
                World.PlayedMatches.Edit(record).Version--;
                record.Beginning = CompressedJson.Write(beginning);
            }
        });

    /// <summary>The head-to-head record counts all wins and defeats against another club.</summary>
    [Fact]
    public void Clubs_keep_their_head_to_head_record_when_old_matches_are_deleted()
    {
        int rival = WaitForResult().OpponentOf(OwnClub.Id);
        string recordBefore = GetHeadToHeadRecord();

        ChangeWorld(() => World.ClubMatches.RemoveBefore(World.Calendar.Season + 1));

        Assert.DoesNotContain(World.MatchesOf(OwnClub.Id), match => match.Status == MatchStatus.Ended);
        Assert.Equal(recordBefore, GetHeadToHeadRecord());

        string GetHeadToHeadRecord() => Game.Send(ApiHelper.GetTeamPage(rival)).HeadToHead!.EncodeToJson();
    }

    [Fact]
    public void Matches_are_deleted_when_the_season_after_the_next_begins()
    {
        int matchId = WaitForResult().Id;

        BeginNextSeason();
        Assert.NotNull(World.Matches.Find(matchId));

        BeginNextSeason();
        Assert.Null(World.Matches.Find(matchId));

        void BeginNextSeason()
        {
            ChangeWorld(World.Seasons.Run);
            TestServer.Advance(TimeSpan.FromMinutes(1));
        }
    }

    /// <summary>The club's page says that a bunny has always been beaten, so a tie doesn't make one.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Bunny_is_a_rival_that_has_lost_every_match(int ties, bool isBunny)
    {
        World.Managers.Edit(Manager).Reputation = 1_000_000;
        // the totals are those of the other club
        var tally = new Tally { Losses = 3, Ties = ties };
        ChangeWorld(() =>
            World.PastMeetings.Add(
                new()
                {
                    ClubId = World.Clubs.First().Id,
                    OtherId = OwnClub.Id,
                    Tally = tally,
                }
            )
        );

        Assert.Equal(isBunny, Game.Send(ApiHelper.GetTeamRivals(OwnClub.Id)).TopRivals[0].IsBunny);
    }

    static bool DoesAwayTeamKeepShirt(ClubMatch match, GameClient viewer) =>
        viewer.Send(ApiHelper.GetMatch(match.Id)).Match.AwayTeamKeepsShirt;

    /// <summary>
    /// For each match, the server decides which club has to change if the shirts are similar. So everybody who watches
    /// sees the same.
    /// </summary>
    [Fact]
    public void Away_team_is_the_one_to_change_shirts_in_a_match_between_two_managers()
    {
        var bobsGame = SignUp("Bob Ray");
        var (annsClub, bobsClub) = (
            World.Clubs[FindManager("Ann Lee").ClubId],
            World.Clubs[FindManager("Bob Ray").ClubId]
        );

        var matchAtAnns = ArrangeFriendly(home: annsClub, away: bobsClub);
        var matchAtBobs = ArrangeFriendly(home: bobsClub, away: annsClub);

        Assert.False(DoesAwayTeamKeepShirt(matchAtAnns, viewer: Game));
        Assert.False(DoesAwayTeamKeepShirt(matchAtAnns, viewer: bobsGame));
        Assert.False(DoesAwayTeamKeepShirt(matchAtBobs, viewer: Game));
        Assert.False(DoesAwayTeamKeepShirt(matchAtBobs, viewer: bobsGame));
    }

    /// <summary>If the shirts are similar, a computer manager's club has to change, even at home.</summary>
    [Fact]
    public void Away_team_keeps_its_shirts_against_a_computer_managers_club()
    {
        var computerClub = World.Clubs.First(club => club != OwnClub);
        var match = ArrangeFriendly(home: computerClub, away: OwnClub);
        var spectatorsGame = SignUp("Bob Ray");

        Assert.True(DoesAwayTeamKeepShirt(match, viewer: Game));
        Assert.True(DoesAwayTeamKeepShirt(match, viewer: spectatorsGame));
    }

    /// <summary>A club may be much stronger or weaker when somebody looks at an old match.</summary>
    [Fact]
    public void Match_summary_keeps_the_strengths_that_the_clubs_had_at_the_time()
    {
        var friendly = ArrangeFriendly(OwnClub, World.Clubs.First());
        TestServer.Advance(timeToEndOfFriendly);
        var before = Game.Send(ApiHelper.GetMatchSummary(friendly.Id)).Match;
        Assert.True(before.HomeTeamBattingStrength > 0);

        ScaleSkills(.1f);

        var after = Game.Send(ApiHelper.GetMatchSummary(friendly.Id)).Match;
        Assert.Equal(GetStrengths(before), GetStrengths(after));

        static (float, float) GetStrengths(Match match) =>
            (match.HomeTeamBattingStrength, match.HomeTeamBowlingStrength);
    }

    [Fact]
    public void Home_page_shows_a_friendly_while_it_is_played()
    {
        var friendly = ArrangeFriendly(OwnClub, World.Clubs.First());

        TestServer.Advance(timeToStartOfFriendly);

        Assert.Equal(MatchStatus.Live, friendly.Status);
        var shown = Game.GetDashboard().CurrentOrNextMatch;
        Assert.Equal(friendly.Id, shown.Id);
        Assert.Equal("F", shown.MatchTypeInitials);
    }

    /// <summary>The winner of a league match gets prize money and a kit.</summary>
    [Fact]
    public void Friendly_earns_no_money_or_kit()
    {
        long moneyBefore = OwnClub.Money;
        var friendly = ArrangeFriendly(OwnClub, World.Clubs.First());

        TestServer.Advance(timeToEndOfFriendly);

        Assert.Equal(MatchStatus.Ended, friendly.Status);
        Assert.Equal(moneyBefore, OwnClub.Money);
        Assert.False(Game.Send(ApiHelper.GetMatchSummary(friendly.Id)).IsPlayedForKit);
    }

    [Fact]
    public void Manager_is_notified_of_the_score_of_a_friendly()
    {
        var opponent = World.Clubs.First();
        var friendly = ArrangeFriendly(OwnClub, opponent);

        TestServer.Advance(timeToEndOfFriendly);

        var summary = Game.Send(ApiHelper.GetMatchSummary(friendly.Id));
        string score = $"{GetScore(OwnClub, summary)} v {GetScore(opponent, summary)}";
        string news = Game.Send(ApiHelper.GetNotifications(offset: 0)).Notifications[0].Message;
        Assert.EndsWith($" {opponent.Name}, {score} · Friendly", news);
    }

    [Fact]
    public void Summary_of_a_friendly_shows_its_result_and_both_innings()
    {
        var friendly = ArrangeFriendly(OwnClub, World.Clubs.First());

        TestServer.Advance(timeToEndOfFriendly);

        var summary = Game.Send(ApiHelper.GetMatchSummary(friendly.Id));
        Assert.Equal(friendly.Result, summary.Match.ResultMessage);
        Assert.Equal(2, summary.TeamSummaries.Count);
    }

    /// <summary>Returns a club's runs and lost wickets, such as "150/7".</summary>
    static string GetScore(Club club, MatchSummaryData summary)
    {
        var innings = summary.TeamSummaries.Single(innings => innings.TeamId == club.Id);
        return $"{innings.Total}/{innings.Wickets}";
    }

    /// <summary>
    /// During a match, a batsman's strength also depends on the bowler and the phase of the innings. The summary leaves
    /// that aside.
    /// </summary>
    [Fact]
    public void Match_summary_shows_the_same_stars_for_batsmen_as_their_own_pages()
    {
        var friendly = ArrangeFriendly(OwnClub, World.Clubs.First());
        TestServer.Advance(timeToEndOfFriendly);

        var summary = Game.Send(ApiHelper.GetMatchSummary(friendly.Id));

        var batsmen = summary.TeamSummaries.SelectMany(innings => innings.Batsmen).ToList();
        Assert.NotEmpty(batsmen);
        Assert.All(batsmen, batsman =>
        {
            float stars = Ratings.Batting(World.Cricketers[batsman.PlayerId]);
            Assert.Equal(Rounding.ToWholeStars(stars), batsman.BattingStars);
        });
    }
}
