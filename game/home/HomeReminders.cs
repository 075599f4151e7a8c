using System.Globalization;

namespace Vantrel.Game;

/// <summary>Schedules reminders for a manager who is busy in another program.</summary>
sealed class HomeReminders(GameManager game)
{
    /// <summary>
    /// How many seconds before a league match the manager is reminded to train. Leaves enough time to do so.
    /// </summary>
    const int TrainingLeadSeconds = 150;

    const int SecondsPerHour = 3600;
    const int SecondsPerDay = 24 * SecondsPerHour;

    public void ScheduleAll(DashboardData data)
    {
        ScheduleTraining(data.Preparation);
        Schedule(
            ToPowerUps.ReminderType,
            "Your power-up is about to expire. Open it now!",
            new ToPowerUps(),
            data.SecondsUntilPowerUpExpires - SecondsPerDay
        );
        Schedule(
            "QUEST_RENEWED",
            "There's a new goal for you, with a reward!",
            new ToDailyGoals(),
            data.SecondsUntilNextMatchGoal
        );
        ScheduleForNewcomer();
    }

    void ScheduleTraining(MatchPreparation preparation)
    {
        int secondsLeft = preparation.SecondsUntilMatch - TrainingLeadSeconds;
        if (preparation.IsTrainingDone || game.LockedUntilLevel(Feature.Training) != null)
            game.Reminders.Cancel(ToTraining.ReminderType);
        else if (secondsLeft > 0)
            game.Reminders.Schedule(
                new(ToTraining.ReminderType, "Don't forget to train your players to level them up!", new ToTraining()),
                secondsLeft
            );
    }

    /// <summary>
    /// Schedules reminders about features that a new manager may not have found yet. Cancels those that are due
    /// already.
    /// </summary>
    void ScheduleForNewcomer()
    {
        // the ages of the club at which the reminders appear, and after which it can't be renamed any more
        const int AuctionReminderAge = 25 * SecondsPerHour;
        const int NameReminderAge = 3 * SecondsPerDay;
        const int LastNamingAge = 6 * SecondsPerDay;
        long foundedAt = game.Preferences.ClubFoundedAt;
        long clubAge = game.Clock.UnixSeconds - foundedAt;

        const int NoReminder = 0;
        bool areAuctionsUnlocked = game.LockedUntilLevel(Feature.Auction) == null;
        Schedule(
            "PUSH_AUCTION_TO_INACTIVE_USER",
            "There are good players for sale in the auctions!",
            new ToAuctions(),
            areAuctionsUnlocked ? AuctionReminderAge - clubAge : NoReminder
        );

        var lastNamingDay = DateTimeOffset.FromUnixTimeSeconds(foundedAt + LastNamingAge).ToLocalTime();
        string dayText = lastNamingDay.ToString("dd-MM-yyyy", CultureInfo.InvariantCulture);
        Schedule(
            "INITIAL_CHANGE_TEAM_NAME",
            "You can change your team name from the settings page until " + dayText,
            new ToSettings(),
            NameReminderAge - clubAge
        );
    }

    /// <param name="seconds">The number of seconds until the reminder. If zero or negative, any scheduled reminder of
    /// this type is cancelled.</param>
    void Schedule(string type, string text, Route route, long seconds)
    {
        if (seconds > 0)
            game.Reminders.Schedule(new(type, text, route), seconds, inWorldTime: false);
        else
            game.Reminders.Cancel(type);
    }
}
