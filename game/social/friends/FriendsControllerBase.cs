namespace Vantrel.Game;

/// <summary>The view of the friends page, in the modern or the classic design.</summary>
public interface IFriendsView : ILoaded
{
    const int FriendsOfFriendsTab = 1;

    /// <summary>Switches between friends and friends of friends.</summary>
    Tabs Tabs { get; }

    Button More { get; }

    /// <summary>Requests from friends who need points for their next level.</summary>
    IEnumerable<RequestCard> Requests { get; }

    /// <summary>Managers who would like to become friends.</summary>
    IEnumerable<FollowerLine> Followers { get; }

    /// <summary>
    /// Buttons for finding and inviting friends from a social network. Hidden if there is no such network.
    /// </summary>
    Column NetworkPanel { get; }

    /// <param name="first">Whether to replace the list, instead of appending to it.</param>
    void Show(FriendsPage data, bool first = true);

    static Tabs CreateTabs() => new(("Friends", Icon.AccountGroup), ("Friends of friends", Icon.AccountMultiplePlus));
}

/// <summary>
/// The base of the modern and the classic friends page. Lets the manager challenge friends and answer friend requests.
/// </summary>
public abstract class FriendsControllerBase<TView>(TView view) : PageController<TView, ToFriends>(view)
    where TView : View, IFriendsView
{
    /// <summary>The number of friends shown so far, which is also the offset of the next ones to load.</summary>
    int shownCount;

    readonly HashSet<int> listedClubIds = [];
    FriendsPage page = new();

    Routine? matchRefresh;

    protected virtual int PageSize => 20;

    protected abstract ApiRequest<FriendsPage> CreateFriendsRequest(int offset);

    ApiRequest<FriendsPage> ListRequest(int offset) =>
        ShowsFriendsOfFriends ? ApiHelper.GetFriendsOfFriends(PageSize, offset) : CreateFriendsRequest(offset);

    protected bool ShowsFriendsOfFriends => View.Tabs.SelectedIndex == IFriendsView.FriendsOfFriendsTab;

    /// <summary>Sets what happens when friends in the list are pressed.</summary>
    protected abstract void WireFriends();

    protected override void OnStart()
    {
        View.More.Pressed = () => Run(LoadMore);
        View.Tabs.Changed += _ => OnTabChanged();
        // reloads the list immediately when somebody has followed the manager back
        AutoRefresh(Refresh);
    }

    void OnTabChanged()
    {
        Game.Events.Log(
            ShowsFriendsOfFriends ? "SOCIAL_INVITE_TOGGLE_ALL_FRIENDS" : "SOCIAL_INVITE_TOGGLE_JUST_FRIENDS"
        );
        foreach (var list in View.Part.DescendantsAndSelf().OfType<ScrollView>())
            list.ScrollToStart();
        Refresh();
    }

    /// <summary>Reloads the list, with as many friends as were shown before.</summary>
    protected void Refresh()
    {
        var request = ListRequest(0);
        bool isSameList = request.Equals(View.Part.Source);
        int earlierCount = isSameList ? shownCount : 0;
        Load(View, request, data => Show(data), complete: data => AddFriends(data, earlierCount));
    }

    /// <summary>Loads further friends until the list has the given length, or contains all friends.</summary>
    async Task AddFriends(FriendsPage data, int count)
    {
        while (data.HasMoreFriends && CountFriends(data) < count)
        {
            var request = ListRequest(CountFriends(data));
            if (await Request(request, quiet: true) is not { } more)
                return;
            data.OnlineFriends.AddRange(more.OnlineFriends);
            data.OfflineFriends.AddRange(more.OfflineFriends);
            data.HasMoreFriends = more.HasMoreFriends;
        }
    }

    /// <summary>Reloads the list when a friend's next match starts, so that the manager can watch it.</summary>
    void RefreshAtNextMatch(int secondsUntilMatch)
    {
        matchRefresh?.Stop();
        if (secondsUntilMatch > 0)
            matchRefresh = Run(async () =>
            {
                await Countdown(secondsUntilMatch + 1);
                Refresh();
            });
    }

    static int CountFriends(FriendsPage data) => data.OnlineFriends.Count + data.OfflineFriends.Count;

    async Task LoadMore()
    {
        var request = ListRequest(shownCount);
        if (await Request(request) is not { } data)
            return;
        // the manager may have switched tabs while the list was loading
        bool isSameList = request.Equals(ListRequest(shownCount));
        if (isSameList)
            Show(data, first: false);
    }

    void Show(FriendsPage data, bool first = true)
    {
        if (first)
        {
            shownCount = 0;
            listedClubIds.Clear();
        }
        shownCount += CountFriends(data);
        RemoveListedFriends(data.OnlineFriends);
        RemoveListedFriends(data.OfflineFriends);
        View.Show(data, first);
        page = data;
        if (first)
            RefreshAtNextMatch(data.SecondsUntilNextMatch);
        WireFriends();
        ShowNetwork(data.IsFacebookConnected);
        WireRequestsAndFollowers();
    }

    /// <summary>
    /// Removes friends who are already in the list. The server may send them again, because friends who have just gone
    /// offline move down the list.
    /// </summary>
    void RemoveListedFriends(List<User> friends) => friends.RemoveAll(friend => !listedClubIds.Add(friend.TeamId));

    void WireRequestsAndFollowers()
    {
        foreach (var card in View.Requests)
        {
            card.Accept.Pressed = () => Run(() => AnswerRequest(card.AcceptApiRequest!));
            card.Decline.Pressed = () => Run(() => AnswerRequest(card.DeclineApiRequest));
            Wire(card.ManagerButton, new ToTeam(card.TeamId, "dashboard_facebook"));
        }
        foreach (var line in View.Followers)
        {
            Wire(line, new ToTeam(line.Follower.TeamId, "invite_page_friends_list"));
            line.FollowBackButton.Pressed = () => Run(() => FollowManager(line.Follower));
        }
    }

    protected async Task OpenInvitations()
    {
        await Game.OpenPopup(new ToInviteFriends()).UntilClosed();
        // an invited manager who was already a follower is a friend from now on
        Refresh();
    }

    /// <summary>
    /// Shows buttons for finding and inviting friends from a social network, or for connecting an account there first.
    /// </summary>
    void ShowNetwork(bool isConnected)
    {
        View.NetworkPanel.DestroyChildren();
        View.NetworkPanel.Active = Game.Networks.FriendsNetwork != null;
        if (Game.Networks.FriendsNetwork is not { } network)
            return;
        if (isConnected)
            AddNetworkButtons(network);
        else
            OfferConnection(network);
    }

    void AddNetworkButtons(FriendsNetwork network)
    {
        Button findButton = CreateButton("Find friends");
        Button inviteButton = CreateButton("Invite");
        View.NetworkPanel.Add(new Row { Gap = Space.Medium, Children = [findButton, inviteButton] });
        Wire(findButton, () => Run(() => FindFriendsOn(network)));
        Wire(inviteButton, () => Run(() => InviteFrom(network)), "SOCIAL_INVITE_FACEBOOK_CLICKED");

        Button CreateButton(string text) =>
            new(text, ButtonKind.Secondary)
            {
                Icon = network.Icon,
                Tint = network.Color,
                Grow = 1,
            };
    }

    void OfferConnection(FriendsNetwork network)
    {
        View.NetworkPanel.Add(
            new Paragraph(
                $"You have not connected your {network.Name} account yet!\nConnect now to compete with your friends!",
                TextStyles.Note
            )
            {
                Align = .5f,
                MaxLines = 2,
            }
        );
        var connectButton = View.NetworkPanel.Add(network.CreateButton("Connect with"));
        Wire(connectButton, () => Run(() => Connect(network)), "SOCIAL_INVITE_CONNECT_FB_CLICKED");
    }

    async Task Connect(FriendsNetwork network)
    {
        bool isConnected = await new NetworkHandler(this).Connect(network);
        if (isConnected)
            Refresh();
    }

    async Task FindFriendsOn(FriendsNetwork network)
    {
        bool hasAccess = await new NetworkHandler(this).GetFriendsAccess(network);
        if (!hasAccess)
            return;
        if (await Request(network.FindFriendsRequest) is { } answer)
        {
            Game.Dialogs.ShowToast(answer);
            Refresh();
        }
        else
            network.ClearAccessToken();
    }

    async Task InviteFrom(FriendsNetwork network)
    {
        bool hasAccess = await new NetworkHandler(this).GetFriendsAccess(network);
        if (hasAccess && View.IsVisible)
            Game.OpenPopup(new ToInviteFromNetwork());
    }

    async Task AnswerRequest(ApiRequest<MatchCreationResponse> request)
    {
        if (await Request(request) is { } answer)
            Game.Dialogs.ShowToast(answer);
        Refresh();
    }

    async Task<bool> FollowManager(User other)
    {
        if (await Request(ApiHelper.FollowTeam(other.TeamId)) is not { } answer)
            return false;
        Game.Dialogs.ShowToast(answer);
        Refresh();
        return true;
    }

    protected void ShowFriend(User friend)
    {
        var popup = Show(new FriendPopup(friend));
        Wire(popup.Club, new ToTeam(friend.TeamId, "invite_page_friends_list"));
        Wire(popup.Alliance, new ToAlliance(friend.AllianceId));
        Wire(popup.WatchButton, new ToMatch(friend.LiveMatchId));
        popup.FollowButton.Active = ShowsFriendsOfFriends;
        popup.FollowButton.Pressed = () =>
            Run(async () =>
            {
                bool hasFollowed = await FollowManager(friend);
                if (hasFollowed)
                    popup.ClosePopup();
            });
        popup.AskForFacebook.Pressed = () => Run(() => AskForContactDetails(friend, onWhatsapp: false));
        popup.AskForWhatsapp.Pressed = () => Run(() => AskForContactDetails(friend, onWhatsapp: true));
        popup.ChatButton.Pressed = () => Run(() => OpenChatWith(friend.TeamId));
        popup.PlayButton.Pressed = () =>
        {
            popup.ClosePopup();
            PlayAgainst(friend);
        };
    }

    async Task AskForContactDetails(User friend, bool onWhatsapp)
    {
        if (await Request(ApiHelper.RequestContactDetails(friend.TeamId, onWhatsapp)) is { } answer)
            Game.Dialogs.ShowToast(answer);
    }

    protected void PlayAgainst(User friend)
    {
        Game.Events.Log("FRIENDS_PLAYMATCH_CLICKED");
        var manager = Game.Manager;
        var popup = Show(new ChallengePopup(manager.ClubLogoUrl, friend.ClubLogoUrl, friend.TeamName));
        popup.Blitz.Cost = page.BlitzFee;
        popup.SetUpOptions(friend.TeamId, manager, "challenge_from_fb");
        if (friend.OnlyFriendliesReason != "")
            popup.LockPaidOptions(friend.OnlyFriendliesReason);
        bool canPlayFriendly = !page.IsFriendlyRefused && friend.CanBeChallengedForFriendly;
        if (!canPlayFriendly)
            popup.Lock(popup.Friendly, page.WhyNoFriendly != "" ? page.WhyNoFriendly : friend.WhyNoFriendly);
        if (friend.WhyNoSeries != "")
            popup.Lock(popup.Series, friend.WhyNoSeries);
    }
}
