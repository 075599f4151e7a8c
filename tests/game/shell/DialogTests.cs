/*
 * Tests what GameManager shows above its pages: confirmations, a drop-down list, toasts, the
 * loading dialog and the pointing hand. The callbacks add a word to the list of answers, which
 * shows who was called and how often. xUnit creates the class anew for each test, so game and
 * answers start fresh.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class DialogTests
{
    static readonly SKPoint beside = new(360, 1270);

    readonly GameManager game = Games.New();
    readonly List<string> chosen = [];
    readonly Play play;

    /// <summary>
    /// The tutorial counts as completed, because a tap beside a dialog is ignored before that.
    /// </summary>
    public DialogTests()
    {
        play = new(game);
        game.current_user_data = new() { has_completed_tutorial = true };
    }

    void Ask(string outside = "negative") =>
        game.showConfirmationDialog("Sell him?", "He won't come back.", "Keep", "Sell", () => chosen.Add("keep"), () => chosen.Add("sell"), clicking_outside_callback: outside);

    /// <summary>
    /// Each row asks twice, for the tap and for the key, so the answer is expected twice. An empty
    /// string closes the dialog without one.
    /// </summary>
    [Theory]
    [InlineData("negative", "sell"), InlineData("positive", "keep"), InlineData("", null)]
    public void A_tap_beside_it_and_the_back_key_answer_what_the_page_says(string outside, string? answer)
    {
        Ask(outside);
        play.See("Sell him?");
        play.Tap(beside);
        play.DontSee("Sell him?");
        Ask(outside);
        play.See("Sell him?");
        play.Press(Key.Escape);
        play.DontSee("Sell him?");
        Assert.Equal(answer == null ? [] : [answer, answer], chosen);
    }

    [Fact]
    public void A_new_managers_stray_tap_is_no_answer_but_the_back_key_is()
    {
        game.current_user_data = new();
        Ask();
        play.See("Sell him?");
        play.Tap(beside);
        // Gives the dialog time to close, if the tap had wrongly been taken as an answer.
        play.Wait(.5);
        play.See("Sell him?");
        play.Press(Key.Escape);
        play.DontSee("Sell him?");
        Assert.Equal(["sell"], chosen);
    }

    [Fact]
    public void One_of_two_hundred_can_be_found_and_chosen()
    {
        game.showDropDownPopover("Country", Enumerable.Range(0, 200).Select(number => $"Country {number}"), false, number => chosen.Add($"{number}"), 150);
        play.Wait(.5);
        play.Tap(beside);
        // Still possible after the tap beside the list, which must neither close it nor choose
        // anything.
        play.Tap("Country 152");
        play.DontSee("Country 152");
        Assert.Equal(["152"], chosen);
    }

    [Fact]
    public void One_toast_at_a_time()
    {
        game.showToast("First");
        game.showBubbleToast("Second");
        play.See("First");
        // Long enough for the first toast to go. The second must not follow, as it is dropped and
        // not queued.
        play.Wait(5.2);
        Assert.False(play.Says("First") || play.Says("Second"));
        game.showBubbleToast("Third");
        play.See("Third");
    }

    [Fact]
    public void One_call_takes_the_loading_dialog_away_however_many_showed_it()
    {
        game.showLoadingDialog("Fetching Data..");
        game.showLoadingDialog("Logging-In...");
        play.See("Logging-In...");
        game.hideLoadingDialog();
        play.Wait(0);
        Assert.False(play.Says("Logging-In..."));
    }

    [Fact]
    public void The_hand_goes_when_its_button_is_pressed_and_only_then()
    {
        game.gotoTeam();
        play.See("Back");
        var back = game.FindDeep<Button>(button => button is { Text: "Back", Shown: true })!;
        game.addHandPointer(back, Direction.Down, () => chosen.Add("home"));
        // The hand was added last, so it is the last child.
        var hand = game.popup_canvas.Children[^1];
        // A tap elsewhere must leave the hand in place.
        play.Tap(beside with { Y = 300 });
        play.Wait(1);
        Assert.False(hand.Destroyed);
        Assert.InRange(hand.OnScreen.MidX, back.OnScreen.Left, back.OnScreen.Right);

        play.Tap("Back");
        Assert.True(hand.Destroyed);
        Assert.Equal(["home"], chosen);
    }
}
