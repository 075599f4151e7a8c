namespace Vantrel.Game;

/// <summary>The frame of the classic pages. Three of the five buttons at its foot open a menu right above.</summary>
[Classic]
public sealed class ClassicFrameController() : PageLayoutController(new ClassicFrameView())
{
    enum Foot { Home, Club, Players, Play, Chat }

    /// <summary>The pages that each menu leads to.</summary>
    Dictionary<Foot, Type[]> Menus => field ??= new[] { Foot.Club, Foot.Players, Foot.Play }
        .ToDictionary(foot => foot, foot => MenuOf(foot).Tiles.Select(tile => tile.Way!.GetType()).ToArray());

    ClassicMenuView? menu;
    CheckListData? checklist;

    new ClassicFrameView View => (ClassicFrameView)base.View;

    protected override void Wire()
    {
        var header = View.Header;
        header.DrawerButton.Pressed = () =>
        {
            TriggerLeftMenu();
            Game.Events.Log("CLICKED_LEFT_MENU");
        };
        header.Money.Pressed = OpenFinances;
        header.Glintcoins.Pressed = OpenGlintcoins;
        header.Glintcoins.More!.Pressed = OpenGlintcoinOffers;
        header.Networth.Pressed = OpenNetworth;
        header.Reputation.Pressed = OpenReputation;
        header.Corvalant.Pressed = () => Go("CLICKED_HUD_BUY_CORVALANT", () => Game.Go(new ToMembership()), sells: true);
        header.MatchTracker.Pressed = OpenMatchTrackers;
        header.Notifications.Pressed = () =>
        {
            Go(Content!.Page.Name + "_BOTTOM_MENU_ALERTS", () => Game.Go(new ToNotifications()));
            Game.Events.Log("DASHBOARD_NOTIFICATIONS_CLICKED");
        };
        header.Settings.Pressed = OpenSettings;
        header.Home.Pressed = () => Go("CLICKED_HUD_HOME", () => Game.Go(new ToHome()));

        var drawer = View.LeftMenu;
        drawer.Crest.Pressed = OpenClub;
        drawer.Finances.Pressed = () => Leave(null, OpenFinances);
        drawer.Reputation.Pressed = () => Leave(null, OpenReputation);
        drawer.Achievements.Pressed = () => Leave("CLICKED_HUD_ACHIEVEMENTS", () =>
        {
            if (Game.Admits(new ToAchievements())) Game.Go(new ToAchievements());
        });
        drawer.Messages.Pressed = () => Leave(null, () => Game.Go(new ToMessages()));
        drawer.FindMatch.Pressed = () => Leave(null, FindMatch);
        drawer.TaskPressed = task => Leave(null, () => Game.Go(task.PrefabPath, task.BundleData));
        View.BottomMenu.Pressed += place => Press((Foot)place);
    }

    void Press(Foot foot)
    {
        CloseLeftMenu();
        switch (foot)
        {
            case Foot.Home:
                GoHome();
                break;
            case Foot.Chat when !Game.Admits(Feature.Chat, "Chats", Icon.Forum): break;
            case Foot.Chat:
                Game.Events.LogNewUser(Content!.Page.Name + "_BOTTOM_MENU_CHAT");
                Game.Go(new ToChats());
                break;
            default:
                string name = foot switch { Foot.Club => "TEAM", Foot.Players => "PLAYERS", _ => "PLAYNOW" };
                Game.Events.LogNewUser($"{Content!.Page.Name}_BOTTOM_MENU_{name}");
                if (foot == Foot.Play) ChooseMatch(FromFrame);
                else Open(MenuOf(foot));
                break;
        }
    }

    ClassicMenuView MenuOf(Foot foot) => foot switch
    {
        Foot.Club => new ClubMenuView(Game.Manager.ClubId, Game.Manager.TeamName, Game.Manager.ClubLogoUrl, ToPlayOnline.IsOffered(Game)),
        Foot.Players => new PlayersMenuView(),
        _ => new PlayMenuView(),
    };

    void Open(ClassicMenuView menu)
    {
        this.menu?.Leave();
        this.menu = Show(menu);
        foreach (var tile in menu.Tiles)
        {
            var (route, feature) = (tile.Way!, Routes.PageOf(tile.Way!).Feature);
            (tile.OpensAt, tile.HasNews, tile.IsNew) = (Game.OpensAt(feature), Waits(route.GetType()), IsNew(route));
            tile.Pressed = () =>
            {
                if (tile.OpensAt is { } level)
                {
                    Game.Dialogs.ShowToastWithHeader(tile.Name, FeatureWords.Of(feature, level));
                    return;
                }
                menu.Leave();
                if (tile.LogsAll && Game.Manager.IsExperienced) Game.Events.Log(tile.Log);
                Choose(route, tile.Log, tile.Sells);
            };
        }
    }

    /// <summary>
    /// Whether the manager can choose between kinds of match. The classic menu has more of them early on: the world tour is open from the start.
    /// </summary>
    protected override bool HasChoice => Game.Manager.ManagerLevel > 1;

    protected override void ChooseMatch(string referral)
    {
        Open(MenuOf(Foot.Play));
        if (menu!.Tiles.First(tile => tile.Way is ToWorldTour) is { Active: true, OpensAt: null } tour) Game.Assistant.Point(ClassicLessons.WorldTour, tour);
    }

    public override Node ShowPlace<T>()
    {
        Open(MenuOf(Menus.First(menu => menu.Value.Contains(typeof(T))).Key));
        return menu!.Tiles.First(tile => tile.Way is T);
    }

    protected override void ShowFigures(CurrentUserData manager)
    {
        View.Header.Show(manager);
        if (NewsToTell is { } news) View.Header.Notifications.News = news;
    }

    public override Tween FillBar(float initValue, float targetValue, float seconds, float delay = 0) =>
        View.Change("Way", initValue, targetValue, seconds, percent => View.Header.Reputation.Part = percent / 100, Ease.Linear, delay);

    public override IPurse PurseOf(Currency currency) => currency switch
    {
        Currency.Money => View.Header.Money,
        Currency.Glintcoins => View.Header.Glintcoins,
        _ => View.Header.Reputation,
    };

    protected override void RenderHead(string title, PageView? page)
    {
        (View.Header.AtHome, View.Header.Home.Active) = (AtHome, page?.HasFoot == true);
        (View.Header.Title, View.Header.Note) = (AtHome ? Game.Manager.TeamName : title, page?.Note ?? "");
    }

    /// <summary>Shows the list of tasks as it was last time, and then loads the current one.</summary>
    protected override void RenderDrawer()
    {
        View.LeftMenu.Achievements.OpensAt = Game.OpensAt(Feature.Achievements);
        View.LeftMenu.Show(Game.Manager, checklist ?? new());
        Run(async () =>
        {
            if (await Request(ApiHelper.GetCheckListItems(), quiet: true) is not { } list) return;
            View.LeftMenu.Show(Game.Manager, checklist = list);
        });
    }

    protected override void RenderBottomMenu()
    {
        var menu = View.BottomMenu;
        menu.Chosen = AtHome ? (int)Foot.Home : -1;
        menu.Close((int)Foot.Chat, Game.OpensAt(Feature.Chat) != null);
        menu.ShowNews((int)Foot.Chat, NewMessages);
        foreach (var (foot, places) in Menus) menu.ShowNews((int)foot, places.Count(Waits));
    }
}
