using System.Runtime.CompilerServices;

namespace Vantrel.Game.Tests;

public class PageLeakTests
{
    const float Step = .05f;
    const float VisitSeconds = 1;

    /// <summary>
    /// A page that is still referenced would stay in memory until the game is closed, with everything that it has
    /// drawn.
    /// </summary>
    [Fact]
    public void Closed_pages_are_garbage_collected()
    {
        // the games must be kept alive, because they may still reference their pages
        var games = new List<GameManager>();
        var closedPages = new Dictionary<string, WeakReference<Node>>();
        foreach (var (name, page) in new Gallery().Pages)
            if (page.Build() is GamePage)
                closedPages[name] = VisitAndLeave(page, games);

        GC.Collect();

        var leakedPages = closedPages.Where(page => page.Value.TryGetTarget(out _)).Select(page => page.Key);
        Assert.NotEmpty(closedPages);
        Assert.Empty(leakedPages);
        GC.KeepAlive(games);
    }

    /// <summary>Opens a page in a game of its own, and goes to an empty page after a moment.</summary>
    /// <remarks>Not inlined, because the variables of the test would keep the page alive.</remarks>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference<Node> VisitAndLeave(GalleryPage page, List<GameManager> games)
    {
        var screen = new Screen();
        screen.Failed += error => throw error;
        screen.Add(page.Build());
        for (float passed = 0; passed < VisitSeconds; passed += Step)
            screen.Step(Step);

        var game = screen.FindDeep<GameManager>()!;
        games.Add(game);
        var reference = new WeakReference<Node>(game.Page!.RootView);
        screen.RunGuarded(() =>
        {
            game.PopupLayer.DestroyChildren();
            game.Go(new ToFrame());
        });
        screen.Step(Step);
        return reference;
    }
}
