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
    public void Current_pitch_and_unchanged_stadium_name_cannot_be_ordered()
    {
        Go(new ToStadium());
        Driver.Tap("New pitch");
        Driver.See("Your pitch");
        Assert.False(
            Game.PopupLayer.FindDeep<PressableArea>(pitch => pitch.Name == Pitches.NameOf(OwnClub.PitchId))!.Enabled
        );
        Driver.Tap("Keep the old one");
        Driver.Tap(Stadiums.NameOf(OwnClub));
        var rename = Game.PopupLayer.FindDeep<RenameStadiumView>()!.RenameButton;
        Assert.False(rename.Enabled);
        Driver.Type("The Nest");
        Assert.True(rename.Enabled);
    }

    [Fact]
    public void A_custom_pitch_equal_to_the_current_one_cannot_be_ordered()
    {
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(World.Clubs.Edit(OwnClub));
            World.Clubs.Edit(OwnClub).OwnPitch = new() { Seam = 5 };
        });
        Go(new ToStadium());
        Driver.Tap("Your own");
        var order = Game.PopupLayer.FindDeep<CustomPitchView>()!;
        Driver.Screen.Focus.MoveTo(order.Seam);
        bool[] open =
        [
            .. Enumerable
                .Range(1, 6)
                .Select(_ =>
                {
                    Driver.Press(Key.Right);
                    return order.OrderButton.Enabled;
                }),
        ];
        Assert.Equal([true, true, true, true, false, true], open);
    }

    [Fact]
    public void Stadium_work_that_the_club_cannot_afford_is_refused()
    {
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 1000);
        Go(new ToStadium());
        Driver.Tap("New pitch");
        Driver.Tap(Game.PopupLayer.FindDeep<PressableArea>(pitch => pitch.Name == "Green pitch")!);
        Driver.See(Refusals.TooLittleMoney);
        Driver.Tap("Keep the old one");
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
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 7 * ClubRules.SeatStep * Stadiums.SeatCharge);
        Go(new ToStadium());
        Driver.Tap("Add seats");
        var seats = Game.PopupLayer.FindDeep<AddSeatsView>()!;
        float x = seats.MoreButton.ScreenArea.MidX;
        float y = seats.MoreButton.ScreenArea.MidY;
        Driver.Drag(new(x, y), new(x, y), seconds: 3);
        Assert.Equal(7 * ClubRules.SeatStep, seats.SeatsToAdd);
        Driver.Tap(seats.MoreButton);
        Assert.Equal(8 * ClubRules.SeatStep, seats.SeatsToAdd);
    }

    [Fact]
    public void Stadium_page_shows_income_and_usual_pitches_for_a_minimal_response()
    {
        var ground = new Stadium
        {
            Capacity = 500,
            PitchTypeId = Pitches.Flat,
            PitchType = "Flat Wicket",
            RecentMatches = [new() { TicketsSold = 150 }],
        };
        var driver = new ScreenDriver(
            new GamePage(
                new ToStadium(),
                (
                    ApiHelper.GetStadiumPage(),
                    new StadiumPage
                    {
                        Team = new() { Stadium = ground },
                        MatchTicketPrice = 200,
                        CanRelayPitch = true,
                        CanCreateCustomPitch = true,
                        DaysLeftInSeason = 3,
                    }
                )
            )
        );
        driver.See("30K");
        driver.Tap("Your own");
        driver.See("until the season ends in 3 days");
        driver.Tap("Not now");
        driver.Tap("New pitch");
        driver.See("Crumbling pitch");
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
