/*
 * Keeps two sets of the manager's figures, one in the home header and one for the other pages, and
 * wires the buttons around them. wireHeader assigns the button actions, and those that log an
 * event pass through Go, which logs first and then navigates. UpdateTopMenuForNewDashboard writes
 * the same amounts to both sets, so either is current when it appears. renderHead then picks the
 * visible set from AtHome and the purses from the open page, and purseOf follows the same split
 * when a reward needs a target.
 */
namespace Vantrel.Game;

/// <summary>What stands over the pages: the manager's figures, and the ways from there.</summary>
public sealed partial class PageLayoutController
{
    /// <summary>From this level on, managers are told where something waits for them.</summary>
    const int FirstLevelWithNews = 4;

    /// <summary>The figures have been shown once; from then on they count.</summary>
    bool top_huds_rendered;

    /// <summary>
    /// The template of the open page, or an empty text if none is open. The credits button reads it
    /// inside its lambda, so it names the page open at the press, not at wiring.
    /// </summary>
    string Referral => active_content_panel_instance?.Template ?? "";

    void wireHeader()
    {
        var home = view.HomeHeader;
        home.Crest.Pressed = view.LeftMenu.Crest.Pressed = () => Leave("DASHBOARD_TEAM_HQ", () => game.gotoTeam(game.current_user_data!.team_id));
        // Both money purses get the same actions, so the button behaves alike at home and
        // elsewhere. Each needs a More button, since the code doesn't check for null.
        foreach (var purse in new[] { home.Money, view.Money })
        {
            purse.Pressed = () =>
            {
                Go("CLICKED_HUD_FINANCE", game.gotoTeamFinances);
                game.firebaseTracker("VISITED_FINANCE_PAGE");
            };
            purse.More!.Pressed = () => OpenShop("top_hud_buy_finances");
        }
        foreach (var purse in new[] { home.Glintcoins, view.Glintcoins })
        {
            purse.Pressed = () => Go("CLICKED_HUD_CREDITS", () => game.gotoCreditsPage(Referral), sells: true);
            purse.More!.Pressed = () => Go("CLICKED_HUD_BUY_CREDITS", () => OpenShop("top_hud_buy_credits"), sells: true);
        }
        home.Reputation.Pressed = view.Reputation.Pressed = () =>
        {
            Go("CLICKED_HUD_MRP", () => game.gotoMRPPage());
            game.firebaseTracker("VISITED_MRP_PAGE");
        };
        home.Notifications.Pressed = () => game.openNotificationsPopup();
        home.MatchTracker.Pressed = () => Go("MATCH_TRACKER_CLICKED", game.openMatchTrackersPopup);
        home.Settings.Pressed = () => Go("CLICKED_HUD_SETTINGS", () => game.openPopup("SettingsPanel"));
        view.TopBar.BackButton.Pressed = () => goBack();
    }

    /// <param name="sells">Something can be bought there.</param>
    void Go(string event_type, Action there, bool sells = false)
    {
        // A selling button logs two events, the purchase event first. Both are sent before the
        // page changes.
        if (sells) game.logPurchaseEventOnServer(event_type);
        game.logEventOnServerNewUser(event_type);
        there();
    }

    /// <summary>Shows the manager's figures as the last answer of the server gave them. Those that can be seen count.</summary>
    public void UpdateTopMenuForNewDashboard()
    {
        // Without a loaded manager, or with the id -1, everything keeps its last state, the foot
        // menu included.
        if (game.current_user_data is not { user_id: not -1 } manager) return;
        var home = view.HomeHeader;
        home.ClubName = manager.team_name;
        home.ToNextLevel = $"{manager.points_for_next_mrp_level} to level {manager.manager_level + 1}";
        // The bar holds a fraction and the server sends percents. A bar at 0.45 gives 45; if the
        // server says 60, it runs from 45 to 60 in 0.6 seconds, and if it says 45, nothing moves.
        float way = MathF.Round(home.Way.Value * 100);
        if (way != manager.percentage_for_next_mrp_level) fillBar(way, manager.percentage_for_next_mrp_level, .6f);
        (home.Crest.Logo, home.Crest.Level) = (manager.club_logo_url, manager.manager_level);
        foreach (var (purse, amount) in new (Purse, double)[]
        {
            (home.Money, manager.current_balance), (view.Money, manager.current_balance), (home.Glintcoins, manager.credits),
            (view.Glintcoins, manager.credits), (home.Reputation, manager.reputation_points), (view.Reputation, manager.reputation_points),
        })
        {
            if (!top_huds_rendered) purse.Show(amount);
            else if (purse.Value != amount) purse.CountTo(amount);
        }
        // Set only after the loop, so that all six purses show their first amount at once instead
        // of counting up to it.
        top_huds_rendered = true;

        home.MatchTracker.Active = manager is { manager_level: >= 2, match_tracker_count: > 0 };
        home.MatchTracker.News = manager.match_tracker_count;
        int news = Math.Max(0, manager.notification_counter);
        // Below level 4 a positive count isn't written, but zero is at any level, so a mark can
        // still be cleared. A negative count has become zero above.
        if (news == 0 || manager.manager_level >= FirstLevelWithNews) home.Notifications.News = news;

        var menu = view.LeftMenu;
        (menu.Crest.Logo, menu.Crest.Level) = (manager.club_logo_url, manager.manager_level);
        (menu.Club.Text, menu.Manager.Text) = (manager.team_name, $"{manager.user_name} · {AppHelper.getManagerLevelName(manager.manager_level)}");
        menu.Networth.Text = AppHelper.formatMoney(manager.networth);
        menu.Corvalant.Note = manager.is_corvalant ? $"Member for {manager.days_left_for_corv_expiry} more days" : "See what members have";
        // The manager's level may have changed, and it decides whether the tournament tab is
        // closed and what the menu tab counts.
        renderBottomMenu();
    }

    /// <summary>Fills the way to the manager's next level; its values are percents.</summary>
    public Tween fillBar(float init_value, float target_value, float seconds, float delay = 0) =>
        view.Change("Way", init_value, target_value, seconds, percent => view.HomeHeader.Way.Value = (view.Reputation.Part = percent / 100).Value, Ease.Linear, delay);

    /// <summary>The counter to which rewards fly. One that the page does without comes up for it.</summary>
    public Purse purseOf(Currency currency)
    {
        var (atHome, elsewhere) = currency switch
        {
            Currency.Money => (view.HomeHeader.Money, view.Money),
            Currency.Glintcoins => (view.HomeHeader.Glintcoins, view.Glintcoins),
            _ => (view.HomeHeader.Reputation, view.Reputation),
        };
        if (AtHome) return atHome;
        // The page may have hidden this purse. It stays up until renderHead next sets it by the
        // page's own list.
        elsewhere.Active = true;
        return elsewhere;
    }

    /// <summary>
    /// Needs an open page. If that page isn't a PageView, the title and the note are empty, money
    /// and Glintcoins show, reputation is hidden and the foot menu stays.
    /// </summary>
    void renderHead()
    {
        var page = active_content_panel_instance!.Page as PageView;
        (view.HomeHeader.Active, view.TopBar.Active) = (AtHome, !AtHome);
        (view.TopBar.Title, view.TopBar.Note) = (page?.Title ?? "", page?.Note ?? "");
        // A null page makes this comparison true, so money shows unless a PageView leaves it out.
        // Reputation works the other way round and shows only if a PageView lists it.
        view.Money.Active = page?.Purses.Contains(Currency.Money) != false;
        view.Glintcoins.Active = page?.Purses.Contains(Currency.Glintcoins) != false;
        view.Reputation.Active = page?.Purses.Contains(Currency.Reputation) == true;
        view.BottomMenu.Active = page?.HasFoot != true;
    }

    void OpenShop(string referral) => openShop(Bundle.createFromOneString("referral", referral));

    /// <summary>The shop lies over the page, which waits for the manager to come back, whatever page it is.</summary>
    public void openShop(Bundle bundle)
    {
        // If the shop is already open, the call does nothing and the new bundle, with its
        // referral, is dropped.
        if (active_content_panel_instance?.Template != Shop) Open(Shop, bundle, keepsLast: true);
    }
}
