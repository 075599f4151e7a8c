using Vantrel.Core;
using Vantrel.Server.Tests;

namespace Vantrel.Game.Tests;

/// <summary>Tests the desktop notifications for a manager who is looking at another window.</summary>
public class ReminderTests
{
    static readonly Route gym = new ToGym();

    /// <summary>The texts of the notifications so far.</summary>
    readonly List<string> reminders = [];
    readonly ManualClock clock = new();
    readonly GameManager game;
    readonly ScreenDriver driver;

    public ReminderTests()
    {
        game = TestGames.Create(
            notify: (_, text, _) => reminders.Add(text),
            isWindowFocused: () => false,
            clock: clock
        );
        driver = new(game);
    }

    [Fact]
    public void New_reminder_replaces_an_earlier_one_of_the_same_type()
    {
        game.Reminders.Schedule(new("GYM", "Too early", gym), seconds: 20);
        game.Reminders.Schedule(new("GYM", "Gym Slots full!", gym), seconds: 60);

        driver.Wait(59);
        Assert.Empty(reminders);

        driver.Wait(100);
        Assert.Equal(["Gym Slots full!"], reminders);
    }

    [Fact]
    public void Cancelled_reminder_is_not_shown()
    {
        game.Reminders.Schedule(new("QUEST", "Cancelled", gym), seconds: 30);
        game.Reminders.Schedule(new("GYM", "Gym Slots full!", gym), seconds: 30);

        game.Reminders.Cancel("QUEST");
        driver.Wait(100);

        Assert.Equal(["Gym Slots full!"], reminders);
    }

    [Fact]
    public void Repeated_reminder_is_shown_only_once_until_the_manager_returns()
    {
        RemindThreeTimes();
        Assert.Single(reminders);

        driver.Press(Key.Escape); // any key shows that the manager is back
        RemindThreeTimes();
        Assert.Equal(2, reminders.Count);
    }

    void RemindThreeTimes()
    {
        for (int i = 0; i < 3; i++)
        {
            game.Reminders.Schedule(new("TRAINING", "Train your players!", new ToTraining()), seconds: 60);
            driver.Wait(100);
        }
    }

    /// <summary>While the manager is away, a reminder is shown only once.</summary>
    [Fact]
    public void Reminder_can_be_shown_again_once_the_manager_has_returned()
    {
        var reminder = new Reminder("GYM", "Gym Slots full!", gym);
        game.Reminders.Schedule(reminder, seconds: 0);
        Assert.Equal(["Gym Slots full!"], reminders);

        driver.Press(Key.Escape); // any key shows that the manager is back
        game.Reminders.Schedule(reminder, seconds: 0);

        Assert.Equal(["Gym Slots full!", "Gym Slots full!"], reminders);
    }

    /// <summary>The test's clock begins at noon. The night is over at 8.</summary>
    [Fact]
    public void Reminders_that_can_wait_are_held_back_until_morning()
    {
        var fromNoonTo3AtNight = TimeSpan.FromHours(15);
        var from3To8 = TimeSpan.FromHours(5);
        clock.Advance(fromNoonTo3AtNight);
        game.Reminders.Schedule(new("GYM", "Gym Slots full!", gym) { CanWaitForMorning = true }, seconds: 10);

        driver.Wait(60);
        Assert.Empty(reminders);

        clock.Advance(from3To8);
        driver.Wait(60);
        Assert.Equal(["Gym Slots full!"], reminders);
    }

    [Fact]
    public void Reminders_that_cannot_wait_are_shown_at_night()
    {
        var fromNoonTo3AtNight = TimeSpan.FromHours(15);
        clock.Advance(fromNoonTo3AtNight);

        var urgent = new Reminder("TRAINING", "A match begins", gym) { CanWaitForMorning = false };
        game.Reminders.Schedule(urgent, seconds: 10);
        driver.Wait(60);

        Assert.Equal(["A match begins"], reminders);
    }

    [Fact]
    public void Manager_is_reminded_of_the_auctions_a_day_after_founding_the_club()
    {
        FoundClub(hoursAgo: 25);

        OpenHomeAndWait();

        Assert.Equal(["There are good players for sale in the auctions!"], reminders);
    }

    /// <summary>A club can be renamed in its first six days. This one was founded on 29 December.</summary>
    [Fact]
    public void Manager_is_reminded_after_three_days_that_the_club_can_be_renamed()
    {
        FoundClub(hoursAgo: 72);

        OpenHomeAndWait();

        Assert.Equal(["You can change your team name from the settings page until 04-01-2041"], reminders);
    }

    /// <summary>Sets when the club was founded. The test's clock starts on 1 January 2041.</summary>
    void FoundClub(int hoursAgo)
    {
        const int SecondsPerHour = 3600;
        // the club reaches its age soon after the home page has opened, and not before
        const int SecondsLeft = 30;
        game.Preferences.ClubFoundedAt = game.Clock.UnixSeconds + SecondsLeft - hoursAgo * SecondsPerHour;
    }

    /// <summary>Opens the home page, which schedules the reminders, and waits for those that are due.</summary>
    void OpenHomeAndWait()
    {
        game.Home.Save(new DashboardData().EncodeToJson());
        driver.Screen.RunGuarded(() => game.Go(new ToHome()));
        driver.Wait(40);
    }

    [Fact]
    public void Home_page_schedules_a_reminder_a_day_before_a_power_up_expires()
    {
        const int Day = 24 * 3600;
        game.Home.Save(new DashboardData { SecondsUntilPowerUpExpires = Day + 60 }.EncodeToJson());

        driver.Screen.RunGuarded(() => game.Go(new ToHome()));
        driver.Wait(70);

        Assert.Equal(["Your power-up is about to expire. Open it now!"], reminders);
    }

    [Fact]
    public void Reminders_are_not_shown_while_disabled()
    {
        game.Reminders.Schedule(new("GYM", "Gym Slots full!", gym), seconds: 10);

        game.Reminders.AreEnabled = false;
        driver.Wait(20);

        Assert.Empty(reminders);
    }

    [Fact]
    public void Reminders_are_cancelled_when_the_manager_signs_out()
    {
        game.Reminders.Schedule(new("GYM", "Gym Slots full!", gym), seconds: 10);

        game.Account.SignOut();
        driver.Wait(20);

        Assert.Empty(reminders);
    }
}
