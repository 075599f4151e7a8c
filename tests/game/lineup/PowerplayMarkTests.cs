namespace Vantrel.Game.Tests;

public class PowerplayMarkTests
{
    readonly Screen screen = new();

    /// <summary>Adds a mark for a powerplay, which lasts a few of the 20 overs, to a drawing of the innings.</summary>
    PowerplayMark CreateMark()
    {
        var mark = new PowerplayMark
        {
            Anchor = default(SKPoint),
            Width = 100,
            Height = 1000,
        };
        screen.Add(
            new Node
            {
                Anchor = default(SKPoint),
                Width = 300,
                Height = 1000,
                Children = [mark.Highlight, mark],
            }
        );
        return mark;
    }

    /// <summary>Whether the grass to the right of the mark is lit where the first over is.</summary>
    bool IsFirstOverLit()
    {
        screen.Step(1);
        screen.TakeDirtyAreas();
        using var picture = screen.Capture();
        using var pixels = picture.PeekPixels();
        return pixels.GetPixelColor(200, 20).Alpha > 0;
    }

    /// <summary>The manager goes back and forth between two line-ups with different powerplays.</summary>
    [Fact]
    public void Powerplay_mark_highlights_the_overs_of_the_displayed_lineup()
    {
        var mark = CreateMark();

        mark.Show(start: 1);
        Assert.True(IsFirstOverLit());

        mark.Show(PowerplayMark.LastStart);
        Assert.False(IsFirstOverLit());

        mark.Show(start: 1);
        Assert.True(IsFirstOverLit());
    }

    /// <summary>
    /// A powerplay lasts a few overs. The manager chooses the first of them by moving the mark up and down.
    /// </summary>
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
