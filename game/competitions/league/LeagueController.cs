namespace Vantrel.Game;

/// <summary>
/// Shows a league: its table, its matches, the playoffs and the best players. The leagues of new managers use the same
/// page.
/// </summary>
public sealed partial class LeagueController : BaseController<LeagueView, ToLeague>
{
    const int Playoffs = 1;
    const int AllStars = 2;
    const int Best = 3;
    const int Fixtures = 4;

    static readonly string[] visits =
    [
        "LEAGUE_OVERVIEW_TAB",
        "",
        "LEAGUE_ALLSTARS_TAB",
        "LEAGUE_PERFORMERS_TAB",
        "LEAGUE_MATCHES_TAB",
    ];

    readonly HashSet<int> visited = [];
    LeaguePage page = new();

    /// <summary>
    /// Whether the manager has asked for all matches of the season, instead of only those around today.
    /// </summary>
    bool showsWholeSeason;

    /// <summary>The matches and the playoffs. Empty until their tabs have been opened.</summary>
    List<LeagueMatchDay> days = [];
    LeaguePlayoffsData playoffs = new();

    bool isQualifier;

    int OwnTeamId => Game.Manager.ClubId;

    /// <summary>
    /// While managers look at their own league, they are only waiting for the next match or season, so a celebration
    /// may cover the page at once.
    /// </summary>
    public override Attention Attention => Args.Id <= 0 ? Attention.Little : base.Attention;

    /// <summary>Clears <see cref="ToLeague.HasJustJoined"/>, so that the manager isn't welcomed again.</summary>
    public override Route ReturnRoute => Args with { HasJustJoined = false };

    protected override void OnStart()
    {
        Wire(View.ShareButton, () => Game.Images.ShareScreenshot("League standings", ""), "LEAGUE_PAGE_SHARE_CLICKED");
        Wire(View.ManualButton, new ToGameManualCategory(ManualTopic.League));
        View.SearchButton.Pressed = AskForLeague;
        View.SwapButton.Pressed = () => Run(SwapLeague);
        View.Season.Pressed = () => GoToMatch();
        View.Season.ActionButton.Pressed = OpenNextStep;
        View.Season.CountdownCompleted = View.NextRound.CountdownCompleted = View.Promotions.CountdownCompleted = Load;
        View.Chat.Pressed = () => Run(OpenChat);
        View.Matches.MoreButton.Pressed = () =>
        {
            showsWholeSeason = true;
            ShowMatches();
        };
        View.Tabs.Changed += LogVisit;
        WireBest();
        LogVisit(0);
        // refresh when other clubs join a league of new managers
        if (Args.Id <= 0 && Game.Manager.IsNewcomer)
            Subscribe(Rooms.OfManager(Game.Manager.UserId), Load);
        else if (Args.Id <= 0)
            Subscribe(Rooms.OfManager(Game.Manager.UserId), Load, _ => Run(Refresh));
        else
            Load();
    }

    protected override void OnResumed() => Load();

    /// <summary>
    /// Refreshes the page after a change to the manager's club, for example if a player has improved, or if another
    /// manager has agreed to swap leagues.
    /// </summary>
    async Task Refresh()
    {
        // an empty page means that the manager has lost their place in the league, and has already been offered a new
        // one
        if (!View.IsVisible || !View.Part.HasContents)
            return;
        if (await Request(ApiHelper.GetLeaguePage($"{Args.Id}"), quiet: true, refused: _ => { }) is not { } newPage)
            return;
        if (newPage.League.Id == page.League.Id)
            View.Show(page = newPage, OwnTeamId);
        else
            Load();
    }

    void LogVisit(int tab)
    {
        if (visited.Add(tab) && visits[tab] != "")
            Game.Events.LogForNewManager(visits[tab]);
    }

    void Load()
    {
        // checked on every load, as the club may have been promoted to a division
        isQualifier = Args.Id > 0 ? Args.IsQualifier : Game.Manager.IsNewcomer;
        View.SearchButton.Active = !isQualifier;
        View.TipsButton.Active = isQualifier;
        View.Promotions.Active &= isQualifier;
        if (isQualifier)
        {
            Game.Events.LogForNewManager("LEAGUE_PAGE_REQUEST_SEND");
            Load(View, ApiHelper.GetQualifierLeaguePage(Args.Id), Render, refused: OnLeagueNotReady);
        }
        else
            Load(View, ApiHelper.GetLeaguePage($"{Args.Id}"), data => Render(data));
    }

    void Render(LeaguePage data, Func<LeagueStanding, LeagueZone>? zone = null)
    {
        page = data;
        days = [];
        playoffs = new();
        int id = page.League.Id;
        View.Show(page, OwnTeamId, zone);
        if (id == 0)
            return;
        WireBookmark(View.BookmarkButton, isQualifier ? "QualifierLeague" : "League", id, page.BookmarkId);
        View.AllStars.Show(page.League.AllStarTeam, OwnTeamId);
        View.AllStars.PlayButton.Active &= !isQualifier;
        Run(LoadBest);
        ShowPerformers();
        ShowMatches();
        if (page.ShowPlayoffsTab)
            Load(View.Tabs[Playoffs], ApiHelper.GetLeaguePlayoffs(id), ShowPlayoffs);
        OpenRequestedTab();
        if (
            page.League.DivisionId == League.LastDivision
            && page.League.Table.Find(club => club.TeamId == OwnTeamId) is { } own
        )
            ExplainLastDivision(own.MatchesPlayed);
        SubscribeToMatches();
    }

    /// <summary>
    /// In the manager's own league, keeps the scores of all matches up to date. When the matches are over, refreshes
    /// the table.
    /// </summary>
    void SubscribeToMatches()
    {
        var next = page.NextLeagueMatch;
        bool isOwn = page.League.Table.Exists(club => club.TeamId == OwnTeamId);
        var others = days.SelectMany(day => day.Matches)
            .Concat(playoffs.Ties.Select(tie => tie.Match))
            .Where(_ => isOwn);
        SubscribeToScores(
            others.Prepend(next).DistinctBy(match => match.Id),
            match =>
            {
                if (match == next)
                    View.Season.ShowScore(match, OwnTeamId);
                View.Matches.Show(match, OwnTeamId);
                View.Playoffs.ShowScore(match, OwnTeamId);
            },
            Load
        );
    }

    void ExplainLastDivision(int matchesPlayed) => Teach(LeagueLessons.LastDivision, View, () =>
        {
            Game.Events.Log("DIV_VII_FIRST_LEAGUE_POPUP_DISMISSED");
            if (matchesPlayed >= LeaguePage.SwitchRounds)
                return;
            View.SearchButton.ScrollIntoView();
            Teach(LeagueLessons.OtherLeagues, View, () => Game.Events.Log("league_page_league_switch_VESSI_DISMISSED"));
        });

    /// <summary>Opens the tab or the chat that the route asks for, for example in a link from the server.</summary>
    void OpenRequestedTab()
    {
        if (visited.Count > 1)
            return;
        if (Args.ShowLeagueAllStarTeamsTab == 1)
            View.Tabs.Select(AllStars);
        else if (Args.ShowTopPerformersTab)
            View.Tabs.Select(Best);
        else if (Args.ShowLeagueTalk == 1 && page.League.ChatBoxId != -1 && visited.Add(-1))
            View.Chat.Press();
    }

    void ShowPlayoffs(LeaguePlayoffsData data)
    {
        playoffs = data;
        View.Playoffs.Show(data, OwnTeamId);
        SubscribeToMatches();
        View.Playoffs.RulesButton.Pressed = () => Game.Dialogs.ShowLongMessage(data.Rules, "League playoffs");
    }

    void ShowMatches()
    {
        int id = page.League.Id;
        int full = showsWholeSeason ? 1 : 0;
        Load(
            View.Tabs[Fixtures],
            isQualifier ? ApiHelper.GetQualifierLeagueFixtures(id, full) : ApiHelper.GetLeagueFixturesData(id, full),
            data =>
            {
                days = data.MatchDays;
                View.Matches.Show(days, OwnTeamId, showsWholeSeason);
                SubscribeToMatches();
            }
        );
    }

    /// <summary>Opens the league's chat. Afterwards, refreshes the page with the latest messages.</summary>
    async Task OpenChat()
    {
        await Game.OpenPopup(new ToChat(page.League.ChatBoxId, View.Title)).UntilClosed();
        Load();
    }

    void GoToMatch()
    {
        if (page.NextLeagueMatch.Id > 0)
            Game.Go(new ToMatch(page.NextLeagueMatch.Id, page.NextLeagueMatch.IsLive));
    }

    void OpenNextStep()
    {
        if (page.League.Id == 0)
            Game.Go(new ToLeagueJoin());
        else if (page.NextLeagueMatch.IsLive)
            GoToMatch();
        else
        {
            Game.Preferences.SetInt(HomeDocument.LineupDotKey, 0);
            Game.Events.Log("LEAGUE_PAGE_TACTICS_CLICKED");
            if (Args.HasJustJoined)
                Game.Events.LogForNewManager("FTUE_LEAGUE_PAGE_TACTICS_CLICKED");
            Game.Go(new ToLineup(page.NextLeagueMatch.Id));
        }
    }

    void AskForLeague()
    {
        var search = Show(new LeagueSearchView());
        search.GoButton.Pressed = () => Run(() => Find(search));
    }

    /// <summary>
    /// Opens the league whose name the manager has typed. If there is none, the popup stays open and keeps the name.
    /// </summary>
    async Task Find(LeagueSearchView search)
    {
        if (WarnIfEmpty(search.League, "Type a league's name, such as VII.3!"))
            return;
        string wanted = search.League.Text.Trim();
        // a number can only mean a division, as managers never see the IDs of leagues
        if (int.TryParse(wanted, out int division))
            wanted = Format.Roman(division);
        if (await Request(ApiHelper.GetLeaguePage(wanted)) is not { } found)
            return;
        Game.Go(new ToLeague(found.League.Id));
    }

    async Task SwapLeague()
    {
        // the terms may change while the manager reads them: keep asking until they have accepted the current ones
        for (string agreed = ""; ; )
        {
            if (await Request(ApiHelper.GetLeaguePage($"{page.League.Id}")) is not { } currentPage)
                return;
            if (!currentPage.CanSwitchLeague)
            {
                Game.Dialogs.ShowToast(currentPage.LeagueSwitchText);
                return;
            }
            if (currentPage.LeagueSwitchText == agreed)
                break;
            agreed = currentPage.LeagueSwitchText;
            if (!await Game.Dialogs.Confirm("Are you sure?", agreed, loses: true))
                return;
        }
        if (await Request(ApiHelper.SwitchLeague(page.League.Id)) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        Game.Go(new ToHome());
    }
}
