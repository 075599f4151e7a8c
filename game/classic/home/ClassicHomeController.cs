namespace Vantrel.Game;

[Classic]
public sealed class ClassicHomeController() : HomeController(new ClassicHomeView())
{
    VictoryKitData kit = new();
    Routine? explaining;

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
            Game.Frame!.Choose(new ToShop(Offers.EnterShop()), log: "");
        };
        Wire(View.Friends, OpenFriends, "DASHBOARD_FRIENDS_CLICKED");

        View.FreeGlintcoins.Pressed = () => OpenFreeGlintcoins(View.FreeGlintcoins);
        Wire(View.Leaderboard, new ToLeaderboards(), "DASHBOARD_LEADERBOARDS_CLICKED", onlyNew: true);
        Wire(View.Invite, () =>
        {
            Game.Events.Log("DASHBOARD_INVITES_CLICKED");
            Game.Go(new ToInviteFriends());
        }, "DASHBOARD_INVITE_CLICKED", onlyNew: true);
        Wire(View.Search, new ToSearch(), "DASHBOARD_SEARCH_CLICKED", onlyNew: true);
        Wire(View.SaveProgress, () => Run(new NetworkDesk(this).SaveProgress), "CLICKED_SAVE_PROGRESS", onlyNew: true);
        Wire(View.GlobalChat, new ToChats(GlobalChatResponse.GlobalChatBoxId), "DASHBOARD_CHAT_CLICKED", onlyNew: true);

        Wire(View.DailyGoals, OpenQuests, "DASHBOARD_QUESTS_CLICKED", onlyNew: true);
        Wire(View.AllTasks, new ToTasks());
        View.TaskPressed = (task, line) =>
        {
            if (task.IsDone()) Collect(task, line.Parts[0], () => ClassicHomeView.Tick(line));
            else Game.TakeUp(task);
        };
        View.Preparation.Chosen = task =>
        {
            Game.Events.LogNewUser($"PREP_{task.Name.Replace(' ', '_')}_CLICKED".ToUpperInvariant());
            Game.Prepare(task);
        };
        Wire(View.Forum, new ToForum(-1, UserId: Game.Manager.UserId), "DASHBOARD_FORUM_CLICKED", onlyNew: true);
        View.PostPressed = post =>
        {
            Game.Events.LogNewUser("DASHBOARD_FORUMPOST_CLICKED");
            Game.Go(new ToForumPost(post.Id));
        };
    }

    protected override void Start()
    {
        base.Start();
        RemindOfSafety();
    }

    protected override void ShownAgain()
    {
        base.ShownAgain();
        RemindOfSafety();
    }

    /// <summary>Marks the button for keeping the club safe on every fourth visit.</summary>
    void RemindOfSafety()
    {
        const string Visits = "dashboard_visit_count";
        const int Round = 4;
        int visit = Game.Preferences.GetInt(Visits, 1);
        View.SaveProgress.HasNews = visit == Round;
        Game.Preferences.SetInt(Visits, visit % Round + 1);
    }

    void OpenAlliance()
    {
        if (Game.Admits(new ToAlliance())) Game.Go(new ToAlliance());
    }

    protected override void Show(DashboardData data)
    {
        View.Show(data, Game.Manager, Game.OpensAt);
        (View.FreeGlintcoins.HasNews, View.Auction.HasNews, View.Shop.HasNews) = (IsFreeNews, IsAuctionNews, Game.Frame!.Waits(typeof(ToShop)));
        View.DailyGoals.HasNews = data.ShowQuestIndicator;
        MatchBoard[] boards = [.. View.Matches.Children.OfType<MatchBoard>()];
        foreach (var board in boards)
        {
            Wire(board, new ToMatch(board.Match.Id, board.Match.IsLive), "DASHBOARD_HELMETS_CLICKED", onlyNew: true);
            Wire(board.Lineup, new ToSetOrder(board.Match.Id), "DASHBOARD_TACTICS_CLICKED");
        }
        // nothing to do when a match ends: home then gets new data anyway
        FollowScores(
            boards.Select(board => board.Match), match => Array.Find(boards, board => board.Match == match)?.ShowScore(data.Team.Id));
        foreach (var news in View.Matches.Children.OfType<NewsBanner>())
            news.Pressed = () => Game.Follow(news.Banner.BrowserLink, news.Banner.PrefabPath, news.Banner.BundleData);
        ShowLastMatch(data.PreviousMatchResult);
        explaining?.Stop();
        // during a match, the explanation would seem to be about that one
        if (!Array.Exists(boards, board => board.Match.IsLive)) ExplainPreparation(data.PreparationBarData);
    }

    /// <summary>Explains the preparation for a league match to a new manager.</summary>
    void ExplainPreparation(PreparationBarData preparation)
    {
        if (View.Preparation is not { Active: true, Next: not null } || !IsLearning) return;
        var lesson = ClassicLessons.Preparation(Game.Manager.TeamName, Quantity.OfWait(preparation.TimeLeftForCorrespondingMatch));
        if (!Game.Told.Has(lesson.Told)) explaining = Run(() => WhenFree(() =>
        {
            Game.Events.LogNewUser("DASHBOARD_FIRST_VISIT");
            // the league match may not be the first one on the scoreboard
            View.Matches.Children.OfType<MatchBoard>().FirstOrDefault(board => board.Match.Id == preparation.CorrespondingMatchId)?.Reveal();
            Teach(lesson, View);
        }));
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
        if (View.LastMatch.HasNews) Wire(View.LastMatch, new ToMatchSummary(kit.MatchId), "DASHBOARD_VICTORY_KIT_CLICKED", onlyNew: true);
        else Wire(View.LastMatch, new ToMatchSummary(last.PreviousMatchId), $"DASHBOARD_REASONS_FOR_LOSS_{last.ButtonText}_CLICKED");
    }

    protected override void Show(List<ApplicableOffer> offers)
    {
        base.Show(offers);
        // there is only room for one of the two, and managers can also be invited on the friends page
        View.Invite.Active = offers.Count == 0;
    }
}
