namespace Vantrel.Game;

/// <summary>The base class of the modern and the classic page on which the manager selects players for five-over matches.</summary>
public abstract class SixKeeper<TView>(TView view) : PageController<TView, ToF5Lineup>(view) where TView : PopupView, ILoaded
{
    readonly List<int> chosen = [];
    HashSet<int> saved = [];
    bool isNextOfEleven;
    string student = "", advice = "";
    int missed;

    protected List<Player> Squad { get; } = [];

    /// <summary>The IDs of the selected players, in the order in which they were selected.</summary>
    protected IReadOnlyList<int> Chosen => chosen;

    /// <summary>The number of players to select.</summary>
    protected int Wanted => Args.IsOfEleven == true ? LineupRules.Eleven : LineupRules.Six;

    /// <summary>What the selection lacks, as text for the manager. Null if it is complete.</summary>
    protected string? Problem => chosen.Count == Wanted ? null : $"Please add {Quantity.Of(Wanted - chosen.Count, "more player")} to continue.";

    protected Player[] Side => [.. chosen.Select(id => Squad.First(player => player.Id == id))];

    /// <param name="inForm">Whether to include the effect of form and fitness.</param>
    protected (float Batting, float Bowling) Strength(bool inForm = false) => Args.IsOfEleven == true
        // eleven are counted as in any other match
        ? SideStrength.Of(Side, inForm)
        : SideStrength.OfSix([.. Side.Select(player => (player.StarsFor(Craft.Batting, inForm), player.StarsFor(Craft.Bowling, inForm)))]);

    /// <summary>Notes on players who join the selected ones, who are absent, or who should be selected. Empty if there are none.</summary>
    protected string Others => Format.Lines(
        isNextOfEleven && Args.IsOfEleven == null
            ? $"Your next ladder match is for eleven: the {LineupRules.Eleven - LineupRules.Six} best of the others join these six." : "",
        student == "" ? "" : Refusals.IsAtAcademy(student),
        advice == "" || Args.IsOfEleven == true || chosen.Contains(missed) ? "" : $"{advice}.");

    /// <summary>Called once, when the squad has been loaded.</summary>
    protected abstract void Prepare();

    /// <summary>Called when the selection or the squad has changed.</summary>
    protected abstract void ShowChoice();

    protected override void Start()
    {
        View.CloseButton.Pressed = View.Dismissed = () => Run(Quit);
        Listen(Rooms.SquadOf(Game.Manager.UserId), LookAgain);
        // the selection may change on another machine of the same manager
        Listen(Rooms.OfManager(Game.Manager.UserId), LookAgain);
        if (Args.Order is { } known) Begin(known);
        else Load(View, ApiHelper.F5SetOrder(), Begin);
    }

    void LookAgain()
    {
        if (View.Part.HasContents) Run(LookAtSquad);
    }

    void Begin(F5SetOrderData data)
    {
        Take(data);
        View.Part.ShowContents();
        Prepare();
        ShowChoice();
    }

    void Take(F5SetOrderData data)
    {
        (isNextOfEleven, student, missed, advice) = (data.IsElevenPlayerMatch, data.Student, data.Missed, data.Advice);
        bool isSaved = saved.SetEquals(chosen);
        Squad.Clear();
        Squad.AddRange(data.PlayersData);
        Player.TellApart(Squad);
        chosen.RemoveAll(id => !Squad.Exists(player => player.Id == id));
        if (!isSaved) return;
        chosen.Clear();
        chosen.AddRange(Squad.Where(player => player.IsSelected).Take(Wanted).Select(player => player.Id));
        saved = [.. chosen];
    }

    /// <summary>Reloads the squad after a player has joined or left the club. Unsaved changes stay.</summary>
    async Task LookAtSquad()
    {
        if (await Request(ApiHelper.F5SetOrder(), quiet: true) is not { } now) return;
        Take(now);
        ShowChoice();
    }

    protected void Choose(Player player)
    {
        Game.Events.Log("SET_LINEUP_PLAYING_ELEVEN_TOGGLE_CLICKED");
        Game.Events.LogNewUser("LINEUP_XI_PLAYER_CLICKED");
        if (!chosen.Remove(player.Id))
        {
            if (Problem == null)
            {
                Game.Dialogs.ShowToast($"You can only select {Wanted} players!");
                return;
            }
            chosen.Add(player.Id);
        }
        Game.Dialogs.HideToast();
        ShowChoice();
    }

    protected async Task Save()
    {
        if (await Request(ApiHelper.SaveF5Order([.. chosen])) == null) return;
        Args.Saved?.Invoke();
        Game.Dialogs.ShowToast("Changes Saved!");
        Close();
        // home lists the line-up among a new manager's first steps
        if (Args.Saved == null) Game.Frame?.ShowAgain();
    }

    async Task Quit()
    {
        Game.Events.LogNewUser("LINEUP_CANCEL_CLICKED");
        if (await MayQuit()) Close();
    }

    public override async Task<bool> MayQuit()
    {
        const string Question = "You will lose your changes if you leave without saving. Are you sure?";
        return saved.SetEquals(chosen) || await Game.Dialogs.Confirms("Quit line-up?", Question, loses: true);
    }
}
