using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class DecisionsTests
{
    readonly Play play = new(new SampleMatch(roulette: false));

    Match Match => Client.match;
    MatchClient Client => (MatchClient)play.Screen.FindDeep<MatchView>()!.Controller!;

    [Fact]
    public void The_match_goes_as_the_manager_decides()
    {
        play.Tap("Heads");
        play.See("You won the toss");
        play.Tap("Bat");
        play.Tap("Quill");
        play.Tap("Mehra");
        play.Tap("Attack");
        play.Tap("Attack this over");
        play.Until(() => Match.events.Any(step => step.IsBall()));

        Assert.True(Match.first_innings.is_home_team);
        var openers = Match.getCurrentlyBattingPlayersMatchBattingRecords();
        Assert.Equal("Tobias Quill", openers.Single(record => record.batting_position == 1).player_name);
        Assert.All(openers, record => Assert.Equal(Aggression.Aggressive, record.aggression_level));
    }

    [Fact]
    public void Between_two_balls_he_can_change_his_mind_and_keeps_it_when_a_wicket_falls()
    {
        play.Until(() => Match.events.Any(step => step.IsBall()), 120);
        bool bats = Match.getCurrentInnings().is_home_team;
        play.Tap("Attack");

        Assert.Equal(Aggression.Aggressive, Client.AggressionLevel);
        float level = bats ? Match.getOnstrikeBatsmanBattingRecord()!.aggression_level : Match.getCurrentlyBowlingPlayersMatchBowlingRecords()!.aggression_level;
        Assert.Equal(Aggression.Aggressive, level);
        var answer = Prompts.Unasked(Client, new() { event_type = "SELECT_AGGRESSION" })!;
        Assert.Equal(Aggression.Aggressive, answer.getFloat(bats ? "batsman_1_aggression" : "bowler_aggression", -1));
    }

    [Fact]
    public void Who_lets_the_time_pass_gets_what_is_proposed()
    {
        play.Until(() => Match.events.Any(step => step.IsBall()), 120);
        Assert.Equal(2, Match.getCurrentlyBattingPlayersMatchBattingRecords().Count);
        Assert.NotNull(Match.getCurrentlyBowlingPlayersMatchBowlingRecords());
    }

    [Fact]
    public void Whoever_is_chosen_plays()
    {
        var chosen = new List<int>();
        PlayersPanel? asked = null;
        play.Until(() => play.Screen.FindDeep<MatchView>() != null);
        for (int seconds = 0; Match.winner_team_id == 0; seconds++)
        {
            Assert.True(seconds < 1500, "The match stands still");
            play.Wait(1);
            if (play.Screen.FindDeep<PlayersPanel>() is not { } panel || panel == asked) continue;
            asked = panel;
            // those whom nobody would have proposed
            foreach (var tile in panel.All().OfType<PlayerTile>().Reverse().Take(Match.getCurrentInnings() is { is_home_team: true, total_balls: 0 } ? 2 : 1).ToArray())
            {
                chosen.Add(tile.Player.id);
                play.Screen.Guarded(tile.Press);
            }
        }

        var came = Match.events.Where(step => step.event_type == (Innings(step).is_home_team ? "new_batsman" : "new_bowler"))
            .Select(step => step.event_type == "new_bowler" ? step.bowler_id : step.batsman_id);
        Assert.Equal(chosen, came);
        Assert.True(chosen.Count >= 7);

        MatchInning Innings(MatchEvent step) => step.inning == 2 ? Match.second_innings : Match.first_innings;
    }
}
