/*
 * Checks the width that a label gets inside rows and columns: it must grow with its text, give way
 * when the row is too narrow, and follow its short text when that is shown. Each test adds a small
 * tree to its own screen, runs one step so that the layout takes effect, and compares the result
 * with what Texts.MeasureWidth gives for the same style.
 */
namespace Vantrel.Stage.Tests;

public class LabelLayoutTests
{
    static readonly TextStyle style = new(FontFace.Text, 22, SKColors.White);

    readonly Screen screen = new();

    /// <summary>The label is in a row within another row, whose other node takes all the free space.</summary>
    [Fact]
    public void Row_gives_a_label_more_room_when_its_text_grows()
    {
        var label = new Label("", style);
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

        // The texts get longer each time, so a width kept from the step before would be too small
        // and fail.
        foreach (string text in new[] { "9", "34", "1,234,567" })
        {
            label.Text = text;
            screen.Step(1 / 60f);
            Assert.True(label.W >= Texts.MeasureWidth(text, style), $"{text} has {label.W}");
        }
    }

    /// <summary>The label is too long for its row, and an icon comes after it.</summary>
    [Fact]
    public void Long_label_in_a_row_leaves_room_for_the_next_node()
    {
        const float RowWidth = 90;
        const float Gap = 4;
        const float IconWidth = 26;
        // 90 - 4 - 26 leaves 60 for the label. The check of the measured width below ensures that
        // the text needs more than this, or the label wouldn't have to give way.
        const float LabelWidth = RowWidth - Gap - IconWidth;
        var label = new Label("Accomplished", style);
        Assert.True(Texts.MeasureWidth(label.Text, style) > LabelWidth);
        var icon = new Node { Width = IconWidth, Height = 26 };

        screen.Add(
            new Row
            {
                Width = RowWidth,
                Gap = Gap,
                Children = [label, icon],
            }
        );
        screen.Step(1 / 60f);

        Assert.Equal(LabelWidth, label.W);
        Assert.Equal(LabelWidth + Gap, icon.X);
    }

    /// <summary>The label shows its short text because the full one is too long.</summary>
    [Fact]
    public void Abbreviated_label_is_centred_by_the_width_of_its_short_text()
    {
        const string ShortText = "Live · Jersey Cup";
        var label = new Label("Live now · Quarter-final of the Jersey Cup", style) { ShortText = ShortText };

        var column = screen.Add(
            new Column
            {
                Width = 250,
                Align = Align.Center,
                Children = [label],
            }
        );
        screen.Step(1 / 60f);

        // The width is rounded up to a whole unit, so the middle of the label may miss 125, the
        // middle of the column, by a fraction.
        Assert.Equal(MathF.Ceiling(Texts.MeasureWidth(ShortText, style)), label.W);
        float middleOfLabel = label.X + label.W / 2;
        Assert.Equal(column.W / 2, middleOfLabel, tolerance: 1f);
    }
}
