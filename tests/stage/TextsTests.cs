/*
 * Checks how texts are split into font runs, balanced over several lines and shortened to a given
 * room. The tests lay out real strings in one shared style and examine the resulting runs, line
 * widths or remaining text.
 */
using Topten.RichTextKit;

namespace Vantrel.Stage.Tests;

public class TextsTests
{
    static readonly TextStyle style = new(Face.Text, 24, SKColors.White);

    /// <summary>Letters join, and take their form from their neighbours, only within a font.</summary>
    [Theory]
    [InlineData("شاہد")]
    [InlineData("महेंद्र")]
    [InlineData("সাকিব")]
    [InlineData("முத்தையா")]
    public void A_name_is_drawn_whole_and_in_one_font(string name)
    {
        var runs = Texts.Block(name, style).FontRuns.Where(run => run.RunKind == FontRunKind.Normal).ToList();
        Assert.Single(runs.Select(run => run.Typeface.FamilyName).Distinct());
        // Glyph 0 is what a font shows for a character that it lacks.
        Assert.DoesNotContain(runs, run => run.Glyphs.ToArray().Contains((ushort)0));
    }

    [Theory]
    [InlineData("The game server can't be reached. Please try again in a moment.", 600)]
    [InlineData("Short", 600)]
    public void Centred_lines_are_about_as_long_as_each_other(string text, float width)
    {
        float even = Texts.EvenWidth(text, style, width, 5, markup: false);
        var (before, after) = (Texts.Block(text, style, width, 5, .5f), Texts.Block(text, style, even, 5, .5f));
        // The narrower width must not cost an extra line. A single line such as "Short" passes the
        // next check too, as its shortest line is also its longest.
        Assert.Equal(before.Lines.Count, after.Lines.Count);
        Assert.True(after.Lines.Min(line => line.Width) > .6f * after.Lines.Max(line => line.Width));
    }

    [Fact]
    public void Nothing_fits_even_where_there_is_no_room() => Assert.Equal("", Texts.Fit("", style, -20).Text);

    [Fact]
    public void A_text_is_cut_between_characters()
    {
        // Both are single characters to a reader but several code units: an e with a combining
        // accent, and three emoji held together by joiners. A cut inside either gives a string
        // that isn't in the list below.
        const string family = "👨‍👩‍👧", name = "e\u0301" + family + family + family;
        for (float room = 10; room < 110; room += 5)
        {
            string cut = Texts.Fit(name, style, room).Text.TrimEnd('…');
            Assert.Contains(cut, new[] { "", "e\u0301", "e\u0301" + family, "e\u0301" + family + family, name });
        }
    }
}
