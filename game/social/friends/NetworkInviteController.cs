namespace Vantrel.Game;

[Page("FacebookInvitePage", "Invite friends from elsewhere", Icon.BusSide, Placement = PagePlacement.Popup)]
public sealed record ToInviteFromNetwork : Route;

/// <summary>
/// Invites friends from a social network who don't play yet. The invitations are sent on that network.
/// </summary>
public sealed class NetworkInviteController : InviteControllerBase<ToInviteFromNetwork>
{
    protected override void OnStart()
    {
        View.PersonNoun = "friend";
        base.OnStart();
    }

    protected override void LoadPeople() => Run(LoadFriends);

    async Task LoadFriends()
    {
        View.Part.ShowLoading();
        if (Game.Networks.FriendsNetwork is not { } network)
        {
            View.Part.ShowMessage(
                "No social network is connected, so there are no friends to invite.",
                new Button("Back") { Pressed = Close }
            );
            return;
        }
        bool hasAccess = await new NetworkHandler(this).GetFriendsAccess(network);
        var answer = hasAccess ? await RootView.Screen!.WaitFor(network.GetInvitableFriends()) : null;
        if (answer == null)
        {
            network.ClearAccessToken();
            View.Part.ShowMessage(Refusals.FriendsUnavailable(network.Name), LoadPeople);
            return;
        }
        View.Part.ShowContents();
        ShowPeople(answer.Friends);
    }

    /// <summary>
    /// Lets the manager send the invitations in the browser. If they cancel, the people in earlier batches stay
    /// invited.
    /// </summary>
    protected override async Task<bool> InviteBatch(List<FriendProfile> batch)
    {
        var network = Game.Networks.FriendsNetwork!;
        var answer = await new NetworkHandler(this).RunInBrowser(
            "Send your invitations in the browser, then come back here.",
            (open, stop) => network.Invite(batch.Select(person => person.Id), open, stop)
        );
        if (!answer.IsCancelled)
            return true;
        Selected.Clear();
        View.ShowSelected(Selected);
        return false;
    }

    protected override void OnAllInvited() => Game.Dialogs.ShowToast("Your friends have been invited.");
}
