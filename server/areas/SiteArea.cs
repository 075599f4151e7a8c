namespace Vantrel.Server;

/// <summary>The start of the game and its dashboard.</summary>
sealed class SiteArea : Area
{
    readonly Dashboards dashboards;

    public SiteArea(World world) : base(world)
    {
        dashboards = new(world);
        On<string>(ApiHelper.landingPageLoggedIn, (manager, _) => Start(manager));
        On(ApiHelper.refreshDashboard, Refresh);
        On(ApiHelper.getNetworthComponentsData, NetWorthOf);
        On(ApiHelper.getUserApplicableOffer, manager => new UserApplicableOfferData());

        // for whoever counts what managers do: this server doesn't
        On<string>(ApiHelper.logEventOnServer, _ => new());
        On<string, string, string>(ApiHelper.logPurchaseEventOnServer, (manager, _, _, _) => new());
        On<string>(ApiHelper.updateOnboardingStep, (manager, _) => new());
        On<string>(ApiHelper.markUnityMiniTutorialSeen, (manager, _) => new());
        On<int>(ApiHelper.updateUserFtueProgress, (manager, _) => new());
        On<string, string>(ApiHelper.registerUserPushDevice, (manager, _, _) => new());
        On(ApiHelper.markLocalPnsCancelled, manager => new());
        On<string, string>(ApiHelper.markLocalPnClicked, (manager, _, _) => new());
        On<string, string, long>(ApiHelper.rescheduleLocalPn, (manager, _, _, _) => new());
        On<string, long, string>(ApiHelper.scheduleLocalPn, (manager, _, _, _) => new());
    }

    _ResponseDataModel Start(Manager manager)
    {
        world.LoginRewards.Give(manager);
        return new LandingPageData
        {
            dashboard_data_json_format = dashboards.Create(manager).encodeToJSON(),
            networth_components_data_json_format = NetWorthOf(manager).encodeToJSON(),
            user_createtime = (int)manager.JoinedAt,
        };
    }

    _ResponseDataModel Refresh(Manager manager)
    {
        world.LoginRewards.Give(manager);
        return new RefreshedDashboardData { dashboard_data_json_format = dashboards.Create(manager).encodeToJSON() };
    }

    NetworthComponentsData NetWorthOf(Manager manager)
    {
        var worth = NetWorth.Of(world.Clubs[manager.ClubId], world);
        return new()
        {
            status = "SUCCESS",
            components_values = new()
            {
                current_networth = worth.Total,
                players_value = worth.Players,
                finances_value = worth.Money,
                stadium_value = worth.Stadium,
                fan_club_size_value = worth.Fans,
                manager_level_value = worth.Level,
            },
        };
    }
}
