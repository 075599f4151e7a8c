/*
 * Walks through the manual as a manager does, and opens it by routes that name a topic and a
 * question. ClubTests supplies the driver and Go, which leads to a route.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class GameManualPageTests : ClubTests
{
    [Fact]
    public void Unfolded_answer_stays_open_while_the_manager_reads_another_topic_of_the_manual()
    {
        const string Question = "How is the table calculated?";
        const string Answer = "A win earns two points";
        Go(new ToGameManual());
        Driver.Tap("The league");
        Driver.Tap(Question);
        Driver.See(Answer);

        Driver.Tap("Manual topic");
        Driver.Tap("Five-over matches");
        Driver.See("How do I choose an opponent?");
        // Escape returns to the previous topic, where the answer must still be unfolded without
        // another tap.
        Driver.Press(Key.Escape);

        Driver.See(Answer);
        Driver.Tap(Question); // folds it again
        Driver.DontSee(Answer);
    }

    [Fact]
    public void Manual_link_opens_the_answer_that_explains_a_page()
    {
        const int QuestionAboutPowerplay = 3;

        // The answer must be visible without a tap, since the route itself unfolds the question.
        Go(new ToGameManualCategory(ManualTopic.Matches, ExpandRowNumber: QuestionAboutPowerplay));

        Driver.See("Both batsmen play a star better");
    }

    [Fact]
    public void Manual_link_to_an_unknown_topic_leads_to_all_topics()
    {
        const int UnknownId = 999;
        var ids = GameManual.Sections.Select(section => section.Id).ToList();
        // Guards the test's premise: the ids are unique and 999 isn't one of them.
        Assert.Distinct(ids);
        Assert.DoesNotContain(UnknownId, ids);

        Go(new ToGameManualCategory(UnknownId));

        Driver.Tap("All topics");
        Driver.See("First steps");
    }
}
