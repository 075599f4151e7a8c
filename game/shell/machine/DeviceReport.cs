using System.Runtime.InteropServices;

namespace Vantrel.Game;

/// <summary>
/// What the game runs on, for whoever runs the server and answers questions. He only hears of it when the manager wants him to,
/// and forgets it when the manager doesn't any more.
/// </summary>
public sealed class DeviceReport(GameManager game)
{
    const string State = "is_initial_signup_details_send";
    const int Unwanted = 0, Sent = 1, Waiting = 2;

    /// <summary>The server couldn't be told yet.</summary>
    public bool IsWaiting => game.Preferences.GetInt(State) == Waiting;

    /// <summary>Answers whether it is as the manager wants it: what can't be told now is told later, but taken back only when the server hears it.</summary>
    public async Task<bool> Want(bool wanted)
    {
        // it is told once, whatever happens meanwhile
        if (wanted) game.Preferences.SetInt(State, Sent);
        bool heard = await Tell(wanted ? Facts() : []);
        if (heard != wanted) game.Preferences.SetInt(State, wanted ? Waiting : Unwanted);
        return heard || wanted;
    }

    /// <summary>The server can be reached again.</summary>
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
