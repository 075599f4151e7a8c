using System.Text.RegularExpressions;

namespace Vantrel.Core;

/// <summary>The few tags with which servers write longer texts.</summary>
static partial class SimpleHtml
{
    static readonly (string Tag, string Text)[] tags =
    [
        ("</p>", "\n"), ("</div>", "\n"), ("</ul>", ""), ("</span>", ""), ("<li>", ""), ("</li>", "\n"), ("&nbsp;", ""), ("<b>", ""), ("</b>", ""),
    ];

    [GeneratedRegex("<div[^>]*>")]
    private static partial Regex Block();

    [GeneratedRegex("<(ul|span|p)[^>]*>")]
    private static partial Regex Opening();

    /// <param name="line_break">What becomes of a break inside a paragraph.</param>
    public static string ToText(string html, string line_break)
    {
        string text = Opening().Replace(Block().Replace(html, "\n"), "");
        foreach (string tag in (string[])["<br/>", "<br>", "<br />"]) text = text.Replace(tag, line_break);
        return tags.Aggregate(text, (text, tag) => text.Replace(tag.Tag, tag.Text));
    }
}
