namespace Vantrel.Game;

[Page("InviteFriendsPage", "Invite friends", Icon.BusSide, Place = PagePlace.Above)]
public sealed record ToInviteFriends : Way;

/// <summary>Managers of this server who might become friends. They are chosen one by one or all at once, and asked together.</summary>
public sealed class InviteController : BaseController<InviteView, ToInviteFriends>
{
    /// <summary>So many are shown, and asked, at a time.</summary>
    const int AtOnce = 40;

    readonly List<FacebookUserInfo> chosen = [];
    List<FacebookUserInfo> all = [], found = [];
    int shown;

    protected override void Start()
    {
        View.CloseButton.Pressed = Close;
        View.Search.Changed += _ => Find();
        View.Everybody.Pressed = ChooseAll;
        View.More.Pressed = () => ShowNext(first: false);
        View.Send.Pressed = () => Run(Send);
        View.ShowChosen(chosen);
        string link = Game.Manager.InvitationLink;
        View.CopyLink.Active = link != "";
        View.CopyLink.Pressed = () =>
        {
            Page.Screen!.Clipboard.Text = $"I'm enjoying my new role as an owner of a T20 cricket team in Vantrel. You can also join me: {link}";
            Game.Dialogs.ShowToast("Invitation copied");
        };
        Look();
    }

    void Look() => Load(View, ApiHelper.GetInvitableFriends(), answer =>
    {
        all = answer.Data;
        Find();
    });

    /// <summary>Those who are chosen stand first while no name is looked for.</summary>
    void Find()
    {
        string name = View.Search.Text.Trim();
        found = name == "" ? [.. chosen, .. all.Except(chosen)] : all.FindAll(one => HasName(one, name));
        ShowNext(first: true);
    }

    static bool HasName(FacebookUserInfo one, string name) =>
        one.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase) || one.Name.Contains(" " + name, StringComparison.OrdinalIgnoreCase);

    void ShowNext(bool first)
    {
        if (first) shown = 0;
        var next = found.Skip(shown).Take(AtOnce).ToList();
        shown += next.Count;
        View.Show(next, shown < found.Count, Choose, first);
        View.ShowChosen(chosen);
    }

    void Choose(FacebookUserInfo one)
    {
        if (!chosen.Remove(one)) chosen.Add(one);
        View.ShowChosen(chosen);
    }

    void ChooseAll()
    {
        bool none = chosen.Count == all.Count;
        chosen.Clear();
        if (!none) chosen.AddRange(all);
        View.ShowChosen(chosen);
    }

    async Task Send()
    {
        Game.Events.Log("SOCIAL_INVITE_FB_FRIENDS_INVITE_CLICKED");
        string words = "";
        while (chosen.Count > 0)
        {
            var batch = chosen.Take(AtOnce).ToList();
            Game.Events.Log($"FB_INVITE_SEND_TO_{chosen.Count}");
            if (await Request(ApiHelper.InviteFriends(string.Join(',', batch.Select(one => one.Id)))) is not { } answer) return;
            words = answer.Message ?? "";
            chosen.RemoveAll(batch.Contains);
            all = [.. all.Except(batch)];
        }
        Game.Dialogs.ShowToast(words);
        Close();
    }
}
