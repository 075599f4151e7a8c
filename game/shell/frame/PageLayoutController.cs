namespace Vantrel.Game;

/// <summary>
/// The frame around every page of a signed-in manager. It shows one page at a time and finds the way back. The dashboard
/// is its home: it is built once, and nothing leads back from it.
/// </summary>
[Template("PageLayout")]
public sealed partial class PageLayoutController : BaseController<PageLayoutView>
{
    const string Dashboard = "NewDashboardPage", Squad = "SetOrderNewPage", OldSquad = "SetOrderPage", Shop = "OneStopShopPopup";
    const int MostKept = 5;

    readonly SizeRestrictedStack<BaseController> previous_content_panel_instances;
    BaseController? dashboard;

    public PageLayoutController() => previous_content_panel_instances = new(MostKept, Drop);

    public BaseController? active_content_panel_instance { get; private set; }

    bool AtHome => active_content_panel_instance == dashboard;

    protected override void start()
    {
        wireHeader();
        wireMenus();
        UpdateTopMenuForNewDashboard();
        run(game.sendKeptResults);
        run(game.offerKeptMatch);
    }

    /// <summary>Opens a page. The one before it is kept to go back to, unless it is a line-up or the bundle says otherwise.</summary>
    public void loadContentPanel(string template, Bundle? bundle = null, bool override_bg_music = false)
    {
        bool keeps = bundle?.getBool("dont_add_last_page_to_stack", false) != true
            && game.current_user_data is { has_completed_tutorial: true }
            && active_content_panel_instance?.Template is not (Squad or OldSquad);
        Open(template, bundle, keeps);
        game.runBGMusic(!override_bg_music);
    }

    void Open(string template, Bundle? bundle, bool keepsLast)
    {
        var page = game.instantiate(template, bundle);
        view.MainContainer.Add(page.Page);
        if (page.Template == Dashboard)
        {
            var old = dashboard;
            dashboard = page;
            ForgetOthers();
            if (old != null) Drop(old);
        }
        else if (active_content_panel_instance is { } left)
        {
            if (keepsLast) previous_content_panel_instances.Push(left);
            else Drop(left);
        }
        Show(page, Side.Right);
    }

    /// <summary>What the back button and the back key do. At home there is nothing to go back to, and the answer is false.</summary>
    public bool goBack()
    {
        if (view.LeftMenu.Open) closeLeftMenu();
        else if (AtHome) return false;
        // the page under the shop waits, and loses nothing
        else if (active_content_panel_instance?.Template == Shop) Return();
        else game.leavePage(Return);
        return true;
    }

    void Return()
    {
        if (previous_content_panel_instances.Pop() is not { } page || page == dashboard)
        {
            game.gotoDashboard();
            return;
        }
        Drop(active_content_panel_instance!);
        Show(page, Side.Left);
        game.logEventOnServerNewUser(page.Page.Name + "_VIA_BACK_BUTTON");
    }

    public void loadDashboard(Bundle bundle)
    {
        if (dashboard == null) game.loadContentPanel(Dashboard, bundle);
        else if (AtHome) refreshDashboard(bundle);
        else game.leavePage(() => refreshDashboard(bundle));
    }

    /// <summary>Brings the dashboard to the front and has it look for news.</summary>
    public void refreshDashboard(Bundle? bundle = null)
    {
        if (dashboard == null) return;
        dashboard.setBundle(bundle ?? new());
        if (!AtHome)
        {
            ForgetOthers();
            Show(dashboard, Side.Left);
        }
        dashboard.ShowAgain();
    }

    void ForgetOthers()
    {
        foreach (var page in previous_content_panel_instances) Drop(page);
        previous_content_panel_instances.Clear();
        if (active_content_panel_instance is { } left) Drop(left);
    }

    /// <summary>The page goes when the code that runs now is done: it may be the page's own. The dashboard stays, unseen.</summary>
    void Drop(BaseController page)
    {
        page.Page.Active = false;
        if (page != dashboard) Page.Screen!.Soon(page.Page.Destroy);
    }

    /// <param name="from">The side from which the page comes.</param>
    void Show(BaseController page, Side from)
    {
        if (active_content_panel_instance is { } left) left.Page.Active = false;
        active_content_panel_instance = page;
        page.Page.Active = true;
        Enter(page.Page, from == Side.Left ? -1 : 1);
        if (page.Page is PageView framed) framed.Headed = renderHead;
        view.LeftMenu.Lit = null;
        renderHead();
        renderBottomMenu();
    }

    static void Enter(View page, int direction)
    {
        const float way = 56, seconds = .18f;
        (page.Offset, page.Alpha) = (new(way * direction, 0), .2f);
        page.MoveTo(default, seconds);
        page.FadeTo(1, seconds);
    }
}
