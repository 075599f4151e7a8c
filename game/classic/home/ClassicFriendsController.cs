/*
 * Feeds the friends popup ten entries at a time and attaches actions to its rows, which open a
 * friend, lead to a team or start a match against the friend.
 */
namespace Vantrel.Game;

[Classic(PagePlacement.Popup)]
public sealed class ClassicFriendsController() : FriendsControllerBase<ClassicFriendsView>(new())
{
    protected override int PageSize => 10;

    protected override void OnStart()
    {
        Wire(View.InviteButton, () => Run(OpenInvitations), "SOCIAL_INVITE_FACEBOOK_CLICKED");
        base.OnStart();
    }

    protected override ApiRequest<FriendsPage> CreateFriendsRequest(int offset) =>
        ApiHelper.GetFacebookFriends(PageSize, offset);

    protected override void WireFriends()
    {
        // Lines covers the rows of earlier pages too, so each call assigns their handlers again.
        foreach (var line in View.Lines)
        {
            // friends of friends open in a popup, where the manager can follow them
            if (ShowsFriendsOfFriends)
                line.Pressed = () => ShowFriend(line.Friend);
            else
                Wire(line, new ToTeam(line.Friend.TeamId, "dashboard_facebook"));
            line.PlayButton.Pressed = () => PlayAgainst(line.Friend);
        }
    }
}
