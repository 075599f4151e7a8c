namespace Vantrel.Game;

/// <summary>What the manager shows to others.</summary>
public sealed partial class GameManager
{
    /// <summary>
    /// Puts a picture of a part of the page, or of all that is seen, among the manager's own, and the words that go with
    /// it on the clipboard.
    /// </summary>
    public void shareScreenshot(string subject, string share_message, Node? part = null) => Run(async () =>
    {
        var picture = Screen!.Capture(part);
        string file = Path.Combine(device.PictureFolder, $"{clock.GetLocalNow():yyyy-MM-dd-HHmmss}.png");
        string? trouble = await Screen.Result(Task.Run(() => Keep(picture, file)));
        if (trouble == null) Screen.Clipboard.Text = $"{subject}\n{share_message}".TrimEnd();
        showToast(trouble ?? $"To share it, take the picture from {file}. The words for it are on the clipboard.");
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
