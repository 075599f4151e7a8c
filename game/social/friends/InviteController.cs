/*
 * Invites managers through requests to the game server, one batch at a time. The base class keeps
 * the selection and calls InviteBatch until nobody is left in it, then OnAllInvited. The count and
 * the message gathered by the batches end up in one closing toast.
 */
namespace Vantrel.Game;

[Page("InviteFriendsPage", "Invite friends", Icon.BusSide, Placement = PagePlacement.Popup)]
public sealed record ToInviteFriends : Route;

/// <summary>Invites managers of this server to become friends.</summary>
public sealed class InviteController : InviteControllerBase<ToInviteFriends>
{
    int invitedCount;

    /// <summary>The server's message about invited managers who were already followers, and are now friends.</summary>
    string newFriendsMessage = "";

    protected override void LoadPeople() =>
        Load(View, ApiHelper.GetInvitableFriends(), answer => ShowPeople(answer.Friends));

    protected override async Task<bool> InviteBatch(List<FriendProfile> batch)
    {
        string ids = string.Join(',', batch.Select(person => person.Id));
        if (await Request(ApiHelper.InviteFriends(ids)) is not { } answer)
            return false;
        // Counted only once the server has answered, so a failed batch adds nothing. If 40 are
        // invited and the next 10 fail, pressing send again brings the count from 40 to 50.
        invitedCount += batch.Count;
        // A batch without a message keeps that of an earlier batch; otherwise the latest one wins.
        if (!string.IsNullOrEmpty(answer.Message))
            newFriendsMessage = answer.Message;
        return true;
    }

    protected override void OnAllInvited()
    {
        Game.Dialogs.ShowToast(
            newFriendsMessage != ""
                ? newFriendsMessage
                : $"{Quantity.Of(invitedCount, "manager")} invited. If they follow you back, you'll be friends."
        );
        Close();
    }
}
