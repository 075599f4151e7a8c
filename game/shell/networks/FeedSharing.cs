namespace Vantrel.Game;

/// <summary>Lets the manager share a post with all their friends on another network.</summary>
static class FeedSharing
{
    const int TimeoutSeconds = 15 * 60;

    /// <summary>
    /// Creates a button that opens the network's own page for sharing the post. Returns null if no network can share
    /// it, or if there is nothing to share.
    /// </summary>
    public static Button? CreateShareButton(this GameManager game, FacebookPost post)
    {
        if (!post.HasLink || game.Networks.FriendsNetwork is not { } network)
            return null;
        var button = new Button("Share", ButtonKind.Secondary)
        {
            Icon = network.Icon,
            Tint = network.Color,
            Width = 230,
            Height = Space.MainButton,
        };
        button.Pressed = () =>
        {
            button.Active = false;
            game.Run(() => Share(game, network, post));
        };
        return button;
    }

    static async Task Share(GameManager game, FriendsNetwork network, FacebookPost post)
    {
        using var stop = new CancellationTokenSource(TimeSpan.FromSeconds(TimeoutSeconds));
        bool hasBrowser = true;
        var sharing = Task.Run(() => network.Share(post, page => _ = Open(page), stop.Token));
        string? outcome = await game.Screen!.WaitFor(sharing);
        if (outcome != null)
            game.Events.Log(outcome);
        else if (!hasBrowser)
            game.Dialogs.ShowToast("The browser couldn't be opened, so nothing was shared.");

        async Task Open(Uri page)
        {
            hasBrowser = await game.Device.OpenLink(page).ConfigureAwait(false);
            if (!hasBrowser)
                stop.Cancel();
        }
    }
}
