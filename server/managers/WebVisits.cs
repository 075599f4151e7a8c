namespace Vantrel.Server;

/// <summary>
/// Rewards managers for their first visit to each web page that the server's operator has configured.
/// </summary>
sealed class WebVisits(World world)
{
    /// <summary>
    /// The data for the manager's game: the address of each page, and whether its visit has been rewarded.
    /// </summary>
    public PageArguments CreatePageArguments(Manager manager) =>
        new()
        {
            StringValues =
            [
                .. WebPage.All.Select(page => new StringKeyValuePair { Key = page, Value = AddressOf(page) }),
            ],
            IntValues =
            [
                .. WebPage.All.Select(page => new IntKeyValuePair
                {
                    Key = WebPage.RewardedKey(page),
                    Value = manager.Visits.Paid.Contains(page) ? 1 : 0,
                }),
            ],
        };

    /// <summary>The address of a page, or empty if the operator hasn't configured one.</summary>
    string AddressOf(string page) =>
        page switch
        {
            WebPage.Group => world.Options.FanGroup,
            WebPage.Page => world.Options.FanPage,
            WebPage.Website => world.Options.Website,
            _ => "",
        };

    public void Pay(Manager manager, string page)
    {
        if (AddressOf(page) == "")
            throw new Refusal("That page no longer exists.");
        if (manager.Visits.Paid.Contains(page))
            return;
        world.Managers.Edit(manager).Visits.Paid.Add(page);
        world.Reputations.Earn(manager, WebPage.Reputation, "Visited us on the web");
    }
}

sealed class VisitBook : IManagerData
{
    public List<string> Paid = [];

    /// <summary>Visits don't move with the club, as the new server has web pages of its own.</summary>
    public IManagerData Import(ImportContext context) => new VisitBook();
}

sealed partial class Manager
{
    public VisitBook Visits = new();
}

sealed partial class World
{
    public WebVisits WebVisits => field ??= Component<WebVisits>();
}
