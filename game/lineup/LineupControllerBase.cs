namespace Vantrel.Game;

/// <summary>
/// The base class of the modern and the classic line-up page. For each line-up, the manager sets two match orders: one
/// for batting first and one for bowling first. The eleven, their captain and their keeper are the same in both.
/// </summary>
public abstract partial class LineupControllerBase<TView>(TView view) : PageController<TView, ToLineup>(view)
    where TView : View, ILoaded
{
    /// <summary>The heading and text of the question that is asked before unsaved changes are lost.</summary>
    protected const string QuitHeading = "Quit line-up?";
    protected const string QuitQuestion = "You will lose your changes if you leave without saving. Are you sure?";

    /// <summary>The server's number for the tutorial step in which the manager sets a line-up.</summary>
    protected const int TutorialStep = 2;

    const int NoMatch = -1;

    string savedSnapshot = "";

    protected LineupPage Data { get; private set; } = new();

    /// <summary>The match that the line-up is for, or -1 if it isn't for a single match.</summary>
    protected int MatchId { get; private set; }

    /// <summary>Whether the line-up is for a single match.</summary>
    protected bool HasMatch => MatchId != NoMatch;

    private protected LineupDraft Lineup { get; private set; } = new(new());

    protected MatchOrder BatFirstOrder => Lineup.BatFirstOrder;
    protected MatchOrder BowlFirstOrder => Lineup.BowlFirstOrder;

    protected bool IsForAlliance => Args.AllianceMatchDayId > 0;

    /// <summary>What the line-up is for if it isn't for a single match.</summary>
    protected string Purpose => IsForAlliance ? "For the Alliance Cup" : "For all your matches";

    /// <summary>Whether there are no unsaved changes.</summary>
    protected bool IsSaved => !View.Part.HasContents || savedSnapshot == Lineup.Snapshot;

    /// <summary>
    /// Whether the page still shows the line-up as the server has sent it. False if a lesson has taken out a player for
    /// the manager to put back in.
    /// </summary>
    bool IsUntouched => View.Part.HasContents && IsSaved && Lineup.FreePlaces == 0 && MatchId == Args.Id;

    protected abstract void Wire();

    /// <summary>Shows everything that stays the same while the manager sets the line-up.</summary>
    protected abstract void Prepare();

    protected abstract void Show();

    /// <summary>Shows the players. Called again when their season statistics have been loaded.</summary>
    protected abstract void ShowEleven();

    /// <summary>Called after saving. The page can then be closed without asking for confirmation.</summary>
    protected abstract void OnSaved();

    /// <summary>Returns to the page from which the manager came.</summary>
    protected abstract void NavigateBack();

    /// <summary>Completes when everything that the manager is editing has been applied or discarded.</summary>
    protected virtual Task WaitForEditors() => Task.CompletedTask;

    ApiRequest<LineupPage> LineupRequest =>
        IsForAlliance ? ApiHelper.GetAllianceMatchLineup(Args.AllianceMatchDayId) : ApiHelper.GetLineup(MatchId);

    protected override void OnStart()
    {
        MatchId = Args.Id;
        Wire();
        AutoRefresh(() =>
        {
            if (View.Part.HasContents)
                Run(LoadSquad);
            else
                Load(View, LineupRequest, Render, refused: OfferToWatch);
        });
    }

    /// <summary>
    /// Offers to watch the match if it is too late to set the line-up, for example because the manager has opened an
    /// old notice.
    /// </summary>
    void OfferToWatch(ApiResponse response)
    {
        if (MatchId <= 0 || response.Status != ResponseStatus.Error)
            return;
        var matchButton = new Button("Go to match") { Pressed = () => Game.Go(new ToMatch(MatchId)) };
        View.Part.ShowMessage(response.GetErrorMessage(), matchButton);
    }

    /// <summary>
    /// Makes the home page reload, because opening the line-up counts as match preparation, which that page shows.
    /// </summary>
    protected override void OnClosed() => Game.Home.Invalidate();

    void Render(LineupPage data)
    {
        Data = data;
        loadedType = data.LineupType;
        Player.MakeLastNamesUnique(data.Players);
        Lineup = new(data);
        Game.Events.LogForNewManager("SET_LINEUP_VISITED");
        Lineup.SetOrders(BatFirstOrder, BowlFirstOrder);
        Prepare();
        savedSnapshot = Lineup.Snapshot;
        Show();
        Run(LoadSeason);
    }

    /// <summary>
    /// Reloads the squad, and keeps the manager's changes. If there are none, uses the server's line-up, in which
    /// players who have left are replaced.
    /// </summary>
    protected async Task LoadSquad()
    {
        if (await Request(LineupRequest, quiet: true, refused: _ => { }) is not { } response)
            return;
        await WaitForEditors();
        bool wasSaved = IsSaved;
        var (batFirstOrder, bowlFirstOrder) = IsUntouched
            ? (response.BatFirstOrder, response.BowlFirstOrder)
            : (BatFirstOrder, BowlFirstOrder);
        UpdateSquad(response);
        Lineup.SetOrders(batFirstOrder, bowlFirstOrder);
        // the departure of a player doesn't count as a change made by the manager
        if (wasSaved)
            savedSnapshot = Lineup.Snapshot;
        Show();
        Run(LoadSeason);
    }

    /// <summary>Takes over everything about the squad, but not the line-up.</summary>
    void UpdateSquad(LineupPage response)
    {
        Player.MakeLastNamesUnique(response.Players);
        Data.Players = response.Players;
        Data.CanTryFormRefresh = response.CanTryFormRefresh;
        Data.HasRefreshedForm = response.HasRefreshedForm;
        Data.Advice = response.Advice;
        Data.MissingPlayerIds = response.MissingPlayerIds;
        Data.StudentName = response.StudentName;
    }

    /// <summary>
    /// Loads the players' statistics for this season. These are loaded last, because the line-up works without them.
    /// </summary>
    protected async Task LoadSeason()
    {
        var statistics = await Request(ApiHelper.GetPlayerStatsForLineup(), quiet: true);
        var ranks = await Request(ApiHelper.GetPlayerLeagueRank(), quiet: true);
        foreach (var player in Data.Players)
        {
            if (statistics?.Players.FindLast(entry => entry.PlayerId == player.Id) is { } season)
            {
                player.SeasonRuns = season.Runs;
                player.SeasonAverage = season.Average;
                player.SeasonWickets = season.Wickets;
                player.SeasonEconomy = season.Economy;
            }
            if (ranks?.PlayerRanks.FindLast(entry => entry.PlayerId == player.Id) is { } rank)
            {
                player.SeasonBattingRank = rank.BattingRank;
                player.SeasonBowlingRank = rank.BowlingRank;
                player.IsTrained = rank.IsTrained;
            }
        }
        ShowEleven();
    }

    /// <param name="inForm">Whether to include the effect of form and fitness.</param>
    protected static (float Batting, float Bowling) CalculateStrength(IEnumerable<Player?> side, bool inForm = false) =>
        SideStrength.Of(side.OfType<Player>(), inForm);

    /// <summary>
    /// Names players who should play but don't. Empty if there are none, or if the manager has unsaved changes.
    /// </summary>
    protected string Advice => IsSaved ? Data.Advice : "";

    /// <summary>Moves players who should be in the eleven, but aren't, to the top of the list.</summary>
    protected IEnumerable<Player> SortMissedFirst(IEnumerable<Player> players) =>
        players.OrderByDescending(player => Data.MissingPlayerIds.Contains(player.Id));

    /// <summary>
    /// Notes about the eleven: who should keep wicket, who should play, and who is absent at the academy.
    /// </summary>
    protected IEnumerable<string> Notes =>
        new[]
        {
            new LineupAdvice(Lineup).Keeping,
            Advice == "" ? "" : $"{Advice}.",
            Data.StudentName == "" ? "" : Refusals.PlayerAtAcademy(Data.StudentName),
        }.Where(text => text != "");

    /// <summary>Null if the opponent's players aren't known.</summary>
    protected (float Batting, float Bowling)? CalculateOpponentStrength(bool inForm = false) =>
        Data.OpponentBattingOrder.Count > 0 ? CalculateStrength(Data.OpponentBattingOrder, inForm) : null;

    /// <summary>
    /// Returns how aggressively the side bats in each phase. Where the manager hasn't changed anything, the stored
    /// level stays, even if the page can't show it.
    /// </summary>
    /// <param name="seen">The levels that the page showed for <paramref name="stored"/>.</param>
    protected static List<int> KeepUnchangedLevels(
        IReadOnlyList<int> stored,
        IReadOnlyList<int> seen,
        IEnumerable<int> chosen
    ) => [.. chosen.Select((level, phase) => level == seen[phase] ? stored[phase] : level)];

    /// <summary>
    /// Asks whether to discard unsaved changes, both when the manager leaves the page and when they quit the game.
    /// </summary>
    public override async Task<bool> ConfirmQuitting() =>
        IsSaved || await Game.Dialogs.Confirm(QuitHeading, QuitQuestion, no: "Cancel", loses: true);

    protected void LogPitch() => Game.Events.LogForNewManager("LINEUP_PITCH_INFO_CLICKED");

    /// <param name="eventPrefix">The prefix of the events to log.</param>
    protected async Task ShowTips(string tips, string eventPrefix)
    {
        Game.Events.LogForNewManager($"{eventPrefix}_TIPS_CLICKED");
        await Game.Dialogs.ShowLongMessage(tips, "Tips").UntilClosed();
        Game.Events.LogForNewManager($"{eventPrefix}_TIPS_DISMISSED");
    }

    protected async Task<bool> ConfirmReset()
    {
        bool isConfirmed = await Game.Dialogs.Confirm(
            "Reset overs",
            "Are you sure you want to unassign all overs?",
            no: "Cancel",
            loses: true
        );
        Game.Events.LogForNewManager(isConfirmed ? "LINEUP_BOWLING_RESET_POSITIVE" : "LINEUP_BOWLING_RESET_NEGATIVE");
        return isConfirmed;
    }
}
