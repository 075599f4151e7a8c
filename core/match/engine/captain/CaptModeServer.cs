namespace Vantrel.Core;

/// <summary>
/// Plays a match in this process, with the manager as captain of the home team. What happens comes out as events, and
/// so do the questions to him, each with the seconds that he has and the choice that holds when he makes none. Milestones
/// and the result are only announced; at any other event the match waits for one answer, and more than one is void.
/// </summary>
public abstract class CaptModeServer : MatchCourse
{
    readonly Queue<MatchEvent> unprocessed_events = [];
    readonly Queue<LocalCaptModeServerInput> unprocessed_inputs = [];
    readonly IEnumerator<MatchEvent> course;

    protected CaptModeServer(Match match, MatchContext context) : base(match, context, is_told: true)
    {
        course = Play().GetEnumerator();
        match.initializeLocalsimulationMatch(context);
    }

    /// <summary>The event that the match waits for, from when it has been taken until it has been answered.</summary>
    protected MatchEvent? Awaited { get; private set; }

    /// <summary>What the last answer decided, or null when it decided nothing.</summary>
    protected Bundle? Decision { get; private set; }

    /// <summary>The last event is out, and nothing changes the match any more.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>The home team, which is the manager's, bats.</summary>
    protected bool UserBats => Innings.is_home_team;

    protected bool IsLastOver => Innings.total_balls >= 6 * (match.total_overs - 1);

    protected MatchBattingRecord NewestBatsman => match.getCurrentlyBattingPlayersMatchBattingRecords()[^1];

    /// <summary>The whole match, from the choice of the players to the result.</summary>
    protected abstract IEnumerable<MatchEvent> Play();

    /// <summary>
    /// Takes the next event in order to show it; null while the match waits. Its time runs from now on. A ball isn't on
    /// the cards yet: it waits for <see cref="Enter"/>.
    /// </summary>
    public MatchEvent? TakeEvent()
    {
        if (!HasStarted) GoOn(null);
        if (!unprocessed_events.TryDequeue(out var match_event)) return null;

        if (!match_event.IsBall()) Enter(match_event);
        return match_event;
    }

    public void addInput(LocalCaptModeServerInput input) => unprocessed_inputs.Enqueue(input);

    public void processInputs()
    {
        while (unprocessed_inputs.TryDequeue(out var input))
            if (input.event_id == Awaited?.id) GoOn(input.input_data);
    }

    /// <summary>Goes on to the next event that waits for an answer.</summary>
    protected void GoOn(Bundle? decision)
    {
        (Decision, Awaited) = (decision, null);
        while (course.MoveNext())
        {
            unprocessed_events.Enqueue(course.Current);
            if (IsAnswered(course.Current)) return;
        }
        HasEnded = true;
    }

    /// <summary>Whether the match waits at an event; at others the next one is settled already.</summary>
    public static bool IsAnswered(MatchEvent match_event) =>
        match_event.event_type is not ("fifty" or "century" or "wicket_haul" or "MATCH_END");

    /// <summary>Everybody has seen what a ball brought: it enters the cards, and can be answered.</summary>
    public void Enter(MatchEvent match_event)
    {
        match.events.Add(match_event);
        match.Enter(match_event);
        if (match_event.IsBall())
        {
            Innings.checkAndLRComboCalculate(match, match_event);
            if (match.show_elixir_in_f5) GatherElixir(Innings);
        }
        if (IsAnswered(match_event)) Awaited = match_event;
    }

    void GatherElixir(MatchInning innings)
    {
        innings.updateElixerData();
        if (UserBats) return;

        bool is_due = innings.total_balls == innings.ball_number_at_which_bot_uses_elixir;
        if (is_due) innings.useElixer(match);
        if (is_due || innings.total_balls == 1) innings.opponentElixer(match, dice);
    }

    protected MatchEvent Ask(string event_type, int time_allocated, Bundle default_choice_data)
    {
        var question = buildEvent(event_type, time_allocated);
        question.default_choice_data = default_choice_data;
        return question;
    }

    protected MatchEvent ShowBatsman(MatchBattingRecord batsman, int time_allocated)
    {
        var card = Ask("new_batsman", time_allocated, new()
        {
            bool_vals = { ["is_onstrike"] = batsman.is_on_strike },
            int_vals = { ["batsman_id"] = batsman.player_id },
        });
        card.batsman_id = batsman.player_id;
        return card;
    }

    /// <summary>The batting side has its powerplay in this over.</summary>
    protected void StartPowerplay()
    {
        var innings = Innings;
        innings.powerplay_start = innings.has_taken_powerplay = true;
        innings.powerplay_over_start = $"{innings.total_balls / 6}";
        match.resetBatsmanBatPowerBasedOnBowlerType();
    }

    protected override MatchEvent EndMatch(string last_innings_commentary) =>
        buildEvent("MATCH_END", 2, last_innings_commentary);
}
