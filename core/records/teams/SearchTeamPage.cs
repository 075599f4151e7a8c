namespace Vantrel.Core;

/// <summary>Clubs whose name, or whose manager's name, was looked for.</summary>
public sealed class SearchTeamPage : ResponseDataModel
{
    public List<Team> Results = [];
}
