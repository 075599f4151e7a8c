using System.Text.RegularExpressions;

namespace Vantrel.Core;

public sealed class GameManualData : _ResponseDataModel
{
    public List<GameManualCategory> categories = [];
}

/// <summary>One part of the manual, and the names of all.</summary>
public sealed class GameManualCategoryData : _ResponseDataModel
{
    public GameManualCategory category = new();
    public List<GameManualQuestion> questions = [];
    public List<GameManualCategory> categories = [];
}

public sealed class GameManualCategory : _DataModel
{
    public int id;
    public string name = "";
    public string icon_name = "";

    public override string toString() => name;
}

public sealed partial class GameManualQuestion
{
    static readonly (string Tag, string Text)[] tags =
    [
        ("<br/>", ""), ("<br>", ""), ("<br />", ""), ("</p>", "\n"), ("</div>", "\n"), ("</ul>", ""), ("</span>", ""), ("<li>", ""), ("</li>", "\n"),
        ("&nbsp;", ""), ("<b>", ""), ("</b>", ""),
    ];

    public int id;
    public string question = "";

    /// <summary>A piece of HTML.</summary>
    public string answer = "";
    public bool has_already_reviewed;

    [GeneratedRegex("<div[^>]*>")]
    private static partial Regex Block();

    [GeneratedRegex("<(ul|span|p)[^>]*>")]
    private static partial Regex Opening();

    /// <summary>The answer as plain text.</summary>
    public string getFormattedANswer() =>
        tags.Aggregate(Opening().Replace(Block().Replace(answer, "\n"), ""), (text, tag) => text.Replace(tag.Tag, tag.Text));
}
