using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Plays the fantasy league of the world cup, from selecting an eleven to its points and rankings.</summary>
public sealed class FantasyLeaguePageTests : ClubTests
{
    const int Hour = 15 * 60 / 24;

    void AdvanceWorldUntil(Func<bool> condition)
    {
        for (int hours = 0; hours < 80 && !condition(); hours++)
            AdvanceWorld(TimeSpan.FromSeconds(Hour));
        Assert.True(condition());
    }

    [Fact]
    public void Fantasy_league_offers_playing_for_coins_again_after_a_missed_match_day()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = 1000;
            Manager.Glintcoins = 0;
        });
        AdvanceWorldUntil(() => World.FantasyLeague.Days.Count == 1);
        Go(new ToFantasyLeague());
        Driver.Tap("For reputation");
        AdvanceWorldUntil(() => World.FantasyLeague.Days.Count == 2);
        Driver.See("For 5 Glintcoins");
        // the manager misses this match day. The offer is then made for the next one, and appears only once
        AdvanceWorldUntil(() => World.FantasyLeague.Days.Count == 3);
        Driver.Wait(2);
        // the rankings show the latest match day that has begun
        Assert.Equal(1, Driver.Screen.DescendantsAndSelf().OfType<FantasyRankings>().First().MatchDay.SelectedIndex);
        Driver.Tap("For 5 Glintcoins");
        Driver.Tap("Not now");
        // now that the manager has enough coins, the game asks for confirmation
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 5);
        Driver.Tap("For 5 Glintcoins");
        Driver.Tap("No");
        Driver.Tap("For 5 Glintcoins");
        Driver.Tap("Yes");
        Driver.See("You're now playing for Glintcoins.");
        Driver.DontSee("The world cup is on!");
        Assert.Equal(1, World.FantasyLeague.SquadOf(Manager, World.FantasyLeague.Days[2])!.Group);
    }

    [Theory]
    [InlineData(MatchStatus.Live, "pick an eleven for the next")]
    [InlineData(MatchStatus.Ended, "You didn't pick an eleven that day")]
    public void Fantasy_league_explains_a_match_day_without_an_eleven(string status, string words)
    {
        var eleven = new FantasyEleven();
        var driver = new ScreenDriver(eleven);
        eleven.Show(
            new FantasyLeagueData
            {
                MatchDayIds = [1],
                MatchDayNames = ["Quarter-finals"],
                DaysBegun = 1,
            },
            chosen: 0
        );
        eleven.Show(new FantasyLeagueMatchDayData { Matches = [new() { Status = status }] }, ownTeamId: 1);
        eleven.Show(new FantasyLeagueSquadPlayersData());
        driver.See(words);
    }

    [Fact]
    public void Fantasy_rankings_list_nearby_managers_right_above_the_managers_own_place()
    {
        var rankings = new FantasyRankings();
        var driver = new ScreenDriver(rankings);
        LeaderboardEntry Row(string name) =>
            new()
            {
                User = new() { UserName = name, TeamId = 7 },
            };
        var board = new FantasyLeaderboard
        {
            Leaders = [Row("Ann")],
            Neighbours = [Row("Ben"), Row("Cat")],
            UserRank = 50,
        };
        rankings.Show(new FantasyLeaderboardsData { MatchDayLeaderboard = board }, ownTeamId: 1);
        driver.See("48");
        driver.See("49");
    }

    [Fact]
    public void Fantasy_rankings_update_when_a_match_score_changes()
    {
        int points = 86;
        var page = new GamePage(
            new ToFantasyLeague(),
            (
                ApiHelper.GetFantasyMatchDays(),
                new FantasyLeagueData
                {
                    MatchDayIds = [1],
                    MatchDayNames = ["Final"],
                    DaysBegun = 1,
                }
            ),
            (
                ApiHelper.GetFantasyMatches(1),
                new FantasyLeagueMatchDayData { Matches = [new() { Id = 7, Status = MatchStatus.Live }] }
            ),
            (ApiHelper.GetFantasySquad(1), new FantasyLeagueSquadPlayersData()),
            (ApiHelper.GetWorldCupGroupsData(), new WorldCupGroupsData()),
            (ApiHelper.GetWorldCupMatchesList(), new WorldCupMatchesData()),
            new CannedAnswer(ApiHelper.GetFantasyLeagueLeaderboardData(1).Path, _ => new FantasyLeaderboardsData
            {
                MatchDayLeaderboard = new()
                {
                    LeaderboardTitle = "Match day",
                    Leaders =
                    [
                        new()
                        {
                            User = new() { UserName = "Ann" },
                            Points = points,
                        },
                    ],
                },
            })
        );
        var driver = new ScreenDriver(page);
        driver.Tap("Rankings");
        driver.See("86");
        points = 119;
        page.Game.Server.Receive(Rooms.OfMatch(7), new() { HomeTeamScore = "55/1" });
        driver.See("119");
    }

    [Fact]
    public void Fantasy_page_reloads_when_the_next_world_cup_is_drawn()
    {
        bool isCompleted = false;
        var eleven = new FantasyEleven { CountdownCompleted = () => isCompleted = true };
        var driver = new ScreenDriver(eleven);
        eleven.Show(
            new FantasyLeagueData
            {
                MatchDayIds = [1],
                MatchDayNames = ["Final"],
                DaysBegun = 1,
                TimeToNextCup = 9,
            },
            chosen: 0
        );
        eleven.Show(new FantasyLeagueMatchDayData { Matches = [new() { Status = MatchStatus.Ended }] }, ownTeamId: 1);
        eleven.Show(new FantasyLeagueSquadPlayersData());
        driver.See("Next world cup draw in");
        driver.WaitUntil(() => isCompleted);
    }

    [Fact]
    public void Manager_selects_a_fantasy_eleven_and_a_captain_and_sees_the_points()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = 1000;
            Manager.Glintcoins = 3;
        });
        Go(new ToFantasyLeague());
        Driver.See("The next draw is in");
        AdvanceWorldUntil(() => World.FantasyLeague.Days.Count == 1);
        var day = World.FantasyLeague.Days[0];

        Go(new ToHome());
        Driver.Tap("World cup");
        Driver.Tap("Your eleven");
        Driver.See("The world cup is on!");
        Driver.Tap("For 5 Glintcoins");
        Driver.See("Not enough Glintcoins");
        Driver.Tap("Not now");
        Driver.Tap("Rankings");
        Driver.Tap("Your eleven");
        Driver.Wait(1);
        Driver.DontSee("The world cup is on!");

        // a newly opened page asks again, as the manager may have enough coins by now
        Go(new ToFantasyLeague());
        Driver.Tap("For reputation");
        Driver.See("Begins in");
        Driver.Tap("Play for Glintcoins");
        Driver.See("Not enough Glintcoins");
        Driver.Tap("Not now");

        // an upcoming match day is never shown as missed, however slow the server is
        Driver.MaxPendingSeconds = 1;
        Go(new ToFantasyLeague());
        Driver.WaitUntil(() => Driver.Shows("Begins in"));
        Assert.False(Driver.Shows("You didn't pick an eleven"));
        Driver.MaxPendingSeconds = 0;

        Driver.Tap("Captain");
        Driver.See("Please select your fantasy squad first");
        Driver.Tap("Choose eleven");
        // the list opens with the best players of all clubs
        Driver.See(World.FantasyLeague.BestOf(day)[0].Name);
        Driver.Screen.FindDeep<FantasySquadView>()!.FindDeep<TilePicker>()!.Select(1);
        var club = World.FantasyLeague.ClubsOf(day)[0];
        Driver.See(club.Name.ToUpperInvariant());
        Driver.Tap("Bowler");
        Driver.See(World.FantasyLeague.PlayersOf(club).Find(player => !FantasyLeague.IsBatsman(player))!.Name);
        // when the manager selects another club, the list scrolls to its first player in a role that the eleven still
        // lacks
        Driver.Screen.FindDeep<FantasySquadView>()!.FindDeep<TilePicker>()!.Select(2);
        Driver.See(World.FantasyLeague.PlayersOf(World.FantasyLeague.ClubsOf(day)[1])[0].Name);
        Driver.Screen.FindDeep<FantasySquadView>()!.FindDeep<TilePicker>()!.Select(1);
        Driver.Tap("Batsman");
        Driver.Tap(World.FantasyLeague.PlayersOf(club)[0].Name);
        Driver.Tap("Save 1/11");
        Driver.See("You've chosen 1 of 11 players.");
        Assert.Equal(World.FantasyLeague.PlayersOf(club)[0].Id, World.FantasyLeague.SquadOf(Manager, day)!.CaptainId);

        Driver.Wait(1);
        TapChosen();
        Driver.WaitUntil(() => Game.Page!.Route is ToPlayer);
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.WaitUntil(() => Game.Page!.Route is ToFantasyLeague);
        Driver.Wait(1);
        // Escape cancels the selection of a captain without leaving the page
        Driver.Tap("Captain");
        Driver.Press(Key.Escape);
        Driver.Tap("Captain");
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation++);
        Driver.Wait(1);
        TapChosen();
        Driver.See("His points count twice.");

        // a selection that the manager saves too late stays on the screen
        Driver.Tap("Change eleven");
        Driver.Tap(World.FantasyLeague.PlayersOf(club)[1].Name);
        Driver.DontSee("You've chosen 1 of 11 players.");
        AdvanceWorldUntil(() => !World.FantasyLeague.IsOpen(day));
        Driver.Wait(2);
        Driver.Tap("Save 2/11");
        Driver.See("This match day has begun.");
        Driver.See("Save 2/11");
        // closing the selection asks for confirmation
        Driver.Press(Key.Escape);
        Driver.See("Discard your changes?");
        Driver.Tap("No");
        Driver.See("Save 2/11");
        Driver.Wait(1);
        Driver.Tap(Driver.Screen.FindDeep<FantasySquadView>()!.CloseButton);
        Driver.Tap("Yes");
        Driver.DontSee("Save 2/11");

        AdvanceWorldUntil(() => day.IsOver);
        Driver.See("points");
        // the notice about the match day leads to its page
        Go(new ToHome());
        int dayId = World.Notices.NoticesOf(Manager).Find(notice => notice.Page == PageNames.FantasyDay)!.PageId;
        Go(new ToFantasyDay(dayId));
        Driver.Tap("Next match day");
        Driver.See("Choose eleven");
        Driver.Tap("Rankings");
        Driver.See("Match day");

        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 5);
        WaitForPush(() => Game.Manager.Glintcoins == 5);
        Driver.Tap("Your eleven");
        Driver.Tap("Play for Glintcoins");
        Driver.Tap("Yes");
        Driver.Tap("Rankings");
        Driver.Tap("Your group");
        Driver.Tap(
            World.Managers[World.FantasyLeague.RankSquads(World.FantasyLeague.Days[^1], inGroup: 1)[^1].ManagerId].Name,
            wanted: "Trophies"
        );
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        // going back restores the ranking that was selected
        Driver.Wait(2);
        var rankings = Driver
            .Screen.DescendantsAndSelf()
            .OfType<FantasyRankings>()
            .Single(rankings => rankings.IsVisible);
        Assert.Equal("Your group", rankings.FindDeep<Toggle>(choice => choice.IsOn)!.Name);

        void TapChosen()
        {
            PhotoSlot? chosen = null;
            // the player's photo may still be moving to its place
            Driver.WaitUntil(() =>
                (
                    chosen = Driver
                        .Screen.DescendantsAndSelf()
                        .OfType<PhotoSlot>()
                        .SingleOrDefault(slot => slot is { IsVisible: true, Player: not null })
                )
                    is { Offset: var away }
                && away == default
            );
            Driver.Tap(chosen!);
        }
    }
}
