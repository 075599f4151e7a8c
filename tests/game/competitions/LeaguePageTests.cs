using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the league page and the pages about the club's matches. New clubs play in the qualifiers.</summary>
public sealed class LeaguePageTests : ClubTests
{
    /// <summary>Lets time pass until the club's next match has just begun.</summary>
    void AdvanceToNextMatch()
    {
        var match = ReadWorld(() => World.Preparations.NextMatchOf(Manager)!);
        AdvanceToStart(match.StartsAt);
    }

    /// <summary>Lets time pass until a match that begins at the given time has just begun.</summary>
    void AdvanceToStart(long startsAt)
    {
        // long frames save time
        const int SecondsPerFrame = 5;
        AdvanceTime(World.Clock.SecondsTo(startsAt) + 2 * SecondsPerFrame, step: SecondsPerFrame);
    }

    /// <summary>Moves the club from the qualifiers to a league of Division VII.</summary>
    void LeaveQualifiers() =>
        ChangeWorld(() =>
        {
            var club = World.Clubs.Edit(OwnClub);
            club.LeagueId = 0;
            World.Pyramid.AddClub(club);
        });

    [Fact]
    public void League_page_lists_the_opponents_and_the_fixtures()
    {
        JoinLeague();
        var table = World.Leagues[OwnClub.LeagueId].Table;
        var opponent = World.Clubs[table.First(standing => standing.ClubId != OwnClub.Id).ClubId];

        Go(new ToLeague());

        Driver.See(opponent.Name);
        Driver.Tap("Fixtures");
        Driver.See("Round 1");
    }

    [Fact]
    public void League_page_shows_what_the_manager_has_just_written_in_its_chat()
    {
        JoinLeague();
        ChangeWorld(() => World.Chats.Write(World.Leagues[OwnClub.LeagueId].ChatBox, Manager, "May the best win!"));
        Go(new ToLeague());

        // pressing the latest message opens the chat
        Driver.ScrollTo("May the best win!");
        Driver.Tap("May the best win!");
        Driver.Tap("Say something");
        Driver.Type("And the rest too.");
        Driver.Press(Key.Enter);
        Driver.See("And the rest too.");
        CloseChat();

        Assert.True(Driver.Shows("And the rest too."));
    }

    void CloseChat()
    {
        Driver.Press(Key.Escape);
        Driver.DontSee("Say something");
        Driver.Settle();
    }

    /// <summary>
    /// Moves the club to seventh place of a league whose regular rounds are over. Only the best four clubs play for the
    /// cup after that.
    /// </summary>
    void EndRegularRounds(bool arePlayoffsOver) =>
        ChangeWorld(() =>
        {
            var league = World.Leagues.Edit(World.Pyramid.LeaguesOf(Pyramid.Divisions)[0]);
            int clubInSeventhPlace = league.Table[6].ClubId;
            World.LeaguePlaces.Swap(OwnClub, World.Clubs[clubInSeventhPlace]);
            foreach (var match in World.MatchesIn[league.Id])
                World.Matches.Remove(match);
            foreach (var standing in league.Table)
                standing.Played = league.Rounds;
            league.RoundsPlayed = arePlayoffsOver ? league.AllRounds : league.Rounds;
        });

    /// <summary>The best four clubs play for the cup after the regular rounds, but this club is only seventh.</summary>
    [Fact]
    public void League_season_goes_on_while_other_clubs_play_in_the_playoffs()
    {
        JoinLeague();
        EndRegularRounds(arePlayoffsOver: false);

        Go(new ToLeague());

        Driver.See("Our matches are over.");
        Assert.Equal("Playoffs", Game.FindDeep<LeagueView>()!.Subtitle);
        Assert.False(Driver.Shows("The season is over"));
    }

    /// <summary>The best four clubs play for the cup after the regular rounds, but this club is only seventh.</summary>
    [Fact]
    public void League_season_is_over_after_the_playoffs_of_other_clubs()
    {
        JoinLeague();
        EndRegularRounds(arePlayoffsOver: true);

        Go(new ToLeague());

        Driver.See("Our matches are over.");
        Assert.Equal("The season is over", Game.FindDeep<LeagueView>()!.Subtitle);
        Assert.False(Driver.Shows("Playoffs ·"));
    }

    /// <summary>At first, the fixtures show only the next rounds.</summary>
    [Fact]
    public void Fixtures_still_show_the_whole_season_after_visiting_a_match()
    {
        JoinLeague();
        Go(new ToLeague());
        Driver.Tap("Fixtures");
        Driver.ScrollTo("Whole season");
        Driver.Tap("Whole season");
        Driver.ScrollTo("Round 14");

        var lastMatch = Driver.Screen.DescendantsAndSelf().OfType<MatchLine>().Last(match => match.IsVisible);
        lastMatch.ScrollIntoView();
        Driver.Settle();
        Driver.Tap(lastMatch);
        Driver.WaitUntil(() => Game.Page?.Route is not ToLeague);
        Driver.Press(Key.Escape);

        Driver.See("Round 14");
    }

    [Fact]
    public void Home_leads_to_the_clubs_live_match()
    {
        JoinLeague();
        AdvanceToNextMatch();

        Driver.Tap("LIVE NOW");

        Driver.WaitUntil(() => Game.Page?.Route is ToLiveMatch);
    }

    [Fact]
    public void Open_league_page_offers_to_watch_the_clubs_match_when_it_begins()
    {
        JoinLeague();
        Go(new ToLeague());
        Driver.See("Set line-up");

        AdvanceToNextMatch();

        Driver.See("Watch");
    }

    [Fact]
    public void Open_league_page_shows_the_score_of_the_clubs_match()
    {
        JoinLeague();
        Go(new ToLeague());
        AdvanceToNextMatch();
        Driver.See("Watch");

        AdvanceWorld(TimeSpan.FromMinutes(1));

        string score = ReadWorld(() => MatchCards.NextMatchOf(OwnClub, World).ScoreFor(OwnClub.Id));
        WaitForPush(() => Driver.Shows(score));
    }

    [Fact]
    public void Fixtures_count_down_to_the_next_match()
    {
        JoinLeague();
        Go(new ToLeague());
        Driver.Tap("Fixtures");
        string timeLeftBefore = GetTimeLeft();
        Driver.See(timeLeftBefore);

        AdvanceTime(90);

        Assert.NotEqual(timeLeftBefore, GetTimeLeft());
        Driver.WaitUntil(() => Driver.Shows(GetTimeLeft()));

        string GetTimeLeft()
        {
            var matches = ReadWorld(() => World.MatchesIn[OwnClub.LeagueId].ToList());
            long nextStart = matches.Where(match => match.Status == MatchStatus.Future).Min(match => match.StartsAt);
            return $"In {Quantity.OfWait(World.Clock.SecondsTo(nextStart))}";
        }
    }

    /// <summary>A match of the club's league that is being played by two other clubs.</summary>
    ClubMatch FindOthersLiveMatch() =>
        ReadWorld(() =>
            World.MatchesIn[OwnClub.LeagueId].First(match => match.Status == MatchStatus.Live && !match.Has(OwnClub.Id))
        );

    /// <summary>Returns the score of the side that bats first, as pages show it.</summary>
    string GetFirstScore(ClubMatch match)
    {
        var card = ReadWorld(() => MatchCards.Create(match, World));
        return card.HomeTeamScore != "" ? card.HomeTeamScore : card.AwayTeamScore;
    }

    [Fact]
    public void Fixtures_update_the_live_scores_of_other_clubs()
    {
        JoinLeague();
        AdvanceToNextMatch();
        Go(new ToLeague());
        Driver.Tap("Fixtures");
        Driver.See("Live now");
        var match = FindOthersLiveMatch();
        string scoreBefore = GetFirstScore(match);
        WaitForListening(Rooms.OfMatch(match.Id));

        AdvanceWorld(TimeSpan.FromMinutes(1));

        Assert.NotEqual(scoreBefore, GetFirstScore(match));
        WaitForPush(() => Driver.Shows(GetFirstScore(match)));
    }

    /// <summary>Leagues for newcomers, such as the qualifiers, count down to the next promotions.</summary>
    [Fact]
    public void League_page_shows_the_new_division_after_a_promotion()
    {
        JoinLeague();
        Go(new ToLeague());
        Driver.See("Promotions to Division VIII"); // above the qualifiers

        LeaveQualifiers();
        // the league page is updated when the manager returns to it
        Go(new ToTeam(OwnClub.Id));
        Driver.See("Trophies");
        Driver.Press(Key.Escape);

        Driver.See("League VII.");
        bool countsDownToPromotions = Game.FindDeep<LeagueView>()!.Promotions.Active;
        Assert.False(countsDownToPromotions);
    }

    /// <summary>New clubs begin in a qualifier league, from which the best go up to a higher one.</summary>
    [Fact]
    public void Finished_qualifier_league_says_that_the_best_clubs_have_gone_up()
    {
        JoinLeague();
        int formerLeagueId = OwnClub.LeagueId;
        LeaveQualifiers();
        ChangeWorld(() =>
        {
            var formerLeague = World.Leagues.Edit(World.Leagues[formerLeagueId]);
            formerLeague.RoundsPlayed = formerLeague.AllRounds;
        });

        Go(new ToLeague(formerLeagueId, IsQualifier: true));

        Driver.See("The best clubs have gone up.");
    }

    /// <summary>Moves the club from the qualifiers to another league, and opens that league's page.</summary>
    void OpenLeagueAfterQualifiers()
    {
        LeaveQualifiers();
        Driver.WaitUntil(() => !Game.Manager.IsNewcomer);
        Go(new ToLeague());
        Driver.See(World.Leagues[OwnClub.LeagueId].Title);
    }

    [Fact]
    public void Open_league_page_shows_the_clubs_new_strength()
    {
        OpenLeagueAfterQualifiers();

        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).BattingSeam = 15_000;
        });

        // the page compares the stars of both clubs
        float batting = Strength.Of(OwnClub, World, World.NextMatchOf(OwnClub)).Batting;
        Driver.See($"{Rounding.ToWholeStars(batting)} v ");
    }

    [Fact]
    public void Open_league_page_follows_the_club_to_another_league()
    {
        OpenLeagueAfterQualifiers();

        var newLeague = World.Pyramid.LeaguesOf(Pyramid.Divisions).First(league => league.Id != OwnClub.LeagueId);
        ChangeWorld(() => World.LeagueSwitches.Switch(OwnClub, newLeague));

        Driver.See(newLeague.Title);
    }

    [Fact]
    public void Page_of_another_league_shows_when_its_next_match_begins()
    {
        JoinLeague();
        const int LowestDivision = Pyramid.Divisions;
        var otherLeague = World.Pyramid.LeaguesOf(LowestDivision)[0];
        Go(new ToLeague(otherLeague.Id));
        Driver.See("Match 1 of 18 in");

        AdvanceToStart(otherLeague.StartOf(0));
        ClosePopups();

        Driver.See("Match 1 of 18 · live now");
    }

    [Fact]
    public void Club_matches_page_leads_from_an_upcoming_match_to_the_lineup()
    {
        JoinLeague();
        Go(new ToTeamMatches());
        Driver.See("Coming up");

        Driver.Tap("Set line-up");

        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
    }

    /// <summary>
    /// The server sends live scores only to pages that listen to a match, and a game can't listen to all matches at
    /// once.
    /// </summary>
    [Fact]
    public void Club_matches_page_gets_live_scores_after_many_such_pages_were_opened()
    {
        int[] clubsOfDifferentLeagues = [1, 15, 25, 35, 45, 55]; // together, they have too many matches
        foreach (int clubId in clubsOfDifferentLeagues)
        {
            Go(new ToTeamMatches(clubId));
            int firstMatchId = World.MatchesOf(clubId).Min(match => match.Id);

            // fails if the server doesn't accept another listener
            WaitForListening(Rooms.OfMatch(firstMatchId));
        }
    }

    /// <summary>Makes the club so strong that it wins its league, whatever the manager does.</summary>
    void MakeClubUnbeatable() =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(factor: 5);
        });

    /// <summary>The club's wins, losses and ties in a league, as its page shows them.</summary>
    string GetRecord(int leagueId)
    {
        var standing = ReadWorld(() => World.Leagues[leagueId].StandingOf(OwnClub.Id));
        return $"{standing.Won}-{standing.Lost}-{standing.Tied}";
    }

    /// <summary>Waits until a text can be read, and closes the popups that cover the page in the meantime.</summary>
    void SeeBelowPopups(string text) =>
        Driver.WaitUntil(() =>
        {
            ClosePopups();
            return Driver.Shows(text);
        });

    /// <summary>The game stays open for a whole season, in which the club plays 14 matches.</summary>
    [Fact]
    public void Open_league_page_shows_the_clubs_record_throughout_a_season()
    {
        JoinLeague();
        MakeClubUnbeatable();
        int leagueId = OwnClub.LeagueId;
        Go(new ToLeague());
        Driver.See("Match 1 of 14");

        while (!World.Leagues[leagueId].IsOver)
        {
            AdvanceTime(10 * 60, step: 10);
            SeeBelowPopups(GetRecord(leagueId));
        }
    }

    /// <summary>
    /// Lets time pass until the club leaves its league and, when all others of that level are over, joins the next.
    /// </summary>
    void AdvanceToNextLeague()
    {
        int formerLeagueId = OwnClub.LeagueId;
        while (OwnClub.LeagueId == 0 || OwnClub.LeagueId == formerLeagueId)
            AdvanceWorld(TimeSpan.FromMinutes(1));
    }

    /// <summary>Waits for one of the popups with news, and closes those that come before it.</summary>
    void SeeNews(string text) =>
        Driver.WaitUntil(() =>
        {
            if (Driver.Shows(text))
                return true;
            if (Game.IsOccupied)
                Driver.Press(Key.Escape);
            return false;
        });

    [Fact]
    public void Winner_of_a_qualifier_league_is_welcomed_to_the_lowest_division()
    {
        JoinLeague();
        MakeClubUnbeatable();

        AdvanceToNextLeague();

        SeeNews("Welcome to Division VIII");
    }
}
