/*
 * Shows the stadium's page from one sparse canned response, which the constructor prepares, and
 * checks what the page works out or fills in by itself.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the stadium's page with a response that contains only the most important data.</summary>
public class StadiumViewTests
{
    const int TicketPrice = 200;
    const int SoldTickets = 150;

    readonly ScreenDriver driver;

    /// <summary>
    /// The test framework creates a new instance for each test, so every test starts with a freshly
    /// opened page.
    /// </summary>
    public StadiumViewTests()
    {
        var stadium = new Stadium
        {
            Capacity = 500,
            PitchTypeId = Pitches.Flat,
            PitchType = "Flat Wicket",
            RecentMatches = [new() { TicketsSold = SoldTickets }],
        };
        var response = new StadiumPage
        {
            Team = new() { Stadium = stadium },
            MatchTicketPrice = TicketPrice,
            CanRelayPitch = true,
            CanCreateCustomPitch = true,
            DaysLeftInSeason = 3,
        };
        driver = new(new GamePage(new ToStadium(), (ApiHelper.GetStadiumPage(), response)));
    }

    /// <summary>
    /// The response has no income, only its factors: 150 tickets at 200 each give 30,000.
    /// </summary>
    [Fact]
    public void Stadium_page_shows_the_income_from_tickets() => driver.See(Format.Money(SoldTickets * TicketPrice));

    [Fact]
    public void Custom_pitch_lasts_until_the_season_ends()
    {
        driver.Tap("Your own");

        driver.See("until the season ends in 3 days");
    }

    /// <summary>
    /// The response lists no pitches for sale, so the names in the popup must come from the game
    /// itself.
    /// </summary>
    [Fact]
    public void Usual_pitches_are_offered_if_the_server_sends_none()
    {
        driver.Tap("New pitch");

        driver.See("Crumbling pitch");
    }
}
