namespace Vantrel.Game;

[Page(PageNames.Friends, "Friends", Icon.AccountGroup)]
public sealed record ToFriends : Route;

/// <summary>Shows the manager's friends. Friends are managers of the same server who follow each other.</summary>
public sealed class FriendsController() : FriendsKeeper<FriendsView>(new())
{
    protected override void Start()
    {
        View.Ticket.Host = Game.Manager;
        Wire(View.Ticket.Invite, () => Run(Invite), "SOCIAL_INVITE_FACEBOOK_CLICKED");
        base.Start();
    }

    protected override Address<DashboardFbFriendsData> FriendsFrom(int offset) => ApiHelper.FriendsInvite(OfAPage, offset);

    protected override void WireFriends()
    {
        foreach (var face in View.Faces)
        {
            face.Pressed = () => Meet(face.Friend);
            face.Play.Pressed = () => PlayAgainst(face.Friend);
        }
        foreach (var line in View.Lines) line.Pressed = () => Meet(line.Friend);
    }
}
