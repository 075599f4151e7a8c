using System.Runtime.CompilerServices;
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page of the fantasy league and its parts with canned responses.</summary>
public class FantasyLeagueViewTests
{
    const int LiveMatchId = 7;

    /// <summary>Creates the page while a match of the first match day is being played.</summary>
    static GamePage CreatePage(FantasyLeagueData days, FantasyLeaderboardsData? rankings = null)
    {
        var match = new Match { Id = LiveMatchId, Status = MatchStatus.Live };
        return new(
            new ToFantasyLeague(),
            // the page compares the days with the earlier ones, so each response needs an object of its own
            new CannedAnswer(ApiHelper.GetFantasyMatchDays().Path, _ => Copy(days)),
            (ApiHelper.GetFantasyMatches(1), new FantasyLeagueMatchDayData { Matches = [match] }),
            (ApiHelper.GetFantasySquad(1), new FantasyLeagueSquadPlayersData()),
            (ApiHelper.GetWorldCupGroupsData(), new WorldCupGroupsData()),
            (ApiHelper.GetWorldCupMatchesList(), new WorldCupMatchesData()),
            (ApiHelper.GetFantasyLeagueLeaderboardData(1), rankings ?? new())
        );

        static FantasyLeagueData Copy(FantasyLeagueData days) =>
            Json.CreateFromJson<FantasyLeagueData>(days.EncodeToJson());
    }

    static FantasyLeagueData CreateMatchDays(params string[] names) =>
        new()
        {
            MatchDayIds = [.. Enumerable.Range(1, names.Length)],
            MatchDayNames = [.. names],
            DaysBegun = 1,
        };

    /// <summary>Shows the last match day of a world cup, for which the manager has chosen no players.</summary>
    static void ShowFinal(FantasyEleven view, string matchStatus, int secondsToNextCup = 0)
    {
        var days = CreateMatchDays("Final");
        days.TimeToNextCup = secondsToNextCup;
        view.Show(days, chosen: 0);
        view.Show(new FantasyLeagueMatchDayData { Matches = [new() { Status = matchStatus }] }, ownTeamId: 1);
        view.Show(new FantasyLeagueSquadPlayersData());
    }

    /// <summary>Managers pick an eleven for each match day of the fantasy league, before the day begins.</summary>
    [Theory]
    [InlineData(MatchStatus.Live, "pick an eleven for the next")]
    [InlineData(MatchStatus.Ended, "You didn't pick an eleven that day")]
    public void Match_day_without_an_eleven_is_explained(string matchStatus, string explanation)
    {
        var view = new FantasyEleven();
        var driver = new ScreenDriver(view);

        ShowFinal(view, matchStatus);

        driver.See(explanation);
    }

    /// <summary>
    /// Opens the choice of an eleven for which four batsmen and four bowlers are chosen already. An eleven has six
    /// batsmen and five bowlers.
    /// </summary>
    static ScreenDriver OpenElevenWithEightPlayers([CallerMemberName] string test = "")
    {
        var driver = new ScreenDriver(
            SampleFantasy.OpenPage(players: 8, isOpen: true, presses: ["Change eleven"]),
            test
        );
        driver.See("Save 8/11");
        driver.Screen.FindDeep<FantasySquadView>()!.FindDeep<TilePicker>()!.Select(1);
        driver.Settle();
        return driver;
    }

    /// <summary>Chooses more players of the first club, six of whom are chosen already.</summary>
    /// <param name="indices">Which of the players with this role, from 0.</param>
    static void ChoosePlayers(ScreenDriver driver, string role, params int[] indices)
    {
        var candidates = SampleFantasy.CreateTeam(0).Players.Skip(6).Where(player => player.Role == role).ToList();
        foreach (int index in indices)
        {
            var player = candidates[index];
            var button = driver.Screen.FindDeep<Pressable>(button =>
                button.Name == player.Player.Name && button.IsVisible && button is not PhotoSlot
            )!;
            button.ScrollIntoView();
            driver.Settle();
            driver.Tap(button);
        }
    }

    /// <summary>An eleven has six batsmen and five bowlers. Four of each are chosen at first.</summary>
    [Fact]
    public void Fantasy_eleven_takes_no_seventh_batsman()
    {
        var driver = OpenElevenWithEightPlayers();
        ChoosePlayers(driver, "BATSMAN", 0, 1);
        driver.See("6 of 6 batsmen");

        ChoosePlayers(driver, "BATSMAN", 2);

        driver.See("Cannot select more than 6 batsmen");
    }

    /// <summary>Four batsmen and four bowlers are chosen at first.</summary>
    [Fact]
    public void Fantasy_eleven_is_complete_with_six_batsmen_and_five_bowlers()
    {
        var driver = OpenElevenWithEightPlayers();

        ChoosePlayers(driver, "BATSMAN", 0, 1);
        ChoosePlayers(driver, "BOWLER", 0);

        driver.See("Save 11/11");
    }

    [Fact]
    public void Namesakes_in_a_fantasy_eleven_are_shown_with_their_initials()
    {
        string[] names = ["Ravi Kumar", "Anil Kumar", "Ben Hill"];
        var players = names.Select((name, index) => new Player { Id = index + 1, Name = name }).ToList();

        new FantasyPhoto().Show(
            players.ConvertAll(player => new FantasyLeaguePlayer { Player = player }),
            captainId: 1,
            hasBegun: false
        );

        Assert.Equal(["R. Kumar", "A. Kumar", "Hill"], players.Select(player => player.UniqueLastName));
    }

    [Fact]
    public void Countdown_to_the_next_world_cup_reports_when_it_ends()
    {
        bool hasEnded = false;
        var view = new FantasyEleven { CountdownCompleted = () => hasEnded = true };
        var driver = new ScreenDriver(view);

        ShowFinal(view, MatchStatus.Ended, secondsToNextCup: 9);

        driver.See("Next world cup draw in");
        Assert.False(hasEnded);
        driver.WaitUntil(() => hasEnded);
    }

    /// <summary>The server sends the two managers right above, but not their places.</summary>
    [Fact]
    public void Fantasy_rankings_list_nearby_managers_right_above_the_managers_own_place()
    {
        var ranking = new FantasyLeaderboard
        {
            Leaders = [CreateEntry("Ann")],
            Neighbours = [CreateEntry("Ben"), CreateEntry("Cat")],
            UserRank = 50,
        };
        var view = new FantasyRankings();
        var driver = new ScreenDriver(view);

        view.Show(new FantasyLeaderboardsData { MatchDayLeaderboard = ranking }, ownTeamId: 1);

        driver.See("48");
        driver.See("49");
    }

    static LeaderboardEntry CreateEntry(string name) =>
        new()
        {
            User = new() { UserName = name, TeamId = 7 },
        };

    /// <summary>Managers get points for what their players achieve in the matches of the day.</summary>
    [Fact]
    public void Fantasy_rankings_update_when_a_match_score_changes()
    {
        var leader = new LeaderboardEntry { Points = 86 };
        var page = CreatePageWithLeader(leader);
        var driver = new ScreenDriver(page);
        driver.Tap("Rankings");
        driver.See("86");

        leader.Points = 119;
        ReceiveScore(page, "55/1");

        driver.See("119");
    }

    static GamePage CreatePageWithLeader(LeaderboardEntry leader)
    {
        leader.User = new() { UserName = "Ann" };
        var ranking = new FantasyLeaderboard { LeaderboardTitle = "Match day", Leaders = [leader] };
        return CreatePage(CreateMatchDays("Final"), new() { MatchDayLeaderboard = ranking });
    }

    static void ReceiveScore(GamePage page, string score) =>
        page.Game.Server.Receive(Rooms.OfMatch(LiveMatchId), new() { HomeTeamScore = score });

    [Fact]
    public void Fantasy_rankings_move_on_to_each_match_day_that_begins()
    {
        var days = CreateMatchDays("Semi-finals", "Final");
        var page = CreatePage(days);
        var driver = new ScreenDriver(page);
        driver.WaitUntil(() => GetRankedDay(page) == "Semi-finals");

        days.DaysBegun = 2;
        page.AnnounceChange();

        driver.WaitUntil(() => GetRankedDay(page) == "Final");
    }

    /// <summary>The name of the match day to which the rankings belong.</summary>
    static string? GetRankedDay(GamePage page)
    {
        var matchDay = page.Game.FindDeep<FantasyRankings>()?.MatchDay;
        return matchDay?.Options.ElementAtOrDefault(matchDay.SelectedIndex);
    }
}
