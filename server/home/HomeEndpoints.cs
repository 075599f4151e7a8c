namespace Vantrel.Server;

/// <summary>The operations with which the game starts and refreshes its home page.</summary>
sealed class HomeEndpoints : Endpoints
{
    readonly Dashboards dashboards;

    public HomeEndpoints(World world) : base(world)
    {
        dashboards = new(world);
        Map(ApiHelper.GetLandingPage).To((manager, _) => Start(manager));
        Map(ApiHelper.RefreshDashboard).To(Refresh);
        Map(ApiHelper.GetNetworthComponentsData).To(NetworthOf);
    }

    LandingPageData Start(Manager manager)
    {
        World.LoginRewards.GiveToday(manager);
        // the manager may have closed the game before collecting these rewards
        World.FiveOverMatches.PayUncollected(manager);
        News.AddVersionPopup(World, manager, Call.Query.Number("app_version"));
        return new()
        {
            DashboardDataJsonFormat = dashboards.Create(manager).EncodeToJson(brief: true),
            NetworthComponentsDataJsonFormat = NetworthOf(manager).EncodeToJson(),
            UserCreateTime = manager.JoinedAt,
            Settings = [new() { Key = "website", Value = World.Options.Website }],
            OverridePlayerPrefs = World.WebVisits.Of(manager),
            Networks = [.. World.Options.Networks],
            Told = manager.Lessons.Told,
        };
    }

    RefreshedDashboardData Refresh(Manager manager)
    {
        World.LoginRewards.GiveToday(manager);
        var home = dashboards.Create(manager);
        // the page shows this match now, so the notice that calls the manager to it is obsolete
        if (home.MatchOnFor >= 0) World.Notices.Withdraw(manager, PageNames.Match, home.CurrentlyPlayingMatch.Id);
        return new() { DashboardDataJsonFormat = home.EncodeToJson(brief: true) };
    }

    NetworthComponentsData NetworthOf(Manager manager)
    {
        var club = ClubOf(manager);
        var worth = Networth.Of(club, World);
        return new()
        {
            Status = ResponseStatus.Success,
            ComponentsValues = new()
            {
                CurrentNetworth = worth.Total,
                ChangeInNetworth = worth.DailyChangeOf(club, World),
                PlayersValue = worth.Players,
                FinancesValue = worth.Money,
                StadiumValue = worth.Stadium,
                FanClubSizeValue = worth.Fans,
                ManagerLevelValue = worth.Level,
            },
        };
    }
}
