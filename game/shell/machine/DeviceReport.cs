using System.Runtime.InteropServices;

namespace Vantrel.Game;

/// <summary>
/// Tells the server's operator which system and screen the game runs on, so that they can help with problems. The
/// report is only sent if the manager agrees. It is deleted if the manager changes their mind.
/// </summary>
public sealed class DeviceReport(GameManager game)
{
    const string StateKey = "is_initial_signup_details_send";
    const int Unwanted = 0;
    const int Sent = 1;
    const int Waiting = 2;

    /// <summary>Whether the report still has to be sent, because the server couldn't be reached.</summary>
    public bool IsWaiting => game.Preferences.GetInt(StateKey) == Waiting;

    /// <summary>
    /// Sends the report, or asks the server to delete it. Returns false only if it couldn't be deleted. A report that
    /// couldn't be sent is sent later.
    /// </summary>
    public async Task<bool> SetEnabled(bool wanted)
    {
        if (!wanted)
        {
            bool isDeleted = await Send([]);
            if (isDeleted)
                game.Preferences.SetInt(StateKey, Unwanted);
            return isDeleted;
        }
        // stored before sending, so that the report can't be sent twice
        game.Preferences.SetInt(StateKey, Sent);
        bool isSent = await Send(CreateReport());
        if (!isSent)
            game.Preferences.SetInt(StateKey, Waiting);
        return true;
    }

    /// <summary>Sends the report if it couldn't be sent earlier. Called when the server can be reached again.</summary>
    public async Task SendPending()
    {
        if (IsWaiting)
            await SetEnabled(true);
    }

    /// <param name="facts">The report. Empty to delete the report from the server.</param>
    async Task<bool> Send(Dictionary<string, string> facts)
    {
        var answer = await game.Screen!.WaitFor(game.Server.Send(ApiHelper.SendDeviceFacts(facts)));
        return answer.IsSuccess && Json.TryFromJson<ApiResponse>(answer.Text)?.Status == ResponseStatus.Success;
    }

    Dictionary<string, string> CreateReport() =>
        new()
        {
            ["os_version"] = $"{RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}",
            ["screen_width"] = $"{Screen.PageWidth * game.Screen!.PixelScale:0}",
            ["screen_height"] = $"{Screen.PageHeight * game.Screen!.PixelScale:0}",
        };
}
