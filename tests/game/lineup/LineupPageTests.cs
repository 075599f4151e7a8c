using System.Runtime.CompilerServices;
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests the line-up page with canned responses. The page has three steps: the eleven, the batting order, and who bowls
/// each over.
/// </summary>
public class LineupPageTests
{
    const int MatchId = 7;

    /// <summary>Sends the line-ups that the manager has saved for other matches.</summary>
    static readonly CannedAnswer savedLineups = new(
        ApiHelper.GetDefaultLineup(MatchId, "").Path,
        SampleLineup.CreateSavedLineups
    );

    /// <summary>Creates the page with a line-up, as the server would send it.</summary>
    static GamePage CreatePage(LineupPage lineup, params CannedAnswer[] otherAnswers) =>
        new(
            new ToLineup(MatchId),
            [(ApiHelper.GetLineup(MatchId), lineup), .. otherAnswers, .. SampleLineup.RankingAnswers]
        );

    /// <summary>Opens the page at one of its steps, "Eleven", "Batting" or "Bowling".</summary>
    static ScreenDriver OpenStep(string step, LineupPage? lineup = null, [CallerMemberName] string test = "")
    {
        var driver = new ScreenDriver(CreatePage(lineup ?? SampleLineup.CreatePage()), test);
        driver.Tap(step);
        driver.Settle();
        return driver;
    }

    static void ClearBowlingPlan(ScreenDriver driver)
    {
        driver.Tap("Clear");
        driver.Tap("Yes");
        driver.See("20 overs are free");
    }

    /// <summary>Changes the line-up: if the club wins the toss of a coin, it will bowl.</summary>
    static void ChooseToBowl(ScreenDriver driver) => driver.Tap("Bowl");

    /// <summary>Opens the popup that saves the line-up. The last step has the button for it.</summary>
    static SaveLineupView OpenSavePopup(ScreenDriver driver)
    {
        driver.Tap("Bowling");
        driver.Tap("Save line-up", until: "Keep it for other matches");
        return driver.Screen.FindDeep<SaveLineupView>()!;
    }

    /// <summary>Drags a node to the middle of another one, about as quickly as a person does.</summary>
    static void Drag(ScreenDriver driver, Node node, Node target)
    {
        var from = node.ScreenArea;
        var to = target.ScreenArea;
        driver.Drag(new(from.MidX, from.MidY), new(to.MidX, to.MidY), seconds: .6);
    }

    /// <summary>A bowler may not bowl two overs in a row, nor more than four in an innings.</summary>
    static void AssertFollowsRules(BowlingPlan plan)
    {
        Assert.Null(plan.FindProblem());
        Player[] bowlers = [.. Enumerable.Range(1, BowlingPlan.Overs).Select(over => plan[over]!)];
        Assert.DoesNotContain(bowlers.Zip(bowlers.Skip(1)), neighbours => neighbours.First == neighbours.Second);
        Assert.All(bowlers.CountBy(bowler => bowler), bowler => Assert.InRange(bowler.Value, 1, 4));
    }

    /// <summary>
    /// There are two bowling plans: for bowling first, and for bowling second. The second is shown and cleared here.
    /// </summary>
    [Fact]
    public void Bowling_page_says_for_which_innings_overs_are_free()
    {
        var driver = OpenStep("Bowling");
        ClearBowlingPlan(driver);

        driver.Tap("Bowling first");

        driver.See("20 overs are free if you bowl second");
    }

    /// <summary>A side bowls 20 overs. Nobody may bowl two of them in a row, or more than four in all.</summary>
    [Fact]
    public void Bowling_plan_filled_by_six_swipes_follows_the_rules()
    {
        var driver = OpenStep("Bowling");
        ClearBowlingPlan(driver);

        foreach (string bowler in new[] { "Pritchard", "Swanepoel", "Kumarasinghe", "Quill", "হাসান", "Wardak" })
            SwipeDownColumnOf(driver, bowler);

        AssertFollowsRules(driver.Screen.FindDeep<BowlingPlanner>()!.Plan);
        driver.See("Save line-up"); // no over is free any more
    }

    /// <summary>Gives a bowler as many of the free overs as the rules allow.</summary>
    static void SwipeDownColumnOf(ScreenDriver driver, string bowler)
    {
        var column = driver.Screen.FindDeep<BowlerColumn>(column => column.Player.Name.Contains(bowler))!.ScreenArea;
        driver.Drag(new(column.MidX, column.Top + BowlerColumn.HeaderHeight + 5), new(column.MidX, column.Bottom - 5));
    }

    /// <summary>A swipe gives overs to a bowler who has none, and takes them from him if he has them already.</summary>
    [Theory]
    [InlineData(0, "20 overs are free")]
    [InlineData(1, "16 overs are free")]
    public void Escape_during_a_swipe_undoes_the_whole_swipe(int previousSwipes, string expectedNote)
    {
        const string Bowler = "Quill";
        var driver = OpenStep("Bowling");
        ClearBowlingPlan(driver);
        for (int i = 0; i < previousSwipes; i++)
            SwipeDownColumnOf(driver, Bowler);
        var plan = driver.Screen.FindDeep<BowlingPlanner>()!.Plan;
        int[] freeOvers = [.. plan.FreeOvers];

        var column = driver.Screen.FindDeep<BowlerColumn>(column => column.Player.Name.Contains(Bowler))!.ScreenArea;
        driver.Screen.Pointer.Down(new(column.MidX, column.Top + BowlerColumn.HeaderHeight + 5));
        driver.Screen.Pointer.Move(new(column.MidX, column.Bottom - 5));
        Assert.NotEqual(freeOvers, plan.FreeOvers);
        driver.Press(Key.Escape);
        driver.Screen.Pointer.Up(new(column.MidX, column.Bottom - 5));

        Assert.Equal(freeOvers, plan.FreeOvers);
        driver.See(expectedNote);
    }

    /// <summary>An over consists of six balls, all bowled by the same player.</summary>
    [Fact]
    public void Keyboard_assigns_overs_to_a_bowler()
    {
        var driver = OpenStep("Bowling");
        ClearBowlingPlan(driver);
        var column = driver.Screen.FindDeep<BowlerColumn>()!;
        driver.Screen.Focus.Set(column, byKey: true);

        // Enter assigns an over: first the last one, then the one two above it, then the first
        foreach (var key in new[] { Key.End, Key.Enter, Key.Up, Key.Up, Key.Enter, Key.Home, Key.Enter })
            driver.Press(key);

        var plan = driver.Screen.FindDeep<BowlingPlanner>()!.Plan;
        Assert.Equal([1, 18, 20], Enumerable.Range(1, BowlingPlan.Overs).Where(over => plan[over] == column.Player));
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Bowler_who_replaces_another_takes_over_his_overs(bool hasClassicLook)
    {
        var page = CreatePage(SampleLineup.CreatePage());
        page.IsClassic = hasClassicLook;
        var driver = new ScreenDriver(page);

        if (hasClassicLook)
            ReplaceInClassicLook(driver, "Tobias Quill", "Bram van Leeuwen");
        else
        {
            driver.Tap("Quill");
            driver.Tap("Leeuwen");
        }
        driver.Tap("Bowling");
        driver.Settle();

        var plan = driver.Screen.FindDeep<BowlingPlanner>()?.Plan ?? driver.Screen.FindDeep<BowlingSheet>()!.Plan;
        int[] oversOfQuill = [5, 7];
        Assert.All(oversOfQuill, over => Assert.Equal("Bram van Leeuwen", plan[over]?.Name));
    }

    static void ReplaceInClassicLook(ScreenDriver driver, string player, string newPlayer)
    {
        driver.Tap("The eleven");
        driver.Settle();
        var sheet = driver.Screen.FindDeep<ElevenSheet>()!;
        foreach (string name in new[] { player, newPlayer })
            sheet.Squad.Lines.Single(line => line.Player!.Name == name).Press();
        driver.Tap(sheet.DoneButton);
        driver.Settle();
    }

    /// <summary>The free overs are shared out in the bowling plans of both innings.</summary>
    [Fact]
    public void Overs_of_a_bowler_who_leaves_the_side_can_be_shared_out()
    {
        var driver = OpenStep("Bowling");
        var plan = driver.Screen.FindDeep<BowlingPlanner>()!.Plan;
        string firstBowler = plan[over: 1]!.Name;

        driver.Tap("Eleven");
        ReplaceByBenchPlayer(driver, firstBowler);
        driver.Tap("Bowling");
        driver.See("overs are free");

        driver.Tap("overs are free");
        driver.Tap("Fill free overs");
        driver.See("Save line-up");
        Assert.Null(plan.FindProblem());
    }

    static void ReplaceByBenchPlayer(ScreenDriver driver, string playerName)
    {
        driver.Tap(driver.Screen.FindDeep<PhotoSlot>(slot => slot.Player?.Name == playerName)!);
        driver.Tap(driver.Screen.FindDeep<BenchCard>()!);
    }

    /// <summary>Creates a line-up with players of its own, whom a test can change without affecting others.</summary>
    static LineupPage CreateLineupToChange()
    {
        var lineup = SampleLineup.CreatePage();
        lineup.Players = [.. lineup.Players.Select(player => player.Copy())];
        return lineup;
    }

    /// <summary>Creates a line-up with a batsman who bowls better than the others, but has no over.</summary>
    static LineupPage CreateLineupWithUnusedBowler(out Player unusedBowler)
    {
        var lineup = CreateLineupToChange();
        int id = lineup.BatFirstOrder.BattingPositions[1].PlayerId;
        Assert.DoesNotContain(lineup.BatFirstOrder.PlannedOvers, over => over.PlayerId == id);
        unusedBowler = lineup.Players.Find(player => player.Id == id)!;
        unusedBowler.BowlingStars = 40;
        // his fitness makes him neither better nor worse
        unusedBowler.FitnessBoost = 0;
        return lineup;
    }

    [Fact]
    public void Bowling_page_names_a_good_bowler_without_an_over()
    {
        var lineup = CreateLineupWithUnusedBowler(out var bowler);

        var driver = OpenStep("Bowling", lineup);

        driver.See($"{bowler.Name} bowls better than");
        driver.See("has no overs");
    }

    [Fact]
    public void Bowling_page_does_not_recommend_a_good_bowler_who_is_exhausted()
    {
        const string Advice = "bowls better than";
        var lineup = CreateLineupWithUnusedBowler(out var bowler);
        OpenStep("Bowling", lineup).See(Advice);

        bowler.FitnessBoost = -95; // percent of his skill

        Assert.False(OpenStep("Bowling", lineup).Shows(Advice));
    }

    /// <summary>The unused bowler could take one of the free overs.</summary>
    [Fact]
    public void Bowling_page_names_no_unused_bowler_while_overs_are_free()
    {
        var driver = OpenStep("Bowling", CreateLineupWithUnusedBowler(out _));
        driver.See("has no overs");

        ClearBowlingPlan(driver);

        driver.DontSee("has no overs");
    }

    /// <summary>Good batsmen should come in early. The advice is "A bats better than B, but comes in later."</summary>
    /// <param name="latePlace">The number of batsmen who come in before him.</param>
    [Theory]
    [InlineData(3)]
    [InlineData(6)]
    public void Batting_page_names_a_good_batsman_until_he_comes_in_earlier(int latePlace)
    {
        var lineup = CreateLineupWithBestBatsmanAt(latePlace, out string bestBatsman);
        var driver = OpenStep("Batting", lineup);
        driver.See($"{bestBatsman} bats better than");
        driver.See("comes in later");

        DragBatsmanToTop(driver, latePlace);

        driver.DontSee("comes in later");
    }

    static LineupPage CreateLineupWithBestBatsmanAt(int place, out string bestBatsman)
    {
        var lineup = CreateLineupToChange();
        int id = lineup.BatFirstOrder.BattingPositions[place].PlayerId;
        var batsman = lineup.Players.Find(player => player.Id == id)!;
        batsman.BattingStars = 40;
        bestBatsman = batsman.Name;
        return lineup;
    }

    static void DragBatsmanToTop(ScreenDriver driver, int place)
    {
        var rows = driver.Screen.FindDeep<BattingStep>()!.Rows;
        Drag(driver, rows[place], rows[0]);
    }

    /// <summary>The bench shows how many stars the side would lose with each candidate.</summary>
    [Fact]
    public void Candidates_to_replace_the_keeper_are_also_compared_by_keeping()
    {
        var lineup = CreateLineupToChange();
        lineup.Players.Find(player => player.Name == "Felix Okoro")!.WicketKeepingStars = 30; // the keeper
        lineup.Players.Find(player => player.Name == "Dilan Wickrama")!.WicketKeepingStars = 7; // on the bench
        var driver = OpenStep("Eleven", lineup);

        driver.Tap(driver.Screen.FindDeep<PhotoSlot>(slot => slot.IsKeeper)!);

        driver.See("−23");
    }

    /// <summary>
    /// Presses a button twice. The page moves after the first press, but the mouse stays where it is.
    /// </summary>
    static void DoubleClick(ScreenDriver driver, Node button)
    {
        var place = new SKPoint(button.ScreenArea.MidX, button.ScreenArea.MidY);
        driver.Tap(place);
        driver.Tap(place);
        driver.Settle();
    }

    /// <summary>
    /// The steps are the eleven, the batting order and the bowling order. On each, a button names the next.
    /// </summary>
    [Fact]
    public void Double_click_moves_only_one_step_through_the_lineup()
    {
        var driver = OpenStep("Eleven");
        var lineup = driver.Screen.FindDeep<LineupView>()!;

        DoubleClick(driver, lineup.NextButton);
        driver.See("Next: bowling"); // this is the batting order

        DoubleClick(driver, lineup.BackButton);
        driver.See("Next: batting"); // this is the eleven again
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Start_of_the_match_offers_to_finish_a_changed_lineup(bool hasClassicLook)
    {
        var driver = WaitForMatchWithChangedLineup(hasClassicLook);

        driver.See("You can still finish this line-up");
        // with an unchanged line-up, the page would offer to watch the match instead
        Assert.False(driver.Shows("Watch"));
    }

    /// <summary>A line-up is usually for one match, here against the Millbrook Flames.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Lineup_that_is_finished_too_late_for_its_match_is_used_for_all_others(bool hasClassicLook)
    {
        var driver = WaitForMatchWithChangedLineup(hasClassicLook);
        driver.See("You can still finish this line-up");

        driver.Tap("Continue");

        driver.See("For all your matches");
        driver.DontSee("Millbrook Flames");
    }

    /// <summary>Changes a line-up without saving it, and waits until its match begins.</summary>
    static ScreenDriver WaitForMatchWithChangedLineup(bool hasClassicLook, [CallerMemberName] string test = "")
    {
        const int SecondsToMatch = 6;
        var page = CreatePage(CreateLineupBeforeMatch(SecondsToMatch));
        page.IsClassic = hasClassicLook;
        var driver = new ScreenDriver(page, test);
        ChooseToBowl(driver);
        driver.Wait(SecondsToMatch + 1);
        return driver;
    }

    static LineupPage CreateLineupBeforeMatch(int secondsToMatch)
    {
        var lineup = SampleLineup.CreatePage();
        lineup.TimeLeftToSetLineup = secondsToMatch;
        return lineup;
    }

    /// <summary>Opens an unchanged line-up, and waits until its match begins.</summary>
    static ScreenDriver WaitForMatchWithUnchangedLineup([CallerMemberName] string test = "")
    {
        const int SecondsToMatch = 6;
        var driver = new ScreenDriver(CreatePage(CreateLineupBeforeMatch(SecondsToMatch)), test);
        driver.Wait(SecondsToMatch + 1);
        return driver;
    }

    [Fact]
    public void Start_of_the_match_offers_to_watch_it_if_the_lineup_is_unchanged()
    {
        var driver = WaitForMatchWithUnchangedLineup();

        driver.See("This line-up will play.");
        Assert.True(driver.Shows("Watch"));
    }

    /// <summary>The assistant takes a player out of the line-up, and explains how to put him back.</summary>
    [Fact]
    public void Match_that_starts_during_the_first_lesson_is_not_said_to_be_played_by_the_incomplete_side()
    {
        const int SecondsToMatch = 6;
        var driver = OpenWithGuide(CreateLineupBeforeMatch(SecondsToMatch));

        driver.Wait(SecondsToMatch + 1);

        driver.See("You can still finish this line-up");
    }

    [Fact]
    public void Lineup_that_stays_open_after_the_start_of_its_match_is_for_other_matches()
    {
        var driver = WaitForMatchWithUnchangedLineup();

        driver.Tap("Stay here");

        driver.See("For all your matches");
        driver.DontSee("Millbrook Flames"); // the opponent
    }

    /// <summary>A switch decides whether to keep the line-up for other matches, or to use it for the next one alone.</summary>
    [Fact]
    public void Lineup_can_only_be_kept_for_other_matches_once_the_next_match_has_begun()
    {
        const int SecondsToMatch = 25;
        var driver = OpenLineupForOneMatch(SecondsToMatch);
        var keepSwitch = OpenSavePopup(driver).KeepSwitch;
        Assert.False(keepSwitch.IsOn);
        Assert.True(keepSwitch.Enabled);

        driver.Wait(SecondsToMatch);
        driver.Tap("Continue"); // closes the message that the match has begun

        Assert.True(keepSwitch.IsOn);
        Assert.False(keepSwitch.Enabled);
    }

    /// <summary>Opens and changes a line-up that isn't kept for other matches.</summary>
    static ScreenDriver OpenLineupForOneMatch(int secondsToMatch, [CallerMemberName] string test = "")
    {
        var lineup = CreateLineupBeforeMatch(secondsToMatch);
        lineup.IsForThisMatchAlone = true;
        var driver = new ScreenDriver(CreatePage(lineup, savedLineups), test);
        ChooseToBowl(driver);
        return driver;
    }

    /// <summary>The line-up page has a modern and a classic look.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task Closing_the_game_asks_for_confirmation_if_lineup_changes_would_be_lost(bool hasClassicLook)
    {
        var page = CreatePage(SampleLineup.CreatePage());
        page.IsClassic = hasClassicLook;
        var driver = new ScreenDriver(page);
        driver.See("Bowl");
        Assert.True(await page.Game.ConfirmQuitting());

        ChooseToBowl(driver); // a change that isn't saved
        Task<bool> confirmation = null!;
        driver.Screen.Run(() => confirmation = page.Game.ConfirmQuitting());
        driver.Tap("Cancel");

        Assert.False(await confirmation);
    }

    /// <summary>An over consists of six balls, all bowled by the same player.</summary>
    [Fact]
    public void Nobody_may_bowl_more_than_four_overs()
    {
        var bowler = new Player { Name = "Ann Ray" };
        var plan = new BowlingPlan
        {
            [1] = bowler,
            [3] = bowler,
            [5] = bowler,
        };
        Assert.Null(plan.WhyNotBowl(bowler, over: 7));

        plan[7] = bowler;

        Assert.Contains("already has 4 overs", plan.WhyNotBowl(bowler, over: 9));
    }

    /// <summary>An over consists of six balls, all bowled by the same player.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Bowler_of_the_second_over_may_bowl_neither_the_one_before_nor_the_one_after(int over)
    {
        var bowler = new Player { Name = "Ann Ray" };
        var plan = new BowlingPlan { [2] = bowler };

        Assert.Contains("Please remove over 2 first", plan.WhyNotBowl(bowler, over));
    }

    /// <summary>An over consists of six balls, all bowled by the same player.</summary>
    [Fact]
    public void Bowler_may_bowl_again_after_a_pause_of_one_over()
    {
        var bowler = new Player { Name = "Ann Ray" };
        var plan = new BowlingPlan { [2] = bowler };

        Assert.Null(plan.WhyNotBowl(bowler, over: 4));
    }

    [Fact]
    public void Bowler_may_be_given_the_same_over_again()
    {
        var bowler = new Player { Name = "Ann Ray" };
        var plan = new BowlingPlan { [2] = bowler };

        Assert.Null(plan.WhyNotBowl(bowler, over: 2));
    }

    /// <summary>The new ball helps seamers and hinders spinners for five overs.</summary>
    [Theory]
    [InlineData("Seam", 5, 1)]
    [InlineData("Seam", 6, 0)]
    [InlineData("Spin", 5, -1)]
    [InlineData("Spin", 6, 0)]
    public void Bowling_boost_depends_on_the_over_and_the_style(string style, int over, int boost)
    {
        var bowler = new Player { ShortBowlingStyle = style };

        Assert.Equal(boost, bowler.BoostIn(over));
    }

    /// <summary>The ball is new for five overs. Spinners are weaker with it, unless they have this trait.</summary>
    [Fact]
    public void Trait_makes_a_spinner_stronger_while_the_ball_is_new()
    {
        const int Stronger = 1;
        const int Unchanged = 0;
        var newBallTrait = new PlayerTrait
        {
            TreeType = "bowling",
            Type = "opening_overs",
            Effects = [new() { Value = 4 }],
        };
        var spinner = new Player { ShortBowlingStyle = "Spin", Traits = [newBallTrait] };

        Assert.Equal(Stronger, spinner.BoostIn(over: 5));
        Assert.Equal(Unchanged, spinner.BoostIn(over: 6));
    }

    /// <summary>The ball is new for the first overs, which suits seamers better than spinners.</summary>
    [Fact]
    public void Sharing_out_the_overs_gives_no_spinner_the_new_ball()
    {
        string[] styles = ["Seam", "Spin", "Spin", "Seam", "Seam"];
        Player[] bowlers = [.. styles.Select((style, i) => new Player { Id = i + 1, ShortBowlingStyle = style })];
        var plan = new BowlingPlan();

        plan.AssignFreeOvers(bowlers);

        AssertFollowsRules(plan);
        Assert.DoesNotContain(Enumerable.Range(1, MatchInnings.NewBallOvers), over => plan[over]!.IsSpinner());
    }

    static void MoveMouseToOver(ScreenDriver driver, string bowler, int over)
    {
        var column = driver.Screen.FindDeep<BowlerColumn>(column => column.Player.Name == bowler)!.ScreenArea;
        float overHeight = (column.Height - BowlerColumn.HeaderHeight) / BowlingPlan.Overs;
        float firstOverTop = column.Top + BowlerColumn.HeaderHeight;
        driver.Screen.Pointer.Move(new(column.MidX, firstOverTop + (over - .5f) * overHeight));
    }

    /// <summary>
    /// An arrow marks overs in which a player bowls better than usual: a seamer in the first five, and this one also in
    /// the last five because of a trait.
    /// </summary>
    [Theory]
    [InlineData(2, "Seam is stronger in the first 5 overs")]
    [InlineData(17, "Death Overs Boost")]
    public void Bowling_plan_explains_an_arrow_under_the_mouse(int over, string explanation)
    {
        var driver = OpenStep("Bowling");

        MoveMouseToOver(driver, "Pieter Swanepoel", over);

        driver.See(explanation);
    }

    /// <summary>This player bowls over 17, but not over 18.</summary>
    [Fact]
    public void Bowling_plan_explains_nothing_about_overs_that_the_player_does_not_bowl()
    {
        var driver = OpenStep("Bowling");
        MoveMouseToOver(driver, "Pieter Swanepoel", over: 17);
        driver.See("Death Overs Boost");

        MoveMouseToOver(driver, "Pieter Swanepoel", over: 18);

        driver.DontSee("Death Overs Boost");
    }

    /// <summary>
    /// Opens a line-up, and turns on the display of form: the stars of each player then show how well he plays at the
    /// moment.
    /// </summary>
    static ScreenDriver OpenAndShowForm(GamePage page, [CallerMemberName] string test = "")
    {
        var driver = new ScreenDriver(page, test);
        driver.See("Eleven");
        var step = driver.Screen.FindDeep<ElevenStep>()!;
        Assert.False(ShowsForm(step.Photo));
        driver.Tap(step.FormButton);
        driver.WaitUntil(() => ShowsForm(step.Photo));
        return driver;
    }

    static bool ShowsForm(TeamPhoto photo) => photo.Slots.Any() && photo.Slots.All(slot => slot.IncludesForm);

    /// <summary>
    /// The stars of each player can show his form, which means how well he plays at the moment. The popup that saves
    /// the line-up has a team photo with these stars.
    /// </summary>
    [Fact]
    public void Form_display_stays_on_while_saving_the_lineup()
    {
        var driver = OpenAndShowForm(CreatePage(SampleLineup.CreatePage(), savedLineups));

        var popup = OpenSavePopup(driver);

        Assert.True(ShowsForm(popup.Photo));
    }

    /// <summary>The stars of each player can show his form, which means how well he plays at the moment.</summary>
    [Fact]
    public void Form_display_is_still_on_when_the_lineup_is_opened_again()
    {
        var page = CreatePage(SampleLineup.CreatePage());
        var driver = OpenAndShowForm(page);

        OpenLineupAgain(driver, page);

        driver.WaitUntil(() => ShowsForm(driver.Screen.FindDeep<TeamPhoto>()!));
    }

    /// <summary>Closes the line-up, and opens it again.</summary>
    static void OpenLineupAgain(ScreenDriver driver, GamePage page)
    {
        driver.Press(Key.Escape);
        driver.WaitUntil(() => driver.Screen.FindDeep<TeamPhoto>() == null);
        driver.Screen.RunGuarded(() => page.Game.Go(new ToLineup(MatchId)));
        driver.WaitUntil(() => driver.Screen.FindDeep<TeamPhoto>() != null);
    }

    /// <summary>The wicket-keeper stands behind the batsman, so he can't bowl.</summary>
    [Fact]
    public void Bowler_cannot_be_selected_as_wicket_keeper()
    {
        var driver = OpenStep("Eleven");
        var step = driver.Screen.FindDeep<ElevenStep>()!;

        driver.Tap("Swanepoel"); // one of the bowlers
        Assert.False(step.KeeperButton.Enabled);
        driver.Tap(step.KeeperButton);

        driver.See("A player who bowls can't keep wicket.");
    }

    /// <summary>The wicket-keeper stands behind the batsman, so he can't bowl.</summary>
    [Fact]
    public void Keeper_button_is_enabled_for_a_batsman_but_not_for_a_bowler()
    {
        var driver = OpenStep("Eleven");
        var keeperButton = driver.Screen.FindDeep<ElevenStep>()!.KeeperButton;

        driver.Tap("Swanepoel"); // a bowler
        Assert.False(keeperButton.Enabled);

        driver.Tap("Reeve"); // a batsman
        Assert.True(keeperButton.Enabled);
    }

    [Fact]
    public void Bench_player_dragged_into_the_photo_takes_that_batting_place()
    {
        const int Place = 3;
        var driver = OpenStep("Eleven");
        var benchPlace = driver.Screen.FindDeep<BenchPlayer>()!;
        var player = benchPlace.Player;
        var slot = driver.Screen.FindDeep<TeamPhoto>()!.Slots[Place];

        Drag(driver, benchPlace, slot);

        Assert.Same(player, slot.Player);
        Assert.NotSame(player, benchPlace.Player);
        driver.Tap("Batting");
        Assert.Same(player, driver.Screen.FindDeep<BattingStep>()!.Players.ElementAt(Place));
    }

    /// <summary>Opens the page for a new manager, whom the assistant guides through all steps of the line-up.</summary>
    static ScreenDriver OpenWithGuide(LineupPage? lineup = null, [CallerMemberName] string test = "")
    {
        var page = CreatePage(
            lineup ?? SampleLineup.CreatePage(),
            savedLineups,
            (ApiHelper.UpdateTutorialProgress(0), new ApiResponse())
        );
        page.Manager = SampleGame.Newcomer;
        return new(page, test);
    }

    static void ReadExplanation(ScreenDriver driver, string text)
    {
        driver.See(text);
        driver.Settle();
        driver.Tap(text);
    }

    /// <summary>Waits until the assistant's hand points to a button with this text, and returns the button.</summary>
    static Button WaitForHint(ScreenDriver driver, string buttonText)
    {
        driver.WaitUntil(() => FindHint()?.Text == buttonText);
        return FindHint()!;

        Button? FindHint() => driver.Screen.FindDeep<HandPointer>(hand => hand.IsPointing)?.Target as Button;
    }

    /// <summary>The assistant explains each step, and then points to the button that leads to the next one.</summary>
    [Fact]
    public void Guide_leads_through_the_first_lineup_until_it_is_saved()
    {
        var driver = OpenWithGuide();
        CompleteElevenWithGuide(driver);

        driver.Tap(WaitForHint(driver, "Next: batting"));
        ReadExplanation(driver, "Drag the players");
        driver.Tap(WaitForHint(driver, "Next: bowling"));
        ReadExplanation(driver, "You can change your bowling order");
        driver.Tap(WaitForHint(driver, "Save line-up")); // opens a popup with another button of this name
        driver.See("Keep it for other matches");

        var saveButton = driver.Screen.FindDeep<SaveLineupView>()!.SaveButton;
        Assert.Same(saveButton, WaitForHint(driver, "Save line-up"));
    }

    /// <summary>Some managers begin to drag while the assistant's hint about it is still fading in.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Drag_during_the_hint_moves_the_batsman_and_ends_the_hint(double secondsAfterHint)
    {
        const string Hint = "Drag the players";
        const int Place = 2;
        var driver = OpenWithGuide();
        CompleteElevenWithGuide(driver);
        driver.Tap(WaitForHint(driver, "Next: batting"));
        driver.See(Hint);
        driver.Wait(secondsAfterHint);
        var step = driver.Screen.FindDeep<BattingStep>()!;
        var batsman = step.Players.ElementAt(Place);

        DragBatsmanToTop(driver, Place);

        driver.DontSee(Hint);
        Assert.Same(batsman, step.Players.First());
    }

    /// <summary>Reads about the squad, and adds the player who is still missing in the eleven.</summary>
    static void CompleteElevenWithGuide(ScreenDriver driver)
    {
        ReadExplanation(driver, "Our squad consists of a star player");
        ReadExplanation(driver, "Select 1 more player");
        driver.Tap(driver.Screen.FindDeep<BenchCard>()!);
    }

    /// <summary>
    /// For matches between alliances, a club can borrow a player. He isn't in the squad that a form refresh reloads.
    /// </summary>
    [Fact]
    public void Form_refresh_keeps_a_borrowed_player_in_the_alliance_lineup()
    {
        const int Place = 3;
        var lineup = SampleLineup.DefaultLineup;
        var borrowedPlayer = lineup.Players[Place];
        var driver = OpenAllianceLineup(lineup, borrowedPlayer);

        driver.Tap("Refresh");
        driver.Tap("Refresh form");
        driver.See("They all feel new.");
        driver.Settle();

        Assert.Equal(borrowedPlayer.Id, driver.Screen.FindDeep<TeamPhoto>()!.Slots[Place].Player?.Id);
    }

    /// <summary>Opens a line-up for a match between alliances, with a player who isn't in the club's own squad.</summary>
    static ScreenDriver OpenAllianceLineup(
        LineupPage lineup,
        Player borrowedPlayer,
        [CallerMemberName] string test = ""
    )
    {
        const int MatchDayId = 3;
        var clubsLineup = SampleLineup.DefaultLineup;
        clubsLineup.Players.RemoveAll(player => player.Id == borrowedPlayer.Id);
        var page = new GamePage(
            new ToLineup(AllianceMatchDayId: MatchDayId),
            [
                (ApiHelper.GetAllianceMatchLineup(MatchDayId), lineup),
                (ApiHelper.GetLineup(-1), clubsLineup),
                (ApiHelper.GetFormRefresh(0), new FormRefreshData { CanRefresh = true }),
                (ApiHelper.RefreshForm(0), new ApiResponse { Message = "They all feel new." }),
                .. SampleLineup.RankingAnswers,
            ]
        );
        return new(page, test);
    }

    [Fact]
    public void Batting_page_explains_a_trait_wherever_its_player_bats()
    {
        var driver = OpenStep("Batting");

        // he bats at number six, where the trait has no effect
        driver.Tap("N. Wardak");

        driver.See("Finisher: More runs from number seven down, +8%");
    }

    /// <summary>The IDs of the first four batsmen. In the sample, they are 1 to 4.</summary>
    static IEnumerable<int> GetFirstFour(BattingStep step) => step.Players.Take(4).Select(player => player.Id);

    /// <summary>Selects the third batsman with the keyboard, and moves him up by one place.</summary>
    static void MoveThirdBatsmanUp(ScreenDriver driver)
    {
        driver.Screen.Focus.Set(driver.Screen.FindDeep<BattingStep>()!.PlayerList.Children[2], byKey: true);
        driver.Press(Key.Up, shift: true);
    }

    /// <summary>The first batsmen have the IDs 1, 2, 3 and 4 before the change.</summary>
    [Fact]
    public void Batsman_can_be_dragged_to_another_place()
    {
        var driver = OpenStep("Batting");
        var step = driver.Screen.FindDeep<BattingStep>()!;
        var first = step.PlayerList.Children[0].ScreenArea;
        var third = step.PlayerList.Children[2].ScreenArea;

        driver.Drag(new(first.MidX, first.MidY), new(third.MidX, third.MidY + 10));

        Assert.Equal([2, 3, 1, 4], GetFirstFour(step));
    }

    /// <summary>The first batsmen have the IDs 1, 2, 3 and 4 before the change.</summary>
    [Fact]
    public void Batsman_can_be_moved_up_with_the_keyboard()
    {
        var driver = OpenStep("Batting");

        MoveThirdBatsmanUp(driver);

        Assert.Equal([1, 3, 2, 4], GetFirstFour(driver.Screen.FindDeep<BattingStep>()!));
    }

    /// <summary>The first batsmen have the IDs 1, 2, 3 and 4 before the change.</summary>
    [Fact]
    public void Batting_order_stays_the_same_while_the_manager_visits_another_step()
    {
        var driver = OpenStep("Batting");
        MoveThirdBatsmanUp(driver);

        driver.Tap("Next: bowling");
        driver.Press(Key.Escape);

        Assert.Equal([1, 3, 2, 4], GetFirstFour(driver.Screen.FindDeep<BattingStep>()!));
    }

    /// <summary>Otherwise, pressing a player in the photo would replace a different one.</summary>
    [Fact]
    public void Team_photo_uses_the_changed_batting_order()
    {
        var driver = OpenStep("Batting");
        var step = driver.Screen.FindDeep<BattingStep>()!;
        MoveThirdBatsmanUp(driver);

        driver.Tap("Eleven"); // this step shows the photo

        Assert.Equal(step.Players, driver.Screen.FindDeep<TeamPhoto>()!.Slots.Select(slot => slot.Player));
    }

    /// <summary>The manager has already seen the batting order when a player leaves the club.</summary>
    [Fact]
    public void Batting_order_has_no_duplicates_after_a_player_has_left_the_club()
    {
        var lineup = SampleLineup.CreatePage();
        var page = CreatePage(lineup);
        var driver = new ScreenDriver(page);
        ChooseToBowl(driver); // in a changed line-up, the place of the player stays free
        VisitBattingOrder(driver);

        RemoveFromClub(lineup.Players[2], lineup, page.Game);
        FillFreePlace(driver);

        var battingOrder = VisitBattingOrder(driver);
        Assert.Equal(LineupRules.Eleven, battingOrder.Count);
        Assert.Distinct(battingOrder);
    }

    static List<Player> VisitBattingOrder(ScreenDriver driver)
    {
        driver.Tap("Next: batting");
        driver.See("Next: bowling");
        return [.. driver.Screen.FindDeep<BattingStep>()!.Players];
    }

    static void FillFreePlace(ScreenDriver driver)
    {
        driver.See("1 place is free");
        driver.Tap(driver.Screen.FindDeep<BenchCard>()!);
    }

    /// <summary>Lets a player leave the club, and tells the game that the club has changed.</summary>
    static void RemoveFromClub(Player player, LineupPage lineup, GameManager game)
    {
        lineup.Players.Remove(player);
        game.Server.Receive(Rooms.OfManager(game.Manager.UserId), new());
    }

    [Fact]
    public void Keyboard_can_make_the_selected_player_the_keeper()
    {
        var driver = OpenStep("Eleven");
        var photo = driver.Screen.FindDeep<ElevenStep>()!.Photo;
        var player = photo.Slots.First(slot => !slot.IsKeeper);
        driver.Screen.Focus.Set(player, byKey: true);

        // selects the player, and moves to the button for the keeper below the photo
        foreach (var key in new[] { Key.Enter, Key.Down, Key.Right, Key.Enter })
            driver.Press(key);

        Assert.True(player.IsKeeper);
    }
}
