/*
 * Answers the requests with which the game starts and keeps its main page current. Start and
 * Refresh both give the login reward first and then build the dashboard, so its figures are taken
 * after the reward. Start also packs in the net worth, which NetWorthOf supplies to its own
 * request as well. The nested records travel as JSON strings inside the outer answer.
 */
namespace Vantrel.Server;

/// <summary>The start of the game and its dashboard.</summary>
sealed class SiteArea : Area
{
    readonly Dashboards dashboards;

    public SiteArea(World world) : base(world)
    {
        dashboards = new(world);
        // The request carries a string that Start doesn't need, so it is dropped here.
        On<string>(ApiHelper.landingPageLoggedIn, (manager, _) => Start(manager));
        On(ApiHelper.refreshDashboard, Refresh);
        On(ApiHelper.getNetworthComponentsData, NetWorthOf);
        On(ApiHelper.getUserApplicableOffer, manager => new UserApplicableOfferData());
    }

    _ResponseDataModel Start(Manager manager)
    {
        // This has to precede the dashboard and the net worth below, or they would be computed
        // without the reward.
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
        // The parts and the total come from one calculation, so they belong to the same moment.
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
