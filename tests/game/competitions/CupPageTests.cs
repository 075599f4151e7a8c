using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class CupPageTests
{
    [Theory]
    [InlineData(2, true, "Won Won Next Ahead")]
    [InlineData(2, false, "Won Won Lost Ahead")]
    [InlineData(4, true, "Won Won Won Won")]
    [InlineData(0, true, "Next Ahead Ahead Ahead")]
    public void Cup_steps_show_how_far_the_manager_has_come(int won, bool stays, string states) =>
        Assert.Equal(states, string.Join(" ", CupStep.Of(["a", "b"], [], 4, won, stays).Select(step => step.State)));

    [Fact]
    public void Prediction_panel_returns_to_the_tips_when_the_next_cup_is_drawn()
    {
        var panel = new PredictionPanel();
        panel.Show(new());
        panel.Show(new PredictionLeaderboardData { Leaders = [new()], LeaderPoints = [3] }, ownId: 1);
        Assert.Equal(1, panel.Sections.SelectedIndex);
        panel.Show(new() { ActivePollId = 7 });
        Assert.Equal(0, panel.Sections.SelectedIndex);
    }

    [Fact]
    public void Cup_prizes_are_listed_by_place()
    {
        var card = SampleCups.Card("Cup", 6, 6, 2_400_000);
        Assert.Equal(
            ["1 2.4M", "2 1.2M", "3-4 600K", "5-8 240K"],
            PlacePrize.Of(card).Select(prize => $"{prize.Places} {prize.Amount}")
        );
        card.Rewards = new()
        {
            HasRewards = 1,
            Winner = new() { Glintcoins = 5, Money = 900 },
            RunnerUp = new()
            {
                CoachCards = new() { Count = 2, Level = 2 },
            },
            ThirdAndFourth = new() { ScoutJerseys = new() { Count = 1 } },
        };
        Assert.Equal(["5", "×2", "×1", "×0"], PlacePrize.Of(card).Select(prize => prize.Amount));
    }

    [Fact]
    public void Cup_reward_popup_works_with_minimal_data_and_opens_the_tournament()
    {
        var end = new CupResult
        {
            PageId = 5,
            Title = "We did it!",
            RewardsData = new() { Glintcoins = 25 },
        };
        var page = new GamePage(
            new ToHome(),
            (
                ApiHelper.RefreshDashboard(),
                new RefreshedDashboardData { DashboardJson = new DashboardData().EncodeToJson() }
            ),
            (ApiHelper.GetVictoryKit(), new VictoryKitData()),
            (ApiHelper.GetChat(0, 0), new ChatPage()),
            (
                ApiHelper.GetPopups(),
                new NewsPopupData { PopupList = [new() { Type = PopupKind.CupEnd, CupResult = end }] }
            ),
            (ApiHelper.MarkPopupSeen(0), new()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (ApiHelper.GetTournament(0), new TournamentOverviewData()),
            (ApiHelper.GetTournamentMatches(0), new TournamentMatchesData()),
            (ApiHelper.GetTournamentFinals(0), new CupTree())
        );
        var driver = new ScreenDriver(page);
        driver.Screen.RunGuarded(() => page.Game.OpenPopup(new ToNewsPopups()));
        driver.Tap("Collect");
        driver.See("+25");
        for (int presses = 0; presses < 20 && page.Game.Page?.Route is ToHome; presses++)
        {
            driver.Press(Key.Escape);
            driver.Wait(1);
        }
        Assert.Equal(new ToTournament(5, ShowRewardsClaimedToast: true), page.Game.Page!.Route);
    }

    [Fact]
    public void Qualifier_winner_is_highlighted_even_if_both_sides_reach_the_final()
    {
        var tree = new PlayoffTree();
        tree.Show(
            new()
            {
                PlayoffQualifierOne = new()
                {
                    HomeTeamId = 1,
                    HomeTeamName = "Larks",
                    AwayTeamId = 2,
                    AwayTeamName = "Hawks",
                    WinnerTeamId = 1,
                },
                PlayoffFinal = new() { HomeTeamId = 1, AwayTeamId = 2 },
            },
            ownTeamId: 0
        );
        float[] light = [.. tree.QualifierOne.DescendantsAndSelf().OfType<Picture>().Select(crest => crest.Alpha)];
        Assert.True(light[0] > light[1]);
    }

    [Fact]
    public void Playoff_scores_are_updated_while_the_page_is_open()
    {
        var league = SampleLeague.Page;
        league.NextLeagueMatch = new()
        {
            Id = 7,
            Status = MatchStatus.Live,
            HomeTeamId = 1,
            AwayTeamId = 2,
        };
        var page = new GamePage(
            new ToLeague(),
            (ApiHelper.GetLeaguePage(""), league),
            (ApiHelper.GetMostRuns(0, 0), new LeagueTopPerformersData()),
            (ApiHelper.GetMostWickets(0, 0), new LeagueTopPerformersData()),
            (
                ApiHelper.GetLeaguePlayoffs(0),
                new LeaguePlayoffsData
                {
                    PlayoffQualifierOne = new()
                    {
                        MatchId = 7,
                        HomeTeamName = "York",
                        AwayTeamName = "Bath",
                    },
                    PlayoffEliminator = new()
                    {
                        MatchId = 8,
                        HomeTeamName = "Hull",
                        AwayTeamName = "Cork",
                        Status = MatchStatus.Live,
                    },
                }
            )
        )
        {
            Manager = SampleLeague.Manager,
            Presses = ["Playoffs"],
        };
        var driver = new ScreenDriver(page);
        driver.See("York");
        page.Game.Server.Receive(Rooms.OfMatch(7), new() { HomeTeamScore = "55/1" });
        driver.See("55/1");
        page.Game.Server.Receive(Rooms.OfMatch(8), new() { AwayTeamScore = "93/4" });
        driver.See("93/4");
    }

    [Fact]
    public void Youth_Cup_counts_the_matches_that_still_need_a_tip()
    {
        var driver = new ScreenDriver(SampleYouth.Page());
        driver.See("3 tips to go");
        Tap(driver, "Kestrel Park");
        driver.See("2 tips to go");
        Tap(driver, "Ironbridge Forge");
        driver.See("1 tip to go");
    }

    [Fact]
    public void A_fantasy_eleven_has_six_batsmen_and_five_bowlers()
    {
        var driver = new ScreenDriver(SampleFantasy.Page(8, true, false, "Change eleven"));
        string[] names = [.. SampleFantasy.Side(0).Players.Select(one => one.Player.Name)];
        driver.See("Save 8/11");
        driver.Screen.FindDeep<FantasySquadView>()!.FindDeep<TilePicker>()!.Select(1);
        driver.Wait(.5);
        Tap(driver, names[6]);
        Tap(driver, names[8]);
        driver.See("6 of 6 batsmen");
        Tap(driver, names[10]);
        driver.See("Cannot select more than 6 batsmen");
        Tap(driver, names[7]);
        driver.See("Save 11/11");
    }

    static void Tap(ScreenDriver driver, string name)
    {
        var button = driver.Screen.FindDeep<Stage.Pressable>(button =>
            button.Name == name && button.IsVisible && button is not PhotoSlot
        )!;
        button.ScrollIntoView();
        driver.Wait(.5);
        driver.Tap(button);
    }
}
