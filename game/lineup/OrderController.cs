namespace Vantrel.Game;

/// <summary>
/// Sets a line-up, however the page looks. It has two orders, one for batting first and one for bowling first; the eleven, their captain
/// and their keeper are the same in both.
/// </summary>
public abstract partial class OrderController<TView>(TView view) : PageController<TView, ToSetOrder>(view) where TView : View, ILoaded
{
    /// <summary>Asked of whoever leaves with changes.</summary>
    protected const string Leaves = "Quit line-up?", Loses = "You will lose your changes if you leave without saving. Are you sure?";

    /// <summary>The first line-up, as the server counts the first steps.</summary>
    protected const int FtueStep = 2;

    string saved = "";

    protected SetOrderPageData Data { get; private set; } = new();

    /// <summary>The match that it is for; -1: none of its own.</summary>
    protected int MatchId { get; private set; }

    private protected LineupDraft Lineup { get; private set; } = new(new());

    protected MatchOrder First => Lineup.First;
    protected MatchOrder Second => Lineup.Second;

    protected bool IsForAlliance => Given.AllianceMatchDayId > 0;

    /// <summary>What it is for, when it isn't for one match.</summary>
    protected string Use => IsForAlliance ? "For the Alliance Cup" : "For all your matches";

    /// <summary>The manager has changed nothing since.</summary>
    protected bool IsSaved => !View.Part.HasContents || saved == Lineup.Written;

    /// <summary>It is still the one that was kept for the match: no lesson has left him a place to fill either.</summary>
    bool IsAsFound => View.Part.HasContents && IsSaved && Lineup.FreePlaces == 0 && MatchId == Given.Id;

    protected abstract void Wire();

    /// <summary>Shows what doesn't change while the line-up is set.</summary>
    protected abstract void Prepare();

    protected abstract void Show();

    /// <summary>Shows who plays, and what they can do.</summary>
    protected abstract void ShowEleven();

    /// <summary>It has been saved: the page doesn't hold the manager any more.</summary>
    protected abstract void LetGo();

    /// <summary>Leads back to where the manager came from.</summary>
    protected abstract void Return();

    /// <summary>Goes on as soon as all that the manager is setting is in the line-up, or given up.</summary>
    protected virtual Task UntilSet() => Task.CompletedTask;

    Address<SetOrderPageData> Source => IsForAlliance ? ApiHelper.AllianceMatchSetOrder(Given.AllianceMatchDayId) : ApiHelper.MatchSetOrder(MatchId);

    protected override void Start()
    {
        MatchId = Given.Id;
        Wire();
        FollowOwn(() =>
        {
            if (View.Part.HasContents) Run(LoadSquad);
            else Load(View, Source, Render, refused: LeadToMatch);
        });
    }

    /// <summary>Whoever comes too late to set it, as by news that have waited for him, can watch.</summary>
    void LeadToMatch(ResponseDataModel answer)
    {
        if (MatchId > 0 && answer.Status == AnswerStatus.Error)
            View.Part.ShowInstead(answer.GetErrorMessage(), new Button("To the match") { Pressed = () => Game.Go(new ToMatch(MatchId)) });
    }

    /// <summary>Whoever has looked at his line-up has done a part of his preparation.</summary>
    protected override void Ended() => Game.Home.Outdate();

    void Render(SetOrderPageData data)
    {
        Data = data;
        origin = data.DefaultOrderType;
        Player.TellApart(data.Players);
        Lineup = new(data);
        Game.Events.LogNewUser("SET_LINEUP_VISITED");
        Lineup.Take(First, Second);
        Prepare();
        saved = Lineup.Written;
        Show();
        Run(LoadSeason);
    }

    /// <summary>
    /// Shows his players as they are now. What he has set until now stays; where he hasn't set anything, somebody steps in for whoever has left.
    /// </summary>
    protected async Task LoadSquad()
    {
        if (await Request(Source, quiet: true, refused: _ => { }) is not { } now) return;
        await UntilSet();
        bool wasSaved = IsSaved;
        var (first, second) = IsAsFound ? (now.MatchOrder, now.SecondBattingMatchOrder) : (First, Second);
        Player.TellApart(Data.Players = now.Players);
        (Data.CanTryFormRefresh, Data.HasRefreshedForm, Data.Advice, Data.Missed, Data.Student) =
            (now.CanTryFormRefresh, now.HasRefreshedForm, now.Advice, now.Missed, now.Student);
        Lineup.Take(first, second);
        // that somebody has left is no change of the manager's
        if (wasSaved) saved = Lineup.Written;
        Show();
        Run(LoadSeason);
    }

    /// <summary>What his players have done this season comes later: the line-up doesn't wait for it.</summary>
    protected async Task LoadSeason()
    {
        var figures = await Request(ApiHelper.GetPlayerStatsForSetOrder(), quiet: true);
        var ranks = await Request(ApiHelper.GetPlayerLeagueRank(), quiet: true);
        foreach (var player in Data.Players)
        {
            if (figures?.PlayerStats.FindLast(one => one.Id == player.Id) is { } season)
                (player.SeasonRuns, player.SeasonAverage, player.SeasonWickets, player.SeasonEconomy) = (season.Runs, season.Avg, season.Wickets, season.Econ);
            if (ranks?.PlayerRanks.FindLast(one => one.Id == player.Id) is { } rank)
                (player.SeasonBattingRank, player.SeasonBowlingRank, player.IsTrained) = (rank.BattingRank, rank.BowlingRank, rank.IsTrained);
        }
        ShowEleven();
    }

    /// <param name="inForm">As form and fitness leave their stars.</param>
    protected static (float Batting, float Bowling) Strength(IEnumerable<Player?> side, bool inForm = false) =>
        SideStrength.Of(side.OfType<Player>(), inForm);

    /// <summary>Who should play and doesn't, until the manager changes something; empty: nobody.</summary>
    protected string Advice => IsSaved ? Data.Advice : "";

    /// <summary>Nobody has to look for them: they stand before all others.</summary>
    protected IEnumerable<Player> MissedFirst(IEnumerable<Player> players) => players.OrderByDescending(player => Data.Missed.Contains(player.Id));

    /// <summary>Who should keep wicket, the same, and who would be looked for in vain.</summary>
    protected IEnumerable<string> Missing => new[]
    {
        new LineupAdvice(Lineup).Keeping, Advice == "" ? "" : $"{Advice}.", Data.Student == "" ? "" : Refusals.IsAtAcademy(Data.Student),
    }.Where(text => text != "");

    /// <summary>The opponent's; null while nobody knows who plays there.</summary>
    protected (float Batting, float Bowling)? OpponentStrength(bool inForm = false) =>
        Data.OpponentBattingOrderData.Count > 0 ? Strength(Data.OpponentBattingOrderData, inForm) : null;

    /// <summary>How hard the side bats, by phases. What the manager hasn't touched stays as it was, even where the page can't show it.</summary>
    /// <param name="seen">What the page showed for <paramref name="stored"/>.</param>
    protected static List<int> Levels(IReadOnlyList<int> stored, IReadOnlyList<int> seen, IEnumerable<int> chosen) =>
        [.. chosen.Select((level, phase) => level == seen[phase] ? stored[phase] : level)];

    /// <summary>Whoever has changed something is asked, whether he leaves the page or the game.</summary>
    public override async Task<bool> MayQuit() => IsSaved || await Game.Dialogs.Confirms(Leaves, Loses, no: "Cancel", loses: true);

    protected void LogPitch() => Game.Events.LogNewUser("LINEUP_PITCH_INFO_CLICKED");

    /// <param name="log">What the log calls the part of the line-up that they are about.</param>
    protected async Task ShowTips(string tips, string log)
    {
        Game.Events.LogNewUser($"{log}_TIPS_CLICKED");
        await Game.Dialogs.ShowScrollableDescriptionPopup(tips, "Tips").Left();
        Game.Events.LogNewUser($"{log}_TIPS_DISMISSED");
    }

    /// <summary>Asks before all overs are taken from the bowlers.</summary>
    protected async Task<bool> ConfirmsReset()
    {
        bool resets = await Game.Dialogs.Confirms("Reset overs", "Are you sure you want to un-assign all overs?", no: "Cancel", loses: true);
        Game.Events.LogNewUser($"LINEUP_BOWLING_RESET_{(resets ? "POSITIVE" : "NEGATIVE")}");
        return resets;
    }
}
