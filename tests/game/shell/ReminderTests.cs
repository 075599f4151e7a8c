using Vantrel.Core;
using Vantrel.Server.Tests;

namespace Vantrel.Game.Tests;

public class ReminderTests
{
    static readonly Route gym = new ToGym();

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
        game.Reminders.Schedule(new("GYM", "Too early", gym), 20);
        game.Reminders.Schedule(new("QUEST", "Cancelled", gym), 30);
        game.Reminders.Schedule(new("GYM", "Gym Slots full!", gym), 60);
        game.Reminders.Cancel("QUEST");
        driver.Wait(59);
        Assert.Empty(reminders);
        driver.Wait(100);
        Assert.Equal(["Gym Slots full!"], reminders);
    }

    [Fact]
    public void Repeated_reminder_is_shown_only_once_until_the_manager_returns()
    {
        for (int match = 0; match < 5; match++)
        {
            game.Reminders.Schedule(new("TRAINING", "Train your players!", new ToTraining()), 60);
            driver.Wait(100);
            if (match == 2)
                driver.Press(Key.Escape);
        }
        Assert.Equal(2, reminders.Count);
    }

    [Fact]
    public void Reminder_without_delay_can_be_shown_again_at_once_after_the_manager_has_returned()
    {
        var reminder = new Reminder("GYM", "Gym Slots full!", gym);

        game.Reminders.Schedule(reminder, seconds: 0);
        driver.Press(Key.Escape);
        game.Reminders.Schedule(reminder, seconds: 0);

        Assert.Equal([reminder.Text, reminder.Text], reminders);
    }

    [Fact]
    public void Reminders_that_can_wait_are_held_back_until_morning()
    {
        clock.Advance(TimeSpan.FromHours(15));
        game.Reminders.Schedule(new("GYM", "Gym Slots full!", gym) { CanWaitForMorning = true }, 10);
        game.Reminders.Schedule(new("TRAINING", "A match begins", gym), 10);
        driver.Wait(60);
        Assert.Equal(["A match begins"], reminders);
        clock.Advance(TimeSpan.FromHours(5));
        driver.Wait(60);
        Assert.Equal(["A match begins", "Gym Slots full!"], reminders);
    }

    [Theory]
    [InlineData(25, "There are good players for sale in the auctions!")]
    [InlineData(72, "You can change your team name from the settings page until 04-01-2041")]
    public void Home_schedules_reminders_for_new_managers_and_for_expiring_power_ups(int hours, string text)
    {
        game.Preferences.ClubFoundedAt = game.Clock.UnixSeconds - hours * 3600 + 30;
        game.Home.Save(new DashboardData { SecondsUntilPowerUpExpires = 24 * 3600 + 60 }.EncodeToJson());
        driver.Screen.RunGuarded(() => game.Go(new ToHome()));
        driver.Wait(70);
        Assert.Equal([text, "Your power-up is about to expire. Open it now!"], reminders);
    }

    [Fact]
    public void Reminders_are_not_shown_while_disabled_or_after_signing_out()
    {
        game.Reminders.Schedule(new("GYM", "Off", gym), 10);
        game.Reminders.AreEnabled = false;
        driver.Wait(20);
        game.Reminders.AreEnabled = true;
        game.Reminders.Schedule(new("GYM", "Gone", gym), 10);
        game.Account.SignOut();
        driver.Wait(20);
        Assert.Empty(reminders);
    }
}
