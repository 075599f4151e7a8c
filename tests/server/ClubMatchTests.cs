namespace Vantrel.Server.Tests;

/// <summary>Matches that the server plays between two clubs.</summary>
public sealed class ClubMatchTests : ManagerTests
{
    static string Story(IEnumerable<MatchEvent> events) => string.Join('\n', events.Select(step => step.EncodeToJson()));

    [Fact]
    public void Each_can_be_seen_ball_by_ball_whatever_has_become_of_its_players()
    {
        Ground.Play(TimeSpan.FromMinutes(16));
        var match = World.Matches.First(match => match.Status == MatchStatus.Live);
        var kept = World.PlayedMatches[match.Id];
        string story = Story(kept.Play(out _));

        foreach (int id in new[] { match.HomeId, match.AwayId }.SelectMany(id => World.Clubs.Change(World.Clubs[id]).PlayerIds))
            World.Cricketers.Remove(World.Cricketers[id]);
        Assert.Equal(story, Story(kept.Play(out _)));
        World.Undo();

        _ = kept.Play(out var again, isTold: false).Count();
        var cards = World.ClubMatches.CardsOf(match)!;
        Assert.Equal((cards.WinnerId, cards.Result, cards.Best), (again.WinnerTeamId, again.ResultMessage, (again.MomId, again.MomName)));
        Assert.Equal(cards.First.EncodeToJson(), again.FirstInnings.EncodeToJson());
        Assert.Equal(cards.Second.EncodeToJson(), again.SecondInnings.EncodeToJson());
        Assert.InRange(kept.EncodeToJson().Length, 500, 3000);

        kept.Version--;
        Assert.Throws<InvalidOperationException>(() => kept.Play(out _));
        kept.Version++;
    }

    [Fact]
    public void One_that_is_over_is_told_once_more_without_its_end()
    {
        Ground.Play(TimeSpan.FromMinutes(40));
        var match = World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Ended);
        var whole = Game.Ask(ApiHelper.MatchView(match.Id)).Match;
        var begun = Game.Ask(ApiHelper.MatchView(match.Id, 30)).Match;
        Assert.Equal((MatchStatus.Live, 0, "", ""), (begun.Status, begun.WinnerTeamId, begun.ResultMessage, begun.MomName));
        Assert.Equal((30, 30), (begun.LoadedTillTimestamp, begun.Events.Count));
        Assert.Equal(Story(whole.Events.Take(30)), Story(begun.Events));
        Assert.Equal(begun.Events[^1].Total, begun.FirstInnings.TotalRuns);
        Assert.Equal(0, begun.SecondInnings.TotalBalls);
    }

    [Fact]
    public void Home_tells_of_the_one_that_has_ended_last_and_not_of_one_that_was_over_at_once_meanwhile()
    {
        var other = World.ComputerClubs.Find(1, stars: 1.5f)[0];
        Change(() => World.ClubMatches.Arrange(Friendlies.Kind, Own, other, World.Now));
        Ground.Play(TimeSpan.FromMinutes(1));
        Change(() => World.ClubMatches.Arrange(AllianceCup.Kind, Own, other, World.Now));
        Ground.Play(TimeSpan.FromMinutes(1));
        Assert.Equal(AllianceCup.Kind, MatchCards.Last(Own, World)!.Kind);
        Ground.Play(TimeSpan.FromMinutes(5));
        Assert.Equal(Friendlies.Kind, MatchCards.Last(Own, World)!.Kind);
    }

    [Fact]
    public void Friends_are_called_to_watch_the_one_in_which_they_meet()
    {
        var own = Manager;
        var match = World.MatchesOf(own.ClubId).Where(match => match.Status == MatchStatus.Future).MinBy(match => match.StartsAt)!;
        var friend = World.ManagerOf(match.OpponentOf(own.ClubId));
        Change(() =>
        {
            World.Managers.Change(friend).IsComputer = false;
            World.Friendships.Follow(own, friend);
            World.Friendships.Follow(friend, own);
        });
        while (match.Status == MatchStatus.Future) Ground.Play(TimeSpan.FromMinutes(1));
        foreach (var manager in new[] { own, friend })
            Assert.InRange(Calls(manager).First().UrgentUntil, World.Now, match.EndsAt);
        while (match.Status == MatchStatus.Live) Ground.Play(TimeSpan.FromMinutes(1));
        Assert.Empty(Calls(own));
        Change(() => World.Managers.Change(friend).IsComputer = true);

        IEnumerable<Notice> Calls(Manager manager) => World.Notices.Of(manager).Where(notice => notice.Page == PageNames.Match && notice.PageId == match.Id);
    }

    [Theory]
    [InlineData(1, 60)]
    [InlineData(2, 1)]
    [InlineData(2, 60)]
    public void Who_joins_one_that_is_on_fills_the_same_cards_as_the_server(int innings, int after)
    {
        Ground.Play(TimeSpan.FromMinutes(40));
        var match = World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Ended);
        var whole = Game.Ask(ApiHelper.MatchView(match.Id)).Match;
        int joined = whole.Events.FindIndex(step => step.Inning == innings && step.EventType == "pre_innings") + after;
        var seen = Game.Ask(ApiHelper.MatchView(match.Id, joined)).Match;
        foreach (var step in whole.Events.Skip(joined)) seen.Enter(step);

        Assert.Equal(Cards(whole), Cards(seen));

        // some is only known to whoever decides the match
        string Cards(Match match)
        {
            var cards = innings == 1 ? match.FirstInnings : match.SecondInnings;
            (cards.PowerplayString, cards.HasTakenPowerplay) = ("", false);
            foreach (var bowler in cards.BowlingScoreCard) (bowler.OversBowled, bowler.BowlingPosition) = (0, 0);
            return cards.EncodeToJson();
        }
    }

    [Fact]
    public void A_club_with_a_new_name_is_called_by_it_wherever_its_matches_are_told()
    {
        int ownMatch = Player.Start();
        Player.Report(ownMatch, Player.Play(ownMatch));
        while (!Has(MatchStatus.Ended) || !Has(MatchStatus.Live)) Ground.Play(TimeSpan.FromMinutes(1));
        string before = Own.Name;
        Assert.Equal("Saved!", Game.Set(ProfileField.TeamName, "Filey Foxes").Message);

        CheckPages();
        while (Has(MatchStatus.Live)) Ground.Play(TimeSpan.FromMinutes(1));
        CheckPages();

        // a computer's club gives its name to a newcomer's
        before = World.Clubs[World.FiveOvers.Find(ownMatch)!.AwayId].Name;
        SignUp(club: before);
        Check(Game.Ask(ApiHelper.MatchSummaryData(ownMatch)));

        bool Has(string status) => World.MatchesOf(Own.Id).Exists(match => match.Status == status);

        void CheckPages()
        {
            Check(Game.Ask(ApiHelper.MatchSummaryData(ownMatch)));
            Check(Game.Ask(ApiHelper.GetTeamRecords(World.MatchesOf(Own.Id)[0].OpponentOf(Own.Id))));
            foreach (var match in World.MatchesOf(Own.Id).Where(match => match.Status != MatchStatus.Future))
            {
                Check(Game.Ask(ApiHelper.MatchView(match.Id)));
                if (match.Status == MatchStatus.Ended) Check(Game.Ask(ApiHelper.MatchSummaryData(match.Id)));
            }
        }

        void Check(ResponseDataModel page)
        {
            Assert.Equal(AnswerStatus.Success, page.Status);
            Assert.DoesNotContain(before, page.EncodeToJson());
        }
    }

    /// <summary>A new version of the game finds a match going on.</summary>
    [Fact]
    public void A_match_that_was_begun_by_other_rules_is_played_anew()
    {
        Ground.Play(TimeSpan.FromMinutes(16));
        var match = World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Live);
        World.PlayedMatches.Change(World.PlayedMatches[match.Id]).Version--;
        World.Commit();
        var shown = Game.Ask(ApiHelper.MatchView(match.Id)).Match;
        Assert.Equal((MatchStatus.Live, true), (shown.Status, shown.HomeTeamBattingStrength > 0));
        Assert.False(World.PlayedMatches[match.Id].IsOutdated);
    }

    [Fact]
    public void Clubs_remember_whom_they_have_met_when_the_matches_are_forgotten()
    {
        Ground.Play(TimeSpan.FromMinutes(40));
        var club = Own;
        var rival = World.Clubs[World.MatchesOf(club.Id).First(match => match.Status == MatchStatus.Ended).OpponentOf(club.Id)];
        string before = Met();
        World.ClubMatches.ForgetBefore(World.Calendar.Season + 1);
        World.Commit();
        Assert.DoesNotContain(World.MatchesOf(club.Id), match => match.Status == MatchStatus.Ended);
        Assert.Equal(before, Met());

        string Met() => Game.Ask(ApiHelper.TeamPageUrl(rival.Id)).HeadToHead!.EncodeToJson();
    }

    [Fact]
    public void Everybody_sees_a_side_in_the_same_shirt_and_a_persons_club_keeps_its_own()
    {
        var (club, computers) = (Own, Equal);
        var friend = SignUp();
        var other = World.Clubs[Person("Bob Ray").ClubId];
        Assert.Equal([false, false], Seen(club, other));
        Assert.Equal([false, false], Seen(other, club));
        Assert.Equal([true, true], Seen(computers, club));

        bool[] Seen(Club home, Club away)
        {
            int id = 0;
            Change(() => id = World.ClubMatches.Arrange(Friendlies.Kind, home, away, World.Now + WorldClock.Hour).Id);
            return [.. new[] { Game, friend }.Select(game => game.Ask(ApiHelper.MatchView(id)).Match.AwayTeamKeepsShirt)];
        }
    }

    [Fact]
    public void A_result_is_explained_by_those_who_played_whatever_has_become_of_them()
    {
        var (club, other) = (Own, World.Clubs.First());
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, club, other, World.Now + WorldClock.Hour);
        World.Commit();
        Ground.Play(TimeSpan.FromMinutes(6));
        var told = Strengths();
        Change(() =>
        {
            foreach (var player in World.PlayersOf(club)) World.Cricketers.Change(player).ScaleSkills(.1f);
        });
        Assert.Equal(told, Strengths());

        (float, float) Strengths()
        {
            var match = Game.Ask(ApiHelper.MatchSummaryData(friendly.Id)).Match;
            return (match.HomeTeamBattingStrength, match.HomeTeamBowlingStrength);
        }
    }

    [Fact]
    public void A_friendly_is_played_and_told_but_counts_for_nothing()
    {
        var (club, other) = (Own, World.Clubs.First());
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, club, other, World.Now + WorldClock.Hour);
        World.Commit();
        long money = club.Money;
        Ground.Play(TimeSpan.FromMinutes(1));
        Assert.Equal((friendly.Id, "F"), (Game.Dashboard().CurrentlyPlayingMatch.Id, Game.Dashboard().CurrentlyPlayingMatch.MatchTypeInitials));
        Assert.Equal((MatchStatus.Live, 0), (friendly.Status, World.PlayedMatches[friendly.Id].Answers.Length));
        Ground.Play(TimeSpan.FromMinutes(5));

        var summary = Game.Ask(ApiHelper.MatchSummaryData(friendly.Id));
        Assert.Equal((friendly.Result, false, 2), (summary.Match.ResultMessage, summary.IsThisMatchEligibleForChestReward, summary.MatchSummary.Count));
        // they are as good as on their own pages, whoever bowled to them last and in whichever powerplay
        Assert.All(summary.MatchSummary.SelectMany(innings => innings.Batsmen),
            batsman => Assert.Equal(Rounding.WholeStars(Ratings.Batting(World.Cricketers[batsman.PlayerId])), batsman.BatPower));
        string news = Game.Ask(ApiHelper.NotificationUrl(0)).Notifications[0].Message;
        Assert.EndsWith($" {other.Name}, {Score(club)} v {Score(other)} · Friendly", news);
        Assert.Equal(money, club.Money);

        string Score(Club side)
        {
            var innings = summary.MatchSummary.First(innings => innings.TeamId == side.Id);
            return $"{innings.Total}/{innings.Wickets}";
        }
    }
}
