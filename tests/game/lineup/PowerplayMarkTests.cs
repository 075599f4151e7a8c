namespace Vantrel.Game.Tests;

public class PowerplayMarkTests
{
    [Fact]
    public void It_is_seen_where_the_line_up_on_show_has_it()
    {
        var mark = new PowerplayMark { Anchor = default(SKPoint), Width = 100, Height = 1000 };
        var screen = new Screen { Children = [new Node { Anchor = default(SKPoint), Width = 300, Height = 1000, Children = [mark.Light, mark] }] };
        Assert.Equal((true, false, true), (LightsFirstOver(1), LightsFirstOver(PowerplayMark.Last), LightsFirstOver(1)));

        bool LightsFirstOver(int start)
        {
            mark.Show(start);
            screen.Step(1);
            screen.TakeTouched();
            using var picture = screen.Capture();
            using var pixels = picture.PeekPixels();
            return pixels.GetPixelColor(200, 20).Alpha > 0;
        }
    }
}
