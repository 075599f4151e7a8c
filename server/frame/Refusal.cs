namespace Vantrel.Server;

/// <summary>
/// What the manager asked for can't be done. He reads the message, and nothing has been changed.
/// </summary>
public sealed class Refusal(string message, string status = "ERROR") : Exception(message)
{
    /// <summary>What the game acts on; any status that it doesn't know makes it show the message.</summary>
    public string Status => status;
}
