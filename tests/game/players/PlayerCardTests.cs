/*
 * Checks how a player's main craft and bowling arm follow from his raw data, and how the large
 * card's explanations open and close.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class PlayerCardTests
{
    /// <summary>
    /// The higher star count wins in these cases and the role settles a tie: at 12 each, role 3
    /// gives Bowling, but 13 to 12 gives Batting.
    /// </summary>
    [Theory]
    [InlineData("1", 12, 12, Craft.Batting)]
    [InlineData("2", 12, 12, Craft.Bowling)]
    [InlineData("3", 12, 12, Craft.Bowling)]
    [InlineData("3", 13, 12, Craft.Batting)]
    [InlineData("1", 11, 12, Craft.Bowling)]
    [InlineData("4", 30, 30, Craft.Keeping)]
    public void A_card_counts_the_stars_of_what_he_is_best_at(string role, float batting, float bowling, Craft craft) =>
        Assert.Equal(craft, new Player { classification_image_name = role, batting_stars = batting, bowling_stars = bowling }.MainCraft());

    [Theory]
    [InlineData("Left-arm fast medium", true)]
    [InlineData("Slow left-arm chinaman", true)]
    [InlineData("Leg break", false)]
    [InlineData("", false)]
    public void Only_left_arm_bowlers_bowl_with_the_left(string style, bool left) =>
        Assert.Equal(left, new Player { bowling_style = style }.BowlsLeftArm());

    [Fact]
    public void The_big_card_explains_itself()
    {
        var play = new Play(new PlayerCardsScreen());
        play.Tap("Arjun Mehra");
        play.See("Skill index");
        play.Tap("Poor");
        play.See("-12%");
        // Escape closes only the explanation on top. The card stays open beneath it until Close is
        // tapped.
        play.Press(Key.Escape);
        play.DontSee("-12%");
        play.Tap("Bat v spin");
        play.See("Sub skill level: Very High");
        play.Press(Key.Escape);
        play.Tap("Close");
        play.DontSee("Skill index");
    }
}
