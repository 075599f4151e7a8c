using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class StadiumPageTests : ClubTests
{
    /// <summary>Relaying the pitch takes more than seven minutes.</summary>
    [Fact]
    public void Stadium_page_shows_the_time_until_a_new_pitch_is_ready()
    {
        OrderGreenPitch();

        Driver.See("New pitch ready in");
        Driver.See("0:07:");
        Assert.False(Game.FindDeep<StadiumView>()!.Pitch.RelayButton.Enabled);
    }

    /// <summary>Relaying the pitch takes more than seven minutes.</summary>
    [Fact]
    public void Stadium_page_shows_a_new_pitch_when_it_is_ready()
    {
        OrderGreenPitch();
        Driver.See("New pitch ready in");

        AdvanceWorld(TimeSpan.FromMinutes(8));

        WaitForPush(() => Game.FindDeep<StadiumView>()!.Pitch.RelayButton.Enabled);
        Driver.See("Green pitch");
    }

    void OrderGreenPitch()
    {
        Go(new ToStadium());
        Driver.Tap("New pitch");
        Driver.Tap("Green pitch");
    }

    [Fact]
    public void Current_pitch_cannot_be_ordered_again()
    {
        string currentPitch = Pitches.NameOf(OwnClub.PitchId);
        Go(new ToStadium());

        Driver.Tap("New pitch");
        Driver.See("Your pitch");

        Assert.False(Game.PopupLayer.FindDeep<PressableArea>(pitch => pitch.Name == currentPitch)!.Enabled);
    }

    [Fact]
    public void Stadium_can_only_be_renamed_to_another_name()
    {
        Go(new ToStadium());

        Driver.Tap(Stadiums.NameOf(OwnClub));
        var renameButton = Game.PopupLayer.FindDeep<RenameStadiumView>()!.RenameButton;
        Assert.False(renameButton.Enabled);

        Driver.Type("The Nest");
        Assert.True(renameButton.Enabled);
    }

    /// <summary>A manager can order a pitch that helps fast bowlers by a chosen number of steps.</summary>
    [Fact]
    public void A_custom_pitch_equal_to_the_current_one_cannot_be_ordered()
    {
        var order = OpenCustomPitch(currentSeam: 2);

        Driver.Press(Key.Right);
        Assert.Equal(1, order.Seam.Value);
        Assert.True(order.OrderButton.Enabled);

        Driver.Press(Key.Right);
        Assert.Equal(2, order.Seam.Value);
        Assert.False(order.OrderButton.Enabled);

        Driver.Press(Key.Right);
        Assert.True(order.OrderButton.Enabled);
    }

    /// <summary>Opens the form for a pitch of the club's own, and moves the focus to its slider for seam.</summary>
    CustomPitchView OpenCustomPitch(int currentSeam)
    {
        ChangeWorld(() =>
        {
            // newcomers can't order a pitch of their own before they have a place in the league system
            World.Pyramid.AddClub(World.Clubs.Edit(OwnClub));
            World.Clubs.Edit(OwnClub).OwnPitch = new() { Seam = currentSeam };
        });
        Go(new ToStadium());
        Driver.Tap("Your own");
        var order = Game.PopupLayer.FindDeep<CustomPitchView>()!;
        Driver.Screen.Focus.MoveTo(order.Seam);
        return order;
    }

    [Fact]
    public void Pitch_that_the_club_cannot_afford_is_refused()
    {
        SetMoney(1000);
        Go(new ToStadium());

        Driver.Tap("New pitch");
        Driver.Tap(Game.PopupLayer.FindDeep<PressableArea>(pitch => pitch.Name == "Green pitch")!);

        Driver.See(Refusals.TooLittleMoney);
        Assert.Empty(World.Constructions);
    }

    [Fact]
    public void Seats_that_the_club_cannot_afford_are_refused_without_asking_for_confirmation()
    {
        SetMoney(1000);
        Go(new ToStadium());

        Driver.Tap("Add seats");
        var seats = Game.PopupLayer.FindDeep<AddSeatsView>()!;
        Driver.Tap(seats.MoreButton);
        Driver.Tap(seats.BuildButton);

        Driver.See(Refusals.TooLittleMoney);
        Assert.False(Driver.Shows("You will be charged"));
        Assert.Empty(World.Constructions);
    }

    /// <summary>Opens the order for new seats, with money for seven steps of the button that adds seats.</summary>
    AddSeatsView OrderSeats()
    {
        SetMoney(7 * ClubRules.SeatStep * Stadiums.SeatCharge);
        Go(new ToStadium());
        Driver.Tap("Add seats");
        return Game.PopupLayer.FindDeep<AddSeatsView>()!;
    }

    /// <summary>Holds a button for long enough to add many more seats.</summary>
    void Hold(Node button)
    {
        var middle = new SKPoint(button.ScreenArea.MidX, button.ScreenArea.MidY);
        Driver.Drag(middle, middle, seconds: 3);
    }

    /// <summary>The club has enough money for seven steps of the button.</summary>
    [Fact]
    public void Holding_the_seats_button_stops_at_the_affordable_number()
    {
        var order = OrderSeats();

        Hold(order.MoreButton);

        Assert.Equal(7 * ClubRules.SeatStep, order.SeatsToAdd);
    }

    /// <summary>The club has enough money for seven steps of the button.</summary>
    [Fact]
    public void Another_press_of_the_seats_button_goes_beyond_the_affordable_number()
    {
        var order = OrderSeats();
        Hold(order.MoreButton);

        Driver.Tap(order.MoreButton);

        Assert.Equal(8 * ClubRules.SeatStep, order.SeatsToAdd);
    }

    /// <summary>Chooses another pitch for a club that has a custom one.</summary>
    void ReplaceCustomPitch()
    {
        ChangeWorld(() => World.Clubs.Edit(OwnClub).OwnPitch = new() { Seam = 5 });
        Go(new ToStadium());
        Driver.Tap("New pitch");
        Driver.Tap("Green pitch");
    }

    /// <summary>A custom pitch is made to the manager's wishes, and is lost when another replaces it.</summary>
    [Fact]
    public void Custom_pitch_can_be_kept_when_the_game_asks_for_confirmation()
    {
        ReplaceCustomPitch();

        Driver.Tap("Keep it");

        Assert.Empty(World.Constructions);
    }

    /// <summary>A custom pitch is made to the manager's wishes, and is lost when another replaces it.</summary>
    [Fact]
    public void Custom_pitch_is_replaced_after_a_confirmation()
    {
        ReplaceCustomPitch();

        Driver.Tap("Give it up");

        Driver.See("New pitch ready in");
    }
}
