namespace Vantrel.Game;

/// <summary>People whom the manager can invite, wherever they are. They are chosen one by one or all at once, and asked together.</summary>
public abstract class InviteKeeper<TWay> : BaseController<InviteView, TWay> where TWay : Way
{
    /// <summary>So many are shown, and asked, at a time.</summary>
    const int AtOnce = 40;

    protected readonly List<FacebookUserInfo> Chosen = [];
    List<FacebookUserInfo> all = [], found = [];
    int shown;

    /// <summary>Has those shown who can be invited.</summary>
    protected abstract void Look();

    /// <returns>Whether they have been asked. If not, nobody else is.</returns>
    protected abstract Task<bool> Ask(List<FacebookUserInfo> batch);

    /// <summary>All who were chosen have been asked.</summary>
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

    /// <summary>Those who are chosen stand first while no name is looked for.</summary>
    void Find()
    {
        string name = View.Search.Text.Trim();
        found = name == "" ? [.. Chosen, .. all.Except(Chosen)] : all.FindAll(one => HasName(one, name));
        ShowNext(first: true);
    }

    /// <summary>Takes whom the name has found, and is ready for the next one.</summary>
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

    /// <summary>Whoever looks for a name means those whom he has found.</summary>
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
