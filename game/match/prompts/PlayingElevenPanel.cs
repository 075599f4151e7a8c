/*
 * Lets the manager pick the team from his whole squad. The constructor fills the list of chosen
 * ids from the saved preference or else from the proposal, and Tell redraws rows, count and button
 * from that list after each change by Choose. Confirm accepts only the exact number, saves it and
 * decides. When the time runs out, the unfinished list is dropped and the proposal is answered.
 */
namespace Vantrel.Game;

/// <summary>Who plays, before the toss: as many as the match takes. The last choice on this machine is offered again.</summary>
sealed class PlayingElevenPanel : PromptPanel
{
    const string SavedIds = "saved_playing_xi_ids";
    const float ListHeight = 700;

    readonly int wanted;
    readonly List<int> chosen;
    readonly Label count = new("", Letter.Figure) { Align = .5f };
    readonly Rows<PlayingElevenRow> rows = new() { Gap = Space.Tiny };
    /// <summary>
    /// Set by OnTimeUp just before the base class calls Decide, so that Choice switches to Default.
    /// </summary>
    bool timeIsUp;

    public readonly Button Done = new("Done") { Height = Space.MainButton };

    public PlayingElevenPanel(MatchClient client, MatchEvent question) : base(client, question)
    {
        wanted = match.max_number_of_players;
        chosen = Saved() ?? [.. Default];
        // Saved ids may belong to players who are no longer known in this match. The list can end
        // up shorter than wanted, and Confirm then asks for more.
        chosen.RemoveAll(id => !match.user_player_id_model_dictionary.ContainsKey(id));
        Done.Pressed = Confirm;
    }

    List<int> Default => Proposed.getIntList("default_player_ids");

    protected override string Title => "Select Playing XI";
    protected override string Note => "Tip: The star rating displayed includes form and fitness impact.";
    protected override Bundle Choice => Bundle.createFromOneIntList("plaxing_xi_player_ids", timeIsUp ? Default : chosen);

    List<int>? Saved()
    {
        // Pieces that aren't numbers become -1 and drop out with other negatives: "12,x,12,40"
        // gives 12 and 40. If nothing is left, null makes the constructor use the proposal.
        int[] ids = [.. Client.game.preferences.getString(SavedIds).Split(',').Select(id => int.TryParse(id, out int number) ? number : -1).Where(id => id >= 0).Distinct()];
        return ids.Length > 0 ? [.. ids] : null;
    }

    protected override Node[] BuildBody()
    {
        Tell();
        return [new Scroll { Height = ListHeight, Child = rows }, count, Done];
    }

    protected override void OnTimeUp() => timeIsUp = true;

    void Tell()
    {
        rows.Show(match.home_team_players, (row, player) =>
        {
            row.Name = player.name;
            row.Show(player, chosen.Contains(player.id), craft: null, inForm: true);
            row.Pressed = () => Choose(player.id);
            row.Info.Pressed = () => Client.game.popup_canvas.Add(new PlayerPopup(player));
        }, keepPlace: true);
        count.Text = $"Selected: {chosen.Count}";
        count.Style = Letter.Figure.In(chosen.Count == wanted ? Palette.Lime : Palette.Text);
        Done.Alpha = chosen.Count == wanted ? 1 : .5f;
    }

    void Choose(int player_id)
    {
        // Removal comes before the check of the limit, so a player can be taken out of a full
        // team.
        if (!chosen.Remove(player_id))
        {
            if (chosen.Count >= wanted) Client.game.showToast($"You can select maximum of {wanted} players!");
            else chosen.Add(player_id);
        }
        Tell();
    }

    void Confirm()
    {
        int missing = wanted - chosen.Count;
        // With 11 wanted, 9 chosen gives 2 to add, and 12 chosen gives -1, shown as 1 to remove.
        // Neither is saved or answered.
        if (missing != 0)
        {
            Client.game.showToast(missing > 0 ? $"Add {missing} Player(s)" : $"Remove {-missing} Player(s)");
            return;
        }
        Client.game.preferences.setString(SavedIds, string.Join(',', chosen));
        Decide();
    }
}
