namespace Vantrel.Game;

/// <summary>Pictures that servers have.</summary>
public sealed class Images(GameManager game)
{
    readonly ImageCache images = new(game.Device.CacheFolder, game.Device.Http);
    int imagesAwaited;
    bool isSharing;

    /// <summary>Something is about to be shown with a picture that is still on its way.</summary>
    public bool IsLoading => imagesAwaited > 0;

    /// <summary>The game's own picture that spares a download; null when there is none.</summary>
    internal string? BuiltIn(string url)
    {
        string server = game.Device.Identity.GameServer, crests = server + "/images/logos/main/", signs = server + "/images/web/notifications/";
        if (url.StartsWith(crests, StringComparison.Ordinal)) return "logo_" + url[crests.Length..].Replace(".png", "");
        if (url.Contains("new_default_manager_pic.png")) return "new_default_manager_pic";
        if (!url.StartsWith(signs, StringComparison.Ordinal)) return null;
        return url[signs.Length..] switch
        {
            "auction_icon.png" or "training_icon.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_auction",
            "scout_icon.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_scout",
            "stadium_icon.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_stadium",
            "matches.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_matches",
            "alliance_icon.png" => "Sprites/LeftMenu/alliance_icon",
            _ => null,
        };
    }

    /// <summary>The picture that is kept under the name or, without one, the server's; null when there is none to be had.</summary>
    public async Task<SKImage?> Download(string url, string fileName = "") =>
        await game.Screen!.Result(images.Read(fileName)) ?? await DownloadAndSave(url, fileName);

    /// <summary>Fetches a picture anew and keeps it under the name.</summary>
    /// <param name="isAwaited">What pops up by itself waits for it.</param>
    public async Task<SKImage?> DownloadAndSave(string url, string fileName, bool isAwaited = false)
    {
        if (!IsWebAddress(url)) return null;
        if (isAwaited) imagesAwaited++;
        try
        {
            return await game.Screen!.Result(images.Download(url, fileName));
        }
        finally
        {
            if (isAwaited) imagesAwaited--;
        }
    }

    internal static bool IsWebAddress(string url) => Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";

    /// <summary>
    /// Keeps a picture of the page, or of a part of it, among the device's pictures, and puts the words for it on the clipboard.
    /// Whoever presses twice gets one.
    /// </summary>
    public void ShareScreenshot(string subject, string shareMessage, Node? part = null) => game.Run(async () =>
    {
        if (isSharing) return;
        isSharing = true;
        try
        {
            // a toast may still tell of the last picture, and the ring of the press isn't part of the page
            game.Dialogs.HideToast();
            game.Ripple.Alpha = 0;
            var picture = game.Screen!.Capture(part);
            string file = Path.Combine(game.Device.PictureFolder, $"{game.Clock.GetLocalNow():yyyy-MM-dd-HHmmss-fff}.png");
            string? trouble = await game.Screen.Result(Task.Run(() => Keep(picture, file)));
            if (trouble == null) game.Screen.Clipboard.Text = $"{subject}\n{shareMessage}".TrimEnd();
            game.Dialogs.ShowToast(trouble ?? $"To share it, take the picture from {file}. The words for it are on the clipboard.");
        }
        finally
        {
            isSharing = false;
        }
    });

    /// <summary>Returns what went wrong.</summary>
    static string? Keep(SKImage picture, string file)
    {
        try
        {
            using (picture) Screenshot.Save(picture, file);
            return null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return $"The picture can't be saved: {fault.Message}";
        }
    }
}
