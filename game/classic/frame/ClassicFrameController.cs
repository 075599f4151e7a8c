namespace Vantrel.Game;

/// <summary>The frame of the classic pages. Three of the five buttons at the bottom open a menu above them.</summary>
[Classic]
public sealed class ClassicFrameController() : PageLayoutController(new ClassicFrameView())
{
    enum FooterButton
    {
        Home,
        Club,
        Players,
        Play,
        Chat,
    }

    /// <summary>The pages that each menu leads to.</summary>
    Dictionary<FooterButton, Type[]> MenuPages =>
        field ??= new[] { FooterButton.Club, FooterButton.Players, FooterButton.Play }.ToDictionary(
            button => button,
            button => CreateMenu(button).Tiles.Select(tile => tile.Route!.GetType()).ToArray()
        );

    ClassicMenuView? menu;
    ChecklistPage? checklist;

    new ClassicFrameView View => (ClassicFrameView)base.View;

    protected override void Wire()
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

        var drawer = View.LeftMenu;
        drawer.Crest.Pressed = OpenClub;
        drawer.Finances.Pressed = () => CloseMenuAndOpen(null, OpenFinances);
        drawer.Reputation.Pressed = () => CloseMenuAndOpen(null, OpenReputation);
        drawer.Achievements.Pressed = () => CloseMenuAndOpen("CLICKED_HUD_ACHIEVEMENTS", () =>
            {
                if (Game.CheckUnlocked(new ToAchievements()))
                    Game.Go(new ToAchievements());
            });
        drawer.Messages.Pressed = () => CloseMenuAndOpen(null, () => Game.Go(new ToMessages()));
        drawer.FindMatchButton.Pressed = () => CloseMenuAndOpen(null, FindMatch);
        drawer.TaskPressed = task => CloseMenuAndOpen(null, () => Game.Go(task.PageName, task.PageArguments));
        View.BottomMenu.Pressed += place => OnFooterPressed((FooterButton)place);
    }

    void OnFooterPressed(FooterButton button)
    {
        CloseLeftMenu();
        switch (button)
        {
            case FooterButton.Home:
                GoHome();
                break;
            case FooterButton.Chat when !Game.CheckUnlocked(Feature.Chat, "Chats", Icon.Forum):
                break;
            case FooterButton.Chat:
                Game.Events.LogForNewManager(Content!.RootView.Name + "_BOTTOM_MENU_CHAT");
                Game.Go(new ToChats());
                break;
            default:
                string name = button switch
                {
                    FooterButton.Club => "TEAM",
                    FooterButton.Players => "PLAYERS",
                    _ => "PLAYNOW",
                };
                Game.Events.LogForNewManager($"{Content!.RootView.Name}_BOTTOM_MENU_{name}");
                if (button == FooterButton.Play)
                    ChooseMatch(FrameReferral);
                else
                    OpenMenu(CreateMenu(button));
                break;
        }
    }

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
        this.menu?.ClosePopup();
        this.menu = Show(menu);
        foreach (var tile in menu.Tiles)
        {
            var route = tile.Route!;
            var feature = Routes.PageOf(tile.Route!).Feature;
            tile.LockedUntilLevel = Game.LockedUntilLevel(feature);
            tile.HasNews = HasNewsOn(route.GetType());
            tile.IsNew = IsNew(route);
            tile.Pressed = () =>
            {
                if (tile.LockedUntilLevel is { } level)
                {
                    Game.Dialogs.ShowTimedMessage(tile.Name, FeatureDescriptions.Of(feature, level));
                    return;
                }
                menu.ClosePopup();
                if (tile.LogsAlways && Game.Manager.IsExperienced)
                    Game.Events.Log(tile.Log);
                OpenFromMenu(route, tile.Log, tile.Sells);
            };
        }
    }

    /// <summary>
    /// Whether the manager has several types of match to choose from. The classic pages offer a choice from a lower
    /// manager level, because their menu includes the world tour.
    /// </summary>
    protected override bool HasMatchChoice => Game.Manager.ManagerLevel > 1;

    protected override void ChooseMatch(string referral)
    {
        OpenMenu(CreateMenu(FooterButton.Play));
        if (menu!.Tiles.First(tile => tile.Route is ToWorldTour) is { Active: true, LockedUntilLevel: null } tour)
            Game.Assistant.ShowGesture(ClassicLessons.WorldTour, tour);
    }

    public override Node ShowMenuTile<T>()
    {
        OpenMenu(CreateMenu(MenuPages.First(menu => menu.Value.Contains(typeof(T))).Key));
        return menu!.Tiles.First(tile => tile.Route is T);
    }

    protected override void ShowFigures(CurrentUserData manager)
    {
        View.Header.Show(manager);
        if (NewNotificationCount is { } news)
            View.Header.Notifications.NewsCount = news;
    }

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
        View.LeftMenu.Show(Game.Manager, checklist ?? new());
        Run(async () =>
        {
            if (await Request(ApiHelper.GetFirstSteps(), quiet: true) is not { } list)
                return;
            View.LeftMenu.Show(Game.Manager, checklist = list);
        });
    }

    protected override void RenderBottomMenu()
    {
        var menu = View.BottomMenu;
        menu.SelectedIndex = IsAtHome ? (int)FooterButton.Home : -1;
        menu.Close((int)FooterButton.Chat, Game.LockedUntilLevel(Feature.Chat) != null);
        menu.ShowNews((int)FooterButton.Chat, UnreadMessageCount);
        foreach (var (button, pages) in MenuPages)
            menu.ShowNews((int)button, pages.Count(HasNewsOn));
    }
}
