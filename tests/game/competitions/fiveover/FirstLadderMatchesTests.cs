using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the ladder of short matches as a new manager sees it.</summary>
public sealed class FirstLadderMatchesTests : ClubTests
{
    FiveOverLadderView LadderView => Game.FindDeep<FiveOverLadderView>(view => view.IsVisible)!;

    void OpenLadder()
    {
        Go(new ToFiveOverLadder());
        Driver.See("New opponents");
        Driver.Wait(.6);
    }

    /// <summary>The names of the managers or clubs on the cards, which all consist of two words.</summary>
    string[] ReadOpponents() =>
        [.. LadderView.Opponents.Select(card => card.FindDeep<Label>(label => label.Text.Contains(' '))!.Text)];

    /// <summary>The ladder is a competition of short matches, for which the manager chooses the opponents.</summary>
    [Fact]
    public void Ladder_offers_the_same_three_opponents_on_the_next_visit()
    {
        OpenLadder();
        string[] opponents = ReadOpponents();
        Assert.Equal(3, opponents.Length);

        Go(new ToHome());
        OpenLadder();

        Assert.Equal(opponents, ReadOpponents());
    }

    [Fact]
    public void Ladder_offers_other_opponents_on_request_and_keeps_them()
    {
        OpenLadder();
        string[] firstOpponents = ReadOpponents();

        Driver.Tap("New opponents");
        Driver.WaitUntil(() => !ReadOpponents().SequenceEqual(firstOpponents));
        string[] newOpponents = ReadOpponents();

        Go(new ToHome());
        OpenLadder();
        Assert.Equal(newOpponents, ReadOpponents());
    }

    /// <summary>Managers earn points in matches, and so climb from tier to tier.</summary>
    [Fact]
    public void Ladder_shows_the_points_missing_for_the_next_tier()
    {
        OpenLadder();

        Driver.See("points to Bronze I");
    }

    /// <summary>All later matches on the ladder have five overs, as its name says.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Ladder_announces_that_the_first_two_matches_are_longer(int playedMatches, bool isLonger)
    {
        SetPlayedMatches(playedMatches);

        OpenLadder();

        Assert.Equal(isLonger, Driver.Shows("Your first two matches last 20 overs"));
    }

    FiveOverLineupView OpenLineup(int size)
    {
        OpenLadder();
        Driver.Tap("Line-up");
        Driver.See($"Select {size} players");
        Driver.Settle();
        return Game.FindDeep<FiveOverLineupView>()!;
    }

    /// <summary>Swipes down the list of the squad until this many players are out of view, or almost.</summary>
    void ScrollBy(int players)
    {
        const int PlayersPerSwipe = 6;
        for (int passed = 0; passed < players; passed += PlayersPerSwipe)
        {
            Driver.Drag(new(360, 950), new(360, 350));
            Driver.Settle();
        }
    }

    static IEnumerable<string> ReadPlayers(FiveOverLineupView lineup) =>
        lineup.Slots.Select(slot => slot.FindDeep<Label>()!.Text).Order();

    /// <summary>Removes the first proposed player, and adds one who wasn't proposed.</summary>
    void ReplaceFirstPlayer(FiveOverLineupView lineup, int size)
    {
        Driver.Tap(lineup.Slots.First());
        Driver.See($"{size - 1}/{size}");
        // the list of the squad begins with the proposed players
        ScrollBy(players: size);
        var firstPlayerOutside = lineup.Squad[size]!;
        Driver.Tap(firstPlayerOutside);
        Driver.See($"{size}/{size}");
    }

    /// <summary>
    /// A new manager's first two matches on the ladder are played by eleven a side, and the others by six.
    /// </summary>
    [Theory]
    [InlineData(0, 11)]
    [InlineData(2, 6)]
    public void Ladder_lineup_is_saved_for_six_and_for_eleven_players(int playedMatches, int size)
    {
        SetPlayedMatches(playedMatches);
        var lineup = OpenLineup(size);
        ReplaceFirstPlayer(lineup, size);
        string[] chosenPlayers = [.. ReadPlayers(lineup)];

        Driver.Tap("Save");
        Driver.See("Changes saved!");

        Assert.Equal(chosenPlayers, ReadPlayers(OpenLineup(size)));
    }

    /// <summary>Sets how many of a new manager's first matches, which are chases, have been played.</summary>
    void SetPlayedMatches(int count) => ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Chases = count);

    /// <summary>The ladder's page shows the next of the daily goals, the first of which is to score 60 runs.</summary>
    [Fact]
    public void Ladder_collects_a_completed_daily_goal_with_one_press()
    {
        ScoreRuns(60);
        OpenLadder();

        Driver.Tap("Collect");
        Driver.See("Daily goals"); // the page with the rewards
        Driver.WaitUntil(() => Manager.Goals.Points > 0);

        Driver.Press(Key.Escape);
        Driver.See("Next goal in"); // on the ladder's page, in place of the completed goal
    }

    void ScoreRuns(int runs) => ChangeWorld(() => World.Actions.Record(Manager, Actions.Run, runs));

    /// <summary>Every win on the ladder now earns a coach card, but the manager has no room for another one.</summary>
    void FillCardInventory() =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).FiveOvers.Wins = Ladder.QuestWins;
            while (!World.CoachCards.IsFull(Manager))
                World.CoachCards.Draw(Manager, level: 1);
        });

    /// <summary>The next win earns a coach card, but the manager has as many as they can keep.</summary>
    [Fact]
    public void Ladder_match_for_a_coach_card_needs_room_in_the_inventory()
    {
        FillCardInventory();
        OpenLadder();
        Driver.See("A coach card for each");

        Driver.Tap(LadderView.MainOpponent!.PlayButton);

        Driver.See("Inventory limit reached!");
        Driver.Tap("Let's Go!"); // to the coach, where the cards can be used
        Driver.See("Personal coach");
    }

    [Fact]
    public void Home_page_says_that_wins_on_the_ladder_earn_coach_cards()
    {
        FillCardInventory();

        Go(new ToHome());

        Driver.See("Each win earns a coach card");
    }

    [Fact]
    public void Ladder_match_that_failed_to_start_can_be_started_again()
    {
        OpenLadder();
        StopServer();
        Driver.Tap(LadderView.MainOpponent!.PlayButton);
        Driver.Tap("OK");
        Driver.DontSee("VS");

        StartServer();
        Driver.Tap(LadderView.MainOpponent!.PlayButton);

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

    /// <summary>After a match, the ladder shows a ranking, which closes by itself if the manager has climbed.</summary>
    [Fact]
    public void Ladder_ranking_stays_open_after_a_match_without_a_climb()
    {
        Go(new ToFiveOverLadder(MatchWithoutClimb));
        Driver.See("Ranking in this group");

        Driver.Wait(SecondsUntilRankingCloses);

        Assert.True(Driver.Shows("Ranking in this group"));
    }

    /// <summary>The ID of a match that doesn't exist, so it hasn't changed the manager's place.</summary>
    const int MatchWithoutClimb = 1;

    /// <summary>The time after which a ranking has closed by itself if the manager has climbed.</summary>
    const int SecondsUntilRankingCloses = 4;

    /// <summary>Opens the rankings after a won match. They show how the manager climbs from place 44 to 41.</summary>
    void OpenRankingsAfterClimb()
    {
        var ownTeam = new Team
        {
            User = new() { Id = Game.Manager.UserId, UserName = "Climber" },
        };
        var ranking = new LadderLeaderboardData
        {
            FirstListedRank = 41,
            PlacesClimbed = 3,
            LeaderboardTeams = [ownTeam, new()],
        };
        OpenLadder();
        Go(new ToFiveOverLadderDetails(FiveOverLadderTab.Leaderboard, RankingPoints: 100, ranking));
        Driver.See("44");
    }

    [Fact]
    public void Ladder_rankings_close_by_themselves_after_a_climb()
    {
        OpenRankingsAfterClimb();

        Driver.Wait(SecondsUntilRankingCloses);

        Assert.False(Driver.Shows("The ladder"));
    }

    [Fact]
    public void Ladder_rankings_stay_open_after_a_climb_if_the_manager_switches_tabs()
    {
        OpenRankingsAfterClimb();

        Driver.Tap("Rewards");
        Driver.Wait(SecondsUntilRankingCloses);

        Assert.True(Driver.Shows("The ladder"));
    }

    /// <summary>Opens the popup about the ladder by pressing the manager's tier.</summary>
    void OpenLadderPopup()
    {
        OpenLadder();
        Driver.Tap(LadderView.Tier);
        Driver.See("The ladder");
        Driver.Settle();
    }

    [Theory]
    [InlineData("Rewards", "Iron III")]
    [InlineData("Matches", "No matches!")]
    public void Ladder_tier_leads_to_rewards_and_past_matches(string tab, string contents)
    {
        OpenLadderPopup();

        Driver.Tap(tab);

        Driver.See(contents);
    }

    [Fact]
    public void Ladder_tier_leads_to_the_managers_place_in_the_rankings()
    {
        OpenLadderPopup();

        Driver.Tap("Rankings");

        Driver.See(Game.Manager.UserName);
    }

    [Fact]
    public void Escape_closes_the_rankings_of_the_ladder()
    {
        OpenLadderPopup();
        Driver.Tap("Rankings");
        Driver.See(Game.Manager.UserName);

        Driver.Press(Key.Escape);

        Driver.DontSee("The ladder");
    }
}
