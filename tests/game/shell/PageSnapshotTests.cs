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
        Node bar = new() { Height = 100 };
        Node page = new Sheet();
        var snapshot = new PageSnapshot();
        var screen = new Screen
        {
            Children = [new Column { Children = [bar, new Node { Grow = 1, Children = [snapshot, page] }] }],
        };
        screen.Step(0);
        snapshot.Show(page);
        page.Active = false;
        bar.Height = 200;
        screen.Step(0);

        using var pixels = new SKBitmap(300, 300);
        using (var canvas = new SKCanvas(pixels))
            screen.Render(canvas);
        Assert.Equal((SKColors.Empty, SKColors.Red), (pixels.GetPixel(150, 150), pixels.GetPixel(150, 250)));
    }
}
