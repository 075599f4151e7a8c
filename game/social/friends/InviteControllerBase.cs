namespace Vantrel.Game;

/// <summary>Invites people, from this server or another network. The manager selects some or all of them, and invites them together.</summary>
public abstract class InviteControllerBase<TRoute> : BaseController<InviteView, TRoute> where TRoute : Route
{
    /// <summary>The number of people who are listed, and invited, at a time.</summary>
    const int BatchSize = 40;

    protected readonly List<FacebookUserInfo> Selected = [];
    List<FacebookUserInfo> all = [], found = [];
    int shownCount;

    /// <summary>Loads and shows the people who can be invited.</summary>
    protected abstract void LoadPeople();

    /// <returns>Whether these people have been invited. If not, the remaining ones aren't invited either.</returns>
    protected abstract Task<bool> InviteBatch(List<FacebookUserInfo> batch);

    /// <summary>Called when all selected people have been invited.</summary>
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
        Wire(View.CopyLinkButton, () =>
        {
            RootView.Screen!.Clipboard.Text = "Come, join me to play Vantrel! I'm enjoying my new role as an owner of a T20 cricket team. "
                + $"You can also join me by owning your T20 cricket team: {link}";
            Game.Dialogs.ShowToast("Invitation copied");
        }, "SOCIAL_INVITE_WHATSAPP_CLICKED");
        LoadPeople();
    }

    protected void ShowPeople(List<FacebookUserInfo> people)
    {
        all = people;
        ApplySearch();
    }

    /// <summary>Lists the people whose names match the search. Without a search, lists all, the selected ones first.</summary>
    void ApplySearch()
    {
        string name = View.SearchField.Text.Trim();
        found = name == "" ? [.. Selected, .. all.Except(Selected)] : all.FindAll(one => MatchesName(one, name));
        ShowNext(first: true);
    }

    /// <summary>Selects the first person found, and clears the search for the next name. Without a search, sends the invitations.</summary>
    void OnSearchEntered()
    {
        if (View.SearchField.Text.Trim() == "") View.SendButton.Press();
        else if (found.Count > 0)
        {
            if (!Selected.Contains(found[0])) ToggleSelected(found[0]);
            View.SearchField.Text = "";
            ApplySearch();
        }
    }

    static bool MatchesName(FacebookUserInfo one, string name) =>
        one.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase) || one.Name.Contains(" " + name, StringComparison.OrdinalIgnoreCase);

    void ShowNext(bool first)
    {
        if (first) shownCount = 0;
        var next = found.Skip(shownCount).Take(BatchSize).ToList();
        shownCount += next.Count;
        View.Show(next, shownCount < found.Count, ToggleSelected, first);
        View.SelectAllButton.Enabled = found.Count > 0;
        View.ShowSelected(Selected);
    }

    void ToggleSelected(FacebookUserInfo one)
    {
        if (!Selected.Remove(one)) Selected.Add(one);
        View.ShowSelected(Selected);
    }

    /// <summary>Selects everybody who matches the search, or deselects them if all of them are selected.</summary>
    void ToggleAll()
    {
        var others = Selected.Except(found).ToList();
        bool none = Selected.Count == others.Count + found.Count;
        Selected.Clear();
        Selected.AddRange(none ? others : others.Concat(found));
        View.ShowSelected(Selected);
    }

    async Task SendInvitations()
    {
        Game.Events.Log("SOCIAL_INVITE_FB_FRIENDS_INVITE_CLICKED");
        while (Selected.Count > 0)
        {
            var batch = Selected.Take(BatchSize).ToList();
            Game.Events.Log($"FB_INVITE_SEND_TO_{Selected.Count}");
            if (!await InviteBatch(batch)) return;
            Selected.RemoveAll(batch.Contains);
            View.ShowSelected(Selected);
        }
        OnAllInvited();
    }
}
