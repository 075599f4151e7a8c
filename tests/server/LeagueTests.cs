namespace Vantrel.Server.Tests;

/// <summary>Tests how clubs join leagues, rise through them, and get news about them.</summary>
public sealed partial class LeagueTests : ManagerTests
{
    Club Club => OwnClub;

    /// <summary>
    /// Moves the club from the qualifiers to a league of the lowest division, and returns that league.
    /// </summary>
    ClubLeague LeaveQualifiers()
    {
        var league = World.Pyramid.LeaguesOf(Pyramid.Divisions)[2];
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[4].ClubId]);
        World.Commit();
        return league;
    }

    void AdvanceMinutes(double minutes) => TestServer.Advance(TimeSpan.FromMinutes(minutes));

    /// <param name="place">The club's new place in the table of its league, from 1.</param>
    void MoveClubTo(int place)
    {
        var league = World.Leagues.Edit(World.Leagues[Club.LeagueId]);
        var standing = league.StandingOf(Club.Id);
        league.Table.Remove(standing);
        league.Table.Insert(place - 1, standing);
        World.Commit();
    }

    List<NewsPopup> GetPopups(string kind) =>
        Game.Send(ApiHelper.GetPopups()).PopupList.FindAll(popup => popup.Type == kind);

    [Fact]
    public void New_clubs_are_grouped_in_leagues_of_eight()
    {
        for (ulong i = 1; i <= 9; i++)
        {
            var game = SignUp($"Ann {i}", $"Team {i}", i);
            Assert.Equal(ResponseStatus.LeagueNotReady, game.Send(ApiHelper.JoinFirstLeague(false)).Status);

            var league = game.JoinLeague().League;

            Assert.Equal(league.Id, game.Send(ApiHelper.JoinFirstLeague(false)).AssignedLeagueId);
            Assert.Equal(8, league.Table.Count);
            Assert.Equal(1, league.LeagueLevel);
        }

        // these nine clubs and the one that every test begins with fill one league, and begin another
        var humanClubCounts = World
            .Leagues.Where(league => league.IsOfNewcomers)
            .Select(league => league.Table.Count(standing => World.IsHumanClub(standing.ClubId)));
        Assert.Equal([8, 2], humanClubCounts);
    }

    [Fact]
    public void New_clubs_first_league_opponent_is_one_of_the_two_strongest()
    {
        var firstMatch = World
            .MatchesOf(Club.Id)
            .Where(match => match.LeagueId == Club.LeagueId)
            .MinBy(match => match.Round)!;
        var strongestIds = World
            .Leagues[Club.LeagueId]
            .Table.Select(standing => standing.ClubId)
            .Where(id => id != Club.Id)
            .OrderByDescending(id => Strength.Of(World.Clubs[id], World).Total)
            .Take(2);
        Assert.Contains(firstMatch.OpponentOf(Club.Id), strongestIds);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void New_manager_is_notified_of_only_the_first_league_match(bool opensHomePage)
    {
        var firstMatch = AdvanceToStartOf(round: 0);
        var notice = World.Notices.FindLatestUrgent(Manager)!;
        Assert.Equal(PageNames.Match, notice.Page);
        Assert.Equal(firstMatch.Id, notice.PageId);

        // either page shows the match, so the notice is no longer needed
        if (opensHomePage)
            Game.GetDashboard();
        else
            Game.Send(ApiHelper.GetMatch(firstMatch.Id));
        Assert.Null(World.Notices.FindLatestUrgent(Manager));

        AdvanceToStartOf(round: 1);
        Assert.Null(World.Notices.FindLatestUrgent(Manager));

        ClubMatch AdvanceToStartOf(int round)
        {
            var match = World
                .MatchesOf(Club.Id)
                .Single(match => match.LeagueId == Club.LeagueId && match.Round == round);
            while (match.Status == MatchStatus.Future)
                AdvanceMinutes(.5);
            return match;
        }
    }

    [Fact]
    public void League_preview_lists_the_clubs_that_a_new_manager_would_meet()
    {
        var game = SignUp(club: "York Rams");

        var preview = GetPreview();
        Assert.Equal(8, preview.Count);
        Assert.Equal("York Rams", preview[0].TeamName);
        Assert.Equal(preview.Select(club => club.TeamId), GetPreview().Select(club => club.TeamId));
        Assert.Null(game.GetDashboard().Team.League);

        var table = game.JoinLeague().League.Table;
        Assert.Equal(preview.Select(club => club.TeamId).Order(), table.Select(club => club.TeamId).Order());

        List<LeagueStanding> GetPreview() => game.Send(ApiHelper.GetQualifierLeaguePage(0)).League.Table;
    }

    [Fact]
    public void New_club_is_the_only_one_with_its_crest()
    {
        ChangeWorld(() =>
        {
            foreach (var club in World.Clubs.Where(club => !World.IsHumanClub(club.Id)))
                World.Clubs.Edit(club).Logo = "logo_5";
        });
        var newClub = GameClient.CreateClubData("Bob Ray", "York Rams", seed: 2);
        newClub.FoundingDetails.LogoNumber = "5";

        var game = new GameClient { ServerUrl = Game.ServerUrl };
        game.SignUp(newClub);
        Assert.Equal("York Rams", Assert.Single(World.Clubs, club => club.Logo == "logo_5").Name);

        var table = game.JoinLeague().League.Table;
        Assert.Equal("logo_5", table.Single(club => club.TeamName == "York Rams").ClubLogoUrl);
        Assert.Equal(8, table.DistinctBy(club => club.ClubLogoUrl).Count());
    }

    /// <summary>
    /// The first club of a qualifier league is promoted, and the last one tries again in the same division.
    /// </summary>
    [Fact]
    public void New_club_rises_through_the_qualifiers_into_Division_VII()
    {
        foreach (
            var (level, division, isPromoted) in new[] { (1, 9, false), (1, 9, true), (2, 8, false), (3, 8, true) }
        )
        {
            var league = World.Leagues[Club.LeagueId];
            Assert.Equal(level, league.Level);
            Assert.Equal(division, league.Division);

            while (!league.IsOver)
                AdvanceMinutes(1);
            double averageFitness = Club.PlayerIds.Average(id => World.Cricketers[id].Fitness);
            Assert.True(averageFitness > 2500, "The league has worn them out");
            MoveClubTo(isPromoted ? 1 : league.Table.Count);
            while (Club.LeagueId == league.Id || Club.LeagueId == 0)
                AdvanceMinutes(1);

            // clubs are promoted together. A promoted club doesn't meet those that stayed behind, and a club that
            // stayed behind doesn't meet the promoted ones
            int promotedCount = ClubRules.GetPromotedCount(level);
            var separated = isPromoted ? league.Table.Skip(promotedCount) : league.Table.Take(promotedCount);
            var newTable = World.Leagues[Club.LeagueId].Table;
            Assert.Empty(separated.Select(club => club.ClubId).Intersect(newTable.Select(club => club.ClubId)));
        }
        Assert.Equal(7, World.Leagues[Club.LeagueId].Division);
        Assert.False(Game.Send(ApiHelper.SkipLevelUpFeedback()).CurrentUserData.LeagueQualificationPending);
        Assert.True(Game.GetDashboard().HasJoinedLeagueInMidSeason);

        var news = GetPopups(PopupKind.LeagueChange).ConvertAll(popup => popup.LeagueOutcome);
        Assert.Equal(
            ["Another try", "Welcome to Division VIII", "Another try", "Welcome to Division VII"],
            news.Select(outcome => outcome.Heading)
        );
        Assert.Equal(
            [false, true, false, true],
            news.Select(outcome => outcome is { HasContents: true, Money: > 0, Reputation: > 0 })
        );
    }

    [Fact]
    public void Training_page_allows_for_playoffs_after_the_last_regular_round()
    {
        var league = LeaveQualifiers();
        ChangeWorld(() => World.Managers.Edit(Manager).Training.HasBegun = true);

        AdvanceToMiddleOf(league.Rounds - 1);
        Assert.StartsWith("If we go through", GetReasonNotToTrain());

        AdvanceToMiddleOf(league.AllRounds - 1);
        Assert.StartsWith("There's no match to train for until next season", GetReasonNotToTrain());

        void AdvanceToMiddleOf(int round)
        {
            while (league.RoundsPlayed < round || !league.IsRoundInProgress)
                AdvanceMinutes(1);
        }

        string? GetReasonNotToTrain() => Game.Send(ApiHelper.GetTrainingPage()).GetErrorMessage();
    }

    [Fact]
    public void Club_that_stays_in_its_division_gets_one_notice_about_the_season()
    {
        LeaveQualifiers();
        Game.GetDashboard();

        ChangeWorld(World.Seasons.Run);

        var notice = Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.Page == PageNames.League);
        Assert.Equal("The season is over: we came 5th in League VII.3. We stay in this division.", notice.Message);
        var news = Assert.Single(GetPopups(PopupKind.LeagueChange)).LeagueOutcome;
        Assert.Equal("Still in Division VII", news.Heading);
        Assert.Equal("div_7_1", news.TrophyName);
        Assert.Equal(0, news.Money);
    }

    [Theory]
    [InlineData(1, true, "We came 1st and won the cup. Next time we want both again!")]
    [InlineData(2, true, "We came 2nd and won the cup. Next time we want to come first, too!")]
    [InlineData(1, false, "We came 1st. Next time we want the cup!")]
    public void First_division_season_news_names_the_trophies_left_to_win(int place, bool hasWonCup, string text)
    {
        FinishFirstDivision(place, hasWonCup);

        // a manager who has been away for two seasons is told only about the second
        for (int season = 0; season < 2; season++)
            ChangeWorld(() => World.LeagueNews.NotifyStaying(Club));

        var popup = Assert.Single(GetPopups(PopupKind.LeagueChange));
        Assert.Contains(text, popup.LeagueOutcome.EncodeToJson());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Home_page_and_league_table_show_who_has_won_the_cup(bool hasWonCup)
    {
        FinishFirstDivision(place: 1, hasWonCup);

        Assert.Equal(hasWonCup, Game.GetDashboard().NoMatchText.StartsWith("The cup is ours!"));
        var table = Game.Send(ApiHelper.GetLeaguePage("0")).League.Table;
        Assert.Equal(hasWonCup, table[0].HasWonPlayoffs);
    }

    /// <summary>
    /// Moves the club to the first division, where it has just played the last match of the season, the cup final.
    /// </summary>
    void FinishFirstDivision(int place, bool hasWonCup)
    {
        var league = World.Leagues.Edit(World.Pyramid.LeaguesOf(1)[0]);
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[place - 1].ClubId]);
        league.RoundsPlayed = league.AllRounds;
        foreach (var plannedMatch in World.MatchesOf(Club.Id).ToList())
            World.Matches.Remove(plannedMatch);
        int opponentId = league.Table.First(standing => standing.ClubId != Club.Id).ClubId;
        for (int i = 0; i <= Playoffs.Final; i++)
            World.Matches.Add(
                new()
                {
                    LeagueId = league.Id,
                    Season = league.Season,
                    Round = league.Rounds + i,
                    Status = MatchStatus.Ended,
                    HomeId = Club.Id,
                    AwayId = opponentId,
                    WinnerId = hasWonCup ? Club.Id : opponentId,
                }
            );
        World.Commit();
    }

    [Fact]
    public void Last_round_tells_the_manager_what_the_final_place_means()
    {
        // the club is last in Division VI, too far behind the others to catch up in the last round
        var league = World.Leagues.Edit(World.Pyramid.LeaguesOf(6)[0]);
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[^1].ClubId]);
        foreach (var standing in league.Table.Where(standing => standing.ClubId != Club.Id))
            standing.Won = 9;
        league.RoundsPlayed = league.Rounds - 1;
        league.StartsAt = World.Now - (league.Rounds - 1) * WorldClock.Day;
        World.Commit();

        AdvanceMinutes(6);

        Assert.Equal(league.Rounds, league.RoundsPlayed);
        var lastMatch = World.MatchesOf(Club.Id).Last(match => match.Status == MatchStatus.Ended);
        var summary = Game.Send(ApiHelper.GetMatchSummary(lastMatch.Id));
        Assert.Contains("go down", summary.Match.Consequence);
        var notice = Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.PageId == lastMatch.Id);
        Assert.EndsWith(" · Round 18: we go down", notice.Message);
    }

    [Theory]
    [InlineData(1, "go up, and play for the cup")]
    [InlineData(4, "are in the playoffs")]
    [InlineData(6, "stay in Division VI")]
    [InlineData(7, "go down")]
    public void Final_place_decides_who_goes_up_or_down(int place, string meaning)
    {
        var league = World.Pyramid.LeaguesOf(6)[0];
        Assert.Equal(meaning, World.FinalPlaces.MeaningFor(league.Table[place - 1].ClubId, league));
    }

    [Theory]
    [InlineData(2, "Going up!")]
    [InlineData(3, "We made the playoffs")]
    public void Home_page_and_league_table_show_promotion_after_the_playoffs(int place, string outlook)
    {
        var league = World.Leagues.Edit(LeaveQualifiers());
        league.RoundsPlayed = league.AllRounds;
        foreach (var standing in league.Table)
            standing.Played = league.Rounds;
        MoveClubTo(place);

        Assert.Equal(outlook, Game.GetDashboard().LeagueOutlook.StatusText);
        var table = Game.Send(ApiHelper.GetLeaguePage("0")).League.Table;
        var zones = LeagueZones.OfDivision(league.Division);
        Assert.Equal(outlook, LeagueZones.DescribeOutlook(table[place - 1], table, zones));
    }

    [Fact]
    public void Only_the_latest_unseen_league_result_is_shown_in_a_popup()
    {
        LeaveQualifiers();
        var lastMatch = PlayRounds(2);

        var popup = Assert.Single(GetPopups(PopupKind.LeagueResult));
        Assert.Equal(lastMatch.Id, popup.LeagueMatchResultData.Match.Id);

        ChangeWorld(() => World.Matches.Remove(lastMatch));
        Assert.Empty(GetPopups(PopupKind.LeagueResult));
    }

    [Fact]
    public void League_result_shows_the_clubs_place_until_the_next_season_begins()
    {
        var league = LeaveQualifiers();
        PlayRounds(1);
        Assert.InRange(GetShownPlace(), 1, 10);

        ChangeWorld(() => World.Leagues.Edit(league).Season++);
        Assert.Equal(0, GetShownPlace());

        int GetShownPlace() => GetPopups(PopupKind.LeagueResult).Single().LeagueMatchResultData.LeaguePosition;
    }

    [Fact]
    public void Inbox_keeps_only_the_latest_five_league_results()
    {
        var league = LeaveQualifiers();
        var match = PlayRounds(1);

        ChangeWorld(() =>
        {
            for (int i = 0; i < 30; i++)
                World.LeagueNews.NotifyOfResult(Club, league, match);
        });

        Assert.Equal(5, World.Notices.NoticesOf(Manager).Count(notice => notice.Page == PageNames.MatchSummary));
    }

    [Fact]
    public void Cup_winner_is_announced_to_the_manager_and_in_the_leagues_chat()
    {
        var league = LeaveQualifiers();
        PlayRounds(1);

        ChangeWorld(() => World.LeagueNews.RewardCupWinner(Club, league));

        // the popup about the latest result doesn't replace the one about the cup
        Assert.Single(GetPopups(PopupKind.LeagueResult));
        Assert.Contains("VII.3", Assert.Single(GetPopups(PopupKind.LeagueCupWon)).Message);
        var chat = Game.Send(ApiHelper.GetChat(league.ChatBox, 0)).Messages;
        Assert.StartsWith($"{Club.Name} have won the League", chat.First(message => message.IsNews).Message);
    }

    /// <summary>Plays the first rounds of the season, and returns the club's latest match.</summary>
    ClubMatch PlayRounds(int rounds)
    {
        var league = World.Leagues[Club.LeagueId];
        while (league.RoundsPlayed < rounds)
            AdvanceMinutes(1);
        return World.Matches.Last(match => match.Has(Club.Id) && match.Status == MatchStatus.Ended);
    }

    /// <summary>Only a manager's club that is strong in both batting and bowling has this effect.</summary>
    [Fact]
    public void First_division_players_improve_faster_behind_a_strong_managers_club()
    {
        const int Strong = 11 * SkillPoints.PerLevel;
        var league = World.Pyramid.LeaguesOf(1)[0];
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[4].ClubId]);

        float usualGain = PassSeason();
        SetSkillsOfClub(batting: Strong, bowling: 0);
        float gainBehindBatsmen = PassSeason();
        SetSkillsOfClub(batting: Strong, bowling: Strong);
        float gainBehindStrongClub = PassSeason();

        Assert.True(gainBehindStrongClub > 2 * Math.Max(usualGain, gainBehindBatsmen));

        // returns the number of stars that the other clubs' players gain in a season, ignoring players who are past
        // their best
        float PassSeason()
        {
            var players = league
                .Table.Where(standing => standing.ClubId != Club.Id)
                .SelectMany(standing => World.Clubs[standing.ClubId].PlayerIds)
                .Select(id => World.Cricketers[id])
                .Where(player => PlayerCards.AgeInYears(player, World.Now) < SkillPoints.DeclineAge)
                .ToList();
            float starsBefore = players.Sum(Ratings.Best);
            World.PlayerDevelopment.PassSeason();
            World.Commit();
            return players.Sum(Ratings.Best) - starsBefore;
        }
    }

    /// <summary>
    /// Whether the division starts out weaker or stronger, after six seasons it is about as strong as the manager's
    /// club, and stays that way.
    /// </summary>
    [Theory]
    [InlineData(.8f), InlineData(1.6f)]
    public void First_division_adapts_to_the_strength_of_the_best_managers_club(float skillFactorOfRivals)
    {
        const int Strong = 11 * SkillPoints.PerLevel;
        var league = World.Pyramid.LeaguesOf(1)[0];
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[4].ClubId]);
        var rivals = league.Table.Select(standing => World.Clubs[standing.ClubId]).Where(club => club != Club).ToList();
        foreach (var player in rivals.SelectMany(World.PlayersOf))
            World.Cricketers.Edit(player).ScaleSkills(skillFactorOfRivals);

        for (int season = 1; season <= 12; season++)
        {
            SetSkillsOfClub(batting: Strong, bowling: Strong);
            float ownStrength = Strength.Of(Club, World).Total;
            World.PlayerDevelopment.PassSeason();
            World.Commit();
            float strengthOfRivals = rivals.Average(club => Strength.Of(club, World).Total);
            if (season > 6)
                Assert.InRange(strengthOfRivals / ownStrength, .88f, 1.02f);
        }
    }

    void SetSkillsOfClub(int batting, int bowling)
    {
        foreach (var player in World.PlayersOf(Club).ConvertAll(World.Cricketers.Edit))
        {
            player.BattingSeam = player.BattingSpin = batting;
            player.BowlingMain = player.BowlingVariation = bowling;
        }
    }

    [Fact]
    public void Retired_player_is_replaced_by_a_youngster()
    {
        int squadSize = Club.PlayerIds.Count;
        var oldest = MakeFirstPlayerRetireNextSeason();

        ChangeWorld(World.Seasons.Run);

        Assert.Equal(squadSize, Club.PlayerIds.Count);
        Assert.DoesNotContain(oldest.Id, Club.PlayerIds);
        var youngster = World.Cricketers[Club.PlayerIds[^1]];
        Assert.InRange(PlayerCards.AgeInYears(youngster, World.Now), 17, 22);
        var notice = Assert.Single(World.Notices.NoticesOf(Manager), notice =>
            notice.Message.StartsWith($"{oldest.Name} has retired.")
        );
        Assert.Equal(PageNames.Player, notice.Page);
        Assert.Equal(youngster.Id, notice.PageId);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Retirement_is_shown_in_a_popup_only_after_an_absence(bool isAway)
    {
        var oldest = MakeFirstPlayerRetireNextSeason();
        Manager.HasClosedGame = isAway;

        ChangeWorld(World.Seasons.Run);

        bool hasPopup = World
            .PopupsOf[Manager.Id]
            .Exists(popup => popup.Type == PopupKind.PlayersRetired && popup.Text.StartsWith(oldest.Name));
        Assert.Equal(isAway, hasPopup);
    }

    [Fact]
    public void Retirement_ends_the_players_auction_but_not_his_five_over_match()
    {
        var oldest = MakeFirstPlayerRetireNextSeason();
        int matchId = Player.StartMatch();
        World.Auctions.Add(
            new()
            {
                PlayerId = oldest.Id,
                SellerId = Club.Id,
                EndsAt = World.Now + WorldClock.Day,
            }
        );

        ChangeWorld(World.Seasons.Run);

        Assert.All(World.Auctions, auction => Assert.NotNull(World.Cricketers.Find(auction.PlayerId)));
        var summary = Player.ReportResult(matchId, Player.PlayMatch(matchId));
        Assert.Equal(ResponseStatus.Success, summary.Status);
    }

    Cricketer MakeFirstPlayerRetireNextSeason()
    {
        const int Age = 39;
        var player = World.Cricketers.Edit(World.Cricketers[Club.PlayerIds[0]]);
        player.BornAt = World.Now - Age * Core.Player.DaysAYear * WorldClock.Day;
        return player;
    }
}
