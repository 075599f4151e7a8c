namespace Vantrel.Game.Tests;

/// <summary>Tests the world tour, on which the manager defeats one team after another, country by country.</summary>
public sealed class WorldTourPageTests : ClubTests
{
    // the first teams in India
    const string FirstTeam = "Coromandel Waves";
    const string SecondTeam = "Mohali Vipers";

    /// <param name="number">The number of the team in its country, from 1.</param>
    TourStop FindTeam(int number) => Game.FindDeep<TourStop>(stop => stop.Team.Rank == number)!;

    /// <summary>Opens the map of the tour, and closes the explanation that it shows at the first visit.</summary>
    void OpenMap()
    {
        Go(new ToWorldTour());
        Driver.See("Our journey begins in India!");
        Driver.Wait(2);
        Driver.Tap("Press to continue");
        Driver.Wait(1.5);
    }

    /// <summary>Opens the road through India with the ten teams to beat there.</summary>
    /// <param name="nextTeam">The first of them that the manager hasn't beaten yet.</param>
    void OpenFirstCountry(string nextTeam = FirstTeam)
    {
        OpenMap();
        Driver.Tap("Play");
        Driver.See(nextTeam);
        // the camera moves along the road to the next team
        Driver.Wait(6);
    }

    [Fact]
    public void World_tour_can_be_opened_from_the_menu()
    {
        Driver.Tap("Menu");
        Driver.Tap("World tour");

        Driver.See("Our journey begins in India!");
    }

    [Fact]
    public void Second_country_of_the_tour_is_locked_at_first()
    {
        OpenMap();

        Driver.Tap("Sri Lanka");

        Driver.See("Progress through the world tour to unlock this country!");
    }

    [Fact]
    public void Second_team_of_a_country_is_locked_until_the_first_is_beaten()
    {
        OpenFirstCountry();

        Driver.Tap(FindTeam(number: 2));

        Driver.See("Defeat the previous opponent to unlock this team!");
    }

    /// <summary>A win earns up to three stars, and unlocks the next of the ten teams in a country.</summary>
    [Fact]
    public void Won_tour_match_earns_stars_and_leads_to_the_next_team()
    {
        OpenFirstCountry();

        BeatFirstTeam();

        Driver.See(SecondTeam);
        int wonStars = Assert.Single(Manager.Tour.Stars);
        Driver.See($"{wonStars} of 30 stars");
    }

    /// <summary>Plays the first match. The team is so weak that the manager beats it with any decisions.</summary>
    void BeatFirstTeam()
    {
        Driver.Tap("Play");
        Driver.WaitUntil(() => Game.Match is { IsInProgress: true });
        var match = Game.Match!;
        PlayMatchUntil(() => !match.IsInProgress);
        Driver.Tap("Play more");
    }

    /// <summary>Beating a team by a larger margin earns the stars that are missing.</summary>
    [Fact]
    public void Lineup_can_be_changed_before_playing_a_beaten_team_again()
    {
        // the first team was beaten with one star
        ChangeWorld(() => World.Managers.Edit(Manager).Tour.Stars = [1]);
        OpenFirstCountry(nextTeam: SecondTeam);

        Driver.Tap(FindTeam(number: 1));
        Driver.See("Play again");
        Driver.Tap("Line-up");
        Driver.Tap("Save");

        Driver.See("Your side stays as it was.");
        Driver.Settle();
        Driver.See("Play again");
    }
}
