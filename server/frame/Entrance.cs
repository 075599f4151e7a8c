namespace Vantrel.Server;

/// <summary>Whoever runs the server can keep managers out: all for a while, or somebody for good. The world goes on meanwhile.</summary>
sealed class Entrance(World world) : IOperated
{
    /// <summary>Why nobody can play now, in words for managers; null: everybody can.</summary>
    public string? ClosedFor { get; private set; }

    public IEnumerable<Order> Orders =>
    [
        new("close TEXT", "keeps all managers out until \"open\": they read the text", text => text == "" ? null : Close(text)),
        new("open", "lets them in again", _ => Close(null)),
        new("expel NAME: TEXT", "this manager can't play here any more, and reads the text",
            wish => wish.Split(": ", 2) is [var name, var text] ? Expel(name, text) : null),
        new("readmit NAME", "this manager can play here again", name => Expel(name, "")),
    ];

    string Close(string? text)
    {
        ClosedFor = text;
        if (text != null) world.Lines.Close();
        return text == null ? "Managers can play." : "Nobody can play until you type \"open\".";
    }

    string Expel(string name, string text)
    {
        if (world.PersonCalled(name) is not { } manager) return "Nobody here has that name.";
        world.Managers.Change(manager).ExpelledFor = text;
        return text == "" ? $"{manager.Name} can play again." : $"{manager.Name} can't play here any more.";
    }
}

sealed partial class Manager
{
    /// <summary>Why he can't play here any more, in words for him. Empty: he can.</summary>
    public string ExpelledFor = "";
}

sealed partial class World
{
    public Entrance Entrance => field ??= Part<Entrance>();

    /// <summary>Names are found however they are spelt.</summary>
    public Manager? PersonCalled(string name) =>
        Managers.FirstOrDefault(manager => !manager.IsComputer && manager.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
}
