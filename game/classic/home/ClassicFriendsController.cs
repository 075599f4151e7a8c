namespace Vantrel.Game;

/// <summary>The classic table of friends.</summary>
[Classic(PagePlace.Above)]
public sealed class ClassicFriendsController() : FriendsKeeper<FriendsBoard>(new())
{
    protected override int OfAPage => 10;

    protected override void Start()
    {
        Wire(View.Invite, () => Run(Invite), "SOCIAL_INVITE_FACEBOOK_CLICKED");
        base.Start();
    }

    protected override Address<DashboardFbFriendsData> FriendsFrom(int offset) => ApiHelper.FriendsDashboardActivity(OfAPage, offset);

    protected override void WireFriends()
    {
        foreach (var line in View.Lines)
        {
            // friends of friends can be followed in the popup that this opens
            if (ShowsTheirFriends) line.Pressed = () => Meet(line.Friend);
            else Wire(line, new ToTeam(line.Friend.TeamId, "dashboard_facebook"));
            line.Play.Pressed = () => PlayAgainst(line.Friend);
        }
    }
}
