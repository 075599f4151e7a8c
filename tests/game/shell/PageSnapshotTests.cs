namespace Vantrel.Game.Tests;

public class PageSnapshotTests
{
    sealed class Sheet : Node
    {
        protected override void Draw(SKCanvas canvas) => canvas.DrawColor(SKColors.Red);
    }

    /// <summary>The bar isn't redrawn when the picture disappears, so any part of the bar that the picture had covered would stay hidden.</summary>
    [Fact]
    public void Picture_of_the_last_page_does_not_cover_a_taller_bar()
    {
        Node bar = new() { Height = 100 }, page = new Sheet();
        var snapshot = new PageSnapshot();
        var screen = new Screen { Children = [new Column { Children = [bar, new Node { Grow = 1, Children = [snapshot, page] }] }] };
        screen.Step(0);
        snapshot.Show(page);
        page.Active = false;
        bar.Height = 200;
        screen.Step(0);

        using var pixels = new SKBitmap(300, 300);
        using (var canvas = new SKCanvas(pixels)) screen.Render(canvas);
        Assert.Equal((SKColors.Empty, SKColors.Red), (pixels.GetPixel(150, 150), pixels.GetPixel(150, 250)));
    }
}
