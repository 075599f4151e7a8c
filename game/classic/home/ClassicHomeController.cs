/*
 * Connects the buttons of the classic home page to their targets and fills the page when data
 * arrives. Wire attaches the handlers that don't depend on loaded data, while the Show overloads
 * take dashboard data, a victory kit and timed offers separately. Dashboard data goes to the view
 * first, because the match panels are then read back from it to be wired. The links to the last
 * match need both the dashboard data and the kit, so both of those overloads call ShowLastMatch,
 * with the kit held in a field between calls. A lesson about match preparation may follow, and the
 * next dashboard data stops it.
 */
namespace Vantrel.Game;

[Classic]
public sealed class ClassicHomeController() : HomeControllerBase(new ClassicHomeView())
{
    /// <summary>
    /// Starts as an empty kit, so that ShowLastMatch can run before a real one has arrived.
    /// </summary>
    VictoryKitData kit = new();
    /// <summary>
    /// The lesson started last, kept so that new data can stop it. Null until the first one starts.
    /// </summary>
    Routine? explanation;

    /// <summary>
    /// Hides the base property to give typed access. The cast holds because the constructor passes
    /// a ClassicHomeView to the base class.
    /// </summary>
    new ClassicHomeView View => (ClassicHomeView)base.View;

    protected override void Wire()
    {
        WireTiles();
        WireLinks();
        WireLists();
    }

    void WireTiles()
    {
        Wire(View.NoMatch.JoinLeague, JoinLeague, "FTUE_DASHBOARD_LEAGUE_JOIN_CLICKED", onlyNew: true);
        Wire(View.League, new ToLeague(), "DASHBOARD_LEAGUE_CLICKED", onlyNew: true);
        View.Play.Pressed = () => Game.Frame!.FindMatch();
        View.Auction.Pressed = () => OpenAuctions(View.Auction);
        Wire(View.Alliance, OpenAlliance, "DASHBOARD_ALLIANCE_CLICKED", onlyNew: true);
        View.Shop.Pressed = OpenShop;
        Wire(View.Friends, OpenFriends, "DASHBOARD_FRIENDS_CLICKED");
    }

    void WireLinks()
    {
        View.FreeGlintcoins.Pressed = () => OpenFreeGlintcoins(View.FreeGlintcoins);
        Wire(View.Leaderboard, new ToLeaderboards(), "DASHBOARD_LEADERBOARDS_CLICKED", onlyNew: true);
        Wire(View.Invite, InviteFriends, "DASHBOARD_INVITE_CLICKED", onlyNew: true);
        Wire(View.Search, new ToSearch(), "DASHBOARD_SEARCH_CLICKED", onlyNew: true);
        Wire(
            View.SaveProgress,
            () => Run(new NetworkHandler(this).SaveProgress),
            "CLICKED_SAVE_PROGRESS",
            onlyNew: true
        );
        Wire(View.GlobalChat, new ToChats(ChatPage.GlobalChatBoxId), "DASHBOARD_CHAT_CLICKED", onlyNew: true);
    }

    void WireLists()
    {
        Wire(View.DailyQuestLink, () => OpenDailyGoals(), "DASHBOARD_QUESTS_CLICKED", onlyNew: true);
        Wire(View.AllTasks, new ToTasks());
        View.TaskPressed = OnTaskPressed;
        View.Preparation.TaskPressed = OpenPreparationTask;
        Wire(View.Forum, new ToForum(UserId: Game.Manager.UserId), "DASHBOARD_FORUM_CLICKED", onlyNew: true);
        View.PostPressed = OpenPost;
    }

    void OpenShop()
    {
        // Clears the mark at once. The next dashboard data sets it again from what the frame
        // reports.
        View.Shop.HasNews = false;
        Game.Frame!.OpenFromMenu(new ToShop(Offers.RecordShopVisit()), log: "");
    }

    void InviteFriends()
    {
        // A different event from the DASHBOARD_INVITE_CLICKED that is passed to Wire for the same
        // button; the names differ by one letter.
        Game.Events.Log("DASHBOARD_INVITES_CLICKED");
        Game.Go(new ToInviteFriends());
    }

    void OnTaskPressed(DashboardTask task, ClassicRow row)
    {
        // A finished task is collected on the spot, and its row is marked through the callback. An
        // unfinished one opens instead.
        if (task.IsDone())
            CollectReward(task, row.Contents[0], () => ClassicHomeView.MarkCollected(row));
        else
            Game.OpenTask(task);
    }

    void OpenPreparationTask(MatchPreparationTask task)
    {
        // A task named "Pick squad" gives PREP_PICK_SQUAD_CLICKED.
        Game.Events.LogForNewManager($"PREP_{task.Name.Replace(' ', '_')}_CLICKED".ToUpperInvariant());
        Game.OpenPreparationTask(task);
    }

    void OpenPost(ForumPost post)
    {
        Game.Events.LogForNewManager("DASHBOARD_FORUMPOST_CLICKED");
        Game.Go(new ToForumPost(post.Id));
    }

    protected override void OnStart()
    {
        base.OnStart();
        MarkSaveProgress();
    }

    protected override void OnResumed()
    {
        base.OnResumed();
        MarkSaveProgress();
    }

    /// <summary>Marks the "Save club" button as new on every fourth visit to the page.</summary>
    void MarkSaveProgress()
    {
        const string VisitKey = "dashboard_visit_count";
        const int MarkedVisit = 4;
        // The stored number is that of the current visit, and 1 if nothing is stored. Visits 1, 2
        // and 3 store 2, 3 and 4; the fourth reads 4, sets the mark and stores 1, so the next
        // visit clears the mark and counts afresh. Coming back to the page counts as a visit too.
        int visit = Game.Preferences.GetInt(VisitKey, 1);
        bool isMarked = visit == MarkedVisit;
        View.SaveProgress.HasNews = isMarked;
        Game.Preferences.SetInt(VisitKey, isMarked ? 1 : visit + 1);
    }

    void OpenAlliance()
    {
        if (Game.CheckUnlocked(new ToAlliance()))
            Game.Go(new ToAlliance());
    }

    protected override void Show(DashboardData data)
    {
        View.Show(data, Game.Manager, Game.LockedUntilLevel);
        View.FreeGlintcoins.HasNews = HasFreeGlintcoinsNews;
        View.Auction.HasNews = HasAuctionNews;
        View.Shop.HasNews = Game.Frame!.HasNewsOn(typeof(ToShop));
        View.DailyQuestLink.HasNews = data.HasGoalRewardToCollect;
        WireScoreboard(data.Team.Id);
        ShowLastMatch(data.PreviousMatchResult);
        // Stopped before the check for live matches, so an old lesson ends even if no new one
        // starts.
        explanation?.Stop();
        // skipped during a live match, because the manager might think that the explanation is about that match, not
        // about the next league match
        bool hasLiveMatch = View.MatchPanels.Any(panel => panel.Match.IsLive);
        if (!hasLiveMatch)
            ExplainPreparation(data.Preparation);
    }

    void WireScoreboard(int ownTeamId)
    {
        // A copy of the current panels, which ShowScore goes on searching whenever a score arrives
        // later.
        ClassicMatchPanel[] panels = [.. View.MatchPanels];
        foreach (var panel in panels)
        {
            Wire(panel, new ToMatch(panel.Match.Id, panel.Match.IsLive), "DASHBOARD_HELMETS_CLICKED", onlyNew: true);
            Wire(panel.LineupButton, new ToLineup(panel.Match.Id), "DASHBOARD_TACTICS_CLICKED");
        }
        // no callback for the end of a match, because the home page reloads then anyway
        SubscribeToScores(panels.Select(panel => panel.Match), ShowScore);
        foreach (var news in View.Matches.Children.OfType<NewsBanner>())
            news.Pressed = () =>
                Game.OpenLink(news.Banner.BrowserLink, news.Banner.PageName, news.Banner.PageArguments);

        void ShowScore(Match match)
        {
            // A score for a match without a panel is ignored.
            var matchPanel = Array.Find(panels, panel => panel.Match == match);
            matchPanel?.ShowScore(ownTeamId);
        }
    }

    /// <summary>Explains the preparation for a league match to a new manager.</summary>
    void ExplainPreparation(MatchPreparation preparation)
    {
        bool hasOpenTask = View.Preparation is { Active: true, NextTask: not null };
        if (hasOpenTask && ShowsHints && !Game.SeenHints.Has(ClassicLessons.PreparationKey))
            explanation = Run(() => RunWhenIdle(TeachPreparation));

        void TeachPreparation()
        {
            Game.Events.LogForNewManager("DASHBOARD_FIRST_VISIT");
            // scrolls to the league match, which may not be the first one on the scoreboard
            var leagueMatch = View.MatchPanels.FirstOrDefault(panel => panel.Match.Id == preparation.MatchId);
            leagueMatch?.ScrollIntoView();
            // the manager may have been busy for minutes, so the time left has to be read again
            int secondsLeft = Game.Home.Data!.Preparation.SecondsUntilMatch;
            Teach(ClassicLessons.Preparation(Game.Manager.TeamName, Quantity.OfTime(secondsLeft)), View);
        }
    }

    protected override void Show(VictoryKitData kit)
    {
        // Stored before the redraw, because ShowLastMatch reads the field. The dashboard data must
        // be loaded by now, since the previous result comes from there.
        this.kit = kit;
        ShowLastMatch(Data!.PreviousMatchResult);
    }

    /// <summary>
    /// Wires the links anew on each call, because their targets depend on the result and the kit.
    /// If the last match is marked as news, it leads to the kit's match; otherwise it leads to the
    /// previous match, and the event name includes its button text.
    /// </summary>
    void ShowLastMatch(PreviousMatchResult lastMatch)
    {
        View.ShowLastMatch(lastMatch, kit);
        Wire(View.EarlierWin, new ToMatchSummary(kit.MatchId), "DASHBOARD_VICTORY_KIT_CLICKED", onlyNew: true);
        if (View.LastMatch.HasNews)
            Wire(View.LastMatch, new ToMatchSummary(kit.MatchId), "DASHBOARD_VICTORY_KIT_CLICKED", onlyNew: true);
        else
            Wire(
                View.LastMatch,
                new ToMatchSummary(lastMatch.PreviousMatchId),
                $"DASHBOARD_REASONS_FOR_LOSS_{lastMatch.ButtonText}_CLICKED"
            );
    }

    protected override void Show(List<TimedOffer> offers)
    {
        base.Show(offers);
        // offers take the place of the invite button; friends can still be invited on the friends page
        View.Invite.Active = offers.Count == 0;
    }
}
