namespace Vantrel.Server;

/// <summary>Managers are paid once for each place on the web that whoever runs the server has named.</summary>
sealed class WebVisits(World world)
{
    /// <summary>What his game should know: where each place is, and whether he has been paid for it.</summary>
    public BundleData Of(Manager manager) => new()
    {
        StringVals = [.. WebPlace.All.Select(place => new StringKeyValPair { Key = place, Value = AddressOf(place) })],
        IntVals = [.. WebPlace.All.Select(place => new IntKeyValPair { Key = WebPlace.PaidAs(place), Value = manager.Visits.Paid.Contains(place) ? 1 : 0 })],
    };

    /// <summary>Empty: there is no such place.</summary>
    string AddressOf(string place) => place switch
    {
        WebPlace.Group => world.Options.FanGroup,
        WebPlace.Page => world.Options.FanPage,
        WebPlace.Website => world.Options.Website,
        _ => "",
    };

    public void Pay(Manager manager, string place)
    {
        if (AddressOf(place) == "") throw new Refusal("That place isn't there any more.");
        if (manager.Visits.Paid.Contains(place)) return;
        world.Managers.Change(manager).Visits.Paid.Add(place);
        world.Reputations.Earn(manager, WebPlace.Reputation, "First visit on the web");
    }
}

sealed class VisitBook : IManagerBook
{
    public List<string> Paid = [];

    /// <summary>Another server has places of its own.</summary>
    public IManagerBook Arrive(Arrival arrival) => new VisitBook();
}

sealed partial class Manager
{
    public VisitBook Visits = new();
}

sealed partial class World
{
    public WebVisits WebVisits => field ??= Part<WebVisits>();
}
