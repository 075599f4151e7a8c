namespace Vantrel.Game.Tests;

public class PageSnapshotTests
{
    sealed class Sheet : Node
    {
        protected override void Draw(SKCanvas canvas) => canvas.DrawColor(SKColors.Red);
    }

    /// <summary>
    /// While a new page loads, a picture of the last one is shown. The bar above isn't redrawn afterwards, so the
    /// picture must never cover any part of it.
    /// </summary>
    [Fact]
    public void Picture_of_the_last_page_does_not_cover_a_taller_bar()
    {
        const int OldBarHeight = 100;
        const int NewBarHeight = 200;
        Node bar = new() { Height = OldBarHeight };
        Node redPage = new Sheet();
        var snapshot = new PageSnapshot();
        var pageArea = new Node { Grow = 1, Children = [snapshot, redPage] };
        var screen = new Screen { Children = [new Column { Children = [bar, pageArea] }] };
        screen.Step(0);

        snapshot.Show(redPage);
        redPage.Active = false;
        bar.Height = NewBarHeight;
        screen.Step(0);

        using var pixels = new SKBitmap(300, 300);
        using (var canvas = new SKCanvas(pixels))
            screen.Render(canvas);
        // the red page was here until the bar grew
        Assert.Equal(SKColors.Empty, pixels.GetPixel(150, NewBarHeight - 50));
        // its picture fills the rest, below the taller bar
        Assert.Equal(SKColors.Red, pixels.GetPixel(150, NewBarHeight + 50));
    }
}
