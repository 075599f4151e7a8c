namespace Vantrel.Server.Tests;

/// <summary>What happens to a manager with a new club, in a world of his own.</summary>
public abstract class ManagerTests : IDisposable
{
    private protected readonly Playground ground = new();
    private protected readonly FiveOverPlayer player;

    protected ManagerTests()
    {
        game.SignUp();
        player = new(game);
    }

    private protected GameClient game => ground.Game;
    private protected World World => ground.World;
    private protected Manager Manager => World.Managers.Single(manager => !manager.IsComputer);

    public void Dispose()
    {
        ground.Dispose();
        GC.SuppressFinalize(this);
    }
}
