/*
 * Drives the match from tick, which handles waiting inputs, counts down the awaited event and
 * moves on with no decision when its time is up. Play asks for the team and the toss, then leaves
 * the innings to the inherited PlayInnings, which the overrides supply with steps. Code after a
 * yield runs once the match goes on, so it reads Decision there and must cope with null. Answers
 * are checked before use, and a default replaces what doesn't pass. The sector stored by
 * PrepareBall for each ball is the one ChooseFieldSegment reads.
 */
namespace Vantrel.Core;

/// <summary>
/// The five-over match of the new gameplay: the manager aims every ball that he faces at a sector of the field, and his
/// bowler's at cells of the pitch. It has a clock, which <see cref="tick"/> moves on by a second: an event that isn't
/// answered in its time goes on by itself.
/// </summary>
public sealed class PhotonCaptModeServer : CaptModeServer
{
    const int SecondsToDecide = 90, SecondsOfTheOpponent = 2, SecondsOfABall = 5;

    readonly NewGamePlaySimulationMatchEngine match_engine;
    /// <summary>
    /// The event that seconds_left belongs to; a different awaited event restarts the countdown.
    /// </summary>
    MatchEvent? timed;
    int seconds_left;

    PhotonCaptModeServer(Match match, MatchContext context) : base(match, context) => match_engine = new(dice);

    public static PhotonCaptModeServer Setup(Match match, MatchContext context) => new(match, context);

    /// <summary>A second has passed.</summary>
    public void tick()
    {
        // Inputs come first, so an answer that arrives in the last second still counts before the
        // time runs out.
        processInputs();
        if (Awaited == null) return;
        if (Awaited != timed)
        {
            timed = Awaited;
            seconds_left = timed.IsBall() ? SecondsOfABall : timed.time_allocated;
        }
        // Compares before it subtracts, so an event with 2 seconds goes on at its third tick, and
        // one with 0 at its first.
        if (seconds_left-- == 0) GoOn(null);
    }

    int SecondsFor(bool user_decides) => user_decides ? SecondsToDecide : SecondsOfTheOpponent;

    protected override IEnumerable<MatchEvent> Play()
    {
        var best = match.getHomeTeamPlayerIdsSortedBySkillIndexForPlayingXiSelection();
        yield return Ask("PLAYING_11_SELECTION", SecondsToDecide, Bundle.createFromOneIntList("default_player_ids", best));
        // The selection is checked against the dictionary of the user's players, so this has to
        // happen before the next call removes those left out.
        match.playing_xi_ids = SelectedTeam(best);
        match.removeNonPlayingElevenPlayeridsFromUsersIdModelDictionary();

        foreach (var step in Toss()) yield return step;
        foreach (var step in PlayInnings()) yield return step;
    }

    List<int> SelectedTeam(List<int> proposed)
    {
        // Repeated ids and ids that aren't the user's are dropped first. Without a decision the
        // whole chain yields null.
        var selected = Decision?.getIntList("plaxing_xi_player_ids").Distinct()
            .Where(match.user_player_id_model_dictionary.ContainsKey).ToList();
        // The selection counts only if it is still as long as the proposal; eleven ids with one
        // repeated leave ten, and the proposed eleven play. Null fails the comparison as well.
        return selected?.Count == proposed.Count ? selected : proposed;
    }

    IEnumerable<MatchEvent> Toss()
    {
        int proposed_call = dice.Between(0, 2);
        yield return Ask("TOSS_SELECTION", 2, new()
        {
            int_vals = { ["default_toss_preference"] = proposed_call, ["team_id"] = match.home_team_id },
        });

        int coin = dice.Between(0, 2);
        bool user_won = coin == (Decision?.getInt("toss_choice", proposed_call) ?? proposed_call);
        int winner = user_won ? match.home_team_id : match.away_team_id;
        yield return Ask("TOSS_COIN_FLIP_ANIMATION", 3, new()
        {
            int_vals =
            {
                ["toss_winner_team_id"] = winner, ["generated_toss"] = coin, ["toss_called_by_team_id"] = match.home_team_id,
            },
        });

        yield return Ask("INNING_SELECTION", 10, new()
        {
            string_vals = { ["default_innings_preference"] = "BATTING" },
            int_vals = { ["team_id"] = winner },
        });
        // An opponent who wins always bats. A user who wins bats too, unless he answers BOWLING;
        // no answer means batting.
        bool winner_bats = !user_won || Decision?.getString("inning_choice", "BATTING") != "BOWLING";
        // Turns the winner's choice into the home team's: if the user won and bowls, false == true
        // gives false, and if he lost, true == false gives false as well.
        match.initializeFirstInnings(is_home_team_batting_first: winner_bats == user_won);
    }

    protected override MatchEvent StartInnings(string last_innings_commentary)
    {
        var start = Ask("PRE_INNINGS", 2, new()
        {
            int_vals =
            {
                ["batting_team_id"] = Innings.batting_team_id,
                ["bowling_team_id"] = match.getOtherTeamId(Innings.batting_team_id),
            },
        });
        start.commentary = last_innings_commentary;
        return start;
    }

    protected override IEnumerable<MatchEvent> ChooseBowler()
    {
        // Only marks the powerplay as taken; PrepareBall starts it when the over begins.
        if (!UserBats && match.checkIfPowerPlayCanBeTaken() && dice.Chance(0.5f)) Innings.has_taken_powerplay = true;

        int best = match.getBestBowlerOutOfTheEligibleOnes().FirstOrDefault(-1);
        var cells = match.getDefaultPitchGridList();
        yield return Ask("BOWLER_SELECTION", SecondsFor(user_decides: !UserBats), new()
        {
            int_vals = { ["team_id"] = match.getOtherTeamId(Innings.batting_team_id), ["default_player_ids"] = best },
            int_list_vals = { ["default_pitch_grid_list"] = cells },
            bool_vals = { ["has_taken_powerplay"] = Innings.has_taken_powerplay },
        });

        // When the manager bats, the opponent's bowler is chosen by the defaults, whatever the
        // answer contains.
        var decision = UserBats ? null : Decision;
        // The cells are taken as a whole or not at all: anything but six values from 0 to 8 leaves
        // the default list in place.
        if (decision?.getIntList("selected_pitch_grid_list") is { Count: 6 } selected
            && selected.TrueForAll(cell => cell is >= 0 and <= 8)) cells = selected;
        match.initializeBowlerBowlingRecords(decision?.getInt("selected_player_id", best) ?? best, cells);
        PlaceFielders(decision);
        yield return buildEvent("new_bowler", 2);
    }

    /// <summary>The manager's choice has the player's id under the number of each position, written as text.</summary>
    void PlaceFielders(Bundle? decision)
    {
        // Changes the match's own field in place, so the previous over's positions must be cleared
        // first.
        var field = match.getFieldingInformation();
        field.Clear();
        // A position that is missing from the answer reads as -1 and stays empty. Since the field
        // is keyed by player, one named for positions 2 and 5 ends up only at 5.
        for (int position = 1; position <= Match.last_position; position++)
            if (decision?.getInt($"{position}", -1) is { } player_id and not -1) field[player_id] = position;
        // The default field comes in only if no position was filled; a partial choice is kept as
        // it is.
        if (field.Count == 0) match.setDefaultFieldingData(dice);
    }

    protected override IEnumerable<MatchEvent> ChooseBatsmen()
    {
        if (Innings.total_balls == 0)
        {
            var best = match.getTopTwoBatsmanForOpenersSelection();
            yield return Ask("OPENERS_SELECTION", SecondsFor(UserBats), new()
            {
                int_vals = { ["team_id"] = Innings.batting_team_id },
                int_list_vals = { ["default_player_ids"] = best },
            });
            match.initializeOpenerBattingRecords(SelectedBatsmen(best));
            yield return ShowBatsman(match.getOnstrikeBatsmanBattingRecord()!, 2);
            yield return ShowBatsman(match.getOffstrikeBatsmanBattingRecord()!, 2);
        }
        else
        {
            var best = match.getNextBestAvailableBatsman();
            // The proposal is a single id here, -1 if nobody is left, whereas the openers'
            // question carries a list under the same key.
            yield return Ask("NEXT_BATSMAN_SELECTION", SecondsFor(UserBats), new()
            {
                int_vals = { ["team_id"] = Innings.batting_team_id, ["default_player_ids"] = best.FirstOrDefault(-1) },
            });
            match.initializeUserTeamsBattingRecord(SelectedBatsmen(best).FirstOrDefault(-1));
            yield return ShowBatsman(NewestBatsman, 2);
        }
    }

    /// <summary>
    /// While the opponent bats, or if the selection is empty, the proposal stands.
    /// </summary>
    List<int> SelectedBatsmen(List<int> proposed) =>
        UserBats && Decision?.getIntList("selected_player_ids") is { Count: > 0 } selected ? selected : proposed;

    protected override IEnumerable<MatchEvent> PrepareBall(bool over_starts, bool batsman_is_new)
    {
        var innings = Innings;
        // Drawn for both teams: it is the manager's default and the opponent's actual aim.
        int sector = match.getDefaultSectorIndex(dice);
        if (UserBats)
        {
            yield return Ask("BATSMAN_FIELD_SEGMENT_SELECTION", SecondsToDecide, new()
            {
                int_vals = { ["default_segment_index"] = sector, ["team_id"] = innings.batting_team_id },
                bool_vals =
                {
                    ["show_powerplay_button"] = match.checkIfPowerPlayCanBeTaken(),
                    ["has_taken_powerplay_already"] = innings.has_taken_powerplay,
                },
            });
            // Sectors run from 0 to 5; a value outside that range, or no answer, keeps the
            // default.
            if (Decision?.getInt("selcted_sector_id", sector) is { } selected and >= 0 and <= 5) sector = selected;
            // Without the key the earlier mark stays, so a powerplay requested on one ball isn't
            // lost on the next.
            if (match.checkIfPowerPlayCanBeTaken() && Decision != null)
                innings.has_taken_powerplay = Decision.getBool("has_selected_powerplay", innings.has_taken_powerplay);
        }
        // Has to be added before the ball is played, because ChooseFieldSegment takes the last
        // entry as its direction.
        match.getCurrentlyBowlingPlayersMatchBowlingRecords()!.batsman_selected_sectors_list.Add(sector);

        // A powerplay requested within an over goes no further than its mark here and waits for
        // the next over to start.
        if (!over_starts) yield break;
        if (match.checkIfPowerPlayCanBeTaken() && (innings.has_taken_powerplay || IsLastOver))
        {
            StartPowerplay();
            // The opponent's field is laid out again once the powerplay has started; the manager's
            // own placement is left alone.
            if (UserBats) match.setDefaultFieldingData(dice);
        }
        yield return Ask("pre_over", 2, Bundle.createFromOneBool("has_taken_powerplay", innings.powerplay_start));
    }

    protected override int DecideBall() => match_engine.getEventOutCome(match);

    /// <summary>The ball goes where the batsman aimed.</summary>
    protected override int ChooseFieldSegment(int outcome) =>
        match.getCurrentlyBowlingPlayersMatchBowlingRecords()!.batsman_selected_sectors_list[^1];
}
