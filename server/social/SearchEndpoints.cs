/*
 * Maps the search request to Search, which ranks the matching clubs and turns the first few into
 * cards, so that looking for a manager also returns clubs.
 */
namespace Vantrel.Server;

/// <summary>Finds clubs by their names, or by their managers' names.</summary>
sealed class SearchEndpoints : Endpoints
{
    public SearchEndpoints(World world)
        : base(world) => Map(ApiHelper.GetSearchResults).To(Search);

    SearchTeamPage Search(Manager manager, string type, string term)
    {
        term = term.Trim();
        // Every name contains the empty string, so a blank term would otherwise match all clubs.
        if (term == "")
            throw new Refusal("Please enter what you're looking for!");
        // Any other type searches the clubs' own names.
        bool isManagerWanted = type == "User";
        var clubs =
            from club in World.Clubs
            let name = isManagerWanted ? World.Managers[club.ManagerId].Name : club.Name
            where name.Contains(term, StringComparison.OrdinalIgnoreCase)
            // names that begin with the term are the most likely ones
            orderby name.StartsWith(term, StringComparison.OrdinalIgnoreCase) descending, name
            select club;
        // The limit comes before CreateCard, so cards are only built for clubs that are returned.
        return new() { Results = [.. clubs.Take(SearchTeamPage.MaxResults).Select(CreateCard)] };
    }

    Team CreateCard(Club club)
    {
        var team = TeamCards.Create(club, World);
        team.League = LeagueCards.CreateWithoutTable(World.Leagues.Find(club.LeagueId));
        return team;
    }
}
