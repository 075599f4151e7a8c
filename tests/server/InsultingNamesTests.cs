/*
 * Passes "rename KIND NAME: NEW" commands to the server as its operator would, then compares the
 * answer, the stored names and the manager's notices. The constructor first gives the club and a
 * player the names on which the commands in the test data rely.
 */
namespace Vantrel.Server.Tests;

/// <summary>Tests how the server's operator replaces insulting names. The manager is called Ann Lee.</summary>
public sealed class InsultingNamesTests : ManagerTests
{
    public InsultingNamesTests() =>
        ChangeWorld(() =>
        {
            World.ClubRenaming.Rename(OwnClub, "York Rats");
            World.Cricketers.Edit(OwnPlayer).Name = "Rude van Dyk";
        });

    /// <summary>
    /// Looks the player up on each read, so assertions after a command see the new name.
    /// </summary>
    Cricketer OwnPlayer => World.PlayersOf(OwnClub)[0];

    string[] Names => [Manager.Name, OwnClub.Name, OwnPlayer.Name];

    /// <summary>
    /// The first case also shows that "ann lee" finds Ann Lee in spite of its small letters, and
    /// that the two spaces in the new name are stored as one. The middle column joins all three
    /// names, which proves that the other two kinds stay as they were.
    /// </summary>
    [Theory]
    [InlineData(
        "manager ann lee: Mary  Hill",
        "Mary Hill, York Rats, Rude van Dyk",
        "given you a new name: Mary Hill."
    )]
    [InlineData(
        "club York Rats: York Rams",
        "Ann Lee, York Rams, Rude van Dyk",
        "given your club a new name: York Rams."
    )]
    [InlineData(
        "player Rude van Dyk: Jan van Dyk",
        "Ann Lee, York Rats, Jan van Dyk",
        "players a new name: Jan van Dyk."
    )]
    public void Operator_replaces_a_name_and_the_manager_is_notified(string change, string names, string notice)
    {
        string answer = TestServer.ExecuteCommand($"rename {change}");

        Assert.Contains(" is now called ", answer);
        Assert.Equal(names, string.Join(", ", Names));
        Assert.EndsWith(notice, World.Notices.NoticesOf(Manager)[0].Message);
    }

    /// <summary>
    /// A name must match in full and belong to the given kind: "Ann" finds nobody, and Ann Lee is
    /// no club. New names are compared without regard to case, so "bob's bats" collides with Bob's
    /// Bats, and the answer shows the existing spelling.
    /// </summary>
    [Theory]
    [InlineData("manager Ann: Mary Hill", "No manager here has that name.")]
    [InlineData("club Ann Lee: York Rams", "No club here has that name.")]
    [InlineData("player Ann Lee: Jan Dyk", "No player here has that name.")]
    [InlineData("manager Ann Lee: Bob Ray", "There is already a manager called Bob Ray. Please choose another name!")]
    [InlineData("club York Rats: bob's bats", "There is already a team called Bob's Bats. Please choose another name!")]
    [InlineData("player Rude van Dyk: Jan", "He needs a first name and a last name.")]
    [InlineData("player Rude van Dyk: Jan Bastard", "Please choose a name that won't offend anybody.")]
    public void Operator_learns_why_a_name_cannot_be_replaced(string change, string reason)
    {
        // Creates the manager and the team with which two of the cases collide. Without them those
        // names would be free.
        SignUp("Bob Ray", "Bob's Bats");

        Assert.Equal(reason, TestServer.ExecuteCommand($"rename {change}"));
    }

    /// <summary>
    /// The first command lacks the kind, the second the colon and the new name.
    /// </summary>
    [Theory]
    [InlineData("Ann Lee: Mary Hill")]
    [InlineData("manager Ann Lee")]
    public void Incomplete_command_lists_all_commands(string change) =>
        Assert.Contains("rename KIND NAME: NEW", TestServer.ExecuteCommand($"rename {change}"));

    /// <summary>The name may be an insult only where a manager has chosen it.</summary>
    [Fact]
    public void Of_two_players_with_the_same_name_the_one_named_by_a_manager_is_renamed()
    {
        var namesake = World.Cricketers.First(player => player.ClubId != OwnClub.Id);
        // Both players now have the same name, and NamedAt is set only for the manager's own
        // player. That alone tells the command which of them to rename.
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(namesake).Name = OwnPlayer.Name;
            World.Cricketers.Edit(OwnPlayer).NamedAt = World.Now;
        });

        TestServer.ExecuteCommand("rename player Rude van Dyk: Jan van Dyk");

        Assert.Equal("Jan van Dyk", OwnPlayer.Name);
        Assert.Equal("Rude van Dyk", namesake.Name);
    }
}
