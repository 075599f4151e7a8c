namespace Vantrel.Game;

/// <summary>
/// The base class of the modern and the classic page on which the manager selects players for five-over matches.
/// </summary>
public abstract class FiveOverLineupControllerBase<TView>(TView view) : PageController<TView, ToFiveOverLineup>(view)
    where TView : PopupView, ILoaded
{
    readonly List<int> chosenIds = [];
    HashSet<int> savedIds = [];
    bool isNextOfEleven;
    string studentName = "";
    string advice = "";
    int missedPlayerId;

    protected List<Player> Squad { get; } = [];

    /// <summary>The IDs of the selected players, in the order in which they were selected.</summary>
    protected IReadOnlyList<int> Chosen => chosenIds;

    /// <summary>The number of players to select.</summary>
    protected int RequiredCount => Args.IsOfEleven == true ? LineupRules.Eleven : LineupRules.Six;

    /// <summary>A message about what is missing from the selection. Null if it is complete.</summary>
    protected string? Problem =>
        chosenIds.Count == RequiredCount
            ? null
            : $"Please add {Quantity.Of(RequiredCount - chosenIds.Count, "more player")} to continue.";

    protected Player[] Side => [.. chosenIds.Select(id => Squad.First(player => player.Id == id))];

    /// <param name="inForm">Whether to include the effect of form and fitness.</param>
    protected (float Batting, float Bowling) CalculateStrength(bool inForm = false)
    {
        // the strength of eleven players is calculated as for any other match
        if (Args.IsOfEleven == true)
            return SideStrength.Of(Side, inForm);
        var stars = Side.Select(player =>
            (player.StarsFor(Discipline.Batting, inForm), player.StarsFor(Discipline.Bowling, inForm))
        );
        return SideStrength.OfSix([.. stars]);
    }

    /// <summary>
    /// Tells the manager which other players will take part, who is away at the academy, and who should be selected.
    /// Empty if there is nothing to tell.
    /// </summary>
    protected string Notes
    {
        get
        {
            var notes = new List<string>();
            if (isNextOfEleven && Args.IsOfEleven == null)
                notes.Add(
                    $"Your next ladder match is eleven a side: the best {LineupRules.Eleven - LineupRules.Six} of your other players will join these six."
                );
            if (studentName != "")
                notes.Add(Refusals.PlayerAtAcademy(studentName));
            // the player whom the advice would replace may be gone once the manager has completed another side
            bool isAdviceCurrent = IsSaved || Problem != null;
            if (isAdviceCurrent && advice != "" && Args.IsOfEleven != true && !chosenIds.Contains(missedPlayerId))
                notes.Add($"{advice}.");
            return Format.Lines(notes);
        }
    }

    /// <summary>Called once, when the squad has been loaded.</summary>
    protected abstract void Prepare();

    /// <summary>Called when the selection or the squad has changed.</summary>
    protected abstract void ShowSelection();

    protected override void OnStart()
    {
        View.CloseButton.Pressed = () => Run(Quit);
        View.Dismissed = () => Run(Quit);
        SubscribeToMessages(Rooms.SquadOf(Game.Manager.UserId), RefreshIfLoaded);
        // the manager may change the selection on another device
        SubscribeToMessages(Rooms.OfManager(Game.Manager.UserId), RefreshIfLoaded);
        if (Args.Order is { } order)
            OnLoaded(order);
        else
            Load(View, ApiHelper.GetFiveOverLineup(), OnLoaded);
    }

    void RefreshIfLoaded()
    {
        if (View.Part.HasContents)
            Run(RefreshSquad);
    }

    void OnLoaded(FiveOverLineupPage data)
    {
        ApplyData(data);
        View.Part.ShowContents();
        Prepare();
        ShowSelection();
    }

    void ApplyData(FiveOverLineupPage data)
    {
        isNextOfEleven = data.IsElevenPlayerMatch;
        studentName = data.StudentName;
        missedPlayerId = data.MissingPlayerId;
        advice = data.Advice;
        bool isSaved = IsSaved;
        Squad.Clear();
        Squad.AddRange(data.Players);
        Player.MakeLastNamesUnique(Squad);
        if (isSaved)
        {
            var selectedPlayers = Squad.Where(player => player.IsSelected).Take(RequiredCount);
            chosenIds.Clear();
            chosenIds.AddRange(selectedPlayers.Select(player => player.Id));
            savedIds = [.. chosenIds];
        }
        else
            chosenIds.RemoveAll(id => !Squad.Exists(player => player.Id == id));
    }

    /// <summary>Whether there are no unsaved changes.</summary>
    bool IsSaved => savedIds.SetEquals(chosenIds);

    /// <summary>Reloads the squad after a player has joined or left the club. Unsaved changes are kept.</summary>
    async Task RefreshSquad()
    {
        if (await Request(ApiHelper.GetFiveOverLineup(), quiet: true) is not { } data)
            return;
        ApplyData(data);
        ShowSelection();
    }

    protected void TogglePlayer(Player player)
    {
        Game.Events.Log("SET_LINEUP_PLAYING_ELEVEN_TOGGLE_CLICKED");
        Game.Events.LogForNewManager("LINEUP_XI_PLAYER_CLICKED");
        bool wasChosen = chosenIds.Remove(player.Id);
        if (!wasChosen)
        {
            bool isFull = Problem == null;
            if (isFull)
            {
                Game.Dialogs.ShowToast($"You can only select {RequiredCount} players!");
                return;
            }
            chosenIds.Add(player.Id);
        }
        Game.Dialogs.HideToast();
        ShowSelection();
    }

    protected async Task Save()
    {
        // whoever saves without a change may believe that they have followed the advice
        string message = IsSaved ? "Your side stays as it was." : "Changes saved!";
        var response = await Request(ApiHelper.SaveFiveOverLineup([.. chosenIds]));
        if (response == null)
            return;
        Args.Saved?.Invoke();
        Game.Dialogs.ShowToast(message);
        Close();
        // updates the home page, where setting this line-up is one of a new manager's first steps
        if (Args.Saved == null)
            Game.Frame?.RefreshAll();
    }

    async Task Quit()
    {
        Game.Events.LogForNewManager("LINEUP_CANCEL_CLICKED");
        if (await ConfirmQuitting())
            Close();
    }

    public override async Task<bool> ConfirmQuitting()
    {
        const string Question = "You will lose your changes if you leave without saving. Are you sure?";
        return IsSaved || await Game.Dialogs.Confirm("Quit line-up?", Question, loses: true);
    }
}
