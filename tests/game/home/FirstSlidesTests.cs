/*
 * Walks a manager who skipped the final from founding a club through three slides to the captain's
 * page, then checks that home goes on with the to-do list.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class FirstSlidesTests() : ClubTests(isFirst: true)
{
    [Fact]
    public void Manager_who_skipped_the_final_sees_slides_on_matches_and_the_captain()
    {
        (Game.Preferences.FirstSteps, Game.Preferences.HasSkippedFinal) = (1, true);
        Play.Tap("Create team");
        Play.FoundClub();
        foreach (string title in new[] { "Stars decide", "You lead them" })
        {
            Play.See(title);
            Play.Tap("Next");
        }
        Play.See("Up to the top");
        Play.Tap("Let's go");
        // Home is opened after the captain's page has arrived, so the two page changes cannot
        // overlap.
        Play.Until(() => Game.Page?.Route is ToPlayer);
        Go(new ToHome());
        Play.See("to-do list");
    }
}
