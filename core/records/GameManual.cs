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

public sealed class GameManualQuestion
{
    public int id;
    public string question = "";

    /// <summary>A piece of HTML.</summary>
    public string answer = "";
    public bool has_already_reviewed;

    /// <summary>The answer as plain text.</summary>
    public string getFormattedANswer() => SimpleHtml.ToText(answer, line_break: "");
}
