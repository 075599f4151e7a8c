namespace Vantrel.Core;

/// <summary>
/// A match between two clubs whose captains have left their orders. Nobody is asked anything on the way, so it is played
/// at once. The same dice give the same match, whether its events are kept or not.
/// </summary>
public sealed class MatchSimulation : MatchCourse
{
    const int OversOfAPowerplay = 5, Wide = 8;
    const float ShareOfWides = 0.03f;

    readonly TwentyOverMatchEngine match_engine;
    Fielding fielding = null!;
    int aggression;

    MatchSimulation(Match match, MatchContext context, bool is_told) : base(match, context, is_told) =>
        match_engine = new(dice);

    /// <summary>
    /// Plays the match to its result. Its events are for those who watch it later; a match that nobody will watch takes
    /// less time without them.
    /// </summary>
    public static void simulateWholeMatch(Match match, MatchContext context, bool keeps_events)
    {
        foreach (var match_event in simulateMatch(match, context, keeps_events))
            if (keeps_events) match.events.Add(match_event);
    }

    /// <summary>
    /// Plays the match as far as its events are asked for. The cards stand as they did after the last one, which is how
    /// a match that is still being shown looks.
    /// </summary>
    public static IEnumerable<MatchEvent> simulateMatch(Match match, MatchContext context, bool is_told = true)
    {
        var simulation = new MatchSimulation(match, context, is_told);
        var toss = simulation.Toss();
        match.Enter(toss);
        yield return toss;
        foreach (var match_event in simulation.PlayInnings())
        {
            match.Enter(match_event);
            yield return match_event;
        }
    }

    MatchOrder BattingOrder => Innings.is_home_team ? match.home_team_match_order : match.away_team_match_order;
    MatchOrder BowlingOrder => Innings.is_home_team ? match.away_team_match_order : match.home_team_match_order;

    MatchEvent Toss()
    {
        match.initializeLocalsimulationMatch(context);
        CompleteOrder(match.home_team_match_order, match.user_player_id_model_dictionary);
        CompleteOrder(match.away_team_match_order, match.opponent_player_id_model_dictionary);
        match.playing_xi_ids = match.home_team_match_order.batting_positions.ConvertAll(place => place.player_id);

        bool home_wins_toss = dice.Chance(0.5f);
        bool winner_bats = (home_wins_toss ? match.home_team_match_order : match.away_team_match_order).toss == 0;
        match.initializeFirstInnings(is_home_team_batting_first: home_wins_toss == winner_bats);
        string winner = home_wins_toss ? match.home_team_name : match.away_team_name;
        return buildEvent("toss", 0, $"{winner} won the toss and chose to {(winner_bats ? "bat" : "bowl")} first.");
    }

    /// <summary>Players who have left the club since the order was given are replaced by the best of the others.</summary>
    void CompleteOrder(MatchOrder order, Dictionary<int, Player> players)
    {
        var ids = order.batting_positions.OrderBy(place => place.position).Select(place => place.player_id)
            .Where(players.ContainsKey)
            .Union(players.Values.OrderByDescending(player => player.skill_index).Select(player => player.id))
            .Take(match.max_number_of_players);
        order.batting_positions = [.. ids.Select((id, i) => BattingPosition.create(i + 1, id))];
    }

    protected override MatchEvent StartInnings(string last_innings_commentary)
    {
        var innings = Innings;
        int position = 0;
        foreach (var batsman in innings.batting_score_card) batsman.batting_position = ++position;

        var players = innings.is_home_team ? match.opponent_player_id_model_dictionary : match.user_player_id_model_dictionary;
        var fielders = BowlingOrder.batting_positions.ConvertAll(place => players[place.player_id]);
        fielding = new(innings, fielders, BowlingOrder.wicket_keeper_id, dice);

        // whoever isn't in the plan may have to step in
        foreach (var player in fielders)
            if (innings.Bowler(player.id) == null) innings.bowling_score_card.Add(match.Bowler(player));
        return buildEvent("pre_innings", 0, last_innings_commentary);
    }

    protected override IEnumerable<MatchEvent> ChooseBowler()
    {
        var innings = Innings;
        int over = innings.total_balls / 6 + 1, powerplay = Math.Max(1, BattingOrder.powerplay_over);
        if (over == powerplay + OversOfAPowerplay) yield return buildEvent("powerplay_end", 0);
        if (over == powerplay)
        {
            innings.has_taken_powerplay = true;
            innings.powerplay_over_start = $"{over}";
            yield return buildEvent("powerplay_start", 0);
        }
        innings.powerplay_start = over >= powerplay && over < powerplay + OversOfAPowerplay;

        match.initializeBowlerBowlingRecords(BowlingOrder.PlannedBowler(over), []);
        innings.CurrentBowler()!.overs_list.Add(over);
        aggression = BattingPlan.Aggression(match, innings, BattingOrder);

        var start = buildEvent("pre_over", 0);
        start.over = over;
        yield return start;
    }

    protected override IEnumerable<MatchEvent> ChooseBatsmen()
    {
        if (Innings.total_balls == 0)
        {
            yield return ShowBatsman(match.getOnstrikeBatsmanBattingRecord()!);
            yield return ShowBatsman(match.getOffstrikeBatsmanBattingRecord()!);
        }
        else
        {
            match.initializeNextOpponentBatsman();
            yield return ShowBatsman(match.getOnstrikeBatsmanBattingRecord()!);
        }
    }

    MatchEvent ShowBatsman(MatchBattingRecord batsman)
    {
        var card = buildEvent("new_batsman", 0);
        card.batsman_id = batsman.player_id;
        card.batsman_name = batsman.player_name;
        return card;
    }

    protected override IEnumerable<MatchEvent> PrepareBall(bool over_starts, bool batsman_is_new) => [];

    protected override int DecideBall() =>
        dice.Chance(ShareOfWides) ? Wide : match_engine.DecideBall(match.getStarDifference(), aggression);

    protected override void SettleBall(MatchEvent ball, int outcome)
    {
        if (outcome != Wide)
        {
            base.SettleBall(ball, fielding.Field(ball, outcome));
            return;
        }
        ball.event_type = "wide";
        ball.runs = ball.wides = 1;
        ball.total++;
    }

    protected override MatchEvent EndMatch(string last_innings_commentary)
    {
        AddUpPowerplay(match.first_innings);
        AddUpPowerplay(match.second_innings);
        (match.mom_id, match.mom_name) = new MatchReport(match).ManOfTheMatch();
        return buildEvent("post_match", 0, last_innings_commentary);
    }

    static void AddUpPowerplay(MatchInning innings)
    {
        if (!int.TryParse(innings.powerplay_over_start, out int first)) return;
        var overs = innings.over_data.FindAll(over => over.over_no >= first && over.over_no < first + OversOfAPowerplay);
        innings.powerplay_string = $"{overs.Sum(over => over.runs)}/{overs.Sum(over => over.wickets)}";
    }
}
