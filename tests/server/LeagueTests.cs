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

    /// <summary>
    /// A league of newcomers has eight places. Clubs of computer managers fill those that nobody needs.
    /// </summary>
    [Fact]
    public void New_clubs_fill_one_league_before_another_is_created()
    {
        const int PlacesInLeague = 8;
        // one club has already joined a league before this test
        for (ulong i = 2; i <= PlacesInLeague + 2; i++)
        {
            var league = SignUp($"Ann {i}", $"Team {i}", seed: i).JoinLeague().League;
            Assert.Equal(PlacesInLeague, league.Table.Count);
            Assert.Equal(1, league.LeagueLevel);
        }

        var newClubCounts = World
            .Leagues.Where(league => league.IsOfNewcomers)
            .Select(league => league.Table.Count(standing => World.IsHumanClub(standing.ClubId)));
        Assert.Equal([PlacesInLeague, 2], newClubCounts);
    }

    [Fact]
    public void New_club_is_assigned_a_league_only_after_applying_for_one()
    {
        var game = SignUp();
        var request = ApiHelper.JoinFirstLeague(isUsingGuestSignup: false);
        Assert.Equal(ResponseStatus.LeagueNotReady, game.Send(request).Status);

        int leagueId = game.JoinLeague().League.Id;

        Assert.Equal(leagueId, game.Send(request).AssignedLeagueId);
    }

    /// <summary>A new club beats the other clubs too easily for an exciting first match.</summary>
    [Fact]
    public void New_clubs_first_league_opponent_is_one_of_the_two_strongest()
    {
        var league = World.Leagues[Club.LeagueId];
        var rivalsByStrength = league
            .Table.Where(standing => standing.ClubId != Club.Id)
            .Select(standing => World.Clubs[standing.ClubId])
            .OrderByDescending(club => Strength.Of(club, World).Total);

        var firstMatch = World.MatchesIn[league.Id].Find(match => match.Has(Club.Id) && match.Round == 0)!;

        var opponent = World.Clubs[firstMatch.OpponentOf(Club.Id)];
        Assert.Contains(opponent, rivalsByStrength.Take(2));
    }

    /// <summary>
    /// The notice shows new managers where their matches are. It isn't needed once they have found the match.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void New_manager_is_notified_of_only_the_first_league_match(bool seesMatchOnHomePage)
    {
        var firstMatch = AdvanceToStartOf(round: 0);
        var notice = World.Notices.FindLatestUrgent(Manager)!;
        Assert.Equal(PageNames.Match, notice.Page);
        Assert.Equal(firstMatch.Id, notice.PageId);

        if (seesMatchOnHomePage)
            Game.GetDashboard();
        else
            Game.Send(ApiHelper.GetMatch(firstMatch.Id));
        Assert.Null(World.Notices.FindLatestUrgent(Manager));

        AdvanceToStartOf(round: 1);
        Assert.Null(World.Notices.FindLatestUrgent(Manager));

        ClubMatch AdvanceToStartOf(int round)
        {
            var match = World.MatchesIn[Club.LeagueId].Find(match => match.Has(Club.Id) && match.Round == round)!;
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
        Assert.Equal(ListIds(preview), ListIds(GetPreview()));
        // the preview alone doesn't make the club join a league
        Assert.Null(game.GetDashboard().Team.League);

        var table = game.JoinLeague().League.Table;
        Assert.Equal(ListIds(preview).Order(), ListIds(table).Order());

        List<LeagueStanding> GetPreview() => game.Send(ApiHelper.GetQualifierLeaguePage(0)).League.Table;

        static IEnumerable<int> ListIds(List<LeagueStanding> table) => table.Select(club => club.TeamId);
    }

    [Fact]
    public void New_club_is_the_only_one_with_its_crest()
    {
        const string ChosenCrest = "logo_5";
        ChangeWorld(() =>
        {
            foreach (var club in World.Clubs.Where(club => !World.IsHumanClub(club.Id)))
                World.Clubs.Edit(club).Logo = ChosenCrest;
        });
        var newClub = GameClient.CreateClubData("Bob Ray", "York Rams", seed: 2);
        newClub.FoundingDetails.LogoNumber = "5";

        var game = new GameClient { ServerUrl = Game.ServerUrl };
        game.SignUp(newClub);

        var clubWithCrest = Assert.Single(World.Clubs, club => club.Logo == ChosenCrest);
        Assert.Equal("York Rams", clubWithCrest.Name);
        var crestsInLeague = game.JoinLeague().League.Table.ConvertAll(club => club.ClubLogoUrl);
        Assert.Contains(ChosenCrest, crestsInLeague);
        Assert.Equal(8, crestsInLeague.Distinct().Count());
    }

    /// <summary>
    /// Newcomers play in qualifier leagues, from which the first clubs are promoted and the others try again. The
    /// levels 2 and 3 both lead to Division VII: clubs that fail on level 2 continue on level 3.
    /// </summary>
    [Fact]
    public void New_club_rises_through_the_qualifiers_into_Division_VII()
    {
        FinishQualifierLeague(level: 1, division: 9, isPromoted: false);
        FinishQualifierLeague(level: 1, division: 9, isPromoted: true);
        FinishQualifierLeague(level: 2, division: 8, isPromoted: false);
        FinishQualifierLeague(level: 3, division: 8, isPromoted: true);

        Assert.Equal(7, World.Leagues[Club.LeagueId].Division);
        Assert.False(Game.Send(ApiHelper.SkipLevelUpFeedback()).CurrentUserData.LeagueQualificationPending);
        Assert.True(Game.GetDashboard().HasJoinedLeagueInMidSeason);

        var news = GetPopups(PopupKind.LeagueChange).ConvertAll(popup => popup.LeagueOutcome);
        Assert.Equal(
            ["Another try", "Welcome to Division VIII", "Another try", "Welcome to Division VII"],
            news.Select(outcome => outcome.Heading)
        );
        var newsWithReward = news.Where(outcome => outcome is { HasContents: true, Money: > 0, Reputation: > 0 });
        Assert.Equal(
            ["Welcome to Division VIII", "Welcome to Division VII"],
            newsWithReward.Select(outcome => outcome.Heading)
        );
    }

    /// <summary>
    /// Plays the qualifier league of the manager's club to the end, lets the club come first or last, and waits until
    /// it has joined its next league.
    /// </summary>
    void FinishQualifierLeague(int level, int division, bool isPromoted)
    {
        var league = World.Leagues[Club.LeagueId];
        Assert.Equal(level, league.Level);
        Assert.Equal(division, league.Division);

        while (!league.IsOver)
            AdvanceMinutes(1);
        double averageFitness = World.PlayersOf(Club).Average(player => player.Fitness);
        Assert.True(averageFitness > 2500, "The league has worn them out");

        MoveClubTo(isPromoted ? 1 : league.Table.Count);
        while (Club.LeagueId == league.Id || Club.LeagueId == 0)
            AdvanceMinutes(1);

        // a promoted club doesn't meet those that stayed behind, and the other way round
        int promotedCount = ClubRules.GetPromotedCount(level);
        var separatedClubs = isPromoted ? league.Table.Skip(promotedCount) : league.Table.Take(promotedCount);
        var clubsInNewLeague = World.Leagues[Club.LeagueId].Table.Select(standing => standing.ClubId);
        Assert.Empty(separatedClubs.Select(standing => standing.ClubId).Intersect(clubsInNewLeague));
    }

    [Fact]
    public void Training_page_allows_for_playoffs_after_the_last_regular_round()
    {
        var league = LeaveQualifiers();
        ChangeWorld(() => World.Managers.Edit(Manager).Training.HasBegun = true);

        int lastRegularRound = league.Rounds - 1;
        AdvanceToMiddleOf(lastRegularRound);
        Assert.StartsWith("If we go through", GetReasonNotToTrain());

        int cupFinal = league.AllRounds - 1;
        AdvanceToMiddleOf(cupFinal);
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
        var league = LeaveQualifiers();
        MoveClubTo(place: 5);
        Game.GetDashboard();

        ChangeWorld(World.Seasons.Run);

        var notice = Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.Page == PageNames.League);
        Assert.Equal(
            $"The season is over: we came 5th in League {league.Name}. We stay in this division.",
            notice.Message
        );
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

        ChangeWorld(() => World.LeagueNews.NotifyStaying(Club));

        var popup = Assert.Single(GetPopups(PopupKind.LeagueChange));
        Assert.Contains(text, popup.LeagueOutcome.EncodeToJson());
    }

    [Fact]
    public void Season_news_replace_those_of_the_season_before()
    {
        FinishFirstDivision(place: 1, hasWonCup: true);
        ChangeWorld(() => World.LeagueNews.NotifyStaying(Club));

        // the next season ends before the manager has seen the news
        MoveClubTo(place: 2);
        ChangeWorld(() => World.LeagueNews.NotifyStaying(Club));

        var popup = Assert.Single(GetPopups(PopupKind.LeagueChange));
        Assert.Contains("We came 2nd", popup.LeagueOutcome.EncodeToJson());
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
        var league = TakeLastPlaceBeforeLastRound();

        while (league.RoundsPlayed < league.Rounds)
            AdvanceMinutes(1);

        var lastMatch = World.MatchesOf(Club.Id).Last(match => match.Status == MatchStatus.Ended);
        var summary = Game.Send(ApiHelper.GetMatchSummary(lastMatch.Id));
        Assert.Contains("go down", summary.Match.Consequence);
        var notice = Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.PageId == lastMatch.Id);
        Assert.EndsWith($" · Round {league.Rounds}: we go down", notice.Message);
    }

    /// <summary>
    /// Moves the club to the last place of a league in Division VI. Only one round is left, which isn't enough to catch
    /// up with the others.
    /// </summary>
    ClubLeague TakeLastPlaceBeforeLastRound()
    {
        var league = World.Leagues.Edit(World.Pyramid.LeaguesOf(6)[0]);
        int roundsPlayed = league.Rounds - 1;
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[^1].ClubId]);
        foreach (var standing in league.Table.Where(standing => standing.ClubId != Club.Id))
            standing.Won = 9;
        league.RoundsPlayed = roundsPlayed;
        league.StartsAt = World.Now - roundsPlayed * WorldClock.Day;
        World.Commit();
        return league;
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

        string outlookOnHomePage = Game.GetDashboard().LeagueOutlook.StatusText;
        var table = Game.Send(ApiHelper.GetLeaguePage("0")).League.Table;
        var zones = LeagueZones.OfDivision(league.Division);
        string outlookInTable = LeagueZones.DescribeOutlook(table[place - 1], table, zones);

        Assert.Equal(outlook, outlookOnHomePage);
        Assert.Equal(outlook, outlookInTable);
    }

    [Fact]
    public void Only_the_latest_unseen_league_result_is_shown_in_a_popup()
    {
        LeaveQualifiers();
        var lastMatch = PlayRounds(2);

        var popup = Assert.Single(GetPopups(PopupKind.LeagueResult));
        Assert.Equal(lastMatch.Id, popup.LeagueMatchResultData.Match.Id);

        // the popup has nothing to show once the match has been deleted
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
        const int ResultsInInbox = 5;
        var league = LeaveQualifiers();
        var match = PlayRounds(1);

        ChangeWorld(() =>
        {
            for (int i = 0; i < 30; i++)
                World.LeagueNews.NotifyOfResult(Club, league, match);
        });

        var results = World.Notices.NoticesOf(Manager).FindAll(notice => notice.Page == PageNames.MatchSummary);
        Assert.Equal(ResultsInInbox, results.Count);
    }

    [Fact]
    public void Cup_winner_is_announced_to_the_manager_and_in_the_leagues_chat()
    {
        var league = LeaveQualifiers();
        PlayRounds(1);

        ChangeWorld(() => World.LeagueNews.RewardCupWinner(Club, league));

        var popup = Assert.Single(GetPopups(PopupKind.LeagueCupWon));
        Assert.Contains(league.Name, popup.Message);
        // it doesn't replace the popup about the latest result
        Assert.Single(GetPopups(PopupKind.LeagueResult));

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
        var rivals = JoinFirstDivision();

        float usualGain = PassSeason();
        SetSkillsOfClub(batting: Strong, bowling: 0);
        float gainBehindBatsmen = PassSeason();
        SetSkillsOfClub(batting: Strong, bowling: Strong);
        float gainBehindStrongClub = PassSeason();

        Assert.True(gainBehindStrongClub > 2 * usualGain);
        Assert.True(gainBehindStrongClub > 2 * gainBehindBatsmen);

        // returns the stars that the rivals' players gain in a season. Those past their best would distort the sum
        float PassSeason()
        {
            var improvingPlayers = rivals
                .SelectMany(World.PlayersOf)
                .Where(player => PlayerCards.AgeInYears(player, World.Now) < SkillPoints.DeclineAge)
                .ToList();
            float starsBefore = improvingPlayers.Sum(Ratings.Best);
            ChangeWorld(World.PlayerDevelopment.PassSeason);
            return improvingPlayers.Sum(Ratings.Best) - starsBefore;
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
        const int SeasonsToAdapt = 6;
        const int Strong = 11 * SkillPoints.PerLevel;
        var rivals = JoinFirstDivision();
        foreach (var player in rivals.SelectMany(World.PlayersOf))
            World.Cricketers.Edit(player).ScaleSkills(skillFactorOfRivals);

        for (int season = 1; season <= 2 * SeasonsToAdapt; season++)
        {
            SetSkillsOfClub(batting: Strong, bowling: Strong);
            float ownStrength = Strength.Of(Club, World).Total;
            ChangeWorld(World.PlayerDevelopment.PassSeason);

            float strengthOfRivals = rivals.Average(club => Strength.Of(club, World).Total);
            if (season > SeasonsToAdapt)
                Assert.InRange(strengthOfRivals / ownStrength, .88f, 1.02f);
        }
    }

    /// <summary>Moves the club to the first division, and returns the other clubs there.</summary>
    List<Club> JoinFirstDivision()
    {
        var league = World.Pyramid.LeaguesOf(1)[0];
        var rivals = league.Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        var replacedClub = rivals[^1];
        ChangeWorld(() => World.LeaguePlaces.Swap(Club, replacedClub));
        rivals.Remove(replacedClub);
        return rivals;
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
        var youngster = World.PlayersOf(Club)[^1];
        Assert.InRange(PlayerCards.AgeInYears(youngster, World.Now), 17, 22);

        string retirement = $"{oldest.Name} has retired.";
        var notice = Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.Message.StartsWith(retirement));
        Assert.Equal((PageNames.Player, youngster.Id), (notice.Page, notice.PageId));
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

        Assert.DoesNotContain(oldest.Id, Club.PlayerIds);
        Assert.DoesNotContain(World.Auctions, auction => World.Cricketers.Find(auction.PlayerId) == null);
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
