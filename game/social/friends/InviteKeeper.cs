namespace Vantrel.Game;

/// <summary>Invites people, from this server or another network. The manager selects some or all of them, and invites them together.</summary>
public abstract class InviteKeeper<TRoute> : BaseController<InviteView, TRoute> where TRoute : Route
{
    /// <summary>The number of people who are listed, and invited, at a time.</summary>
    const int AtOnce = 40;

    protected readonly List<FacebookUserInfo> Chosen = [];
    List<FacebookUserInfo> all = [], found = [];
    int shown;

    /// <summary>Loads and shows the people who can be invited.</summary>
    protected abstract void Look();

    /// <returns>Whether these people have been invited. If not, the remaining ones aren't invited either.</returns>
    protected abstract Task<bool> Ask(List<FacebookUserInfo> batch);

    /// <summary>Called when all selected people have been invited.</summary>
    protected abstract void EndAsking();

    protected override void Start()
    {
        View.CloseButton.Pressed = Close;
        View.Search.Changed += _ => Find();
        View.Search.Entered = Enter;
        View.Everybody.Pressed = ChooseAll;
        View.More.Pressed = () => ShowNext(first: false);
        View.Send.Pressed = () => Run(Send);
        View.ShowChosen(Chosen);
        string link = Game.Manager.InvitationLink;
        View.CopyLink.Active = link != "";
        Wire(View.CopyLink, () =>
        {
            Page.Screen!.Clipboard.Text = "Come, join me to play Vantrel! I'm enjoying my new role as an owner of a T20 cricket team. "
                + $"You can also join me by owning your T20 cricket team: {link}";
            Game.Dialogs.ShowToast("Invitation copied");
        }, "SOCIAL_INVITE_WHATSAPP_CLICKED");
        Look();
    }

    protected void Show(List<FacebookUserInfo> people)
    {
        all = people;
        Find();
    }

    /// <summary>Lists the people whose names match the search. Without a search, lists all, the selected ones first.</summary>
    void Find()
    {
        string name = View.Search.Text.Trim();
        found = name == "" ? [.. Chosen, .. all.Except(Chosen)] : all.FindAll(one => HasName(one, name));
        ShowNext(first: true);
    }

    /// <summary>Selects the first person found, and clears the search for the next name. Without a search, sends the invitations.</summary>
    void Enter()
    {
        if (View.Search.Text.Trim() == "") View.Send.Press();
        else if (found.Count > 0)
        {
            if (!Chosen.Contains(found[0])) Choose(found[0]);
            View.Search.Text = "";
            Find();
        }
    }

    static bool HasName(FacebookUserInfo one, string name) =>
        one.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase) || one.Name.Contains(" " + name, StringComparison.OrdinalIgnoreCase);

    void ShowNext(bool first)
    {
        if (first) shown = 0;
        var next = found.Skip(shown).Take(AtOnce).ToList();
        shown += next.Count;
        View.Show(next, shown < found.Count, Choose, first);
        View.Everybody.Enabled = found.Count > 0;
        View.ShowChosen(Chosen);
    }

    void Choose(FacebookUserInfo one)
    {
        if (!Chosen.Remove(one)) Chosen.Add(one);
        View.ShowChosen(Chosen);
    }

    /// <summary>Selects everybody who matches the search, or deselects them if all of them are selected.</summary>
    void ChooseAll()
    {
        var others = Chosen.Except(found).ToList();
        bool none = Chosen.Count == others.Count + found.Count;
        Chosen.Clear();
        Chosen.AddRange(none ? others : others.Concat(found));
        View.ShowChosen(Chosen);
    }

    async Task Send()
    {
        Game.Events.Log("SOCIAL_INVITE_FB_FRIENDS_INVITE_CLICKED");
        while (Chosen.Count > 0)
        {
            var batch = Chosen.Take(AtOnce).ToList();
            Game.Events.Log($"FB_INVITE_SEND_TO_{Chosen.Count}");
            if (!await Ask(batch)) return;
            Chosen.RemoveAll(batch.Contains);
            View.ShowChosen(Chosen);
        }
        EndAsking();
    }
}
