using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class LineupPageTests
{
    static readonly Player[] side = SampleLineup.Hawks[..11];

    static ScreenDriver Open(string step)
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToLineup(7),
                [(ApiHelper.GetLineup(7), SampleLineup.Page()), .. SampleLineup.RankingAnswers]
            ),
            step
        );
        driver.Tap(step);
        driver.Wait(1);
        return driver;
    }

    [Fact]
    public void Bowling_plan_filled_by_six_swipes_follows_the_rules()
    {
        var driver = Open("Bowling");
        driver.Tap("Clear");
        driver.Tap("Yes");
        driver.See("20 overs are free");
        driver.Tap("Bowling first");
        driver.See("20 overs are free if you bowl second");
        driver.Tap("Bowling second");
        foreach (string bowler in new[] { "Pritchard", "Swanepoel", "Kumarasinghe", "Quill", "হাসান", "Zadran" })
        {
            var column = driver
                .Screen.FindDeep<BowlerColumn>(column => column.Player.Name.Contains(bowler))!
                .ScreenArea;
            driver.Drag(
                new(column.MidX, column.Top + BowlerColumn.HeaderHeight + 5),
                new(column.MidX, column.Bottom - 5)
            );
        }
        var plan = driver.Screen.FindDeep<BowlingPlanner>()!.Plan;
        Assert.Null(plan.FindProblem());
        Assert.All(Enumerable.Range(1, BowlingPlan.Overs), over =>
        {
            Assert.NotSame(plan[over], plan[over + 1]);
            Assert.True(plan.CountOf(plan[over]!) <= BowlingPlan.MaxOversPerBowler);
        });
        driver.See("Save line-up");
    }

    [Fact]
    public void Keyboard_assigns_overs_to_a_bowler()
    {
        var driver = Open("Bowling");
        driver.Tap("Clear");
        driver.Tap("Yes");
        driver.See("20 overs are free");
        var column = driver.Screen.FindDeep<BowlerColumn>()!;
        driver.Screen.Focus.Set(column, byKey: true);
        foreach (var key in new[] { Key.End, Key.Enter, Key.Up, Key.Up, Key.Enter, Key.Home, Key.Enter })
            driver.Press(key);
        var plan = driver.Screen.FindDeep<BowlingPlanner>()!.Plan;
        Assert.Equal([1, 18, 20], Enumerable.Range(1, BowlingPlan.Overs).Where(over => plan[over] == column.Player));
    }

    /// <summary>The free overs are shared out in the bowling plans of both innings.</summary>
    [Fact]
    public void Overs_of_a_bowler_who_leaves_the_side_can_be_shared_out()
    {
        var driver = Open("Bowling");
        var plan = driver.Screen.FindDeep<BowlingPlanner>()!.Plan;
        driver.Tap("Eleven");
        string leaver = plan[1]!.Name;
        driver.Tap(driver.Screen.FindDeep<PhotoSlot>(slot => slot.Player?.Name == leaver)!);
        driver.Tap(driver.Screen.FindDeep<BenchCard>()!);
        driver.Tap("Bowling");
        driver.See("overs are free");
        driver.Tap("overs are free");
        driver.Tap("Fill free overs");
        driver.See("Save line-up");
        Assert.Null(plan.FindProblem());
    }

    [Theory]
    [InlineData(0, true), InlineData(-95, false)]
    public void Bowling_page_names_a_good_and_fit_bowler_without_an_over(int fitness, bool hasAdvice)
    {
        var page = SampleLineup.Page();
        var idle = page.Players.Find(player => player.Id == page.BatFirstOrder.BattingPositions[1].PlayerId)!;
        Assert.DoesNotContain(page.BatFirstOrder.PlannedOvers, over => over.PlayerId == idle.Id);
        idle.BowlingStars = 40;
        idle.FitnessBoost = fitness;
        var driver = new ScreenDriver(
            new GamePage(new ToLineup(7), [(ApiHelper.GetLineup(7), page), .. SampleLineup.RankingAnswers]),
            "idle-bowler"
        );
        driver.Tap("Bowling");
        if (hasAdvice)
            driver.See($"{idle.Name} bowls better than");
        else
            driver.DontSee("has no overs");
        driver.Tap("Clear");
        driver.Tap("Yes");
        driver.DontSee("has no overs");
    }

    [Fact]
    public void Batting_page_names_a_good_batsman_until_he_comes_in_earlier()
    {
        var page = SampleLineup.Page();
        var late = page.Players.Find(player => player.Id == page.BatFirstOrder.BattingPositions[6].PlayerId)!;
        late.BattingStars = 40;
        var driver = new ScreenDriver(
            new GamePage(new ToLineup(7), [(ApiHelper.GetLineup(7), page), .. SampleLineup.RankingAnswers]),
            "late-batsman"
        );
        driver.Tap("Batting");
        driver.See($"{late.Name} bats better than");
        var rows = driver.Screen.FindDeep<BattingStep>()!.Rows;
        var from = rows[6].ScreenArea;
        var to = rows[0].ScreenArea;
        driver.Drag(new(from.MidX, from.MidY), new(to.MidX, to.MidY));
        driver.DontSee("comes in later");
    }

    [Fact]
    public void Candidates_to_replace_the_keeper_are_also_compared_by_keeping()
    {
        var driver = Open("Eleven");
        driver.Tap(driver.Screen.FindDeep<PhotoSlot>(slot => slot.IsKeeper)!);
        // the page shows how much each candidate would weaken the side: another keeper only a little, a batsman who
        // keeps wicket badly a lot
        driver.See("−2.5");
        driver.See("−15");
    }

    [Fact]
    public void Double_click_moves_only_one_step_through_the_lineup()
    {
        var driver = Open("Eleven");
        var lineup = driver.Screen.FindDeep<LineupView>()!;
        Click(lineup.NextButton);
        driver.See("Next: bowling");
        Click(lineup.BackButton);
        driver.See("Next: batting");

        void Click(Node button)
        {
            var place = button.ScreenArea;
            for (int i = 0; i < 2; i++)
                driver.Tap(new SKPoint(place.MidX, place.MidY));
            driver.Wait(1);
        }
    }

    [Theory]
    [InlineData(false, false, "This line-up will play.")]
    [InlineData(true, false, "You can still finish this line-up")]
    [InlineData(true, true, "You can still finish this line-up")]
    public void Match_start_offers_to_watch_or_to_finish_an_unsaved_lineup(
        bool hasChanges,
        bool isClassic,
        string message
    )
    {
        var page = SampleLineup.Page();
        page.TimeLeftToSetLineup = 6;
        CannedAnswer[] answers = [(ApiHelper.GetLineup(7), page), .. SampleLineup.RankingAnswers];
        var driver = new ScreenDriver(new GamePage(new ToLineup(7), answers) { IsClassic = isClassic });
        if (hasChanges)
            driver.Tap("Bowl");
        driver.Wait(7);
        driver.See(message);
        Assert.Equal(!hasChanges, driver.Shows("Watch"));
        driver.Tap(hasChanges ? "Continue" : "Stay here");
        driver.See("For all your matches");
        driver.DontSee("Millbrook Flames");
    }

    [Fact]
    public void Lineup_saved_after_its_match_has_begun_is_kept_for_other_matches()
    {
        var page = SampleLineup.Page();
        page.TimeLeftToSetLineup = 25;
        page.IsForThisMatchAlone = true;
        var savedLineups = new CannedAnswer(ApiHelper.GetDefaultLineup(7, "").Path, SampleLineup.SavedLineupsFor);
        var driver = new ScreenDriver(
            new GamePage(
                new ToLineup(7),
                [(ApiHelper.GetLineup(7), page), savedLineups, .. SampleLineup.RankingAnswers]
            )
        );
        driver.Tap("Bowl");
        driver.Tap("Bowling");
        driver.Tap("Save line-up", wanted: "Keep it for other matches");
        var keepSwitch = driver.Screen.FindDeep<SaveLineupView>()!.KeepSwitch;
        Assert.Equal((false, true), (keepSwitch.IsOn, keepSwitch.Enabled));
        driver.Wait(25);
        driver.Tap("Continue");
        Assert.Equal((true, false), (keepSwitch.IsOn, keepSwitch.Enabled));
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task Closing_the_game_asks_for_confirmation_if_lineup_changes_would_be_lost(bool isClassic)
    {
        CannedAnswer[] answers = [(ApiHelper.GetLineup(7), SampleLineup.Page()), .. SampleLineup.RankingAnswers];
        var driver = new ScreenDriver(new GamePage(new ToLineup(7), answers) { IsClassic = isClassic });
        driver.See("Bowl");
        var game = driver.Screen.FindDeep<GameManager>()!;
        Assert.True(await game.ConfirmQuitting());
        driver.Tap("Bowl");
        Task<bool> confirmation = null!;
        driver.Screen.Run(() => confirmation = game.ConfirmQuitting());
        driver.Tap("Cancel");
        Assert.False(await confirmation);
    }

    [Theory]
    [InlineData(0, 9, "already has 4 overs")]
    [InlineData(1, 3, "Please remove over 2 first")]
    [InlineData(1, 1, "Please remove over 2 first")]
    [InlineData(1, 2, null)]
    [InlineData(2, 9, null)]
    public void Bowling_plan_refuses_an_over_that_a_player_may_not_bowl(int player, int over, string? why)
    {
        var plan = new BowlingPlan
        {
            [1] = side[0],
            [3] = side[0],
            [5] = side[0],
            [7] = side[0],
            [2] = side[1],
        };
        if (why == null)
            Assert.Null(plan.WhyNotBowl(side[player], over));
        else
            Assert.Contains(why, plan.WhyNotBowl(side[player], over));
    }

    [Theory]
    [InlineData("Seam", 5, false, 1), InlineData("Seam", 6, false, 0)]
    [InlineData("Spin", 5, false, -1), InlineData("Spin", 5, true, 1), InlineData("Spin", 6, true, 0)]
    public void Bowling_boost_depends_on_the_over_the_style_and_a_trait(
        string style,
        int over,
        bool hasLearntNewBall,
        int boost
    )
    {
        var bowler = new Player { ShortBowlingStyle = style };
        if (hasLearntNewBall)
            bowler.Traits.Add(
                new()
                {
                    TreeType = "bowling",
                    Type = "opening_overs",
                    Effects = [new() { Value = 4 }],
                }
            );
        Assert.Equal(boost, bowler.BoostIn(over));
    }

    [Fact]
    public void Sharing_out_the_overs_gives_no_spinner_the_new_ball()
    {
        string[] styles = ["Seam", "Spin", "Spin", "Seam", "Seam"];
        Player[] bowlers = [.. styles.Select((style, i) => new Player { Id = i + 1, ShortBowlingStyle = style })];
        var plan = new BowlingPlan();
        plan.AssignFreeOvers(bowlers);
        Assert.Null(plan.FindProblem());
        Assert.All(Enumerable.Range(1, BowlingPlan.Overs), over => Assert.NotSame(plan[over], plan[over + 1]));
        Assert.DoesNotContain(Enumerable.Range(1, MatchInnings.NewBallOvers), over => plan[over]!.IsSpinner());
    }

    [Fact]
    public void Bowling_plan_explains_an_arrow_under_the_mouse()
    {
        var driver = Open("Bowling");
        var column = driver
            .Screen.FindDeep<BowlerColumn>(column => column.Player.Name.Contains("Swanepoel"))!
            .ScreenArea;
        Hover(2);
        driver.See($"Seam is stronger in the first {MatchInnings.NewBallOvers} overs");
        Hover(17);
        driver.See("Death Overs Boost");
        Hover(18);
        driver.DontSee("Death Overs Boost");

        void Hover(int over)
        {
            float stripe = (column.Height - BowlerColumn.HeaderHeight) / BowlingPlan.Overs;
            driver.Screen.Pointer.Move(
                new(column.MidX, column.Top + BowlerColumn.HeaderHeight + (over - .5f) * stripe)
            );
        }
    }

    [Fact]
    public void Form_display_stays_on_while_saving_and_in_the_next_lineup()
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToLineup(7),
                [
                    (ApiHelper.GetLineup(7), SampleLineup.Page()),
                    new(ApiHelper.GetDefaultLineup(7, "").Path, SampleLineup.SavedLineupsFor),
                    .. SampleLineup.RankingAnswers,
                ]
            )
        );
        driver.See("Eleven");
        Assert.False(IsInForm());
        driver.Tap(driver.Screen.FindDeep<ElevenStep>()!.FormButton);
        driver.WaitUntil(IsInForm);
        driver.Tap("Bowling");
        driver.Tap("Save line-up", wanted: "Keep it for other matches");
        Assert.All(driver.Screen.FindDeep<SaveLineupView>()!.Photo.Slots, slot => Assert.True(slot.IncludesForm));
        driver.Press(Key.Escape);
        driver.Tap("Eleven");
        var firstStep = driver.Screen.FindDeep<ElevenStep>();
        driver.Press(Key.Escape);
        driver.Screen.RunGuarded(() => driver.Screen.FindDeep<GameManager>()!.Go(new ToLineup(7)));
        driver.WaitUntil(() => driver.Screen.FindDeep<ElevenStep>() is { } next && next != firstStep && IsInForm());

        bool IsInForm() => driver.Screen.FindDeep<TeamPhoto>()!.Slots.All(slot => slot.IncludesForm);
    }

    [Fact]
    public void Bowler_cannot_be_selected_as_wicket_keeper()
    {
        var driver = Open("Eleven");
        var keeper = driver.Screen.FindDeep<ElevenStep>()!.KeeperButton;
        driver.Tap("Swanepoel");
        Assert.False(keeper.Enabled);
        driver.Tap(keeper);
        driver.See("A player who bowls can't keep wicket.");
        driver.Tap(driver.Screen.FindDeep<TeamPhoto>()!.Slots.First(slot => slot.IsKeeper));
        Assert.True(keeper.Enabled);
    }

    [Fact]
    public void Bench_player_dragged_into_the_photo_takes_that_batting_place()
    {
        var driver = Open("Eleven");
        var face = driver.Screen.FindDeep<BenchPlayer>()!;
        var slot = driver.Screen.FindDeep<TeamPhoto>()!.Slots[3];
        var player = face.Player;
        var from = face.ScreenArea;
        var to = slot.ScreenArea;
        driver.Drag(new(from.MidX, from.MidY), new(to.MidX, to.MidY));
        Assert.Same(player, slot.Player);
        Assert.NotSame(player, face.Player);
        driver.Tap("Batting");
        Assert.Same(player, driver.Screen.FindDeep<BattingStep>()!.Players.ElementAt(3));
    }

    [Fact]
    public void Guide_leads_through_the_first_lineup_until_it_is_saved()
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToLineup(7),
                [
                    (ApiHelper.GetLineup(7), SampleLineup.Page()),
                    (ApiHelper.UpdateTutorialProgress(0), new ApiResponse()),
                    new(ApiHelper.GetDefaultLineup(7, "").Path, SampleLineup.SavedLineupsFor),
                    .. SampleLineup.RankingAnswers,
                ]
            )
            {
                Manager = SampleGame.Newcomer,
            }
        );
        SeeAndContinue("Our squad consists of a star player");
        SeeAndContinue("Select 1 more player");
        driver.Tap(driver.Screen.FindDeep<BenchCard>()!);
        Follow("Next: batting");
        SeeAndContinue("Drag the players");
        Follow("Next: bowling");
        SeeAndContinue("You can change your bowling order");
        Follow("Save line-up");
        driver.See("Keep it for other matches");
        Assert.Same(driver.Screen.FindDeep<SaveLineupView>()!.SaveButton, Shown("Save line-up"));

        void SeeAndContinue(string words)
        {
            driver.See(words);
            driver.Wait(.5);
            driver.Tap(words);
        }

        void Follow(string next) => driver.Tap(Shown(next));

        Button Shown(string next)
        {
            Button? button = null;
            driver.WaitUntil(() =>
                (button = driver.Screen.FindDeep<HandPointer>(hand => hand.IsPointing)?.Target as Button)?.Text == next
            );
            return button!;
        }
    }

    [Fact]
    public void Form_refresh_keeps_a_borrowed_player_in_the_alliance_lineup()
    {
        var borrowed = side[3];
        var own = SampleLineup.DefaultLineup;
        own.Players.Remove(borrowed);
        var driver = new ScreenDriver(
            new GamePage(
                new ToLineup(AllianceMatchDayId: 3),
                [
                    (ApiHelper.GetAllianceMatchLineup(3), SampleLineup.DefaultLineup),
                    (ApiHelper.GetLineup(-1), own),
                    (ApiHelper.GetFormRefresh(0), new FormRefreshData { CanRefresh = true }),
                    (ApiHelper.RefreshForm(0), new ApiResponse { Message = "They all feel new." }),
                    .. SampleLineup.RankingAnswers,
                ]
            )
        );
        driver.Tap("Refresh");
        driver.Tap("Refresh form");
        driver.See("They all feel new.");
        driver.Wait(1);
        Assert.Equal(borrowed.Id, driver.Screen.FindDeep<TeamPhoto>()!.Slots[3].Player?.Id);
    }

    [Fact]
    public void Batting_page_explains_a_trait_wherever_its_player_bats()
    {
        var driver = Open("Batting");
        driver.Tap("N. Zadran");
        driver.See("Finisher: More runs from number seven down, +8%");
    }

    [Fact]
    public void Batting_order_can_be_changed_by_dragging_and_by_keyboard()
    {
        var driver = Open("Batting");
        var step = driver.Screen.FindDeep<BattingStep>()!;
        var first = step.PlayerList.Children[0].ScreenArea;
        var third = step.PlayerList.Children[2].ScreenArea;
        driver.Drag(new(first.MidX, first.MidY), new(third.MidX, third.MidY + 10));
        Assert.Equal([2, 3, 1, 4], step.Players.Take(4).Select(player => player.Id));

        driver.Screen.Focus.Set(step.PlayerList.Children[2], byKey: true);
        driver.Press(Key.Up, shift: true);
        Assert.Equal([2, 1, 3, 4], step.Players.Take(4).Select(player => player.Id));

        // the order stays the same while the manager visits another step
        driver.Tap("Next: bowling");
        driver.Press(Key.Escape);
        Assert.Equal([2, 1, 3, 4], step.Players.Take(4).Select(player => player.Id));

        // the team photo uses the same order: otherwise, pressing a player there would replace a different player
        driver.Tap("Eleven");
        Assert.Equal(step.Players, driver.Screen.FindDeep<TeamPhoto>()!.Slots.Select(slot => slot.Player));
    }

    [Fact]
    public void Batting_order_has_no_duplicates_after_a_player_has_left_the_club()
    {
        var squad = SampleLineup.Page();
        var page = new GamePage(new ToLineup(7), [(ApiHelper.GetLineup(7), squad), .. SampleLineup.RankingAnswers]);
        var driver = new ScreenDriver(page);
        driver.Tap("Bowl");
        driver.Tap("Next: batting");
        driver.See("Next: bowling");
        squad.Players.RemoveAt(2);
        page.Game.Server.Receive(Rooms.OfManager(page.Game.Manager.UserId), new());
        driver.See("1 place is free");
        driver.Tap(driver.Screen.FindDeep<BenchCard>()!);
        driver.Tap("Next: batting");
        Assert.Distinct(driver.Screen.FindDeep<BattingStep>()!.Players);
    }

    [Fact]
    public void Keyboard_can_make_the_selected_player_the_keeper()
    {
        var driver = Open("Eleven");
        var step = driver.Screen.FindDeep<ElevenStep>()!;
        var chosen = step.Photo.Slots.First(slot => !slot.IsKeeper);
        driver.Screen.Focus.Set(chosen, byKey: true);
        foreach (var key in new[] { Key.Enter, Key.Down, Key.Right, Key.Enter })
            driver.Press(key);
        Assert.True(chosen.IsKeeper);
    }
}
