using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class WelcomeGuideTests() : ClubTests(isFirst: true)
{
    /// <summary>
    /// New managers can play the end of a final, in which they learn how matches work. Those who skip it get slides
    /// instead.
    /// </summary>
    [Fact]
    public void Manager_who_skipped_the_final_sees_slides_that_lead_to_the_captain()
    {
        SkipFinalAndFoundClub();

        Driver.See("Stars matter");
        Driver.Tap("Next");
        Driver.See("You're the boss");
        Driver.Tap("Next");
        Driver.See("To the top");
        // this slide invites the manager to meet the captain, whose page comes next
        Driver.Tap("Let's go");
        Driver.WaitUntil(() => Game.Page?.Route is ToPlayer);
    }

    [Fact]
    public void Guide_continues_on_the_home_page_after_the_slides()
    {
        SkipFinalAndFoundClub();
        Driver.Tap("Next");
        Driver.Tap("Next");
        Driver.Tap("Let's go");
        Driver.WaitUntil(() => Game.Page?.Route is ToPlayer);

        Go(new ToHome());

        Driver.See("to-do list");
    }

    void SkipFinalAndFoundClub()
    {
        Game.Preferences.TutorialProgress = 1;
        Game.Preferences.HasSkippedTutorialOver = true;
        Driver.Tap("Create team");
        Driver.CreateClub();
    }
}
