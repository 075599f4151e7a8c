namespace Vantrel.Game;

[Page("InviteFriendsPage", "Invite friends", Icon.BusSide, Place = PagePlace.Above)]
public sealed record ToInviteFriends : Route;

/// <summary>Invites managers of this server to become friends.</summary>
public sealed class InviteController : InviteKeeper<ToInviteFriends>
{
    int invited;

    /// <summary>The server's message about invited managers who had already followed the manager, and are friends now.</summary>
    string friends = "";

    protected override void Look() => Load(View, ApiHelper.GetInvitableFriends(), answer => Show(answer.Data));

    protected override async Task<bool> Ask(List<FacebookUserInfo> batch)
    {
        if (await Request(ApiHelper.InviteFriends(string.Join(',', batch.Select(one => one.Id)))) is not { } answer) return false;
        invited += batch.Count;
        if (!string.IsNullOrEmpty(answer.Message)) friends = answer.Message;
        return true;
    }

    protected override void EndAsking()
    {
        Game.Dialogs.ShowToast(friends != "" ? friends : $"{Quantity.Of(invited, "manager")} invited. Whoever follows you back is your friend.");
        Close();
    }
}
