namespace Vantrel.Core;

/// <summary>The clubs found by their own name or their manager's.</summary>
public sealed class SearchTeamPage : ApiResponse
{
    public const int MaxResults = 30;

    public List<Team> Results = [];
}
