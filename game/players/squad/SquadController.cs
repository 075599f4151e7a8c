namespace Vantrel.Game;

/// <summary>Leads to a club's squad.</summary>
/// <param name="Id">The club's ID; 0 for the manager's own club.</param>
/// <param name="ShowTrialCorvyFeatureFormRefreshVessi">Whether to point out the form refresh, which managers who aren't members can use once.</param>
[Page(PageNames.Players, "Squad", Icon.AccountGroup, Tab = Tab.Squad)]
public sealed record ToPlayers(int Id = 0, int RedirectToTabNumber = 0, bool ShowTrialCorvyFeatureFormRefreshVessi = false) : Route;

public sealed class SquadController : BaseController<SquadView, ToPlayers>
{
    const string Order = "squad_order";

    PlayerListPage squad = new();

    int ClubId => Args.Id > 0 ? Args.Id : Game.Manager.ClubId;
    bool IsOwn => ClubId == Game.Manager.ClubId;

    protected override void Start()
    {
        if (IsFirstTime("first_visit_to_squad_page")) Game.Events.LogPurchase("SQUAD_PAGE_VISITED");
        View.Shirt = Game.Shirt;
        View.Asked = player =>
        {
            Game.Events.Log("SQUAD_PAGE_PLAYER_PANEL_CLICKED");
            Game.Go(new ToPlayer(player.Id));
        };
        (View.SetLineup.Active, View.FormRefresh.Active) = (IsOwn, IsOwn);
        Wire(View.SetLineup, new ToSetOrder(), "SQUAD_PAGE_SET_TACTICS_CLICKED", onlyNew: true);
        Wire(View.Sort, ChooseOrder, "SQUAD_PAGE_SORT_CLICKED", onlyNew: true);
        View.FormRefresh.Pressed = View.FormRefresh.Denied = RefreshForm;
        View.Batting.Season.Changed += _ => ShowFigures(View.Batting, "batting");
        View.Bowling.Season.Changed += _ => ShowFigures(View.Bowling, "bowling");
        // players may play, join or leave while the page is open
        if (IsOwn) Follow(Rooms.OfManager(Game.Manager.UserId), ShowAll);
        else ShowAll();
        if (Args.RedirectToTabNumber > 0) View.Views.Choose(Args.RedirectToTabNumber);
    }

    /// <summary>Reloads everything, as the players may have played in the meantime.</summary>
    protected override void ShownAgain() => ShowAll();

    void ShowAll()
    {
        ShowFigures(View.Batting, "batting");
        ShowFigures(View.Bowling, "bowling");
        ShowPlayers();
    }

    void ShowPlayers()
    {
        string order = Game.Preferences.GetString(Order);
        Load(View, order == "" ? ApiHelper.PlayerListPageUrl(ClubId) : ApiHelper.GetPlayerListAfterSorting(ClubId, order), data =>
        {
            squad = data;
            if (data.SortOptionsValues.Contains(order)) View.Sort.Text = data.NameOfOrder(order);
            View.FormRefresh.HasLock = !Game.Manager.IsMember && !data.CanUseFormRefreshAsATrialCorvyFeature;
            View.FormRefresh.Enabled = !data.HasRefreshedForm;
            View.Show(data.Players, data.Order);
            if (Args.ShowTrialCorvyFeatureFormRefreshVessi && data.CanUseFormRefreshAsATrialCorvyFeature) Teach(PlayerLessons.FormRefresh, View);
        });
    }

    void ChooseOrder() => Game.Dialogs.Choose("Sort", squad.SortOptionsValues, order =>
    {
        Game.Preferences.SetString(Order, order);
        View.ToStart();
        ShowPlayers();
    }, squad.Order, squad.NameOfOrder);

    void ShowFigures(SeasonTable table, string kind) => Load(table, ApiHelper.GetPlayerStats(ClubId, kind, table.Wanted), table.Show);

    void RefreshForm() => Game.Open(new ToFormRefresh(Args.ShowTrialCorvyFeatureFormRefreshVessi && squad.CanUseFormRefreshAsATrialCorvyFeature)
    {
        Refreshed = ShowPlayers,
    });
}
