namespace Vantrel.Server.Tests;

/// <summary>
/// Tests how the server understands managers who ask their alliance for a player: it looks for a role or a bowling
/// style in the text.
/// </summary>
public sealed class AllianceLendingTests
{
    [Theory]
    [InlineData("Is there anybody who can keep?", "Keeper")]
    [InlineData("We keep losing. Who has a bowler for a week?", "Bowler")]
    [InlineData("Their bowlers are too fast for us: I need a batsman", "Batsman")]
    [InlineData("We keep losing. Please help!", "")]
    public void Requested_role_is_recognised_even_if_other_roles_are_mentioned(string request, string role) =>
        Assert.Equal(role, $"{AllianceLending.RoleIn(request)}");

    /// <summary>Each personality has phrases of its own.</summary>
    /// <param name="wanted">The role that takes the place of {wanted} in the phrases of a topic.</param>
    [Theory]
    [InlineData(nameof(Topic.NeedsKeeper), "", "Keeper")]
    [InlineData(nameof(Topic.NeedsBowler), "", "Bowler")]
    [InlineData(nameof(Topic.NeedsHelp), "bowler", "Bowler")]
    [InlineData(nameof(Topic.NeedsHelp), "batsman", "Batsman")]
    public void Requested_role_is_recognised_in_all_phrases_of_computer_managers(
        string topic,
        string wanted,
        string role
    )
    {
        var phrases = Enum.GetValues<Personality>()
            .SelectMany(personality => Phrases.GetPhrases(personality, Enum.Parse<Topic>(topic)))
            .Select(phrase => phrase.Replace("{wanted}", wanted))
            .ToList();

        Assert.NotEmpty(phrases);
        Assert.All(phrases, phrase => Assert.Equal(role, $"{AllianceLending.RoleIn(phrase)}"));
    }

    [Theory]
    [InlineData("A good spinner, please", true, false)]
    [InlineData("Somebody fast!", false, true)]
    [InlineData("A bowler", true, true)]
    public void Requested_bowling_style_is_recognised_in_a_message(string request, bool canSpin, bool canBeFast)
    {
        var spinner = new Cricketer { BowlingMain = 9000, BowlingStyle = "Off break" };
        var fastBowler = new Cricketer { BowlingMain = 9000, BowlingStyle = "Right-arm fast" };

        Assert.Equal(canSpin, AllianceLending.IsWanted(spinner, request));
        Assert.Equal(canBeFast, AllianceLending.IsWanted(fastBowler, request));
    }
}
