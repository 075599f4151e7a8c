namespace Vantrel.Game;

/// <summary>A match fills the screen in place of the pages. All that happens in it is up to its driver.</summary>
public sealed class MatchScene(GameManager game) : Scene
{
    public readonly MatchClient Client = new();

    protected override void OnStart()
    {
        Client.Open(game, null);
        Add(Client.Page);
        Client.Start();
    }
}
