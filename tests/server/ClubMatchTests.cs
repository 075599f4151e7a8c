namespace Vantrel.Server.Tests;

/// <summary>Tests matches between two clubs, which the server simulates.</summary>
public sealed class ClubMatchTests : ManagerTests
{
    static string Story(IEnumerable<MatchEvent> events) =>
        string.Join('\n', events.Select(step => step.EncodeToJson()));

    [Fact]
    public void Match_can_be_replayed_ball_by_ball_after_its_players_are_deleted()
    {
        TestServer.Advance(TimeSpan.FromMinutes(16));
        var match = World.Matches.First(match => match.Status == MatchStatus.Live);
        var record = World.PlayedMatches[match.Id];
        string story = Story(record.Replay(out _));

        foreach (
            int id in new[] { match.HomeId, match.AwayId }.SelectMany(id => World.Clubs.Edit(World.Clubs[id]).PlayerIds)
        )
            World.Cricketers.Remove(World.Cricketers[id]);
        Assert.Equal(story, Story(record.Replay(out _)));
        World.Rollback();

        _ = record.Replay(out var replayed, hasCommentary: false).Count();
        var cards = World.ClubMatches.ScorecardOf(match)!;
        Assert.Equal(
            (cards.WinnerId, cards.Result, cards.Best),
            (
                replayed.WinnerTeamId,
                replayed.ResultMessage,
                (replayed.PlayerOfTheMatchId, replayed.PlayerOfTheMatchName)
            )
        );
        Assert.Equal(cards.First.EncodeToJson(), replayed.FirstInnings.EncodeToJson());
        Assert.Equal(cards.Second.EncodeToJson(), replayed.SecondInnings.EncodeToJson());
        Assert.InRange(record.EncodeToJson().Length, 500, 3000);

        record.Version--;
        Assert.Throws<InvalidOperationException>(() => record.Replay(out _));
        record.Version++;
    }

    [Fact]
    public void Finished_match_can_be_loaded_up_to_an_event_without_its_result()
    {
        TestServer.Advance(TimeSpan.FromMinutes(40));
        var match = World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Ended);
        var whole = Game.Send(ApiHelper.GetMatch(match.Id)).Match;
        var begun = Game.Send(ApiHelper.GetMatch(match.Id, 30)).Match;
        Assert.Equal(
            (MatchStatus.Live, 0, "", ""),
            (begun.Status, begun.WinnerTeamId, begun.ResultMessage, begun.PlayerOfTheMatchName)
        );
        Assert.Equal((30, 30), (begun.LoadedEventCount, begun.Events.Count));
        Assert.Equal(Story(whole.Events.Take(30)), Story(begun.Events));
        Assert.Equal(begun.Events[^1].Total, begun.FirstInnings.TotalRuns);
        Assert.Equal(0, begun.SecondInnings.TotalBalls);
    }

    [Fact]
    public void Home_shows_the_match_that_ended_last_rather_than_the_one_that_began_last()
    {
        var other = World.ComputerClubs.Find(1, stars: 1.5f)[0];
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
            Assert.InRange(Calls(manager).First().UrgentUntil, World.Now, match.EndsAt);
        while (match.Status == MatchStatus.Live)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Empty(Calls(own));
        ChangeWorld(() => World.Managers.Edit(friend).IsComputer = true);

        IEnumerable<Notice> Calls(Manager manager) =>
            World.Notices.Of(manager).Where(notice => notice.Page == PageNames.Match && notice.PageId == match.Id);
    }

    [Theory]
    [InlineData(1, 60)]
    [InlineData(2, 1)]
    [InlineData(2, 60)]
    public void Game_that_joins_a_live_match_gets_the_servers_scorecard(int innings, int after)
    {
        TestServer.Advance(TimeSpan.FromMinutes(40));
        var match = World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Ended);
        var whole = Game.Send(ApiHelper.GetMatch(match.Id)).Match;
        int joined =
            whole.Events.FindIndex(step => step.InningsNumber == innings && step.EventType == "pre_innings") + after;
        var seen = Game.Send(ApiHelper.GetMatch(match.Id, joined)).Match;
        foreach (var step in whole.Events.Skip(joined))
            seen.ApplyEvent(step);

        Assert.Equal(Cards(whole), Cards(seen));

        // the scorecards as text, without the values that only the server knows
        string Cards(Match match)
        {
            var cards = innings == 1 ? match.FirstInnings : match.SecondInnings;
            cards.PowerplayScore = "";
            cards.HasTakenPowerplay = false;
            foreach (var bowler in cards.BowlingScoreCard)
            {
                bowler.OversBowled = 0;
                bowler.LastOver = 0;
            }
            return cards.EncodeToJson();
        }
    }

    [Fact]
    public void Renamed_club_has_its_new_name_on_all_pages_about_its_matches()
    {
        int ownMatch = Player.StartMatch();
        Player.ReportResult(ownMatch, Player.PlayMatch(ownMatch));
        while (!Has(MatchStatus.Ended) || !Has(MatchStatus.Live))
            TestServer.Advance(TimeSpan.FromMinutes(1));
        string before = OwnClub.Name;
        Assert.Equal("Saved!", Game.SetProfileField(ProfileField.TeamName, "Filey Foxes").Message);

        CheckPages();
        while (Has(MatchStatus.Live))
            TestServer.Advance(TimeSpan.FromMinutes(1));
        CheckPages();

        // a new manager takes over the name of a computer club, which then gets a different name
        before = World.Clubs[World.FiveOvers.Find(ownMatch)!.AwayId].Name;
        SignUp(club: before);
        Check(Game.Send(ApiHelper.GetMatchSummary(ownMatch)));

        bool Has(string status) => World.MatchesOf(OwnClub.Id).Exists(match => match.Status == status);

        void CheckPages()
        {
            Check(Game.Send(ApiHelper.GetMatchSummary(ownMatch)));
            Check(Game.Send(ApiHelper.GetRecordsHistory(World.MatchesOf(OwnClub.Id)[0].OpponentOf(OwnClub.Id))));
            foreach (var match in World.MatchesOf(OwnClub.Id).Where(match => match.Status != MatchStatus.Future))
            {
                Check(Game.Send(ApiHelper.GetMatch(match.Id)));
                if (match.Status == MatchStatus.Ended)
                    Check(Game.Send(ApiHelper.GetMatchSummary(match.Id)));
            }
        }

        void Check(ApiResponse page)
        {
            Assert.Equal(ResponseStatus.Success, page.Status);
            Assert.DoesNotContain(before, page.EncodeToJson());
        }
    }

    /// <summary>The rules can change during a match if the server is updated.</summary>
    [Fact]
    public void Live_match_that_began_under_older_rules_is_simulated_again()
    {
        TestServer.Advance(TimeSpan.FromMinutes(16));
        var match = World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Live);
        World.PlayedMatches.Edit(World.PlayedMatches[match.Id]).Version--;
        World.Commit();
        var shown = Game.Send(ApiHelper.GetMatch(match.Id)).Match;
        Assert.Equal((MatchStatus.Live, true), (shown.Status, shown.HomeTeamBattingStrength > 0));
        Assert.False(World.PlayedMatches[match.Id].IsOutdated);
    }

    [Fact]
    public void Clubs_keep_their_head_to_head_record_when_old_matches_are_deleted()
    {
        TestServer.Advance(TimeSpan.FromMinutes(40));
        var club = OwnClub;
        var rival = World.Clubs[
            World.MatchesOf(club.Id).First(match => match.Status == MatchStatus.Ended).OpponentOf(club.Id)
        ];
        string before = Met();
        World.ClubMatches.RemoveBefore(World.Calendar.Season + 1);
        World.Commit();
        Assert.DoesNotContain(World.MatchesOf(club.Id), match => match.Status == MatchStatus.Ended);
        Assert.Equal(before, Met());

        string Met() => Game.Send(ApiHelper.GetTeamPage(rival.Id)).HeadToHead!.EncodeToJson();
    }

    [Fact]
    public void Both_managers_see_the_same_shirts_and_keep_theirs_against_computer_clubs()
    {
        var club = OwnClub;
        var computers = SimilarClub;
        var friend = SignUp();
        var other = World.Clubs[FindManager("Bob Ray").ClubId];
        Assert.Equal([false, false], Seen(club, other));
        Assert.Equal([false, false], Seen(other, club));
        Assert.Equal([true, true], Seen(computers, club));

        bool[] Seen(Club home, Club away)
        {
            int id = 0;
            ChangeWorld(() =>
                id = World.ClubMatches.Arrange(Friendlies.Kind, home, away, World.Now + WorldClock.Hour).Id
            );
            return
            [
                .. new[] { Game, friend }.Select(game => game.Send(ApiHelper.GetMatch(id)).Match.AwayTeamKeepsShirt),
            ];
        }
    }

    [Fact]
    public void Match_summary_keeps_the_strengths_that_the_clubs_had_at_the_time()
    {
        var club = OwnClub;
        var other = World.Clubs.First();
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, club, other, World.Now + WorldClock.Hour);
        World.Commit();
        TestServer.Advance(TimeSpan.FromMinutes(6));
        var before = Strengths();
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(club))
                World.Cricketers.Edit(player).ScaleSkills(.1f);
        });
        Assert.Equal(before, Strengths());

        (float, float) Strengths()
        {
            var match = Game.Send(ApiHelper.GetMatchSummary(friendly.Id)).Match;
            return (match.HomeTeamBattingStrength, match.HomeTeamBowlingStrength);
        }
    }

    [Fact]
    public void Friendly_is_played_and_reported_but_earns_no_money_or_kit()
    {
        var club = OwnClub;
        var other = World.Clubs.First();
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, club, other, World.Now + WorldClock.Hour);
        World.Commit();
        long money = club.Money;
        TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(
            (friendly.Id, "F"),
            (Game.GetDashboard().CurrentOrNextMatch.Id, Game.GetDashboard().CurrentOrNextMatch.MatchTypeInitials)
        );
        Assert.Equal((MatchStatus.Live, 0), (friendly.Status, World.PlayedMatches[friendly.Id].Answers.Length));
        TestServer.Advance(TimeSpan.FromMinutes(5));

        var summary = Game.Send(ApiHelper.GetMatchSummary(friendly.Id));
        Assert.Equal(
            (friendly.Result, false, 2),
            (summary.Match.ResultMessage, summary.IsPlayedForKit, summary.TeamSummaries.Count)
        );
        // the batsmen have the same stars as on their own pages, no matter who bowled to them last or in which
        // powerplay
        Assert.All(summary.TeamSummaries.SelectMany(innings => innings.Batsmen), batsman =>
            Assert.Equal(Rounding.WholeStars(Ratings.Batting(World.Cricketers[batsman.PlayerId])), batsman.BattingStars)
        );
        string news = Game.Send(ApiHelper.GetNotifications(0)).Notifications[0].Message;
        Assert.EndsWith($" {other.Name}, {Score(club)} v {Score(other)} · Friendly", news);
        Assert.Equal(money, club.Money);

        string Score(Club side)
        {
            var innings = summary.TeamSummaries.First(innings => innings.TeamId == side.Id);
            return $"{innings.Total}/{innings.Wickets}";
        }
    }
}
