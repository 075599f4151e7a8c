namespace Vantrel.Game;

/// <summary>A league with all that is known of its season. Newcomers have leagues of their own kind, on the same page.</summary>
public sealed partial class LeagueController : BaseController<LeagueView, ToLeague>
{
    const int Playoffs = 1, AllStars = 2, Best = 3, Fixtures = 4;

    static readonly string[] visits = ["LEAGUE_OVERVIEW_TAB", "", "LEAGUE_ALLSTARS_TAB", "LEAGUE_PERFORMERS_TAB", "LEAGUE_MATCHES_TAB"];

    readonly HashSet<int> visited = [];
    LeaguePage page = new();

    /// <summary>The manager has asked for all matches of the season.</summary>
    bool isWhole;

    /// <summary>What the tabs show besides the table, as far as they have been opened.</summary>
    List<LeagueFixtures> days = [];
    LeaguePlayoffsData playoffs = new();

    bool isOfNewcomers;

    int OwnTeam => Game.Manager.ClubId;

    /// <summary>In his own league he waits for the next match, and for the next season: what they bring is celebrated at once.</summary>
    public override Attention Attention => Given.Id <= 0 ? Attention.Little : base.Attention;

    /// <summary>He has been welcomed.</summary>
    public override Way Here => Given with { VisitingLeaguepageForFirstTime = false };

    protected override void Start()
    {
        Wire(View.ShareButton, () => Game.Images.ShareScreenshot("League Page Standings", ""), "LEAGUE_PAGE_SHARE_CLICKED");
        Wire(View.ManualButton, new ToGameManualCategory(ManualPart.League));
        View.SearchButton.Pressed = AskForLeague;
        View.SwapButton.Pressed = () => Run(Move);
        View.Season.Pressed = () => GoToMatch();
        View.Season.WayOn.Pressed = GoOn;
        View.Season.TimeHasCome = View.NextRound.TimeHasCome = View.Promotions.TimeHasCome = Load;
        View.Talk.Pressed = () => Run(Talk);
        View.Matches.MoreButton.Pressed = () =>
        {
            isWhole = true;
            ShowMatches();
        };
        View.Views.Changed += LogVisit;
        WireBest();
        LogVisit(0);
        // others come into a league of newcomers while he looks
        if (Given.Id <= 0 && Game.Manager.IsNewcomer) Follow(Rooms.OfManager(Game.Manager.UserId), Load);
        else if (Given.Id <= 0) Follow(Rooms.OfManager(Game.Manager.UserId), Load, _ => Run(LookAgain));
        else Load();
    }

    protected override void ShownAgain() => Load();

    /// <summary>His players get better while he looks, or his club changes leagues: in another window of his, or because somebody has agreed to swap.</summary>
    async Task LookAgain()
    {
        // who has lost his place has been asked already whether he wants one again
        if (!View.Shown || !View.Part.HasContents) return;
        if (await Request(ApiHelper.LeaguePageUrl($"{Given.Id}"), quiet: true, refused: _ => { }) is not { } now) return;
        if (now.League.Id == page.League.Id) View.Show(page = now, OwnTeam);
        else Load();
    }

    void LogVisit(int tab)
    {
        if (visited.Add(tab) && visits[tab] != "") Game.Events.LogNewUser(visits[tab]);
    }

    void Load()
    {
        // the club goes up from there while he looks
        isOfNewcomers = Given.Id > 0 ? Given.IsQualifier : Game.Manager.IsNewcomer;
        (View.SearchButton.Active, View.TipsButton.Active) = (!isOfNewcomers, isOfNewcomers);
        View.Promotions.Active &= isOfNewcomers;
        if (isOfNewcomers)
        {
            Game.Events.LogNewUser("LEAGUE_PAGE_REQUEST_SEND");
            Load(View, ApiHelper.QualificationLeaguePageUrl(Given.Id), Render, refused: Await);
        }
        else Load(View, ApiHelper.LeaguePageUrl($"{Given.Id}"), data => Render(data));
    }

    void Render(LeaguePage data, Func<LeagueStatus, LeagueZone>? zone = null)
    {
        (page, days, playoffs) = (data, [], new());
        int id = page.League.Id;
        View.Show(page, OwnTeam, zone);
        if (id == 0) return;
        WireBookmark(View.BookmarkButton, isOfNewcomers ? "QualifierLeague" : "League", id, page.BookmarkId);
        View.AllStars.Show(page.League.AllStarTeam, OwnTeam);
        View.AllStars.PlayButton.Active &= !isOfNewcomers;
        Run(LoadBest);
        ShowPerformers();
        ShowMatches();
        if (page.ShowPlayoffsTab) Load(View.Views[Playoffs], ApiHelper.LeaguePlayoffsDataUrl(id), ShowPlayoffs);
        OpenWanted();
        if (page.League.DivisionId == League.LastDivision && page.League.LeagueStatuses.Find(club => club.TeamId == OwnTeam) is { } own)
            ExplainLastDivision(own.MatchesPlayed);
        FollowMatches();
    }

    /// <summary>In his own league he sees how all matches go on. When they are over, the table changes.</summary>
    void FollowMatches()
    {
        var next = page.NextLeagueMatch;
        bool isOwn = page.League.LeagueStatuses.Exists(club => club.TeamId == OwnTeam);
        var others = days.SelectMany(day => day.Matches).Concat(playoffs.Ties.Select(tie => tie.Match)).Where(_ => isOwn);
        FollowScores(others.Prepend(next).DistinctBy(match => match.Id), match =>
        {
            if (match == next) View.Season.ShowScore(match, OwnTeam);
            View.Matches.Show(match, OwnTeam);
            View.Playoffs.ShowScore(match, OwnTeam);
        }, Load);
    }

    void ExplainLastDivision(int matchesPlayed) => Teach(LeagueLessons.LastDivision, View, () =>
    {
        Game.Events.Log("DIV_VII_FIRST_LEAGUE_POPUP_DISMISSED");
        if (matchesPlayed >= LeaguePage.RoundsToMove) return;
        View.SearchButton.Reveal();
        Teach(LeagueLessons.OtherLeagues, View, () => Game.Events.Log("league_page_league_switch_VESSI_DISMISSED"));
    });

    /// <summary>A server may have sent the manager to a part of the page.</summary>
    void OpenWanted()
    {
        if (visited.Count > 1) return;
        if (Given.ShowLeagueAllStarTeamsTab == 1) View.Views.Choose(AllStars);
        else if (Given.ShowTopPerformersTab) View.Views.Choose(Best);
        else if (Given.ShowLeagueTalk == 1 && page.League.ChatBoxId != -1 && visited.Add(-1)) View.Talk.Press();
    }

    void ShowPlayoffs(LeaguePlayoffsData data)
    {
        playoffs = data;
        View.Playoffs.Show(data, OwnTeam);
        FollowMatches();
        View.Playoffs.RulesButton.Pressed = () => Game.Dialogs.ShowScrollableDescriptionPopup(data.PlayoffsDescriptionMessage, "League PlayOffs");
    }

    void ShowMatches()
    {
        int id = page.League.Id, full = isWhole ? 1 : 0;
        Load(
            View.Views[Fixtures], isOfNewcomers ? ApiHelper.GetQualifierLeagueLeagueFixturesData(id, full) : ApiHelper.GetLeagueFixturesData(id, full),
            data =>
            {
                days = data.Fixtures;
                View.Matches.Show(days, OwnTeam, isWhole);
                FollowMatches();
            });
    }

    /// <summary>What he has said there is among the last words on the page.</summary>
    async Task Talk()
    {
        await Game.Open(new ToChat(page.League.ChatBoxId, View.Title)).Left();
        Load();
    }

    void GoToMatch()
    {
        if (page.NextLeagueMatch.Id > 0) Game.Go(new ToMatch(page.NextLeagueMatch.Id, page.NextLeagueMatch.IsLive));
    }

    void GoOn()
    {
        if (page.League.Id == 0) Game.Go(new ToLeagueJoin());
        else if (page.NextLeagueMatch.IsLive) GoToMatch();
        else
        {
            Game.Preferences.SetInt(HomeDocument.LineupIsNews, 0);
            Game.Events.Log("LEAGUE_PAGE_TACTICS_CLICKED");
            if (Given.VisitingLeaguepageForFirstTime) Game.Events.LogNewUser("FTUE_LEAGUE_PAGE_TACTICS_CLICKED");
            Game.Go(new ToSetOrder(page.NextLeagueMatch.Id));
        }
    }

    void AskForLeague()
    {
        var search = Show(new LeagueSearchView());
        search.GoButton.Pressed = () => Run(() => Find(search));
    }

    /// <summary>Who has mistyped the name still has his page, and what he has typed.</summary>
    async Task Find(LeagueSearchView search)
    {
        if (IsMissing(search.League, "Write the name of a league, such as VII.3!")) return;
        string wanted = search.League.Text.Trim();
        // the only numbers that he reads anywhere are those of the divisions
        if (int.TryParse(wanted, out int division)) wanted = Format.Roman(division);
        if (await Request(ApiHelper.LeaguePageUrl(wanted)) is not { } found) return;
        Game.Go(new ToLeague(found.League.Id));
    }

    async Task Move()
    {
        // places are taken while he thinks, and a friend may come to him: he agrees to what is so when he says yes
        for (string agreed = "";;)
        {
            if (await Request(ApiHelper.LeaguePageUrl($"{page.League.Id}")) is not { } now) return;
            if (!now.CanSwapLeague)
            {
                Game.Dialogs.ShowToast(now.LeagueSwapReason);
                return;
            }
            if (now.LeagueSwapReason == agreed) break;
            agreed = now.LeagueSwapReason;
            if (!await Game.Dialogs.Confirms("Are You Sure?", agreed, loses: true)) return;
        }
        if (await Request(ApiHelper.SwapLeague(page.League.Id)) is not { } answer) return;
        Game.Dialogs.ShowToast(answer);
        Game.Go(new ToHome());
    }
}
