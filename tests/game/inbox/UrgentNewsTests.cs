using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests news that appears as a banner over any page, because the manager may want to react to it at once.
/// </summary>
public sealed class UrgentNewsTests : ClubTests
{
    UrgentBanner? Banner => Game.PopupLayer.FindDeep<UrgentBanner>();

    void OpenAnyPage() => Go(new ToGameManual());

    Notice? FindUrgentNotice() => ReadWorld(() => World.Notices.FindLatestUrgent(Manager));

    /// <summary>The latest news comes first, and makes room for the other after some seconds.</summary>
    [Fact]
    public void Urgent_news_is_shown_one_item_at_a_time()
    {
        AddUrgentNews("We have drawn!");
        AddUrgentNews("The final begins!");

        OpenAnyPage();

        Driver.See("The final begins!");
        Assert.False(Driver.Shows("We have drawn!"));
        Driver.See("We have drawn!");
        Assert.False(Driver.Shows("The final begins!"));
    }

    [Fact]
    public void Urgent_news_disappears_by_itself_and_is_then_read()
    {
        AddUrgentNews("We have drawn!");
        OpenAnyPage();
        Driver.See("We have drawn!");

        Driver.DontSee("We have drawn!");

        Assert.Null(FindUrgentNotice());
    }

    [Fact]
    public void Urgent_news_appears_over_the_inbox()
    {
        OpenAnyPage();
        Go(new ToPendingRequests());
        Driver.See("No requests");

        AddUrgentNews("They will play us!");

        Driver.See("They will play us!");
        Driver.See("No requests");
    }

    [Fact]
    public void Urgent_news_waits_until_an_open_question_is_answered()
    {
        OpenAnyPage();
        _ = Game.Dialogs.Ask("Are you sure?", "", "Yes", "No");

        AddUrgentNews("They will play us!");
        Driver.Wait(3);
        Assert.False(Driver.Shows("They will play us!"));

        Driver.Tap("Yes");
        Driver.See("They will play us!");
    }

    [Fact]
    public void Urgent_news_does_not_wait_until_a_hint_is_closed()
    {
        OpenAnyPage();
        ShowHint("Not today");

        AddUrgentNews("They will play us!");

        Driver.See("They will play us!");
        Driver.See("Not today");
    }

    void ShowHint(string text)
    {
        var hint = new PopOver(Game.Page!.RootView, new Hint(text)) { IsInformation = true };
        Driver.Screen.RunGuarded(() => Game.PopupLayer.Add(hint));
        Driver.See(text);
    }

    [Fact]
    public void Urgent_news_does_not_cover_the_close_button_of_a_popup()
    {
        var popup = OpenChats();

        AddUrgentNews("They will play us on the ground of their choice!");
        Driver.See("They will play us");

        Assert.False(Banner!.ScreenArea.IntersectsWith(popup.CloseButton.ScreenArea));
    }

    /// <summary>A toast is a short message that appears for a moment.</summary>
    [Fact]
    public void Toast_does_not_cover_the_close_button_of_a_popup()
    {
        const string LongText = "Nobody has so many players that he could send all of them away at once.";
        var popup = OpenChats();

        var toast = ShowToast(LongText);

        Assert.False(toast.ScreenArea.IntersectsWith(popup.CloseButton.ScreenArea));
    }

    [Fact]
    public void Tap_on_a_toast_does_not_close_the_popup_below()
    {
        var popup = OpenChats();
        var toast = ShowToast("He has been told.");

        Driver.Tap(toast);

        Assert.True(toast.IsDestroyed);
        Assert.False(popup.IsDestroyed);
    }

    /// <summary>Opens the list of chats, which is a popup.</summary>
    PopupView OpenChats()
    {
        Go(new ToChats());
        Driver.Settle();
        return Game.PopupLayer.FindDeep<PopupView>()!;
    }

    /// <summary>Shows a toast, and waits until it no longer moves.</summary>
    Toast ShowToast(string text)
    {
        Game.Dialogs.ShowToast(text);
        Driver.See(text);
        Driver.Settle();
        return Game.PopupLayer.FindDeep<Toast>()!;
    }

    [Fact]
    public void Urgent_news_replaces_an_earlier_toast()
    {
        OpenAnyPage();
        Game.Dialogs.ShowToast("He has been told.");

        AddUrgentNews("They will play us!");
        Driver.WaitUntil(() => Banner != null);

        Assert.False(Driver.Shows("He has been told."));
    }

    [Fact]
    public void Toast_does_not_cover_earlier_urgent_news()
    {
        OpenAnyPage();
        AddUrgentNews("They will play us!");
        Driver.WaitUntil(() => Banner != null);
        Driver.Settle();

        var toast = ShowToast("She has been told.");

        Assert.False(toast.ScreenArea.IntersectsWith(Banner!.ScreenArea));
    }

    [Fact]
    public void Urgent_news_stays_while_the_mouse_points_at_it()
    {
        OpenAnyPage();
        AddUrgentNews("They will play us!");
        Driver.WaitUntil(() => Banner != null);
        Driver.Settle();
        var banner = Banner!;
        var area = banner.ScreenArea;

        Driver.Screen.Pointer.Move(new(area.MidX, area.MidY));
        Driver.Wait(10);
        Assert.False(banner.IsDestroyed);

        Driver.Screen.Pointer.Move(new(area.MidX, area.Bottom + 300));
        Driver.Settle();
        Assert.True(banner.IsDestroyed);
    }

    /// <summary>F2 leads to the page of the latest news, even some seconds after its banner has disappeared.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(12)]
    public void Urgent_news_can_be_opened_by_key_even_under_a_popup(int secondsLater)
    {
        Go(new ToChats());
        ReceiveNewsForKeyboard("They have bid more!", PageNames.League);
        Driver.Wait(secondsLater);
        Game.Dialogs.ShowMessage("Bid?", "He asks for more.");

        Driver.Press(Key.F2);

        Driver.WaitUntil(() => Game.Page?.Route is ToLeague);
        Driver.DontSee("He asks for more.");
    }

    /// <summary>Waits for news that names its key, as it does for managers who use the keyboard.</summary>
    void ReceiveNewsForKeyboard(string text, string page)
    {
        Driver.Press(Key.Tab);
        AddUrgentNews(text, page);
        Driver.See("F2");
    }

    [Fact]
    public void Urgent_news_leads_a_newcomer_to_the_first_league_match()
    {
        JoinLeague();
        OpenAnyPage();
        AdvanceToNextMatch();
        Driver.See("Our first league match has begun");
        Driver.Settle();

        Driver.Tap(Banner!);

        Driver.WaitUntil(() => Game.Page is LiveMatchController);
    }

    void AdvanceToNextMatch()
    {
        var match = ReadWorld(() => World.Preparations.NextMatchOf(Manager)!);
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) + 1));
    }

    [Fact]
    public void Urgent_news_disappears_when_the_manager_logs_out()
    {
        AddUrgentNews("We have drawn!");
        OpenAnyPage();
        Driver.See("We have drawn!");

        Driver.Screen.RunGuarded(Game.Account.SignOut);
        Go(new ToLogin());
        Driver.Settle();

        Assert.False(Driver.Shows("We have drawn!"));
    }

    /// <summary>Only urgent news and requests from people, not computers, are important enough.</summary>
    [Fact]
    public void Only_important_news_appears_on_the_desktop_while_the_window_is_hidden()
    {
        var manager = Manager;
        var (computersClub, humansClub) = CreateRivals();
        IsAway = true;

        Notify(manager, "A league match is over");
        Notify(manager, "A computer wants to play us", requestFrom: computersClub);
        Notify(manager, "They want to play us", requestFrom: humansClub);
        Notify(manager, "The final begins!", isUrgent: true);

        WaitForPush(() => DesktopNotifications.Count == 2);
        Assert.Equal(["They want to play us", "The final begins!"], DesktopNotifications.Select(shown => shown.Text));
    }

    /// <summary>Returns a club that a computer manages, and one that another person manages.</summary>
    (Club ComputersClub, Club HumansClub) CreateRivals()
    {
        var clubs = World.Clubs.Where(club => club != OwnClub).Take(2).ToList();
        ChangeWorld(() => World.Managers.Edit(World.ManagerOf(clubs[1].Id)).IsComputer = false);
        return (clubs[0], clubs[1]);
    }

    void Notify(Manager manager, string text, Club? requestFrom = null, bool isUrgent = false) =>
        ChangeWorld(() =>
            World.Notices.Add(
                manager,
                text,
                requestFrom == null ? "" : PageNames.PendingRequests,
                requestFrom?.Id ?? 0,
                urgentUntil: isUrgent ? World.Now + WorldClock.Day : 0
            )
        );

    /// <summary>The game mustn't keep the processor busy while it waits for the manager.</summary>
    [Fact]
    public void Game_sleeps_while_urgent_news_waits_for_a_manager_who_is_away()
    {
        ReceiveNewsWhileAway(PageNames.League);

        Driver.Wait(8);

        Assert.NotNull(FindUrgentNotice());
        bool isSleeping = Driver.Screen.Time.SecondsUntilDue != 0;
        Assert.True(isSleeping);
    }

    /// <summary>While the game's window is hidden, the desktop shows its urgent news.</summary>
    [Fact]
    public void Desktop_notification_leads_to_the_page_of_its_news()
    {
        ReceiveNewsWhileAway(PageNames.League);
        IsAway = false;

        PressDesktopNotification();

        Driver.WaitUntil(() => Game.Page?.Route is ToLeague);
        Driver.WaitUntil(() => FindUrgentNotice() == null); // it has been read
    }

    void PressDesktopNotification() => Driver.Screen.RunGuarded(DesktopNotifications.Single().Pressed);

    /// <summary>A press on the news usually opens its page, but leaving a five-over match would forfeit it.</summary>
    [Fact]
    public void Desktop_notification_does_not_interrupt_a_five_over_match()
    {
        ReceiveNewsWhileAway(PageNames.League);
        Driver.Screen.RunGuarded(() => Game.Go(new ToMatchScene(MatchSimulationType: ToMatchScene.ByOvers)));

        PressDesktopNotification();
        Driver.Settle();

        Assert.IsNotType<ToLeague>(Game.Page?.Route);
        // the news remains unread, so the game can show it after the match
        Assert.NotNull(FindUrgentNotice());
    }

    /// <summary>
    /// Sends the manager urgent news while the game's window is hidden, and waits for the notification on the desktop.
    /// </summary>
    /// <param name="page">The page to which the news leads.</param>
    void ReceiveNewsWhileAway(string page)
    {
        IsAway = true;
        AddUrgentNews("The final begins!", page);
        WaitForPush(() => DesktopNotifications.Count == 1);
    }
}
