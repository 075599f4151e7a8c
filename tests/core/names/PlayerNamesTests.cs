namespace Vantrel.Core.Tests;

public class PlayerNamesTests
{
    static HashSet<string> CreateMany(int regionId, Dice dice) =>
        [.. Enumerable.Range(0, 20_000).Select(_ => PlayerNames.GetRandomPlayerName(regionId, dice))];

    [Theory]
    [InlineData(201, "Imran Khan")]
    [InlineData(203, "Jason Holder")]
    [InlineData(204, "Michael Clarke")]
    [InlineData(204, "Michael Jackson")]
    [InlineData(213, "Rohit Sharma")]
    public void Players_and_managers_never_have_the_name_of_somebody_famous(int regionId, string famous)
    {
        var dice = new Dice(1);
        var players = CreateMany(regionId, dice);
        var managers = Enumerable.Range(0, 20_000).Select(_ => ManagerNames.CreateRandom(regionId, dice)).ToHashSet();

        Assert.DoesNotContain(famous, players);
        Assert.DoesNotContain(famous, managers);
        // his first name and his last name still occur in other names
        string[] words = famous.Split(' ');
        Assert.Contains(players, name => name.StartsWith(words[0]));
        Assert.Contains(players, name => name.EndsWith(words[1]));
    }

    [Theory]
    [InlineData(122, "Mohammed", "Nair")]
    [InlineData(209, "Sipho", "Pretorius")]
    public void First_and_last_names_are_those_of_the_same_people(int regionId, string first, string lastOfOthers)
    {
        var names = CreateMany(regionId, new(1));

        Assert.Contains(names, name => name.StartsWith($"{first} "));
        Assert.Contains(names, name => name.EndsWith($" {lastOfOthers}"));
        Assert.DoesNotContain($"{first} {lastOfOthers}", names);
    }
}
