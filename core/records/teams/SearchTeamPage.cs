namespace Vantrel.Core;

/// <summary>The clubs whose own name or manager's name matches a search.</summary>
public sealed class SearchTeamPage : ApiResponse
{
    public const int MaxResults = 30;

    public List<Team> Results = [];
}
