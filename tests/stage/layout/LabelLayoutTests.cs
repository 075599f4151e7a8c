namespace Vantrel.Stage.Tests;

public class LabelLayoutTests
{
    [Fact]
    public void Row_gives_a_label_more_room_when_its_text_grows()
    {
        var label = new Label("", new(FontFace.Text, 22, SKColors.White));
        var screen = new Screen();
        screen.Add(
            new Row
            {
                Children =
                [
                    new Row { Children = [new Node { Width = 30, Height = 30 }, label] },
                    new Node { Grow = 1 },
                ],
            }
        );
        screen.Step(1 / 60f);
        foreach (string text in new[] { "9", "34", "1,234,567" })
        {
            label.Text = text;
            screen.Step(1 / 60f);
            Assert.True(label.W >= Texts.Width(text, label.Style), $"{text} has {label.W}");
        }
    }

    [Fact]
    public void Long_label_in_a_row_leaves_room_for_the_next_node()
    {
        var label = new Label("Accomplished", new(FontFace.Text, 22, SKColors.White));
        var mark = new Node { Width = 26, Height = 26 };
        var screen = new Screen();
        screen.Add(
            new Row
            {
                Width = 90,
                Gap = 4,
                Children = [label, mark],
            }
        );
        screen.Step(1 / 60f);
        Assert.Equal((60, 64), (label.W, mark.X));
    }

    [Fact]
    public void Abbreviated_label_is_centred_by_the_width_of_its_short_text()
    {
        var style = new TextStyle(FontFace.Text, 22, SKColors.White);
        var label = new Label("Live now · Quarter-final of the Jersey Cup", style) { ShortText = "Live · Jersey Cup" };
        var screen = new Screen();
        var column = screen.Add(
            new Column
            {
                Width = 250,
                Align = Align.Center,
                Children = [label],
            }
        );
        screen.Step(1 / 60f);
        Assert.Equal(MathF.Ceiling(Texts.Width("Live · Jersey Cup", style)), label.W);
        Assert.Equal(column.W / 2, label.X + label.W / 2, 1f);
    }
}
