using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class FiveOverLineupTests
{
    readonly ScreenDriver driver = new(new GamePage(new ToFiveOverLineup(SampleSquad.LineupData)));

    /// <summary>Waits until the line-up, which is a popup, has opened.</summary>
    public FiveOverLineupTests() => driver.Wait(.5);

    FiveOverLineupView View => driver.Screen.FindDeep<FiveOverLineupView>()!;

    [Fact]
    public void Lineup_takes_exactly_six_players_from_the_squad()
    {
        driver.See("4/6");
        driver.Tap(View.SaveButton);
        driver.See("Please add 2 more players to continue.");
        driver.Press(Key.Escape);

        driver.Tap("Owen Pritchard");
        driver.See("5/6");
        driver.Tap("Pritchard");
        driver.See("4/6");

        driver.Tap("Owen Pritchard");
        driver.Tap("Felix Okoro");
        driver.See("6/6");
        driver.Drag(new(360, 950), new(360, 500));
        driver.Tap("Pieter Swanepoel");
        driver.See("You can only select 6 players!");
        driver.See("6/6");
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Lineup_mentions_a_player_at_the_academy_until_he_is_back(bool isClassic)
    {
        var order = SampleSquad.LineupData;
        order.StudentName = "Ravi Anand";
        var page = new GamePage(new ToFiveOverLineup(order), (ApiHelper.GetFiveOverLineup(), SampleSquad.LineupData))
        {
            IsClassic = isClassic,
        };
        var driver = new ScreenDriver(page);
        driver.See("Ravi Anand is at the academy");
        page.Game.Server.Receive(Rooms.SquadOf(page.Game.Manager.UserId), new());
        driver.DontSee("Ravi Anand is at the academy");
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Lineup_of_six_says_when_five_more_players_will_join(bool isClassic)
    {
        var order = SampleSquad.ElevenLineupData;
        new ScreenDriver(new GamePage(new ToFiveOverLineup(order)) { IsClassic = isClassic }).See(
            "the best 5 of your other players will join these six"
        );
        foreach (bool isOfEleven in (bool[])[true, false])
            new ScreenDriver(new GamePage(new ToFiveOverLineup(order, isOfEleven)) { IsClassic = isClassic }).DontSee(
                "join these six"
            );
    }

    [Fact]
    public void Squad_list_can_be_filtered_sorted_and_shown_with_form_and_fitness()
    {
        driver.Tap(View.Roles.Children[2]);
        driver.DontSee("Arjun Mehra");
        driver.Tap("Sort");
        driver.Tap("Age");
        Assert.True(Height("Owen Pritchard") < Height("Kumarasinghe"));

        driver.Tap(View.Roles.Children[0]);
        driver.See("48.5");
        var before = View.Batting.Stars;
        driver.Tap("Form and fitness");
        driver.DontSee("48.5");
        Assert.NotEqual(before, View.Batting.Stars);
        driver.Press(Key.Escape);
        driver.DontSee("Select 6 players");

        float Height(string text) => ScreenText.ReadAll(driver.Screen).Last(seen => seen.Contains(text)).Area.Top;
    }

    [Fact]
    public void Closing_a_changed_lineup_asks_for_confirmation()
    {
        driver.Tap("Felix Okoro");
        driver.Press(Key.Escape);
        driver.See("You will lose your changes");
        driver.Tap("No");
        driver.See("5/6");
        driver.Press(Key.Escape);
        driver.Tap("Yes");
        driver.DontSee("5/6");
    }
}
