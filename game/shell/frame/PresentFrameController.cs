/*
 * Turns the manager's data into figures on the header, the top bar and the side menu, and turns
 * presses on them into routes. Wire attaches the handlers, and Press decides what a tab of the
 * bottom menu does. The home header and the top bar each have their own purses, so ShowFigures
 * writes the amounts to both, while RenderHead makes one of the two visible, depending on AtHome.
 * PurseOf follows the same choice. RenderBottomMenu derives the chosen tab and the news counts
 * from the open drawer, the current route and the manager's level.
 */
namespace Vantrel.Game;

/// <summary>The present frame, as opposed to the classic one: a menu with five entries at the bottom, and a side menu with all other pages.</summary>
public sealed class PresentFrameController() : PageLayoutController(new PageLayoutView())
{
    /// <summary>Whether the figures have been shown before. From then on, changes are animated.</summary>
    bool topHudsRendered;

    /// <summary>
    /// The cast holds because the constructor hands the base class a PageLayoutView.
    /// </summary>
    new PageLayoutView View => (PageLayoutView)base.View;

    /// <summary>
    /// The side menu's tiles come before those of the base class.
    /// </summary>
    protected override IEnumerable<PlaceTile> Places => View.LeftMenu.Tiles.Concat(base.Places);

    protected override void Wire()
    {
        var home = View.HomeHeader;
        home.Crest.Pressed = View.LeftMenu.Crest.Pressed = OpenClub;
        // Each currency has one purse on the home header and one on the top bar, and both must
        // lead to the same page.
        foreach (var purse in new[] { home.Money, View.Money })
        {
            purse.Pressed = OpenFinances;
            purse.More!.Pressed = () => Game.Go(new ToGameManualCategory(ManualPart.Finances, ExpandRowNumber: 1));
        }
        foreach (var purse in new[] { home.Glintcoins, View.Glintcoins })
        {
            purse.Pressed = OpenGlintcoins;
            purse.More!.Pressed = OpenGlintcoinOffers;
        }
        home.Reputation.Pressed = View.Reputation.Pressed = OpenReputation;
        home.Notifications.Pressed = () => Game.Go(new ToNotifications());
        home.MatchTracker.Pressed = OpenMatchTrackers;
        home.Settings.Pressed = OpenSettings;

        var menu = View.LeftMenu;
        menu.Networth.Pressed = OpenNetworth;
        menu.Messages.Pressed = () => Leave(null, () => Game.Go(new ToMessages()));
        menu.FindMatch.Pressed = () => Leave(null, FindMatch);
        View.BottomMenu.Pressed += place => Press((Tab)place);
    }

    void Press(Tab tab)
    {
        if (tab == Tab.Menu)
        {
            // With a standing menu there is no drawer to open, so the press makes that menu shine
            // and moves the focus to its first tile with news, or to Here if no tile has any.
            if (IsMenuStanding)
            {
                View.StandingMenu.Shine();
                Page.Screen!.Focus.GoTo(View.StandingMenu.Tiles.FirstOrDefault(tile => tile.HasNews) ?? View.StandingMenu.Here);
            }
            // not while the menu slides in: the second press of a double click would close it again
            else if (!View.LeftMenu.Arriving || IsMenuOnlyShown) TriggerLeftMenu();
            return;
        }
        // The menu tab has returned by now, so its toggle still sees whether the drawer was open.
        // The other tabs close the drawer before they go anywhere.
        CloseLeftMenu();
        switch (tab)
        {
            case Tab.Home:
                GoHome();
                break;
            case Tab.Squad:
                Game.Events.Log("BOTTOM_MENU_SQUAD_CLICKED");
                Game.Go(new ToPlayers { DontAddLastPageToStack = true });
                break;
            // Must stay above the case without a condition: it ends the press when the game
            // doesn't admit the manager to the tournaments.
            case Tab.Tournament when !Game.Admits(new ToTournaments()): break;
            case Tab.Tournament:
                Game.Go(new ToTournaments { DontAddLastPageToStack = true });
                break;
            case Tab.Shop:
                Choose(new ToShop(new OfferBook(Game).EnterShop()), log: "");
                break;
        }
    }

    protected override void ShowFigures(CurrentUserData manager)
    {
        var home = View.HomeHeader;
        (home.ClubName, home.ManagerName) = (manager.TeamName, manager.UserName);
        // Zero points mean that there is no next level. Otherwise, 250 points at level 7 read "250
        // to level 8".
        home.ToNextLevel = manager.PointsForNextMrpLevel == 0 ? "Highest level"
            : $"{Format.Number(manager.PointsForNextMrpLevel)} to level {manager.ManagerLevel + 1}";
        // The bar stores a fraction and the manager's data a percentage. Rounding removes the
        // float error of the conversion, so that a bar already at 57 percent isn't animated again.
        float way = MathF.Round(home.Way.Value * 100);
        if (way != manager.PercentageForNextMrpLevel) FillBar(way, manager.PercentageForNextMrpLevel, .6f);
        (home.Crest.Logo, home.Crest.Level) = (manager.ClubLogoUrl, manager.ManagerLevel);
        foreach (var (purse, amount) in new (Purse, double)[]
        {
            (home.Money, manager.CurrentBalance), (View.Money, manager.CurrentBalance), (home.Glintcoins, manager.Credits),
            (View.Glintcoins, manager.Credits), (home.Reputation, manager.ReputationPoints), (View.Reputation, manager.ReputationPoints),
        })
        {
            // The first amounts appear at once. Later, the new amount is compared with the purse's
            // goal, so a purse that is still counting towards that amount isn't started again.
            if (!topHudsRendered) purse.Show(amount);
            else if (purse.Goal != amount) purse.CountTo(amount);
        }
        topHudsRendered = true;

        home.MatchTracker.Active = manager.IsAwaited;
        home.MatchTracker.News = manager.MatchTrackerCount;
        // Null leaves the number on the button as it is, which differs from zero.
        if (NewsToTell is { } news) home.Notifications.News = news;

        var menu = View.LeftMenu;
        (menu.Crest.Logo, menu.Crest.Level) = (manager.ClubLogoUrl, manager.ManagerLevel);
        (menu.Club.Text, menu.Manager.Text) = (manager.TeamName, $"{manager.UserName} · {ManagerScale.Name(manager.ManagerLevel)}");
        menu.Networth.Text = Format.Money(manager.Networth);
        // First throws if no tile leads to ToMembership, so the menu must keep that entry.
        menu.Tiles.First(tile => tile.Entry.Kind == typeof(ToMembership)).Note = manager.IsMember ? $"{Quantity.Of(manager.DaysLeftForCorvExpiry, "day")} left"
            : "What members get";
    }

    /// <summary>
    /// Moves both progress bars with one tween, because ShowFigures reads only the header's bar to
    /// learn where the next animation starts. The values are percentages: 45 sets both bars to .45.
    /// </summary>
    public override Tween FillBar(float initValue, float targetValue, float seconds, float delay = 0) =>
        View.Change("Way", initValue, targetValue, seconds, percent =>
        {
            View.Reputation.Part = percent / 100;
            View.HomeHeader.Way.Value = percent / 100;
        }, Ease.Linear, delay);

    /// <summary>
    /// Returns the purse on the bar that is visible now. A currency other than money or Glintcoins
    /// gets the reputation purse.
    /// </summary>
    public override IPurse PurseOf(Currency currency)
    {
        var (atHome, elsewhere) = currency switch
        {
            Currency.Money => (View.HomeHeader.Money, View.Money),
            Currency.Glintcoins => (View.HomeHeader.Glintcoins, View.Glintcoins),
            _ => (View.HomeHeader.Reputation, View.Reputation),
        };
        if (AtHome) return atHome;
        // RenderHead may have hidden this purse because the page doesn't list its currency. It
        // stays visible until the head is rendered again.
        elsewhere.Active = true;
        return elsewhere;
    }

    /// <summary>
    /// Opens the menu first if it is closed, so that the returned tile can be seen. Throws if no
    /// tile has T as its kind of route.
    /// </summary>
    public override Node ShowPlace<T>()
    {
        if (!IsMenuOpen) TriggerLeftMenu();
        return View.LeftMenu.Tiles.First(tile => tile.Entry.Kind == typeof(T));
    }

    protected override void RenderHead(string title, PageView? page)
    {
        (View.HomeHeader.Active, View.TopBar.Active) = (AtHome, !AtHome);
        (View.TopBar.Title, View.TopBar.Note) = (title, page?.Note ?? "");
        // Comparing with false rather than true makes a missing page show money and Glintcoins.
        // Reputation is compared with true below, so a missing page hides it.
        View.Money.Active = page?.Purses.Contains(Currency.Money) != false;
        View.Glintcoins.Active = page?.Purses.Contains(Currency.Glintcoins) != false;
        View.Reputation.Active = page?.Purses.Contains(Currency.Reputation) == true;
    }

    protected override void RenderBottomMenu()
    {
        var menu = View.BottomMenu;
        bool isClosed = Game.OpensAt(Feature.Tournaments) != null;
        // An open drawer wins over the page beneath it, and without content no tab is chosen.
        var tab = View.LeftMenu.Open ? Tab.Menu : Content == null ? Tab.None : Routes.PageOf(Content.Route).Tab;
        // until tournaments are unlocked, the league is reached from home
        menu.Chosen = (int)(tab == Tab.Tournament && isClosed ? Tab.Home : tab);
        menu.Close((int)Tab.Tournament, isClosed);
        // the chats are reached from home
        menu.ShowNews((int)Tab.Home, AtHome ? 0 : NewMessages);
        menu.ShowNews((int)Tab.Shop, Waits(typeof(ToShop)) ? 1 : 0);
        // Counts tiles, not single pieces of news: three waiting places show 3. At
        // FirstLevelWithNews itself the count is still zero, as it starts one level later.
        menu.ShowNews((int)Tab.Menu, Game.Manager.ManagerLevel > FirstLevelWithNews ? View.LeftMenu.Tiles.Count(tile => Waits(tile.Entry.Kind)) : 0);
    }
}
