/*
 * Checks which options of the left menu are locked, and how many are allowed, for a tutorial type
 * and a manager level. A bare controller is opened on a new game to reach both results, and is
 * read only after the user data is set.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class MenuTests
{
    sealed class Nothing : View
    {
        protected override Node Build() => new();
    }

    sealed class Asker : BaseController<Nothing>
    {
        public IReadOnlyDictionary<string, int> Locked => lockedLeftMenuOptions();
        public int Allowed => allowedLeftMenuOptions().Count;
    }

    /// <summary>
    /// Each locked option is written as its name and level. With type 17, "Training 8" is listed at
    /// level 7 and gone at level 8, while the allowed count stays 20.
    /// </summary>
    [Theory]
    [InlineData(17, 7, "Alliance 9, Training 8, T20 challenge 10, U20 CUP 10", 20)]
    [InlineData(17, 8, "Alliance 9, T20 challenge 10, U20 CUP 10", 20)]
    [InlineData(21, 10, "Training 11", 20)]
    [InlineData(21, 11, "", 20)]
    [InlineData(14, 1, "", 20)]
    [InlineData(14, 9, "U20 CUP 10", 20)]
    [InlineData(13, 5, "Alliance 6, VANTREL PREMIER LEAGUE 6, Tournaments 6, Challenger Cup 6, T20 challenge 7, U20 CUP 10", 0)]
    public void What_is_locked_opens_at_the_level_that_it_names(int sub_tutorial_type, int manager_level, string locked, int allowed)
    {
        var game = Games.New();
        var asker = new Asker();
        asker.Open(game, null);
        game.current_user_data = new() { sub_tutorial_type = sub_tutorial_type, manager_level = manager_level };
        Assert.Equal(locked.Split(", ", StringSplitOptions.RemoveEmptyEntries).Order(), asker.Locked.Select(entry => $"{entry.Key} {entry.Value}").Order());
        Assert.Equal(allowed, asker.Allowed);
    }
}
