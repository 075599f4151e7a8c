namespace Vantrel.Game;

/// <summary>Loads pictures from servers, and saves screenshots.</summary>
public sealed class Images(GameManager game)
{
    readonly ImageCache cache = new(game.Device.CacheFolder, game.Device.Http);
    int awaitedCount;
    bool isSharing;

    /// <summary>Whether a picture is being loaded for a popup that is about to open.</summary>
    public bool IsLoading => awaitedCount > 0;

    /// <summary>
    /// Returns the name of a built-in picture that can be used instead of downloading the URL, or null if there is
    /// none.
    /// </summary>
    internal string? FindBuiltIn(string url)
    {
        const string DefaultFace = "new_default_manager_pic";
        string server = game.Device.Identity.GameServer;
        string crestFolder = server + "/images/logos/main/";
        string notificationFolder = server + "/images/web/notifications/";

        if (url.StartsWith(crestFolder, StringComparison.Ordinal))
            return "logo_" + url[crestFolder.Length..].Replace(".png", "");
        if (url.Contains(DefaultFace + ".png"))
            return DefaultFace;
        if (url.StartsWith(notificationFolder, StringComparison.Ordinal))
            return FindNotificationIcon(url[notificationFolder.Length..]);
        return null;
    }

    /// <summary>Returns the built-in picture for the icon of a notification. Null if there is none.</summary>
    static string? FindNotificationIcon(string fileName) =>
        fileName switch
        {
            "auction_icon.png" or "training_icon.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_auction",
            "scout_icon.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_scout",
            "stadium_icon.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_stadium",
            "matches.png" => "Sprites/LeftMenu/LeftMenuIcons/left_menu_matches",
            "alliance_icon.png" => "Sprites/LeftMenu/alliance_icon",
            _ => null,
        };

    /// <summary>
    /// Returns the picture that is cached under the file name, or else downloads it. Null if it can't be loaded.
    /// </summary>
    public async Task<SKImage?> Download(string url, string fileName = "") =>
        await game.Screen!.WaitFor(cache.Read(fileName)) ?? await DownloadAndSave(url, fileName);

    /// <summary>
    /// Downloads a picture even if it is cached, and caches it unless the file name is empty. Returns null if it can't
    /// be loaded.
    /// </summary>
    /// <param name="isAwaited">Whether popups that open automatically wait for the download.</param>
    public async Task<SKImage?> DownloadAndSave(string url, string fileName, bool isAwaited = false)
    {
        if (!IsWebAddress(url))
            return null;
        if (isAwaited)
            awaitedCount++;
        try
        {
            return await game.Screen!.WaitFor(cache.Download(url, fileName));
        }
        finally
        {
            if (isAwaited)
                awaitedCount--;
        }
    }

    internal static bool IsWebAddress(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";

    /// <summary>
    /// Saves a screenshot of the page, or of a part of it, in the device's picture folder, and copies the text that
    /// goes with it to the clipboard. Further calls are ignored until the screenshot has been saved, so that a double
    /// click makes only one.
    /// </summary>
    public void ShareScreenshot(string subject, string shareMessage, Node? part = null) =>
        game.Run(async () =>
        {
            if (isSharing)
                return;
            isSharing = true;
            try
            {
                await SaveScreenshot(part, caption: $"{subject}\n{shareMessage}".TrimEnd());
            }
            finally
            {
                isSharing = false;
            }
        });

    async Task SaveScreenshot(Node? part, string caption)
    {
        // don't include an earlier toast, or the ripple of the button press, in the screenshot
        game.Dialogs.HideToast();
        game.Ripple.Alpha = 0;
        // urgent news may quote a private message
        var urgentNews = game.PopupLayer.FindDeep<UrgentBanner>();
        urgentNews?.Active = false;
        var picture = game.Screen!.Capture(part);
        urgentNews?.Active = true;
        string file = Path.Combine(game.Device.PictureFolder, $"{game.Clock.GetLocalNow():yyyy-MM-dd-HHmmss-fff}.png");
        string? error = await game.Screen.WaitFor(Task.Run(() => SavePicture(picture, file)));
        if (error != null)
        {
            game.Dialogs.ShowToast(error);
            return;
        }
        game.Screen.Clipboard.Text = caption;
        game.Dialogs.ShowToast($"Your picture has been saved as {file}, and its caption has been copied.");
    }

    /// <summary>Saves the picture. Returns an error message, or null if it has been saved.</summary>
    static string? SavePicture(SKImage picture, string file)
    {
        try
        {
            using (picture)
                Screenshot.Save(picture, file);
            return null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return $"The picture can't be saved: {fault.Message}";
        }
    }
}
