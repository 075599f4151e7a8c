/*
 * Plays one celebration over a plain backdrop and then returns to the page before. The caller
 * passes a function such as LevelUp or DailyReward, which isn't called until OnStart, so the popup
 * is made when the screen is running. OnStart waits until the popup has been left, then calls
 * Back.
 */
namespace Vantrel.Game;

/// <summary>A great moment of an invented manager's.</summary>
sealed class CelebrationScreen(Func<Celebration> create) : KeyScreen
{
    static readonly CurrentUserData manager = new()
    {
        manager_level = 4, points_for_next_mrp_level = 140, percentage_for_next_mrp_level = 30,
        current_balance = 2_450_000, reputation_points = 360, credits = 32,
    };

    public static Celebration LevelUp() => new LevelUpPopup(new()
    {
        manager_level = 4,
        items_unlocked =
        [
            new() { key = "Auction", value = "Buy players from other clubs, and sell yours." },
            new() { key = "Scout", value = "Your scout looks for young players." },
        ],
    }, manager);

    public static Celebration DailyReward()
    {
        var week = new (int Money, int Glintcoins)[] { (10_000, 0), (0, 1), (25_000, 0), (0, 2), (50_000, 0), (0, 3), (0, 10) }
            .Select((reward, i) => new DailyLoginRewardData { current_day = i + 1, FINANCE_REWARD = reward.Money, GLINTCOINS_REWARD = reward.Glintcoins, week_progress = "123" })
            .ToList();
        // The index counts from 0, so this is the reward of day 3: 25,000 in money and no
        // Glintcoins.
        return new DailyRewardPopup(week[2], week, manager);
    }

    protected override Node Build() => new Backdrop();

    protected override void OnStart()
    {
        base.OnStart();
        Run(async () =>
        {
            await Add(create()).Left();
            Back();
        });
    }
}
