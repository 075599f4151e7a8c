using System.Runtime.CompilerServices;

namespace Vantrel.Game.Tests;

public class LeftPagesTests
{
    const float Step = .05f, Stay = 1;

    /// <summary>Whatever still held one would keep it for the whole evening, with all that it has drawn.</summary>
    [Fact]
    public void Nothing_holds_a_page_that_has_been_left()
    {
        var left = new Gallery().Pages.Where(page => page.Value.Build() is RealPage).Select(page => (page.Key, Left: Leave(page.Value))).ToList();
        GC.Collect();
        Assert.Empty(left.Where(page => page.Left.Page.TryGetTarget(out _)).Select(page => page.Key));
    }

    /// <returns>The game goes on, and holds the page if anybody does.</returns>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static (GameManager Game, WeakReference<Node> Page) Leave(GalleryPage page)
    {
        var screen = new Screen();
        screen.Failed += error => throw error;
        screen.Add(page.Build());
        for (float passed = 0; passed < Stay; passed += Step) screen.Step(Step);
        var game = screen.FindDeep<GameManager>()!;
        var left = new WeakReference<Node>(game.Page!.Page);
        screen.Guarded(() =>
        {
            game.PopupCanvas.DestroyChildren();
            game.Go(new ToFrame());
        });
        screen.Step(Step);
        return (game, left);
    }
}
