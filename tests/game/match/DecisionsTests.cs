/*
 * Plays sample matches through the screen and checks that what is tapped or pressed reaches the
 * match's own records and the answers to its prompts. The test framework creates a new instance,
 * and so a new `play`, for each test. Tests wait for a text or a state before they act, because a
 * prompt can only be answered once it is shown. Some prompts are deliberately left unanswered, to
 * check what happens when the manager says nothing.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class DecisionsTests
{
    Play play = new(new SampleMatch(roulette: false));

    /// <summary>
    /// Looked up through `play` at each use, so it follows when a test assigns another `play`.
    /// </summary>
    Match Match => Client.match;
    MatchClient Client => play.Match();

    [Fact]
    public void The_match_goes_as_the_manager_decides()
    {
        play.Tap("Heads");
        play.See("You have won the toss");
        play.Tap("Bat");
        play.Tap("Quill");
        play.Tap("Mehra");
        play.Tap("Attack");
        play.Tap("Powerplay");
        play.See("7.7 stars against");
        play.Tap("Attack this over");
        play.Until(() => Match.events.Any(step => step.IsBall()));

        Assert.True(Match.first_innings.powerplay_start);
        Assert.True(Match.first_innings.is_home_team);
        var openers = Match.getCurrentlyBattingPlayersMatchBattingRecords();
        // Quill was tapped before Mehra, so he must open in position 1; the order of the taps is
        // part of the check.
        Assert.Equal("Tobias Quill", openers.Single(record => record.batting_position == 1).player_name);
        Assert.All(openers, record => Assert.Equal(Aggression.Aggressive, record.aggression_level));
    }

    [Fact]
    public void Between_two_balls_he_can_change_his_mind_and_keeps_it_when_a_wicket_falls()
    {
        play.Until(() => Match.events.Any(step => step.IsBall()), 120);
        // No toss or choice was answered here, so either side may be batting. This decides whether
        // the level is looked for on the striker or on the bowler.
        bool bats = Match.getCurrentInnings().is_home_team;
        play.Tap("Attack");

        Assert.Equal(Aggression.Aggressive, Client.AggressionLevel);
        float level = bats ? Match.getOnstrikeBatsmanBattingRecord()!.aggression_level : Match.getCurrentlyBowlingPlayersMatchBowlingRecords()!.aggression_level;
        Assert.Equal(Aggression.Aggressive, level);
        var answer = Prompts.Unasked(Client, new() { event_type = "SELECT_AGGRESSION" })!;
        // The fallback of -1 makes a missing key fail the comparison.
        Assert.Equal(Aggression.Aggressive, answer.getFloat(bats ? "batsman_1_aggression" : "bowler_aggression", -1));
    }

    [Fact]
    public void A_first_match_waits_for_its_manager_and_can_be_left()
    {
        var page = SampleMatch.Page();
        // Has to be set before the match is built from the page. With no completed matches, the
        // toss is still being asked after a wait of 60.
        page.count_of_completed_f5_pool_matches = 0;
        play = new(new SampleMatch(roulette: false) { Data = page });
        play.See("Call the toss");
        play.Wait(60);
        play.See("Call the toss");
        play.Press(Key.Escape);
        play.Tap("Yes");
        play.Until(() => play.Screen.FindDeep<MatchView>() == null);
    }

    [Fact]
    public void Keys_are_enough()
    {
        play.See("Call the toss");
        Choose();
        play.See("What will you do first?");
        Choose();
        play.See("Tap to select openers");
        Choose();
        Choose();
        play.See("this over");
        play.Press(Key.Enter);
        play.Until(() => Match.events.Any(step => step.IsBall()));
        // The second question is only put to the manager after the toss, so this shows that Tab
        // and Enter picked batting.
        Assert.True(Match.first_innings.is_home_team);

        void Choose()
        {
            play.Press(Key.Tab);
            play.Press(Key.Enter);
        }
    }

    [Fact]
    public void A_decision_ends_the_pause()
    {
        play.See("Call the toss");
        play.Wait(1);
        play.Tap(play.Screen.FindDeep<MatchButtons>()!.PauseButton);
        Assert.Equal(0, play.Screen.Time.Scale);
        // Nothing releases the pause button. The answer alone must get the match to its next
        // question.
        play.Tap("Heads");
        play.See("What will you do first?");
    }

    [Fact]
    public async Task The_team_is_complete_when_it_is_confirmed_and_offered_again()
    {
        play.See("Call the toss");
        var all = Match.home_team_players.ConvertAll(player => player.id);
        // Leaves out the sixth and last player, so "Done" is refused with "Add 1 Player(s)" until
        // he is tapped and 5 + 1 = 6 are selected.
        var answer = Ask(all[..5]);
        play.Tap("Done");
        play.See("Add 1 Player(s)");
        play.ScrollTo(Match.home_team_players[5].name);
        play.Tap(Match.home_team_players[5].name);
        play.See("Selected: 6");
        play.Tap("Done");
        play.Until(() => answer.IsCompleted);
        Assert.Equal(all, (await answer)!.getIntList("plaxing_xi_player_ids"));

        // who lets the time pass gets what is proposed, whatever was offered
        answer = Ask(all[1..]);
        play.See("Selected: 6");
        play.Until(() => answer.IsCompleted, 12);
        Assert.Equal(all[1..], (await answer)!.getIntList("plaxing_xi_player_ids"));

        // Hands back the pending task instead of awaiting it, so that the test can tap while the
        // question is open. The callbacks must run before `Guarded` returns, or the task would
        // still be null.
        Task<Bundle?> Ask(List<int> proposed)
        {
            Task<Bundle?> answer = null!;
            play.Screen.Guarded(() => Client.Page.Run(() => answer = Client.Ask(new()
            {
                event_type = "PLAYING_11_SELECTION", time_allocated = 10, default_choice_data = Bundle.createFromOneIntList("default_player_ids", proposed),
            })));
            return answer;
        }
    }

    [Fact]
    public void Whoever_is_chosen_plays()
    {
        var chosen = new List<int>();
        PlayersPanel? asked = null;
        play.Until(() => play.Screen.FindDeep<MatchView>() != null);
        // A winner id of 0 means that the match is undecided. The loop looks for a panel after
        // each wait of 1, and gives up at 1500 rounds.
        for (int seconds = 0; Match.winner_team_id == 0; seconds++)
        {
            Assert.True(seconds < 1500, "The match stands still");
            play.Wait(1);
            // A panel can still be on the screen in the next round; remembering it keeps the test
            // from choosing twice.
            if (play.Screen.FindDeep<PlayersPanel>() is not { } panel || panel == asked) continue;
            asked = panel;
            // those whom nobody would have proposed
            foreach (var tile in panel.All().OfType<PlayerTile>().Reverse().Take(Match.getCurrentInnings() is { is_home_team: true, total_balls: 0 } ? 2 : 1).ToArray())
            {
                chosen.Add(tile.Player.id);
                play.Screen.Guarded(tile.Press);
            }
        }

        // Keeps just the manager's own arrivals: batsmen in the home innings, bowlers in the
        // other. They must match the choices in order, too.
        var came = Match.events.Where(step => step.event_type == (Innings(step).is_home_team ? "new_batsman" : "new_bowler"))
            .Select(step => step.event_type == "new_bowler" ? step.bowler_id : step.batsman_id);
        Assert.Equal(chosen, came);
        // Keeps the comparison from passing with few choices or none.
        Assert.True(chosen.Count >= 7);

        MatchInning Innings(MatchEvent step) => step.inning == 2 ? Match.second_innings : Match.first_innings;
    }
}
