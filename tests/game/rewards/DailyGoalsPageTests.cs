using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the daily goals, and the kit that their points fill.</summary>
public class DailyGoalsPageTests
{
    static GamePage CreatePage(Func<DailyQuestData> getGoals, params CannedAnswer[] otherAnswers) =>
        new(
            new ToDailyGoals(),
            [
                (ApiHelper.GetActiveAchievements(), new AchievementsPage()),
                new(ApiHelper.GetDailyGoals().Path, _ => getGoals()),
                .. otherAnswers,
            ]
        );

    /// <summary>The page was opened before midnight, so it still shows yesterday's goals.</summary>
    [Fact]
    public void Refused_collection_of_yesterdays_goal_loads_todays_goals()
    {
        var yesterday = new DailyQuestData { LineupGoalState = Goals.Reached, FiveOverGoalState = Goals.NotReached };
        var today = new DailyQuestData { LineupGoalState = Goals.NotReached, FiveOverGoalState = Goals.NotReached };
        var driver = new ScreenDriver(
            CreatePageAtMidnight(yesterday, today, refusal: "You haven't reached this goal yet.")
        );

        driver.Tap("Collect");

        driver.See("You haven't reached this goal yet.");
        driver.DontSee("Collect");
    }

    /// <summary>Creates a page that loads yesterday's goals at first. The server refuses to collect them.</summary>
    static GamePage CreatePageAtMidnight(DailyQuestData yesterday, DailyQuestData today, string refusal)
    {
        var goals = yesterday;
        return CreatePage(() => goals, new CannedAnswer(ApiHelper.CollectGoalPoints("").Path, _ =>
            {
                goals = today;
                return new DailyQuestData { Status = ResponseStatus.Error, Message = refusal };
            }));
    }

    /// <summary>The first press of a key only shows the keyboard focus.</summary>
    [Fact]
    public void Enter_key_first_focuses_the_full_kit()
    {
        var driver = OpenPageAndPressEnter(isKitFull: true, trainingGoal: Goals.Reached);

        Assert.IsType<KitGoal>(driver.Screen.Focus.Node);
    }

    /// <summary>The first press of a key only shows the keyboard focus.</summary>
    [Fact]
    public void Enter_key_first_focuses_a_goal_that_can_be_collected()
    {
        var driver = OpenPageAndPressEnter(trainingGoal: Goals.Reached);

        Assert.True(driver.Screen.Focus.Node is GoalTile { CanCollect: true });
    }

    /// <summary>The first press of a key only shows the keyboard focus.</summary>
    [Fact]
    public void Enter_key_first_focuses_the_button_that_collects_the_match_goal()
    {
        var driver = OpenPageAndPressEnter(matchGoal: Goals.Reached);

        Assert.True(driver.Screen.Focus.Node is Button { Text: "Collect" });
    }

    /// <summary>One of the goals is to play a match, and its button starts one.</summary>
    [Fact]
    public void Enter_key_first_focuses_the_match_if_no_reward_can_be_collected()
    {
        var driver = OpenPageAndPressEnter();

        var matchButton = driver.Screen.FindDeep<MatchGoal>()!.GoButton;
        Assert.Same(matchButton, driver.Screen.Focus.Node);
    }

    static ScreenDriver OpenPageAndPressEnter(
        bool isKitFull = false,
        int trainingGoal = Goals.NotReached,
        int matchGoal = Goals.NotReached
    )
    {
        var goals = new DailyQuestData
        {
            CanCollectKit = isKitFull,
            GymGoalState = Goals.NotReached,
            TrainingGoalState = trainingGoal,
            FiveOverGoalState = matchGoal,
        };
        var driver = new ScreenDriver(CreatePage(() => goals));
        driver.See("Training");
        driver.Press(Key.Enter);
        return driver;
    }

    /// <summary>Two of the three completed goals fill the kit, so the third one waits until the kit is empty.</summary>
    [Fact]
    public void One_press_collects_goals_until_they_fill_the_kit_and_then_opens_it()
    {
        var driver = new ScreenDriver(CreatePageWithThreeReachedGoals());

        driver.Tap("Training");

        driver.WaitUntil(() => driver.Screen.FindDeep<KitOpeningView>() != null);
        Assert.Equal(["training", "gym"], collectedGoals);
    }

    /// <summary>Before the full kit opens, it is shown for a moment in which the goals ignore all presses.</summary>
    [Fact]
    public void Page_below_the_goals_stays_blocked_until_the_full_kit_opens()
    {
        var driver = new ScreenDriver(CreatePageWithThreeReachedGoals());
        driver.Tap("Training");

        driver.WaitUntil(() =>
        {
            Assert.True(driver.Screen.TopLayer.BlocksPages);
            return driver.Screen.FindDeep<KitOpeningView>() != null;
        });
    }

    readonly List<string> collectedGoals = [];

    GamePage CreatePageWithThreeReachedGoals()
    {
        return CreatePage(
            () =>
                new()
                {
                    CanCollectKit = collectedGoals.Count == 2,
                    GymGoalState = GetState("gym"),
                    TrainingGoalState = GetState("training"),
                    LineupGoalState = GetState("setlineup"),
                },
            new CannedAnswer(ApiHelper.CollectGoalPoints("").Path, request =>
            {
                collectedGoals.Add(request.GetParameter("type"));
                return new DailyQuestData();
            }),
            (ApiHelper.CollectGoalKit(0), new KitRewards { Money = 12_000 })
        );

        int GetState(string goal) => collectedGoals.Contains(goal) ? Goals.Collected : Goals.Reached;
    }

    /// <summary>While the kit of rewards is full, no goal can be collected, whether or not the club has a league yet.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Reached_goal_can_be_collected_once_the_full_kit_is_opened(bool hasLeague)
    {
        var driver = new ScreenDriver(CreatePageWithFullKit(hasLeague));

        OpenKit(driver);
        driver.Tap("Collect");

        driver.See("Claimed!");
    }

    /// <summary>Creates the page with a full kit, and with a goal that has been reached.</summary>
    static GamePage CreatePageWithFullKit(bool hasLeague)
    {
        bool isKitFull = true;
        var page = CreatePage(
            () => new() { CanCollectKit = isKitFull, GymGoalState = Goals.Reached },
            new CannedAnswer(ApiHelper.CollectGoalKit(0).Path, _ =>
            {
                isKitFull = false;
                return new KitRewards { Money = 12_000 };
            }),
            (ApiHelper.CollectGoalPoints(""), new DailyQuestData())
        );
        page.Manager = new()
        {
            UserId = 3,
            ManagerLevel = 20,
            LeagueQualificationPending = !hasLeague,
        };
        return page;
    }

    /// <summary>Opens the full kit, and takes its contents.</summary>
    static void OpenKit(ScreenDriver driver)
    {
        driver.Tap("Open");
        driver.WaitUntil(() => driver.Screen.FindDeep<KitOpeningView>() != null);
        driver.Press(Key.Escape); // skips the animation
        driver.Tap("Great!");
    }

    /// <summary>One of the daily goals is to set the line-up, which can't be changed once a match has begun.</summary>
    [Fact]
    public void Lineup_goal_leads_to_the_other_matches_while_one_is_played()
    {
        var page = CreatePageWithLineupGoal();
        var driver = new ScreenDriver(page);
        driver.See("Line-up");
        BeginMatch(page);

        driver.Tap("Line-up");
        driver.Settle();

        Assert.IsType<ToTeamMatches>(page.Game.Page!.Route);
    }

    static GamePage CreatePageWithLineupGoal() =>
        CreatePage(
            () => new() { LineupGoalState = Goals.NotReached },
            (ApiHelper.GetTeamMatches(id: 0), new MatchesPage())
        );

    /// <summary>Lets the home page know that the club's match has begun.</summary>
    static void BeginMatch(GamePage page)
    {
        var match = new Match { Id = 504, Status = MatchStatus.Live };
        page.Game.Home.Save(new DashboardData { CurrentOrNextMatch = match }.EncodeToJson());
    }
}
