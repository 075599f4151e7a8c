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
    void JoinDivisionVII() =>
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

    /// <summary>A season has 14 rounds. At first, the fixtures show only the next ones.</summary>
    [Fact]
    public void Fixtures_still_show_the_whole_season_after_visiting_a_match()
    {
        JoinLeague();
        OpenFixturesOfWholeSeason();
        Driver.ScrollTo("Round 14");

        VisitLastMatch();

        Driver.See("Round 14");
    }

    void OpenFixturesOfWholeSeason()
    {
        Go(new ToLeague());
        Driver.Tap("Fixtures");
        Driver.ScrollTo("Whole season");
        Driver.Tap("Whole season");
    }

    /// <summary>Opens the last match in the list of fixtures, and returns to the list.</summary>
    void VisitLastMatch()
    {
        var lastMatch = Driver.Screen.DescendantsAndSelf().OfType<MatchLine>().Last(match => match.IsVisible);
        lastMatch.ScrollIntoView();
        Driver.Settle();
        Driver.Tap(lastMatch);
        Driver.WaitUntil(() => Game.Page?.Route is not ToLeague);
        Driver.Press(Key.Escape);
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
        AdvanceToTimeBeforeMatch(minutes: 3);
        Go(new ToLeague());
        Driver.Tap("Fixtures");
        Driver.See("In 3 minutes");

        AdvanceTime(seconds: 60);

        Driver.See("In 2 minutes");
    }

    /// <summary>Lets time pass in the world until the club's next match begins in the given time.</summary>
    void AdvanceToTimeBeforeMatch(int minutes)
    {
        var match = ReadWorld(() => World.Preparations.NextMatchOf(Manager)!);
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt)) - TimeSpan.FromMinutes(minutes));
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

    /// <summary>New clubs go up from the qualifiers to Division VIII, and from there to Division VII.</summary>
    [Fact]
    public void League_page_stops_counting_down_to_promotions_in_Division_VII()
    {
        JoinLeague();
        Go(new ToLeague());
        Driver.See("Promotions to Division VIII");

        JoinDivisionVII();
        VisitOtherPage();

        Driver.See("League VII.");
        Assert.False(Driver.Shows("Promotions to"));
    }

    /// <summary>Leaves the league page and comes back, which updates it.</summary>
    void VisitOtherPage()
    {
        Go(new ToTeam(OwnClub.Id));
        Driver.See("Trophies");
        Driver.Press(Key.Escape);
    }

    /// <summary>New clubs begin in a qualifier league, from which the best go up to a higher one.</summary>
    [Fact]
    public void Finished_qualifier_league_says_that_the_best_clubs_have_gone_up()
    {
        JoinLeague();
        int formerLeagueId = OwnClub.LeagueId;
        JoinDivisionVII();
        FinishLeague(formerLeagueId);

        Go(new ToLeague(formerLeagueId, IsQualifier: true));

        Driver.See("The best clubs have gone up.");
    }

    void FinishLeague(int leagueId) =>
        ChangeWorld(() =>
        {
            var league = World.Leagues.Edit(World.Leagues[leagueId]);
            league.RoundsPlayed = league.AllRounds;
        });

    /// <summary>Moves the club from the qualifiers to another league, and opens that league's page.</summary>
    void OpenLeagueAfterQualifiers()
    {
        JoinDivisionVII();
        Driver.WaitUntil(() => !Game.Manager.IsNewcomer);
        Go(new ToLeague());
        Driver.See(World.Leagues[OwnClub.LeagueId].Title);
    }

    /// <summary>The page shows how many stars the eleven players have together, beside those of the next opponent.</summary>
    [Fact]
    public void Open_league_page_shows_the_clubs_new_strength()
    {
        SetBattingStarsOfEachPlayer(1);
        OpenLeagueAfterQualifiers();
        Driver.See("11 v ");

        SetBattingStarsOfEachPlayer(10);

        Driver.See("110 v ");
    }

    void SetBattingStarsOfEachPlayer(int stars) =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
            {
                World.Cricketers.Edit(player).BattingSeam = stars * SkillPoints.PerLevel;
                player.BattingSpin = player.BattingSeam;
            }
        });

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
    /// The last few pages still follow their matches, because the manager can go back to them. The server limits how
    /// many matches a game can follow, but has to allow for all of these pages.
    /// </summary>
    [Fact]
    public void Page_with_the_clubs_matches_shows_live_scores_even_after_many_such_pages()
    {
        JoinLeague();
        var match = World.Preparations.NextMatchOf(Manager)!;
        AdvanceToStart(match.StartsAt);

        foreach (int clubId in new[] { 1, 15, 25, 35, 45, 55 })
            OpenMatchesOf(clubId);
        OpenMatchesOf(OwnClub.Id);
        Driver.See(GetFirstScore(match));
        AdvanceWorld(TimeSpan.FromMinutes(1));

        WaitForPush(() => Driver.Shows(GetFirstScore(match)));
    }

    /// <summary>Opens the page with a club's matches, and waits until the game follows the first of them.</summary>
    void OpenMatchesOf(int clubId)
    {
        Go(new ToTeamMatches(clubId));
        int firstMatchId = World.MatchesOf(clubId).Min(match => match.Id);
        WaitForListening(Rooms.OfMatch(firstMatchId));
    }

    /// <summary>Makes the club so strong that it wins its league, whatever the manager does.</summary>
    void MakeClubUnbeatable() =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(factor: 5);
        });

    /// <summary>Waits until a text can be read, and closes the popups that cover the page in the meantime.</summary>
    void SeeBelowPopups(string text) =>
        Driver.WaitUntil(() =>
        {
            ClosePopups();
            return Driver.Shows(text);
        });

    /// <summary>The page shows how many matches the club has won, lost and tied. It wins all 14 of this season.</summary>
    [Fact]
    public void Open_league_page_shows_the_clubs_record_throughout_a_season()
    {
        JoinLeague();
        MakeClubUnbeatable();
        Go(new ToLeague());

        for (int wins = 1; wins <= 14; wins++)
        {
            PlayNextMatch();
            SeeBelowPopups($"{wins}-0-0");
        }
    }

    /// <summary>Lets time pass until the club's next match is over.</summary>
    void PlayNextMatch()
    {
        const int MaxMatchSeconds = 6 * 60;
        var match = ReadWorld(() => World.Preparations.NextMatchOf(Manager)!);
        AdvanceTime(World.Clock.SecondsTo(match.StartsAt) + MaxMatchSeconds, step: 10);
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
