namespace Vantrel.Game;

/// <summary>
/// Drives the match that fills the screen, whatever its kind: a <see cref="MatchSource"/> has the events, the driver takes one
/// after the other, shows it, and answers it. It asks the manager through <see cref="Prompts"/>, moves the people on the
/// ground through <see cref="PlayAreaController"/>, and has all else told by <see cref="MatchUIController"/>.
/// </summary>
[Template("MatchScene")]
public sealed partial class MatchClient : BaseController<MatchView>
{
    const double PollTime = .5;

    MatchSource source = null!;
    MatchUIController ui_controller = null!;
    PlayAreaController play_area_controller = null!;
    KeptMatch kept = null!;

    public int match_id => bundle.getInt("id", -1);
    public string match_simulation_type => bundle.getString("match_simulation_type", "SeverControl");
    public MatchViewPage match_data { get; private set; } = new();
    public Match match => match_data.match;
    public MatchSpeed speed { get; private set; } = null!;

    /// <summary>Nothing tempts a new manager out of his first match; the back key still leads there.</summary>
    bool IsFirst => match_data.count_of_completed_f5_pool_matches == 0 || game.current_user_data is { has_completed_tutorial: false };

    /// <summary>All chance in the match. What only looks different has chance of its own.</summary>
    internal Dice Dice { get; private set; } = null!;
    internal RouletteWheel? Wheel => source.Wheel;

    protected override void start()
    {
        speed = new(view.Screen!.Time);
        ui_controller = new(view, game, speed);
        play_area_controller = new(view.Ground, game);
        view.Left = Leave;
        view.Buttons.ExitButton.Pressed = Leave;
        view.AggressionStrip.Add(automatic).Changed = SetAutomatic;
        game.runMatchSound();
        run(getDataAndRender);
    }

    protected override void ended()
    {
        speed.resetTimeScale();
        game.sound.Ambience.Stop();
    }

    async Task getDataAndRender()
    {
        if (MatchSource.Of(this) is not { } kind)
        {
            game.showToast("Unsupported Match!");
            game.gotoDashboard();
            return;
        }
        var cutOff = game.findKeptMatch();
        bool resumes = cutOff?.Arguments.getInt("id", -1) == match_id;
        if (!resumes)
        {
            if (await LoadMatch(kind.Data(match_id)) is not { } page)
            {
                loadMainScene();
                return;
            }
            if (!page.match.has_match_started)
            {
                game.gotoMatch(match_id);
                return;
            }
            cutOff = game.keepMatch(bundle, page);
        }
        (kept, source) = (cutOff!, kind);
        (match_data, Dice) = (kept.Page(), kept.Dice());
        UnderWay = true;
        view.Buttons.ExitButton.Active = view.Buttons.Share.Active = !IsFirst;
        play_area_controller.gatherForToss(match);
        ui_controller.updateHeader(match);
        if (!resumes) await ui_controller.matchTeamsIntroAnimation(match);
        source.Start();
        CatchUp();
        ui_controller.addButtonListeners(match_data);
        await Play();
    }

    /// <summary>A match that comes along with the arguments needs no server.</summary>
    async Task<MatchViewPage?> LoadMatch(Address address) =>
        bundle.getString("match_data", null) is { } text ? Json.createFromJSON<MatchViewPage>(text) : await request<MatchViewPage>(address);

    /// <summary>What the match may know of the game around it.</summary>
    internal MatchContext Context() => new()
    {
        Dice = Dice,
        Clock = game.clock,
        HasCompletedTutorial = game.current_user_data?.has_completed_tutorial ?? true,
        ManagerLevel = game.current_user_data?.manager_level ?? 0,
        Preference = key => game.preferences.getInt(key),
    };

    /// <summary>Goes through all that was played before the match was cut off, without showing it.</summary>
    void CatchUp()
    {
        foreach (var answer in kept.Answered)
        {
            if (source.TakeEvent() is not { } match_event) break;
            if (match_event.IsBall())
            {
                source.Settle(match_event, answer.decision);
                source.Enter(match_event);
            }
            Follow(answer);
            source.Answer(match_event, answer.decision);
        }
        if (kept.Answered.Count > 0 && match.first_innings.started) SetUpInnings();
    }

    void Follow(MatchAnswer answer)
    {
        if (answer.aggression != AggressionLevel) SetAggression(answer.aggression);
        Wheel?.is_auto_mode_enabled = answer.automatic;
        if (answer.elixir) match.getCurrentInnings().useElixer(match);
    }

    async Task Play()
    {
        while (true)
            if (source.TakeEvent() is { } match_event)
            {
                var decision = await Show(match_event);
                var answer = new MatchAnswer
                {
                    decision = decision, aggression = AggressionLevel, automatic = Wheel is { is_auto_mode_enabled: true }, elixir = has_used_elixer,
                };
                Log(match_event, decision);
                source.Answer(match_event, decision);
                kept.Add(answer, Standing());
                ShowAggression();
            }
            else if (source.HasEnded) break;
            else await seconds(PollTime);
        await End();
    }

    string Standing()
    {
        var innings = match.getCurrentInnings();
        return innings.total_balls == 0 && innings.number < 2 ? ""
            : $"{innings.total_runs}/{innings.total_wickets} after {AppHelper.oversFromBalls(innings.total_balls)} overs";
    }

    /// <summary>Asks the manager, with the match at its own pace; null when there is nothing to ask.</summary>
    internal async Task<Bundle?> Ask(MatchEvent question)
    {
        if (Prompts.For(this, question) is not { } panel) return Prompts.Unasked(this, question);
        Asking(true);
        try
        {
            var decision = await view.PopupContainer.Add(panel).Ask();
            if (speed.Paused) view.Buttons.PauseButton.Press();
            return decision;
        }
        finally
        {
            Asking(false);
        }

        void Asking(bool begins)
        {
            speed.Ask(begins);
            view.Commentary.Untouchable = view.Cards.Untouchable = view.AggressionStrip.Untouchable = begins;
            view.Ground.Labelled = begins;
        }
    }
}
