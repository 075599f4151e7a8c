using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class GameManualPageTests : ClubTests
{
    [Fact]
    public void Manual_questions_unfold_their_answers_and_each_part_leads_to_the_others()
    {
        Go(new ToGameManual());
        Driver.Tap("The league");
        Driver.Tap("How is the table calculated?");
        Driver.See("A win earns two points");

        Driver.Tap("Manual topic");
        Driver.Tap("Five-over matches");
        Driver.See("How do I choose an opponent?");
        Driver.Press(Key.Escape);
        Driver.See("A win earns two points");
        Driver.Tap("How is the table calculated?");
        Driver.DontSee("A win earns two points");
    }

    [Fact]
    public void Manual_link_opens_the_part_that_explains_a_page()
    {
        Go(new ToGameManualCategory(5, ExpandRowNumber: 3));
        Driver.See("Both batsmen play a star better");

        Assert.Distinct(GameManual.Sections.Select(section => section.Id));
        Go(new ToGameManualCategory(999));
        Driver.Tap("All topics");
        Driver.See("First steps");
    }
}
