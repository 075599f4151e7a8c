/*
 * Supplies the friends page with its list request and press handlers, while the base class loads,
 * extends and refreshes the list and calls back into this code.
 */
namespace Vantrel.Game;

[Page(PageNames.Friends, "Friends", Icon.AccountGroup)]
public sealed record ToFriends : Route;

/// <summary>Shows the manager's friends. Friends are managers on the same server who follow each other.</summary>
public sealed class FriendsController() : FriendsControllerBase<FriendsView>(new())
{
    protected override void OnStart()
    {
        View.Ticket.Host = Game.Manager;
        Wire(View.Ticket.InviteButton, () => Run(OpenInvitations), "SOCIAL_INVITE_FACEBOOK_CLICKED");
        base.OnStart();
    }

    /// <summary>
    /// Serves only the friends tab; the base builds the request for friends of friends itself.
    /// </summary>
    protected override ApiRequest<FriendsPage> CreateFriendsRequest(int offset) =>
        ApiHelper.GetFriends(PageSize, offset);

    /// <summary>
    /// Runs again after each page of friends is shown, so handlers are assigned, which replaces
    /// earlier ones instead of stacking them.
    /// </summary>
    protected override void WireFriends()
    {
        foreach (var tile in View.OnlineTiles)
        {
            tile.Pressed = () => ShowFriend(tile.Friend);
            tile.PlayButton.Pressed = () => PlayAgainst(tile.Friend);
        }
        foreach (var line in View.Lines)
            line.Pressed = () => ShowFriend(line.Friend);
    }
}
