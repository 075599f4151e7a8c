namespace Vantrel.Game;

/// <summary>Pictures that servers have.</summary>
public sealed partial class GameManager
{
    readonly ImageCache images;
    int imagesAwaited;

    /// <summary>Something is about to be shown with a picture that is still on its way.</summary>
    public bool is_image_loading_in_progress => imagesAwaited > 0;

    /// <summary>The sprite that spares a download, if there is one.</summary>
    internal string? BuiltIn(string url) => AppHelper.tryToGetImageFromLocal(url, device.Identity.GameServer);

    /// <summary>The picture that is kept under the name or, without one, the server's; null when there is none to be had.</summary>
    public async Task<SKImage?> downloadTexture(string url, string file_name = "") =>
        await Screen!.Result(images.Read(file_name)) ?? await downloadTextureAndSave(url, file_name);

    /// <summary>Fetches a picture anew and keeps it under the name.</summary>
    /// <param name="set_image_loading_progress_flag">What pops up by itself waits for it.</param>
    public async Task<SKImage?> downloadTextureAndSave(string url, string file_name, bool set_image_loading_progress_flag = false)
    {
        if (!IsWebAddress(url)) return null;
        if (set_image_loading_progress_flag) imagesAwaited++;
        try
        {
            return await Screen!.Result(images.Download(url, file_name));
        }
        finally
        {
            if (set_image_loading_progress_flag) imagesAwaited--;
        }
    }

    /// <summary>Opens a web page in the browser, and nothing but a web page: the address comes from a server.</summary>
    public void openLink(string url)
    {
        if (IsWebAddress(url)) device.OpenLink(new Uri(url));
    }

    static bool IsWebAddress(string url) => Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";
}
