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
        var left = new Gallery()
            .Pages.Where(page => page.Value.Build() is GamePage)
            .Select(page => (page.Key, Left: Leave(page.Value)))
            .ToList();
        GC.Collect();
        Assert.Empty(left.Where(page => page.Left.Page.TryGetTarget(out _)).Select(page => page.Key));
    }

    /// <returns>A weak reference to the page, and the game, which must be kept alive because it may still reference the
    /// page.</returns>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static (GameManager Game, WeakReference<Node> Page) Leave(GalleryPage page)
    {
        var screen = new Screen();
        screen.Failed += error => throw error;
        screen.Add(page.Build());
        for (float passed = 0; passed < VisitSeconds; passed += Step)
            screen.Step(Step);
        var game = screen.FindDeep<GameManager>()!;
        var reference = new WeakReference<Node>(game.Page!.RootView);
        screen.RunGuarded(() =>
        {
            game.PopupLayer.DestroyChildren();
            game.Go(new ToFrame());
        });
        screen.Step(Step);
        return (game, reference);
    }
}
