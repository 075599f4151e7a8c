/*
 * Runs the popup in which a manager picks six or eleven players from his squad and posts them to
 * the server. The squad arrives through renderF5SetOrderPopup, called either before start or by
 * getF5SetOrderData when start finds no players. Presses on a squad row or a filled slot go
 * through onPlayerSelectDeselect, which edits the list of chosen ids; ShowSquad and ShowSelection
 * then redraw from that list. saveLineup posts the ids, while Quit compares them with the copy
 * taken at loading.
 */
namespace Vantrel.Game;

/// <summary>Has the manager choose who plays the five-over matches.</summary>
[Template("SelectPlayingXIPopup")]
public sealed class F5LineupController : BaseController<F5LineupView>
{
    const int Six = 6, Eleven = 11;

    /// <summary>Below this level a manager isn't shown how to sort his squad.</summary>
    const int FirstLevelWithTools = 4;

    /// <summary>
    /// Kept in order of selection, which decides both the slot a player fills and the index under
    /// which his id is posted.
    /// </summary>
    readonly List<int> selected_playing_eleven_player_ids = [];
    List<Player> total_team_players = [];
    /// <summary>
    /// The squad in its current sorting, before the filter of the chosen tab, which ShowSquad
    /// applies at each redraw.
    /// </summary>
    IEnumerable<Player> order = [];
    int number_of_player_to_be_selected = Six;
    int[] saved = [];

    /// <summary>Whether another line-up has been saved.</summary>
    public bool Changed { get; private set; }

    bool IsComplete => selected_playing_eleven_player_ids.Count == number_of_player_to_be_selected;

    /// <summary>Called when the popup has been opened, before it is seen. Without it, the popup asks the server itself.</summary>
    public void renderF5SetOrderPopup(F5SetOrderData data)
    {
        number_of_player_to_be_selected = data.is_eleven_player_match ? Eleven : Six;
        order = total_team_players = data.players_data;
        selected_playing_eleven_player_ids.AddRange(total_team_players.Where(player => player.is_selected).Select(player => player.id));
        // A copy, so that later presses change only the live list and Quit can still compare the
        // two.
        saved = [.. selected_playing_eleven_player_ids];
    }

    protected override void start()
    {
        view.Heading.Text = $"Select {number_of_player_to_be_selected} players";
        view.Places = number_of_player_to_be_selected;
        // The pattern is false for missing user data too, so the tools stay inactive then.
        view.Tools.Active = game.current_user_data is { manager_level: >= FirstLevelWithTools };
        // The tab's index picks from both arrays below, so their order must match the tabs in the
        // view. Tab 1 logs SET_TACTICS_BATSMAN_TAB_CLICKED and sorts by batting stars, replacing
        // any sorting picked from the dropdown.
        view.Roles.Changed += tab =>
        {
            game.logEventOnServer($"SET_TACTICS_{new[] { "ALL", "BATSMAN", "BOWLER" }[tab]}_TAB_CLICKED");
            Sort(new[] { PlayerSort.SkillIndex, PlayerSort.BattingStars, PlayerSort.BowlingStars }[tab]);
        };
        view.SortButton.Pressed = () =>
        {
            game.logEventOnServerNewUser("LINEUP_XI_SORT_CLICKED");
            game.showDropDownPopover(
                "Sort Players By:", PlayerSort.Choices.Select(choice => choice.Label), dismiss_allowed: true, choice => Sort(PlayerSort.Choices[choice]));
        };
        view.FormToggle.Changed = _ =>
        {
            game.logEventOnServerNewUser("LINEUP_XI_FORM_TOGGLE_CLICKED");
            ShowSquad(keepPlace: true);
        };
        view.Save.Pressed = () => run(saveLineup);
        view.Cross.Pressed = view.Dismissed = Quit;
        ShowSquad();
        ShowSelection();
        // An empty squad means that no players were handed over before the start, so they are
        // requested now.
        if (total_team_players.Count == 0) run(getF5SetOrderData);
    }

    async Task getF5SetOrderData()
    {
        if (await request<F5SetOrderData>(ApiHelper.f5SetOrder()) is not { } data)
        {
            close();
            return;
        }
        renderF5SetOrderPopup(data);
        ShowSquad();
        ShowSelection();
    }

    void Sort(PlayerSort by)
    {
        order = by.Sort(total_team_players);
        ShowSquad();
    }

    void ShowSquad(bool keepPlace = false)
    {
        // On the first tab there is no single craft to show, so the rows get null.
        Craft? craft = view.Roles.Chosen switch { 1 => Craft.Batting, 2 => Craft.Bowling, _ => null };
        view.Squad.Show(order.Where(checkIfToShowPlayer), (row, player) =>
        {
            row.Show(player, selected_playing_eleven_player_ids.Contains(player.id), craft, view.FormToggle.On);
            row.Pressed = () => onPlayerSelectDeselect(player);
            row.Info.Pressed = () => game.popup_canvas.Add(new PlayerPopup(player));
        }, keepPlace);
    }

    /// <summary>
    /// The second tab takes players who bat at least as well as they bowl. The third takes those
    /// who bowl better than the squad's average, or better than they bat and no worse than they
    /// keep wicket. With an average of 3, someone with 4 for bowling and 5 for batting is in both
    /// tabs. The average is never taken of an empty squad, since this runs only for players in it.
    /// </summary>
    bool checkIfToShowPlayer(Player player) => view.Roles.Chosen switch
    {
        1 => player.batting_stars >= player.bowling_stars,
        2 => player.bowling_stars > total_team_players.Average(player => player.bowling_stars)
            || player.bowling_stars > player.batting_stars && player.bowling_stars >= player.wicket_keeping_stars,
        _ => true,
    };

    void onPlayerSelectDeselect(Player player)
    {
        game.logEventOnServerNewUser("LINEUP_XI_PLAYER_CLICKED");
        // Remove returns true if the player was chosen, and then the press has already taken him
        // out. Only adding is subject to the limit, so a full side can still be changed by first
        // removing someone.
        if (!selected_playing_eleven_player_ids.Remove(player.id))
        {
            if (IsComplete)
            {
                game.showToast($"You can only select {number_of_player_to_be_selected} players!");
                return;
            }
            selected_playing_eleven_player_ids.Add(player.id);
        }
        ShowSquad(keepPlace: true);
        ShowSelection();
    }

    void ShowSelection()
    {
        // First throws for an id that isn't in the squad, so the chosen ids must always come from
        // total_team_players.
        var selected = selected_playing_eleven_player_ids.Select(id => total_team_players.First(player => player.id == id)).ToArray();
        foreach (var (i, slot) in view.Slots.Index())
        {
            // Null once the chosen players run out: with four chosen, the slots at index 4 and 5
            // are emptied and lose their handler.
            var player = selected.ElementAtOrDefault(i);
            slot.Show(player);
            slot.Pressed = player == null ? null : () => onPlayerSelectDeselect(player);
        }
        (view.Count.Text, view.Count.Style) = ($"{selected.Length}/{number_of_player_to_be_selected}", Letter.Figure.In(IsComplete ? Palette.Green : Palette.Red));
        (view.Batting.Stars, view.Bowling.Stars) = (MathF.Round(selected.Sum(player => player.batting_stars)), MathF.Round(selected.Sum(player => player.bowling_stars)));
        view.Save.Enabled = IsComplete;
        // With four of six chosen, the hint asks for 2 more.
        view.Save.Tip = IsComplete ? null : () => new Hint($"Please add {number_of_player_to_be_selected - selected.Length} more player(s) to continue.");
    }

    async Task saveLineup()
    {
        // Ids 31 and 7, chosen in that order, become players_data[0]=31 and players_data[1]=7.
        var form = selected_playing_eleven_player_ids.Select((id, i) => new KeyValuePair<string, string>($"players_data[{i}]", $"{id}"));
        // Without a response the popup stays open with its selection, and Changed keeps its value.
        if (await request<_ResponseDataModel>(ApiHelper.saveF5Order(), form) == null) return;
        Changed = true;
        game.showToast("Changes Saved!");
        close();
    }

    void Quit()
    {
        game.logEventOnServerNewUser("LINEUP_CANCEL_CLICKED");
        // The comparison includes order: taking out the first player and choosing him again moves
        // him to the end, which counts as a change.
        if (saved.SequenceEqual(selected_playing_eleven_player_ids)) close();
        else game.showConfirmationDialog("Quit Lineup?", "You will lose your changes if you leave without saving. Are you sure?", "Yes", "No", close, null);
    }
}
