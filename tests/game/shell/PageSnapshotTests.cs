namespace Vantrel.Game.Tests;

public class PageSnapshotTests
{
    sealed class RedPage : Node
    {
        protected override void Draw(SKCanvas canvas) => canvas.DrawColor(SKColors.Red);
    }

    /// <summary>While a new page loads, a picture of the last one is shown below the bar at the top of the screen.</summary>
    [Fact]
    public void Picture_of_the_last_page_does_not_cover_a_taller_bar()
    {
        const int OldBarHeight = 100;
        const int NewBarHeight = 200;
        var bar = new Node { Height = OldBarHeight };
        var lastPage = new RedPage();
        var picture = new PageSnapshot();
        var pageArea = new Node { Grow = 1, Children = [picture, lastPage] };
        var screen = new Screen { Children = [new Column { Children = [bar, pageArea] }] };
        screen.Step(0);

        picture.Show(lastPage);
        lastPage.Active = false;
        bar.Height = NewBarHeight;
        screen.Step(0);

        Assert.Equal(SKColors.Empty, GetColorAt(screen, y: NewBarHeight - 50));
        Assert.Equal(SKColors.Red, GetColorAt(screen, y: NewBarHeight + 50));
    }

    static SKColor GetColorAt(Screen screen, int y)
    {
        using var pixels = new SKBitmap(300, 300);
        using (var canvas = new SKCanvas(pixels))
            screen.Render(canvas);
        return pixels.GetPixel(150, y);
    }
}
