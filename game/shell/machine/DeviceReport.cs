using System.Runtime.InteropServices;

namespace Vantrel.Game;

/// <summary>
/// Tells the people who run the server, and answer questions, which system and screen the game runs on. The report is only sent if the manager
/// agrees, and is deleted when they no longer do.
/// </summary>
public sealed class DeviceReport(GameManager game)
{
    const string State = "is_initial_signup_details_send";
    const int Unwanted = 0, Sent = 1, Waiting = 2;

    /// <summary>Whether the report still has to be sent, because the server couldn't be reached.</summary>
    public bool IsWaiting => game.Preferences.GetInt(State) == Waiting;

    /// <summary>
    /// Sends the report, or has it deleted. Returns false only if it couldn't be deleted: a report that couldn't be sent is sent later.
    /// </summary>
    public async Task<bool> Want(bool wanted)
    {
        // stored first, so that the report isn't sent a second time meanwhile
        if (wanted) game.Preferences.SetInt(State, Sent);
        bool heard = await Tell(wanted ? Facts() : []);
        if (heard != wanted) game.Preferences.SetInt(State, wanted ? Waiting : Unwanted);
        return heard || wanted;
    }

    /// <summary>Sends a report that is still waiting. Called when the server can be reached again.</summary>
    public async Task CatchUp()
    {
        if (IsWaiting) await Want(true);
    }

    async Task<bool> Tell(Dictionary<string, string> facts)
    {
        var answer = await game.Screen!.Result(game.Server.Send(ApiHelper.FirstVisitSignup(facts)));
        return answer.Ok && Json.TryFromJson<ResponseDataModel>(answer.Text)?.Status == AnswerStatus.Success;
    }

    Dictionary<string, string> Facts() => new()
    {
        ["os_version"] = $"{RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}",
        ["screen_width"] = $"{Screen.PageWidth * game.Screen!.PixelScale:0}",
        ["screen_height"] = $"{Screen.PageHeight * game.Screen!.PixelScale:0}",
    };
}
