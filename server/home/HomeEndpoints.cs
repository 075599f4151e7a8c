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
        World.LoginRewards.GiveToday(manager);
        // the manager may have closed the game before collecting these rewards
        World.FiveOverMatches.PayUncollected(manager);
        ReleaseNotes.AddVersionPopup(World, manager, Call.Query.ReadNumber("app_version"));
        return new()
        {
            DashboardJson = dashboards.Create(manager).EncodeToJson(brief: true),
            NetWorthJson = ShowNetWorth(manager).EncodeToJson(),
            JoinedAt = manager.JoinedAt,
            Preferences = [new() { Key = "website", Value = World.Options.Website }],
            MorePreferences = World.WebVisits.CreatePageArguments(manager),
            Networks = [.. World.Options.Networks],
            SeenHints = manager.Lessons.Told,
        };
    }

    RefreshedDashboardData Refresh(Manager manager)
    {
        World.LoginRewards.GiveToday(manager);
        var dashboard = dashboards.Create(manager);
        // the home page now leads to the live match, so the notice about its start isn't needed any more
        bool isMatchLive = dashboard.SecondsSinceMatchStart >= 0;
        if (isMatchLive)
            World.Notices.Withdraw(manager, PageNames.Match, dashboard.CurrentOrNextMatch.Id);
        return new() { DashboardJson = dashboard.EncodeToJson(brief: true) };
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
                DailyChange = worth.DailyChangeOf(club, World),
                PlayersValue = worth.Players,
                MoneyValue = worth.Money,
                StadiumValue = worth.Stadium,
                FanClubSizeValue = worth.Fans,
                ManagerLevelValue = worth.Level,
            },
        };
    }
}
