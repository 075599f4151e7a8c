/*
 * Checks that popups queued on the server appear one after another, once each, and wait while a
 * dialog or a match is in the way. The constructor waits for the home page. Happens then changes
 * the manager and commits under World.Gate, and sends the game to the dashboard, where the popups
 * show up. An empty World.PopupQueue proves that they were dealt with.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>What the server has to celebrate, with a manager who is at home.</summary>
public sealed class UniversalPopupTests : ClubTests
{
    public UniversalPopupTests() => play.See("Play now");

    void Happens(Action<Manager> change)
    {
        lock (World.Gate)
        {
            change(World.Managers.Change(Manager));
            World.Commit();
        }
        play.Screen.Guarded(() => game.gotoDashboard());
    }

    [Fact]
    public void Every_new_level_is_celebrated_once_and_what_nobody_knows_is_passed_over()
    {
        Happens(manager =>
        {
            World.Popups.Add(manager, "SOMETHING_OF_TOMORROW", 1);
            // Earns just the gap to 150, so a manager with 20 gets 130. That passes two levels at
            // once, and each needs its own popup.
            World.Reputations.Earn(manager, 150 - manager.Reputation);
        });
        play.See("Level 2 Manager");
        play.Press(Key.Enter);
        play.See("Level 3 Manager");
        play.See("Gym sessions make tired players fit again.");
        play.Press(Key.Escape);
        play.DontSee("Level up!");
        Assert.Empty(World.PopupQueue);
        play.Tap("Home");
        play.Wait(1);
        Assert.False(play.Says("Level up!"));
    }

    [Fact]
    public void The_reward_of_the_day_flies_to_what_the_manager_owns()
    {
        long money = game.current_user_data!.current_balance;
        Happens(manager => manager.LastDay--);
        play.See("Your week");
        var purse = game.FindDeep<Celebration>()!.FindDeep<Look.RewardPurses>()!.Of(Look.Currency.Money);
        // The purse must start at the old balance and reach the new one, 10,000 higher, only after
        // "Collect".
        Assert.Equal(money, purse.Value);
        play.Tap("Collect");
        play.Until(() => purse.Value == money + 10_000);
        play.DontSee("Your week");
        Assert.Equal(money + 10_000, game.current_user_data.current_balance);
        Assert.Empty(World.PopupQueue);
    }

    [Fact]
    public void A_dialog_is_answered_first_and_a_match_played_to_its_end()
    {
        play.Screen.Guarded(() => game.showWarningDialog("Think!", "About this", "I have", null));
        Happens(manager => World.Reputations.Earn(manager, 60 - manager.Reputation));
        // The counter shows that the game already knows of the popup. Its absence a second later
        // therefore means that it is held back, not late.
        play.Until(() => game.current_user_data!.universal_popups_counter == 1);
        play.Wait(1);
        Assert.False(play.Says("Level up!"));
        Assert.NotEmpty(World.PopupQueue);

        play.Screen.Guarded(() =>
        {
            game.loadMatchScene(new());
            game.updateWithCurrentUserData(game.current_user_data!, "");
            Assert.Null(game.popup_canvas.FindDeep<UniversalPopupView>());
        });
        play.Wait(.1);
        play.Screen.Guarded(() => game.loadMainScene("DASHBOARD"));
        play.See("Level up!");
        play.Tap("Great!");
        play.DontSee("Level up!");
        Assert.False(game.is_occupied);
    }
}
