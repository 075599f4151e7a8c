namespace Vantrel.Server;

/// <summary>All that there is. Whoever reads or changes it holds <see cref="Gate"/>.</summary>
public sealed class World : IDisposable
{
    readonly Database database;

    public readonly Lock Gate = new();
    public readonly Table<Manager> Managers;

    World(Database database, ServerOptions options)
    {
        this.database = database;
        Managers = database.Table<Manager>();
    }

    public static World Open(ServerOptions options) =>
        Database.Open(options.Folder, database => new World(database, options), options.Log);

    /// <summary>Lets happen what is due, and tells how long it is to the next event.</summary>
    public TimeSpan MoveOn() => Timeout.InfiniteTimeSpan;

    /// <summary>The facts about a manager that go with every answer to him.</summary>
    public CurrentUserData SummaryOf(Manager manager) => new() { user_id = manager.id, user_name = manager.Name };

    public void Commit() => database.Commit();

    public void Undo() => database.Undo();

    internal List<string> Unsaved() => database.Unsaved();

    public void Dispose() => database.Dispose();
}
