/*
 * Checks by pixel colour that a page's picture moves with the layout. The constructor stacks a
 * blue bar above an area shared by the picture and the red page; the test then swaps page for
 * picture and resizes the bar.
 */
namespace Vantrel.Game.Tests;

public class PageSnapshotTests
{
    sealed class ColoredNode(SKColor color) : Node
    {
        protected override void Draw(SKCanvas canvas)
        {
            using var paint = new SKPaint { Color = color };
            canvas.DrawRect(Bounds, paint);
        }
    }

    readonly ColoredNode bar = new(SKColors.Blue) { Height = 100 };
    readonly ColoredNode lastPage = new(SKColors.Red) { Grow = 1 };
    readonly PageSnapshot picture = new();
    readonly Screen screen;

    public PageSnapshotTests()
    {
        var pageArea = new Node { Grow = 1, Children = [picture, lastPage] };
        screen = new() { Children = [new Column { Children = [bar, pageArea] }] };
        screen.Step(0);
    }

    /// <summary>While a new page loads, a picture of the last one is shown below the bar at the top of the screen.</summary>
    [Fact]
    public void Picture_of_the_last_page_does_not_cover_a_taller_bar()
    {
        ReplacePageByPicture();

        bar.Height = 200;
        screen.Step(0);

        // The page began at y = 100 when its picture was taken, so a picture kept there would turn
        // y = 150 red.
        Assert.Equal(SKColors.Blue, GetColorAt(y: 150));
        Assert.Equal(SKColors.Red, GetColorAt(y: 250));
    }

    void ReplacePageByPicture()
    {
        picture.Show(lastPage);
        // Hidden only after Show, so that red pixels now come from the picture.
        lastPage.Active = false;
    }

    SKColor GetColorAt(int y)
    {
        using var pixels = new SKBitmap(300, 300);
        using (var canvas = new SKCanvas(pixels))
            screen.Render(canvas);
        return pixels.GetPixel(150, y);
    }
}
