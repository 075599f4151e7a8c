/*
 * Tests the screens that hand out rewards: achievements, daily goals, power-ups, the daily login
 * reward and the opening of a kit. Most tests build a GamePage from a route and the answers to its
 * requests, hand it to a ScreenDriver, and then tap or press keys and check the text or the focus.
 * An answer is either a request paired with one fixed response, or a CannedAnswer whose function
 * runs for each request, so that a captured counter or flag can change what the page gets next.
 * The tests of the cards put a KitOpeningView or KitScreen into the driver without a page around
 * it.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class RewardPagesTests
{
    /// <summary>
    /// One achievement is at 30 of 75 and must name its award. The other has IsDone set and must
    /// not, although its data still holds an award of 700.
    /// </summary>
    [Fact]
    public void Achievement_details_show_the_next_reward_or_that_none_is_left()
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToAchievements(),
                (
                    ApiHelper.GetAchievementsPage(),
                    new AchievementsPage
                    {
                        InactiveAchievements =
                        [
                            new()
                            {
                                Title = "Timber!",
                                Description = "<b>75</b> wickets",
                                Level = 2,
                                CurrentValue = 30,
                                MaxValue = 75,
                                ReputationAward = 50,
                                MoneyAward = 500_000,
                            },
                            new()
                            {
                                Title = "Full house",
                                Description = "Sell all tickets",
                                Level = 5,
                                CurrentValue = 9,
                                MaxValue = 9,
                                ReputationAward = 700,
                                IsDone = true,
                            },
                        ],
                    }
                )
            )
        );
        driver.Tap("Timber!");
        // The description holds bold tags, which must not appear as text. Level, CurrentValue and
        // MaxValue are added behind it.
        driver.See("75 wickets Level 2, 30 of 75 so far");
        // The award of 500_000 is shortened to 500K.
        driver.See("50 reputation points, 500K of club money");
        // Closes the first details, so that the list can be tapped again.
        driver.Press(Key.Escape);
        driver.Tap("Full house");
        driver.See("All levels complete.");
        // Since 700 is in the data, its absence shows that the award is hidden, not just missing.
        driver.DontSee("700");
    }

    /// <summary>
    /// The achievement to collect is the second in the list, so a page that simply focuses its
    /// first button fails.
    /// </summary>
    [Fact]
    public void Keyboard_focus_goes_to_the_achievement_that_can_be_collected()
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToAchievements(),
                (
                    ApiHelper.GetAchievementsPage(),
                    new AchievementsPage
                    {
                        ActiveAchievements =
                        [
                            new() { Title = "Timber!" },
                            new() { Title = "Serial winner", IsCollectionPending = true },
                        ],
                        TimerCaption = "Soon there is another one",
                        SecondsUntilSwaps = 1,
                    }
                )
            )
        );
        // With no node given, the page itself has to pick one, as it does for a manager who uses
        // the keyboard.
        driver.Screen.Focus.Set(null, byKey: true);
        driver.WaitUntil(() => driver.Screen.Focus.Node is Button { Text: "Collect" });
    }

    /// <summary>
    /// The server refuses the collection because the goals on the page are out of date. The page
    /// has to show the message and also request the goals again.
    /// </summary>
    [Fact]
    public void Refused_collection_of_yesterdays_goal_loads_todays_goals()
    {
        // Compared before it is raised: the first request sees 0 and gets state 2, which offers
        // the collection, and later ones get state 1, which doesn't.
        int requestCount = 0;
        var driver = new ScreenDriver(
            new GamePage(
                new ToDailyGoals(),
                (ApiHelper.GetActiveAchievements(), new AchievementsPage()),
                new CannedAnswer(ApiHelper.GetDailyGoals().Path, _ => new DailyQuestData
                {
                    LineupGoalState = requestCount++ == 0 ? 2 : 1,
                    FiveOverGoalState = 1,
                }),
                (
                    ApiHelper.CollectGoalPoints(""),
                    new() { Status = ResponseStatus.Error, Message = "You haven't reached this goal yet." }
                )
            )
        );
        driver.Tap("Collect");
        driver.See("You haven't reached this goal yet.");
        // The first answer offered the button, so it goes only if the page takes over the state
        // from a later one.
        driver.DontSee("Collect");
    }

    /// <summary>
    /// State 2 can be collected, state 1 can't yet. A full kit comes before a training goal that is
    /// ready, and that before the match. The last two rows both expect a Button, and only the
    /// second assertion tells a plain one from one that collects.
    /// </summary>
    [Theory]
    [InlineData(2, 1, true, typeof(KitGoal))]
    [InlineData(2, 1, false, typeof(GoalTile))]
    [InlineData(1, 1, false, typeof(Button))]
    [InlineData(1, 2, false, typeof(Button))]
    public void Enter_key_focuses_the_reward_to_collect_or_else_the_match(
        int training,
        int match,
        bool isFull,
        Type part
    )
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToDailyGoals(),
                (ApiHelper.GetActiveAchievements(), new AchievementsPage()),
                (
                    ApiHelper.GetDailyGoals(),
                    new DailyQuestData
                    {
                        CanCollectKit = isFull,
                        GymGoalState = 1,
                        TrainingGoalState = training,
                        FiveOverGoalState = match,
                    }
                )
            )
        );
        // Waits for the goals to be shown, since the Enter key has to choose among them.
        driver.See("Training");
        driver.Press(Key.Enter);
        // IsType accepts only the exact type, not one derived from it.
        Assert.IsType(part, driver.Screen.Focus.Node);
        // Something to collect must have the focus exactly when a goal is in state 2. For training
        // 1 and match 1 both sides are false, so the focused button must not say "Collect"; for
        // match 2 both are true.
        Assert.Equal(
            training == 2 || match == 2,
            driver.Screen.Focus.Node is KitGoal or GoalTile { CanCollect: true } or Button { Text: "Collect" }
        );
    }

    /// <summary>
    /// No Tab or arrow key is pressed, so the focus must move on to the next goal by itself after
    /// each collection.
    /// </summary>
    [Fact]
    public void Enter_key_alone_collects_one_goal_after_another()
    {
        // Drives the states of the goals. At 0 both can be collected, at 1 only the training goal
        // is left, and at 2 both are in state 3.
        int collected = 0;
        var driver = new ScreenDriver(
            new GamePage(
                new ToDailyGoals(),
                (ApiHelper.GetActiveAchievements(), new AchievementsPage()),
                new CannedAnswer(ApiHelper.GetDailyGoals().Path, _ => new DailyQuestData
                {
                    GymGoalState = collected > 0 ? 3 : 2,
                    TrainingGoalState = collected > 1 ? 3 : 2,
                    FiveOverGoalState = 1,
                }),
                new CannedAnswer(ApiHelper.CollectGoalPoints("").Path, _ =>
                {
                    // Raising the count is what changes the next answer about the goals.
                    collected++;
                    return new DailyQuestData();
                })
            )
        );
        driver.See("Training");
        // Four presses for two goals leave room for those that only move the focus. The wait after
        // each lets the page handle the answer before the next press.
        for (int press = 0; press < 4; press++)
        {
            driver.Press(Key.Enter);
            driver.Wait(1);
        }
        // Equality also rules out that a goal is collected twice.
        Assert.Equal(2, collected);
    }

    /// <summary>
    /// Runs with and without a pending league qualification, which must make no difference to the
    /// way back to the goals.
    /// </summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Goals_blocked_by_the_full_kit_can_be_collected_after_opening_it(bool isNewcomer)
    {
        // Turns true when the kit's collection is requested, so the goals say that the kit is full
        // before that and no longer afterwards.
        bool isOpen = false;
        var manager = SampleGame.Manager;
        manager.LeagueQualificationPending = isNewcomer;
        var driver = new ScreenDriver(
            new GamePage(
                new ToDailyGoals(),
                (ApiHelper.GetActiveAchievements(), new AchievementsPage()),
                new CannedAnswer(ApiHelper.GetDailyGoals().Path, _ => new DailyQuestData
                {
                    CanCollectKit = !isOpen,
                    GymGoalState = 2,
                }),
                new CannedAnswer(ApiHelper.CollectGoalKit(0).Path, _ =>
                {
                    isOpen = true;
                    return new KitRewards { Money = 12_000 };
                })
            )
            {
                Manager = manager,
            }
        );
        driver.Tap("Open");
        driver.Tap("Collect");
        // The view with the cards needs the answer to the collection, so it may come a little
        // after the tap.
        driver.WaitUntil(() => driver.Screen.FindDeep<KitOpeningView>() != null);
        // Escape skips the cards and leads to the summary, which "Great!" closes.
        driver.Press(Key.Escape);
        driver.Tap("Great!");
        driver.See("Daily goals");
        // The gym goal is in state 2 in both answers. Its button depends on the kit, which is why
        // it has to be there now.
        driver.See("Collect");
    }

    /// <summary>
    /// The page must go by the match that is live at the time of the tap, not by what it knew when
    /// it was opened.
    /// </summary>
    [Fact]
    public void Lineup_goal_leads_to_the_other_matches_while_one_is_played()
    {
        // Kept in a variable, because the test changes the saved home data and reads the route
        // through its Game. The team's matches need an answer too, as the tap leads to them.
        var page = new GamePage(
            new ToDailyGoals(),
            (ApiHelper.GetActiveAchievements(), new AchievementsPage()),
            (ApiHelper.GetDailyGoals(), new DailyQuestData { LineupGoalState = 1 }),
            (ApiHelper.GetTeamMatches(0, 0, 0), new MatchesPage())
        );
        var driver = new ScreenDriver(page);
        // Has to come before the match is saved, so that the page is already open when the match
        // begins.
        driver.See("Line-up");
        // the match has begun since the page was opened
        page.Game.Home.Save(
            new DashboardData
            {
                CurrentOrNextMatch = new() { Id = 504, Status = MatchStatus.Live },
            }.EncodeToJson()
        );
        // The route is checked because the tap has to end at the list of matches and not at match
        // 504.
        driver.Tap("Line-up", () => page.Game.Page?.Route is ToTeamMatches);
    }

    /// <summary>
    /// The page shows one power-up, but the server refuses to open it. The page has to ask for the
    /// overview again instead of offering the same button.
    /// </summary>
    [Fact]
    public void Power_up_that_no_longer_exists_disappears_from_the_page()
    {
        // The first overview has one power-up left. Each later one has 0, because the count is
        // raised with every request.
        int requestCount = 0;
        var driver = new ScreenDriver(
            new GamePage(
                new ToPowerUps(),
                new CannedAnswer(ApiHelper.GetPowerUpOverview().Path, _ => new PowerUpOverviewData
                {
                    CurrentUserData = new()
                    {
                        UserId = 3,
                        ManagerLevel = 9,
                        PowerUpsLeft = requestCount++ == 0 ? 1 : 0,
                    },
                }),
                (ApiHelper.OpenPowerUps(1), new() { Status = ResponseStatus.Error, Message = "Not enough power-ups" }),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
        );
        driver.See("Open one");
        driver.Press(Key.Tab);
        // Makes sure that the Enter key below presses this button and no other.
        Assert.Equal("Open one", ((Button)driver.Screen.Focus.Node!).Text);
        driver.Press(Key.Enter);
        // Opening was refused, so this text comes from an overview with nothing left.
        driver.See("More tomorrow");
    }

    /// <summary>
    /// The warning depends on the title: the achievement for a winning streak loses its progress,
    /// while another one keeps it.
    /// </summary>
    [Theory]
    [InlineData(AchievementProgress.Juggernaut, "Your winning streak will be reset")]
    [InlineData("Six machine", "which keeps its progress")]
    public void Swapping_an_achievement_says_what_happens_to_its_progress(string title, string warning)
    {
        var page = new AchievementsPage
        {
            ActiveAchievements =
            [
                new()
                {
                    // Must be the ID for which the swaps are answered below, or the list of
                    // replacements gets no answer.
                    Id = 1,
                    Title = title,
                    CanSwap = true,
                },
            ],
        };
        // All eight are alike, so it doesn't matter which of them "Take it" picks.
        List<AchievementProgress> others =
        [
            .. Enumerable.Repeat(new AchievementProgress { Id = 2, Title = "Timber!" }, 8),
        ];
        var driver = new ScreenDriver(
            new GamePage(
                new ToAchievements(),
                (ApiHelper.GetAchievementsPage(), page),
                (ApiHelper.GetAchievementSwaps(1), new SwappableAchievements { Achievements = others }),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
        );
        driver.Tap("Swap");
        driver.Wait(1);
        driver.See("Which one instead?");
        // the manager can close the list without choosing a replacement
        driver.Press(Key.Escape);
        // The page is visible again and the swap was not used up, so the same button can be tapped
        // once more.
        driver.See("Next in line");
        driver.Tap("Swap");
        driver.Wait(1);
        driver.Tap("Take it");
        driver.See(warning);
    }

    /// <summary>
    /// At level 5 the button leads to the five-over pool, at level 20 to the T20 matches. The pool
    /// answers with an error only because its message is easy to recognize: seeing it proves that
    /// the pool was requested.
    /// </summary>
    [Theory]
    [InlineData(5, "That's the pool.")]
    [InlineData(20, "Play T20")]
    public void Achievements_page_leads_to_matches_open_at_the_managers_level(int level, string seen)
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToAchievements(),
                (ApiHelper.GetAchievementsPage(), new AchievementsPage()),
                (
                    ApiHelper.GetFiveOverPoolPage(),
                    new FiveOverPoolPage { Status = ResponseStatus.Error, Message = "That's the pool." }
                )
            )
            {
                Manager = new() { UserId = 3, ManagerLevel = level },
            }
        );
        driver.Tap("Find a match");
        driver.See(seen);
    }

    /// <summary>
    /// The page has a saved week of 1000 a day and can get one of 5000 from the server. Today's
    /// reward tells which is right: 2000 on day 2 fits the saved week, 10,000 doesn't, so the
    /// server's week must replace it. On the day without money both weeks have 0, which proves
    /// nothing, and the server's week is expected as well.
    /// </summary>
    [Theory]
    [InlineData(2, 1000, 2)]
    [InlineData(2, 5000, 7)]
    [InlineData(DayWithoutMoney, 5000, 7)]
    public void Days_of_the_week_show_their_rewards_in_the_current_division(int day, int moneyOfADay, int glintcoins)
    {
        var today = new DailyLoginRewardData { Day = day, MoneyReward = MoneyOn(day, moneyOfADay) };
        var page = new GamePage(
            new ToDailyReward(),
            (ApiHelper.GetLoginReward(), today),
            (ApiHelper.GetLoginRewardsOfWeek(), new() { Message = Week(5000, 7) })
        );
        // Saved before the driver shows the page, so that the page finds this week when it starts.
        page.Game.Preferences.SetString("daily_login_reward_week_based", Week(1000, 2));
        var driver = new ScreenDriver(page);
        driver.Tap("Day 7");
        // Day 7 brings seven times the daily amount: 7K for 1000 and 35K for 5000.
        driver.See($"+{7 * moneyOfADay / 1000}K Club money");
        driver.See($"+{glintcoins} Glintcoins");

        // Encodes a week as JSON, the form in which it is both saved and sent. Week(1000, 2) has
        // 1000, 2000, 3000, 0, 5000, 6000 and 7000 of money with 2 Glintcoins each. Day is not
        // set, so a day is known only by its place in the list.
        static string Week(int money, int glintcoins) =>
            new DailyRewardWeek
            {
                Days =
                [
                    .. Enumerable
                        .Range(1, 7)
                        .Select(day => new DailyLoginRewardData
                        {
                            MoneyReward = MoneyOn(day, money),
                            GlintcoinsReward = glintcoins,
                        }),
                ],
            }.EncodeToJson();

        static int MoneyOn(int day, int money) => day == DayWithoutMoney ? 0 : money * day;
    }

    /// <summary>
    /// On this day the money is 0 whatever the division, so it can't show which week applies.
    /// </summary>
    const int DayWithoutMoney = 4;

    /// <summary>
    /// Two limits are reached at once, and both messages must appear, not only the first.
    /// </summary>
    [Fact]
    public void Lost_parts_of_a_daily_reward_are_reported_when_collecting_it()
    {
        var today = new DailyLoginRewardData
        {
            Day = 2,
            MoneyReward = 500,
            ShowLimitInfo = true,
            LimitHeading = "No room",
            LimitText = "Use some!\n",
            ReachedLimits =
            [
                new() { Message = "5 common points are lost." },
                new() { Message = "7 rare points are lost." },
            ],
        };
        var driver = new ScreenDriver(
            new GamePage(
                new ToDailyReward(),
                (ApiHelper.GetLoginReward(), today),
                (ApiHelper.GetLoginRewardsOfWeek(), new() { Message = new DailyRewardWeek().EncodeToJson() })
            )
        );
        driver.Tap("Collect");
        driver.See("No room");
        driver.See("5 common points are lost.");
        driver.See("7 rare points are lost.");
    }

    /// <summary>
    /// Collecting must lead on to the scouting page, whose answer is therefore needed here.
    /// </summary>
    [Fact]
    public void Completed_jersey_in_a_daily_reward_leads_to_the_youth_scout()
    {
        var today = new DailyLoginRewardData
        {
            Day = 5,
            MoneyReward = 500,
            JerseyPointsRewards = [new() { Rarity = 2, Points = 200 }],
            Jerseys = [new() { Rarity = 2 }],
        };
        var driver = new ScreenDriver(
            new GamePage(
                new ToDailyReward(),
                (ApiHelper.GetLoginReward(), today),
                (ApiHelper.GetLoginRewardsOfWeek(), new() { Message = new DailyRewardWeek().EncodeToJson() }),
                (ApiHelper.GetScoutingAtHome(), SampleScouting.Page())
            )
            {
                Manager = new() { UserId = 3, ManagerLevel = 20 },
            }
        );
        // The one entry in Jerseys is counted separately from the 200 points.
        driver.See("+1");
        driver.Tap("Collect");
        driver.See("Youth scout");
    }

    /// <summary>
    /// A bonus of 50 percent turns 60 points into 90. If the 60 were claimed earlier, only the 30
    /// that the bonus adds are new.
    /// </summary>
    [Theory]
    [InlineData(false, "+90")]
    [InlineData(true, "+30")]
    public void Talent_points_collected_earlier_are_not_shown_again_with_the_bonus(bool isClaimed, string points)
    {
        var today = new DailyLoginRewardData
        {
            Day = 3,
            IsAlreadyClaimed = isClaimed,
            BonusPercentage = 50,
            BonusText = "More",
            TalentPoints = [new() { Rarity = 1, Points = 60 }],
            ScoutJerseys = new()
            {
                Talents =
                [
                    new()
                    {
                        Rarity = 1,
                        TalentPoints = 260,
                        MaxTalentPoints = 1000,
                    },
                ],
            },
        };
        var driver = new ScreenDriver(
            new GamePage(
                new ToDailyReward(),
                (ApiHelper.GetLoginReward(), today),
                (ApiHelper.GetLoginRewardsOfWeek(), new() { Message = new DailyRewardWeek().EncodeToJson() }),
                (ApiHelper.CollectLoginBonus(), new())
            )
            {
                Manager = new() { UserId = 3, IsCorvalant = true },
            }
        );
        // The button is found by BonusText. The answer to the bonus is empty, so the points shown
        // have to come from the reward loaded before.
        driver.Tap("More");
        driver.See(points);
    }

    /// <summary>
    /// The kit also holds Glintcoins and jersey points. Their cards must neither be logged nor
    /// raise the number in front of the coach cards' events.
    /// </summary>
    [Fact]
    public void Log_counts_only_the_coach_cards_of_a_kit()
    {
        List<string> logged = [];
        // Used for both cards, so the numbers must count cards and not different coaches.
        var coach = new KitCoachCard
        {
            SkillKey = "fielding",
            Level = 1,
            LevelName = "Newbie",
            CoachPoints = 20,
        };
        var won = new KitRewards
        {
            Glintcoins = 25,
            CoachCards = [coach, coach],
            JerseyPoints =
            [
                new()
                {
                    RarityName = "Rare",
                    Rarity = 2,
                    Points = 30,
                },
            ],
        };
        // LogEvent is set before the driver shows the view, so that no early event is missed.
        var driver = new ScreenDriver(
            new KitOpeningView(Prize.Of(won), KitTier.Gold, SampleGame.Manager) { LogEvent = logged.Add }
        );
        // The number of presses is left open, because only the log matters here.
        while (!logged.Contains("CARDS_END_SUMMARY_ANIMATION_SHOWN"))
        {
            driver.Press(Key.Enter);
            driver.Wait(.5);
        }
        Assert.Equal(
            ["1_CARDS_POPUP_ANIMATION_SHOWN", "2_CARDS_POPUP_ANIMATION_SHOWN", "CARDS_END_SUMMARY_ANIMATION_SHOWN"],
            logged
        );
    }

    /// <summary>
    /// Glintcoins, money and two coach cards make four cards, and each press must finish exactly
    /// one, even if it comes while the card is turning.
    /// </summary>
    [Fact]
    public void Enter_key_skips_cards_that_are_still_turning()
    {
        List<string> logged = [];
        var won = new KitRewards
        {
            Glintcoins = 25,
            Money = 9000,
            CoachCards = [new(), new()],
        };
        var driver = new ScreenDriver(
            new KitOpeningView(Prize.Of(won), KitTier.Gold, SampleGame.Manager) { LogEvent = logged.Add }
        );
        Assert.False(driver.Shows("Press to continue"));
        driver.WaitUntil(() => driver.Shows("Press to continue"));
        for (int i = 0; i < 4; i++)
        {
            // Checked before each press: after three the summary must still be missing, and the
            // fourth has to bring it.
            Assert.DoesNotContain("CARDS_END_SUMMARY_ANIMATION_SHOWN", logged);
            driver.Press(Key.Enter);
            driver.Wait(.4);
        }
        Assert.Contains("CARDS_END_SUMMARY_ANIMATION_SHOWN", logged);
    }

    [Fact]
    public void Skipping_the_cards_hides_the_press_to_continue_message()
    {
        var driver = new ScreenDriver(
            new KitOpeningView(
                Prize.Of(new KitRewards { Glintcoins = 25, Money = 9000 }),
                KitTier.Gold,
                SampleGame.Manager
            )
        );
        // Escape is pressed only once a card is there, so that there is something to skip.
        driver.WaitUntil(() => driver.Screen.FindDeep<TurningCard>() != null);
        driver.Press(Key.Escape);
        driver.See("Great!");
        // The search sets no condition on visibility, so the hint must be gone from the screen's
        // tree.
        Assert.Null(driver.Screen.FindDeep<TapHint>());
    }

    /// <summary>
    /// The button to buy another kit appears where a manager may still be tapping to get through
    /// the cards.
    /// </summary>
    [Fact]
    public void Press_meant_for_the_last_card_does_not_buy_another_kit()
    {
        int bought = 0;
        var kit = KitScreen.Bought();
        // Replaces what the button does, so that a press is only counted.
        kit.BuyOneButton.Pressed = () => bought++;
        var driver = new ScreenDriver(kit);
        driver.Press(Key.Escape);
        driver.Wait(.1);
        // Comes a tenth of a second after the cards were skipped, too early to be meant for the
        // button.
        driver.Tap(kit.BuyOneButton);
        driver.Press(Key.Escape);
        Assert.Equal(0, bought);
        // Shows that the button does work later, so the 0 above was not due to a dead button.
        driver.Tap("One more");
        Assert.Equal(1, bought);
    }
}
