using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the rewards that a manager collects once a day.</summary>
public class DailyRewardPageTests
{
    /// <summary>On this day, managers get other things.</summary>
    const int DayWithoutMoney = 4;

    static GamePage CreatePage(DailyLoginRewardData today, params CannedAnswer[] otherAnswers) =>
        CreatePage(today, new DailyRewardWeek(), otherAnswers);

    static GamePage CreatePage(DailyLoginRewardData today, DailyRewardWeek week, params CannedAnswer[] otherAnswers) =>
        new(
            new ToDailyReward(),
            [
                (ApiHelper.GetLoginReward(), today),
                // the server sends the rewards of the week as text
                (ApiHelper.GetLoginRewardsOfWeek(), new() { Message = week.EncodeToJson() }),
                .. otherAnswers,
            ]
        );

    [Fact]
    public void Stored_rewards_of_the_week_are_shown_if_todays_money_confirms_them()
    {
        var driver = OpenPageWithStoredWeek(today: 2, moneyToday: 2 * StoredMoneyPerDay);

        driver.Tap("Day 7");

        driver.See("+7K Club money");
    }

    /// <summary>The manager has moved up to a division in which the rewards are five times as high.</summary>
    [Theory]
    [InlineData(2, 2 * CurrentMoneyPerDay)]
    [InlineData(DayWithoutMoney, 0)]
    public void Rewards_of_the_week_are_loaded_unless_todays_money_confirms_the_stored_ones(int today, int moneyToday)
    {
        var driver = OpenPageWithStoredWeek(today, moneyToday);

        driver.Tap("Day 7");

        driver.See("+35K Club money");
    }

    /// <summary>Opens the page in a game that has stored the rewards of a lower division.</summary>
    static ScreenDriver OpenPageWithStoredWeek(int today, int moneyToday)
    {
        var page = CreatePage(new() { Day = today, MoneyReward = moneyToday }, CreateWeek(CurrentMoneyPerDay));
        string storedWeek = CreateWeek(StoredMoneyPerDay).EncodeToJson();
        page.Game.Preferences.SetString("daily_login_reward_week_based", storedWeek);
        return new(page);
    }

    const int StoredMoneyPerDay = 1000;
    const int CurrentMoneyPerDay = 5000;

    /// <summary>Creates the rewards of a week, in which each day brings more money than the one before.</summary>
    static DailyRewardWeek CreateWeek(int moneyPerDay)
    {
        var days = Enumerable
            .Range(1, 7)
            .Select(day => new DailyLoginRewardData { MoneyReward = day == DayWithoutMoney ? 0 : day * moneyPerDay });
        return new() { Days = [.. days] };
    }

    [Fact]
    public void Selected_day_shows_its_glintcoins()
    {
        var today = new DailyLoginRewardData { Day = 2, MoneyReward = 500 };
        var lastDay = new DailyLoginRewardData { GlintcoinsReward = 7 };
        var week = new DailyRewardWeek { Days = [new(), today, new(), new(), new(), new(), lastDay] };
        var driver = new ScreenDriver(CreatePage(today, week));

        driver.Tap("Day 7");

        driver.See("+7 Glintcoins");
    }

    /// <summary>The bonus is offered beside the button that collects the reward, not after it.</summary>
    [Fact]
    public void Collecting_a_daily_reward_without_its_bonus_takes_one_press()
    {
        var today = new DailyLoginRewardData
        {
            Day = 2,
            BonusPercentage = 50,
            BonusText = "Half as much again",
        };
        var driver = new ScreenDriver(CreatePage(today));
        driver.See("Half as much again");

        driver.Tap("Collect");

        driver.WaitUntil(() => driver.Screen.FindDeep<DailyRewardView>() == null);
    }

    /// <summary>A manager can only keep a limited number of points. Any others are lost.</summary>
    [Fact]
    public void Lost_parts_of_a_daily_reward_are_reported_when_collecting_it()
    {
        var today = new DailyLoginRewardData
        {
            ShowLimitInfo = true,
            LimitHeading = "No room",
            ReachedLimits =
            [
                new() { Message = "5 common points are lost." },
                new() { Message = "7 rare points are lost." },
            ],
        };
        var driver = new ScreenDriver(CreatePage(today));

        driver.Tap("Collect");

        driver.See("No room");
        driver.See("5 common points are lost.");
        driver.See("7 rare points are lost.");
    }

    /// <summary>The youth scout finds a young player for each jersey.</summary>
    [Fact]
    public void Jersey_in_a_daily_reward_leads_to_the_youth_scout()
    {
        var jersey = new DailyJersey { Rarity = 2 };
        var today = new DailyLoginRewardData { Day = 5, Jerseys = [jersey] };
        var driver = new ScreenDriver(CreatePageWithYouthScout(today));
        driver.See("+1"); // the jersey

        driver.Tap("Collect");

        driver.See("Youth scout");
    }

    static GamePage CreatePageWithYouthScout(DailyLoginRewardData today)
    {
        const int LevelWithYouthScout = 20;
        var page = CreatePage(today, (ApiHelper.GetScoutingAtHome(), SampleScouting.CreatePage()));
        page.Manager = new() { UserId = 3, ManagerLevel = LevelWithYouthScout };
        return page;
    }

    /// <summary>Today's reward has 60 points, and the bonus adds half of them.</summary>
    [Theory]
    [InlineData(false, "+90")]
    [InlineData(true, "+30")]
    public void Talent_points_collected_earlier_are_not_shown_again_with_the_bonus(
        bool isCollected,
        string expectedPoints
    )
    {
        var driver = new ScreenDriver(CreatePageWithBonus(talentPoints: 60, bonusPercentage: 50, isCollected));

        driver.Tap("Collect the bonus");

        driver.See(expectedPoints);
    }

    /// <param name="isCollected">Whether the manager has already collected today's reward, without the bonus.</param>
    static GamePage CreatePageWithBonus(int talentPoints, int bonusPercentage, bool isCollected)
    {
        const int Common = 1;
        var talent = new TalentProgress
        {
            Rarity = Common,
            TalentPoints = 260,
            MaxTalentPoints = 1000,
        };
        var today = new DailyLoginRewardData
        {
            Day = 3,
            IsAlreadyClaimed = isCollected,
            BonusPercentage = bonusPercentage,
            BonusText = "Collect the bonus",
            TalentPoints = [new() { Rarity = Common, Points = talentPoints }],
            ScoutJerseys = new() { Talents = [talent] },
        };
        var page = CreatePage(today, (ApiHelper.CollectLoginBonus(), new()));
        page.Manager = new() { UserId = 3, IsCorvalant = true };
        return page;
    }
}
