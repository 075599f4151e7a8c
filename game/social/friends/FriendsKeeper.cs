namespace Vantrel.Game;

/// <summary>What the views of the current and the classic friends page have in common.</summary>
public interface IFriendsView : ILoaded
{
    /// <summary>Switches between friends and friends of friends.</summary>
    Tabs Circles { get; }

    Button More { get; }

    /// <summary>Requests of friends who need points for their next level.</summary>
    IEnumerable<RequestCard> Requests { get; }

    /// <summary>Managers who would like to become friends.</summary>
    IEnumerable<FollowerLine> Followers { get; }

    /// <summary>Leads to friends on another network. Hidden if there is no such network.</summary>
    Column Network { get; }

    /// <param name="first">Whether to replace the list, instead of appending to it.</param>
    void Show(DashboardFbFriendsData data, bool first = true);

    static Tabs BothCircles() => new(("Friends", Icon.AccountGroup), ("Friends of friends", Icon.AccountMultiplePlus));
}

/// <summary>Shows the manager's friends, plays against them, and answers their requests, on the current and the classic friends page.</summary>
public abstract class FriendsKeeper<TView>(TView view) : PageController<TView, ToFriends>(view) where TView : View, IFriendsView
{
    const int TheirFriends = 1;

    /// <summary>The number of friends shown so far, which is the offset of the next ones.</summary>
    int shown;

    /// <summary>The IDs of the clubs of everybody in the list.</summary>
    readonly HashSet<int> clubs = [];
    DashboardFbFriendsData page = new();

    Routine? match;

    protected virtual int OfAPage => 20;

    protected abstract Address<DashboardFbFriendsData> FriendsFrom(int offset);

    Address<DashboardFbFriendsData> From(int offset) => ShowsTheirFriends ? ApiHelper.FriendsOfFriends(OfAPage, offset) : FriendsFrom(offset);

    protected bool ShowsTheirFriends => View.Circles.Chosen == TheirFriends;

    /// <summary>Sets what pressing the friends in the list does.</summary>
    protected abstract void WireFriends();

    protected override void Start()
    {
        View.More.Pressed = () => Run(ShowMore);
        View.Circles.Changed += _ =>
        {
            Game.Events.Log(ShowsTheirFriends ? "SOCIAL_INVITE_TOGGLE_ALL_FRIENDS" : "SOCIAL_INVITE_TOGGLE_JUST_FRIENDS");
            foreach (var list in View.Part.All().OfType<Scroll>()) list.ToStart();
            Look();
        };
        // a manager who follows back appears at once
        FollowOwn(Look);
    }

    /// <summary>Reloads the list, with as many friends as were shown before.</summary>
    protected void Look()
    {
        int seen = From(0).Equals(View.Part.Source) ? shown : 0;
        Load(View, From(0), data => Show(data), complete: async data =>
        {
            while (data.ShowLoadMoreButton && CountOf(data) < seen && await Request(From(CountOf(data)), quiet: true) is { } more)
            {
                data.OnlineFriends.AddRange(more.OnlineFriends);
                data.OfflineFriends.AddRange(more.OfflineFriends);
                data.ShowLoadMoreButton = more.ShowLoadMoreButton;
            }
        });
    }

    /// <summary>Reloads the list when the next match of a friend begins, so that the manager can watch it.</summary>
    void AwaitMatch(int seconds)
    {
        match?.Stop();
        if (seconds > 0) match = Run(async () =>
        {
            await Due(seconds + 1);
            Look();
        });
    }

    static int CountOf(DashboardFbFriendsData data) => data.OnlineFriends.Count + data.OfflineFriends.Count;

    async Task ShowMore()
    {
        var asked = From(shown);
        // the manager may have switched to the other list meanwhile
        if (await Request(asked) is { } data && asked.Equals(From(shown))) Show(data, first: false);
    }

    void Show(DashboardFbFriendsData data, bool first = true)
    {
        shown = (first ? 0 : shown) + CountOf(data);
        if (first) clubs.Clear();
        // friends who have gone offline meanwhile have moved down, so the server may send them again
        foreach (var friends in new[] { data.OnlineFriends, data.OfflineFriends }) friends.RemoveAll(friend => !clubs.Add(friend.TeamId));
        View.Show(data, first);
        page = data;
        if (first) AwaitMatch(data.NextMatchIn);
        WireFriends();
        ShowNetwork(data.FacebookConnected);
        foreach (var card in View.Requests)
        {
            card.Accept.Pressed = () => Run(() => Answer(card.ToAccept!));
            card.Decline.Pressed = () => Run(() => Answer(card.ToDecline));
            Wire(card.Who, new ToTeam(card.TeamId, "dashboard_facebook"));
        }
        foreach (var line in View.Followers)
        {
            Wire(line, new ToTeam(line.Follower.TeamId, "invite_page_friends_list"));
            line.FollowBack.Pressed = () => Run(() => Befriend(line.Follower));
        }
    }

    protected async Task Invite()
    {
        await Game.Open(new ToInviteFriends()).Left();
        // invited managers who had already followed the manager are friends now
        Look();
    }

    /// <summary>Offers to find and invite friends from another network, or to connect an account there if the manager hasn't done so yet.</summary>
    void ShowNetwork(bool isConnected)
    {
        View.Network.DestroyChildren();
        View.Network.Active = Game.Networks.OfFriends != null;
        if (Game.Networks.OfFriends is not { } network) return;
        if (isConnected)
        {
            Button find = Way("Find friends"), invite = Way("Invite");
            View.Network.Add(new Row { Gap = Space.Medium, Children = [find, invite] });
            Wire(find, () => Run(() => FindOn(network)));
            Wire(invite, () => Run(() => InviteFrom(network)), "SOCIAL_INVITE_FACEBOOK_CLICKED");
            return;
        }
        View.Network.Add(new Paragraph(
            $"You have not connected your {network.Name} account yet!\nConnect now to compete with your friends!", Letter.Note) { Align = .5f, Lines = 2 });
        Wire(View.Network.Add(network.Button("Connect with")), () => Run(async () =>
        {
            if (await new NetworkDesk(this).Connect(network)) Look();
        }), "SOCIAL_INVITE_CONNECT_FB_CLICKED");

        Button Way(string words) => new(words, ButtonKind.Secondary) { Icon = network.Icon, Tint = network.Color, Grow = 1 };
    }

    async Task FindOn(FriendsNetwork network)
    {
        if (!await new NetworkDesk(this).TellsFriends(network)) return;
        if (await Request(network.FindPlayers) is { } answer)
        {
            Game.Dialogs.ShowToast(answer);
            Look();
        }
        else network.Forget();
    }

    async Task InviteFrom(FriendsNetwork network)
    {
        if (await new NetworkDesk(this).TellsFriends(network) && View.Shown) Game.Open(new ToInviteFromNetwork());
    }

    async Task Answer(Address<ChallengeRequestData> address)
    {
        if (await Request(address) is { } answer) Game.Dialogs.ShowToast(answer);
        Look();
    }

    async Task<bool> Befriend(User other)
    {
        if (await Request(ApiHelper.FollowRequest(other.TeamId)) is not { } answer) return false;
        Game.Dialogs.ShowToast(answer);
        Look();
        return true;
    }

    /// <summary>Shows a friend, and what the manager can do with them.</summary>
    protected void Meet(User friend)
    {
        var popup = Show(new FriendPopup(friend));
        Wire(popup.Club, new ToTeam(friend.TeamId, "invite_page_friends_list"));
        Wire(popup.Alliance, new ToAlliance(friend.AllianceId));
        Wire(popup.Watch, new ToMatch(friend.LiveMatchId));
        popup.Follow.Active = ShowsTheirFriends;
        popup.Follow.Pressed = () => Run(async () =>
        {
            if (await Befriend(friend)) popup.Leave();
        });
        foreach (var (button, onWhatsapp) in new[] { (popup.AskForFacebook, false), (popup.AskForWhatsapp, true) })
            button.Pressed = () => Run(async () =>
            {
                if (await Request(ApiHelper.RequestSocialId(friend.TeamId, onWhatsapp)) is { } answer) Game.Dialogs.ShowToast(answer);
            });
        popup.Talk.Pressed = () => Run(() => TalkTo(friend.TeamId));
        popup.Play.Pressed = () =>
        {
            popup.Leave();
            PlayAgainst(friend);
        };
    }

    protected void PlayAgainst(User friend)
    {
        Game.Events.Log("FRIENDS_PLAYMATCH_CLICKED");
        var manager = Game.Manager;
        var popup = Show(new ChallengePopup(manager.ClubLogoUrl, friend.ClubLogoUrl, friend.TeamName));
        popup.Blitz.Cost = page.BlitzMatchCreditsMultiplier;
        popup.Lead(friend.TeamId, manager, "challenge_from_fb");
        if (friend.CannotChallengeReason != "") popup.CloseAllForCoins(friend.CannotChallengeReason);
        if (page.UserAlreadyScheduledFriendly || !friend.CanBeChallengedForFriendly)
            popup.Close(
                popup.Friendly, page.UserAlreadyScheduledFriendlyMsg != "" ? page.UserAlreadyScheduledFriendlyMsg : friend.CannotChallengeForFriendlyReason);
        if (friend.CannotAskForSeriesReason != "") popup.Close(popup.Series, friend.CannotAskForSeriesReason);
    }
}
