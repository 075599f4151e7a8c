namespace Vantrel.Server;

/// <summary>Whoever runs the server can keep managers out for a while. The world goes on meanwhile.</summary>
sealed class Entrance(World world) : IOperated
{
    /// <summary>Why nobody can play now, in words for managers; null: everybody can.</summary>
    public string? ClosedFor { get; private set; }

    public IEnumerable<Order> Orders =>
    [
        new("close TEXT", "keeps all managers out until \"open\": they read the text", text => text == "" ? null : Close(text)),
        new("open", "lets them in again", _ => Close(null)),
    ];

    string Close(string? text)
    {
        ClosedFor = text;
        if (text != null) world.Lines.Close();
        return text == null ? "Managers can play." : "Nobody can play until you type \"open\".";
    }
}

sealed partial class World
{
    public Entrance Entrance => field ??= Part<Entrance>();
}
