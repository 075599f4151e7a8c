namespace Vantrel.Game;

[Page(PageNames.Friends, "Friends", Icon.AccountGroup)]
public sealed record ToFriends : Way;

/// <summary>Friends are managers of this server who follow each other.</summary>
public sealed class FriendsController() : FriendsKeeper<FriendsView>(new())
{
    const int TheirFriends = 1;

    protected override void Start()
    {
        View.Circles.Changed += circle =>
        {
            Game.Events.Log(circle == TheirFriends ? "SOCIAL_INVITE_TOGGLE_ALL_FRIENDS" : "SOCIAL_INVITE_TOGGLE_JUST_FRIENDS");
            Look();
        };
        View.Ticket.Host = Game.Manager;
        Wire(View.Ticket.Invite, new ToInviteFriends(), "SOCIAL_INVITE_FACEBOOK_CLICKED");
        base.Start();
    }

    protected override Address<DashboardFbFriendsData> From(int offset) =>
        View.Circles.Chosen == TheirFriends ? ApiHelper.FriendsOfFriends(OfAPage, offset) : ApiHelper.FriendsInvite(OfAPage, offset);

    protected override void WireFriends()
    {
        foreach (var face in View.Faces)
        {
            face.Pressed = () => Meet(face.Friend);
            face.Play.Pressed = () => PlayAgainst(face.Friend);
        }
        foreach (var line in View.Lines) line.Pressed = () => Meet(line.Friend);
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
            Look();
        });
        foreach (var (button, onWhatsapp) in new[] { (popup.AskForFacebook, false), (popup.AskForWhatsapp, true) })
            button.Pressed = () => Run(async () =>
            {
                if (await Request(ApiHelper.RequestSocialId(friend.TeamId, onWhatsapp)) is { } answer) Game.Dialogs.ShowToast(answer.Message ?? "");
            });
        popup.Talk.Pressed = () => Run(() => TalkTo(friend.TeamId));
        popup.Play.Pressed = () =>
        {
            popup.Leave();
            PlayAgainst(friend);
        };
    }
}
