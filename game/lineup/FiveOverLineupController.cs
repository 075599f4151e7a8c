namespace Vantrel.Game;

/// <param name="Order">The squad with the current selection, or null to request it from the server.</param>
/// <param name="IsOfEleven">Whether the upcoming match is for teams of eleven. Null if the page wasn't opened for a
/// match.</param>
[Page(PageNames.FiveOverLineup, "Line-up", Icon.ClipboardAccount, Placement = PagePlacement.Popup)]
public sealed record ToFiveOverLineup(FiveOverLineupPage? Order = null, bool? IsOfEleven = null) : Route
{
    public Action? Saved { get; init; }
}

/// <summary>
/// Lets the manager select players for five-over matches. The squad can be filtered by role and sorted.
/// </summary>
public sealed class FiveOverLineupController() : FiveOverLineupControllerBase<FiveOverLineupView>(new())
{
    /// <summary>The order of the squad. Null for the server's order, which starts with the selected players.</summary>
    PlayerSort? sort;

    protected override void Prepare()
    {
        View.Heading.Text = $"Select {RequiredCount} players";
        View.SlotCount = RequiredCount;
        View.Tools.Active = Game.HasLineupTools;
        View.FormToggle.IsOn = Game.ShowsForm;
        View.Roles.Changed += OpenTab;
        View.SortButton.Pressed = () => PlayerSort.OpenChoice(Game, Sort, sort);
        View.FormToggle.Changed += isOn =>
        {
            Game.ShowsForm = isOn;
            Game.Events.LogForNewManager("LINEUP_XI_FORM_TOGGLE_CLICKED");
            ShowSelection();
        };
        View.SaveButton.Pressed = () => Run(Save);
    }

    void OpenTab(int tab)
    {
        string[] events =
        [
            "SET_TACTICS_ALL_TAB_CLICKED",
            "SET_TACTICS_BATSMAN_TAB_CLICKED",
            "SET_TACTICS_BOWLER_TAB_CLICKED",
        ];
        Game.Events.Log(events[tab]);
        Sort(PlayerSort.GetInitialSort(tab));
    }

    void Sort(PlayerSort newSort)
    {
        sort = newSort;
        View.SortButton.Text = newSort.ButtonText;
        ShowSquad();
    }

    void ShowSquad(bool keepPlace = false)
    {
        int tab = View.Roles.SelectedIndex;
        bool inForm = View.FormToggle.IsOn;
        var discipline = PlayerSort.DisciplineOf(tab);
        var sortedSquad = sort?.Sort(Squad, inForm) ?? Squad;
        var players = sortedSquad.Where(player => PlayerSort.IsInTab(player, tab, Squad));
        View.Squad.Show(players, ShowPlayer, keepPlace);

        void ShowPlayer(PlayingElevenRow row, Player player)
        {
            row.Show(player, Chosen.Contains(player.Id), discipline, inForm, sort?.Figure(player) ?? "");
            row.Pressed = () => TogglePlayer(player);
            Wire(row.Info, () => Show(new PlayerPopup(player)), "SET_TACTICS_PLAYER_PANEL_CLICKED");
        }
    }

    protected override void ShowSelection()
    {
        ShowSquad(keepPlace: true);
        ShowSlots();
        View.Notes.Text = Notes;
        View.Notes.Active = Notes != "";
        View.Count.Text = $"{Side.Length}/{RequiredCount}";
        View.Count.Style = TextStyles.Figure.WithColor(Problem == null ? Palette.Green : Palette.Red.Lighten(.3f));
        var (batting, bowling) = CalculateStrength(View.FormToggle.IsOn);
        View.Batting.Stars = Rounding.ToWholeStars(batting);
        View.Bowling.Stars = Rounding.ToWholeStars(bowling);
        View.SaveButton.SetEnabled(Problem == null, Problem ?? "");
    }

    /// <summary>Shows the selected players in the slots above the squad. Pressing one takes him out.</summary>
    void ShowSlots()
    {
        var selectedPlayers = Side;
        foreach (var (i, slot) in View.Slots.Index())
        {
            var player = selectedPlayers.ElementAtOrDefault(i);
            slot.Show(player);
            slot.Pressed = player == null ? null : () => TogglePlayer(player);
        }
    }
}
