using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests the line-up of six players for five-over matches. In the sample squad, four players are selected already.
/// </summary>
public class FiveOverLineupTests
{
    readonly ScreenDriver driver = new(new GamePage(new ToFiveOverLineup(SampleSquad.LineupData)));

    /// <summary>Waits until the line-up, which is a popup, has opened.</summary>
    public FiveOverLineupTests() => driver.Wait(.5);

    FiveOverLineupView LineupView => driver.Screen.FindDeep<FiveOverLineupView>()!;

    /// <summary>Part of a note that the line-up shows if the next match on the ladder is played by elevens.</summary>
    const string NoteOnLadderMatch = "Your next ladder match";

    [Fact]
    public void Lineup_with_fewer_than_six_players_cannot_be_saved()
    {
        driver.See("4/6");

        driver.Tap(LineupView.SaveButton);

        driver.See("Please add 2 more players to continue.");
    }

    /// <summary>A player is added in the squad, and removed in the line-up, which shows only last names.</summary>
    [Fact]
    public void Pressing_a_player_adds_him_to_the_lineup_or_removes_him()
    {
        driver.Tap("Owen Pritchard");
        driver.See("5/6");

        driver.Tap("Pritchard");
        driver.See("4/6");
    }

    /// <summary>Four players are selected at first.</summary>
    [Fact]
    public void Lineup_takes_no_seventh_player()
    {
        driver.Tap("Owen Pritchard");
        driver.Tap("Felix Okoro");
        driver.See("6/6");

        driver.ScrollTo("Pieter Swanepoel");
        driver.Tap("Pieter Swanepoel");

        driver.See("You can only select 6 players!");
        driver.See("6/6");
    }

    /// <summary>The game has a modern and a classic look, with a page of its own for each.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Lineup_mentions_a_player_at_the_academy_until_he_is_back(bool isClassicLook)
    {
        var lineup = SampleSquad.LineupData;
        lineup.StudentName = "Ravi Anand";
        var page = CreatePage(lineup, isClassicLook);
        var driver = new ScreenDriver(page);
        driver.See("Ravi Anand is at the academy");

        ReturnFromAcademy(lineup, page);

        driver.DontSee("Ravi Anand is at the academy");
    }

    /// <summary>Creates the page with a line-up that it requests from the server.</summary>
    static GamePage CreatePage(FiveOverLineupPage lineup, bool isClassicLook) =>
        new(new ToFiveOverLineup(), (ApiHelper.GetFiveOverLineup(), lineup)) { IsClassic = isClassicLook };

    /// <summary>Ends the player's stay at the academy on the server, which tells the page that the squad has changed.</summary>
    static void ReturnFromAcademy(FiveOverLineupPage lineup, GamePage page)
    {
        lineup.StudentName = "";
        page.Game.Server.Receive(Rooms.SquadOf(page.Game.Manager.UserId), new());
    }

    /// <summary>The manager always selects six players, even if the next match is played by eleven a side.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Lineup_of_six_says_that_five_more_will_join_for_a_match_of_elevens(bool isClassicLook)
    {
        var lineupBeforeMatchOfElevens = SampleSquad.ElevenLineupData;
        var page = new GamePage(new ToFiveOverLineup(lineupBeforeMatchOfElevens)) { IsClassic = isClassicLook };

        var driver = new ScreenDriver(page);

        driver.See($"{NoteOnLadderMatch} is eleven a side: the best 5 of your other players will join these six");
    }

    /// <summary>The line-up can also be opened just before a certain match, of six or of eleven a side.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Lineup_for_a_certain_match_does_not_describe_the_next_ladder_match(bool isClassicLook, bool isOfEleven)
    {
        var lineupForMatch = new ToFiveOverLineup(SampleSquad.ElevenLineupData, IsOfEleven: isOfEleven);

        var driver = new ScreenDriver(new GamePage(lineupForMatch) { IsClassic = isClassicLook });

        driver.See("Pritchard"); // one of the players
        Assert.False(driver.Shows(NoteOnLadderMatch));
    }

    /// <summary>The player who could be replaced may no longer be in the side that the manager has chosen.</summary>
    [Fact]
    public void Advice_to_replace_a_player_goes_once_the_manager_has_chosen_another_side()
    {
        const string Advice = "Pieter Swanepoel could replace";
        var lineup = SampleSquad.LineupData;
        lineup.Advice = $"{Advice} Noor in your six";
        lineup.MissingPlayerId = lineup.Players.Find(player => player.Name == "Pieter Swanepoel")!.Id;
        var driver = new ScreenDriver(new GamePage(new ToFiveOverLineup(lineup)));
        driver.See(Advice);

        driver.Tap("Owen Pritchard");
        driver.See(Advice);
        driver.Tap("Felix Okoro"); // the last of the six

        driver.DontSee(Advice);
    }

    [Fact]
    public void Squad_list_can_show_only_the_bowlers()
    {
        driver.See("Arjun Mehra"); // a batsman

        driver.Tap("Bowlers");

        driver.DontSee("Arjun Mehra");
    }

    [Fact]
    public void Squad_list_sorted_by_age_begins_with_the_youngest_players()
    {
        driver.Tap("Sort");
        driver.Tap("Age");
        driver.Settle();

        var youngestPlayers = SampleSquad.Players.OrderBy(player => player.Age).Take(5);
        Assert.Equal(youngestPlayers, ReadSquadList().Take(5));
    }

    /// <summary>The players in the squad list, from top to bottom.</summary>
    IEnumerable<Player> ReadSquadList() =>
        LineupView
            .Squad.Children.OfType<PlayingElevenRow>()
            .Where(row => row.IsVisible)
            .Select(row =>
                SampleSquad.Players.Single(player => row.FindDeep<Label>(label => label.Text == player.Name) != null)
            );

    /// <summary>The best batsman has 48.5 stars, but only 43.2 of them in his current form.</summary>
    [Fact]
    public void Stars_of_a_player_can_include_his_form_and_fitness()
    {
        driver.See("48.5");

        driver.Tap("Form and fitness");

        driver.See("43.2");
        driver.DontSee("48.5");
    }

    /// <summary>The side has 143 batting stars, but only 114 of them in its current form.</summary>
    [Fact]
    public void Stars_of_the_side_can_include_form_and_fitness()
    {
        Assert.Equal(143, LineupView.Batting.Stars);

        driver.Tap("Form and fitness");

        Assert.Equal(114, LineupView.Batting.Stars);
    }

    [Fact]
    public void Unchanged_lineup_closes_without_confirmation()
    {
        driver.See("Select 6 players");

        driver.Press(Key.Escape);

        driver.DontSee("Select 6 players");
    }

    [Fact]
    public void Closing_a_changed_lineup_asks_for_confirmation()
    {
        driver.Tap("Felix Okoro"); // removes him, so that 5 of the 6 places are taken

        driver.Press(Key.Escape);
        driver.See("You will lose your changes");
        driver.Tap("No");
        driver.See("5/6");

        driver.Press(Key.Escape);
        driver.Tap("Yes");
        driver.DontSee("5/6");
    }
}
