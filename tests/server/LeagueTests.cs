namespace Vantrel.Server.Tests;

/// <summary>Tests leagues over whole seasons, and the news that managers get about them.</summary>
public sealed partial class LeagueTests : ManagerTests
{
    Club Club => OwnClub;

    /// <summary>
    /// Moves the club from the qualifiers to a league of the lowest division, and returns that league.
    /// </summary>
    ClubLeague LeaveQualifiers()
    {
        var league = World.Pyramid.Of(Pyramid.Divisions)[2];
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[4].ClubId]);
        World.Commit();
        return league;
    }

    void AdvanceMinutes(double minutes) => TestServer.Advance(TimeSpan.FromMinutes(minutes));

    [Fact]
    public void New_clubs_are_grouped_in_leagues_of_eight()
    {
        for (ulong i = 1; i <= 9; i++)
        {
            var other = SignUp($"Ann {i}", $"Team {i}", i);
            Assert.Equal(ResponseStatus.LeagueNotReady, other.Send(ApiHelper.JoinFirstLeague(false)).Status);
            var league = other.JoinLeague().League;
            Assert.Equal(league.Id, other.Send(ApiHelper.JoinFirstLeague(false)).AssignedLeagueId);
            Assert.Equal((8, 1), (league.Table.Count, league.LeagueLevel));
        }
        Assert.Equal(
            [8, 2],
            World
                .Leagues.Where(league => league.IsOfNewcomers)
                .Select(league => league.Table.Count(standing => World.IsHumanClub(standing.ClubId)))
        );
    }

    [Fact]
    public void New_clubs_first_league_opponent_is_one_of_the_two_strongest()
    {
        var first = World
            .MatchesOf(Club.Id)
            .Where(match => match.LeagueId == Club.LeagueId)
            .MinBy(match => match.Round)!;
        var others = World.Leagues[Club.LeagueId].Table.Select(standing => standing.ClubId).Where(id => id != Club.Id);
        Assert.Contains(
            first.OpponentOf(Club.Id),
            others.OrderByDescending(id => Strength.Of(World.Clubs[id], World).Total).Take(2)
        );
    }

    [Theory, InlineData(true), InlineData(false)]
    public void New_manager_is_notified_of_only_the_first_league_match(bool opensHomePage)
    {
        ClubMatch Begun(int round)
        {
            var match = World
                .MatchesOf(Club.Id)
                .Single(match => match.LeagueId == Club.LeagueId && match.Round == round);
            while (match.Status == MatchStatus.Future)
                AdvanceMinutes(.5);
            return match;
        }
        var first = Begun(0);
        var notice = World.Notices.Urgent(Manager)!;
        Assert.Equal((PageNames.Match, first.Id), (notice.Page, notice.PageId));
        if (opensHomePage)
            Game.GetDashboard();
        else
            Game.Send(ApiHelper.GetMatch(first.Id));
        Assert.Null(World.Notices.Urgent(Manager));

        Begun(1);
        Assert.Null(World.Notices.Urgent(Manager));
    }

    [Fact]
    public void League_preview_lists_the_clubs_that_a_new_manager_would_meet()
    {
        var other = SignUp();
        List<LeagueStanding> GetTable() => other.Send(ApiHelper.GetQualifierLeaguePage(0)).League.Table;

        var seen = GetTable();
        Assert.Equal(("York Rams", 8), (seen[0].TeamName, seen.Count));
        Assert.Equal(seen.Select(club => club.TeamId), GetTable().Select(club => club.TeamId));
        Assert.Null(other.GetDashboard().Team.League);
        Assert.Equal(
            seen.Select(club => club.TeamId).Order(),
            other.JoinLeague().League.Table.Select(club => club.TeamId).Order()
        );
    }

    [Fact]
    public void New_club_is_the_only_one_with_its_crest()
    {
        ChangeWorld(() =>
        {
            foreach (var club in World.Clubs.Where(club => !World.IsHumanClub(club.Id)))
                World.Clubs.Edit(club).Logo = "logo_5";
        });
        var other = new GameClient { ServerUrl = Game.ServerUrl };
        var founded = GameClient.CreateClubData("Bob Ray", "York Rams", seed: 2);
        founded.FoundingDetails.LogoNumber = "5";
        other.SignUp(founded);
        Assert.Equal("York Rams", Assert.Single(World.Clubs, club => club.Logo == "logo_5").Name);
        var clubs = other.JoinLeague().League.Table;
        Assert.Equal("logo_5", clubs.Single(club => club.TeamName == "York Rams").ClubLogoUrl);
        Assert.Equal(8, clubs.DistinctBy(club => club.ClubLogoUrl).Count());
    }

    /// <summary>
    /// The first club of a qualifier league is promoted, and the last one tries again in the same division.
    /// </summary>
    [Fact]
    public void New_club_rises_through_the_qualifiers_into_Division_VII()
    {
        foreach (var (first, level, division) in new[] { (false, 1, 9), (true, 1, 9), (false, 2, 8), (true, 3, 8) })
        {
            var league = World.Leagues[Club.LeagueId];
            Assert.Equal((level, division), (league.Level, league.Division));
            while (!league.IsOver)
                AdvanceMinutes(1);
            Assert.True(
                Club.PlayerIds.Average(id => World.Cricketers[id].Fitness) > 2500,
                "The league has worn them out"
            );
            var standing = league.StandingOf(Club.Id);
            World.Leagues.Edit(league).Table.Remove(standing);
            league.Table.Insert(first ? 0 : 7, standing);
            World.Commit();
            while (Club.LeagueId == league.Id || Club.LeagueId == 0)
                AdvanceMinutes(1);
            // clubs are promoted together. A promoted club doesn't meet those that stayed behind, and a club that
            // stayed behind doesn't meet the promoted ones
            int risers = ClubRules.PromotedCount(level);
            var others = (first ? league.Table.Skip(risers) : league.Table.Take(risers)).Select(one => one.ClubId);
            Assert.Empty(others.Intersect(World.Leagues[Club.LeagueId].Table.Select(one => one.ClubId)));
        }
        Assert.Equal(7, World.Leagues[Club.LeagueId].Division);
        Assert.False(Game.Send(ApiHelper.SkipLevelUpFeedback()).CurrentUserData.LeagueQualificationPending);
        Assert.True(Game.GetDashboard().HasJoinedLeagueInMidSeason);

        var moves = Game.Send(ApiHelper.GetPopups()).PopupList.FindAll(popup => popup.Type == PopupKind.LeagueChange);
        Assert.Equal(
            ["Another try", "Welcome to Division VIII", "Another try", "Welcome to Division VII"],
            moves.Select(popup => popup.LeagueOutcome.Heading)
        );
        Assert.Equal(
            [false, true, false, true],
            moves.Select(popup => popup.LeagueOutcome is { HasContents: true, Money: > 0, Reputation: > 0 })
        );
    }

    [Fact]
    public void Training_page_allows_for_playoffs_after_the_last_regular_round()
    {
        var league = LeaveQualifiers();
        ChangeWorld(() => World.Managers.Edit(Manager).Training.HasBegun = true);
        Assert.StartsWith("If we go through", WordsWhile(league.Rounds - 1));
        Assert.StartsWith("There's no match to train for until next season", WordsWhile(league.AllRounds - 1));

        string? WordsWhile(int round)
        {
            while (league.RoundsPlayed < round || !league.IsRoundInProgress)
                AdvanceMinutes(1);
            return Game.Send(ApiHelper.GetTrainingPage()).GetErrorMessage();
        }
    }

    /// <summary>
    /// Every club plays all others twice, and the best four play for the cup. The results decide which clubs change
    /// divisions.
    /// </summary>
    [Fact]
    public void A_season_ends_with_cups_promotion_and_relegation()
    {
        var leagues = World.Leagues.Where(league => !league.IsOfNewcomers).ToList();
        var finalists = new HashSet<(ClubLeague League, int ClubId)>();
        while (World.Seasons.End - World.Now > WorldClock.Hour)
        {
            AdvanceMinutes(.5);
            finalists.UnionWith(
                leagues.Select(league => (league, World.Playoffs.Finalist(league))).Where(one => one.Item2 != 0)
            );
        }
        Assert.Equal(leagues.Count, finalists.Count);
        Assert.All(finalists, one => Assert.True(World.Playoffs.Of(one.League)[3].Has(one.ClubId)));
        Assert.All(leagues.SelectMany(league => league.Table), standing => Assert.Equal(18, standing.Played));
        Assert.All(leagues, league =>
            Assert.Equal(4, World.Playoffs.Of(league).Count(match => match.Status == MatchStatus.Ended))
        );
        Assert.Equal(
            ["Qualifier 1", "Eliminator", "Qualifier 2", "Final"],
            World.Playoffs.Of(leagues[0]).Select(World.Playoffs.NameOf)
        );
        var rising = World.Pyramid.Moves().Select(move => move.Rises.Id).ToHashSet();
        Assert.All(leagues, league =>
        {
            var final = World.Playoffs.Of(league)[3];
            string too = rising.Contains(final.LoserOfTie) ? $"\n{World.Clubs[final.LoserOfTie].Name} go up, too" : "";
            Assert.EndsWith(
                $"{World.Clubs[World.Playoffs.Ranking(league).First()].Name} win the cup{too}",
                World.Playoffs.MeaningOf(final)
            );
        });
        var up = leagues
            .Where(league => league.Division > 1)
            .SelectMany(league => new[] { league.Table[0].ClubId, World.Playoffs.Of(league)[3].WinnerOfTie });
        var down = leagues
            .Where(league => league.Division < 7)
            .SelectMany(league => league.Table.TakeLast(4))
            .Select(standing => standing.ClubId);
        int champion = World.Pyramid.Of(2)[0].Table[0].ClubId;
        var moves = up.Select(id => (Id: id, Division: DivisionOf(id) - 1))
            .Concat(down.Select(id => (Id: id, Division: DivisionOf(id) + 1)))
            .ToList();

        AdvanceMinutes(5);
        Assert.Equal(2, World.Calendar.Season);
        Assert.All(moves, move => Assert.Equal(move.Division, DivisionOf(move.Id)));
        Assert.Equal(champion, World.Pyramid.Of(1)[0].Table[^Pyramid.Movers].ClubId);
        Assert.All(leagues, league =>
            Assert.Equal(10, league.Table.Select(standing => standing.ClubId).Distinct().Count())
        );
        Assert.All(
            leagues.SelectMany(league => league.Table, (league, standing) => (league.Id, standing.ClubId)),
            place => Assert.Equal(place.Id, World.Clubs[place.ClubId].LeagueId)
        );
        Assert.All(World.Clubs.Where(club => club.Id != Club.Id), club => Assert.InRange(club.PlayerIds.Count, 15, 18));
        Assert.Empty(TestServer.LogLines);

        var final = World.MatchesIn[leagues[0].Id].Last(match => match.Season == 1);
        World.Matches.Edit(final).WinnerId = Match.NoTeam;
        World.Commit();
        Assert.Equal(
            $"{Playoffs.TieRule}\n{World.Clubs[final.HomeId].Name} win the cup",
            World.Playoffs.MeaningOf(final)
        );

        int DivisionOf(int clubId) => World.Leagues[World.Clubs[clubId].LeagueId].Division;
    }

    [Fact]
    public void Club_that_stays_in_its_division_gets_one_notice_about_the_season()
    {
        LeaveQualifiers();
        Game.GetDashboard();
        World.Seasons.Run();
        World.Commit();
        Assert.Equal(
            ["The season is over: we came 5th in League VII.3. We stay in this division."],
            World.Notices.Of(Manager).Where(notice => notice.Page == PageNames.League).Select(notice => notice.Message)
        );
        var news = Assert
            .Single(Game.Send(ApiHelper.GetPopups()).PopupList, popup => popup.Type == PopupKind.LeagueChange)
            .LeagueOutcome;
        Assert.Equal(("Still in Division VII", "div_7_1", 0), (news.Heading, news.TrophyName, news.Money));
    }

    [Theory]
    [InlineData(1, true, "We came 1st and won the cup. Next time we want both again!")]
    [InlineData(2, true, "We came 2nd and won the cup. Next time we want to come first, too!")]
    [InlineData(1, false, "We came 1st. Next time we want the cup!")]
    public void First_division_season_news_names_the_trophies_left_to_win(int place, bool hasCup, string words)
    {
        var league = World.Leagues.Edit(World.Pyramid.Of(1)[0]);
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[place - 1].ClubId]);
        league.RoundsPlayed = league.AllRounds;
        foreach (var planned in World.MatchesOf(Club.Id).ToList())
            World.Matches.Remove(planned);
        int other = league.Table.First(standing => standing.ClubId != Club.Id).ClubId;
        for (int round = 0; round < 4; round++)
            World.Matches.Add(
                new()
                {
                    LeagueId = league.Id,
                    Season = league.Season,
                    Round = league.Rounds + round,
                    Status = MatchStatus.Ended,
                    HomeId = Club.Id,
                    AwayId = other,
                    WinnerId = hasCup ? Club.Id : other,
                }
            );
        World.Commit();
        Assert.Equal(hasCup, Game.GetDashboard().NoMatchText.StartsWith("The cup is ours!"));
        var table = Game.Send(ApiHelper.GetLeaguePage("0")).League.Table;
        Assert.Equal(hasCup, table[place - 1].HasWonPlayoffs);

        // a manager who has been away for two seasons is told only about the second
        for (int season = 0; season < 2; season++)
            ChangeWorld(() => World.LeagueNews.NotifyStaying(Club));
        var news = Game.Send(ApiHelper.GetPopups())
            .PopupList.Single(popup => popup.Type == PopupKind.LeagueChange)
            .LeagueOutcome;
        Assert.Contains(words, news.EncodeToJson());
    }

    [Fact]
    public void Last_round_tells_each_club_what_its_final_place_means()
    {
        var league = World.Leagues.Edit(World.Pyramid.Of(6)[0]);
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[^1].ClubId]);
        foreach (var other in league.Table.Where(one => one.ClubId != Club.Id))
            other.Won = 9;
        league.RoundsPlayed = league.Rounds - 1;
        league.StartsAt = World.Now - (league.Rounds - 1) * WorldClock.Day;
        World.Commit();
        AdvanceMinutes(6);
        Assert.Equal(league.Rounds, league.RoundsPlayed);
        var match = World.MatchesOf(Club.Id).Last(match => match.Status == MatchStatus.Ended);
        Assert.Contains("go down", Game.Send(ApiHelper.GetMatchSummary(match.Id)).Match.Consequence);
        Assert.Contains(World.Notices.Of(Manager), notice =>
            notice.PageId == match.Id && notice.Message.EndsWith(" · Round 18: we go down")
        );

        var own = league.StandingOf(Club.Id);
        foreach (
            var (place, meaning) in new[]
            {
                (1, "go up, and play for the cup"),
                (4, "are in the playoffs"),
                (6, "stay in Division VI"),
                (7, "go down"),
            }
        )
        {
            World.Leagues.Edit(league).Table.Remove(own);
            league.Table.Insert(place - 1, own);
            World.Commit();
            Assert.Equal(meaning, World.FinalPlaces.MeaningFor(Club.Id, league));
        }
    }

    [Fact]
    public void Home_page_and_league_table_show_promotion_after_the_playoffs()
    {
        var league = World.Leagues.Edit(LeaveQualifiers());
        league.RoundsPlayed = league.AllRounds;
        foreach (var one in league.Table)
            one.Played = league.Rounds;
        var own = league.StandingOf(Club.Id);
        foreach (var (place, outlook) in new[] { (2, "Going up!"), (3, "We made the playoffs") })
        {
            World.Leagues.Edit(league).Table.Remove(own);
            league.Table.Insert(place - 1, own);
            World.Commit();
            Assert.Equal(outlook, Game.GetDashboard().LeagueOutlook.StatusText);
            var table = Game.Send(ApiHelper.GetLeaguePage("0")).League.Table;
            Assert.Equal(
                outlook,
                LeagueZones.DescribeOutlook(table[place - 1], table, LeagueZones.OfDivision(league.Division))
            );
        }
    }

    [Fact]
    public void League_pages_show_consistent_tables_fixtures_and_statistics()
    {
        var league = LeaveQualifiers();
        AdvanceMinutes(15 * 4);
        var page = Game.Send(ApiHelper.GetLeaguePage("0"));
        Assert.Equal(
            (league.Id, "VII.3", 7, true),
            (page.League.Id, page.League.Name, page.League.DivisionId, page.ShowPlayoffsTab)
        );
        Assert.Equal(page.League.EncodeToJson(), Game.Send(ApiHelper.GetLeaguePage("vii.3")).League.EncodeToJson());
        Assert.Equal(
            ["VII.3", "VII.3", "I.1", "VI.1", "V.1"],
            new[] { "League VII.3", "7.3", "vantrel premier", "vi", "Division V" }.Select(name =>
                Game.Send(ApiHelper.GetLeaguePage(name)).League.Name
            )
        );
        Assert.StartsWith("There is no such league", Game.Send(ApiHelper.GetLeaguePage("Premier")).Message);
        Assert.Equal(Club.Id, Assert.Single(page.League.Table, row => !row.IsBot).TeamId);
        Assert.All(page.League.Table, row =>
            Assert.Equal((3, 2 * row.Wins + row.Ties), (row.MatchesPlayed, row.Points))
        );
        Assert.Equal(4, page.League.Table.Count(row => row.IsInPlayoffPlace));
        Assert.Equal(("LIVE", 0), (page.NextLeagueMatch.Status, page.SecondsUntilNextMatch));
        var premier = Game.Send(ApiHelper.GetLeaguePage("vantrel premier"));
        Assert.Equal((-1, 0), (premier.NextLeagueMatch.Id, premier.SecondsUntilNextMatch));

        var days = Game.Send(ApiHelper.GetLeagueFixturesData(0, 1)).MatchDays;
        Assert.Equal((18, "Round 1", "Live now"), (days.Count, days[0].Name, days[3].StartTimeText));
        Assert.Equal(
            ["Round 3", "Round 4", "Round 5", "Round 6"],
            Game.Send(ApiHelper.GetLeagueFixturesData(league.Id, 0)).MatchDays.Select(day => day.Name)
        );
        var played = days.SelectMany(day => day.Matches).Where(match => match.IsMatchEnded()).ToList();
        int wickets = played.Sum(match =>
            int.Parse(match.HomeTeamScore.Split('/')[1]) + int.Parse(match.AwayTeamScore.Split('/')[1])
        );
        var performances = World.Statistics.Of(league, league.Season).ToList();
        Assert.Equal(wickets, performances.Sum(one => one.Figures.Wickets));
        Assert.Equal(played.Count, performances.Sum(one => one.Figures.Awards));
        Assert.InRange(performances.Sum(one => one.Figures.Catches + one.Figures.Stumpings), wickets / 2, wickets);

        var scorers = Game.Send(ApiHelper.GetMostRuns(league.Id, page.Seasons[0].Id)).Players;
        Assert.Equal((20, performances.Max(one => one.Figures.Runs)), (scorers.Count, scorers[0].Runs));
        Assert.Equal(scorers.OrderByDescending(player => player.Runs), scorers);
        Assert.All(scorers, player =>
            Assert.Equal(Ratings.Batting(World.Cricketers[player.PlayerId]), player.BattingStars)
        );
        Assert.Equal(
            (11, 1, 1, league),
            (
                page.League.AllStarTeam.AllStarPlayers.Count,
                page.League.AllStarTeam.AllStarPlayers.Count(player => player.IsCaptain),
                page.League.AllStarTeam.AllStarPlayers.Count(player => player.IsWicketKeeper),
                AllStars.LeagueOf(page.League.AllStarTeam.Id, World)
            )
        );

        var own = Game.Send(ApiHelper.GetTeamMatches(0));
        Assert.Equal((3, 1), (own.FutureMatches.Count, own.LiveMatches.Count));
        Assert.Equal(own.EndedMatches.OrderByDescending(match => match.StartTime), own.EndedMatches);
        Assert.Equal(
            14,
            Game.Send(ApiHelper.GetTeamMatches(Club.Id, 1, 1)).FutureMatches.Count(match => match.StartTime > 0)
        );

        // an arranged friendly is listed, no matter how far ahead it is
        var friendly = World.ClubMatches.Arrange(
            Friendlies.Kind,
            Club,
            World.Clubs.First(club => club != Club),
            World.Now + 5 * WorldClock.Day
        );
        Assert.Equal(friendly.Id, Game.Send(ApiHelper.GetTeamMatches(0)).FutureMatches[0].Id);
    }

    [Fact]
    public void Unseen_league_news_keeps_only_the_latest_result_but_every_cup()
    {
        var league = LeaveQualifiers();
        AdvanceMinutes(15 * 3);
        World.LeagueNews.AnnounceCupWinner(Club, league);
        World.Commit();
        var popups = Game.Send(ApiHelper.GetPopups()).PopupList;
        var match = World.Matches.Last(match => match.Has(Club.Id) && match.Status == MatchStatus.Ended);
        Assert.Equal(
            [match.Id],
            popups
                .Where(popup => popup.Type == PopupKind.LeagueResult)
                .Select(popup => popup.LeagueMatchResultData.Match.Id)
        );
        for (int night = 0; night < 30; night++)
            World.LeagueNews.NotifyOfResult(Club, league, match);
        World.Commit();
        Assert.Equal(5, World.Notices.Of(Manager).Count(notice => notice.Page == PageNames.MatchSummary));
        Assert.Contains("VII.3", popups.Single(popup => popup.Type == PopupKind.LeagueCupWon).Message);
        var messages = Game.Send(ApiHelper.GetChat(league.ChatBox, 0)).Messages;
        Assert.StartsWith($"{Club.Name} have won the League", messages.First(message => message.IsNews).Message);
        Assert.InRange(GetShownRank(), 1, 10);
        ChangeWorld(() => World.Leagues.Edit(league).Season++);
        Assert.Equal(0, GetShownRank());
        World.Matches.Remove(match);
        World.Commit();
        Assert.DoesNotContain(Game.Send(ApiHelper.GetPopups()).PopupList, popup =>
            popup.Type == PopupKind.LeagueResult
        );

        // returns 0 if the next season has begun, because the match doesn't count in the new table
        int GetShownRank() =>
            Game.Send(ApiHelper.GetPopups())
                .PopupList.Single(popup => popup.Type == PopupKind.LeagueResult)
                .LeagueMatchResultData.LeaguePosition;
    }

    /// <summary>Only a manager's club that is strong in both batting and bowling has this effect.</summary>
    [Fact]
    public void First_division_players_improve_faster_behind_a_strong_managers_club()
    {
        var league = World.Pyramid.Of(1)[0];
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[4].ClubId]);
        float usual = Learn();
        Teach(batting: 11_000, bowling: 0);
        float behindBatsmen = Learn();
        Teach(batting: 11_000, bowling: 11_000);
        Assert.True(Learn() > 2 * Math.Max(usual, behindBatsmen));

        void Teach(int batting, int bowling)
        {
            foreach (var player in World.PlayersOf(Club).ConvertAll(World.Cricketers.Edit))
            {
                player.BattingSeam = batting;
                player.BattingSpin = batting;
                player.BowlingMain = bowling;
                player.BowlingVariation = bowling;
            }
        }

        // returns the number of stars that the other clubs' players gain in a season, ignoring players who are past
        // their best
        float Learn()
        {
            var players = league
                .Table.Where(standing => standing.ClubId != Club.Id)
                .SelectMany(standing => World.Clubs[standing.ClubId].PlayerIds)
                .Select(id => World.Cricketers[id])
                .Where(player => PlayerCards.AgeInYears(player, World.Now) < SkillPoints.DeclineAge)
                .ToList();
            float before = players.Sum(Ratings.Best);
            World.PlayerDevelopment.PassSeason();
            World.Commit();
            return players.Sum(Ratings.Best) - before;
        }
    }

    /// <summary>
    /// Whether the division starts out weaker or stronger, after six seasons it is about as strong as the manager's
    /// club, and stays that way.
    /// </summary>
    [Theory]
    [InlineData(.8f), InlineData(1.6f)]
    public void First_division_adapts_to_the_strength_of_the_best_managers_club(float skillFactor)
    {
        var league = World.Pyramid.Of(1)[0];
        World.LeaguePlaces.Swap(Club, World.Clubs[league.Table[4].ClubId]);
        var rivals = league.Table.Select(standing => World.Clubs[standing.ClubId]).Where(club => club != Club).ToList();
        foreach (var player in rivals.SelectMany(World.PlayersOf))
            World.Cricketers.Edit(player).ScaleSkills(skillFactor);
        for (int season = 1; season <= 12; season++)
        {
            foreach (var player in World.PlayersOf(Club).ConvertAll(World.Cricketers.Edit))
                player.BattingSeam = player.BattingSpin = player.BowlingMain = player.BowlingVariation = 11_000;
            float own = Strength.Of(Club, World).Total;
            World.PlayerDevelopment.PassSeason();
            World.Commit();
            if (season > 6)
                Assert.InRange(rivals.Average(club => Strength.Of(club, World).Total) / own, .88f, 1.02f);
        }
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Retired_player_is_replaced_by_a_youngster_and_the_manager_is_told(bool isAway)
    {
        int id = Player.StartMatch();
        int players = Club.PlayerIds.Count;
        var oldest = World.Cricketers.Edit(World.Cricketers[Club.PlayerIds[0]]);
        oldest.BornAt = World.Now - 39 * Core.Player.DaysAYear * WorldClock.Day;
        World.Auctions.Add(
            new()
            {
                PlayerId = oldest.Id,
                SellerId = Club.Id,
                EndsAt = World.Now + WorldClock.Day,
            }
        );
        Manager.HasClosedGame = isAway;
        World.Seasons.Run();
        World.Commit();
        Assert.Equal(
            isAway,
            World
                .PopupsOf[Manager.Id]
                .Exists(popup => popup.Type == PopupKind.PlayersRetired && popup.Text.StartsWith(oldest.Name))
        );
        Assert.Equal((players, false), (Club.PlayerIds.Count, Club.PlayerIds.Contains(oldest.Id)));
        Assert.All(World.Auctions, auction => Assert.NotNull(World.Cricketers.Find(auction.PlayerId)));
        Assert.InRange(PlayerCards.AgeInYears(World.Cricketers[Club.PlayerIds[^1]], World.Now), 17, 22);
        var notice = World
            .Notices.Of(Manager)
            .Single(notice => notice.Message.StartsWith($"{oldest.Name} has retired."));
        Assert.Equal((PageNames.Player, Club.PlayerIds[^1]), (notice.Page, notice.PageId));
        Assert.Equal(ResponseStatus.Success, Player.ReportResult(id, Player.PlayMatch(id)).Status);
    }
}
