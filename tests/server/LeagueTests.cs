namespace Vantrel.Server.Tests;

/// <summary>Tests how clubs join leagues, rise through them, and get news about them.</summary>
public sealed partial class LeagueTests : ManagerTests
{
    Club Club => OwnClub;

    /// <summary>
    /// Moves the new club from the qualifiers to a league of the lowest division, and returns that league.
    /// </summary>
    ClubLeague JoinLowestDivision()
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
        // one club has already joined a league before this test, so nine more are ten
        for (ulong i = 1; i <= 9; i++)
            SignUp($"Ann {i}", $"Team {i}", seed: i + 1).JoinLeague();

        var leagues = World.Leagues.Where(league => league.IsOfNewcomers).ToList();
        Assert.Equal([8, 2], leagues.Select(CountHumanClubs));

        int CountHumanClubs(ClubLeague league) => league.Table.Count(standing => World.IsHumanClub(standing.ClubId));
    }

    [Fact]
    public void New_club_joins_a_full_league_of_the_first_level()
    {
        var league = SignUp().JoinLeague().League;

        Assert.Equal(8, league.Table.Count);
        Assert.Equal(1, league.LeagueLevel);
    }

    /// <summary>
    /// A league is found right after the first request has been answered, so the game repeats the request.
    /// </summary>
    [Fact]
    public void New_club_is_assigned_a_league_when_it_asks_for_the_second_time()
    {
        var game = SignUp();
        var request = ApiHelper.JoinFirstLeague(isUsingGuestSignup: false);

        Assert.Equal(ResponseStatus.LeagueNotReady, game.Send(request).Status);
        int assignedLeagueId = game.Send(request).AssignedLeagueId;

        int leagueIdOnPage = game.Send(ApiHelper.GetQualifierLeaguePage(0)).League.Id;
        Assert.Equal(leagueIdOnPage, assignedLeagueId);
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

    /// <summary>Waits until a match of the club has begun, and returns it.</summary>
    /// <param name="round">The round of the league in which the club plays the match, from 0.</param>
    ClubMatch AdvanceToMatch(int round)
    {
        var match = World.MatchesIn[Club.LeagueId].Find(match => match.Has(Club.Id) && match.Round == round)!;
        while (match.Status == MatchStatus.Future)
            AdvanceMinutes(.5);
        return match;
    }

    [Fact]
    public void New_manager_is_notified_when_the_first_league_match_begins()
    {
        var match = AdvanceToMatch(round: 0);

        var notice = World.Notices.FindLatestUrgent(Manager)!;
        Assert.Equal((PageNames.Match, match.Id), (notice.Page, notice.PageId));
    }

    /// <summary>The notice isn't needed once the manager knows where to find the match.</summary>
    [Fact]
    public void Notice_of_the_first_match_disappears_when_the_home_page_shows_the_match()
    {
        AdvanceToMatch(round: 0);
        Assert.NotNull(World.Notices.FindLatestUrgent(Manager));

        Game.GetDashboard();

        Assert.Null(World.Notices.FindLatestUrgent(Manager));
    }

    [Fact]
    public void Notice_of_the_first_match_disappears_when_the_manager_opens_the_match()
    {
        var match = AdvanceToMatch(round: 0);
        Assert.NotNull(World.Notices.FindLatestUrgent(Manager));

        Game.Send(ApiHelper.GetMatch(match.Id));

        Assert.Null(World.Notices.FindLatestUrgent(Manager));
    }

    [Fact]
    public void Manager_who_has_seen_the_first_match_is_not_notified_of_the_second()
    {
        AdvanceToMatch(round: 0);
        Game.GetDashboard();

        AdvanceToMatch(round: 1);

        Assert.Null(World.Notices.FindLatestUrgent(Manager));
    }

    [Fact]
    public void League_preview_lists_the_clubs_that_a_new_manager_would_meet()
    {
        var game = SignUp(club: "York Rams");

        var preview = GetLeaguePreview(game);
        var league = game.JoinLeague().League.Table;

        Assert.Equal(8, preview.Count);
        Assert.Equal("York Rams", preview[0].TeamName);
        Assert.Equal(preview.Select(club => club.TeamId).Order(), league.Select(club => club.TeamId).Order());
    }

    [Fact]
    public void League_preview_alone_does_not_make_a_club_join_the_league()
    {
        var game = SignUp();

        GetLeaguePreview(game);

        Assert.Null(game.GetDashboard().Team.League);
    }

    [Fact]
    public void League_preview_always_lists_the_same_clubs()
    {
        var game = SignUp();

        var preview = GetLeaguePreview(game);
        var laterPreview = GetLeaguePreview(game);

        Assert.Equal(preview.Select(club => club.TeamId), laterPreview.Select(club => club.TeamId));
    }

    static List<LeagueStanding> GetLeaguePreview(GameClient game) =>
        game.Send(ApiHelper.GetQualifierLeaguePage(0)).League.Table;

    void GiveAllClubsTheCrest(int crest) =>
        ChangeWorld(() =>
        {
            foreach (var club in World.Clubs.Where(club => !World.IsHumanClub(club.Id)))
                World.Clubs.Edit(club).Logo = $"logo_{crest}";
        });

    GameClient SignUpWithCrest(string club, int crest)
    {
        var newClub = GameClient.CreateClubData("Bob Ray", club, seed: 2);
        newClub.FoundingDetails.LogoNumber = $"{crest}";

        var game = new GameClient { ServerUrl = Game.ServerUrl };
        game.SignUp(newClub);
        return game;
    }

    [Fact]
    public void Other_clubs_give_up_the_crest_that_a_new_club_has_chosen()
    {
        GiveAllClubsTheCrest(5);

        SignUpWithCrest("York Rams", crest: 5);

        var clubWithCrest = Assert.Single(World.Clubs, club => club.Logo == "logo_5");
        Assert.Equal("York Rams", clubWithCrest.Name);
    }

    [Fact]
    public void Clubs_in_the_league_of_a_new_club_have_different_crests()
    {
        GiveAllClubsTheCrest(5);

        var league = SignUpWithCrest("York Rams", crest: 5).JoinLeague().League;

        var crests = league.Table.ConvertAll(club => club.ClubLogoUrl);
        Assert.Contains("logo_5", crests);
        Assert.Equal(8, crests.Distinct().Count());
    }

    /// <summary>Players train for the next match, but after the regular rounds, only the best clubs play on.</summary>
    [Fact]
    public void Training_page_explains_why_players_can_not_train_at_the_end_of_the_season()
    {
        var league = JoinLowestDivision();

        int lastRegularRound = league.Rounds - 1;
        AdvanceToMiddleOf(league, lastRegularRound);
        Assert.StartsWith("If we go through", GetReasonNotToTrain());

        int cupFinal = league.AllRounds - 1;
        AdvanceToMiddleOf(league, cupFinal);
        Assert.StartsWith("There's no match to train for until next season", GetReasonNotToTrain());
    }

    void AdvanceToMiddleOf(ClubLeague league, int round)
    {
        while (league.RoundsPlayed < round || !league.IsRoundInProgress)
            AdvanceMinutes(1);
    }

    string? GetReasonNotToTrain()
    {
        // a manager who had never trained anybody would be shown how it works instead
        ChangeWorld(() => World.Managers.Edit(Manager).Training.HasBegun = true);
        return Game.Send(ApiHelper.GetTrainingPage()).GetErrorMessage();
    }

    /// <summary>Ends a season in which the club has come fifth, and returns its league.</summary>
    ClubLeague FinishSeasonInFifthPlace()
    {
        var league = JoinLowestDivision();
        PlayRounds(1);
        MoveClubTo(place: 5);
        Game.GetDashboard();
        ChangeWorld(World.Seasons.Run);
        return league;
    }

    /// <summary>Newcomers are promoted at any time, and take over the place of another club.</summary>
    [Fact]
    public void Club_that_joins_its_division_after_the_last_round_gets_no_news_about_the_season()
    {
        JoinLowestDivision();

        ChangeWorld(World.Seasons.Run);

        Assert.Empty(GetPopups(PopupKind.LeagueChange));
    }

    [Fact]
    public void Club_that_stays_in_its_division_gets_one_notice_about_the_season()
    {
        var league = FinishSeasonInFifthPlace();

        var notice = Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.Page == PageNames.League);
        Assert.Equal(
            $"The season is over: we came 5th in League {league.Name}. We stay in this division.",
            notice.Message
        );
    }

    [Fact]
    public void Popup_about_a_season_without_promotion_shows_the_divisions_trophy_but_no_money()
    {
        const string TrophyOfDivisionVII = "div_7_1";
        FinishSeasonInFifthPlace();

        var news = Assert.Single(GetPopups(PopupKind.LeagueChange)).LeagueOutcome;
        Assert.Equal("Still in Division VII", news.Heading);
        Assert.Equal(TrophyOfDivisionVII, news.TrophyName);
        Assert.Equal(0, news.Money);
    }

    /// <summary>There are two trophies: one for the first place, and the cup for which the best four play.</summary>
    [Theory]
    [InlineData(1, true, "We came 1st and won the cup. Next time we want both again!")]
    [InlineData(2, true, "We came 2nd and won the cup. Next time we want to come first, too!")]
    [InlineData(1, false, "We came 1st. Next time we want the cup!")]
    public void First_division_season_news_names_the_trophies_left_to_win(int place, bool hasWonCup, string text)
    {
        FinishFirstDivision(place, hasWonCup);

        ChangeWorld(() => World.LeagueNews.NotifyStaying(Club));

        var popup = Assert.Single(GetPopups(PopupKind.LeagueChange));
        Assert.Contains(text, popup.LeagueOutcome.Description);
    }

    /// <summary>Two seasons end before the manager looks at the news.</summary>
    [Fact]
    public void Season_news_replace_those_of_the_season_before()
    {
        FinishFirstDivision(place: 1, hasWonCup: false);

        EndSeason(place: 1);
        EndSeason(place: 2);

        var popup = Assert.Single(GetPopups(PopupKind.LeagueChange));
        Assert.Contains("We came 2nd", popup.LeagueOutcome.Description);
    }

    /// <summary>Sends the news of a season after which the club stays in its division.</summary>
    void EndSeason(int place)
    {
        MoveClubTo(place);
        ChangeWorld(() => World.LeagueNews.NotifyStaying(Club));
    }

    /// <summary>After the season, the best four clubs of a league play for its cup in the playoffs.</summary>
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
    public void Summary_of_the_latest_league_match_tells_the_place_in_the_table()
    {
        var league = World.Leagues[Club.LeagueId];
        var match = World.MatchesAheadOf(Club.Id).First();

        AdvanceToEndOfRound(match.Round);

        Assert.Equal($"{Ordinal.Of(league.PlaceOf(Club.Id))} in the table · All to play for", GetConsequence());

        AdvanceToEndOfRound(match.Round + 1);

        Assert.Equal("", GetConsequence());

        string GetConsequence() => Game.Send(ApiHelper.GetMatchSummary(match.Id)).Match.Consequence;

        void AdvanceToEndOfRound(int round)
        {
            while (league.RoundsPlayed <= round)
                AdvanceMinutes(1);
        }
    }

    /// <summary>The last clubs of a league go down to the next division.</summary>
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

    /// <summary>
    /// At the end of a season, the first four of ten clubs play for the cup, and the last four go down a division. From
    /// Division IV, all four in the playoffs go up.
    /// </summary>
    [Theory]
    [InlineData(6, 1, "go up, and play for the cup")]
    [InlineData(6, 4, "are in the playoffs")]
    [InlineData(6, 6, "stay in Division VI")]
    [InlineData(6, 7, "go down")]
    [InlineData(4, 4, "go up, and play for the cup")]
    [InlineData(1, 1, "are in the playoffs")]
    public void Final_place_decides_who_goes_up_or_down(int division, int place, string meaning)
    {
        var league = World.Pyramid.LeaguesOf(division)[0];
        Assert.Equal(meaning, World.FinalPlaces.MeaningFor(league.Table[place - 1].ClubId, league));
    }

    /// <summary>The first four clubs of a league reach the playoffs, and the first two usually go up.</summary>
    [Theory]
    [InlineData(2, "Going up!")]
    [InlineData(3, "We made the playoffs")]
    public void Home_page_and_league_table_show_who_goes_up_after_the_last_round(int place, string outlook)
    {
        var league = JoinLowestDivision();
        SkipAllRounds(league);
        MoveClubTo(place);

        Assert.Equal(outlook, Game.GetDashboard().LeagueOutlook.StatusText);
        Assert.Equal(outlook, GetOutlookInTable(place));
    }

    /// <summary>Makes all rounds of a league count as played, but adds no results.</summary>
    void SkipAllRounds(ClubLeague league) =>
        ChangeWorld(() =>
        {
            World.Leagues.Edit(league).RoundsPlayed = league.AllRounds;
            foreach (var standing in league.Table)
                standing.Played = league.Rounds;
        });

    /// <summary>Returns what the table of the club's league says about the club in a place.</summary>
    string GetOutlookInTable(int place)
    {
        var league = Game.Send(ApiHelper.GetLeaguePage("0")).League;
        var zones = LeagueZones.OfDivision(World.Leagues[Club.LeagueId].Division);
        return LeagueZones.DescribeOutlook(league.Table[place - 1], league.Table, zones);
    }

    [Fact]
    public void Only_the_latest_unseen_league_result_is_shown_in_a_popup()
    {
        JoinLowestDivision();
        var lastMatch = PlayRounds(2);

        var popup = Assert.Single(GetPopups(PopupKind.LeagueResult));
        Assert.Equal(lastMatch.Id, popup.LeagueMatchResultData.Match.Id);
    }

    /// <summary>No popup about an earlier match takes its place.</summary>
    [Fact]
    public void Popup_about_a_league_result_disappears_when_the_match_is_deleted()
    {
        var lastMatch = PlayRounds(2);
        Assert.Single(GetPopups(PopupKind.LeagueResult));

        ChangeWorld(() => World.Matches.Remove(lastMatch));

        Assert.Empty(GetPopups(PopupKind.LeagueResult));
    }

    [Fact]
    public void League_result_shows_the_clubs_place_until_the_next_season_begins()
    {
        var league = JoinLowestDivision();
        PlayRounds(1);
        Assert.InRange(GetShownPlace(), 1, 10);

        ChangeWorld(() => World.Leagues.Edit(league).Season++);
        Assert.Equal(0, GetShownPlace());

        int GetShownPlace() => GetPopups(PopupKind.LeagueResult).Single().LeagueMatchResultData.LeaguePosition;
    }

    [Fact]
    public void Inbox_keeps_only_the_latest_five_league_results()
    {
        var league = JoinLowestDivision();
        var matches = World.MatchesIn[league.Id].FindAll(match => match.Has(Club.Id));

        ChangeWorld(() => matches.ForEach(match => World.LeagueNews.NotifyOfResult(Club, league, match)));

        var results = World.Notices.NoticesOf(Manager).FindAll(notice => notice.Page == PageNames.MatchSummary);
        var latestFive = matches.TakeLast(5).Reverse();
        Assert.Equal(latestFive.Select(match => match.Id), results.Select(notice => notice.PageId));
    }

    [Fact]
    public void Popup_tells_the_manager_that_the_club_has_won_the_cup_of_its_league()
    {
        var league = JoinLowestDivision();

        ChangeWorld(() => World.LeagueNews.RewardCupWinner(Club, league));

        var popup = Assert.Single(GetPopups(PopupKind.LeagueCupWon));
        Assert.Contains(league.Name, popup.Message);
    }

    [Fact]
    public void Popup_about_a_won_cup_does_not_replace_the_one_about_the_latest_result()
    {
        var league = JoinLowestDivision();
        PlayRounds(1);

        ChangeWorld(() => World.LeagueNews.RewardCupWinner(Club, league));

        Assert.Single(GetPopups(PopupKind.LeagueCupWon));
        Assert.Single(GetPopups(PopupKind.LeagueResult));
    }

    [Fact]
    public void Winner_of_the_cup_is_announced_in_the_leagues_chat()
    {
        var league = JoinLowestDivision();

        ChangeWorld(() => World.LeagueNews.RewardCupWinner(Club, league));

        var chat = Game.Send(ApiHelper.GetChat(league.ChatBox, offset: 0)).Messages;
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

    const int StrongSkill = 11 * SkillPoints.PerLevel;

    /// <summary>The first division catches up with a manager's club that has become too strong for it.</summary>
    [Fact]
    public void First_division_players_improve_faster_behind_a_strong_managers_club()
    {
        var rivals = JoinFirstDivision();
        float usualGain = PassSeason(rivals);

        SetSkillsOfClub(batting: StrongSkill, bowling: StrongSkill);

        Assert.True(PassSeason(rivals) > 2 * usualGain);
    }

    /// <summary>The players of the first division improve much faster if a strong club leads it.</summary>
    [Fact]
    public void Club_that_has_only_good_batsmen_does_not_count_as_strong()
    {
        var rivals = JoinFirstDivision();

        SetSkillsOfClub(batting: StrongSkill, bowling: 0);
        float usualGain = PassSeason(rivals);

        SetSkillsOfClub(batting: StrongSkill, bowling: StrongSkill);
        float gainBehindStrongClub = PassSeason(rivals);

        Assert.True(gainBehindStrongClub > 2 * usualGain);
    }

    /// <summary>
    /// Passes a season, and returns the stars that the clubs' players have gained. Those past their best don't count.
    /// </summary>
    float PassSeason(List<Club> clubs)
    {
        var improvingPlayers = clubs
            .SelectMany(World.PlayersOf)
            .Where(player => PlayerCards.AgeInYears(player, World.Now) < SkillPoints.DeclineAge)
            .ToList();
        float starsBefore = improvingPlayers.Sum(Ratings.Best);
        ChangeWorld(World.PlayerDevelopment.PassSeason);
        return improvingPlayers.Sum(Ratings.Best) - starsBefore;
    }

    /// <summary>After six seasons, the division is about as strong as the manager's club, and stays that way.</summary>
    [Theory]
    [InlineData(.8f), InlineData(1.6f)]
    public void First_division_adapts_to_the_strength_of_the_best_managers_club(float skillFactorOfRivals)
    {
        var rivals = JoinFirstDivision();
        foreach (var player in rivals.SelectMany(World.PlayersOf))
            World.Cricketers.Edit(player).ScaleSkills(skillFactorOfRivals);

        var strengthsBySeason = MeasureStrengthsRelativeToOwnClub(rivals, seasons: 12);

        Assert.All(strengthsBySeason.Skip(6), strength => Assert.Equal(1, strength, tolerance: .07f));
    }

    /// <summary>
    /// Passes some seasons, in which the manager's club stays as strong as before. Returns the average strength of its
    /// rivals after each season, as a fraction of the club's.
    /// </summary>
    List<float> MeasureStrengthsRelativeToOwnClub(List<Club> rivals, int seasons)
    {
        var strengths = new List<float>();
        for (int season = 0; season < seasons; season++)
        {
            SetSkillsOfClub(batting: StrongSkill, bowling: StrongSkill);
            float ownStrength = Strength.Of(Club, World).Total;
            ChangeWorld(World.PlayerDevelopment.PassSeason);
            strengths.Add(rivals.Average(club => Strength.Of(club, World).Total) / ownStrength);
        }
        return strengths;
    }

    /// <summary>
    /// The clubs may be weaker or stronger than usual in worlds from earlier versions of the game. Nobody should notice a
    /// sudden change.
    /// </summary>
    [Theory]
    [InlineData(.6f), InlineData(1.5f)]
    public void Lower_division_slowly_returns_to_its_usual_strength_whatever_the_managers_club_is_like(
        float skillFactorOfRivals
    )
    {
        const int Division = 4;
        var rivals = JoinDivision(Division);
        SetSkillsOfClub(batting: StrongSkill, bowling: StrongSkill);
        foreach (var player in rivals.SelectMany(World.PlayersOf))
            World.Cricketers.Edit(player).ScaleSkills(skillFactorOfRivals);

        float gapBefore = MeasureGap();
        ChangeWorld(World.PlayerDevelopment.PassSeason);
        Assert.InRange(MeasureGap() / gapBefore, .5f, .95f);

        for (int season = 0; season < 10; season++)
            ChangeWorld(World.PlayerDevelopment.PassSeason);
        Assert.Equal(0, MeasureGap(), tolerance: .15f);

        // how much stronger the rivals are than usual, as a fraction
        float MeasureGap()
        {
            float usualStrength = Pyramid.GetStars(Division) * Strength.PerStar;
            return rivals.Average(club => Strength.Of(club, World).Total) / usualStrength - 1;
        }
    }

    [Fact]
    public void Equal_clubs_of_a_lower_division_become_favourites_and_outsiders()
    {
        var rivals = JoinDivision(4);
        foreach (var club in rivals)
        {
            float factor = Pyramid.GetStars(4) * Strength.PerStar / Strength.Of(club, World).Total;
            foreach (var player in World.PlayersOf(club))
                World.Cricketers.Edit(player).ScaleSkills(factor);
        }

        for (int season = 0; season < 10; season++)
            ChangeWorld(World.PlayerDevelopment.PassSeason);

        var strengths = rivals.ConvertAll(club => Strength.Of(club, World).Total);
        Assert.InRange(strengths.Max() / strengths.Min(), 1.1f, 1.3f);
    }

    List<Club> JoinFirstDivision() => JoinDivision(1);

    /// <summary>Moves the club to the first league of a division, and returns the other clubs there.</summary>
    List<Club> JoinDivision(int division)
    {
        var league = World.Pyramid.LeaguesOf(division)[0];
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

        Assert.DoesNotContain(oldest.Id, Club.PlayerIds);
        Assert.Equal(squadSize, Club.PlayerIds.Count);
        Assert.InRange(PlayerCards.AgeInYears(NewestPlayer, World.Now), 17, 22);
    }

    Cricketer NewestPlayer => World.PlayersOf(Club)[^1];

    /// <summary>He first returns to his own club, which gets the youngster who replaces him.</summary>
    [Fact]
    public void Player_on_loan_does_not_retire()
    {
        var oldest = MakeFirstPlayerRetireNextSeason();
        var lender = World.Clubs.First(club => club != Club);
        oldest.Loan = new() { ClubId = lender.Id, Until = long.MaxValue };

        ChangeWorld(World.PlayerDevelopment.PassSeason);

        Assert.Contains(oldest.Id, Club.PlayerIds);
    }

    /// <summary>Otherwise, a club could buy old players for a little money, and sell those who replace them.</summary>
    [Fact]
    public void Youngster_who_replaces_a_retired_player_cannot_be_sold_at_full_price()
    {
        MakeFirstPlayerRetireNextSeason();

        ChangeWorld(World.Seasons.Run);

        Assert.True(Ratings.Worth(NewestPlayer, World.Now) > 10 * ClubRules.MinAskingPrice);
        Assert.Equal(ClubRules.MinAskingPrice, World.MarketPrices.PriceOf(NewestPlayer));
    }

    [Fact]
    public void Notice_of_a_retirement_leads_to_the_youngster_who_replaces_the_player()
    {
        var oldest = MakeFirstPlayerRetireNextSeason();

        ChangeWorld(World.Seasons.Run);

        string retirement = $"{oldest.Name} has retired.";
        var notice = Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.Message.StartsWith(retirement));
        Assert.Equal((PageNames.Player, NewestPlayer.Id), (notice.Page, notice.PageId));
    }

    /// <summary>A manager who is playing at that moment only gets a notice.</summary>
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

    /// <summary>Players retire at the end of a season.</summary>
    [Fact]
    public void Match_that_began_before_a_player_retired_can_still_be_finished()
    {
        var oldest = MakeFirstPlayerRetireNextSeason();
        Assert.Contains(oldest, World.FiveOverSides.SideOf(Club));
        int matchId = FiveOverGame.StartMatch();

        ChangeWorld(World.Seasons.Run);

        Assert.DoesNotContain(oldest.Id, Club.PlayerIds);
        var summary = FiveOverGame.ReportResult(matchId, FiveOverGame.PlayMatch(matchId));
        Assert.Equal(ResponseStatus.Success, summary.Status);
    }

    /// <summary>Players retire at the end of a season.</summary>
    [Fact]
    public void Retired_players_are_no_longer_for_sale()
    {
        var oldest = MakeFirstPlayerRetireNextSeason();
        OfferForSale(oldest);

        ChangeWorld(World.Seasons.Run);

        Assert.DoesNotContain(World.Auctions, auction => auction.PlayerId == oldest.Id);
        // others have retired too, and are no longer in the game
        Assert.All(World.Auctions, auction => Assert.NotNull(World.Cricketers.Find(auction.PlayerId)));
    }

    void OfferForSale(Cricketer player) =>
        World.Auctions.Add(
            new()
            {
                PlayerId = player.Id,
                SellerId = Club.Id,
                EndsAt = World.Now + WorldClock.Day,
            }
        );

    Cricketer MakeFirstPlayerRetireNextSeason()
    {
        const int Age = 39;
        var player = World.Cricketers.Edit(World.Cricketers[Club.PlayerIds[0]]);
        player.BornAt = World.Now - Age * Core.Player.DaysAYear * WorldClock.Day;
        return player;
    }
}
