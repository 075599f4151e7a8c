namespace Vantrel.Server;

/// <summary>
/// Lets the server's operator keep managers out: all of them for a while, or a single one. The world keeps running.
/// </summary>
sealed class ManagerAccess(World world) : ICommandSource
{
    /// <summary>The message that managers get while the server is closed. Null while it is open.</summary>
    public string? ClosedReason { get; private set; }

    public IEnumerable<OperatorCommand> Commands =>
        [
            new(
                "close TEXT",
                "keeps all managers out until you type \"open\" or restart the server, and shows them TEXT",
                text => text == "" ? null : Close(text)
            ),
            new("open", "lets managers in again after \"close\"", _ => Open()),
            new("expel NAME: TEXT", "keeps this manager out for good, and shows them TEXT", arguments =>
                arguments.Split(": ", 2) is [var name, var text] ? SetBan(name, text) : null
            ),
            new("readmit NAME", "lets this manager play here again", name => SetBan(name, reason: "")),
        ];

    string Close(string reason)
    {
        ClosedReason = reason;
        world.Connections.Close();
        return "Nobody can play until you type \"open\" or restart the server.";
    }

    string Open()
    {
        ClosedReason = null;
        return "Managers can play.";
    }

    /// <param name="reason">Why the manager is banned, or empty to end the ban.</param>
    string SetBan(string name, string reason)
    {
        if (world.FindHumanManager(name) is not { } manager)
            return "Nobody here has that name.";
        world.Managers.Edit(manager).ExpelledFor = reason;
        return reason == "" ? $"{manager.Name} can play again." : $"{manager.Name} can't play here any more.";
    }
}

sealed partial class Manager
{
    /// <summary>The reason for the manager's ban, as worded by the operator. Empty if they aren't banned.</summary>
    public string ExpelledFor = "";
}

sealed partial class World
{
    public ManagerAccess ManagerAccess => field ??= Component<ManagerAccess>();

    /// <summary>Finds a human manager by name, ignoring case. Returns null if there is none.</summary>
    public Manager? FindHumanManager(string name) =>
        Managers.FirstOrDefault(manager =>
            !manager.IsComputer && manager.Name.Equals(name, StringComparison.OrdinalIgnoreCase)
        );
}
