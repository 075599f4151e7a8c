using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class WelcomeGuideTests() : ClubTests(isFirst: true)
{
    [Fact]
    public void Manager_who_skipped_the_final_sees_slides_on_matches_and_the_captain()
    {
        Game.Preferences.TutorialProgress = 1;
        Game.Preferences.HasSkippedTutorialOver = true;
        Driver.Tap("Create team");
        Driver.CreateClub();

        Driver.See("Stars matter");
        Driver.Tap("Next");
        Driver.See("You're the boss");
        Driver.Tap("Next");
        Driver.See("To the top");

        // the slides lead to the captain, and the guide then continues on the home page
        Driver.Tap("Let's go");
        Driver.WaitUntil(() => Game.Page?.Route is ToPlayer);
        Go(new ToHome());
        Driver.See("to-do list");
    }
}
