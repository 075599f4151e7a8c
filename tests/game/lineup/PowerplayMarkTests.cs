namespace Vantrel.Game.Tests;

public class PowerplayMarkTests
{
    [Fact]
    public void Powerplay_mark_highlights_the_overs_of_the_displayed_lineup()
    {
        var mark = new PowerplayMark
        {
            Anchor = default(SKPoint),
            Width = 100,
            Height = 1000,
        };
        var ground = new Node
        {
            Anchor = default(SKPoint),
            Width = 300,
            Height = 1000,
            Children = [mark.Highlight, mark],
        };
        var screen = new Screen { Children = [ground] };

        // the manager goes back and forth between two line-ups, whose powerplays are at the start and at the end
        mark.Show(start: 1);
        Assert.True(IsFirstOverLit());
        mark.Show(PowerplayMark.LastStart);
        Assert.False(IsFirstOverLit());
        mark.Show(start: 1);
        Assert.True(IsFirstOverLit());

        bool IsFirstOverLit()
        {
            screen.Step(1);
            screen.TakeDirtyAreas();
            using var picture = screen.Capture();
            using var pixels = picture.PeekPixels();
            // a pixel of the first over, to the right of the mark itself
            return pixels.GetPixelColor(200, 20).Alpha > 0;
        }
    }

    [Fact]
    public void Powerplay_mark_moves_only_with_Shift_and_an_arrow_key()
    {
        var mark = new PowerplayMark { Width = 100, Height = 1000 };
        var screen = new Screen { Children = [mark] };
        screen.Focus.Set(mark, byKey: true);

        screen.Focus.Press(new(Key.Right));
        screen.Focus.Press(new(Key.Down));
        Assert.Equal(1, mark.Start);

        screen.Focus.Press(new(Key.Down, Shift: true));
        Assert.Equal(2, mark.Start);
    }
}
