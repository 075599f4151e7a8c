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

    public int match_id => bundle.getInt("id", -1);
    public string match_simulation_type => bundle.getString("match_simulation_type", "SeverControl");
    public MatchViewPage match_data { get; private set; } = new();
    public Match match => match_data.match;
    public MatchSpeed speed { get; private set; } = null!;
    internal RouletteWheel? Wheel => source.Wheel;

    protected override void start()
    {
        speed = new(view.Screen!.Time);
        ui_controller = new(view, game, speed);
        play_area_controller = new(view.Ground, game);
        view.Left = Leave;
        view.Buttons.ExitButton.Pressed = Leave;
        run(getDataAndRender);
    }

    protected override void ended() => speed.resetTimeScale();

    async Task getDataAndRender()
    {
        if (MatchSource.Of(this) is not { } kind)
        {
            game.showToast("Unsupported Match!");
            loadMainScene("DASHBOARD");
            return;
        }
        if (await LoadMatch(kind.Data(match_id)) is not { } page)
        {
            loadMainScene("DASHBOARD");
            return;
        }
        (match_data, source) = (page, kind);
        await ui_controller.matchTeamsIntroAnimation(match);
        source.Start();
        UnderWay = true;
        ui_controller.addButtonListeners();
        await Play();
    }

    /// <summary>A match that comes along with the arguments needs no server.</summary>
    async Task<MatchViewPage?> LoadMatch(Address address) =>
        bundle.getString("match_data", null) is { } text ? Json.createFromJSON<MatchViewPage>(text) : await request<MatchViewPage>(address);

    /// <summary>What the match may know of the game around it.</summary>
    internal MatchContext Context() => new()
    {
        Dice = game.dice,
        Clock = game.clock,
        HasCompletedTutorial = game.current_user_data?.has_completed_tutorial ?? true,
        ManagerLevel = game.current_user_data?.manager_level ?? 0,
        Preference = key => game.preferences.getInt(key),
    };

    async Task Play()
    {
        while (true)
            if (source.TakeEvent() is { } match_event)
            {
                source.Answer(match_event, await Show(match_event));
                ShowAggression();
            }
            else if (source.HasEnded) break;
            else await seconds(PollTime);
        await End();
    }

    /// <summary>Asks the manager, with the match at its own pace; null when there is nothing to ask.</summary>
    internal async Task<Bundle?> Ask(MatchEvent question)
    {
        if (Prompts.For(this, question) is not { } panel) return Prompts.Unasked(this, question);
        Asking(true);
        try
        {
            return await view.PopupContainer.Add(panel).Ask();
        }
        finally
        {
            Asking(false);
        }

        void Asking(bool begins)
        {
            speed.Ask(begins);
            view.Ground.Labelled = begins;
        }
    }
}
