using System.Runtime.InteropServices;

namespace Vantrel.Game;

/// <summary>
/// Tells the people who run the server, and answer questions, which system and screen the game runs on. The report is only sent if the manager
/// agrees, and is deleted when they no longer do.
/// </summary>
public sealed class DeviceReport(GameManager game)
{
    const string StateKey = "is_initial_signup_details_send";
    const int Unwanted = 0, Sent = 1, Waiting = 2;

    /// <summary>Whether the report still has to be sent, because the server couldn't be reached.</summary>
    public bool IsWaiting => game.Preferences.GetInt(StateKey) == Waiting;

    /// <summary>
    /// Sends the report, or has it deleted. Returns false only if it couldn't be deleted: a report that couldn't be sent is sent later.
    /// </summary>
    public async Task<bool> SetEnabled(bool wanted)
    {
        // stored first, so that the report isn't sent a second time meanwhile
        if (wanted) game.Preferences.SetInt(StateKey, Sent);
        bool heard = await Send(wanted ? CreateReport() : []);
        if (heard != wanted) game.Preferences.SetInt(StateKey, wanted ? Waiting : Unwanted);
        return heard || wanted;
    }

    /// <summary>Sends a report that is still waiting. Called when the server can be reached again.</summary>
    public async Task SendPending()
    {
        if (IsWaiting) await SetEnabled(true);
    }

    async Task<bool> Send(Dictionary<string, string> facts)
    {
        var answer = await game.Screen!.WaitFor(game.Server.Send(ApiHelper.SendDeviceFacts(facts)));
        return answer.IsSuccess && Json.TryFromJson<ResponseDataModel>(answer.Text)?.Status == ResponseStatus.Success;
    }

    Dictionary<string, string> CreateReport() => new()
    {
        ["os_version"] = $"{RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}",
        ["screen_width"] = $"{Screen.PageWidth * game.Screen!.PixelScale:0}",
        ["screen_height"] = $"{Screen.PageHeight * game.Screen!.PixelScale:0}",
    };
}
