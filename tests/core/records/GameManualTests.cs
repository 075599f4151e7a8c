/*
 * Checks how getFormattedANswer turns the HTML of manual answers, announcements and app updates
 * into plain text.
 */
namespace Vantrel.Core.Tests;

public class GameManualTests
{
    /// <summary>
    /// A div gives a line break at both ends, a paragraph or list item only at its end, and
    /// &lt;br&gt; none. Tags such as &lt;i&gt; and the upper-case &lt;DIV&gt; stay.
    /// </summary>
    [Theory]
    [InlineData("""<div class="a">Hello<br>World</div>""", "\nHelloWorld\n")]
    [InlineData("<p>One</p><p>Two</p>", "One\nTwo\n")]
    [InlineData("<ul><li>A</li><li>B</li></ul>", "A\nB\n")]
    [InlineData("a&nbsp;<span style='x'><b>b</b></span> <i>c</i> <DIV>", "ab <i>c</i> <DIV>")]
    public void An_answer_is_read_without_its_tags(string answer, string text)
    {
        var question = new GameManualQuestion { answer = answer };
        Assert.Equal(text, question.getFormattedANswer());
        // A second call must not alter the text further.
        Assert.Equal(text, question.getFormattedANswer());
    }

    [Fact]
    public void News_keep_their_line_breaks()
    {
        const string html = "<p>One<br>two<br />three</p>";
        Assert.Equal("One\ntwo\nthree\n", new Announcement { content = html }.getFormattedANswer());
        Assert.Equal("One\ntwo\nthree\n", new AppUpdate { message = html }.getFormattedANswer());
    }
}
