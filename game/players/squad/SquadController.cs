/*
 * Runs the squad page of the manager's own club or of another one. The players, the batting
 * figures and the bowling figures are three separate loads, which RefreshAll starts together and
 * which can also be repeated singly, after a new order or season has been chosen. The latest
 * player list is kept in squadPage, from which the sort dialog and the form refresh take their
 * state.
 */
using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <param name="Id">The club's ID; 0 for the manager's own club.</param>
/// <param name="PointsOutFormRefresh">Whether to point out the form refresh, which managers who aren't members can use
/// once.</param>
[Page(PageNames.Players, "Squad", Icon.AccountGroup, Tab = Tab.Squad)]
public sealed record ToSquad(
    int Id = 0,
    [property: JsonPropertyName("redirect_to_tab_number")] int TabNumber = 0,
    [property: JsonPropertyName("show_trial_corvy_feature_form_refresh_vessi")] bool PointsOutFormRefresh = false
) : Route;

public sealed class SquadController : BaseController<SquadView, ToSquad>
{
    const string OrderKey = "squad_order";

    /// <summary>
    /// Starts as an empty page, so that the sort dialog and CanTryFormRefresh have something to
    /// read before the first answer arrives.
    /// </summary>
    PlayerListPage squadPage = new();

    int ClubId => Args.Id > 0 ? Args.Id : Game.Manager.ClubId;
    /// <summary>
    /// Compares the resolved ID, so a manager of club 12 owns the page whether the route says 0 or
    /// 12.
    /// </summary>
    bool IsOwn => ClubId == Game.Manager.ClubId;

    /// <summary>Whether the manager has been led here to refresh the form without being a member.</summary>
    bool CanTryFormRefresh => Args.PointsOutFormRefresh && squadPage.CanTryFormRefresh;

    protected override void OnStart()
    {
        if (TryMarkAsSeen("first_visit_to_squad_page"))
            Game.Events.LogSalesEvent("SQUAD_PAGE_VISITED");
        View.ClubKit = Game.Shirt;
        View.LineupButton.Active = IsOwn;
        View.FormRefresh.Active = IsOwn;
        WireView();
        // players may play, join or leave while the page is open
        if (IsOwn)
            Subscribe(Rooms.OfManager(Game.Manager.UserId), RefreshAll);
        else
            RefreshAll();
        if (Args.TabNumber > 0)
            View.Tabs.Select(Args.TabNumber);
    }

    void WireView()
    {
        Wire(View.LineupButton, new ToLineup(), "SQUAD_PAGE_SET_TACTICS_CLICKED", onlyNew: true);
        Wire(View.SortButton, ChooseOrder, "SQUAD_PAGE_SORT_CLICKED", onlyNew: true);
        View.PlayerPressed = player =>
        {
            Game.Events.Log("SQUAD_PAGE_PLAYER_PANEL_CLICKED");
            Game.Go(new ToPlayer(player.Id));
        };
        View.FormRefresh.Pressed = OfferFormRefresh;
        // the popup explains why the form can't be refreshed now
        View.FormRefresh.DisabledPressed = OfferFormRefresh;
        // The view's own handler was added in its constructor, so SelectedSeasonId is already up
        // to date when this one sends the request.
        View.Batting.Season.Changed += _ => LoadBatting();
        View.Bowling.Season.Changed += _ => LoadBowling();
    }

    /// <summary>Reloads everything, because the players may have played while another page was open.</summary>
    protected override void OnResumed() => RefreshAll();

    void RefreshAll()
    {
        LoadBatting();
        LoadBowling();
        LoadPlayers();
    }

    void LoadPlayers()
    {
        string chosenOrder = Game.Preferences.GetString(OrderKey);
        var request =
            chosenOrder == "" ? ApiHelper.GetPlayerList(ClubId) : ApiHelper.GetSortedPlayerList(ClubId, chosenOrder);
        // The order is passed along as it was requested, because the preference may change before
        // the answer arrives.
        Load(View, request, data => ShowPlayers(data, chosenOrder));
    }

    void ShowPlayers(PlayerListPage data, string chosenOrder)
    {
        squadPage = data;
        // If the server doesn't offer the chosen order, the button keeps its text.
        if (data.SortOptionsValues.Contains(chosenOrder))
            View.SortButton.Text = data.GetOrderName(chosenOrder);
        // The lock depends on the server's data alone, whereas the CanTryFormRefresh property also
        // requires that the route points the refresh out.
        View.FormRefresh.HasLock = !Game.Manager.IsMember && !data.CanTryFormRefresh;
        View.FormRefresh.Enabled = !data.HasRefreshedForm;
        View.Show(data.Players, data.Order);
        if (CanTryFormRefresh)
            Teach(PlayerLessons.FormRefresh, View);
    }

    void ChooseOrder() =>
        Game.Dialogs.Choose(
            "Sort",
            squadPage.SortOptionsValues,
            order =>
            {
                // Must be stored before LoadPlayers, which takes the order from the preferences
                // and not from an argument.
                Game.Preferences.SetString(OrderKey, order);
                View.ScrollToStart();
                LoadPlayers();
            },
            squadPage.Order,
            squadPage.GetOrderName
        );

    void LoadBatting() => LoadFigures(View.Batting, "batting");

    void LoadBowling() => LoadFigures(View.Bowling, "bowling");

    /// <summary>
    /// The season is read anew for each request, so a refresh keeps the one that the manager has
    /// selected.
    /// </summary>
    void LoadFigures(SeasonFiguresView view, string kind) =>
        Load(view, ApiHelper.GetPlayerStats(ClubId, kind, view.SelectedSeasonId), view.Show);

    void OfferFormRefresh() => Game.OpenPopup(new ToFormRefresh(CanTryFormRefresh) { Refreshed = LoadPlayers });
}
