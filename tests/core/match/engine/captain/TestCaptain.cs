namespace Vantrel.Core.Tests;

/// <summary>
/// Plays a match in place of the manager: takes every event, and answers those that ask for a decision.
/// </summary>
static class TestCaptain
{
    public static MatchContext CreateContext(ulong seed) => new() { Dice = new Dice(seed) };

    /// <summary>
    /// Plays the match through to the end. An event for which <paramref name="decide"/> returns null gets its default
    /// answer.
    /// </summary>
    public static void Play(this CaptainedMatchFlow flow, Func<MatchEvent, NamedValues?>? decide = null)
    {
        while (flow.TakeNextEvent() is { } step)
        {
            flow.ResolveBall(step, null);
            if (step.IsBall())
                flow.ApplyEvent(step);
            flow.Answer(step.Id, decide?.Invoke(step));
        }
        Assert.True(flow.HasEnded, "The match has stopped before its end");
    }

    /// <summary>The types of the match's events, in order, separated by spaces.</summary>
    public static string ListEventTypes(this Match match) =>
        string.Join(' ', match.Events.Select(matchEvent => matchEvent.EventType));

    /// <summary>
    /// The results of all balls, separated by spaces: the runs, or W for a wicket. Each over ends with #.
    /// </summary>
    public static string ListBallResults(this Match match) =>
        string.Join(' ', match.Events.Select(matchEvent => matchEvent.GetSymbol()).OfType<string>());

    /// <summary>
    /// Returns a random answer, which may break the rules, for example by naming a player who isn't allowed to play.
    /// Null if the event isn't a question.
    /// </summary>
    public static NamedValues? RandomAnswer(MatchEvent question, Match match, Dice dice)
    {
        List<int> shuffledPlayers =
        [
            .. match.HomeTeamPlayers.Select(player => player.Id).OrderBy(_ => dice.NextSingle()),
        ];
        return question.EventType switch
        {
            "PLAYING_11_SELECTION" => NamedValues.CreateFromOneIntList(
                "plaxing_xi_player_ids",
                shuffledPlayers[..match.PlayersPerSide]
            ),
            "TOSS_SELECTION" => NamedValues.CreateFromOneInt("toss_choice", dice.Next(0, 2)),
            "INNING_SELECTION" => ChooseInnings(dice),
            "OPENERS_SELECTION" or "NEXT_BATSMAN_SELECTION" or "BOWLER_SELECTION" => ChoosePlayers(
                shuffledPlayers,
                dice
            ),
            "SELECT_AGGRESSION" => ChooseAggression(dice),
            "BATSMAN_FIELD_SEGMENT_SELECTION" => ChooseShot(dice),
            _ => null,
        };
    }

    // the names of these values are those that older games have stored, so the tests don't take them from the engine

    static NamedValues ChooseInnings(Dice dice) =>
        new()
        {
            BoolValues = { ["is_user_batting_first"] = dice.Chance(0.5f) },
            StringValues = { ["inning_choice"] = dice.Pick(["BATTING", "BOWLING"]) },
        };

    /// <summary>Chooses two batsmen or a bowler, for whom it also places two fielders and aims at the pitch.</summary>
    static NamedValues ChoosePlayers(List<int> players, Dice dice) =>
        new()
        {
            IntValues =
            {
                ["selected_player_id"] = players[0],
                ["3"] = players[3],
                ["26"] = players[4],
            },
            IntListValues =
            {
                ["selected_player_ids"] = players[..2],
                ["selected_pitch_grid_list"] = [.. Enumerable.Range(0, 6).Select(_ => dice.Next(0, 10))],
            },
        };

    static NamedValues ChooseAggression(Dice dice) =>
        new()
        {
            FloatValues =
            {
                ["batsman_1_aggression"] = dice.Next(0, 5),
                ["batsman_2_aggression"] = dice.Next(0, 5),
                ["bowler_aggression"] = dice.Next(0, 5),
            },
            BoolValues = { ["has_taken_powerplay"] = dice.Chance(0.3f) },
        };

    static NamedValues ChooseShot(Dice dice) =>
        new()
        {
            IntValues = { ["selcted_sector_id"] = dice.Next(0, 7) },
            BoolValues = { ["has_selected_powerplay"] = dice.Chance(0.3f) },
        };
}
