using System.Globalization;

namespace Vantrel.Game;

/// <summary>What the manager is reminded of when he is busy elsewhere.</summary>
sealed class HomeReminders(GameManager game)
{
    /// <summary>Seconds before a league match at which the manager can still train for it.</summary>
    const int TimeToTrain = 150;

    const int Hour = 3600, Day = 24 * Hour;

    public void Follow(DashboardData data)
    {
        RemindOfTraining(data.PreparationBarData);
        Remind(ToPowerUps.Reminder, "Your power-up is about to expire, open it now!", new ToPowerUps(), data.PowerupExpiresIn - Day);
        Remind("QUEST_RENEWED", "There is a new goal for you, and a reward!", new ToDailyQuest(), data.NextMatchGoalIn);
        RemindNewcomer();
    }

    void RemindOfTraining(PreparationBarData preparation)
    {
        int left = preparation.TimeLeftForCorrespondingMatch - TimeToTrain;
        if (preparation.TrainingDone || game.OpensAt(Feature.Training) != null) game.Reminders.Cancel(ToTraining.Reminder);
        else if (left > 0) game.Reminders.Schedule(new(ToTraining.Reminder, "Don't forget to Train your Players to level them up!", new ToTraining()), left);
    }

    /// <summary>In his first days he learns of what he may not have found yet.</summary>
    void RemindNewcomer()
    {
        long founded = game.Preferences.ClubFoundedAt, age = game.Clock.UnixSeconds - founded;
        string lastDay = DateTimeOffset.FromUnixTimeSeconds(founded + 6 * Day).ToLocalTime().ToString("dd-MM-yyyy", CultureInfo.InvariantCulture);
        long toAuctions = game.OpensAt(Feature.Auction) == null ? 25 * Hour - age : 0;
        Remind("PUSH_AUCTION_TO_INACTIVE_USER", "There are good players for sale at the Auctions!", new ToAuctions(), toAuctions);
        Remind("INITIAL_CHANGE_TEAM_NAME", "You can change your Team name from the Settings page by " + lastDay, new ToSettings(), 3 * Day - age);
    }

    /// <param name="seconds">Of real time. When they are over, there is nothing more to be told.</param>
    void Remind(string type, string text, Way way, long seconds)
    {
        if (seconds > 0) game.Reminders.Schedule(new(type, text, way), seconds, inWorldTime: false);
        else game.Reminders.Cancel(type);
    }
}
