/*
 * Connects the parts of PageLayoutView to the game. Wire attaches what presses on the headers, the
 * side menu and the bottom menu do; ShowFigures copies the manager's data into them; the Render
 * methods bring title, purses and tabs in line with the current page. The home page has a header
 * with purses of its own, so each amount is written to both headers, and PurseOf picks the purse
 * in use. PageLayoutController supplies the shared handlers, such as OpenClub and ToggleLeftMenu.
 */
namespace Vantrel.Game;

/// <summary>
/// The modern frame, as opposed to the classic one: a menu with five entries at the bottom, and a side menu with all
/// other pages.
/// </summary>
public sealed class ModernFrameController() : PageLayoutController(new PageLayoutView())
{
    /// <summary>Whether the purses have been filled once. After that, changes to their amounts are animated.</summary>
    bool arePursesFilled;

    /// <summary>
    /// The cast holds because the constructor hands a PageLayoutView to the base class.
    /// </summary>
    new PageLayoutView View => (PageLayoutView)base.View;

    /// <summary>
    /// Adds the drawer's tiles to those of the base class, so that whatever is done to menu tiles
    /// reaches both.
    /// </summary>
    protected override IEnumerable<PageTile> MenuTiles => View.LeftMenu.Tiles.Concat(base.MenuTiles);

    protected override void Wire()
    {
        WireHeaders();

        var menu = View.LeftMenu;
        menu.Crest.Pressed = OpenClub;
        menu.NetWorth.Pressed = OpenNetWorth;
        menu.Messages.Pressed = () => CloseMenuAndOpen(null, () => Game.Go(new ToMessages()));
        menu.FindMatch.Pressed = () => CloseMenuAndOpen(null, FindMatch);
        // This handler is added while the others are assigned, so wiring the same view twice would
        // handle each tab press twice. The menu reports an index, so its entries must be in the
        // order of the Tab values.
        View.BottomMenu.Pressed += place => OnTabPressed((Tab)place);
    }

    void WireHeaders()
    {
        var home = View.HomeHeader;
        home.Crest.Pressed = OpenClub;
        foreach (var purse in new[] { home.Money, View.Money })
        {
            purse.Pressed = OpenFinances;
            // Only the money and Glintcoins purses are wired this way; the code relies on both
            // having a plus button and would throw here otherwise.
            purse.PlusButton!.Pressed = () =>
                Game.Go(new ToGameManualCategory(ManualTopic.Finances, ExpandRowNumber: 1));
        }
        foreach (var purse in new[] { home.Glintcoins, View.Glintcoins })
        {
            purse.Pressed = OpenGlintcoins;
            purse.PlusButton!.Pressed = OpenGlintcoinOffers;
        }
        home.Reputation.Pressed = OpenReputation;
        View.Reputation.Pressed = OpenReputation;
        home.Notifications.Pressed = () => Game.Go(new ToNotifications());
        home.MatchTracker.Pressed = OpenMatchTrackers;
        home.Settings.Pressed = OpenSettings;
    }

    void OnTabPressed(Tab tab)
    {
        if (tab == Tab.Menu)
        {
            OnMenuTabPressed();
            return;
        }
        // The menu tab has returned by now, because it toggles the drawer itself. For other tabs
        // the drawer closes first, even if the tab then turns out to be locked and no page opens.
        CloseLeftMenu();
        switch (tab)
        {
            case Tab.Home:
                GoHome();
                break;
            case Tab.Squad:
                Game.Events.Log("BOTTOM_MENU_SQUAD_CLICKED");
                Game.Go(new ToSquad { DontAddLastPageToStack = true });
                break;
            case Tab.Tournament:
                if (Game.CheckUnlocked(new ToTournaments()))
                    Game.Go(new ToTournaments { DontAddLastPageToStack = true });
                break;
            case Tab.Shop:
                // The visit is recorded while the route is being built, so before the shop opens.
                OpenFromMenu(new ToShop(new SeenOffers(Game).RecordShopVisit()), log: "");
                break;
        }
    }

    void OnMenuTabPressed()
    {
        // A permanent menu has nothing to toggle, so it is highlighted and takes the focus: on its
        // first tile with news, or else on the current page's tile.
        if (IsMenuPermanent)
        {
            var menu = View.PermanentMenu;
            menu.Highlight();
            RootView.Screen!.Focus.MoveTo(menu.Tiles.FirstOrDefault(tile => tile.HasNews) ?? menu.CurrentTile);
        }
        // ignore presses while the menu slides in, because the second press of a double click would close it again
        else if (!View.LeftMenu.IsSlidingIn || IsMenuPreview)
            ToggleLeftMenu();
    }

    protected override void ShowFigures(CurrentUserData manager)
    {
        ShowInHeader(manager);
        ShowInPurses(manager);
        ShowInMenu(manager);
    }

    void ShowInHeader(CurrentUserData manager)
    {
        var home = View.HomeHeader;
        home.ClubName = manager.TeamName;
        home.ManagerName = manager.UserName;
        home.Crest.Logo = manager.ClubLogoUrl;
        home.Crest.Level = manager.ManagerLevel;

        home.NextLevelText =
            manager.PointsToNextLevel == 0
                ? "Highest level"
                : $"{Format.Number(manager.PointsToNextLevel)} to level {manager.ManagerLevel + 1}";
        // The bar holds a fraction, and rounding removes float noise: a stored .37 compares as
        // exactly 37, so an unchanged level starts no animation.
        float shownPercentage = MathF.Round(home.LevelProgress.Value * 100);
        if (shownPercentage != manager.LevelProgressPercentage)
            FillLevelBar(shownPercentage, manager.LevelProgressPercentage, seconds: .6f);

        home.MatchTracker.Active = manager.HasLiveMatch;
        home.MatchTracker.NewsCount = manager.LiveMatchCount;
        // Without a known count, the number shown before stays.
        if (NewNotificationCount is { } count)
            home.Notifications.NewsCount = count;
    }

    void ShowInPurses(CurrentUserData manager)
    {
        var home = View.HomeHeader;
        ShowAmount(home.Money, manager.Money);
        ShowAmount(View.Money, manager.Money);
        ShowAmount(home.Glintcoins, manager.Glintcoins);
        ShowAmount(View.Glintcoins, manager.Glintcoins);
        ShowAmount(home.Reputation, manager.ReputationPoints);
        ShowAmount(View.Reputation, manager.ReputationPoints);
        // Set only after all six calls, because an earlier change would make the remaining purses
        // count up on the first fill.
        arePursesFilled = true;

        void ShowAmount(Purse purse, double amount)
        {
            // Later calls compare with the goal rather than the amount on screen, so a refresh in
            // the middle of counting doesn't start it again.
            if (!arePursesFilled)
                purse.Show(amount);
            else if (purse.Goal != amount)
                purse.CountTo(amount);
        }
    }

    void ShowInMenu(CurrentUserData manager)
    {
        var menu = View.LeftMenu;
        menu.Crest.Logo = manager.ClubLogoUrl;
        menu.Crest.Level = manager.ManagerLevel;
        menu.Club.Text = manager.TeamName;
        menu.Manager.Text = $"{manager.UserName} · {ManagerScale.GetName(manager.ManagerLevel)}";
        menu.NetWorth.Text = Format.Money(manager.NetWorth);
        // Throws if no menu entry leads to ToMembership, so that page must keep its place in the
        // menu.
        var membershipTile = menu.Tiles.First(tile => tile.Entry.RouteType == typeof(ToMembership));
        membershipTile.Subtitle = manager.IsMember
            ? $"{Quantity.Of(manager.MembershipDaysLeft, "day")} left"
            : "What members get";
    }

    /// <summary>
    /// One tween drives the bars in both headers, so they agree when the page changes. Callers pass
    /// percentages while the bars take fractions: 45 becomes .45.
    /// </summary>
    public override Tween FillLevelBar(float initValue, float targetValue, float seconds, float delay = 0) =>
        View.Animate(
            "LevelProgress",
            initValue,
            targetValue,
            seconds,
            percent =>
            {
                View.Reputation.LevelProgress = percent / 100;
                View.HomeHeader.LevelProgress.Value = percent / 100;
            },
            Ease.Linear,
            delay
        );

    public override IPurse PurseOf(Currency currency)
    {
        var (atHome, elsewhere) = currency switch
        {
            Currency.Money => (View.HomeHeader.Money, View.Money),
            Currency.Glintcoins => (View.HomeHeader.Glintcoins, View.Glintcoins),
            _ => (View.HomeHeader.Reputation, View.Reputation),
        };
        if (IsAtHome)
            return atHome;
        // The current page may not list this currency, which leaves its purse hidden. It is
        // switched on for the caller and stays so until the header is next rendered.
        elsewhere.Active = true;
        return elsewhere;
    }

    /// <summary>
    /// Opens the drawer if needed, so that the returned tile can be seen. Throws if no tile leads
    /// to the given route type.
    /// </summary>
    public override Node ShowMenuTile<T>()
    {
        if (!IsMenuOpen)
            ToggleLeftMenu();
        return View.LeftMenu.Tiles.First(tile => tile.Entry.RouteType == typeof(T));
    }

    protected override void RenderHeader(string title, PageView? page)
    {
        View.HomeHeader.Active = IsAtHome;
        View.TopBar.Active = !IsAtHome;
        View.TopBar.Title = title;
        View.TopBar.Note = page?.Subtitle ?? "";
        // A page that names no currencies, or no page at all, gets money and Glintcoins; an empty
        // list hides all three purses.
        var currencies = page?.Currencies ?? [Currency.Money, Currency.Glintcoins];
        View.Money.Active = currencies.Contains(Currency.Money);
        View.Glintcoins.Active = currencies.Contains(Currency.Glintcoins);
        View.Reputation.Active = currencies.Contains(Currency.Reputation);
    }

    protected override void RenderBottomMenu()
    {
        var menu = View.BottomMenu;
        menu.SelectedIndex = (int)GetCurrentTab();
        menu.SetLocked((int)Tab.Tournament, AreTournamentsLocked);
        // unread messages are counted on the home tab, because managers open the chats from the home page
        menu.ShowNews((int)Tab.Home, IsAtHome ? 0 : UnreadMessageCount);
        menu.ShowNews((int)Tab.Shop, HasNewsOn(typeof(ToShop)) ? 1 : 0);
        // the menu tab's count appears one level later than the dots on the menu's tiles
        bool showsMenuCount = Game.Manager.ManagerLevel > FirstLevelWithNews;
        // Counts tiles rather than news, so a page adds one however much is new on it.
        int newsInMenu = View.LeftMenu.Tiles.Count(tile => HasNewsOn(tile.Entry.RouteType));
        menu.ShowNews((int)Tab.Menu, showsMenuCount ? newsInMenu : 0);
    }

    bool AreTournamentsLocked => Game.LockedUntilLevel(Feature.Tournaments) != null;

    /// <summary>
    /// An open drawer takes precedence over the page below it, and without a page no tab is
    /// selected.
    /// </summary>
    Tab GetCurrentTab()
    {
        if (View.LeftMenu.IsOpen)
            return Tab.Menu;
        if (Content == null)
            return Tab.None;
        var tab = Routes.PageOf(Content.Route).Tab;
        // while the tournaments tab is locked, its pages select the home tab instead, because managers open the league
        // from the home page
        return tab == Tab.Tournament && AreTournamentsLocked ? Tab.Home : tab;
    }
}
