/*
 * Checks what a player record derives from its plain fields: numbers and colours from the names of
 * levels, short forms of his name, boosts from his traits, and jersey colours. The static lookups
 * are called with a level's name, while the other methods read the fields of a Player that the
 * test has filled in.
 */
namespace Vantrel.Core.Tests;

public class PlayerTests
{
    /// <summary>
    /// Unknown and empty levels count as 0. The scale ends at 20, which "Beyond Titan" shares with
    /// "Titan", so the percentage can't exceed 5 * 20 = 100.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("NON-Existent", 0)]
    [InlineData("Hopeless", 2)]
    [InlineData("Average", 5)]
    [InlineData("Titan", 20)]
    [InlineData("Beyond Titan", 20)]
    public void A_skill_levels_value_and_percentage_agree(string level, int value)
    {
        Assert.Equal(value, Player.getPrimarySkillValue(level));
        Assert.Equal(5 * value, Player.getPrimarySkillPercentage(level));
    }

    /// <summary>
    /// An unknown form is treated like "Superb", the highest one, and neither has a next level.
    /// </summary>
    [Theory]
    [InlineData("Hopeless", 1, "Poor", "#AAAAAA")]
    [InlineData("Good", 5, "Superb", "#FF9966")]
    [InlineData("Superb", 6, "", "#FF9966")]
    [InlineData("No such form", 6, "", "#FF9966")]
    public void Form_levels(string level, int value, string next, string color)
    {
        Assert.Equal(value, Player.getSecondarySkillsValue(level));
        Assert.Equal(next, Player.getNextFitnessSkillsName(level));
        Assert.Equal(color, Player.getSecondarySkillColor(level));
    }

    /// <summary>
    /// The suffix "(wk)" is dropped from the name itself. A single word counts as the last name.
    /// The script letter in the last case takes two chars, so cutting the initial after one char
    /// would break it.
    /// </summary>
    [Theory]
    [InlineData("Arun Kumar Rao (wk)", "Arun Kumar Rao", "A. Kumar Rao", "Arun", "Kumar Rao")]
    [InlineData("Ronaldo", "Ronaldo", "Ronaldo", "", "Ronaldo")]
    [InlineData("𝒜da Byron", "𝒜da Byron", "𝒜. Byron", "𝒜da", "Byron")]
    public void Names(string given, string kept, string display, string first, string last)
    {
        var player = new Player { name = given };
        Assert.Equal(display, player.getDisplayName());
        Assert.Equal((kept, first, last), (player.name, player.getFirstName(), player.getLastName()));
    }

    /// <summary>
    /// The limit includes the two dots: 14 leaves 12 characters of "B. Washingtonson". The dots
    /// stay even if the limit is 1, and 0 gives the same cut as a limit of 15.
    /// </summary>
    [Theory]
    [InlineData(14, "B. Washingto..")]
    [InlineData(1, "..")]
    [InlineData(0, "B. Washington..")]
    public void Long_display_names_are_cut(int limit, string shown) =>
        Assert.Equal(shown, new Player { name = "Ben Washingtonson" }.getTruncatedDisplayName(limit));

    [Fact]
    public void A_trained_player_shows_his_new_levels()
    {
        var player = new Player { fitness = "Poor", fitness_value = 1990, experience = "Nil" };
        player.player_skills.batting_seam = "Nil";
        // Reading the values before the change matters: a getter that remembered its first result
        // would fail the second comparison.
        Assert.Equal((2, 0, 0), Levels());

        (player.fitness, player.experience, player.player_skills.batting_seam) = ("Decent", "Useful", "Average");

        Assert.Equal((4, 3, 5), Levels());
        // Naming a new fitness level leaves the stored number alone.
        Assert.Equal(1990, player.fitness_value);

        (int, int, int) Levels() =>
            (player.getFitnessValue(), player.getExperienceValue(), player.player_skills.getBattingSeamValue());
    }

    /// <summary>
    /// An over or order of -1 means that it doesn't apply. In the third case both the lower-order
    /// trait with 4% and the opening-overs trait with 6% fit, and the later one in the list wins.
    /// Over 4 still belongs to the opening overs, over 5 to the middle ones.
    /// </summary>
    [Theory]
    [InlineData(-1, 7, "Lower Order Boost", "4")]
    [InlineData(-1, 3, "", "")]
    [InlineData(4, 7, "Opening Overs Boost", "6")]
    [InlineData(5, -1, "Middle Overs Boost", "8")]
    [InlineData(16, -1, "", "")]
    public void The_last_fitting_trait_boosts(int over, int order, string reason, string percentage)
    {
        var player = new Player
        {
            player_characteristics =
            [
                Trait("batting", "lower_order", 4),
                Trait("bowling", "opening_overs", 6),
                Trait("bowling", "middle_overs", 8),
            ],
        };

        var boost = player.getEliteBoostData(over, order);

        Assert.Equal((reason != "", reason, percentage), (boost.has_boost, boost.reason, boost.boost_percentage));

        // The percentage is in the second description. The 1 in the first would show up in the
        // result if the wrong entry were read.
        static SkillCharacteristics Trait(string tree, string type, int percent) =>
            new() { tree_type = tree, type = type, sub_description = [new() { value = 1 }, new() { value = percent }] };
    }

    [Theory]
    [InlineData("Hopeful", 1)]
    [InlineData("Average", 2)]
    [InlineData("Demigod", 6)]
    [InlineData("Titan", 6)]
    public void Experience_opens_trait_levels(string experience, int open)
    {
        var player = new Player { experience = experience };
        Assert.Equal(open, player.availaibleTraitsCount());
        player.player_characteristics.Add(new() { level = 3 });
        // A trait uses up as many places as its level, not just one. The result may be negative:
        // "Hopeful" opens one, and 1 - 3 = -2.
        Assert.Equal(open - 3, player.availaibleTraitsCount());
    }

    /// <summary>
    /// The jersey type supplies a colour only while jersey_color isn't set.
    /// </summary>
    [Fact]
    public void His_own_jersey_colours_go_before_the_designs()
    {
        Assert.Equal("#D24640", new Player { jersey_type = 3 }.getJerseyColor());
        Assert.Equal("#333333", new Player { jersey_type = 16 }.getJerseyTypeColor());
        Assert.Equal("#123456", new Player { jersey_type = 3, jersey_color = "#123456" }.getJerseyColor());
    }
}
