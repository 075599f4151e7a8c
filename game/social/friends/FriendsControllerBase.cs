namespace Vantrel.Game;

/// <summary>The view of the friends page, in the modern or the classic design.</summary>
public interface IFriendsView : ILoaded
{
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
    const int FriendsOfFriendsTab = 1;

    /// <summary>The number of friends shown so far, which is also the offset of the next ones to load.</summary>
    int shownCount;

    readonly HashSet<int> listedClubIds = [];
    FriendsPage page = new();

    Routine? matchRefresh;

    protected virtual int PageSize => 20;

    protected abstract ApiRequest<FriendsPage> FriendsRequest(int offset);

    ApiRequest<FriendsPage> ListRequest(int offset) =>
        ShowsFriendsOfFriends ? ApiHelper.GetFriendsOfFriends(PageSize, offset) : FriendsRequest(offset);

    protected bool ShowsFriendsOfFriends => View.Tabs.SelectedIndex == FriendsOfFriendsTab;

    /// <summary>Sets what happens when friends in the list are pressed.</summary>
    protected abstract void WireFriends();

    protected override void OnStart()
    {
        View.More.Pressed = () => Run(LoadMore);
        View.Tabs.Changed += _ =>
        {
            Game.Events.Log(
                ShowsFriendsOfFriends ? "SOCIAL_INVITE_TOGGLE_ALL_FRIENDS" : "SOCIAL_INVITE_TOGGLE_JUST_FRIENDS"
            );
            foreach (var list in View.Part.DescendantsAndSelf().OfType<ScrollView>())
                list.ScrollToStart();
            Refresh();
        };
        // reloads the list immediately when somebody has followed the manager back
        AutoRefresh(Refresh);
    }

    /// <summary>Reloads the list, with as many friends as were shown before.</summary>
    protected void Refresh()
    {
        int seen = ListRequest(0).Equals(View.Part.Source) ? shownCount : 0;
        Load(
            View,
            ListRequest(0),
            data => Show(data),
            complete: async data =>
            {
                while (
                    data.HasMoreFriends
                    && CountOf(data) < seen
                    && await Request(ListRequest(CountOf(data)), quiet: true) is { } more
                )
                {
                    data.OnlineFriends.AddRange(more.OnlineFriends);
                    data.OfflineFriends.AddRange(more.OfflineFriends);
                    data.HasMoreFriends = more.HasMoreFriends;
                }
            }
        );
    }

    /// <summary>Reloads the list when a friend's next match starts, so that the manager can watch it.</summary>
    void RefreshAtMatch(int seconds)
    {
        matchRefresh?.Stop();
        if (seconds > 0)
            matchRefresh = Run(async () =>
            {
                await Countdown(seconds + 1);
                Refresh();
            });
    }

    static int CountOf(FriendsPage data) => data.OnlineFriends.Count + data.OfflineFriends.Count;

    async Task LoadMore()
    {
        var asked = ListRequest(shownCount);
        // the manager may have switched tabs while the list was loading
        if (await Request(asked) is { } data && asked.Equals(ListRequest(shownCount)))
            Show(data, first: false);
    }

    void Show(FriendsPage data, bool first = true)
    {
        shownCount = (first ? 0 : shownCount) + CountOf(data);
        if (first)
            listedClubIds.Clear();
        // friends who have just gone offline move down the list, so the server may send them again
        foreach (var friends in new[] { data.OnlineFriends, data.OfflineFriends })
            friends.RemoveAll(friend => !listedClubIds.Add(friend.TeamId));
        View.Show(data, first);
        page = data;
        if (first)
            RefreshAtMatch(data.SecondsUntilNextMatch);
        WireFriends();
        ShowNetwork(data.IsFacebookConnected);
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
        {
            Button find = CreateButton("Find friends");
            Button invite = CreateButton("Invite");
            View.NetworkPanel.Add(new Row { Gap = Space.Medium, Children = [find, invite] });
            Wire(find, () => Run(() => FindFriendsOn(network)));
            Wire(invite, () => Run(() => InviteFrom(network)), "SOCIAL_INVITE_FACEBOOK_CLICKED");
            return;
        }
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
        Wire(
            View.NetworkPanel.Add(network.Button("Connect with")),
            () =>
                Run(async () =>
                {
                    if (await new NetworkHandler(this).Connect(network))
                        Refresh();
                }),
            "SOCIAL_INVITE_CONNECT_FB_CLICKED"
        );

        Button CreateButton(string words) =>
            new(words, ButtonKind.Secondary)
            {
                Icon = network.Icon,
                Tint = network.Color,
                Grow = 1,
            };
    }

    async Task FindFriendsOn(FriendsNetwork network)
    {
        if (!await new NetworkHandler(this).GetFriendsAccess(network))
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
        if (await new NetworkHandler(this).GetFriendsAccess(network) && View.IsVisible)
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
                if (await FollowManager(friend))
                    popup.ClosePopup();
            });
        foreach (var (button, onWhatsapp) in new[] { (popup.AskForFacebook, false), (popup.AskForWhatsapp, true) })
            button.Pressed = () =>
                Run(async () =>
                {
                    if (await Request(ApiHelper.RequestContactDetails(friend.TeamId, onWhatsapp)) is { } answer)
                        Game.Dialogs.ShowToast(answer);
                });
        popup.ChatButton.Pressed = () => Run(() => OpenChatWith(friend.TeamId));
        popup.PlayButton.Pressed = () =>
        {
            popup.ClosePopup();
            PlayAgainst(friend);
        };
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
        if (page.IsFriendlyRefused || !friend.CanBeChallengedForFriendly)
            popup.Close(popup.Friendly, page.WhyNoFriendly != "" ? page.WhyNoFriendly : friend.WhyNoFriendly);
        if (friend.WhyNoSeries != "")
            popup.Close(popup.Series, friend.WhyNoSeries);
    }
}
