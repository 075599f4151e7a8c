namespace Vantrel.Server;

/// <summary>The operations that the game calls when it starts, and when it refreshes its home page.</summary>
sealed class HomeEndpoints : Endpoints
{
    readonly Dashboards dashboards;

    public HomeEndpoints(World world)
        : base(world)
    {
        dashboards = new(world);
        Map(ApiHelper.GetLandingPage).To((manager, _) => Start(manager));
        Map(ApiHelper.RefreshDashboard).To(Refresh);
        Map(ApiHelper.GetNetWorthComponents).To(ShowNetWorth);
    }

    LandingPageData Start(Manager manager)
    {
        World.RunOrSkip(() => PayOutstandingRewards(manager));
        World.RunOrSkip(() => ReleaseNotes.AddVersionPopup(World, manager, Call.Query.ReadNumber("app_version")));
        return CreateLandingPage(manager);
    }

    /// <summary>
    /// Pays today's reward, and what the manager hadn't collected from five-over matches when they closed the game.
    /// </summary>
    void PayOutstandingRewards(Manager manager)
    {
        World.LoginRewards.GiveToday(manager);
        World.FiveOverMatches.PayUncollected(manager);
    }

    LandingPageData CreateLandingPage(Manager manager) =>
        new()
        {
            DashboardJson = dashboards.Create(manager).EncodeToJson(brief: true),
            NetWorthJson = ShowNetWorth(manager).EncodeToJson(),
            JoinedAt = manager.JoinedAt,
            Preferences = [new() { Key = "website", Value = World.Options.Website }],
            MorePreferences = World.WebVisits.CreatePageArguments(manager),
            Networks = [.. World.Options.Networks],
            SeenHints = manager.Lessons.Told,
        };

    RefreshedDashboardData Refresh(Manager manager)
    {
        World.RunOrSkip(() => World.LoginRewards.GiveToday(manager));
        var dashboard = dashboards.Create(manager);
        WithdrawStartNotice(manager, dashboard);
        var answer = new RefreshedDashboardData { DashboardJson = dashboard.EncodeToJson(brief: true) };
        World.AddOrSkip(() => World.Preparations.AddBarTo(answer, manager));
        return answer;
    }

    /// <summary>
    /// Withdraws the notice about the start of a live match, because the home page now leads to the match itself.
    /// </summary>
    void WithdrawStartNotice(Manager manager, DashboardData dashboard)
    {
        bool isMatchLive = dashboard.SecondsSinceMatchStart >= 0;
        if (isMatchLive)
            World.Notices.Withdraw(manager, PageNames.Match, dashboard.CurrentOrNextMatch.Id);
    }

    NetWorthData ShowNetWorth(Manager manager)
    {
        var club = ClubOf(manager);
        var worth = NetWorth.Of(club, World);
        return new()
        {
            Status = ResponseStatus.Success,
            Breakdown = new()
            {
                Total = worth.Total,
                DailyChange = worth.DailyChangeOf(club),
                PlayersValue = worth.Players,
                MoneyValue = worth.Money,
                StadiumValue = worth.Stadium,
                FanClubSizeValue = worth.Fans,
                ManagerLevelValue = worth.Level,
            },
        };
    }
}
