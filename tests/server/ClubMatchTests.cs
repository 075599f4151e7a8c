namespace Vantrel.Server.Tests;

/// <summary>Tests matches between two clubs, which the server simulates.</summary>
public sealed class ClubMatchTests : ManagerTests
{
    // a club's first league match begins after a quarter of an hour, and lasts a few minutes
    static readonly TimeSpan timeToFirstMatch = TimeSpan.FromMinutes(16);
    static readonly TimeSpan timeToFirstResult = TimeSpan.FromMinutes(40);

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
        string before = ToText(record.Replay(out _));

        foreach (int clubId in match.ClubIds)
        foreach (int playerId in World.Clubs.Edit(World.Clubs[clubId]).PlayerIds)
            World.Cricketers.Remove(World.Cricketers[playerId]);

        Assert.Equal(before, ToText(record.Replay(out _)));
        World.Rollback();
    }

    [Fact]
    public void Replay_of_a_match_leads_to_the_same_scorecards()
    {
        TestServer.Advance(timeToFirstMatch);
        var match = World.Matches.First(match => match.Status == MatchStatus.Live);
        var record = World.PlayedMatches[match.Id];

        _ = record.Replay(out var replayed, hasCommentary: false).Count();

        var cards = World.ClubMatches.ScorecardOf(match)!;
        Assert.Equal(cards.WinnerId, replayed.WinnerTeamId);
        Assert.Equal(cards.Result, replayed.ResultMessage);
        Assert.Equal(cards.Best, (replayed.PlayerOfTheMatchId, replayed.PlayerOfTheMatchName));
        Assert.Equal(cards.First.EncodeToJson(), replayed.FirstInnings.EncodeToJson());
        Assert.Equal(cards.Second.EncodeToJson(), replayed.SecondInnings.EncodeToJson());
        Assert.InRange(record.EncodeToJson().Length, 500, 3000);

        // a match that was played under other rules can't be replayed
        record.Version--;
        Assert.Throws<InvalidOperationException>(() => record.Replay(out _));
        record.Version++;
    }

    [Fact]
    public void Finished_match_can_be_loaded_up_to_an_event_without_its_result()
    {
        const int EventCount = 30;
        var match = WaitForResult();

        var whole = Game.Send(ApiHelper.GetMatch(match.Id)).Match;
        var begun = Game.Send(ApiHelper.GetMatch(match.Id, EventCount)).Match;

        Assert.Equal(MatchStatus.Live, begun.Status);
        Assert.Equal(0, begun.WinnerTeamId);
        Assert.Equal("", begun.ResultMessage);
        Assert.Equal("", begun.PlayerOfTheMatchName);
        Assert.Equal(EventCount, begun.LoadedEventCount);
        Assert.Equal(ToText(whole.Events.Take(EventCount)), ToText(begun.Events));
        Assert.Equal(begun.Events[^1].Total, begun.FirstInnings.TotalRuns);
        Assert.Equal(0, begun.SecondInnings.TotalBalls);
    }

    [Fact]
    public void Home_shows_the_match_that_ended_last_rather_than_the_one_that_began_last()
    {
        var other = World.ComputerClubs.FindOrCreate(1, stars: 1.5f)[0];
        // a match of the alliance cup is played at once, while a friendly lasts some minutes
        ChangeWorld(() => World.ClubMatches.Arrange(Friendlies.Kind, OwnClub, other, World.Now));
        TestServer.Advance(TimeSpan.FromMinutes(1));
        ChangeWorld(() => World.ClubMatches.Arrange(AllianceCup.Kind, OwnClub, other, World.Now));
        TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(AllianceCup.Kind, MatchCards.LastMatchOf(OwnClub, World)!.Kind);

        TestServer.Advance(TimeSpan.FromMinutes(5));

        Assert.Equal(Friendlies.Kind, MatchCards.LastMatchOf(OwnClub, World)!.Kind);
    }

    [Fact]
    public void Friends_are_notified_while_their_clubs_play_each_other()
    {
        var own = Manager;
        var match = World
            .MatchesOf(own.ClubId)
            .Where(match => match.Status == MatchStatus.Future)
            .MinBy(match => match.StartsAt)!;
        var friend = World.ManagerOf(match.OpponentOf(own.ClubId));
        ChangeWorld(() =>
        {
            World.Managers.Edit(friend).IsComputer = false;
            World.Friendships.Follow(own, friend);
            World.Friendships.Follow(friend, own);
        });

        while (match.Status == MatchStatus.Future)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        foreach (var manager in new[] { own, friend })
            Assert.InRange(GetNotices(manager).First().UrgentUntil, World.Now, match.EndsAt);

        while (match.Status == MatchStatus.Live)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Empty(GetNotices(own));
        ChangeWorld(() => World.Managers.Edit(friend).IsComputer = true);

        IEnumerable<Notice> GetNotices(Manager manager) =>
            World
                .Notices.NoticesOf(manager)
                .Where(notice => notice.Page == PageNames.Match && notice.PageId == match.Id);
    }

    /// <summary>A game that joins later applies only the events that it hasn't loaded with the match.</summary>
    /// <param name="innings">The innings in which the game joins.</param>
    /// <param name="eventsBefore">The number of events in this innings until then.</param>
    [Theory]
    [InlineData(1, 60)]
    [InlineData(2, 1)]
    [InlineData(2, 60)]
    public void Game_that_joins_a_live_match_gets_the_servers_scorecard(int innings, int eventsBefore)
    {
        var match = WaitForResult();
        var whole = Game.Send(ApiHelper.GetMatch(match.Id)).Match;
        int start = whole.Events.FindIndex(step => step.InningsNumber == innings && step.EventType == "pre_innings");
        int loadedEvents = start + eventsBefore;

        var joined = Game.Send(ApiHelper.GetMatch(match.Id, loadedEvents)).Match;
        foreach (var step in whole.Events.Skip(loadedEvents))
            joined.ApplyEvent(step);

        Assert.Equal(GetScorecard(whole), GetScorecard(joined));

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

    [Fact]
    public void Renamed_club_has_its_new_name_on_all_pages_about_its_matches()
    {
        int fiveOverMatch = Player.StartMatch();
        Player.ReportResult(fiveOverMatch, Player.PlayMatch(fiveOverMatch));
        while (!HasMatch(MatchStatus.Ended) || !HasMatch(MatchStatus.Live))
            TestServer.Advance(TimeSpan.FromMinutes(1));
        string oldName = OwnClub.Name;
        AssertPagesHaveName(true);

        var response = Game.SetProfileField(ProfileField.TeamName, "Filey Foxes");

        Assert.Equal("Saved!", response.Message);
        AssertPagesHaveName(false);
        while (HasMatch(MatchStatus.Live))
            TestServer.Advance(TimeSpan.FromMinutes(1));
        AssertPagesHaveName(false);

        bool HasMatch(string status) => World.MatchesOf(OwnClub.Id).Exists(match => match.Status == status);

        void AssertPagesHaveName(bool hasOldName)
        {
            var begun = World.MatchesOf(OwnClub.Id).FindAll(match => match.Status != MatchStatus.Future);
            int opponent = begun[0].OpponentOf(OwnClub.Id);
            List<ApiResponse> pages =
            [
                Game.ExpectSuccess(ApiHelper.GetMatchSummary(fiveOverMatch)),
                Game.ExpectSuccess(ApiHelper.GetRecordsHistory(opponent)),
                .. begun.Select(match => Game.ExpectSuccess(ApiHelper.GetMatch(match.Id))),
                .. begun
                    .Where(match => match.Status == MatchStatus.Ended)
                    .Select(match => Game.ExpectSuccess(ApiHelper.GetMatchSummary(match.Id))),
            ];
            Assert.All(pages, page => Assert.Equal(hasOldName, page.EncodeToJson().Contains(oldName)));
        }
    }

    [Fact]
    public void Computer_club_that_gives_its_name_up_has_a_new_one_in_match_summaries()
    {
        int match = Player.StartMatch();
        Player.ReportResult(match, Player.PlayMatch(match));
        string oldName = World.Clubs[World.FiveOvers.Find(match)!.AwayId].Name;
        Assert.Contains(oldName, Game.ExpectSuccess(ApiHelper.GetMatchSummary(match)).EncodeToJson());

        SignUp(club: oldName);

        Assert.DoesNotContain(oldName, Game.ExpectSuccess(ApiHelper.GetMatchSummary(match)).EncodeToJson());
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

    /// <summary>If two clubs have similar shirts, the away team wears others, unless it alone has a human manager.</summary>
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
            int id = 0;
            ChangeWorld(() =>
                id = World.ClubMatches.Arrange(Friendlies.Kind, home, away, World.Now + WorldClock.Hour).Id
            );
            foreach (var game in new[] { Game, bobsGame })
                Assert.Equal(keepsShirt, game.Send(ApiHelper.GetMatch(id)).Match.AwayTeamKeepsShirt);
        }
    }

    [Fact]
    public void Match_summary_keeps_the_strengths_that_the_clubs_had_at_the_time()
    {
        var friendly = ArrangeFriendly(World.Clubs.First());
        TestServer.Advance(TimeSpan.FromMinutes(6));
        var before = Game.Send(ApiHelper.GetMatchSummary(friendly.Id)).Match;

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
    public void Friendly_is_played_and_reported_but_earns_no_money_or_kit()
    {
        var club = OwnClub;
        long money = club.Money;
        var other = World.Clubs.First();
        var friendly = ArrangeFriendly(other);

        TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(MatchStatus.Live, friendly.Status);
        Assert.Empty(World.PlayedMatches[friendly.Id].Answers);
        var shown = Game.GetDashboard().CurrentOrNextMatch;
        Assert.Equal(friendly.Id, shown.Id);
        Assert.Equal("F", shown.MatchTypeInitials);

        TestServer.Advance(TimeSpan.FromMinutes(5));
        var summary = Game.Send(ApiHelper.GetMatchSummary(friendly.Id));
        Assert.Equal(friendly.Result, summary.Match.ResultMessage);
        Assert.Equal(2, summary.TeamSummaries.Count);
        Assert.False(summary.IsPlayedForKit);
        Assert.Equal(money, club.Money);
        string news = Game.Send(ApiHelper.GetNotifications(0)).Notifications[0].Message;
        Assert.EndsWith($" {other.Name}, {GetScore(club)} v {GetScore(other)} · Friendly", news);

        // the batsmen have the same stars as on their own pages, no matter who bowled to them last or in which
        // powerplay
        Assert.All(summary.TeamSummaries.SelectMany(innings => innings.Batsmen), batsman =>
        {
            float stars = Ratings.Batting(World.Cricketers[batsman.PlayerId]);
            Assert.Equal(Rounding.ToWholeStars(stars), batsman.BattingStars);
        });

        string GetScore(Club side)
        {
            var innings = summary.TeamSummaries.First(innings => innings.TeamId == side.Id);
            return $"{innings.Total}/{innings.Wickets}";
        }
    }
}
