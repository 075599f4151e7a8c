using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class NewClubPageTests() : ClubTests(isFirst: true)
{
    /// <summary>
    /// Most bowlers of a new club bat as well as they bowl. They are presented after the batsmen all the same.
    /// </summary>
    [Fact]
    public void New_squad_is_presented_as_six_batsmen_and_six_bowlers()
    {
        Game.Preferences.SetInt("ftue_step_number", 1); // skips the match that new managers play first
        Driver.Tap("Create team");
        Driver.Tap("Found the club");
        Driver.WaitUntil(() => World.Managers.Any(manager => !manager.IsComputer));
        string[] squad = [.. ReadWorld(() => World.PlayersOf(OwnClub).Select(player => player.Name))];

        var batsmen = FindPresented("Batsmen", squad);
        var bowlers = FindPresented("Bowlers", squad);

        Assert.Equal(6, batsmen.Count);
        Assert.Equal(squad.Except(batsmen).Order(), bowlers.Order());
    }

    /// <summary>Returns the names that appear while a group is presented.</summary>
    HashSet<string> FindPresented(string group, string[] squad)
    {
        var presented = new HashSet<string>();
        Driver.See(group);
        Driver.WaitUntil(() =>
        {
            bool isOver = !Driver.Shows(group);
            if (!isOver)
                presented.UnionWith(squad.Where(Driver.Shows));
            return isOver;
        });
        return presented;
    }
}
