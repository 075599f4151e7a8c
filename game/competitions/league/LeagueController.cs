namespace Vantrel.Game;

/// <summary>
/// Shows a league: its table, its matches, the playoffs and the best players. The leagues of new managers use the same
/// page.
/// </summary>
public sealed partial class LeagueController : BaseController<LeagueView, ToLeague>
{
    /// <summary>Stands for the chat among the <see cref="visited"/> tabs.</summary>
    const int Chat = -1;

    /// <summary>The events to log when each tab is first opened. Empty for none.</summary>
    static readonly string[] visitEvents =
    [
        "LEAGUE_OVERVIEW_TAB",
        "",
        "LEAGUE_ALLSTARS_TAB",
        "LEAGUE_PERFORMERS_TAB",
        "LEAGUE_MATCHES_TAB",
    ];

    /// <summary>The indexes of the tabs that have been opened.</summary>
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

    /// <summary>Whether the route leads to the manager's own league, whichever that is.</summary>
    bool IsOwnLeague => Args.Id <= 0;

    /// <summary>
    /// While managers look at their own league, they are only waiting for the next match or season, so a celebration
    /// may cover the page at once.
    /// </summary>
    public override Attention Attention => IsOwnLeague ? Attention.Little : base.Attention;

    /// <summary>Clears <see cref="ToLeague.HasJustJoined"/>, so that the manager isn't welcomed again.</summary>
    public override Route ReturnRoute => Args with { HasJustJoined = false };

    protected override void OnStart()
    {
        WireOverview();
        WireBest();
        View.Matches.MoreButton.Pressed = () =>
        {
            showsWholeSeason = true;
            ShowMatches();
        };
        View.Tabs.Changed += LogVisit;
        LogVisit(LeagueView.TableTab);
        if (IsOwnLeague)
            FollowOwnLeague();
        else
            Load();
    }

    void WireOverview()
    {
        View.Season.Pressed = GoToMatch;
        View.Season.ActionButton.Pressed = OpenNextStep;
        View.Season.CountdownCompleted = Load;
        View.NextRound.CountdownCompleted = Load;
        View.Promotions.CountdownCompleted = Load;
        View.Chat.Pressed = () => Run(OpenChat);
        View.SearchButton.Pressed = AskForLeague;
        View.SwapButton.Pressed = () => Run(SwapLeague);
        Wire(View.ShareButton, () => Game.Images.ShareScreenshot("League standings", ""), "LEAGUE_PAGE_SHARE_CLICKED");
        Wire(View.ManualButton, new ToGameManualCategory(ManualTopic.League));
    }

    /// <summary>Loads the manager's own league, and updates it when the server announces a change.</summary>
    void FollowOwnLeague()
    {
        var room = Rooms.OfManager(Game.Manager.UserId);
        // other clubs may join a league of new managers, and then the whole page changes
        if (Game.Manager.IsNewcomer)
            Subscribe(room, Load);
        else
            Subscribe(room, Load, _ => Run(Refresh));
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
        {
            page = newPage;
            View.Show(page, OwnTeamId);
        }
        else
            Load();
    }

    void LogVisit(int tab)
    {
        bool isFirstVisit = visited.Add(tab);
        if (isFirstVisit && visitEvents[tab] != "")
            Game.Events.LogForNewManager(visitEvents[tab]);
    }

    void Load()
    {
        // checked on every load, as the club may have been promoted to a division
        isQualifier = IsOwnLeague ? Game.Manager.IsNewcomer : Args.IsQualifier;
        View.SearchButton.Active = !isQualifier;
        View.TipsButton.Active = isQualifier;
        if (isQualifier)
        {
            Game.Events.LogForNewManager("LEAGUE_PAGE_REQUEST_SEND");
            Load(View, ApiHelper.GetQualifierLeaguePage(Args.Id), Render, refused: OnLeagueNotReady);
        }
        else
        {
            View.Promotions.Active = false;
            Load(View, ApiHelper.GetLeaguePage($"{Args.Id}"), data => Render(data));
        }
    }

    void Render(LeaguePage data, Func<LeagueStanding, LeagueZone>? zone = null)
    {
        page = data;
        days = [];
        playoffs = new();
        int id = page.League.Id;
        View.Show(page, OwnTeamId, zone);
        // a new manager who hasn't joined a league yet only sees the table
        if (id == 0)
            return;
        WireBookmark(View.BookmarkButton, isQualifier ? "QualifierLeague" : "League", id, page.BookmarkId);
        View.AllStars.Show(page.League.AllStarTeam, OwnTeamId);
        if (isQualifier)
            View.AllStars.PlayButton.Active = false;

        Run(LoadBest);
        ShowPerformers();
        ShowMatches();
        if (page.ShowPlayoffsTab)
            Load(View.Tabs[LeagueView.PlayoffsTab], ApiHelper.GetLeaguePlayoffs(id), ShowPlayoffs);

        OpenRequestedTab();
        if (page.League.DivisionId == League.LastDivision && OwnStanding != null)
            ExplainLastDivision(OwnStanding.MatchesPlayed);
        SubscribeToMatches();
    }

    /// <summary>The row of the manager's club in the table. Null if the club plays in another league.</summary>
    LeagueStanding? OwnStanding => page.League.Table.Find(club => club.TeamId == OwnTeamId);

    /// <summary>
    /// In the manager's own league, keeps the scores of all matches up to date. When the matches are over, refreshes
    /// the table.
    /// </summary>
    void SubscribeToMatches()
    {
        var nextMatch = page.NextLeagueMatch;
        List<Match> matches = [nextMatch];
        if (OwnStanding != null)
        {
            matches.AddRange(days.SelectMany(day => day.Matches));
            matches.AddRange(playoffs.Ties.Select(tie => tie.Match));
        }
        SubscribeToScores(matches.DistinctBy(match => match.Id), ShowScore, Load);

        void ShowScore(Match match)
        {
            if (match == nextMatch)
                View.Season.ShowScore(match, OwnTeamId);
            View.Matches.Show(match, OwnTeamId);
            View.Playoffs.ShowScore(match, OwnTeamId);
        }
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
        bool hasLeftFirstTab = visited.Count > 1;
        if (hasLeftFirstTab)
            return;
        bool hasChat = page.League.ChatBoxId != -1;
        if (Args.ShowLeagueAllStarTeamsTab == 1)
            View.Tabs.Select(LeagueView.AllStarsTab);
        else if (Args.ShowTopPerformersTab)
            View.Tabs.Select(LeagueView.PlayersTab);
        else if (Args.ShowLeagueTalk == 1 && hasChat)
        {
            visited.Add(Chat);
            View.Chat.Press();
        }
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
        int wholeSeason = showsWholeSeason ? 1 : 0;
        var request = isQualifier
            ? ApiHelper.GetQualifierLeagueFixtures(id, wholeSeason)
            : ApiHelper.GetLeagueFixturesData(id, wholeSeason);
        Load(View.Tabs[LeagueView.FixturesTab], request, data =>
        {
            days = data.MatchDays;
            View.Matches.Show(days, OwnTeamId, showsWholeSeason);
            SubscribeToMatches();
        });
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
        search.GoButton.Pressed = () => Run(() => OpenLeague(search));
    }

    /// <summary>
    /// Opens the league whose name the manager has typed. If there is none, the popup stays open and keeps the name.
    /// </summary>
    async Task OpenLeague(LeagueSearchView search)
    {
        if (WarnIfEmpty(search.League, "Type a league's name, such as VII.3!"))
            return;
        string name = search.League.Text.Trim();
        // a number can only mean a division, as managers never see the IDs of leagues
        if (int.TryParse(name, out int division))
            name = Format.Roman(division);
        if (await Request(ApiHelper.GetLeaguePage(name)) is { } found)
            Game.Go(new ToLeague(found.League.Id));
    }

    async Task SwapLeague()
    {
        if (!await ConfirmSwap())
            return;
        if (await Request(ApiHelper.SwitchLeague(page.League.Id)) is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        Game.Go(new ToHome());
    }

    /// <summary>
    /// Returns whether the manager accepts the terms of the swap. The terms may change while the manager reads them, so
    /// this keeps asking until they have accepted the current ones.
    /// </summary>
    async Task<bool> ConfirmSwap()
    {
        string acceptedTerms = "";
        while (true)
        {
            if (await Request(ApiHelper.GetLeaguePage($"{page.League.Id}")) is not { } currentPage)
                return false;
            string terms = currentPage.LeagueSwitchText;
            if (!currentPage.CanSwitchLeague)
            {
                Game.Dialogs.ShowToast(terms);
                return false;
            }
            if (terms == acceptedTerms)
                return true;
            if (!await Game.Dialogs.Confirm("Are you sure?", terms, loses: true))
                return false;
            acceptedTerms = terms;
        }
    }
}
