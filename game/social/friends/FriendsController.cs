namespace Vantrel.Game;

[Page(PageNames.Friends, "Friends", Icon.AccountGroup)]
public sealed record ToFriends(string Referral = "", bool IsFbOrGooglePlusConnected = false, int TabSwitchNumber = -1) : Way;

/// <summary>Friends are managers of this server who follow each other.</summary>
public sealed class FriendsController : BaseController<FriendsView, ToFriends>
{
    const int OfAPage = 20, TheirFriends = 1;

    /// <summary>So many have been shown; where the next ones begin.</summary>
    int shown;
    int blitzCost;

    protected override void Start()
    {
        View.Circles.Changed += circle =>
        {
            Game.Events.Log(circle == TheirFriends ? "SOCIAL_INVITE_TOGGLE_ALL_FRIENDS" : "SOCIAL_INVITE_TOGGLE_JUST_FRIENDS");
            Look();
        };
        Wire(View.Ticket.Invite, new ToInviteFriends(), "SOCIAL_INVITE_FACEBOOK_CLICKED");
        View.More.Pressed = () => Run(ShowMore);
        Look();
    }

    /// <summary>Somebody may have come, or gone.</summary>
    protected override void ShownAgain() => Look();

    Address<DashboardFbFriendsData> From(int offset) =>
        View.Circles.Chosen == TheirFriends ? ApiHelper.FriendsOfFriends(OfAPage, offset) : ApiHelper.FriendsInvite(OfAPage, offset);

    void Look() => Load(View, From(0), data => Show(data));

    async Task ShowMore()
    {
        if (await Request(From(shown)) is { } data) Show(data, first: false);
    }

    void Show(DashboardFbFriendsData data, bool first = true)
    {
        View.Show(data, first);
        blitzCost = data.BlitzMatchCreditsMultiplier;
        shown = (first ? 0 : shown) + data.OnlineFriends.Count + data.OfflineFriends.Count;
        foreach (var face in View.Faces)
        {
            face.Pressed = () => Meet(face.Friend);
            face.Play.Pressed = () => PlayAgainst(face.Friend);
        }
        foreach (var line in View.Lines) line.Pressed = () => Meet(line.Friend);
        foreach (var card in View.Requests)
        {
            card.Accept.Pressed = () => Run(() => Answer(card.ToAccept!));
            card.Decline.Pressed = () => Run(() => Answer(card.ToDecline));
            Wire(card.Who, new ToTeam(card.TeamId, "dashboard_facebook"));
        }
    }

    async Task Answer(Address<ChallengeRequestData> address)
    {
        if (await Request(address) is { Message: { Length: > 0 } words }) Game.Dialogs.ShowToast(words);
        Look();
    }

    void Meet(User friend)
    {
        var popup = Show(new FriendPopup(friend));
        Wire(popup.Club, new ToTeam(friend.TeamId, "invite_page_friends_list"));
        Wire(popup.Alliance, new ToAlliance(friend.AllianceId));
        popup.Follow.Active = View.Circles.Chosen == TheirFriends;
        popup.Follow.Pressed = () => Run(async () =>
        {
            if (await Request(ApiHelper.FollowRequest(friend.TeamId)) is not { } answer) return;
            popup.Leave();
            Game.Dialogs.ShowToast(answer.Message ?? "");
        });
        popup.Talk.Pressed = () => Run(() => TalkTo(friend.TeamId));
        popup.Play.Pressed = () =>
        {
            popup.Leave();
            PlayAgainst(friend);
        };
    }

    void PlayAgainst(User friend)
    {
        Game.Events.Log("FRIENDS_PLAYMATCH_CLICKED");
        var manager = Game.Manager;
        var popup = Show(new ChallengePopup(manager.ClubLogoUrl, friend.ClubLogoUrl, friend.TeamName));
        popup.Blitz.Cost = blitzCost;
        popup.Lead(friend.TeamId, manager, "challenge_from_fb");
        if (!friend.CanBeChallengedForFriendly) popup.Close(popup.Friendly, friend.CannotChallengeForFriendlyReason);
    }
}
