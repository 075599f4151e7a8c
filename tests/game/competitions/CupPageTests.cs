using System.Runtime.CompilerServices;
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages about cups, and parts of them, with canned responses.</summary>
public class CupPageTests
{
    /// <summary>A cup has several rounds, and whoever loses in one of them is out.</summary>
    [Theory]
    [InlineData(2, true, "Won Won Next Ahead")]
    [InlineData(2, false, "Won Won Lost Ahead")]
    [InlineData(4, true, "Won Won Won Won")]
    [InlineData(0, true, "Next Ahead Ahead Ahead")]
    public void Cup_steps_show_how_far_the_manager_has_come(int wonRounds, bool isStillIn, string states)
    {
        const int RoundCount = 4;
        string[] noTexts = []; // the names and times of the rounds don't matter here

        var steps = CupStep.Of(rounds: noTexts, timings: noTexts, RoundCount, wonRounds, isStillIn);

        Assert.Equal(states, string.Join(" ", steps.Select(step => step.State)));
    }

    /// <summary>Between two cups, there are no matches to tip, so the panel shows who was best in the last one.</summary>
    [Fact]
    public void Prediction_panel_returns_to_the_tips_when_the_next_cup_is_drawn()
    {
        var panel = new PredictionPanel();
        ShowBestTipstersOfLastCup(panel);
        Assert.Equal("Best tipsters", GetSelectedSection(panel));

        var nextCup = new PredictionsData { ActivePollId = 7 };
        panel.Show(nextCup);

        Assert.Equal("Your tips", GetSelectedSection(panel));
    }

    static void ShowBestTipstersOfLastCup(PredictionPanel panel)
    {
        var nothingToTip = new PredictionsData();
        panel.Show(nothingToTip);
        panel.Show(new PredictionLeaderboardData { Leaders = [new()], LeaderPoints = [3] }, ownId: 1);
    }

    static string GetSelectedSection(PredictionPanel panel) =>
        panel.Sections.FindDeep<Toggle>(section => section.IsOn)!.Name;

    [Fact]
    public void Cup_with_money_prizes_lists_them_by_place()
    {
        var cup = new TournamentCard
        {
            TournamentType = "knockouts",
            WinnerReward = new() { Money = 2_400_000 },
            RunnerUpReward = new() { Money = 1_200_000 },
            ThirdAndFourthReward = new() { Money = 600_000 },
            FifthToEighthReward = new() { Money = 240_000 },
        };

        var prizes = PlacePrize.Of(cup).Select(prize => (prize.Places, prize.Amount));

        Assert.Equal([("1", "2.4M"), ("2", "1.2M"), ("3-4", "600K"), ("5-8", "240K")], prizes);
    }

    /// <summary>The winner also gets some money, but Glintcoins are more important.</summary>
    [Fact]
    public void Prize_of_Glintcoins_is_shown_as_an_amount()
    {
        var amounts = ListAmounts(
            new()
            {
                Winner = new() { Glintcoins = 5, Money = 900 },
            }
        );
        Assert.Equal("5", amounts[0]);
    }

    [Fact]
    public void Prizes_of_cards_and_shirts_are_shown_as_numbers_of_pieces()
    {
        var threeCards = new TournamentReward
        {
            CoachCards = new() { Count = 3, Level = 2 },
        };
        var oneShirt = new TournamentReward { ScoutJerseys = new() { Count = 1 } };

        var amounts = ListAmounts(new() { Winner = threeCards, RunnerUp = oneShirt });

        Assert.Equal(["×3", "×1", "×0", "×0"], amounts);
    }

    [Fact]
    public void Places_that_win_nothing_are_listed_with_no_pieces()
    {
        var amounts = ListAmounts(new() { Winner = new() { Glintcoins = 5 } });
        Assert.Equal(["5", "×0", "×0", "×0"], amounts);
    }

    /// <summary>The amounts that the page shows for the places 1, 2, 3-4 and 5-8 of a cup.</summary>
    static string[] ListAmounts(RewardsByPlace rewards)
    {
        rewards.HasRewards = 1;
        var cup = new TournamentCard { TournamentType = "knockouts", Rewards = rewards };
        return [.. PlacePrize.Of(cup).Select(prize => prize.Amount)];
    }

    /// <summary>Opens the home page with news about the end of a cup.</summary>
    static GamePage CreateHomeWithCupNews(CupResult result)
    {
        var news = new NewsPopup { Type = PopupKind.CupEnd, CupResult = result };
        return new(
            new ToHome(),
            (
                ApiHelper.RefreshDashboard(),
                new RefreshedDashboardData { DashboardJson = new DashboardData().EncodeToJson() }
            ),
            (ApiHelper.GetVictoryKit(), new VictoryKitData()),
            (ApiHelper.GetChat(0, 0), new ChatPage()),
            (ApiHelper.GetPopups(), new NewsPopupData { PopupList = [news] }),
            (ApiHelper.MarkPopupSeen(0), new()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (ApiHelper.GetTournament(0), new TournamentOverviewData()),
            (ApiHelper.GetTournamentMatches(0), new TournamentMatchesData()),
            (ApiHelper.GetTournamentFinals(0), new CupTree())
        );
    }

    [Fact]
    public void Collecting_the_reward_of_a_tournament_leads_to_its_page()
    {
        const int TournamentId = 5;
        var page = CreateHomeWithCupNews(
            new()
            {
                PageId = TournamentId,
                Title = "We did it!",
                RewardsData = new() { Glintcoins = 25 },
            }
        );
        var driver = new ScreenDriver(page);
        driver.Screen.RunGuarded(() => page.Game.OpenPopup(new ToNewsPopups()));

        driver.Tap("Collect");
        driver.See("+25");
        CloseCelebrations(driver, page.Game);

        var route = Assert.IsType<ToTournament>(page.Game.Page!.Route);
        Assert.Equal(TournamentId, route.Id);
        Assert.True(route.ShowRewardsClaimedToast);
    }

    /// <summary>Presses Escape until another page than the home page is open.</summary>
    static void CloseCelebrations(ScreenDriver driver, GameManager game) =>
        driver.WaitUntil(() =>
        {
            driver.Press(Key.Escape);
            driver.Settle();
            return game.Page?.Route is not ToHome;
        });

    /// <summary>Creates the page of a cup in which the manager's club is playing a match.</summary>
    static GamePage CreatePageDuringMatch(int matchId)
    {
        var liveMatch = new Match
        {
            Id = matchId,
            Status = MatchStatus.Live,
            HomeTeamId = 7,
            HomeTeamName = "York",
            AwayTeamId = 2,
            AwayTeamName = "Bath",
        };
        var cup = SampleCups.CreateChallengerCup(won: 1, count: 3);
        cup.NextMatch = liveMatch;
        cup.Matches = [liveMatch];
        return new(new ToChallengerCup(), (ApiHelper.GetChallengerCup(), cup)) { Presses = ["Matches"] };
    }

    /// <summary>
    /// The page shows a live match twice: as the club's next one, and in the list of its cup matches.
    /// </summary>
    [Fact]
    public void Challenger_Cup_page_updates_the_score_of_a_live_match_in_the_list()
    {
        const int LiveMatchId = 7;
        var page = CreatePageDuringMatch(LiveMatchId);
        var driver = new ScreenDriver(page);
        driver.See("Our cup matches");

        page.Game.Server.Receive(Rooms.OfMatch(LiveMatchId), new() { HomeTeamScore = "55/1" });

        var list = driver.Screen.FindDeep<CupMatchesView>()!;
        driver.WaitUntil(() => list.FindDeep<Label>(score => score.Text == "55/1") != null);
    }

    /// <summary>The number of times that the page has requested the Challenger Cup.</summary>
    int cupRequestCount;

    /// <summary>
    /// Enters the Challenger Cup shortly before the draw. The page then asks which boost the manager's side should get.
    /// </summary>
    ScreenDriver EnterChallengerCup([CallerMemberName] string test = "")
    {
        const int SecondsToDraw = 5;
        var beforeEntry = new ChallengerCupPage { CanRegister = true, TimeLeft = SecondsToDraw };
        var afterEntry = new ChallengerCupPage
        {
            HasEntered = true,
            IsBoostSettled = false,
            BoostNames = ["Batting +10%", "Fielding +10%"],
            TimeLeft = SecondsToDraw,
        };
        var cup = new CannedAnswer(ApiHelper.GetChallengerCup().Path, _ =>
        {
            cupRequestCount++;
            return cupRequestCount == 1 ? beforeEntry : afterEntry;
        });
        var entry = (ApiHelper.EnterChallengerCup(), new ChallengerCupRegisterResponse());
        var driver = new ScreenDriver(new GamePage(new ToChallengerCup(), cup, entry), test);
        driver.Tap("Get your pass");
        driver.See("Batting +10%");
        return driver;
    }

    /// <summary>A boost makes the manager's side stronger in the cup.</summary>
    [Fact]
    public void Selected_boost_stays_selected_when_the_Challenger_Cup_is_drawn()
    {
        const int Fielding = 1;
        var driver = EnterChallengerCup();
        driver.Tap("Fielding +10%");

        // the page requests the cup again when the countdown to the draw ends
        int requestsBeforeDraw = cupRequestCount;
        driver.WaitUntil(() => cupRequestCount > requestsBeforeDraw);
        driver.Settle();

        var view = driver.Screen.FindDeep<ChallengerCupView>()!;
        Assert.True(view.BoostButton.Enabled);
        Assert.Equal(Fielding, view.Boosts.SelectedIndex);
    }

    [Fact]
    public void Youth_Cup_counts_the_matches_that_still_need_a_tip()
    {
        var driver = new ScreenDriver(SampleYouth.OpenPage());
        driver.See("3 tips to go");

        TipWinner("Kestrel Park");
        driver.See("2 tips to go");

        TipWinner("Ironbridge Forge");
        driver.See("1 tip to go");

        void TipWinner(string club)
        {
            var button = driver.Screen.FindDeep<Pressable>(button => button.Name == club && button.IsVisible)!;
            button.ScrollIntoView();
            driver.Settle();
            driver.Tap(button);
        }
    }

    /// <summary>
    /// Opens the page of a cup, on which a climber goes up one step of the stairs for each round that the manager has
    /// won, and waits until he has done so.
    /// </summary>
    static (ScreenDriver Driver, GamePage Page, CupStairs Stairs) OpenStairs(
        int wonRounds,
        [CallerMemberName] string test = ""
    )
    {
        var cup = SampleCups.CreateChallengerCup(wonRounds);
        var page = new GamePage(new ToChallengerCup(), (ApiHelper.GetChallengerCup(), cup));
        var driver = new ScreenDriver(page, test);
        driver.See($"Round {wonRounds + 1} of");
        var stairs = driver.Screen.FindDeep<CupStairs>()!;
        driver.WaitUntil(() => stairs.ClimberPosition == wonRounds);
        driver.Wait(2);
        return (driver, page, stairs);
    }

    [Fact]
    public void Climber_on_the_stairs_of_a_cup_stays_on_his_step_when_the_page_is_refreshed()
    {
        var (driver, page, stairs) = OpenStairs(wonRounds: 2);

        driver.Screen.RunGuarded(() => page.Game.Page!.Resume()); // refreshes the page

        // he must not begin at the bottom again, and climb back
        for (int check = 0; check < 10; check++)
        {
            driver.Wait(.1);
            Assert.Equal(2, stairs.ClimberPosition);
        }
    }
}
