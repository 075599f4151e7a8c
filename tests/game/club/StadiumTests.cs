/*
 * Plays through the orders on the stadium's page: pitches, seats and a new name. Most tests
 * prepare the club with Change, open the page with Go, tap their way through a popup, and then
 * check the screen, a button or World.Constructions, which must stay empty if an order is refused
 * or called off. The test of a minimal response uses a canned page in a Play of its own instead of
 * the shared world.
 */
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class StadiumTests : ClubTests
{
    [Fact]
    public void Stadium_page_shows_a_new_pitch_as_soon_as_it_is_ready()
    {
        Play.See("Play now");
        Go(new ToStadium());
        Play.Tap("New pitch");
        Play.Tap("Green pitch");
        Play.See("A new pitch is ready in");
        // The text stops within the seconds, so it fits any remaining time from 7:10 to 7:19 and
        // the test doesn't depend on the exact second.
        Play.See("0:07:1");
        var another = Game.FindDeep<StadiumView>()!.Pitch.RelayButton;
        Assert.False(another.Enabled);
        // Eight minutes are more than the time that is left. The button found before must become
        // enabled itself, without the page being opened again.
        Turn(TimeSpan.FromMinutes(8));
        Await(() => another.Enabled);
        Play.See("Green pitch");
    }

    [Fact]
    public void Current_pitch_and_unchanged_stadium_name_cannot_be_ordered()
    {
        Go(new ToStadium());
        Play.Tap("New pitch");
        Play.See("You have it");
        Assert.False(Game.PopupCanvas.FindDeep<Touchable>(pitch => pitch.Name == Pitches.NameOf(Own.PitchId))!.Enabled);
        Play.Tap("Keep the old one");
        Play.Tap(Stadiums.NameOf(Own));
        var rename = Game.PopupCanvas.FindDeep<RenameStadiumView>()!.RenameButton;
        // The form opens with the current name, so there is nothing to order until another is
        // typed.
        Assert.False(rename.Enabled);
        Play.Type("The Nest");
        Assert.True(rename.Enabled);
    }

    [Fact]
    public void A_custom_pitch_equal_to_the_current_one_cannot_be_ordered()
    {
        Change(() =>
        {
            // A club needs a place in the league system before it can order a pitch of its own.
            World.Pyramid.TakeIn(World.Clubs.Change(Own));
            World.Clubs.Change(Own).OwnPitch = new() { Seam = 5 };
        });
        Go(new ToStadium());
        Play.Tap("Your own");
        var order = Game.PopupCanvas.FindDeep<CustomPitchView>()!;
        Play.Screen.Focus.GoTo(order.Seam);
        // Each press moves the slider up by one from 0, so the six results belong to the values 1
        // to 6. Only the fifth equals the current pitch, whose seam is 5, and disables the button.
        // The spread into an array runs the presses at once and in order.
        bool[] open = [.. Enumerable.Range(1, 6).Select(_ =>
        {
            Play.Press(Key.Right);
            return order.OrderButton.Enabled;
        })];
        Assert.Equal([true, true, true, true, false, true], open);
    }

    [Fact]
    public void Stadium_work_that_the_club_cannot_afford_is_refused()
    {
        Change(() => World.Clubs.Change(Own).Money = 1000);
        Go(new ToStadium());
        Play.Tap("New pitch");
        Play.Tap(Game.PopupCanvas.FindDeep<Touchable>(pitch => pitch.Name == "Green pitch")!);
        Play.See(Refusals.TooLittleMoney);
        // The popup for pitches must be closed before the page's button for seats can be tapped.
        Play.Tap("Keep the old one");
        Play.Tap("Add seats");
        var seats = Game.PopupCanvas.FindDeep<AddSeatsView>()!;
        Play.Tap(seats.MoreButton);
        Play.Tap(seats.BuildButton);
        Play.See(Refusals.TooLittleMoney);
        // The refusal must come in place of the question, not after it.
        Assert.False(Play.Says("Confirm order?"));
        Assert.Empty(World.Constructions);
    }

    [Fact]
    public void Holding_the_seats_button_stops_at_the_affordable_number()
    {
        // The money covers exactly seven steps of the button.
        Change(() => World.Clubs.Change(Own).Money = 7 * ClubRules.SeatsAtOnce * Stadiums.SeatCharge);
        Go(new ToStadium());
        Play.Tap("Add seats");
        var seats = Game.PopupCanvas.FindDeep<AddSeatsView>()!;
        var (x, y) = (seats.MoreButton.OnScreen.MidX, seats.MoreButton.OnScreen.MidY);
        // A drag that ends where it began holds the button down for three seconds, long enough to
        // pass seven steps if nothing stopped it.
        Play.Drag(new(x, y), new(x, y), seconds: 3);
        Assert.Equal(7 * ClubRules.SeatsAtOnce, seats.SeatsToAdd);
        // The limit only stops the holding. A separate tap still adds the eighth step, which the
        // club can't pay for.
        Play.Tap(seats.MoreButton);
        Assert.Equal(8 * ClubRules.SeatsAtOnce, seats.SeatsToAdd);
    }

    [Fact]
    public void Stadium_page_shows_income_and_usual_pitches_for_a_minimal_response()
    {
        var ground = new Stadium { Capacity = 500, PitchTypeId = Pitches.Flat, PitchType = "Flat Wicket", RecentMatches = [new() { TicketsSold = 150 }] };
        var play = new Play(new RealPage(new ToStadium(), (ApiHelper.StadiumPageUrl(), new StadiumPage
        {
            Team = new() { Stadium = ground }, MatchTicketPrice = 200, CanRelayPitch = true, CanCreateCustomPitch = true, DaysLeftForSeason = 3,
        })));
        // 150 tickets at 200 each make 30,000, written as 30K.
        play.See("30K");
        play.Tap("Your own");
        play.See("until the season ends in 3 days");
        play.Tap("Not now");
        play.Tap("New pitch");
        play.See("Crumbling pitch");
    }

    [Fact]
    public void Replacing_a_custom_pitch_asks_for_confirmation()
    {
        Change(() => World.Clubs.Change(Own).OwnPitch = new() { Seam = 5 });
        Go(new ToStadium());
        Play.Tap("New pitch");
        Play.Tap("Green pitch");
        Play.Tap("Keep it");
        Assert.Empty(World.Constructions);
        // Keeping the pitch has ended the first order, so the second answer needs a new one.
        Play.Tap("New pitch");
        Play.Tap("Green pitch");
        Play.Tap("Give it up");
        Play.See("A new pitch is ready in");
    }
}
