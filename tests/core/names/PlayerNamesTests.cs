namespace Vantrel.Core.Tests;

public class PlayerNamesTests
{
    [Theory]
    [InlineData(201, "Imran Khan")]
    [InlineData(203, "Jason Holder")]
    [InlineData(204, "Michael Clarke")]
    [InlineData(204, "Michael Jackson")]
    [InlineData(213, "Rohit Sharma")]
    public void Players_and_managers_never_have_the_name_of_somebody_famous(int regionId, string famous)
    {
        var dice = new Dice(1);
        var players = Enumerable
            .Range(0, 20_000)
            .Select(_ => PlayerNames.GetRandomPlayerName(regionId, dice))
            .ToHashSet();
        var managers = Enumerable.Range(0, 20_000).Select(_ => ManagerNames.CreateRandom(regionId, dice)).ToHashSet();

        Assert.DoesNotContain(famous, players);
        Assert.DoesNotContain(famous, managers);
        // his first name and his last name still occur in other names
        string[] words = famous.Split(' ');
        Assert.Contains(players, name => name.StartsWith(words[0]));
        Assert.Contains(players, name => name.EndsWith(words[1]));
    }
}
