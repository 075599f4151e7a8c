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
        var screen = new Screen
        {
            Children =
            [
                new Node
                {
                    Anchor = default(SKPoint),
                    Width = 300,
                    Height = 1000,
                    Children = [mark.Highlight, mark],
                },
            ],
        };
        Assert.Equal(
            (true, false, true),
            (LightsFirstOver(1), LightsFirstOver(PowerplayMark.LastStart), LightsFirstOver(1))
        );

        bool LightsFirstOver(int start)
        {
            mark.Show(start);
            screen.Step(1);
            screen.TakeDirtyAreas();
            using var picture = screen.Capture();
            using var pixels = picture.PeekPixels();
            return pixels.GetPixelColor(200, 20).Alpha > 0;
        }
    }

    [Fact]
    public void Powerplay_mark_moves_only_with_Shift_and_an_arrow_key()
    {
        var mark = new PowerplayMark { Width = 100, Height = 1000 };
        var screen = new Screen { Children = [mark] };
        screen.Focus.Set(mark, byKey: true);
        foreach (var key in new[] { Key.Right, Key.Down })
            screen.Focus.Press(new(key));
        Assert.Equal(1, mark.Start);
        screen.Focus.Press(new(Key.Down, Shift: true));
        Assert.Equal(2, mark.Start);
    }
}
