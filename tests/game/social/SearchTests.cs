using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class SearchTests
{
    [Fact]
    public void Whoever_has_said_what_he_looks_for_can_type_at_once()
    {
        var found = new SearchTeamPage { Results = [new() { User = new() { UserName = "Noor Haddad", TeamName = "Harbour Hawks" } }] };
        var play = new Play(new RealPage(new ToSearch(), (ApiHelper.GetSearchResults("User", "noor"), found)));
        play.Tap("Manager");
        play.Type("noor");
        play.Press(Key.Enter);
        play.See("Harbour Hawks");
    }
}
