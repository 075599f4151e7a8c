namespace Vantrel.Game;

/// <summary>Lets the manager select people from this server or a social network, and invites them together.</summary>
public abstract class InviteControllerBase<TRoute> : BaseController<InviteView, TRoute>
    where TRoute : Route
{
    /// <summary>The number of people to list or invite at a time.</summary>
    const int BatchSize = 40;

    protected readonly List<FriendProfile> Selected = [];
    List<FriendProfile> all = [];
    List<FriendProfile> found = [];
    int shownCount;

    /// <summary>Loads and shows the people who can be invited.</summary>
    protected abstract void LoadPeople();

    /// <returns>Whether the batch has been invited. If not, the remaining people aren't invited either.</returns>
    protected abstract Task<bool> InviteBatch(List<FriendProfile> batch);

    protected abstract void OnAllInvited();

    protected override void OnStart()
    {
        View.CloseButton.Pressed = Close;
        View.SearchField.Changed += _ => ApplySearch();
        View.SearchField.EnterPressed = OnSearchEntered;
        View.SelectAllButton.Pressed = ToggleAll;
        View.MoreButton.Pressed = () => ShowNext(first: false);
        View.SendButton.Pressed = () => Run(SendInvitations);
        View.ShowSelected(Selected);
        string link = Game.Manager.InvitationLink;
        View.CopyLinkButton.Active = link != "";
        Wire(
            View.CopyLinkButton,
            () =>
            {
                RootView.Screen!.Clipboard.Text =
                    $"Come and play Vantrel with me! I run my own T20 cricket club, and you can have one too: {link}";
                Game.Dialogs.ShowToast("Invitation copied");
            },
            "SOCIAL_INVITE_WHATSAPP_CLICKED"
        );
        LoadPeople();
    }

    protected void ShowPeople(List<FriendProfile> people)
    {
        all = people;
        ApplySearch();
    }

    /// <summary>
    /// Lists the people whose names match the search. If the search field is empty, lists everybody, with the selected
    /// people first.
    /// </summary>
    void ApplySearch()
    {
        string name = View.SearchField.Text.Trim();
        found = name == "" ? [.. Selected, .. all.Except(Selected)] : all.FindAll(one => MatchesName(one, name));
        ShowNext(first: true);
    }

    /// <summary>
    /// Selects the first person found, and clears the search for the next name. If the search field is empty, sends the
    /// invitations instead.
    /// </summary>
    void OnSearchEntered()
    {
        if (View.SearchField.Text.Trim() == "")
            View.SendButton.Press();
        else if (found.Count > 0)
        {
            if (!Selected.Contains(found[0]))
                ToggleSelected(found[0]);
            View.SearchField.Text = "";
            ApplySearch();
        }
    }

    static bool MatchesName(FriendProfile person, string name) =>
        person.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase)
        || person.Name.Contains(" " + name, StringComparison.OrdinalIgnoreCase);

    void ShowNext(bool first)
    {
        if (first)
            shownCount = 0;
        var next = found.Skip(shownCount).Take(BatchSize).ToList();
        shownCount += next.Count;
        View.Show(next, shownCount < found.Count, ToggleSelected, first);
        View.SelectAllButton.Enabled = found.Count > 0;
        View.ShowSelected(Selected);
    }

    void ToggleSelected(FriendProfile person)
    {
        if (!Selected.Remove(person))
            Selected.Add(person);
        View.ShowSelected(Selected);
    }

    /// <summary>Selects everybody who matches the search, or deselects them if all of them are selected.</summary>
    void ToggleAll()
    {
        var others = Selected.Except(found).ToList();
        bool allSelected = Selected.Count == others.Count + found.Count;
        Selected.Clear();
        Selected.AddRange(allSelected ? others : others.Concat(found));
        View.ShowSelected(Selected);
    }

    async Task SendInvitations()
    {
        Game.Events.Log("SOCIAL_INVITE_FB_FRIENDS_INVITE_CLICKED");
        while (Selected.Count > 0)
        {
            var batch = Selected.Take(BatchSize).ToList();
            Game.Events.Log($"FB_INVITE_SEND_TO_{Selected.Count}");
            if (!await InviteBatch(batch))
                return;
            Selected.RemoveAll(batch.Contains);
            View.ShowSelected(Selected);
        }
        OnAllInvited();
    }
}
