namespace Vantrel.Game;

[Classic]
public sealed class ClassicHomeController() : HomeControllerBase(new ClassicHomeView())
{
    VictoryKitData kit = new();
    Routine? explanation;

    new ClassicHomeView View => (ClassicHomeView)base.View;

    protected override void Wire()
    {
        Wire(View.NoMatch.JoinLeague, JoinLeague, "FTUE_DASHBOARD_LEAGUE_JOIN_CLICKED", onlyNew: true);
        Wire(View.League, new ToLeague(), "DASHBOARD_LEAGUE_CLICKED", onlyNew: true);
        View.Play.Pressed = () => Game.Frame!.FindMatch();
        View.Auction.Pressed = () => OpenAuctions(View.Auction);
        Wire(View.Alliance, OpenAlliance, "DASHBOARD_ALLIANCE_CLICKED", onlyNew: true);
        View.Shop.Pressed = () =>
        {
            View.Shop.HasNews = false;
            Game.Frame!.OpenFromMenu(new ToShop(Offers.RecordShopVisit()), log: "");
        };
        Wire(View.Friends, OpenFriends, "DASHBOARD_FRIENDS_CLICKED");

        View.FreeGlintcoins.Pressed = () => OpenFreeGlintcoins(View.FreeGlintcoins);
        Wire(View.Leaderboard, new ToLeaderboards(), "DASHBOARD_LEADERBOARDS_CLICKED", onlyNew: true);
        Wire(
            View.Invite,
            () =>
            {
                Game.Events.Log("DASHBOARD_INVITES_CLICKED");
                Game.Go(new ToInviteFriends());
            },
            "DASHBOARD_INVITE_CLICKED",
            onlyNew: true
        );
        Wire(View.Search, new ToSearch(), "DASHBOARD_SEARCH_CLICKED", onlyNew: true);
        Wire(
            View.SaveProgress,
            () => Run(new NetworkHandler(this).SaveProgress),
            "CLICKED_SAVE_PROGRESS",
            onlyNew: true
        );
        Wire(View.GlobalChat, new ToChats(ChatPage.GlobalChatBoxId), "DASHBOARD_CHAT_CLICKED", onlyNew: true);

        Wire(View.DailyQuestLink, OpenDailyGoals, "DASHBOARD_QUESTS_CLICKED", onlyNew: true);
        Wire(View.AllTasks, new ToTasks());
        View.TaskPressed = (task, row) =>
        {
            if (task.IsDone())
                CollectReward(task, row.Contents[0], () => ClassicHomeView.MarkCollected(row));
            else
                Game.OpenTask(task);
        };
        View.Preparation.TaskPressed = task =>
        {
            Game.Events.LogForNewManager($"PREP_{task.Name.Replace(' ', '_')}_CLICKED".ToUpperInvariant());
            Game.OpenPreparationTask(task);
        };
        Wire(View.Forum, new ToForum(-1, UserId: Game.Manager.UserId), "DASHBOARD_FORUM_CLICKED", onlyNew: true);
        View.PostPressed = post =>
        {
            Game.Events.LogForNewManager("DASHBOARD_FORUMPOST_CLICKED");
            Game.Go(new ToForumPost(post.Id));
        };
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
        const string Visits = "dashboard_visit_count";
        const int Round = 4;
        int visit = Game.Preferences.GetInt(Visits, 1);
        View.SaveProgress.HasNews = visit == Round;
        Game.Preferences.SetInt(Visits, visit % Round + 1);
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
        ClassicMatchPanel[] panels = [.. View.Matches.Children.OfType<ClassicMatchPanel>()];
        foreach (var panel in panels)
        {
            Wire(panel, new ToMatch(panel.Match.Id, panel.Match.IsLive), "DASHBOARD_HELMETS_CLICKED", onlyNew: true);
            Wire(panel.LineupButton, new ToLineup(panel.Match.Id), "DASHBOARD_TACTICS_CLICKED");
        }
        // no callback for the end of a match, because the home page reloads then anyway
        SubscribeToScores(panels.Select(panel => panel.Match), match =>
            Array.Find(panels, panel => panel.Match == match)?.ShowScore(data.Team.Id)
        );
        foreach (var news in View.Matches.Children.OfType<NewsBanner>())
            news.Pressed = () =>
                Game.OpenLink(news.Banner.BrowserLink, news.Banner.PageName, news.Banner.PageArguments);
        ShowLastMatch(data.PreviousMatchResult);
        explanation?.Stop();
        // skipped during a live match, because the manager might think that the explanation is about that match, not
        // about the next league match
        if (!Array.Exists(panels, panel => panel.Match.IsLive))
            ExplainPreparation(data.Preparation);
    }

    /// <summary>Explains the preparation for a league match to a new manager.</summary>
    void ExplainPreparation(MatchPreparation preparation)
    {
        if (View.Preparation is not { Active: true, NextTask: not null } || !ShowsHints)
            return;
        var lesson = ClassicLessons.Preparation(Game.Manager.TeamName, Quantity.OfWait(preparation.SecondsUntilMatch));
        if (!Game.SeenHints.Has(lesson.Key))
            explanation = Run(() =>
                RunWhenIdle(() =>
                {
                    Game.Events.LogForNewManager("DASHBOARD_FIRST_VISIT");
                    // scrolls to the league match, which may not be the first one on the scoreboard
                    View.Matches.Children.OfType<ClassicMatchPanel>()
                        .FirstOrDefault(panel => panel.Match.Id == preparation.MatchId)
                        ?.ScrollIntoView();
                    Teach(lesson, View);
                })
            );
    }

    protected override void Show(VictoryKitData kit)
    {
        this.kit = kit;
        ShowLastMatch(Data!.PreviousMatchResult);
    }

    void ShowLastMatch(PreviousMatchResult last)
    {
        View.ShowLastMatch(last, kit);
        Wire(View.EarlierWin, new ToMatchSummary(kit.MatchId), "DASHBOARD_VICTORY_KIT_CLICKED", onlyNew: true);
        if (View.LastMatch.HasNews)
            Wire(View.LastMatch, new ToMatchSummary(kit.MatchId), "DASHBOARD_VICTORY_KIT_CLICKED", onlyNew: true);
        else
            Wire(
                View.LastMatch,
                new ToMatchSummary(last.PreviousMatchId),
                $"DASHBOARD_REASONS_FOR_LOSS_{last.ButtonText}_CLICKED"
            );
    }

    protected override void Show(List<TimedOffer> offers)
    {
        base.Show(offers);
        // offers take the place of the invite button; friends can still be invited on the friends page
        View.Invite.Active = offers.Count == 0;
    }
}
