namespace Vantrel.Server;

/// <summary>Finds clubs by their names, or by their managers' names.</summary>
sealed class SearchEndpoints : Endpoints
{
    public SearchEndpoints(World world)
        : base(world) => Map(ApiHelper.GetSearchResults).To(Find);

    SearchTeamPage Find(Manager manager, string type, string term)
    {
        term = term.Trim();
        if (term == "")
            throw new Refusal("Please enter what you're looking for!");
        var found =
            from club in World.Clubs
            let name = type == "User" ? World.Managers[club.ManagerId].Name : club.Name
            where name.Contains(term, StringComparison.OrdinalIgnoreCase)
            // names that begin with the term are the most likely ones
            orderby name.StartsWith(term, StringComparison.OrdinalIgnoreCase) descending, name
            select club;
        return new() { Results = [.. found.Take(SearchTeamPage.MaxResults).Select(Card)] };
    }

    Team Card(Club club)
    {
        var team = TeamCards.Create(club, World);
        team.League = LeagueCards.CreateWithoutTable(World.Leagues.Find(club.LeagueId));
        return team;
    }
}
