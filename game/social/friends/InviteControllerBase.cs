namespace Vantrel.Game;

/// <summary>Lets the manager select people from this server or a social network, and invites them together.</summary>
public abstract class InviteControllerBase<TRoute> : BaseController<InviteView, TRoute>
    where TRoute : Route
{
    /// <summary>The number of people to list or invite at a time.</summary>
    const int BatchSize = 40;

    protected readonly List<FriendProfile> Selected = [];
    List<FriendProfile> allPeople = [];

    /// <summary>The people who match the search.</summary>
    List<FriendProfile> foundPeople = [];

    /// <summary>The number of found people who are in the list so far.</summary>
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
        View.CopyLinkButton.Active = Game.Manager.InvitationLink != "";
        Wire(View.CopyLinkButton, CopyInvitation, "SOCIAL_INVITE_WHATSAPP_CLICKED");
        LoadPeople();
    }

    void CopyInvitation()
    {
        RootView.Screen!.Clipboard.Text =
            "Come, join me in Vantrel! I'm enjoying my new role as the owner of a T20 cricket team. You can join me by owning a T20 cricket team, too: "
            + Game.Manager.InvitationLink;
        Game.Dialogs.ShowToast("Invitation copied");
    }

    protected void ShowPeople(List<FriendProfile> people)
    {
        allPeople = people;
        ApplySearch();
    }

    /// <summary>
    /// Lists the people whose names match the search. If the search field is empty, lists everybody, with the selected
    /// people first.
    /// </summary>
    void ApplySearch()
    {
        string name = View.SearchField.Text.Trim();
        foundPeople =
            name == ""
                ? [.. Selected, .. allPeople.Except(Selected)]
                : allPeople.FindAll(person => MatchesName(person, name));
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
        else if (foundPeople.Count > 0)
        {
            if (!Selected.Contains(foundPeople[0]))
                ToggleSelected(foundPeople[0]);
            View.SearchField.Text = "";
            ApplySearch();
        }
    }

    static bool MatchesName(FriendProfile person, string name) =>
        person.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase)
        || person.Name.Contains(" " + name, StringComparison.OrdinalIgnoreCase);

    /// <summary>Lists the next people who match the search.</summary>
    /// <param name="first">Whether to replace the list, instead of appending to it.</param>
    void ShowNext(bool first)
    {
        if (first)
            shownCount = 0;
        var nextPeople = foundPeople.Skip(shownCount).Take(BatchSize).ToList();
        shownCount += nextPeople.Count;
        bool hasMore = shownCount < foundPeople.Count;
        View.Show(nextPeople, hasMore, ToggleSelected, first);
        View.SelectAllButton.Enabled = foundPeople.Count > 0;
        View.ShowSelected(Selected);
    }

    void ToggleSelected(FriendProfile person)
    {
        bool wasSelected = Selected.Remove(person);
        if (!wasSelected)
            Selected.Add(person);
        View.ShowSelected(Selected);
    }

    /// <summary>Selects everybody who matches the search, or deselects them if all of them are selected.</summary>
    void ToggleAll()
    {
        bool areAllSelected = foundPeople.TrueForAll(Selected.Contains);
        Selected.RemoveAll(foundPeople.Contains);
        if (!areAllSelected)
            Selected.AddRange(foundPeople);
        View.ShowSelected(Selected);
    }

    async Task SendInvitations()
    {
        Game.Events.Log("SOCIAL_INVITE_FB_FRIENDS_INVITE_CLICKED");
        while (Selected.Count > 0)
        {
            var batch = Selected.Take(BatchSize).ToList();
            Game.Events.Log($"FB_INVITE_SEND_TO_{Selected.Count}");
            bool isInvited = await InviteBatch(batch);
            if (!isInvited)
                return;
            Selected.RemoveAll(batch.Contains);
            View.ShowSelected(Selected);
        }
        OnAllInvited();
    }
}
