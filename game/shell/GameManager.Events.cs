namespace Vantrel.Game;

/// <summary>What the servers are told of the manager's ways through the game. No answer is waited for.</summary>
public sealed partial class GameManager
{
    public void logEventOnServer(string event_type) => _ = Send(ApiHelper.logEventOnServer(event_type), null);

    /// <summary>Only the first steps of a manager are looked at this closely.</summary>
    public void logEventOnServerNewUser(string event_type)
    {
        if (current_user_data is not { manager_level: > 5 }) logEventOnServer(event_type);
    }
}
