namespace Vantrel.Server.Tests;

/// <summary>Tests matches between two clubs, which the server simulates.</summary>
public sealed class ClubMatchTests : ManagerTests
{
    // a club's first league match begins after a quarter of an hour, and lasts a few minutes
    static readonly TimeSpan timeToFirstMatch = TimeSpan.FromMinutes(16);
    static readonly TimeSpan timeToFirstResult = TimeSpan.FromMinutes(40);

    /// <summary>From the moment at which a friendly is arranged.</summary>
    static readonly TimeSpan timeToEndOfFriendly = TimeSpan.FromMinutes(6);

    static string ToText(IEnumerable<MatchEvent> events) =>
        string.Join('\n', events.Select(step => step.EncodeToJson()));

    /// <summary>Advances until the club has ended a match, and returns this match.</summary>
    ClubMatch WaitForResult()
    {
        TestServer.Advance(timeToFirstResult);
        return World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Ended);
    }

    /// <summary>Arranges a friendly between the manager's club and another one.</summary>
    ClubMatch ArrangeFriendly(Club other)
    {
        ClubMatch friendly = null!;
        ChangeWorld(() =>
            friendly = World.ClubMatches.Arrange(Friendlies.Kind, OwnClub, other, World.Now + WorldClock.Hour)
        );
        return friendly;
    }

    [Fact]
    public void Match_can_be_replayed_ball_by_ball_after_its_players_are_deleted()
    {
        TestServer.Advance(timeToFirstMatch);
        var match = World.Matches.First(match => match.Status == MatchStatus.Live);
        var record = World.PlayedMatches[match.Id];
        string eventsBefore = ToText(record.Replay(out _));

        foreach (int clubId in match.ClubIds)
        foreach (int playerId in World.Clubs.Edit(World.Clubs[clubId]).PlayerIds)
            World.Cricketers.Remove(World.Cricketers[playerId]);

        Assert.Equal(eventsBefore, ToText(record.Replay(out _)));
        // the server couldn't go on without these players
        World.Rollback();
    }

    /// <summary>
    /// The server stores the beginning of a match and the managers' decisions, and computes the rest again.
    /// </summary>
    [Fact]
    public void Replay_of_a_match_leads_to_the_same_scorecards()
    {
        TestServer.Advance(timeToFirstMatch);
        var match = World.Matches.First(match => match.Status == MatchStatus.Live);
        var record = World.PlayedMatches[match.Id];
        Assert.InRange(record.EncodeToJson().Length, 500, 3000);
        // managers decide nothing while a match between clubs is played
        Assert.Empty(record.Answers);

        _ = record.Replay(out var replayed, hasCommentary: false).Count();

        var scorecard = World.ClubMatches.ScorecardOf(match)!;
        Assert.Equal(scorecard.WinnerId, replayed.WinnerTeamId);
        Assert.Equal(scorecard.Result, replayed.ResultMessage);
        Assert.Equal(scorecard.Best, (replayed.PlayerOfTheMatchId, replayed.PlayerOfTheMatchName));
        Assert.Equal(scorecard.First.EncodeToJson(), replayed.FirstInnings.EncodeToJson());
        Assert.Equal(scorecard.Second.EncodeToJson(), replayed.SecondInnings.EncodeToJson());
    }

    [Fact]
    public void Match_that_was_played_under_other_rules_cannot_be_replayed()
    {
        TestServer.Advance(timeToFirstMatch);
        var record = World.PlayedMatches.First();

        ChangeWorld(() => World.PlayedMatches.Edit(record).Version--);

        Assert.Throws<InvalidOperationException>(() => record.Replay(out _));
    }

    /// <summary>Managers can watch a finished match from the start, and shouldn't know yet who wins.</summary>
    [Fact]
    public void Finished_match_can_be_loaded_up_to_an_event_without_its_result()
    {
        const int EventCount = 30;
        var match = WaitForResult();

        var wholeMatch = Game.Send(ApiHelper.GetMatch(match.Id)).Match;
        var beginning = Game.Send(ApiHelper.GetMatch(match.Id, EventCount)).Match;

        Assert.Equal(MatchStatus.Live, beginning.Status);
        Assert.Equal(0, beginning.WinnerTeamId);
        Assert.Equal("", beginning.ResultMessage);
        Assert.Equal("", beginning.PlayerOfTheMatchName);
        Assert.Equal(EventCount, beginning.LoadedEventCount);
        Assert.Equal(ToText(wholeMatch.Events.Take(EventCount)), ToText(beginning.Events));
        Assert.Equal(beginning.Events[^1].Total, beginning.FirstInnings.TotalRuns);
        Assert.Equal(0, beginning.SecondInnings.TotalBalls);
    }

    /// <summary>A match of the alliance cup is played at once, while a friendly lasts some minutes.</summary>
    [Fact]
    public void Home_shows_the_match_that_ended_last_rather_than_the_one_that_began_last()
    {
        var opponent = World.ComputerClubs.FindOrCreate(1, stars: 1.5f)[0];
        StartMatch(Friendlies.Kind);
        StartMatch(AllianceCup.Kind);
        Assert.Equal(AllianceCup.Kind, GetKindOfLastMatch());

        // the friendly began first, and ends now
        TestServer.Advance(TimeSpan.FromMinutes(5));
        Assert.Equal(Friendlies.Kind, GetKindOfLastMatch());

        void StartMatch(string kind)
        {
            ChangeWorld(() => World.ClubMatches.Arrange(kind, OwnClub, opponent, World.Now));
            TestServer.Advance(TimeSpan.FromMinutes(1));
        }

        string GetKindOfLastMatch() => MatchCards.LastMatchOf(OwnClub, World)!.Kind;
    }

    [Fact]
    public void Friends_are_notified_while_their_clubs_play_each_other()
    {
        var ann = Manager;
        var match = World
            .MatchesOf(ann.ClubId)
            .Where(match => match.Status == MatchStatus.Future)
            .MinBy(match => match.StartsAt)!;
        // the next opponent is a person, and Ann's friend
        var friend = World.ManagerOf(match.OpponentOf(ann.ClubId));
        ChangeWorld(() =>
        {
            World.Managers.Edit(friend).IsComputer = false;
            World.Friendships.Follow(ann, friend);
            World.Friendships.Follow(friend, ann);
        });

        while (match.Status == MatchStatus.Future)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.InRange(GetNotices(ann).First().UrgentUntil, World.Now, match.EndsAt);
        Assert.InRange(GetNotices(friend).First().UrgentUntil, World.Now, match.EndsAt);

        while (match.Status == MatchStatus.Live)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Empty(GetNotices(ann));
        ChangeWorld(() => World.Managers.Edit(friend).IsComputer = true);

        IEnumerable<Notice> GetNotices(Manager manager) =>
            World
                .Notices.NoticesOf(manager)
                .Where(notice => notice.Page == PageNames.Match && notice.PageId == match.Id);
    }

    /// <summary>
    /// A game that opens the page during a match loads the scorecard as it is then, and adds the events that follow.
    /// </summary>
    /// <param name="innings">The innings in which the game joins.</param>
    /// <param name="eventsBefore">The number of events in this innings until then.</param>
    [Theory]
    [InlineData(1, 60)]
    [InlineData(2, 1)]
    [InlineData(2, 60)]
    public void Game_that_joins_a_live_match_gets_the_servers_scorecard(int innings, int eventsBefore)
    {
        var match = WaitForResult();
        var wholeMatch = Game.Send(ApiHelper.GetMatch(match.Id)).Match;
        int startOfInnings = wholeMatch.Events.FindIndex(step =>
            step.InningsNumber == innings && step.EventType == "pre_innings"
        );
        int loadedEvents = startOfInnings + eventsBefore;

        var joinedMatch = Game.Send(ApiHelper.GetMatch(match.Id, loadedEvents)).Match;
        foreach (var step in wholeMatch.Events.Skip(loadedEvents))
            joinedMatch.ApplyEvent(step);

        Assert.Equal(GetScorecard(wholeMatch), GetScorecard(joinedMatch));

        // the scorecard as text, without the values that only the server knows
        string GetScorecard(Match match)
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
    }

    bool HasMatch(string status) => World.MatchesOf(OwnClub.Id).Exists(match => match.Status == status);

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
        int fiveOverMatch = Player.StartMatch();
        Player.ReportResult(fiveOverMatch, Player.PlayMatch(fiveOverMatch));
        while (!HasMatch(MatchStatus.Ended) || !HasMatch(MatchStatus.Live))
            TestServer.Advance(TimeSpan.FromMinutes(1));
        string oldName = OwnClub.Name;
        Assert.All(GetPagesAboutMatches(fiveOverMatch), page => Assert.Contains(oldName, page));

        var response = Game.SetProfileField(ProfileField.TeamName, "Filey Foxes");
        Assert.Equal("Saved!", response.Message);
        Assert.All(GetPagesAboutMatches(fiveOverMatch), page => Assert.DoesNotContain(oldName, page));

        // the match that began under the old name ends under the new one
        while (HasMatch(MatchStatus.Live))
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.All(GetPagesAboutMatches(fiveOverMatch), page => Assert.DoesNotContain(oldName, page));
    }

    /// <summary>If a new manager chooses the name of a computer manager's club, that club gets another one.</summary>
    [Fact]
    public void Computer_club_that_gives_its_name_up_has_a_new_one_in_match_summaries()
    {
        int match = Player.StartMatch();
        Player.ReportResult(match, Player.PlayMatch(match));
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
        TestServer.Advance(timeToFirstMatch);
        var match = World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Live);
        ChangeWorld(() => World.PlayedMatches.Edit(World.PlayedMatches[match.Id]).Version--);
        Assert.True(World.PlayedMatches[match.Id].IsOutdated);

        var shown = Game.Send(ApiHelper.GetMatch(match.Id)).Match;

        Assert.Equal(MatchStatus.Live, shown.Status);
        Assert.True(shown.HomeTeamBattingStrength > 0);
        Assert.False(World.PlayedMatches[match.Id].IsOutdated);
    }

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

    /// <summary>
    /// If two clubs have similar shirts, the away team wears others, unless it alone has a human manager.
    /// </summary>
    [Fact]
    public void Both_managers_see_the_same_shirts_and_keep_theirs_against_computer_clubs()
    {
        var annsClub = OwnClub;
        var computerClub = SimilarClub;
        var bobsGame = SignUp("Bob Ray");
        var bobsClub = World.Clubs[FindManager("Bob Ray").ClubId];

        AssertAwayTeamKeepsShirt(false, home: annsClub, away: bobsClub);
        AssertAwayTeamKeepsShirt(false, home: bobsClub, away: annsClub);
        AssertAwayTeamKeepsShirt(true, home: computerClub, away: annsClub);

        void AssertAwayTeamKeepsShirt(bool keepsShirt, Club home, Club away)
        {
            ClubMatch match = null!;
            ChangeWorld(() =>
                match = World.ClubMatches.Arrange(Friendlies.Kind, home, away, World.Now + WorldClock.Hour)
            );
            Assert.Equal(keepsShirt, Game.Send(ApiHelper.GetMatch(match.Id)).Match.AwayTeamKeepsShirt);
            Assert.Equal(keepsShirt, bobsGame.Send(ApiHelper.GetMatch(match.Id)).Match.AwayTeamKeepsShirt);
        }
    }

    [Fact]
    public void Match_summary_keeps_the_strengths_that_the_clubs_had_at_the_time()
    {
        var friendly = ArrangeFriendly(World.Clubs.First());
        TestServer.Advance(timeToEndOfFriendly);
        var before = Game.Send(ApiHelper.GetMatchSummary(friendly.Id)).Match;
        Assert.True(before.HomeTeamBattingStrength > 0);

        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(.1f);
        });

        var after = Game.Send(ApiHelper.GetMatchSummary(friendly.Id)).Match;
        Assert.Equal(before.HomeTeamBattingStrength, after.HomeTeamBattingStrength);
        Assert.Equal(before.HomeTeamBowlingStrength, after.HomeTeamBowlingStrength);
    }

    [Fact]
    public void Home_page_shows_a_friendly_while_it_is_played()
    {
        var friendly = ArrangeFriendly(World.Clubs.First());

        TestServer.Advance(TimeSpan.FromMinutes(1));

        Assert.Equal(MatchStatus.Live, friendly.Status);
        var shown = Game.GetDashboard().CurrentOrNextMatch;
        Assert.Equal(friendly.Id, shown.Id);
        Assert.Equal("F", shown.MatchTypeInitials);
    }

    [Fact]
    public void Friendly_is_reported_but_earns_no_money_or_kit()
    {
        var club = OwnClub;
        long moneyBefore = club.Money;
        var opponent = World.Clubs.First();
        var friendly = ArrangeFriendly(opponent);

        TestServer.Advance(timeToEndOfFriendly);

        var summary = Game.Send(ApiHelper.GetMatchSummary(friendly.Id));
        Assert.Equal(friendly.Result, summary.Match.ResultMessage);
        Assert.Equal(2, summary.TeamSummaries.Count);
        string news = Game.Send(ApiHelper.GetNotifications(0)).Notifications[0].Message;
        Assert.EndsWith($" {opponent.Name}, {GetScore(club)} v {GetScore(opponent)} · Friendly", news);
        Assert.False(summary.IsPlayedForKit);
        Assert.Equal(moneyBefore, club.Money);

        string GetScore(Club side)
        {
            var innings = summary.TeamSummaries.Single(innings => innings.TeamId == side.Id);
            return $"{innings.Total}/{innings.Wickets}";
        }
    }

    /// <summary>It makes no difference who bowled to a batsman last, or in which powerplay.</summary>
    [Fact]
    public void Match_summary_shows_the_same_stars_for_batsmen_as_their_own_pages()
    {
        var friendly = ArrangeFriendly(World.Clubs.First());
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
