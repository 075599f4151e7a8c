namespace Vantrel.Core;

/// <summary>Clubs whose name, or whose manager's name, was looked for.</summary>
public sealed class SearchTeamPage : ResponseDataModel
{
    /// <summary>There may be more of them.</summary>
    public const int Most = 30;

    public List<Team> Results = [];
}
