using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the ladder of short matches as a new manager sees it.</summary>
public sealed class FirstLadderMatchesTests : ClubTests
{
    public FirstLadderMatchesTests() => GoToLadder();

    FiveOverLadderView Ladder => Game.FindDeep<FiveOverLadderView>(view => view.IsVisible)!;

    /// <summary>The names on the opponents' cards.</summary>
    string[] Offered =>
        [.. Ladder.Opponents.Select(card => card.FindDeep<Label>(label => label.Text.Contains(' '))!.Text)];

    void GoToLadder()
    {
        Go(new ToFiveOverLadder());
        Driver.See("New opponents");
        Driver.Wait(.6);
    }

    [Fact]
    public void Ladder_offers_the_same_opponents_until_the_manager_asks_for_new_ones()
    {
        var first = Offered;
        Assert.Equal(3, first.Length);
        Go(new ToHome());
        GoToLadder();
        Assert.Equal(first, Offered);

        Driver.Tap("New opponents");
        Driver.WaitUntil(() => !Offered.SequenceEqual(first));
        Driver.See("points to Bronze I");
        var others = Offered;
        Go(new ToHome());
        GoToLadder();
        Assert.Equal(others, Offered);
    }

    /// <summary>
    /// A new manager's first matches on the ladder are chases, which are played by eleven instead of six.
    /// </summary>
    [Theory]
    [InlineData(6), InlineData(11)]
    public void Ladder_lineup_is_saved_for_six_and_for_eleven_players(int size)
    {
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Chases = size == 11 ? 0 : 2);
        var own = Lineup();
        Driver.Tap(own.Slots.First());
        Driver.See($"{size - 1}/{size}");
        for (int shown = 0; shown < size; shown += 6)
        {
            Driver.Drag(new(360, 950), new(360, 350));
            Driver.Wait(1);
        }
        Driver.Tap(own.Squad[size]!);
        Driver.See($"{size}/{size}");
        string[] chosen = Names(own);
        Driver.Tap("Save");
        Driver.See("Changes saved!");
        Assert.Equal(chosen.Order(), Names(Lineup()).Order());

        FiveOverLineupView Lineup()
        {
            Driver.Tap("Line-up");
            Driver.See($"Select {size} players");
            Driver.Wait(.5);
            return Game.FindDeep<FiveOverLineupView>()!;
        }

        static string[] Names(FiveOverLineupView lineup) =>
            [.. lineup.Slots.Select(slot => slot.FindDeep<Label>()!.Text)];
    }

    [Fact]
    public void Ladder_leads_from_a_completed_daily_goal_to_its_reward()
    {
        ChangeWorld(() => World.Actions.Record(Manager, Vantrel.Server.Actions.Run, 60));
        GoToLadder();
        Driver.Tap("Collect");
        Driver.See("Daily goals");
        Driver.Tap("Collect");
        Driver.WaitUntil(() => Manager.Goals.Points > 0);
        Driver.Press(Stage.Key.Escape);
        Driver.See("Next goal in");
    }

    [Fact]
    public void Ladder_match_for_a_coach_card_needs_room_in_the_inventory()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).FiveOvers.Wins = Vantrel.Server.Ladder.QuestWins;
            while (!World.CoachCards.IsFull(Manager))
                World.CoachCards.Draw(Manager, level: 1);
        });
        GoToLadder();
        Driver.See("a coach card for each");
        Driver.Tap(Ladder.MainOpponent!.PlayButton);
        Driver.See("Inventory limit reached!");
        Driver.Tap("Let's Go!");
        Driver.See("Personal coach");
        Go(new ToHome());
        Driver.See("Each win earns a coach card");
    }

    [Fact]
    public void Ladder_match_that_failed_to_start_can_be_started_again()
    {
        StopServer();
        Driver.Tap(Ladder.MainOpponent!.PlayButton);
        Driver.Tap("OK");
        Driver.DontSee("VS");

        StartServer();
        Driver.Tap(Ladder.MainOpponent!.PlayButton);
        Driver.See("VS");
        Driver.WaitUntil(() => Game.Match != null);
    }

    [Fact]
    public void Ladder_page_can_be_reloaded_when_the_server_is_back()
    {
        StopServer();
        Go(new ToFiveOverLadder());
        Driver.See("This can't be loaded right now");
        StartServer();
        Driver.Tap("Try again");
        Driver.See("New opponents");
    }

    [Fact]
    public void Ladder_shows_the_managers_place_after_a_match_even_if_unchanged()
    {
        Go(new ToFiveOverLadder(MatchId: 1));
        Driver.See("Ranking in this group");
        Driver.Wait(3);
        Driver.See("Ranking in this group");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Ladder_rankings_close_after_a_climb_unless_the_manager_switches_tabs(bool switchesTab)
    {
        var own = new Team
        {
            User = new() { Id = Game.Manager.UserId, UserName = "Climber" },
        };
        Go(
            new ToFiveOverLadderDetails(
                FiveOverLadderTab.Leaderboard,
                100,
                new()
                {
                    FirstListedRank = 41,
                    PlacesClimbed = 3,
                    LeaderboardTeams = [own, new()],
                }
            )
        );
        Driver.See("44");
        if (switchesTab)
            Driver.Tap("Rewards");
        Driver.Wait(4);
        Assert.Equal(switchesTab, Driver.Shows("The ladder"));
    }

    [Theory]
    [InlineData("Rankings")]
    [InlineData("Rewards")]
    [InlineData("Matches")]
    public void Ladder_tier_leads_to_rankings_rewards_and_past_matches(string tab)
    {
        Driver.Tap(Ladder.Tier);
        Driver.See("The ladder");
        Driver.Wait(.5);
        Driver.Tap(tab);
        Driver.See(
            tab switch
            {
                "Rankings" => Game.Manager.UserName,
                "Rewards" => "Iron III",
                _ => "No matches!",
            }
        );
        Driver.Press(Key.Escape);
        Driver.DontSee("The ladder");
    }
}
