/*
 * Connects the header, the drawer and the bottom buttons of the classic pages with the pages and
 * menus that they open. A press at the bottom arrives as an index, becomes a FooterButton, and
 * either opens a page or has CreateMenu build a menu that OpenMenu shows and fills with locks,
 * news and handlers. The routes of the menu tiles also decide which button counts the news of a
 * page and which menu ShowMenuTile opens. The render methods bring the header, the drawer and the
 * bottom buttons up to date.
 */
namespace Vantrel.Game;

/// <summary>The frame of the classic pages. Three of the five buttons at the bottom open a menu above them.</summary>
[Classic]
public sealed class ClassicFrameController() : PageLayoutController(new ClassicFrameView())
{
    /// <summary>
    /// The order has to match the buttons of the bottom menu, because values are cast from and to
    /// their indexes: Home is 0 and Chat is 4.
    /// </summary>
    enum FooterButton
    {
        Home,
        Club,
        Players,
        Play,
        Chat,
    }

    /// <summary>
    /// The buttons for which CreateMenu has a menu. News counts and the search for a tile go
    /// through this list.
    /// </summary>
    static readonly FooterButton[] menuButtons = [FooterButton.Club, FooterButton.Players, FooterButton.Play];

    /// <summary>The types of the routes that each menu leads to.</summary>
    Dictionary<FooterButton, Type[]> MenuRoutes => field ??= menuButtons.ToDictionary(button => button, ListRoutes);

    /// <summary>
    /// Builds a menu without showing it, only to read the routes of its tiles. MenuRoutes keeps the
    /// result from its first use on. Each tile in a menu needs a route, or this throws.
    /// </summary>
    Type[] ListRoutes(FooterButton button) => [.. CreateMenu(button).Tiles.Select(tile => tile.Route!.GetType())];

    /// <summary>
    /// The menu opened last. It isn't reset when the menu closes, so a value here doesn't mean that
    /// a menu is on show.
    /// </summary>
    ClassicMenuView? menu;
    /// <summary>
    /// The last tasks that the server has sent, or null before the first answer.
    /// </summary>
    ChecklistPage? checklist;

    new ClassicFrameView View => (ClassicFrameView)base.View;

    protected override void Wire()
    {
        WireHeader();
        WireDrawer();
        View.BottomMenu.Pressed += index => OnFooterPressed((FooterButton)index);
    }

    void WireHeader()
    {
        var header = View.Header;
        header.DrawerButton.Pressed = () =>
        {
            ToggleLeftMenu();
            Game.Events.Log("CLICKED_LEFT_MENU");
        };
        header.Money.Pressed = OpenFinances;
        header.Glintcoins.Pressed = OpenGlintcoins;
        header.Glintcoins.PlusButton!.Pressed = OpenGlintcoinOffers;
        header.NetWorth.Pressed = OpenNetWorth;
        header.Reputation.Pressed = OpenReputation;
        header.Membership.Pressed = () =>
            LogAndOpen("CLICKED_HUD_BUY_CORVALANT", () => Game.Go(new ToMembership()), sells: true);
        header.MatchTracker.Pressed = OpenMatchTrackers;
        header.Notifications.Pressed = () =>
        {
            LogAndOpen(Content!.RootView.Name + "_BOTTOM_MENU_ALERTS", () => Game.Go(new ToNotifications()));
            Game.Events.Log("DASHBOARD_NOTIFICATIONS_CLICKED");
        };
        header.Settings.Pressed = OpenSettings;
        header.Home.Pressed = () => LogAndOpen("CLICKED_HUD_HOME", () => Game.Go(new ToHome()));
    }

    void WireDrawer()
    {
        var drawer = View.LeftMenu;
        drawer.Crest.Pressed = OpenClub;
        drawer.Finances.Pressed = () => CloseMenuAndOpen(null, OpenFinances);
        drawer.Reputation.Pressed = () => CloseMenuAndOpen(null, OpenReputation);
        drawer.Achievements.Pressed = () => CloseMenuAndOpen("CLICKED_HUD_ACHIEVEMENTS", OpenAchievements);
        drawer.Messages.Pressed = () => CloseMenuAndOpen(null, () => Game.Go(new ToMessages()));
        drawer.FindMatchButton.Pressed = () => CloseMenuAndOpen(null, FindMatch);
        drawer.TaskPressed = task => CloseMenuAndOpen(null, () => Game.Go(task.PageName, task.PageArguments));
    }

    void OpenAchievements()
    {
        if (Game.CheckUnlocked(new ToAchievements()))
            Game.Go(new ToAchievements());
    }

    void OnFooterPressed(FooterButton button)
    {
        CloseLeftMenu();
        switch (button)
        {
            case FooterButton.Home:
                GoHome();
                break;
            case FooterButton.Club:
                LogFooterPress("TEAM");
                OpenMenu(CreateMenu(button));
                break;
            case FooterButton.Players:
                LogFooterPress("PLAYERS");
                OpenMenu(CreateMenu(button));
                break;
            case FooterButton.Play:
                LogFooterPress("PLAYNOW");
                // Goes through ChooseMatch instead of straight to OpenMenu, so that the hint for
                // the world tour can appear here too.
                ChooseMatch(FrameReferral);
                break;
            case FooterButton.Chat:
                OpenChats();
                break;
        }
    }

    void OpenChats()
    {
        // Checked before logging, so a press on the locked chat isn't logged as a visit.
        if (!Game.CheckUnlocked(Feature.Chat, "Chats", Icon.Forum))
            return;
        LogFooterPress("CHAT");
        Game.Go(new ToChats());
    }

    /// <summary>
    /// Starts the event with the name of the current page, so a page has to be open: a root view
    /// named X gives X_BOTTOM_MENU_CHAT.
    /// </summary>
    void LogFooterPress(string button) =>
        Game.Events.LogForNewManager($"{Content!.RootView.Name}_BOTTOM_MENU_{button}");

    /// <summary>
    /// The last case stands for Play. Callers only pass buttons that have a menu, so Home and Chat
    /// don't get there.
    /// </summary>
    ClassicMenuView CreateMenu(FooterButton button) =>
        button switch
        {
            FooterButton.Club => new ClubMenuView(
                Game.Manager.ClubId,
                Game.Manager.TeamName,
                Game.Manager.ClubLogoUrl,
                ToWebsites.IsOffered(Game)
            ),
            FooterButton.Players => new PlayersMenuView(),
            _ => new PlayMenuView(),
        };

    void OpenMenu(ClassicMenuView menu)
    {
        // Closes the previous menu first, so that two menus don't lie on top of each other.
        this.menu?.ClosePopup();
        this.menu = Show(menu);
        foreach (var tile in menu.Tiles)
        {
            var route = tile.Route!;
            // Locks, news and handlers are set each time a menu opens, since every menu is a new
            // view and the manager's level may have risen.
            tile.LockedUntilLevel = Game.LockedUntilLevel(Routes.PageOf(route).Feature);
            tile.HasNews = HasNewsOn(route.GetType());
            tile.IsNew = IsNew(route);
            tile.Pressed = () => OnTilePressed(tile, menu);
        }
    }

    void OnTilePressed(ClassicTile tile, ClassicMenuView menu)
    {
        var route = tile.Route!;
        // A locked tile explains its feature and leaves the menu open.
        if (tile.LockedUntilLevel is { } level)
        {
            string description = FeatureDescriptions.Of(Routes.PageOf(route).Feature, level);
            Game.Dialogs.ShowTimedMessage(tile.Name, description);
            return;
        }
        menu.ClosePopup();
        // Covers experienced managers for tiles that are logged for everyone. The event name goes
        // to OpenFromMenu as well, which gets it for all managers.
        if (tile.LogsAlways && Game.Manager.IsExperienced)
            Game.Events.Log(tile.Log);
        OpenFromMenu(route, tile.Log, tile.Sells);
    }

    /// <summary>
    /// Whether the manager has several types of match to choose from. The classic pages offer a choice from a lower
    /// manager level, because their menu includes the world tour.
    /// </summary>
    protected override bool HasMatchChoice => Game.Manager.ManagerLevel > 1;

    protected override void ChooseMatch(string referral)
    {
        OpenMenu(CreateMenu(FooterButton.Play));
        // OpenMenu has just set the menu and the locks of its tiles, which the next check relies
        // on. The hint is left out if the tile is hidden or locked.
        var worldTour = menu!.Tiles.First(tile => tile.Route is ToWorldTour);
        if (worldTour is { Active: true, LockedUntilLevel: null })
            Game.Assistant.ShowGesture(ClassicLessons.WorldTour, worldTour);
    }

    /// <summary>
    /// Finds the menu by the exact type of the route, opens it and returns the tile. Throws if no
    /// menu leads to T, so it only suits routes with a tile.
    /// </summary>
    public override Node ShowMenuTile<T>()
    {
        var button = menuButtons.First(button => MenuRoutes[button].Contains(typeof(T)));
        OpenMenu(CreateMenu(button));
        return menu!.Tiles.First(tile => tile.Route is T);
    }

    protected override void ShowFigures(CurrentUserData manager)
    {
        View.Header.Show(manager);
        // Without a known count, the badge keeps its last number.
        if (NewNotificationCount is { } count)
            View.Header.Notifications.NewsCount = count;
    }

    /// <summary>
    /// The values are percentages, while the bar takes a fraction: 50 becomes .5.
    /// </summary>
    public override Tween FillLevelBar(float initValue, float targetValue, float seconds, float delay = 0) =>
        View.Animate(
            "Way",
            initValue,
            targetValue,
            seconds,
            percent => View.Header.Reputation.LevelProgress = percent / 100,
            Ease.Linear,
            delay
        );

    public override IPurse PurseOf(Currency currency) =>
        currency switch
        {
            Currency.Money => View.Header.Money,
            Currency.Glintcoins => View.Header.Glintcoins,
            _ => View.Header.Reputation,
        };

    protected override void RenderHeader(string title, PageView? page)
    {
        View.Header.IsAtHome = IsAtHome;
        // Without a page the comparison with true is false, so the home button is hidden.
        View.Header.Home.Active = page?.HasFooter == true;
        View.Header.Title = IsAtHome ? Game.Manager.TeamName : title;
        View.Header.Subtitle = page?.Subtitle ?? "";
    }

    /// <summary>
    /// Updates the drawer. The tasks for new managers are updated as soon as the server has sent them.
    /// </summary>
    protected override void RenderDrawer()
    {
        View.LeftMenu.Achievements.LockedUntilLevel = Game.LockedUntilLevel(Feature.Achievements);
        // Shows the tasks known so far, or an empty list before the first answer, so the drawer
        // doesn't wait for the server.
        View.LeftMenu.Show(Game.Manager, checklist ?? new());
        Run(UpdateChecklist);
    }

    async Task UpdateChecklist()
    {
        var answer = await Request(ApiHelper.GetFirstSteps(), quiet: true);
        // The request is quiet, and without an answer the earlier tasks stay on show.
        if (answer == null)
            return;
        checklist = answer;
        View.LeftMenu.Show(Game.Manager, checklist);
    }

    protected override void RenderBottomMenu()
    {
        const int NoButton = -1;
        var menu = View.BottomMenu;
        // Away from home no button is selected, not even the one whose menu led to the page.
        menu.SelectedIndex = IsAtHome ? (int)FooterButton.Home : NoButton;
        menu.SetLocked((int)FooterButton.Chat, Game.LockedUntilLevel(Feature.Chat) != null);
        menu.ShowNews((int)FooterButton.Chat, UnreadMessageCount);
        // Counts the pages with news, not the news itself: if two pages of a menu have news, its
        // button shows 2.
        foreach (var (button, routes) in MenuRoutes)
            menu.ShowNews((int)button, routes.Count(HasNewsOn));
    }
}
