namespace Vantrel.Game;

[Page("FacebookInvitePage", "Invite friends from elsewhere", Icon.BusSide, Place = PagePlace.Above)]
public sealed record ToInviteFromNetwork : Route;

/// <summary>Invites friends from another network who don't play yet. The invitations are sent on that network.</summary>
public sealed class NetworkInviteController : InviteKeeper<ToInviteFromNetwork>
{
    protected override void Start()
    {
        View.Who = "friend";
        base.Start();
    }

    protected override void Look() => Run(async () =>
    {
        View.Part.ShowWaiting();
        if (Game.Networks.OfFriends is not { } network)
            View.Part.ShowInstead("There is no other network to invite friends from.", new Button("Back") { Pressed = Close });
        else if (await new NetworkDesk(this).TellsFriends(network) && await Page.Screen!.Result(network.InvitableFriends()) is { } friends)
        {
            View.Part.ShowContents();
            Show(friends.Data);
        }
        else
        {
            network.Forget();
            View.Part.ShowInstead(Refusals.ShowsNoFriends(network.Name), Look);
        }
    });

    /// <summary>Invites people in the browser. If the manager cancels, those who have been invited before stay invited.</summary>
    protected override async Task<bool> Ask(List<FacebookUserInfo> batch)
    {
        var network = Game.Networks.OfFriends!;
        var answer = await new NetworkDesk(this).InBrowser(
            "Send your invitations there, then come back here.", (open, stop) => network.Invite(batch.Select(one => one.Id), open, stop));
        if (!answer.Cancelled) return true;
        Chosen.Clear();
        View.ShowChosen(Chosen);
        return false;
    }

    protected override void EndAsking() => Game.Dialogs.ShowToast("Your friends have been invited.");
}
