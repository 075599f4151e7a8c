using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class StadiumPageTests : ClubTests
{
    [Fact]
    public void Stadium_page_shows_a_new_pitch_when_it_is_ready()
    {
        Driver.See("Play now");
        Go(new ToStadium());

        Driver.Tap("New pitch");
        Driver.Tap("Green pitch");
        Driver.See("New pitch ready in");
        Driver.See("0:07:1");
        var relayButton = Game.FindDeep<StadiumView>()!.Pitch.RelayButton;
        Assert.False(relayButton.Enabled);

        AdvanceWorld(TimeSpan.FromMinutes(8));
        WaitForPush(() => relayButton.Enabled);
        Driver.See("Green pitch");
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

    [Fact]
    public void A_custom_pitch_equal_to_the_current_one_cannot_be_ordered()
    {
        const int CurrentSeam = 5;
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(World.Clubs.Edit(OwnClub));
            World.Clubs.Edit(OwnClub).OwnPitch = new() { Seam = CurrentSeam };
        });
        Go(new ToStadium());
        Driver.Tap("Your own");
        var order = Game.PopupLayer.FindDeep<CustomPitchView>()!;
        Driver.Screen.Focus.MoveTo(order.Seam);

        // the slider starts in the middle, and each key press moves it by one step
        for (int seam = 1; seam <= CurrentSeam + 1; seam++)
        {
            Driver.Press(Key.Right);
            Assert.Equal(seam != CurrentSeam, order.OrderButton.Enabled);
        }
    }

    [Fact]
    public void Pitch_that_the_club_cannot_afford_is_refused()
    {
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 1000);
        Go(new ToStadium());

        Driver.Tap("New pitch");
        Driver.Tap(Game.PopupLayer.FindDeep<PressableArea>(pitch => pitch.Name == "Green pitch")!);

        Driver.See(Refusals.TooLittleMoney);
        Assert.Empty(World.Constructions);
    }

    [Fact]
    public void Seats_that_the_club_cannot_afford_are_refused_without_asking_for_confirmation()
    {
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 1000);
        Go(new ToStadium());

        Driver.Tap("Add seats");
        var seats = Game.PopupLayer.FindDeep<AddSeatsView>()!;
        Driver.Tap(seats.MoreButton);
        Driver.Tap(seats.BuildButton);

        Driver.See(Refusals.TooLittleMoney);
        Assert.False(Driver.Shows("You will be charged"));
        Assert.Empty(World.Constructions);
    }

    [Fact]
    public void Holding_the_seats_button_stops_at_the_affordable_number()
    {
        const int AffordableSeats = 7 * ClubRules.SeatStep;
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = AffordableSeats * Stadiums.SeatCharge);
        Go(new ToStadium());
        Driver.Tap("Add seats");
        var seats = Game.PopupLayer.FindDeep<AddSeatsView>()!;

        // holds the button for long enough to add many more
        var button = seats.MoreButton.ScreenArea;
        var middle = new SKPoint(button.MidX, button.MidY);
        Driver.Drag(middle, middle, seconds: 3);
        Assert.Equal(AffordableSeats, seats.SeatsToAdd);

        // another press goes on
        Driver.Tap(seats.MoreButton);
        Assert.Equal(AffordableSeats + ClubRules.SeatStep, seats.SeatsToAdd);
    }

    [Fact]
    public void Replacing_a_custom_pitch_asks_for_confirmation()
    {
        ChangeWorld(() => World.Clubs.Edit(OwnClub).OwnPitch = new() { Seam = 5 });
        Go(new ToStadium());

        Driver.Tap("New pitch");
        Driver.Tap("Green pitch");
        Driver.Tap("Keep it");
        Assert.Empty(World.Constructions);

        Driver.Tap("New pitch");
        Driver.Tap("Green pitch");
        Driver.Tap("Give it up");
        Driver.See("New pitch ready in");
    }
}
